/*
 * Turns a header click, a new SortOrder or changed sort keys into a marked order, sorted items and
 * a notice to the owner. SortByColumn is the common path: it marks the key, sorts if that is
 * wanted and possible, asks for a refresh and reports whether the items were sorted here.
 * SortByChangedKeys does the postponed work that the flags of the sort keys ask for, and builds
 * the groups anew around it.
 */
#include "model/sort_by_column.h"

#include <utility>

#include "model/columns.h"
#include "model/items.h"
#include "model/list_owner.h"
#include "platform/deferred_deletion.h"
#include "platform/window/wait_cursor.h"

namespace {

// By all that is marked as sorted. False where the host sorts them itself.
bool SortItems(CWindowListItems& items) {
    if (items.GetOwner().GetSortOnClick() == ovUserSort) return false;
    const CWaitCursor wait;
    SortTree(items, items.SortKeys().GetOrder());
    return true;
}

}  // namespace

void SortByColumn(CWindowListItems& items, SortKey key, SortStep step) {
    items.SortKeys().Mark(key);
    // SortItems stands last because it does the sorting as soon as it is called. A key with column
    // -1 is marked but never gets that far.
    const bool sorts = step == SortStep::MarkAndSort && items.GetColumns().IsValidIndex(key.column) && SortItems(items);
    items.GetOwner().RefreshAll(Refresh::Order);
    items.GetOwner().AfterSort(sorts);
}

void SetSortOrder(CWindowListItems& items, long column, SortOrderEnum order) {
    CSortKeys& keys = items.SortKeys();
    SortKey key = {column, order == SortAscending};
    if (order == SortNone) {
        keys.Remove(column);
        // Remove clears the header's mark only if it is on this column; this clears it on any
        // other.
        keys.Mark({-1});
        if (items.Groups().IsGrouped()) {
            keys.hasChanged = true;
            return SortByChangedKeys(items);
        }
        // The first remaining key is passed on with its own direction, so marking it changes
        // nothing and the items are sorted by what is left.
        key = keys.Keys().empty() ? SortKey{-1} : keys.Keys().front();
    } else if (!keys.IsSingleSort()) {
        // Add picks a direction by itself; the one asked for is set when SortByColumn marks the
        // key.
        keys.Add(column);
    }
    // What comes before the list is shown again is sorted too, or grouped.
    const bool sorts = items.GetOwner().GetSortOnClick() != ovUserSort;
    // Overwrites what Add or Remove has set, so it must come after them.
    keys.hasChanged = key.column >= 0 && (sorts || items.Groups().IsEnabled());
    SortByColumn(items, key);
}

void SortByClick(CWindowListItems& items, long column, bool addKey, bool isSortBarVisible) {
    const CWindowListColumnInfo* clicked = items.GetColumns().GetColumn(column);
    if (!clicked || !clicked->allowSort) return;

    CSortKeys& keys = items.SortKeys();
    // Asked before the keys are changed below, as the direction depends on it.
    const bool wasKey = keys.Find(column);
    if (!keys.IsSingleSort()) {
        if (addKey && !wasKey) keys.Add(column);
        if (!addKey && !isSortBarVisible) keys.Clear();
        keys.hasChanged = false;  // the list is sorted right now
    }

    bool ascending = clicked->defaultSortOrder;
    if (const SortKey* key = keys.Find(column)) {
        // A column that was a key already is turned round, while a new key keeps the direction
        // that Add gave it.
        ascending = key->ascending != wasKey;
    } else if (const auto& header = keys.HeaderKey(); header && header->column == column) {
        ascending = !header->ascending;
    }
    const SortOnClickEnum onClick = items.GetOwner().GetSortOnClick();
    if (onClick == ovNoSort) return;
    SortByColumn(items, {column, ascending}, onClick == ovDefaultSort ? SortStep::MarkAndSort : SortStep::Mark);
}

void SortByChangedKeys(CWindowListItems& items, long levels) {
    CSortKeys& keys = items.SortKeys();
    // Taken and reset at once, since both ways through the function deal with the new items.
    const bool areItemsNew = std::exchange(keys.areItemsNew, false);
    if (!keys.hasChanged) {
        if (areItemsNew && keys.At(0) && SortItems(items)) items.GetOwner().RefreshAll(Refresh::Order);
        return;
    }
    keys.hasChanged = false;
    // Setting SortOrder has sorted them at once, each group by itself, and told the host.
    const bool isTold = items.GetOwner().IsOrderTold(), wasGrouped = items.Groups().IsGrouped();
    const CChange toldLast(items.Focus().Changes());  // the heading with the focus goes, and comes back
    // The groups go before the sorting, so that it covers the list as a whole, and are built again
    // from the sorted items at the end.
    items.Groups().Ungroup();
    const auto first = keys.At(0);
    if (first && isTold) {
        keys.Mark(*first);
        // Sorting group by group gives no order across the groups, so it is repeated without them.
        if (wasGrouped) SortItems(items);
    } else if (first) {
        SortByColumn(items, *first, SortStep::MarkAndSort);
    } else if (!isTold) {
        // No key is left to sort by, but the owner still has to hear that the order changed.
        items.GetOwner().AfterSort(false);
    }
    items.Groups().Group(levels);
}
