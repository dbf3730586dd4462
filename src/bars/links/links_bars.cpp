/*
 * Owns the links of the chart in a map sorted by key, and keeps for each bar a list of the links
 * that touch it. A link stores the items and keys of its bars as values; Attach looks up the bars
 * by them and files the link, and Detach takes it out again, so values that shall lead to other
 * bars are changed between the two. Links with a bar that isn't found wait in m_loose and are
 * tried again when a bar comes or is renamed. News of bars arrives through IBarObserver, and
 * changes to links go on to the ILinkObservers.
 */
#include "bars/links/links_bars.h"

#include <algorithm>
#include <cwchar>
#include <optional>

#include "bars/chart_model.h"
#include "expression/mask_word.h"
#include "platform/com/host_value.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"

namespace {

// Tests a range, so the properties that name bars must stay together in the enumeration.
bool NamesBars(long property) { return property >= ovLinkStartItem && property <= ovLinkEndBar; }

CItemBar* FindBar(const CWindowListItems& items, const VARIANT& item, const VARIANT& key) {
    const CWindowListItem* found = items.FindItem(VariantToLong(item));
    return found ? CChartBars::FindBar(*found, VariantToKey(key)) : nullptr;
}

void SortByKey(std::vector<CLinkBars*>& links) {
    std::sort(links.begin(), links.end(),
              [](const CLinkBars* one, const CLinkBars* other) { return one->GetKey() < other->GetKey(); });
}

}  // namespace

CLinksBars::CLinksBars(CChartBars& bars) : m_bars(bars), m_owner(bars.GetOwner()) { m_bars.Observers().Add(*this); }

CLinksBars::~CLinksBars() { m_bars.Observers().Remove(*this); }

CLinkBars* CLinksBars::FindLink(const std::wstring& key) const {
    const auto at = m_links.find(key);
    return at == m_links.end() ? nullptr : at->second.get();
}

CLinkBars* CLinksBars::GetNext(const std::wstring& key) const {
    auto at = m_links.find(key);
    return at == m_links.end() || ++at == m_links.end() ? nullptr : at->second.get();
}

std::vector<CLinkBars*> CLinksBars::CollectLinks(const std::wstring& keyOrMask) const {
    std::vector<CLinkBars*> found;
    // Anything not in angle brackets is a plain key, and so is "<>", which has no mask inside.
    // From "<A*>" the mask is "A*".
    if (keyOrMask.size() <= 2 || keyOrMask.front() != L'<' || keyOrMask.back() != L'>') {
        if (CLinkBars* link = FindLink(keyOrMask)) found.push_back(link);
        return found;
    }
    std::optional<CMaskWord> mask;
    if (keyOrMask != L"<*>") mask.emplace(std::wstring_view(keyOrMask).substr(1, keyOrMask.size() - 2));
    for (const auto& [key, link] : m_links) {
        if (!mask || mask->Match(key)) found.push_back(link.get());
    }
    return found;
}

// Returns a copy, so callers may delete links while they go through it. Attach appends in the
// order of events, hence the sorting.
std::vector<CLinkBars*> CLinksBars::LinksOf(const CItemBar& bar) const {
    const auto at = m_ofBars.find(&bar);
    if (at == m_ofBars.end()) return {};
    std::vector<CLinkBars*> links = at->second;
    SortByKey(links);
    return links;
}

// Fills gaps: with Link1 and Link3 there, the next is Link2.
std::wstring CLinksBars::NewKey() const {
    for (long number = 1;; number++) {
        const std::wstring key = L"Link" + std::to_wstring(number);
        if (!FindLink(key)) return key;
    }
}

// The key must be free, which both callers check first: emplace doesn't replace a link that has
// it.
CLinkBars& CLinksBars::MakeLink(const VARIANT& key, unsigned number) {
    auto link = std::make_unique<CLinkBars>(key, number);
    link->m_isKept = true;
    CLinkBars& made = *link;
    m_links.emplace(made.GetKey(), std::move(link));
    return made;
}

bool CLinksBars::AddLink(const VARIANT& key, CItemBar& start, CItemBar& end) {
    const std::wstring name = VariantToKey(key);
    if (name.empty()) return false;
    const CChange step(m_bars.Steps());  // with what the host makes of it
    CLinkBars* link = FindLink(name);
    const bool isNew = !link;
    if (isNew) link = &MakeLink(key, m_bars.GetModel().undoRedo.NumberFor(0, name));
    if (!isNew) m_observers.Tell(&ILinkObserver::LinkUpdating, *link);
    // Must come before the values change, so that the old bars lose the link. For a new link it
    // finds nothing to do.
    Detach(*link);
    link->m_values[ovLinkStartItem] = CVariant(start.GetItem().GetHandle());
    link->m_values[ovLinkStartBar] = start.GetKeyValue();
    link->m_values[ovLinkEndItem] = CVariant(end.GetItem().GetHandle());
    link->m_values[ovLinkEndBar] = end.GetKeyValue();
    Attach(*link);
    m_owner.Repaint();
    m_observers.Tell(isNew ? &ILinkObserver::LinkAdded : &ILinkObserver::LinkUpdated, *link);
    m_owner.LinkAdded(name);
    return true;
}

// After the swap the old values live in the parameter and end only on return, when the link is
// attached again.
void CLinksBars::PutValues(CLinkBars& link, CLinkBars::Values values) {
    Detach(link);
    std::swap(link.m_values, values);
    Attach(link);
    m_owner.Repaint();
}

// Tells the link observers nothing, unlike AddLink.
CLinkBars* CLinksBars::RestoreLink(unsigned number, const VARIANT& key, const CLinkBars::Values& values) {
    if (FindLink(VariantToKey(key))) return nullptr;
    CLinkBars& link = MakeLink(key, number);
    PutValues(link, values);
    return &link;
}

void CLinksBars::RemoveLink(CLinkBars& link) {
    PROTECTDELETEDOBJECT protect;
    const CChange step(m_bars.Steps());
    // The observers are told while the link still has its values and bars. Ungrouping needs the
    // bars too, so it must precede DropLink, which clears them.
    m_observers.Tell(&ILinkObserver::LinkRemoving, link);
    if (GetGroupFlags(link) != -1) m_bars.Groups().UngroupBars(*link.m_startBar, *link.m_endBar);
    DropLink(link);
}

void CLinksBars::DropLink(CLinkBars& link) {
    Delete(link);
    m_owner.Repaint();
}

void CLinksBars::RemoveLinksOf(const CItemBar& bar) {
    PROTECTDELETEDOBJECT protect;
    const CChange step(m_bars.Steps());
    for (CLinkBars* link : LinksOf(bar)) {
        // Removing one link may take others of the list along. The protection above keeps those in
        // memory, so they can still be asked.
        if (!link->IsRemoved()) RemoveLink(*link);
    }
}

void CLinksBars::Clear() {
    if (m_links.empty()) return;
    PROTECTDELETEDOBJECT protect;
    // Only within a step are the observers told that links are being removed. Groups stay as they
    // are, unlike in RemoveLink.
    if (m_bars.GetModel().undoRedo.IsInStep()) {
        for (const auto& [key, link] : m_links) m_observers.Tell(&ILinkObserver::LinkRemoving, *link);
    }
    while (CLinkBars* link = GetFirst()) Delete(*link);
    m_owner.Repaint();
}

// What somebody further up still works with is deleted when he is done.
void CLinksBars::Delete(CLinkBars& link) {
    // Observers let go while the link is still whole. Its ownership must be released before the
    // entry is erased, or the map would destroy it at once.
    m_observers.Tell(&ILinkObserver::ForgetLink, link);
    Detach(link);
    link.m_isKept = false;
    const auto at = m_links.find(link.GetKey());
    DeleteLater(at->second.release());
    m_links.erase(at);
}

// The link must be detached, or it would be listed twice. One that starts and ends on the same bar
// is listed once, and one with a single bar found is both in that bar's list and among the loose.
void CLinksBars::Attach(CLinkBars& link) {
    link.m_startBar = FindBar(m_bars.Items(), link.Get(ovLinkStartItem), link.Get(ovLinkStartBar));
    link.m_endBar = FindBar(m_bars.Items(), link.Get(ovLinkEndItem), link.Get(ovLinkEndBar));
    const auto addTo = [&](CItemBar& bar) {
        m_ofBars[&bar].push_back(&link);
        bar.LookAgain();
    };
    if (link.m_startBar) addTo(*link.m_startBar);
    if (link.m_endBar && link.m_endBar != link.m_startBar) addTo(*link.m_endBar);
    if (!link.HasBars()) m_loose.insert(&link);
}

void CLinksBars::Detach(CLinkBars& link) {
    for (CItemBar* bar : {link.m_startBar, link.m_endBar}) {
        // A bar that is null has no list and is passed over.
        const auto at = m_ofBars.find(bar);
        if (at == m_ofBars.end()) continue;
        std::erase(at->second, &link);
        // HasLinks asks only whether there is an entry, so an empty list mustn't stay.
        if (at->second.empty()) m_ofBars.erase(at);
        bar->LookAgain();
    }
    link.m_startBar = link.m_endBar = nullptr;
    m_loose.erase(&link);
}

// A bar has come that links may have waited for.
void CLinksBars::AttachLoose() {
    // Copied, since Detach and Attach change m_loose.
    const std::vector<CLinkBars*> loose(m_loose.begin(), m_loose.end());
    for (CLinkBars* link : loose) {
        Detach(*link);
        Attach(*link);
    }
}

// After its key or its item has changed.
void CLinksBars::NameBars(const CItemBar& bar) {
    // The pointers still hold, so only the values that name the bar are written anew and nothing
    // is detached. Both ends are checked, as a link may have the bar at each.
    for (CLinkBars* link : LinksOf(bar)) {
        if (link->m_startBar == &bar) {
            link->m_values[ovLinkStartItem] = CVariant(bar.GetItem().GetHandle());
            link->m_values[ovLinkStartBar] = bar.GetKeyValue();
        }
        if (link->m_endBar == &bar) {
            link->m_values[ovLinkEndItem] = CVariant(bar.GetItem().GetHandle());
            link->m_values[ovLinkEndBar] = bar.GetKeyValue();
        }
    }
    // The new name may be the one that a loose link looks for.
    AttachLoose();
}

// Deletes without LinkRemoving and without ungrouping, which RemoveLinksOf does when it hears of
// the removal.
void CLinksBars::ForgetBar(CItemBar& bar) {
    PROTECTDELETEDOBJECT protect;
    const std::vector<CLinkBars*> links = LinksOf(bar);
    for (CLinkBars* link : links) Delete(*link);
    if (!links.empty()) m_owner.Repaint();
}

CVariant CLinksBars::GetProperty(CLinkBars& link, long property) const {
    // Lower numbers are values that the link stores; those below are worked out or asked for
    // elsewhere, and an unknown one gives an empty value.
    if (property >= 0 && property < CLinkBars::PropertyCount) return link.Get(property);
    switch (property) {
        case ovLinkSelected:
            return CVariant(m_bars.GetModel().selection.IsSelected(&link));
        case ovLinkGroupBars:
            return CVariant(GetGroupFlags(link));
        case ovLinkKey:
            return link.GetKeyValue();
    }
    return {};
}

bool CLinksBars::SetProperty(CLinkBars& link, long property, const VARIANT& given) {
    const CHostValue value(given);
    // A refused change still returns true, as false means that the key is taken.
    if (m_bars.GetModel().undoRedo.Refuses(link, property)) return true;
    CVariant before;  // an object of the host may remove the link as it ends, so it ends last
    if (property == ovLinkKey) return PutKey(link, value);
    if (property == ovLinkSelected) {
        m_bars.GetModel().selection.Select(&link, VariantToBool(value));
    } else if (property == ovLinkGroupBars) {
        GroupBars(link, value);
    } else if (property >= 0 && property < CLinkBars::PropertyCount) {
        // Only a change of the bars has to file the link anew.
        if (NamesBars(property)) Detach(link);
        before = std::exchange(link.m_values[property], CVariant(value));
        if (NamesBars(property)) Attach(link);
    }
    m_owner.Repaint();
    return true;
}

bool CLinksBars::PutKey(CLinkBars& link, const VARIANT& key) {
    const std::wstring name = VariantToKey(key);
    if (name.empty() || name == link.GetKey()) return true;
    if (FindLink(name)) return false;
    // Moving the node keeps the link at its address, so the pointers in the other lists hold. It
    // must be taken out by the old key, before m_key changes.
    auto node = m_links.extract(link.GetKey());
    node.key() = name;
    link.m_key = name;
    const CVariant before = std::exchange(link.m_keyValue, CVariant(key));
    m_links.insert(std::move(node));
    m_observers.Tell(&ILinkObserver::LinkRenamed, link, before);
    return true;
}

// Gives -1 where a bar is missing or the start bar has no tie to the end bar.
long CLinksBars::GetGroupFlags(const CLinkBars& link) const {
    if (!link.HasBars()) return -1;
    const auto tie = link.m_startBar->Ties().find(link.m_endBar);
    return tie == link.m_startBar->Ties().end() ? -1
                                                : CGroupBars::GetFlags(*link.m_startBar, *link.m_endBar, tie->second);
}

// The end of the first bar leads the start of the second. Intervals may stand behind the flags, as in "192;0;1;5".
void CLinksBars::GroupBars(CLinkBars& link, const VARIANT& flags) {
    if (!link.HasBars()) return;
    const std::wstring text = VariantToText(flags);
    const size_t end = text.find(L';');
    if (end == std::wstring::npos) {
        m_bars.Groups().GroupBars(*link.m_startBar, false, *link.m_endBar, true, VariantToLong(flags), CVariant());
    } else {
        // For "192;0;1;5" wcstol stops at the first semicolon and gives 192, and "0;1;5" is passed
        // on as the intervals.
        m_bars.Groups().GroupBars(*link.m_startBar, false, *link.m_endBar, true, std::wcstol(text.c_str(), nullptr, 10),
                                  CVariant(std::wstring_view(text).substr(end + 1)));
    }
}
