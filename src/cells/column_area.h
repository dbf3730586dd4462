// The columns as they stand on the screen: those that stay in place, and those that scroll sideways.
#pragma once

#include <windows.h>

#include <map>
#include <memory>
#include <vector>

class CWindowListColumnInfo;
class CWindowListColumns;

// A host or a document may give a column any width; it is shown as wide as that, but no wider than any screen.
long ShownWidth(long width);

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
    std::vector<ShownColumn> columns = {};  // from left to right, those in view
    std::vector<ShownColumn> all = {};      // those scrolled out too

    long TotalWidth() const { return all.empty() ? 0 : all.back().Right() - all.front().left; }
    const ShownColumn* Find(long index) const;  // null for one that isn't here
};

struct ColumnAreas {
    ColumnArea locked = {.locked = true};
    ColumnArea scrolled;
    std::vector<std::shared_ptr<CWindowListColumnInfo>> held = {};  // a handler may remove columns that are in use here

    long TotalWidth() const { return locked.TotalWidth() + scrolled.TotalWidth(); }
};

struct ColumnPlacing {
    RECT rows = {};
    long lockedCount = 0;      // of the first shown columns, or of the last ones from right to left
    bool rightToLeft = false;  // columns narrower than the rows area end at its right edge
    long scrolledBy = 0;
    std::map<long, long> widths = {};  // by the columns' index, where they aren't the columns' own
};
ColumnAreas PlaceColumns(const CWindowListColumns& columns, const ColumnPlacing& placing);
