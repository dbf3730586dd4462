#include "model/item_filter.h"

#include <unordered_set>
#include <utility>
#include <vector>

#include "model/items.h"
#include "model/list_owner.h"
#include "platform/deferred_deletion.h"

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
    m_run++;
    for (CWindowListItem* item : m_items.Storage()) {
        item->ShowAllChildren();
        if (m_heights.empty()) continue;
        if (const auto hidden = m_heights.find(item); hidden != m_heights.end()) item->height = hidden->second;
    }
    m_items.Root().ShowAllChildren();
    ForgetAllItems();
    m_items.ForgetOrder();
    m_items.GetOwner().RefreshAll(Refresh::Layout);
}

bool CItemFilter::FindMatches(const std::function<bool(CWindowListItem&)>& matches) {
    const unsigned run = m_run;
    std::vector<HITEM> handles;
    handles.reserve(m_items.GetItemCount());
    for (CWindowListItem* item : m_items.Storage()) {
        item->m_matches = item->m_leadsToMatch = false;
        handles.push_back(item->GetHandle());
    }
    for (const HITEM handle : handles) {
        CWindowListItem* item = m_items.FindItem(handle);
        if (!item) continue;
        const bool isMatch = matches(*item);
        if (run != m_run) return false;
        item->m_matches = isMatch;
    }
    return true;
}

void CItemFilter::Apply(FilterIncludeEnum include, const std::function<bool(CWindowListItem&)>& matches) {
    PROTECTDELETEDOBJECT protect;
    ShowAll();
    if (!FindMatches(matches)) return;  // a handler has filtered anew, and that holds

    // Now that the tests are done, nothing fires an event.
    switch (include) {
        case ovItemsWithChilds:
            KeepMatches(true);
            break;
        case ovRootsWithoutChilds:
            KeepRoots(false);
            break;
        case ovRootsWithChilds:
            KeepRoots(true);
            break;
        case ovMatchingItemsOnly:
            HideOthers();
            break;
        default:
            KeepMatches(false);
            break;
    }
    m_items.ForgetOrder();
    if (include == ovMatchingItemsOnly) ExpandParentsOfMatches();
    m_items.GetOwner().RefreshAll(Refresh::Layout);
}

// Keeps what matches and every parent on the way to it.
void CItemFilter::KeepMatches(bool withChildren) {
    for (CWindowListItem* item : m_items.Storage()) {
        // The headings of groups have no values of their own to match: they stay for their rows.
        if (item->m_matches && m_items.Groups().IsGroupItem(*item)) item->m_matches = false;
        if (!item->m_matches) continue;
        for (auto* above = item->GetParent(); above && !above->m_leadsToMatch; above = above->GetParent()) {
            above->m_leadsToMatch = true;
        }
        m_matchCount += withChildren;
    }

    CWindowListItem& root = m_items.Root();
    if (withChildren) {
        for (auto* at = root.AllChildren().First(); at; at = GetNextInTree(*at, root, ChildList::All)) {
            at->m_matches |= at->GetParent()->m_matches;
        }
    }
    const auto isKept = [](const CWindowListItem& child) { return child.m_matches || child.m_leadsToMatch; };
    root.m_leadsToMatch = false;
    root.ShowChildren(isKept);
    for (CWindowListItem* item : m_items.Storage()) {
        m_matchCount += !withChildren && item->m_matches && !item->m_leadsToMatch;
        const bool isWhole = withChildren && item->m_matches;
        if (!item->AllChildren().IsEmpty() && !isWhole) item->ShowChildren(isKept);
    }
}

void CItemFilter::KeepRoots(bool withChildren) {
    CWindowListItem& root = m_items.Root();
    root.ShowChildren([](const CWindowListItem& child) { return child.m_matches; });
    m_matchCount = root.Children().Count();
    if (withChildren) return;
    for (CWindowListItem* item : root.Children()) item->ShowChildren([](const CWindowListItem&) { return false; });
}

void CItemFilter::HideOthers() {
    for (CWindowListItem* item : m_items.Storage()) {
        m_matchCount += item->m_matches;
        if (!item->m_matches) m_heights.emplace(item, std::exchange(item->height, 0));
    }
}

void CItemFilter::ExpandParentsOfMatches() {
    std::vector<HITEM> collapsed;
    std::unordered_set<const CWindowListItem*> seen;
    for (const CWindowListItem* item : m_items.Storage()) {
        if (!item->m_matches) continue;
        for (auto* above = m_items.GetParent(*item); above && seen.insert(above).second;
             above = m_items.GetParent(*above)) {
            if (!above->IsExpanded()) collapsed.push_back(above->GetHandle());
        }
    }
    for (HITEM handle : collapsed) {
        if (CWindowListItem* item = m_items.FindItem(handle)) m_items.Expand(*item, true);
    }
}
