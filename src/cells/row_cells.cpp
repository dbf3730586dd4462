/*
 * Turns a row into the cells that are shown in it, with their rectangles, and places what stands
 * inside them. GetRowCells() settles merging, format and tree column for each cell; GetTreeCell()
 * then takes the tree signs off its room, and PlaceFormatOf() divides what is left among the parts
 * of a format. GetPartCell() makes a part a cell again, so that callers can treat it like any
 * other.
 */
#include "cells/row_cells.h"

#include "cells/divider.h"
#include "cells/format_levels/format_levels.h"
#include "cells/list_look.h"
#include "model/column.h"
#include "model/item.h"
#include "model/items.h"
#include "model/merged_cells.h"
#include "model/row_geometry.h"
#include "platform/drawing/gdi.h"

namespace {

// Split cells have none. In a row that divides the list, that of the column is made for other cells.
std::wstring FormatOf(const CWindowListCell& cell) {
    if (cell.GetInner() || cell.GetParentCell()) return {};
    return cell.GetItem().IsDivider() ? cell.Attributes().formatLevel.value_or(std::wstring()) : cell.GetFormatLevel();
}

// Where the text can't be read, the cell shows its value.
void ReadFormat(const IListLook& look, RowCell& shown) {
    std::wstring format = FormatOf(*shown.cell);
    const auto level = look.FormatLevels().Parse(format);
    if (!level) return;
    // If the format shows the tree column's field, the tree signs belong to that part and not to
    // the whole cell; GetPartCell() sets the flag there.
    shown.isInTree &= !ShowsField(*level, look.Items().settings.treeColumn);
    // Set only when it could be parsed, so an empty format tells callers that the cell shows its
    // value.
    shown.format = std::move(format);
}

RowCell CellUnder(const IListLook& look, const ShownColumn& column, CWindowListCell& cell, const RowSpan& row,
                  const ColumnArea& area) {
    RowCell shown = {&cell,
                     {column.left, row.top, column.Right(), row.Bottom()},
                     {look.Settings().HasColumnLines(), row.pitch - row.height}};
    long first = column.index;
    if (const auto span = GetMergedSpan(cell)) {
        shown.cell = span->master;
        const MergedRoom room = RoomOfMerged(*span, column, area);
        shown.rect.left = room.left;
        shown.rect.right = room.right;
        shown.isMerged = true;
        // The tree goes by the column where reading starts, the rightmost in a list from right to
        // left, and not by the column of the master.
        first = (look.Settings().rightToLeft ? span->last : span->first)->GetIndex();
    }
    shown.isInTree = first == row.item->GetItems().settings.treeColumn;
    ReadFormat(look, shown);
    return shown;
}

}  // namespace

MergedRoom RoomOfMerged(const MergedSpan& span, const ShownColumn& column, const ColumnArea& area) {
    // An end that isn't among the area's columns is reckoned from the column at hand: with its
    // left at 200 and 150 pixels of the span before it, the merged cell starts at 50, which may be
    // outside the area.
    const ShownColumn *first = area.Find(span.first->GetIndex()), *last = area.Find(span.last->GetIndex());
    return {first ? first->left : column.left - span.widthBefore,
            last ? last->Right() : column.Right() + span.widthBehind};
}

std::vector<RowCell> GetRowCells(const IListLook& look, const RowSpan& row, const ColumnArea& area) {
    if (row.item->IsDivider()) {
        CWindowListCell* cell = row.item->GetCell(row.item->Row().divider);
        if (!cell) return {};
        // One cell fills the whole width. Its isInTree isn't worked out here, since GetTreeCell()
        // decides that for dividers by itself.
        RowCell shown = {cell, {area.whole.left, row.top, area.whole.right, row.Bottom()}, {0, row.pitch - row.height}};
        ReadFormat(look, shown);
        return {std::move(shown)};
    }
    std::vector<RowCell> cells;
    cells.reserve(area.columns.size());
    for (const ShownColumn& column : area.columns) {
        // Needs the columns from left to right. After a merged cell from 0 to 200, a column at 100
        // is skipped and one at 200 gets its cell again.
        const bool isCovered = !cells.empty() && cells.back().isMerged && column.left < cells.back().rect.right;
        CWindowListCell* cell = isCovered ? nullptr : row.item->GetCell(column.index);
        if (cell) cells.push_back(CellUnder(look, column, *cell, row, area));
    }
    return cells;
}

bool ShowsParts(const IListLook& look, const CWindowListCell& cell) {
    return look.FormatLevels().Parse(FormatOf(cell)) != nullptr;
}

bool ShowsOwnValue(const IListLook& look, const CWindowListCell& cell) {
    const auto level = look.FormatLevels().Parse(FormatOf(cell));
    // Without a format the cell shows its value; with one, only if its own column is among the
    // fields.
    return !level || ShowsField(*level, cell.GetColumnIndex());
}

TreeCell GetTreeCell(CTreeLayout& layout, const CWindowListItem& item, const RowCell& cell) {
    RECT room = cell.rect;
    // Only the line below is taken off here. The content still includes the column line at the
    // right, which callers subtract themselves.
    room.bottom -= cell.grid.cy;
    if (!item.IsDivider()) return cell.isInTree ? layout.Layout(item, room) : TreeCell{.content = room};

    const CWindowListRowInfo& row = item.Row();
    room = DividerCaptionRoom(row, room);
    const bool isGroup = layout.Look().GroupColumnOf(item) >= 0;
    // The row that heads a group has tree signs whichever column its caption comes from.
    const bool isInTree = isGroup || row.divider == layout.Look().Items().settings.treeColumn;
    return isInTree ? layout.LayoutDivider(item, room, isGroup, cell.cell->GetHAlignment()) : TreeCell{.content = room};
}

PlacedFormat PlaceFormatOf(CTreeLayout& layout, const CWindowListItem& item, const RowCell& cell) {
    const IListLook& look = layout.Look();
    const auto level = look.FormatLevels().Parse(cell.format);
    if (!level) return {};
    RECT room = GetTreeCell(layout, item, cell).content;
    room.right -= cell.grid.cx;
    PlacedFormat format = {.hasBorders = level->HasBorders(look.Settings().drawGridLines != ovNoLines)};
    if (format.hasBorders) {
        // Those at the edges are the lines around the cell; where it has none, they stand inside.
        const long besides = cell.grid.cx > 0, below = cell.grid.cy > 0;
        // Take a cell from 100 to 200. With column lines its content ends at 199 and the room
        // becomes 99 to 199: the line of the column before, and its own. Without them it becomes
        // 100 to 199, both inside the cell.
        room = {room.left - besides, room.top - below, room.right - !besides, room.bottom - !below};
    }
    format.corner = {room.left, room.top};
    // Laid out by size alone; the corner says where that stands in the list.
    format.layout = look.FormatLevels().LayOut(cell.format, {Width(room), Height(room)});
    return format;
}

std::optional<RowCell> GetPartCell(const CWindowListItem& item, const PlacedFormat& format, const FormatPart* part) {
    // None for a missing part, for one that isn't a field, and where the item has no cell for the
    // field.
    CWindowListCell* cell = part && part->IsField() ? item.GetCell(part->unit->field) : nullptr;
    if (!cell) return std::nullopt;
    const bool isInTree = part->unit->field == item.GetItems().settings.treeColumn && !item.IsDivider();
    // Without grid, as the lines around the whole cell are already off the room that was divided.
    return RowCell{.cell = cell, .rect = format.RoomOf(*part), .isInTree = isInTree};
}
