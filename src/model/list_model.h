// The whole data of one list, without a window: its columns, its items, and the numbers by which hosts know them.
#pragma once

#include "model/columns.h"
#include "model/formats/cache_conditionals.h"
#include "model/handle_table.h"
#include "model/items.h"
#include "model/list_filter.h"
#include "model/list_owner.h"

struct CListModel {
    explicit CListModel(IListOwner& owner = IListOwner::Nobody()) : columns(owner), items(columns, handles, owner) {}

    CHandleTable handles;
    CCacheConditionals formats;  // outlives the items, which tell it of their changes
    CWindowListColumns columns;
    CWindowListItems items;
    CListFilter filter{columns, items};

    // The columns go, with all that stands in them. Settings that name columns are for those that come next.
    void Clear() {
        items.RemoveAllItems();
        items.Groups().Ungroup();  // the tree has its own column again
        filter.Forget();
        // The selection goes with the focus unless a host holds it in a column, and so does what typing searches.
        CColumnRole& searched = items.settings.searchColumn;
        if (searched.GetNumber() == items.Focus().GetColumn()) searched = 0;
        items.Focus().SetColumn(0);
        columns.Clear();
    }
};
