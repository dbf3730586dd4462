// The ways in which a list gets sorted: by its host, by a click on a header, and after its sort keys changed.
#pragma once

#include <climits>

#include "model/sorter.h"
#include "typelib/ovtrovel.h"

enum class SortStep {
    Mark,        // only the sort mark in the header
    MarkAndSort  // the items too, unless the host sorts them itself (SortOnClick)
};

// Where the list has several sort keys they order the items together. A key without a column clears the mark.
void SortByColumn(CWindowListItems& items, SortKey key, SortStep step = SortStep::MarkAndSort);

// SortOrder of a column.
void SetSortOrder(CWindowListItems& items, long column, SortOrderEnum order);

// A user who doesn't see the sort bar starts anew with every plain click. `addKey`: with Shift.
void SortByClick(CWindowListItems& items, long column, bool addKey, bool isSortBarVisible);

// To be called before the list is shown again: sorts and groups the items when the sort keys changed, and sorts those
// that came since. They are grouped by as many of the keys.
void SortByChangedKeys(CWindowListItems& items, long levels = LONG_MAX);
