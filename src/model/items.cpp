/*
 * Keeps the tree, the storage, the row order, the handles and the observers in step while items
 * come, move and go. A new item gets its places in storage and tree before its row is shown; one
 * that goes is forgotten by observers and rows while it still has its place, then unlinked and
 * destroyed. Events reach the host in between, and its handlers may change the list, so insertion,
 * removal and expansion look items up by handle again afterwards. The list owns its items through
 * plain pointers and frees them by deferred deletion.
 */
#include "model/items.h"

#include <algorithm>
#include <utility>

#include "model/check_states.h"
#include "model/columns.h"
#include "model/list_owner.h"
#include "platform/deferred_deletion.h"

CWindowListItems::CWindowListItems(CWindowListColumns& columns, CHandleTable& handles, IListOwner& owner)
    : settings(columns),
      m_columns(columns),
      m_handles(handles),
      m_owner(owner),
      m_root(*this, 0, 0),
      m_storage(&CWindowListItem::m_storagePlace),
      m_rows(m_root),
      m_treeNumbers(m_root),
      m_checkedCells(*this),
      m_locked(*this),
      m_filter(*this),
      m_dataIndex(*this),
      m_captionIndex(*this),
      m_rowRefresh(*this),
      m_selection(*this),
      m_focus(*this),
      m_sortKeys(*this),
      m_groups(*this) {
    // Walks in display order enter only expanded items, so the root has to be open for them to
    // reach the items at the top.
    m_root.m_expanded = true;
    m_columns.Observers().Add(*this);
}

CWindowListItems::~CWindowListItems() {
    m_columns.Observers().Remove(*this);
    // This walk takes in the locked items, which the storage doesn't hold.
    ForEachItem([this](CWindowListItem& item) { Destroy(item); });
}

CWindowListItem* CWindowListItems::FindItem(HITEM handle) const {
    auto* item = m_handles.Find<CWindowListItem>(handle);
    // The handle table comes from outside and may hold items of other lists, so a number that is
    // found must also belong to this one.
    return item && &item->GetItems() == this ? item : nullptr;
}

CWindowListCell* CWindowListItems::FindCell(HCELL handle) const {
    auto* cell = m_handles.Find<CWindowListCell>(handle);
    return cell && &cell->GetItem().GetItems() == this ? cell : nullptr;
}

CWindowListItem* CWindowListItems::GetParent(const CWindowListItem& item) const {
    CWindowListItem* parent = item.GetParent();
    // A parent without a handle is the root, which callers are not to see.
    return parent && parent->GetHandle() ? parent : nullptr;
}

void CWindowListItems::SetOrderOfCreation(const std::vector<CWindowListItem*>& all) {
    m_storage.Assign(all);
    m_observers.Tell(&IItemObserver::ItemsReordered);
}

CWindowListItem& CWindowListItems::MakeItem() {
    auto item = std::make_unique<CWindowListItem>(*this, m_columns.GetCount(), m_owner.DefaultItemHeight());
    item->m_handle = m_handles.Add(*item);
    // Until the handle is registered, the unique pointer frees the item if something throws; from
    // here on the list owns it and `Destroy` ends it.
    return *item.release();
}

CWindowListItem& CWindowListItems::AddItem(CWindowListItem& parent, CVariant data) {
    CWindowListItem& item = MakeItem();
    item.m_data = std::move(data);
    m_storage.Append(item);
    parent.AddChild(item);
    // From here on the item needs its parent: for the checks that it takes over, and for the place
    // of its row. Observers are told last, when all of that is done.
    TakeChecksOfParent(item);
    m_rows.Show(item);
    m_observers.Tell(&IItemObserver::ItemAdded, item);
    return item;
}

CWindowListItem* CWindowListItems::InsertItem(CWindowListItem* parent, CVariant data, const Fill& fill) {
    if (m_columns.GetCount() == 0) return nullptr;
    if (!parent || m_locked.IsLocked(*parent)) parent = &m_root;

    CWindowListItem* item = &AddItem(*parent, std::move(data));
    // Passing the focus, filling and the event may each lead to the item's removal, so the pointer
    // is fetched anew before each use. Grouping comes last, when the item has the values it was
    // filled with.
    const HITEM handle = item->GetHandle();
    if (!m_focus.HasItem()) m_focus.PassTo(item);
    if (fill && (item = FindItem(handle))) fill(*item);
    if ((item = FindItem(handle))) m_owner.ItemAdded(*item);
    if (m_groups.IsGrouped() && (item = FindItem(handle))) m_groups.PlaceNewItem(*item);
    return FindItem(handle);
}

bool CWindowListItems::RemoveItem(CWindowListItem& item) {
    // A locked item has no place in the tree or the storage: it goes without the event that is
    // fired before other removals.
    if (m_locked.IsLocked(item)) {
        m_locked.Remove(item);
        m_owner.RefreshAll(Refresh::Layout);
        m_observers.Tell(&IItemObserver::AfterItemsRemoved);
        return true;
    }
    if (!item.AllChildren().IsEmpty()) return false;

    // Keeps the item readable below, even if the event's handler removes it.
    PROTECTDELETEDOBJECT protect;
    const HITEM handle = item.GetHandle();
    TellRemoval(item);
    // The event's handler may have removed the item itself, or given it children.
    if (!IsValidItem(handle)) return true;
    if (!item.AllChildren().IsEmpty()) return false;

    const CWindowListItem* parent = GetParent(item);
    // The parent may go during the owner's call after the removal, so it is kept by its handle.
    // For an item at the top this is 0, which finds nothing.
    const HITEM parentHandle = parent ? parent->GetHandle() : 0;
    CWindowListItem& above = *item.m_parent;
    // Comes before the item is unlinked, since its row is found by its place in the tree.
    Forget(item);
    above.RemoveChild(item);
    FollowChildren(above);
    m_storage.Remove(item);
    Destroy(item);
    m_owner.AfterRemoveItem();
    if (CWindowListItem* group = FindItem(parentHandle)) m_groups.RemoveIfEmpty(*group);
    m_observers.Tell(&IItemObserver::AfterItemsRemoved);
    return true;
}

// Once: where the event's handler removes the item itself, it just goes.
void CWindowListItems::TellRemoval(CWindowListItem& item) {
    const HITEM handle = item.GetHandle();
    // A handler that removes the item it is told of comes here again. It gets no second event, its
    // own call completes the removal, and the outer call then finds the handle invalid.
    if (std::ranges::find(m_leaving, handle) != m_leaving.end()) return;
    m_leaving.push_back(handle);
    m_owner.BeforeRemoveItem(item);
    std::erase(m_leaving, handle);
}

// Nobody may hold a pointer to the item after this: whoever keeps one observes the items.
void CWindowListItems::Forget(CWindowListItem& item) {
    m_observers.Tell(&IItemObserver::ForgetItem, item);
    m_rows.Hide(item);
}

void CWindowListItems::Destroy(CWindowListItem& item) {
    // The handle is set to 0, by which code that still holds the pointer can tell that the item is
    // gone.
    m_handles.Remove(std::exchange(item.m_handle, 0));
    item.m_cells.Release();
    DeleteLater(&item);
}

void CWindowListItems::RemoveSubtree(CWindowListItem& item) {
    PROTECTDELETEDOBJECT protect;
    const HITEM top = item.GetHandle();
    // Goes down to the last item without children, removes it and goes on from its parent. With B
    // and C under A, and D under C, the order is D, C, B, A. If the parent went too, the walk
    // starts again from the top item, and it ends when that no longer exists.
    CWindowListItem* at = &item;
    while (at) {
        while (CWindowListItem* child = at->AllChildren().Last()) at = child;
        const HITEM parent = at == &item ? 0 : at->GetParent()->GetHandle();
        // Refused with children means that a handler has added some, and the walk goes down again.
        // Refused without any would repeat for ever, so it stops. The item is read only after a
        // refusal, when it still exists.
        if (!RemoveItem(*at) && at->AllChildren().IsEmpty()) break;
        at = FindItem(parent) ? FindItem(parent) : FindItem(top);
    }
}

void CWindowListItems::RemoveAllItems() {
    if (std::exchange(m_isClearing, true)) return;  // a handler asks for what is being done
    PROTECTDELETEDOBJECT protect;
    for (CWindowListItem* item : m_storage.Elements()) {
        if (item->GetHandle()) TellRemoval(*item);  // else a handler removed it
    }
    m_isClearing = false;
    m_owner.BeforeRemoveAllItems();
    // Holds back the news of the changed focus until the end of the method, when the list is
    // already empty.
    const CChange toldAtTheEnd(m_focus.Changes());
    m_focus.PassTo(nullptr);
    m_locked.RemoveAll();
    m_observers.Tell(&IItemObserver::ForgetAllItems);
    ForgetOrder();
    // A copy, because the storage is emptied before the items are destroyed.
    const std::vector<CWindowListItem*> items = m_storage.Elements();
    m_storage.Clear();
    m_root.m_family.reset();
    for (CWindowListItem* item : items) Destroy(*item);
    m_owner.RefreshAll(Refresh::Layout);
    m_observers.Tell(&IItemObserver::AfterItemsRemoved);
}

void CWindowListItems::ForgetOrder() {
    m_rows.ForgetAll();
    m_treeNumbers.Forget();
}

bool CWindowListItems::AcceptSetParent(const CWindowListItem& item, const CWindowListItem* parent) const {
    if (m_locked.IsLocked(item) || (parent && m_locked.IsLocked(*parent))) return false;
    if (!parent) parent = &m_root;
    // Refuses the parent that it already has, so null is refused for an item at the top. An item
    // put under itself or a descendant would form a ring cut off from the root.
    return parent != item.GetParent() && parent != &item && !parent->IsDescendantOf(item);
}

bool CWindowListItems::SetParent(CWindowListItem& item, CWindowListItem* parent) {
    if (!AcceptSetParent(item, parent)) return false;
    CWindowListItem& from = *item.m_parent;
    // The row is taken out while the old parent still leads to it and shown again only under the
    // new one.
    m_rows.Hide(item);
    CWindowListItem& to = parent ? *parent : m_root;
    from.RemoveChild(item);
    to.AddChild(item);
    FollowChildren(from);
    FollowChildren(to);
    m_rows.Show(item);
    m_owner.ItemMoved(item);
    m_groups.RemoveIfEmpty(from);
    return true;
}

bool CWindowListItems::SetChildPosition(CWindowListItem& item, long position) {
    CWindowListItem& parent = *item.m_parent;
    const CItemList& siblings = parent.Children();
    const bool isShown = siblings.Contains(item);
    // Positions count without the item itself: among four shown children, a shown one may go to 0
    // to 3, while a hidden one beside them may go up to 4.
    const long last = siblings.Count() - isShown;
    if (position < 0 || position > last || siblings.IndexOf(item) == position) return false;
    m_rows.Hide(item);
    m_treeNumbers.Forget();
    parent.MoveChild(item, position);
    if (isShown) m_rows.Show(item);
    m_owner.RefreshAll(Refresh::Rows);
    return true;
}

void CWindowListItems::SetChildOrder(CWindowListItem& parent, const std::vector<CWindowListItem*>& order) {
    // Without a family there are no children to put in order.
    if (!parent.m_family) return;
    m_rows.ForgetBelow(parent);
    m_treeNumbers.Forget();
    parent.m_family->SetOrder(order);
    m_owner.RefreshAll(Refresh::Rows);
}

bool CWindowListItems::Expand(CWindowListItem& item, bool expand) {
    if (item.IsExpanded() == expand) return false;
    PROTECTDELETEDOBJECT protect;
    const HITEM handle = item.GetHandle();
    // The handler may refuse, remove the item or expand or collapse it itself; in each case
    // nothing is left to do here.
    if (!m_owner.BeforeExpandItem(item) || !IsValidItem(handle) || item.IsExpanded() == expand) return false;
    item.m_expanded = expand;
    m_rows.ExpansionChanged(item);
    m_owner.RefreshAll(Refresh::Rows);
    const CWindowListItem* focus = m_focus.GetItem();
    // Otherwise the focus would stay on a row that the collapse has just taken from view.
    if (!expand && focus && focus->IsDescendantOf(item)) m_focus.PassTo(&item);  // which may fire an event
    if (IsValidItem(handle)) m_owner.AfterExpandItem(item);
    return true;
}

void CWindowListItems::ColumnAdded() {
    ForEachItem([](CWindowListItem& item) { item.m_cells.Add(item); });
}

void CWindowListItems::ColumnRemoved(long index) {
    m_captionIndex.ColumnRemoved();
    // Dividers and merged cells name a column: nobody, when it is the one that went, else it may have a new number.
    const auto renumber = [index](long column) { return column == index ? -1 : column - (column > index); };
    ForEachItem([&](CWindowListItem& item) {
        // The cell goes first, so that the loop below sees just the remaining ones. When column 2
        // goes, a divider in 2 becomes -1, one in 5 becomes 4, and one in 1 stays.
        item.m_cells.Remove(index);
        if (item.Row().divider >= 0) item.EditRow().divider = renumber(item.Row().divider);
        for (long i = 0; hasMergedCells && i < item.m_cells.Count(); i++) {
            CWindowListCell& cell = *item.m_cells.At(i);
            if (cell.Attributes().merge >= 0) cell.EditAttributes().merge = renumber(cell.Attributes().merge);
        }
    });
}

void CWindowListItems::ColumnsRenumbered(long removed) {
    // The roles hold column numbers as well, so each has to follow the removal.
    for (CColumnRole* column : {&settings.treeColumn, &settings.searchColumn, &settings.selectionColumn}) {
        column->ColumnRemoved(removed);
    }
}
