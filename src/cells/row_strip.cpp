/*
 * Shows one cell of a row inside a strip of its own and tells how wide such a strip wants to be.
 * Painting and hit testing both go through CellOf, so they work on the same rectangle and format.
 * The width is a separate calculation, a recursion through nested groups that looks at sizes and
 * columns but not at texts.
 */
#include "cells/row_strip.h"

#include <algorithm>

#include "cells/cell_texts.h"
#include "cells/column_area.h"
#include "cells/format_levels/format_levels.h"
#include "cells/list_look.h"
#include "cells/row_cells.h"
#include "cells/row_painter.h"
#include "model/columns.h"
#include "model/items.h"
#include "platform/dpi.h"

namespace {

long WidthOfLines(const FormatLines& lines, const CWindowListColumns& columns);

// A fixed size wins even for a group, whose units are then not looked at. It is scaled to the DPI
// here. A field whose column is missing counts 0, so it takes no room.
long WidthOfUnit(const FormatUnit& unit, const CWindowListColumns& columns) {
    if (unit.size > 0) return DPIScaleX(static_cast<int>(ShownWidth(unit.size)));
    if (unit.kind == FormatKind::Group) return WidthOfLines(unit.group, columns);
    const CWindowListColumnInfo* column = unit.kind == FormatKind::Field ? columns.GetColumn(unit.field) : nullptr;
    return column ? ShownWidth(column->width) : 0;
}

long WidthOfLines(const FormatLines& lines, const CWindowListColumns& columns) {
    long widest = 0;
    for (const auto* all : {&lines.top, &lines.bottom}) {
        for (const FormatLine& line : *all) {
            long width = 0;
            for (const auto* side : {&line.left, &line.right}) {
                for (const FormatUnit& unit : *side) width = ShownWidth(width + WidthOfUnit(unit, columns));
            }
            // Lines don't share their room, so the widest decides, while both sides of one add up:
            // 50 on the left and 30 on the right need 80, even if another line needs 60.
            widest = std::max(widest, width);
        }
    }
    return widest;
}

// The tree stands before the parts, unless one of them shows its column. None for an item without cells.
std::optional<RowCell> CellOf(const IListLook& look, const RowSpan& row, const RowStrip& strip) {
    const auto level = look.FormatLevels().Parse(strip.format);
    const long tree = look.Items().settings.treeColumn;
    CWindowListCell* cell = row.item->GetCell(tree);
    if (!level || !cell) return std::nullopt;
    return RowCell{.cell = cell, .rect = strip.rect, .isInTree = !ShowsField(*level, tree), .format = strip.format};
}

}  // namespace

long WidthOfStrip(const FormatLevel& level, const CWindowListColumns& columns) {
    return WidthOfLines(level.lines, columns);
}

void PaintRowStrip(CCellTexts& texts, HDC dc, const RowSpan& row, const RowStrip& strip) {
    if (const auto cell = CellOf(texts.Look(), row, strip)) PaintPartsAlone(texts, dc, row, *cell);
}

HitInfo HitTestRowStrip(CCellTexts& texts, const RowSpan& row, const RowStrip& strip, POINT point) {
    HitInfo hit = {.item = row.item, .row = strip.rect, .rect = strip.rect};
    if (const auto cell = CellOf(texts.Look(), row, strip)) HitTestCell(texts, *cell, point, hit);
    return hit;
}
