#include "model/item_filter.h"

#include <unordered_set>
#include <utility>
#include <vector>

#include "model/items.h"
#include "model/list_owner.h"
#include "platform/deferred_deletion.h"

// All items, parents before their children, and which of them match.
struct CItemFilter::Found {
    std::vector<CWindowListItem*> items;
    std::unordered_set<const CWindowListItem*> matches;

    bool Matches(const CWindowListItem* item) const { return matches.contains(item); }
};

CItemFilter::CItemFilter(CWindowListItems& items) : m_items(items) {
    m_items.Observers().Add(*this);
}
CItemFilter::~CItemFilter() {
    m_items.Observers().Remove(*this);
}

void CItemFilter::ForgetAllItems() {
    m_heights.clear();
    m_matchCount = 0;
}

void CItemFilter::ShowAll() {
    for (CWindowListItem* item : m_items.Storage()) {
        item->ShowAllChildren();
        if (const auto hidden = m_heights.find(item); hidden != m_heights.end()) item->height = hidden->second;
    }
    m_items.Root().ShowAllChildren();
    ForgetAllItems();
    m_items.ForgetOrder();
    m_items.GetOwner().RefreshAll(Refresh::Layout);
}

void CItemFilter::Apply(FilterIncludeEnum include, const std::function<bool(CWindowListItem&)>& matches) {
    PROTECTDELETEDOBJECT protect;
    ShowAll();
    std::vector<HITEM> handles;
    for (const CWindowListItem* item : m_items.Storage()) handles.push_back(item->GetHandle());
    std::erase_if(handles, [&](HITEM handle) {
        CWindowListItem* item = m_items.FindItem(handle);
        return !item || !matches(*item);
    });

    // Now that the tests are done, nothing fires an event.
    Found found;
    for (HITEM handle : handles) {
        if (const CWindowListItem* match = m_items.FindItem(handle)) found.matches.insert(match);
    }
    const CWindowListItem& root = m_items.Root();
    for (auto* at = root.AllChildren().First(); at; at = GetNextInTree(*at, root, ChildList::All)) {
        found.items.push_back(at);
    }
    switch (include) {
        case ovItemsWithChilds:
            KeepMatches(found, true);
            break;
        case ovRootsWithoutChilds:
            KeepRoots(found, false);
            break;
        case ovRootsWithChilds:
            KeepRoots(found, true);
            break;
        case ovMatchingItemsOnly:
            HideOthers(found);
            break;
        default:
            KeepMatches(found, false);
            break;
    }
    m_items.ForgetOrder();
    if (include == ovMatchingItemsOnly) ExpandParentsOfMatches(found);
    m_items.GetOwner().RefreshAll(Refresh::Layout);
}

// Keeps what matches and every parent on the way to it.
void CItemFilter::KeepMatches(const Found& found, bool withChildren) {
    // The headings of groups have no values of their own to match: they stay for their rows.
    const auto matches = [&](const CWindowListItem* item) {
        return found.Matches(item) && !m_items.Groups().IsGroupItem(*item);
    };
    std::unordered_set<const CWindowListItem*> kept;
    for (auto at = found.items.rbegin(); at != found.items.rend(); ++at) {
        const bool leadsToMatch = kept.contains(*at);
        if (!leadsToMatch && !matches(*at)) continue;
        if (matches(*at) && (withChildren || !leadsToMatch)) m_matchCount++;
        kept.insert(*at);
        kept.insert((*at)->GetParent());
    }

    const auto isKept = [&](const CWindowListItem& child) { return kept.contains(&child); };
    std::unordered_set<const CWindowListItem*> whole;  // everything below them is shown
    m_items.Root().ShowChildren(isKept);
    for (CWindowListItem* item : found.items) {
        if (withChildren && (matches(item) || whole.contains(item->GetParent()))) {
            whole.insert(item);
        } else {
            item->ShowChildren(isKept);
        }
    }
}

void CItemFilter::KeepRoots(const Found& found, bool withChildren) {
    CWindowListItem& root = m_items.Root();
    root.ShowChildren([&](const CWindowListItem& child) { return found.Matches(&child); });
    m_matchCount = root.Children().Count();
    if (withChildren) return;
    for (CWindowListItem* item : root.Children()) item->ShowChildren([](const CWindowListItem&) { return false; });
}

void CItemFilter::HideOthers(const Found& found) {
    m_matchCount = static_cast<long>(found.matches.size());
    for (CWindowListItem* item : found.items) {
        if (!found.Matches(item)) m_heights.emplace(item, std::exchange(item->height, 0));
    }
}

void CItemFilter::ExpandParentsOfMatches(const Found& found) {
    std::vector<HITEM> collapsed;
    std::unordered_set<const CWindowListItem*> seen;
    for (const CWindowListItem* match : found.matches) {
        for (auto* above = m_items.GetParent(*match); above && seen.insert(above).second;
             above = m_items.GetParent(*above)) {
            if (!above->IsExpanded()) collapsed.push_back(above->GetHandle());
        }
    }
    for (HITEM handle : collapsed) {
        if (CWindowListItem* item = m_items.FindItem(handle)) m_items.Expand(*item, true);
    }
}
