// Where a column that is dragged would go: between two headers, or between two keys of the sort bar. The part of
// another header trades places with another part.
#pragma once

#include <windows.h>

#include <optional>
#include <vector>

class CHeaderPlaces;
class CWindowListColumnInfo;
struct SortBox;

struct ColumnDrop {
    long position;                                 // that it has afterwards
    POINT marker;                                  // client pixels of the list
    const CWindowListColumnInfo* other = nullptr;  // to trade places with; then the position doesn't count
};

// Nothing where the column would stay where it is.
std::optional<ColumnDrop> FindHeaderDrop(const CHeaderPlaces& places, const CWindowListColumnInfo& dragged,
                                         POINT point);
std::optional<ColumnDrop> FindPartDrop(const CHeaderPlaces& places, const CWindowListColumnInfo& dragged, POINT point);
std::optional<ColumnDrop> FindKeyDrop(const std::vector<SortBox>& boxes, const RECT& band,
                                      const CWindowListColumnInfo& dragged, POINT point, bool rightToLeft);
