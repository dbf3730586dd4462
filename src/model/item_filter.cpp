/*
 * Filters in two ways: parents get a shorter list of shown children, or, for ovMatchingItemsOnly,
 * items stay in the tree with a height of 0. Apply first undoes the last filter, then tests the
 * items, marks the way up from the matches and hides the rest. What was hidden is remembered by
 * handle, so that ShowAll can skip items that have gone since. Tests may run handlers that filter
 * again or remove items; m_run and m_removals let Find notice that.
 */
#include "model/item_filter.h"

#include <algorithm>
#include <unordered_set>
#include <utility>

#include "model/items.h"
#include "model/list_owner.h"
#include "platform/deferred_deletion.h"

CItemFilter::CItemFilter(CWindowListItems& items) : m_items(items) { m_items.Observers().Add(*this); }
CItemFilter::~CItemFilter() { m_items.Observers().Remove(*this); }

void CItemFilter::ForgetAllItems() {
    m_heights.clear();
    m_parents.clear();
    m_matchCount = 0;
    m_removals++;
}

bool CItemFilter::Hides(const CWindowListItem& item) const { return m_heights.contains(item.GetHandle()); }

long& CItemFilter::HeightOf(CWindowListItem& item) {
    const auto hidden = m_heights.find(item.GetHandle());
    // For a hidden item this is the height that it gets back. If 20 was saved and a caller writes
    // 30 here, ShowAll restores 30, while the item stays at 0 until then.
    return hidden == m_heights.end() ? item.height : hidden->second;
}

void CItemFilter::ShowAll() {
    // Makes a Find that is still running further up the stack give up.
    m_run++;
    for (const HITEM parent : m_parents) {
        if (CWindowListItem* item = m_items.FindItem(parent)) item->ShowAllChildren();
    }
    // The root has no handle, so it can't be found through m_parents.
    m_items.Root().ShowAllChildren();
    for (const auto& [hidden, height] : m_heights) {
        if (CWindowListItem* item = m_items.FindItem(hidden)) item->height = height;
    }
    ForgetAllItems();
    m_items.ForgetOrder();
    m_items.GetOwner().RefreshAll(Refresh::Order);
}

// Everything is learned in one pass over the items: they are spread over all of the memory.
std::optional<CItemFilter::Found> CItemFilter::Find(const std::function<bool(CWindowListItem&)>& matches) {
    const unsigned run = m_run, removals = m_removals;
    // Taking the spare vectors out leaves empty ones for a handler that starts another Find
    // meanwhile.
    Found found = std::exchange(m_spare, {});
    const CItemList& all = m_items.Storage();
    found.matches.assign(all.begin(), all.end());  // a copy: handlers may add and remove some
    std::erase_if(found.matches, [&](CWindowListItem* item) {
        // Once a newer filter has run, the remaining items are dropped without being tested, and
        // their marks stay as that filter left them.
        if (run != m_run || !item->GetHandle()) return true;
        // The headings of groups have no values of their own to match: they stay for their rows.
        const bool isMatch = !item->IsHeading() && matches(*item);
        item->m_matches = isMatch;
        item->m_leadsToMatch = false;
        if (!item->AllChildren().IsEmpty()) found.parents.push_back(item);
        return !isMatch;
    });
    if (run != m_run) return std::nullopt;
    if (m_removals == removals) return found;
    // A handler can remove an item after its test, so both lists are gone through again.
    const auto isGone = [](const CWindowListItem* item) { return !item->GetHandle(); };
    std::erase_if(found.matches, isGone);
    std::erase_if(found.parents, isGone);
    return found;
}

void CItemFilter::Apply(FilterIncludeEnum include, const std::function<bool(CWindowListItem&)>& matches) {
    PROTECTDELETEDOBJECT protect;  // removed items can still be asked
    ShowAll();
    std::optional<Found> found = Find(matches);
    if (!found) return;  // a handler has filtered anew, and that holds

    // Now that the tests are done, nothing fires an event.
    m_items.Root().m_leadsToMatch = false;
    switch (include) {
        case ovItemsWithChilds:
            KeepMatches(*found, true);
            break;
        case ovRootsWithoutChilds:
            KeepRoots(*found, false);
            break;
        case ovRootsWithChilds:
            KeepRoots(*found, true);
            break;
        case ovMatchingItemsOnly:
            MarkWay(found->matches);
            HideOthers();
            break;
        default:
            KeepMatches(*found, false);
            break;
    }
    m_items.ForgetOrder();
    // Comes after hiding and ForgetOrder, so that expanding works with the new filter's rows.
    if (include == ovMatchingItemsOnly) ExpandParentsOf(found->matches);
    found->matches.clear();
    found->parents.clear();
    m_spare = std::move(*found);
    m_items.GetOwner().RefreshAll(Refresh::Order);
}

template <class Test>
void CItemFilter::ShowChildren(CWindowListItem& parent, Test isShown) {
    parent.ShowChildren(isShown);
    m_parents.push_back(parent.GetHandle());
}

void CItemFilter::MarkWay(const std::vector<CWindowListItem*>& matches) {
    for (const CWindowListItem* item : matches) {
        // A marked item has marked ones all the way up, so the climb can stop there. This needs
        // the marks of the last filter to be cleared first.
        for (auto* above = item->GetParent(); above && !above->m_leadsToMatch; above = above->GetParent()) {
            above->m_leadsToMatch = true;
        }
    }
}

// Keeps what matches and every parent on the way to it.
void CItemFilter::KeepMatches(const Found& found, bool withChildren) {
    CWindowListItem& root = m_items.Root();
    MarkWay(found.matches);
    m_matchCount = static_cast<long>(found.matches.size());
    if (!withChildren) {
        const auto isOnTheWay = [](const CWindowListItem* item) { return item->m_matches && item->m_leadsToMatch; };
        // A match that also leads to another one isn't counted. If A holds B, B holds C, and A and
        // C match, the count is 2 - 1 = 1, though all three stay.
        m_matchCount -= std::ranges::count_if(found.parents, isOnTheWay);
    }

    if (withChildren) {
        for (auto* at = root.AllChildren().First(); at; at = GetNextInTree(*at, root, ChildList::All)) {
            // Parents come before their children in this walk, so a match passes down through all
            // levels below it.
            at->m_matches |= at->GetParent()->m_matches;
        }
    }
    const auto isKept = [](const CWindowListItem& child) { return child.m_matches || child.m_leadsToMatch; };
    root.ShowChildren(isKept);
    for (CWindowListItem* parent : found.parents) {
        const bool isWhole = withChildren && parent->m_matches;
        // A parent that matches, itself or through one above, keeps its full list when children
        // are wanted.
        if (!isWhole) ShowChildren(*parent, isKept);
    }
}

void CItemFilter::KeepRoots(Found& found, bool withChildren) {
    const CGroupView& groups = m_items.Groups();
    // Matches further down go before the way is marked, or they would keep roots that don't match
    // themselves.
    std::erase_if(found.matches, [&](const CWindowListItem* item) { return !groups.IsTopItem(*item); });
    MarkWay(found.matches);
    m_matchCount = static_cast<long>(found.matches.size());
    const auto isKept = [](const CWindowListItem& child) { return child.m_matches || child.m_leadsToMatch; };
    m_items.Root().ShowChildren(isKept);
    for (CWindowListItem* parent : found.parents) {
        if (parent->IsHeading()) ShowChildren(*parent, isKept);
    }
    if (withChildren) return;
    // An empty list of shown children hides them all, yet leaves them in the full list.
    for (CWindowListItem* item : found.matches) ShowChildren(*item, [](const CWindowListItem&) { return false; });
}

void CItemFilter::HideOthers() {
    for (CWindowListItem* item : m_items.Storage()) {
        // Counts up from the 0 that ShowAll left.
        m_matchCount += item->m_matches;
        const bool isOnTheWay = item->IsHeading() && item->m_leadsToMatch;
        if (!item->m_matches && !isOnTheWay) m_heights.emplace(item->GetHandle(), std::exchange(item->height, 0));
    }
}

void CItemFilter::ExpandParentsOf(const std::vector<CWindowListItem*>& matches) {
    std::vector<HITEM> collapsed;
    std::unordered_set<const CWindowListItem*> seen;
    for (const CWindowListItem* match : matches) {
        // Stops at an item seen before, as the climb that saw it went on to the top. Two matches
        // under one parent collect it once.
        for (auto* above = m_items.GetParent(*match); above && seen.insert(above).second;
             above = m_items.GetParent(*above)) {
            if (!above->IsExpanded()) collapsed.push_back(above->GetHandle());
        }
    }
    // Expanding waits until the climbs are over and looks each item up again, so one that has gone
    // by its turn is skipped.
    for (HITEM handle : collapsed) {
        if (CWindowListItem* item = m_items.FindItem(handle)) m_items.Expand(*item, true);
    }
}
