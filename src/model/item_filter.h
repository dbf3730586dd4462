// Which items a filter leaves in the list, and how it treats the parents and children of those that match.
#pragma once

#include <functional>
#include <optional>
#include <unordered_map>
#include <vector>

#include "model/observers.h"
#include "typelib/ovtrovel.h"

class CWindowListItems;

class CItemFilter final : private IItemObserver {
public:
    explicit CItemFilter(CWindowListItems& items);
    ~CItemFilter();

    // The test may fire events: items that go meanwhile are passed over.
    void Apply(FilterIncludeEnum include, const std::function<bool(CWindowListItem&)>& matches);
    void ShowAll();

    long GetMatchCount() const { return m_matchCount; }  // of the last filter
    // True for rows that `ovMatchingItemsOnly` keeps in the tree without a height.
    bool Hides(const CWindowListItem& item) const;
    long& HeightOf(CWindowListItem& item);  // of a hidden row, that which it comes back with

private:
    struct Found {
        std::vector<CWindowListItem*> matches, parents;
    };
    std::optional<Found> Find(const std::function<bool(CWindowListItem&)>& matches);
    template <class Test>
    void ShowChildren(CWindowListItem& parent, Test isShown);
    static void MarkWay(const std::vector<CWindowListItem*>& matches);
    void KeepMatches(const Found& found, bool withChildren);
    void KeepRoots(Found& found, bool withChildren);
    void HideOthers();
    void ExpandParentsOf(const std::vector<CWindowListItem*>& matches);

    void ForgetItem(CWindowListItem&) override { m_removals++; }
    void ForgetAllItems() override;

    CWindowListItems& m_items;
    long m_matchCount = 0;
    unsigned m_run = 0;  // another number after each change of the filter
    unsigned m_removals = 0;
    Found m_spare;                 // empty: who types filters again and again, and needs the same memory each time
    std::vector<HITEM> m_parents;  // some of whose children are hidden
    std::unordered_map<HITEM, long> m_heights;  // of the hidden rows, before they were hidden
};
