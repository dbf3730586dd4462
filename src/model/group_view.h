// Shows the items of a list in groups: under a row for each value of the columns that the list is grouped by.
#pragma once

#include <algorithm>
#include <climits>
#include <map>
#include <optional>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

#include "model/handle_table.h"
#include "model/observers.h"

class CWindowListColumnInfo;
class CWindowListItem;
class CWindowListItems;

// The list is grouped by its sort keys, one level for each; those that a click adds to a grouped list only sort the
// rows of its groups. The rows of the groups are items like all others.
class CGroupView final : private IItemObserver, private IColumnObserver {
public:
    explicit CGroupView(CWindowListItems& items);
    ~CGroupView();

    bool IsEnabled() const { return m_isEnabled; }  // AllowGroupBy
    void Enable(bool enable);                       // sorts and groups, or ungroups

    void Group(long levels = LONG_MAX);  // does nothing while it isn't enabled, or where there are no sort keys
    void Ungroup();                      // the items keep the order that they have in their groups
    bool IsGrouped() const { return !m_levels.empty(); }
    bool IsGroupedBy(long column) const { return std::ranges::count(m_levels, column) != 0; }
    long CountLevels() const { return static_cast<long>(m_levels.size()); }

    long GetGroupColumn(const CWindowListItem& item) const;  // -1 for an item that is no group
    bool IsTopItem(const CWindowListItem& item) const;       // of the tree without groups
    bool CanGroupBy(const CWindowListColumnInfo& column) const;

    // Of the list without groups, which may hide it for the while.
    long GetTreeColumn() const;
    void SetTreeColumn(long column);
    void ShowTree();  // in the first column that is shown, while its own and the one that stood in for it are hidden

    // For the items, when one comes and when one goes.
    void PlaceNewItem(CWindowListItem& item);
    // For a host that moves an item to the top: under its group, where there are any. False when it stays.
    bool MoveToTop(CWindowListItem& item);
    void RemoveIfEmpty(CWindowListItem& group);

private:
    using Values = std::vector<std::wstring>;      // of an item, one for each level
    using Place = std::pair<HITEM, std::wstring>;  // the group above, and the value
    struct GroupRow {
        long column;
        Place place;
    };

    Values ValuesOf(CWindowListItem& item) const;
    bool PutIntoGroup(CWindowListItem& item);
    CWindowListItem* NeedGroup(const Values& values);
    CWindowListItem& AddGroup(CWindowListItem* parent, long column, const Place& place);
    void PassFocusToRow();
    void PassFocusToHeading();
    void TakeOutOfGroups(CWindowListItem& parent, std::vector<HITEM>& groups);
    void TellNewGroups();
    void HideColumns();
    void ShowColumns();

    void ForgetItem(CWindowListItem& item) override;
    void ForgetAllItems() override;
    void ColumnAdded() override {}
    void ColumnRemoved(long index) override;

    CWindowListItems& m_items;
    bool m_isEnabled = false;
    std::vector<long> m_levels;        // their columns
    std::optional<long> m_treeColumn;  // before it was hidden
    std::unordered_map<const CWindowListItem*, GroupRow> m_groups;
    std::map<Place, CWindowListItem*> m_places;
    std::pair<HITEM, long> m_focused;  // the row that has the focus in place of a heading, and the column of that
    std::vector<HITEM> m_newGroups;    // whose events are still to come
};
