#include "bars/selection/chart_selection.h"

#include <algorithm>
#include <unordered_set>

#include "bars/chart_bars.h"
#include "platform/deferred_deletion.h"

namespace {

std::wstring NameOf(const ChartObject& object) {
    if (const auto* link = std::get_if<CLinkBars*>(&object)) return L'"' + (*link)->GetKey() + L'"';
    const CItemBar& bar = *std::get<CItemBar*>(object);
    return std::to_wstring(bar.GetItem().GetHandle()) + L",\"" + bar.GetKey() + L'"';
}

bool IsNameOfLink(const std::wstring& name) { return name.front() == L'"'; }

}  // namespace

CChartSelection::CChartSelection(CChartBars& bars, CLinksBars& links, ISelectionOwner& owner)
    : m_bars(bars), m_links(links), m_owner(owner) {
    m_bars.Observers().Add(*this);
    m_links.Observers().Add(*this);
}

CChartSelection::~CChartSelection() {
    m_links.Observers().Remove(*this);
    m_bars.Observers().Remove(*this);
}

void CChartSelection::SetAllowed(long objects) {
    m_allowed = objects;
    Clear();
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
        if (!m_places.emplace(one, m_lastPlace + 1).second) continue;
        m_objects.emplace(++m_lastPlace, one);
        if (std::holds_alternative<CItemBar*>(one)) m_barCount++;
    }
    Changed();
}

bool CChartSelection::Remove(const ChartObject& object) {
    const auto found = m_places.find(object);
    if (found == m_places.end()) return false;
    m_objects.erase(found->second);
    m_places.erase(found);
    if (std::holds_alternative<CItemBar*>(object)) m_barCount--;
    return true;
}

void CChartSelection::Unselect(const ChartObject& object) {
    if (Remove(object)) Changed();
}

// The object is going, so no handler may come between: only who removes what is selected tells of it afterwards.
void CChartSelection::Forget(const ChartObject& object) {
    if (Remove(object) && m_changes.AreUnderWay()) m_changes.Tell(1);
}

void CChartSelection::Clear() {
    if (IsEmpty()) return;
    m_objects.clear();
    m_places.clear();
    m_barCount = 0;
    Changed();
}

void CChartSelection::RemoveObjects() {
    PROTECTDELETEDOBJECT protect;
    const CChange change(m_changes), step(m_bars.Steps());
    for (const ChartObject& object : GetObjects()) {  // one may take others along, or a handler does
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
    for (CItemBar* bar : GetBars()) Forget(bar);
}

void CChartSelection::Changed() {
    m_owner.RepaintSelection();
    m_changes.Tell(1);
}

void CChartSelection::Tell() {
    m_owner.SelectionChanged();
    m_told = GetAllNames();
}

std::vector<std::wstring> CChartSelection::GetAllNames() const {
    std::vector<std::wstring> names;
    for (const auto& [place, object] : m_objects) names.push_back(NameOf(object));
    return names;
}

std::vector<std::wstring> CChartSelection::GetNames(long objects) const {
    const std::vector<std::wstring> now = GetAllNames();
    const bool asksForRemoved = (objects & ovObjectsJustRemoved) && !(objects & ovObjectsJustAdded);
    std::vector<std::wstring> names = asksForRemoved ? m_told : now;
    std::unordered_set<std::wstring> others;
    if (asksForRemoved) {
        others.insert(now.begin(), now.end());
    } else if (objects & ovObjectsJustAdded) {
        others.insert(m_told.begin(), m_told.end());
    }
    std::erase_if(names, [&](const std::wstring& name) {
        return !(objects & (IsNameOfLink(name) ? ovSelectLinksOnly : ovSelectBarsOnly)) || others.contains(name);
    });
    return names;
}
