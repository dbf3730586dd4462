// Where the header of each column stands, and what lies under the mouse there.
#pragma once

#include <windows.h>

#include <optional>
#include <vector>

#include "cells/format_levels/placed_format.h"

class CFormatLevels;
class CHeaderLevels;
class CWindowListColumnInfo;
class CWindowListColumns;
struct ColumnAreas;
struct ListSettings;

struct HeaderPlace {
    CWindowListColumnInfo* column;
    RECT rect;  // of the header, which other columns' may be narrower than
    RECT foot;  // the column's own width in the lowest level
    RECT area;  // where it can be seen: scrolled headers end at the locked ones
    bool isLocked;
    PlacedFormat format = {};             // the headers that it shows in place of its own
    std::optional<bool> isExpanded = {};  // none for a column that opens into no others
    bool isAbove = false;                 // of a column whose place others have taken: they stand below

    bool IsRaised() const { return rect.bottom < foot.bottom; }
};

class CHeaderPlaces {
public:
    CHeaderPlaces(const RECT& band, const ColumnAreas& columns, const CHeaderLevels& levels, CFormatLevels& formats,
                  bool rightToLeft);

    const std::vector<HeaderPlace>& InView() const { return m_places; }  // locked columns first
    const RECT& FreeRoom() const { return m_freeRoom; }                  // beside the last column; may be empty

    // Headers that others show are found there.
    const HeaderPlace* Find(const CWindowListColumnInfo& column) const;
    const HeaderPlace* At(POINT point) const;
    const HeaderPlace* WholeAt(POINT point) const;  // with all that it shows
    const HeaderPlace* PartAt(POINT point) const;   // that another header shows
    // The column whose width changes when the mouse pulls here.
    const HeaderPlace* EdgeAt(long x, const ListSettings& settings) const;
    static bool PullsLeftEdge(const ListSettings& settings);

private:
    void AddParts(const HeaderPlace& place, const CWindowListColumns& columns);
    void AddParents(HeaderPlace place, const CHeaderLevels& levels, long levelHeight);

    std::vector<HeaderPlace> m_places;
    std::vector<HeaderPlace> m_parts;
    RECT m_freeRoom = {};
};
