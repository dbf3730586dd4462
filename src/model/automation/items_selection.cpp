/*
 * Lets hosts read and change the selection, the focus and the drop target of a list's items. Reads
 * run inside Read or ReadItem, changes inside Call or ChangeItem, and all of them work on the one
 * Items() object. Its Selection() knows the selected items, and its Rows() turns items into row
 * numbers and back for SelectPos. Changes to the selection as a whole take the list's refresh lock
 * first.
 */
#include "model/automation/items_selection.h"

#include <set>

#include "model/automation/host_array.h"
#include "platform/com/variant_text.h"

namespace COM {

HRESULT CItemsSelection::get_FocusItem(HITEM* item) {
    return Read(item, [&] { return HandleOf(Items().Focus().GetItem()); });
}

HRESULT CItemsSelection::get_ItemDropTarget(HITEM* item) {
    return Read(item, [&] { return HandleOf(Items().FindItem(Items().dropTarget)); });
}

HRESULT CItemsSelection::put_ItemDropTarget(HITEM item) {
    return Call([&] {
        CWindowListItem* target = Items().FindItem(item);
        // An unknown item changes nothing: the target before it stays.
        if (!target) return;
        // Looked up before its handle is overwritten below, or nobody could refresh the item that
        // loses the mark.
        if (CWindowListItem* before = Items().FindItem(Items().dropTarget)) RefreshItem(*before);
        Items().dropTarget = item;
        RefreshItem(*target);
    });
}

HRESULT CItemsSelection::get_SelectItem(HITEM item, VARIANT_BOOL* isSelected) {
    return ReadItem(item, isSelected, [&](CWindowListItem& found) { return Items().Selection().IsSelected(found); });
}

HRESULT CItemsSelection::put_SelectItem(HITEM item, VARIANT_BOOL select) {
    return Call([&] {
        CWindowListItem* found = FindItem(item);
        if (!found) return E_HANDLE;
        // It gets the focus, unless the user has to stay in an editor.
        if (found != Items().Focus().GetItem() && !List().FinishEdit()) return S_OK;
        // Ending the edit can run handlers of the host that remove the item, so the pointer from
        // above is no longer good. The handle was valid when the call came, hence S_OK and not
        // E_HANDLE.
        if (!(found = FindItem(item))) return S_OK;
        const CRefreshScope refresh(List().RefreshLock());
        CWindowListSelection& selection = Items().Selection();
        // Has to be asked before Select, after which the item would count as selected in any case.
        const bool isAgain = select && selection.GetSingleSel() && selection.IsSelected(*found);
        select ? selection.Select(*found) : selection.Unselect(*found);
        if (isAgain) selection.TellAgain();
        return S_OK;
    });
}

HRESULT CItemsSelection::get_SelectableItem(HITEM item, VARIANT_BOOL* isSelectable) {
    return ReadItem(item, isSelectable, &CWindowListItem::IsSelectable);
}

HRESULT CItemsSelection::put_SelectableItem(HITEM item, VARIANT_BOOL isSelectable) {
    return ChangeItem(item, [&](CWindowListItem& found) {
        found.selectable = isSelectable != 0;
        CWindowListSelection& selection = Items().Selection();
        // Making the item selectable again later doesn't bring its selection back.
        if (!isSelectable && selection.IsSelected(found)) selection.Unselect(found);
    });
}

HRESULT CItemsSelection::get_SelectCount(long* count) {
    return Read(count, [&] { return Items().Selection().GetCount(); });
}

HRESULT CItemsSelection::get_SelectedItem(long index, HITEM* item) {
    return Read(item, [&] { return HandleOf(Items().Selection().At(index)); });
}

HRESULT CItemsSelection::SelectAll() {
    return Call([&] {
        const CRefreshScope refresh(List().RefreshLock());
        Items().Selection().SelectAll();
    });
}

HRESULT CItemsSelection::UnselectAll() {
    return Call([&] {
        const CRefreshScope refresh(List().RefreshLock());
        Items().Selection().UnselectAll();
    });
}

HRESULT CItemsSelection::get_SelectPos(VARIANT* rows) {
    return Read(rows, [&] {
        const CWindowListSelection& selection = Items().Selection();
        std::set<long> selected;
        // The set sorts the rows and keeps one -1 for all hidden items, so a single erase is
        // enough: rows 7, -1, 2, -1 become 2, 7.
        for (const CWindowListItem* item : selection.Items()) selected.insert(Items().Rows().RowOf(*item));
        selected.erase(-1);  // inside of collapsed items
        if (selection.GetSingleSel()) return CVariant(selected.empty() ? -1 : *selected.begin());
        return MakeArray({selected.begin(), selected.end()});
    });
}

HRESULT CItemsSelection::put_SelectPos(VARIANT rows) {
    return Call([&] {
        const std::vector<CVariant> given = ReadValues(rows);
        // An empty array leaves the selection as it is; it doesn't clear it.
        if (given.empty()) return;
        std::set<long> wanted;
        for (const CVariant& row : given) wanted.insert(VariantToLong(row));

        CWindowListSelection& selection = Items().Selection();
        const CRefreshScope refresh(List().RefreshLock());
        // Declared after the refresh scope and so destroyed before it: the change ends while the
        // refresh lock is still held.
        const CSelectionChange change(selection);
        selection.Clear();
        for (const long row : wanted) {
            // Rows without an item are skipped, but the old selection is gone by then.
            if (CWindowListItem* item = Items().Rows().At(row)) selection.Select(*item);
        }
    });
}

}  // namespace COM
