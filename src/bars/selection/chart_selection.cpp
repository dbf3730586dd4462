/*
 * Keeps the selected bars and links in the order of their selection and tells the owner when that
 * changes. Each object gets a rising place number; m_objects finds objects by place and m_places
 * finds places by object, and both have to change together with m_barCount. Changes go through
 * m_changes, which ends in Tell. Comparing places with m_lastTold shows what came since the owner
 * last heard, while m_gone holds the names of what went.
 */
#include "bars/selection/chart_selection.h"

#include <algorithm>
#include <unordered_set>
#include <utility>

#include "bars/chart_model.h"
#include "platform/deferred_deletion.h"

namespace {

std::wstring NameOf(const ChartObject& object) {
    if (const auto* link = std::get_if<CLinkBars*>(&object)) return L'"' + (*link)->GetKey() + L'"';
    const CItemBar& bar = *std::get<CItemBar*>(object);
    return std::to_wstring(bar.GetItem().GetHandle()) + L",\"" + bar.GetKey() + L'"';
}

// The name of a bar begins with its item's handle, a number, so a leading quote is enough to tell
// them apart.
bool IsNameOfLink(const std::wstring& name) { return name.front() == L'"'; }

}  // namespace

CChartSelection::CChartSelection(CChartBars& bars, CLinksBars& links) : m_bars(bars), m_links(links) {
    // Both lists report objects that go, which keeps dead pointers out of the maps. They have to
    // outlive the selection, since its destructor signs off from them.
    m_bars.Observers().Add(*this);
    m_links.Observers().Add(*this);
}

CChartSelection::~CChartSelection() {
    m_links.Observers().Remove(*this);
    m_bars.Observers().Remove(*this);
}

void CChartSelection::SetAllowed(long objects) {
    m_allowed = objects;
    if (IsEmpty()) return;
    // Empty rather than Clear, as Clear would note the names and tell the owner.
    Empty();
    m_bars.GetOwner().Repaint();
}

bool CChartSelection::ShowsSelected(const CItemBar& bar) const {
    // The cast only serves the lookup, because the keys hold pointers to bars that aren't const.
    return bar.IsSelectable() && IsSelected(const_cast<CItemBar*>(&bar));
}

CItemBar* CChartSelection::GetOnlyBar() const {
    // Both counts are needed: a single link also makes one object, but no bar.
    return m_objects.size() == 1 && m_barCount == 1 ? std::get<CItemBar*>(m_objects.begin()->second) : nullptr;
}

std::vector<ChartObject> CChartSelection::GetObjects() const {
    std::vector<ChartObject> objects;
    for (const auto& [place, object] : m_objects) objects.push_back(object);
    return objects;
}

std::vector<CItemBar*> CChartSelection::GetBars() const {
    std::vector<CItemBar*> bars;
    for (const auto& [place, object] : m_objects) {
        if (CItemBar* const* bar = std::get_if<CItemBar*>(&object)) bars.push_back(*bar);
    }
    return bars;
}

void CChartSelection::Select(const ChartObject& object) {
    // Opened before Clear, so that dropping the old object and adding the new one are told as one
    // change.
    const CChange change(m_changes);
    const bool isOneAlone = (m_allowed & ovSelectSingleObject) != 0;
    if (IsSelected(object)) return;
    if (isOneAlone) Clear();

    std::vector<ChartObject> added = {object};
    CItemBar* const* bar = std::get_if<CItemBar*>(&object);
    if (bar && !isOneAlone) {
        for (CItemBar* member : CSummaryBars::CollectMembers(**bar)) added.push_back(member);
    }
    for (const ChartObject& one : added) {
        // A member that is already selected keeps its place. With 7 as the last place and one of
        // two members at 3, the summary gets 8, the other member 9, and the first stays at 3.
        if (!m_places.emplace(one, m_lastPlace + 1).second) continue;
        m_objects.emplace(++m_lastPlace, one);
        if (std::holds_alternative<CItemBar*>(one)) m_barCount++;
    }
    Changed();
}

bool CChartSelection::Remove(const ChartObject& object) {
    const auto found = m_places.find(object);
    if (found == m_places.end()) return false;
    // The name has to be taken while the object still exists.
    Went(found->second, object);
    m_objects.erase(found->second);
    m_places.erase(found);
    if (std::holds_alternative<CItemBar*>(object)) m_barCount--;
    return true;
}

void CChartSelection::Unselect(const ChartObject& object) {
    if (Remove(object)) Changed();
}

// The object is going, so no handler may come between: whoever removes it tells of it afterwards, or the next refresh.
void CChartSelection::Forget(const ChartObject& object) {
    if (!Remove(object)) return;
    if (m_changes.AreUnderWay()) return m_changes.Tell(1);
    // Only the first loss asks for a refresh; others join it until Tell resets the flag.
    if (!std::exchange(m_isGoneUntold, true)) m_bars.Items().GetOwner().RefreshAll(Refresh::Paint);
}

void CChartSelection::TellGone() {
    if (m_isGoneUntold) m_changes.Tell(1);
}

void CChartSelection::Clear() {
    if (IsEmpty()) return;
    for (const auto& [place, object] : m_objects) Went(place, object);
    Empty();
    Changed();
}

void CChartSelection::Empty() {
    // m_lastPlace isn't reset, for a reused place could fall below m_lastTold and pass for one
    // already told.
    m_objects.clear();
    m_places.clear();
    m_barCount = 0;
}

void CChartSelection::RemoveObjects() {
    if (m_bars.GetModel().undoRedo.Refuses({0}, L"")) return;
    // Locals end in reverse order: first the step of the bars, then the change of the selection,
    // and this protection last, so deleted objects are still covered while the owner is told.
    PROTECTDELETEDOBJECT protect;
    const CChange change(m_changes), step(m_bars.Steps());
    for (const ChartObject& object : GetObjects()) {  // one may take others along, or a handler does
        // The list is a copy and may name objects that are gone by now. The pointer is only
        // compared here, and used once it is known to be selected still.
        if (!IsSelected(object)) continue;
        if (CLinkBars* const* link = std::get_if<CLinkBars*>(&object)) {
            m_links.RemoveLink(**link);
        } else {
            CItemBar& bar = *std::get<CItemBar*>(object);
            bar.GetBars().RemoveBar(bar);
        }
    }
    Clear();
}

void CChartSelection::ForgetAllBars() {
    // Walks over a copy, as Forget erases from the maps. Links stay selected.
    for (CItemBar* bar : GetBars()) Forget(bar);
}

void CChartSelection::Changed() {
    m_bars.GetOwner().Repaint();
    m_changes.Tell(1);
}

void CChartSelection::Tell() {
    m_isGoneUntold = false;
    // Comes before m_gone and m_lastTold are brought up to date, because handlers may ask GetNames
    // what this change added or removed.
    m_bars.GetOwner().SelectionChanged();
    m_gone.clear();
    m_lastTold = m_lastPlace;
}

void CChartSelection::Went(unsigned place, const ChartObject& object) {
    // With m_lastTold at 5, an object at place 3 leaves its name, but one at place 7 came and went
    // unheard and leaves none.
    if (place <= m_lastTold) m_gone.emplace(place, NameOf(object));
}

std::vector<std::wstring> CChartSelection::GetNamesFrom(unsigned place) const {
    std::vector<std::wstring> names;
    for (auto at = m_objects.lower_bound(place); at != m_objects.end(); ++at) names.push_back(NameOf(at->second));
    return names;
}

std::vector<std::wstring> CChartSelection::GetNames(long objects) const {
    std::vector<std::wstring> names;
    std::unordered_set<std::wstring> others;  // what went and came back did neither
    if (objects & (ovObjectsJustAdded | ovObjectsJustRemoved)) {
        const std::vector<std::wstring> come = GetNamesFrom(m_lastTold + 1);
        std::vector<std::wstring> gone;
        for (const auto& [place, name] : m_gone) gone.push_back(name);
        const bool asksForAdded = objects & ovObjectsJustAdded;
        // If both are asked for, the added ones win.
        names = asksForAdded ? come : gone;
        const std::vector<std::wstring>& opposite = asksForAdded ? gone : come;
        // A bar unselected at place 2 and selected again at 6, with m_lastTold at 5, is in both
        // lists and so is left out of either answer.
        others.insert(opposite.begin(), opposite.end());
    } else {
        names = GetNamesFrom(0);
    }
    std::erase_if(names, [&](const std::wstring& name) {
        // Objects has to name the kind as well: without the bit for links or bars, names of that
        // kind are dropped.
        return !(objects & (IsNameOfLink(name) ? ovSelectLinksOnly : ovSelectBarsOnly)) || others.contains(name);
    });
    return names;
}
