// The whole data of one list, without a window: its columns, its items, and the numbers by which hosts know them.
#pragma once

#include "model/columns.h"
#include "model/handle_table.h"
#include "model/items.h"

struct IListOwner;

struct CListModel {
    explicit CListModel(IListOwner& owner) : columns(owner), items(columns, handles, owner) {}

    CHandleTable handles;
    CWindowListColumns columns;
    CWindowListItems items;
};
