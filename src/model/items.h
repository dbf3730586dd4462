// The items of a list: the tree that they form, the numbers that hosts know them by, and how they come and go.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "model/caption_index.h"
#include "model/cell_caption.h"
#include "model/checked_cells.h"
#include "model/column_role.h"
#include "model/data_index.h"
#include "model/focus.h"
#include "model/group_view.h"
#include "model/handle_table.h"
#include "model/item.h"
#include "model/item_filter.h"
#include "model/item_walk.h"
#include "model/locked_items.h"
#include "model/observers.h"
#include "model/radio_groups.h"
#include "model/row_order.h"
#include "model/row_refresh.h"
#include "model/selection.h"
#include "model/sort_keys.h"
#include "model/tree_numbers.h"
#include "platform/changes.h"

class CWindowListColumns;
struct IListOwner;

// Settings of the whole list that the data depends on.
struct ItemsSettings {
    explicit ItemsSettings(const CWindowListColumns& columns)
        : treeColumn(columns), searchColumn(columns), selectionColumn(columns) {}

    CColumnRole treeColumn;       // TreeColumnIndex
    CColumnRole searchColumn;     // SearchColumnIndex
    CColumnRole selectionColumn;  // SelectColumnIndex: its cells show the selection; it follows the focus
    std::wstring pathSeparator = L"\\";
    bool allowCellValueToItemBar = false;
};

// A pointer to an item holds until the next event. Whoever fires one keeps the handle to look the item up again, and
// holds a PROTECTDELETEDOBJECT where it must read the item in between.
class CWindowListItems : private IColumnObserver {
public:
    CWindowListItems(CWindowListColumns& columns, CHandleTable& handles, IListOwner& owner);
    ~CWindowListItems();

    CWindowListItem* FindItem(HITEM handle) const;  // null for a number that names no item of this list
    CWindowListCell* FindCell(HCELL handle) const;
    bool IsValidItem(HITEM handle) const { return FindItem(handle); }
    bool IsValidCell(HCELL handle) const { return FindCell(handle); }

    // Every item of the tree in the order of creation; locked items aren't among them.
    const CItemList& Storage() const { return m_storage; }
    long GetItemCount() const { return m_storage.Count(); }
    CWindowListItem* GetItemAt(long index) const { return m_storage.At(index); }
    long IndexOf(const CWindowListItem& item) const { return m_storage.IndexOf(item); }
    template <class Action>
    void ForEachItem(Action action) const;  // the locked ones too; the action neither adds nor removes any

    // Those of a stored list count as created in the order that they had there.
    void SetOrderOfCreation(const std::vector<CWindowListItem*>& all);

    // The root is never shown and has no handle; its children are the items at the top of the tree.
    CWindowListItem& Root() { return m_root; }
    CWindowListItem* GetParent(const CWindowListItem& item) const;  // null for items at the top and locked ones
    CWindowListItem* GetFirstItem() const { return m_root.AllChildren().First(); }

    ItemsSettings settings;
    CaptionWork captions;
    HITEM dropTarget = 0;         // the row that takes what is dragged
    bool hasMergedCells = false;  // or had some: removing a column has to look at them

    CRowOrder& Rows() { return m_rows; }
    CTreeNumbers& TreeNumbers() { return m_treeNumbers; }
    void ForgetOrder();  // after anything may have changed places
    CLockedItems& Locked() { return m_locked; }
    CWindowListRadioGroups& RadioGroups() { return m_radioGroups; }
    CCheckedCells& CheckedCells() { return m_checkedCells; }
    CItemFilter& Filter() { return m_filter; }
    CDataIndex& DataIndex() { return m_dataIndex; }
    CCaptionIndex& CaptionIndex() { return m_captionIndex; }
    CRowRefresh& RowRefresh() { return m_rowRefresh; }
    CWindowListSelection& Selection() { return m_selection; }
    CListFocus& Focus() { return m_focus; }
    CSortKeys& SortKeys() { return m_sortKeys; }
    CGroupView& Groups() { return m_groups; }

    // A null parent, or a locked one, stands for the root. `fill` sets the values that the item comes with, before the
    // event. Null when there are no columns, or when a handler of the event has already removed the item again.
    using Fill = std::function<void(CWindowListItem&)>;
    CWindowListItem* InsertItem(CWindowListItem* parent, CVariant data = {}, const Fill& fill = {});

    // Refused for an item with children, those that a filter hides included.
    bool RemoveItem(CWindowListItem& item);
    void RemoveSubtree(CWindowListItem& item);
    void RemoveAllItems();

    bool AcceptSetParent(const CWindowListItem& item, const CWindowListItem* parent) const;
    bool SetParent(CWindowListItem& item, CWindowListItem* parent);
    bool SetChildPosition(CWindowListItem& item, long position);  // among the shown children of its parent
    void SetChildOrder(CWindowListItem& parent, const std::vector<CWindowListItem*>& order);  // of all its children

    bool Expand(CWindowListItem& item, bool expand);  // the host is asked; false when nothing changed

    CWindowListColumns& GetColumns() const { return m_columns; }
    CHandleTable& Handles() const { return m_handles; }
    IListOwner& GetOwner() const { return m_owner; }
    CObservers<IItemObserver>& Observers() { return m_observers; }
    // Values that are edited while one lasts belong together. Who waits for the last of them says so by any number.
    CChanges& Edits() { return m_edits; }

private:
    friend class CGroupView;
    friend class CLockedItems;

    void ColumnAdded() override;
    void ColumnRemoved(long index) override;
    void ColumnsRenumbered(long removed) override;

    CWindowListItem& MakeItem();
    CWindowListItem& AddItem(CWindowListItem& parent, CVariant data = {});  // without events
    void TellRemoval(CWindowListItem& item);
    void Forget(CWindowListItem& item);
    void Destroy(CWindowListItem& item);

    CWindowListColumns& m_columns;
    CHandleTable& m_handles;
    IListOwner& m_owner;
    CObservers<IItemObserver> m_observers;
    CChanges m_edits{[this](unsigned isAwaited) {
        if (isAwaited) m_observers.Tell(&IItemObserver::EditsEnded);
    }};
    CWindowListItem m_root;
    CItemList m_storage;
    CRowOrder m_rows;
    CTreeNumbers m_treeNumbers;
    CWindowListRadioGroups m_radioGroups;
    CCheckedCells m_checkedCells;
    CLockedItems m_locked;
    CItemFilter m_filter;
    CDataIndex m_dataIndex;
    CCaptionIndex m_captionIndex;
    CRowRefresh m_rowRefresh;
    CWindowListSelection m_selection;
    CListFocus m_focus;
    CSortKeys m_sortKeys;
    CGroupView m_groups;
    std::vector<HITEM> m_leaving;  // whose removal the host is being told of
    bool m_isClearing = false;
};

template <class Action>
void CWindowListItems::ForEachItem(Action action) const {
    for (CWindowListItem* item : m_storage) action(*item);
    for (long alignment : {0, 1}) {
        for (CWindowListItem* item : m_locked.Of(alignment)) action(*item);
    }
}
