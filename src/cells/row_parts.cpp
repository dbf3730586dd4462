/*
 * Answers where the parts of one row's cells stand and which part comes next, as if no column were
 * scrolled out of view. The constructor places the row once and keeps each cell with placed parts
 * as a host; the other methods look things up in that list. A cell is found by its column, and the
 * first host that shows it counts, so a field shown in two hosts stands in one place. Beside and
 * Enter both search through Neighbour, which works in the pixels of the host's layout.
 */
#include "cells/row_parts.h"

#include <algorithm>

#include "cells/format_levels/format_levels.h"
#include "cells/list_look.h"
#include "model/columns.h"
#include "model/items.h"
#include "model/row_geometry.h"

// The list's own layout may be waiting for events, whose handlers may remove the item.
CRowParts::CRowParts(const IListLook& look, CWindowListItem& item) : m_item(item) {
    const RowSpan row = {&item, 0, item.height, RowPitch(item.GetItems(), item.height)};
    CTreeLayout layout(look);
    ColumnArea area = PlaceColumns(item.GetItems().GetColumns(), {}).scrolled;
    // GetRowCells goes by the columns of the area; with all of them set here, those out of view
    // get a place too.
    area.columns = area.all;
    for (RowCell& cell : GetRowCells(look, row, area)) {
        if (cell.format.empty()) continue;
        PlacedFormat format = PlaceFormatOf(layout, item, cell);
        if (format.layout) m_hosts.push_back({std::move(cell), std::move(format)});
    }
}

const CRowParts::Host* CRowParts::FindHost(const CWindowListCell& cell) const {
    const long column = cell.GetSplitRoot().GetColumnIndex();
    auto found = std::ranges::find_if(m_hosts, [&](const Host& host) { return host.format.FindField(column); });
    // A host that no other cell shows is found as itself; null means that the cell neither has
    // parts nor is one.
    return found == m_hosts.end() ? FindParts(cell) : &*found;
}

const CRowParts::Host* CRowParts::FindParts(const CWindowListCell& host) const {
    const auto found = std::ranges::find_if(m_hosts, [&](const Host& each) { return each.cell.cell == &host; });
    return found == m_hosts.end() ? nullptr : &*found;
}

bool CRowParts::StandsIn(const CWindowListCell& cell, const CWindowListCell& host) const {
    const Host* shownBy = FindHost(cell);
    return (shownBy ? shownBy->cell.cell : &cell) == &host;
}

CWindowListCell& CRowParts::HostOf(CWindowListCell& cell) const {
    const Host* host = FindHost(cell);
    return host ? *host->cell.cell : cell;
}

RECT CRowParts::RectOf(const CWindowListCell& cell) const {
    const Host* host = FindHost(cell);
    if (!host) return {};
    const FormatPart* part = host->format.FindField(cell.GetSplitRoot().GetColumnIndex());
    if (!part) return host->cell.rect;
    RECT rect = part->rect;
    // Parts are measured from the corner of the format: one from 10 to 60 with the corner at 40
    // stands from 50 to 100.
    OffsetRect(&rect, host->format.corner.x, host->format.corner.y);
    return rect;
}

RECT CRowParts::RectInHost(const CWindowListCell& cell) const {
    const Host* host = FindHost(cell);
    RECT rect = RectOf(cell);
    if (host) OffsetRect(&rect, -host->cell.rect.left, 0);
    return rect;
}

CWindowListCell* CRowParts::Neighbour(const Host& host, RECT from, Towards side, const Accepts& accepts) const {
    OffsetRect(&from, -host.format.corner.x, -host.format.corner.y);
    const auto cellOf = [&](const FormatPart& part) { return m_item.GetCell(part.unit->field); };
    const FormatPart* part = FindNeighbour(*host.format.layout, from, side, [&](const FormatPart& each) {
        const CWindowListCell* cell = cellOf(each);
        // Where a field is repeated, the part that FindField gives is the one that counts. RectOf
        // goes by it too, so the next step starts from where this one has ended.
        const bool isRepeated = host.format.FindField(each.unit->field) != &each;
        return cell && !isRepeated && accepts(*cell);
    });
    return part ? cellOf(*part) : nullptr;
}

CWindowListCell* CRowParts::Beside(CWindowListCell& cell, Towards side, const Accepts& accepts) const {
    const Host* host = FindHost(cell);
    if (!host) return nullptr;
    const FormatPart* part = host->format.FindField(cell.GetSplitRoot().GetColumnIndex());
    if (!part) return Enter(cell, host->cell.rect, side, accepts);  // no part has the focus yet
    return Neighbour(*host, RectOf(cell), side, accepts);
}

std::vector<CWindowListCell*> CRowParts::CellsIn(CWindowListCell& host) const {
    const Host* parts = FindParts(host);
    std::vector<CWindowListCell*> cells;
    for (const long field : parts ? FieldsOf(*parts->format.layout->level) : std::vector<long>()) {
        CWindowListCell* cell = parts->format.FindField(field) ? m_item.GetCell(field) : nullptr;
        if (cell) cells.push_back(cell);
    }
    // The fallback comes before the erasing: a cell without parts that another host shows gives an
    // empty list, not itself.
    if (cells.empty()) cells = {&host};
    std::erase_if(cells, [&](const CWindowListCell* cell) { return !StandsIn(*cell, host); });
    return cells;
}

CWindowListCell* CRowParts::Enter(CWindowListCell& cell, const RECT& from, Towards side, const Accepts& accepts) const {
    const auto standsHere = [&](const CWindowListCell& part) { return StandsIn(part, cell) && accepts(part); };
    const Host* host = FindParts(cell);
    if (!host) return standsHere(cell) ? &cell : nullptr;
    const SIZE size = host->format.layout->size;
    const POINT corner = host->format.corner;
    // The start shrinks to a line at the side where the focus comes in, while the other axis keeps
    // its place. With a corner at 40 and a width of 100, moving left starts at 140 and moving
    // right at 40.
    RECT edge = from;
    if (side == Towards::Left) edge.left = edge.right = corner.x + size.cx;
    if (side == Towards::Right) edge.left = edge.right = corner.x;
    if (side == Towards::Above) edge.top = edge.bottom = corner.y + size.cy;
    if (side == Towards::Below) edge.top = edge.bottom = corner.y;
    return Neighbour(*host, edge, side, standsHere);
}

const CWindowListColumnInfo& FindShownColumn(const IListLook& look, const CWindowListColumnInfo& column) {
    const CWindowListColumns* columns = column.GetColumns();
    if (column.visible || !columns) return column;
    const auto shows = [&](const std::wstring& format) {
        const auto level = look.FormatLevels().Parse(format);
        return level && ShowsField(*level, column.GetIndex());
    };
    const CWindowListItem* focus = look.FocusItem();
    for (auto* shown = columns->NextVisible(nullptr); shown; shown = columns->NextVisible(shown)) {
        // Without a focused item, or a cell in it, the default of the column takes the place of
        // the cell's format level.
        const CWindowListCell* cell = focus ? focus->GetCell(shown->GetIndex()) : nullptr;
        if (shows(cell ? cell->GetFormatLevel() : shown->defaults.GetText(ovCellFormatLevel)) ||
            shows(shown->formatLevel)) {
            return *shown;
        }
    }
    return column;
}
