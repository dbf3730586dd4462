// The columns as they stand on the screen: those that stay in place, and those that scroll sideways.
#pragma once

#include <windows.h>

#include <vector>

class CWindowListColumnInfo;

struct ShownColumn {
    long index;  // in the order of adding
    CWindowListColumnInfo* column;
    long left;  // client pixels of the list, scrolling taken into account
    long width;

    long Right() const { return left + width; }
};

struct ColumnArea {
    RECT rect = {};   // what it has of the rows area, in client pixels of the list
    RECT whole = {};  // of all areas together: rows that divide the list run across them
    bool locked = false;
    std::vector<ShownColumn> columns;  // from left to right
};
