/*
 * Turns the areas of the columns and their header levels into rectangles, and finds headers and
 * edges by point. The constructor does all the placing: whole headers, the fields within formatted
 * ones, and headers above the columns that others have opened into. The lookups then only search
 * these two lists and return pointers into them, which hold as long as the object does.
 */
#include "listwindow/header/header_places.h"

#include <algorithm>
#include <cstdlib>

#include "cells/column_area.h"
#include "cells/format_levels/format_levels.h"
#include "cells/list_settings.h"
#include "listwindow/header/header_levels.h"
#include "model/columns.h"
#include "platform/drawing/gdi.h"

CHeaderPlaces::CHeaderPlaces(const RECT& band, const ColumnAreas& columns, const CHeaderLevels& levels,
                             CFormatLevels& formats, bool rightToLeft) {
    // Rounded down: a band of 50 with 3 levels gives 16 each. All is placed from the bottom, so
    // the 2 pixels left over lie at the top.
    const long levelHeight = Height(band) / levels.Count();
    m_freeRoom = {band.left, band.bottom - levelHeight, band.right, band.bottom};
    for (const ColumnArea* area : {&columns.locked, &columns.scrolled}) {
        const RECT clip = {area->rect.left, band.top, area->rect.right, band.bottom};
        // As they are read: what has opened others stands before them.
        for (size_t i = 0; i < area->all.size(); i++) {
            const ShownColumn& shown = area->all[rightToLeft ? area->all.size() - 1 - i : i];
            // The foot is the column's own share of the lowest level, wherever its header stands.
            // With a bottom of 60 and levels of 20, the foot spans 40 to 60, while a header at
            // raise 1 with 2 rows spans 0 to 40.
            const RECT foot = {shown.left, band.bottom - levelHeight, shown.Right(), band.bottom};
            RECT rect = foot;
            OffsetRect(&rect, 0, -levelHeight * levels.RaiseOf(shown.index));
            rect.top -= levelHeight * (levels.RowsOf(shown.index) - 1);
            // In steps a header also covers the columns behind it: one of 50 with a width of 180
            // in all reaches 130 further in the reading direction.
            const long behind = levels.WidthOf(shown.index) - shown.width;
            rightToLeft ? rect.left -= behind : rect.right += behind;

            // Columns that come next to the edge of the view can still be made wider there.
            if (rect.right >= clip.left && rect.left <= clip.right) {
                m_places.push_back({shown.column, rect, foot, clip, area->locked});
                if (levels.Families().HasChildren(shown.index)) {
                    m_places.back().isExpanded = levels.Families().IsExpanded(shown.index);
                }
                m_places.back().format = {formats.LayOut(shown.column->formatLevel, {Width(rect), Height(rect)}),
                                          {rect.left, rect.top}};
                if (const auto* all = shown.column->GetColumns()) AddParts(m_places.back(), *all);
            }
            // Also for columns out of view, since the header above them may reach into it.
            AddParents({shown.column, rect, foot, clip, area->locked}, levels, levelHeight);
            if (!rightToLeft) m_freeRoom.left = std::max(m_freeRoom.left, shown.Right());
            if (rightToLeft) m_freeRoom.right = std::min(m_freeRoom.right, shown.left);
        }
    }
    // Their captions stay in view.
    for (HeaderPlace& place : m_places) {
        // Only now, after all columns: AddParents joins neighbours by their touching edges, which
        // clipping would move.
        if (place.isAbove) IntersectRect(&place.rect, &place.rect, &place.area);
    }
    std::erase_if(m_places, [](const HeaderPlace& place) { return place.isAbove && IsRectEmpty(&place.rect); });
}

// One header stands above all that a column has opened into, as far as they stand side by side.
void CHeaderPlaces::AddParents(HeaderPlace place, const CHeaderLevels& levels, long levelHeight) {
    const CWindowListColumns* columns = place.column->GetColumns();
    if (!columns) return;
    place.isExpanded = place.isAbove = true;
    for (const long parent : levels.Families().ParentsOf(place.column->GetIndex())) {
        place.rect.bottom = place.rect.top;
        place.rect.top -= levelHeight * levels.RowsOf(parent);
        place.column = columns->GetColumn(parent);
        place.foot = place.rect;
        // Headers join only within the same area, at the same height and edge to edge, so 100 to
        // 150 and 150 to 220 become 100 to 220. A header whose format has no field for the parent
        // takes no part in this.
        const auto beside = std::ranges::find_if(m_places, [&](const HeaderPlace& other) {
            const bool hasButton = !other.format.layout || other.format.FindField(parent);
            return other.column == place.column && other.isLocked == place.isLocked && hasButton &&
                   other.rect.top == place.rect.top &&
                   (other.rect.right == place.rect.left || other.rect.left == place.rect.right);
        });
        if (beside == m_places.end()) {
            m_places.push_back(place);
        } else {
            UnionRect(&beside->rect, &beside->rect, &place.rect);
            // A parent that is shown itself keeps its foot, so that its edge can still be pulled
            // at its own column.
            if (beside->isAbove) beside->foot = beside->rect;
        }
    }
}

void CHeaderPlaces::AddParts(const HeaderPlace& place, const CWindowListColumns& columns) {
    if (!place.format.layout) return;
    for (const FormatPart& part : place.format.layout->parts) {
        CWindowListColumnInfo* column = part.IsField() ? columns.GetColumn(part.unit->field) : nullptr;
        if (!column) continue;
        const RECT rect = place.format.RoomOf(part);
        m_parts.push_back({column, rect, rect, place.area, place.isLocked});
        // Only the column that owns the format passes on whether it is expanded; fields of other
        // columns have nothing to expand here.
        if (column == place.column) m_parts.back().isExpanded = place.isExpanded;
    }
}

static const HeaderPlace* FindAt(const std::vector<HeaderPlace>& places, POINT point) {
    // The point must also lie in the area, as a scrolled header can reach beneath the locked
    // columns.
    const auto found = std::ranges::find_if(
        places, [&](const HeaderPlace& place) { return PtInRect(&place.rect, point) && PtInRect(&place.area, point); });
    return found == places.end() ? nullptr : &*found;
}

const HeaderPlace* CHeaderPlaces::Find(const CWindowListColumnInfo& column) const {
    // Parts come first, so a column that is a field in some format is found there before its whole
    // header.
    for (const auto* places : {&m_parts, &m_places}) {
        const auto found = std::ranges::find(*places, &column, &HeaderPlace::column);
        if (found != places->end()) return &*found;
    }
    return nullptr;
}

const HeaderPlace* CHeaderPlaces::WholeAt(POINT point) const { return FindAt(m_places, point); }

const HeaderPlace* CHeaderPlaces::PartAt(POINT point) const { return FindAt(m_parts, point); }

// In a formatted header only its fields count; a point between them finds nothing.
const HeaderPlace* CHeaderPlaces::At(POINT point) const {
    const HeaderPlace* whole = WholeAt(point);
    return whole && whole->format.layout ? PartAt(point) : whole;
}

// From right to left columns grow to the left, unless the next one gives or takes the width.
bool CHeaderPlaces::PullsLeftEdge(const ListSettings& settings) {
    return settings.rightToLeft && !settings.columnAutoResize;
}

// Measures from the foot, so a raised or widened header is pulled at its own column's edge. A
// right edge at 200 is caught from 197 to 203, a locked left edge at 100 from 100 to 106.
const HeaderPlace* CHeaderPlaces::EdgeAt(long x, const ListSettings& settings) const {
    constexpr long Reach = 3;
    const auto found = std::ranges::find_if(m_places, [&](const HeaderPlace& place) {
        if (place.isAbove || x < place.area.left || x >= place.area.right) return false;
        const long leftEdge = place.foot.left + (place.isLocked ? Reach : 0);  // the others may cover the left half
        return std::abs(x - (PullsLeftEdge(settings) ? leftEdge : place.foot.right)) <= Reach;
    });
    // Only the first edge in reach counts; if its column may not be sized, no neighbour is tried.
    if (found == m_places.end() || !found->column->allowSizing) return nullptr;
    // Where the columns fill the list, one behind it must give or take the width.
    const CWindowListColumns* columns = found->column->GetColumns();
    if (!columns) return nullptr;  // an event's handler removed it
    return settings.columnAutoResize && !columns->NextSizable(found->column) ? nullptr : &*found;
}
