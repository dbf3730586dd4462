/*
 * Paints rows in layers: background, opaque selection, cells with their tree and focus, then a
 * selection that lets them through. One painter object serves a whole pass; it holds the clipping,
 * the font and the room that rows fill, and gathers grid lines row by row, to draw them when it is
 * destroyed. A row goes either to the divider's path or to that of ordinary cells, and a cell with
 * a format level is split into parts that are painted like cells. Captions may fire events whose
 * handlers remove the item, so its handle is tested again after painting a cell.
 */
#include "cells/row_painter.h"

#include <algorithm>

#include "cells/cell_painter.h"
#include "cells/cell_texts.h"
#include "cells/divider.h"
#include "cells/focus_rect.h"
#include "cells/glyphs.h"
#include "cells/grid_lines.h"
#include "cells/list_look.h"
#include "cells/row_cells.h"
#include "cells/row_colours.h"
#include "cells/row_selection.h"
#include "cells/tree_lines.h"
#include "model/columns.h"
#include "model/items.h"
#include "model/list_owner.h"
#include "platform/deferred_deletion.h"
#include "platform/drawing/blend.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/drawing_scopes.h"
#include "platform/drawing/icon_list.h"
#include "platform/drawing/pattern_line.h"

namespace {

// One pass over the rows of an area. What rows have in common is worked out once.
class CAreaPainter {
public:
    // The members are initialised in the order of their declaration: the settings come from the
    // look, RoomOfRows reads both and the area, and the grid takes the room. Moving a declaration
    // up can make one of these read a member that isn't set yet.
    CAreaPainter(CCellTexts& texts, HDC dc, const ColumnArea& area)
        : m_texts(texts),
          m_look(texts.Look()),
          m_settings(m_look.Settings()),
          m_dc(dc),
          m_area(area),
          m_tree(m_look),
          m_room(RoomOfRows()),
          m_grid(m_settings, area, m_room),
          m_backColour(ColourValue(area.locked ? m_settings.backColorLock : m_settings.backColor)),
          m_onlyArea(dc, area.rect),
          m_context(dc, m_look.Font()) {}
    // The body runs before the members are destroyed, so the clipping to the area and the text
    // context still hold while the grid is drawn over the finished cells.
    ~CAreaPainter() { m_grid.Draw(m_dc); }

    void Paint(const RowSpan& row) {
        if (!row.item->GetHandle()) return;  // a handler has removed it since
        RECT rect = row.item->IsDivider() ? m_area.rect : m_room;
        rect.top = row.top;
        rect.bottom = row.Bottom();
        // Rows outside of the clipping end here, before a caption is computed or a grid line is
        // added for them.
        if (!RectVisible(m_dc, &rect)) return;
        const RowSelection selection = GetRowSelection(m_look, *row.item, m_backColour);
        PaintBackground(row, rect);
        // What covers the background goes below the cells, what lets it through above them.
        const bool isOpaque = m_settings.selBackMode == ovOpaque;
        if (selection.coversRow && isOpaque) FillSelected(*row.item, rect, selection.back);
        const COLORREF before = SetTextColor(m_dc, TextColourOf(*row.item, selection));
        if (row.item->IsDivider()) {
            PaintDivider(row, selection);
        } else {
            PaintCells(row, selection);
        }
        SetTextColor(m_dc, before);
        if (selection.coversRow && !isOpaque) FillSelected(*row.item, rect, selection.back);
    }

    void PaintAlone(const RowSpan& row, const RowCell& cell) {
        const COLORREF before = SetTextColor(m_dc, TextColourOf(*row.item, {}));
        PaintPartsOf(row, cell, {});
        SetTextColor(m_dc, before);
    }

    // Alternating colours and grid lines go on in step with the rows above.
    void PaintBelow(long top, const CWindowListItem* lastItem) {
        const long pitch = RowPitch(m_look.Items(), m_look.Items().GetOwner().DefaultItemHeight());
        if (m_settings.backColorAlternate && pitch > 0) {
            // The number that the next row would have; 0 in an empty list. After row 4 it is 5,
            // and with a top of 100 and a pitch of 20 the first band runs from 120 to 140, the
            // next from 160. With a pitch of 0 the loop would never end, hence the test above.
            const long row = lastItem ? m_look.Items().Rows().RowOf(*lastItem) + 1 : 0;
            for (long y = top + row % 2 * pitch; y < m_area.rect.bottom; y += 2 * pitch) FillAlternate(y, y + pitch);
        }
        m_grid.AddBelowRows(top, pitch);
    }

private:
    void FillSelected(const CWindowListItem& item, const RECT& rect, OLE_COLOR colour) const {
        item.IsDivider() ? FillSelection(m_look, m_dc, rect, colour)
                         : FillRowSelection(m_look, m_dc, rect, m_area, colour);
    }

    COLORREF TextColourOf(const CWindowListItem& item, const RowSelection& selection) const {
        // With ovItemSel the whole row has the selected text colour. With ovRectSel some of its
        // columns may not be selected, so the row keeps its plain colour here and PaintOf hands
        // the selected one to single cells.
        if (selection.coversRow && selection.text && m_settings.fullRowSelect == ovItemSel) return *selection.text;
        return RowTextColour(m_look, item, m_area.locked);
    }

    // Without lines or a chart to lead the eye on, rows end with the last column.
    RECT RoomOfRows() const {
        const bool leadOn = m_settings.drawGridLines != ovNoLines && m_settings.fullRowSelect != ovRectSel;
        RECT room = m_area.rect;
        if (leadOn || m_settings.columnAutoResize || m_look.HasChart() || m_area.columns.empty()) return room;
        // Columns from 50 to 250 in an area from 0 to 400 give a room of 50 to 250; scrolled so
        // that they run from -30 to 170, they give 0 to 170.
        room.left = std::max(room.left, m_area.columns.front().left);
        room.right = std::min(room.right, m_area.columns.back().Right());
        return room;
    }

    // A picture behind the rows is tinted.
    void FillAlternate(long top, long bottom) const {
        const RECT rect = {m_room.left, top, m_room.right, bottom};
        const COLORREF colour = ColourValue(m_settings.backColorAlternate);
        if (m_area.locked || !m_look.HasPicture()) return FillSolid(m_dc, rect, colour);
        constexpr BYTE HalfTransparent = 128;
        const CAlphaBlend blend(m_dc, rect, HalfTransparent);
        FillSolid(blend.Context(), blend.Rect(), colour);
    }

    void PaintBackground(const RowSpan& row, const RECT& rect) {
        if (IsAlternateRow(m_look, *row.item)) FillAlternate(rect.top, rect.bottom);
        if (const auto colour = RowBackColour(m_look, *row.item)) DrawColour(m_look.Elements(), *colour, m_dc, rect);
    }

    CellPaint PaintOf(const RowCell& cell, const RowSelection& selection) const {
        return PaintOf(cell, selection, IsInSelection(m_look, *cell.cell));
    }

    CellPaint PaintOf(const RowCell& cell, const RowSelection& selection, bool isSelected) const {
        CellPaint paint;
        paint.grid = cell.grid;
        if (!selection.isOn || !isSelected) return paint;
        paint.selectionText = selection.text;
        paint.disabledText = selection.disabledText;
        // True where the opaque fill lies behind the cell already. captionBack is for a selection
        // that doesn't cover the row, where Paint has filled nothing.
        paint.isRowSelected = selection.coversRow && m_settings.selBackMode == ovOpaque;
        if (!selection.coversRow) paint.captionBack = selection.back;
        return paint;
    }

    void PaintCells(const RowSpan& row, const RowSelection& selection) {
        const std::vector<RowCell> cells = GetRowCells(m_look, row, m_area);
        for (const RowCell& cell : cells) {
            if (IsRectEmpty(&cell.rect)) continue;
            if (cell.format.empty()) {
                PaintOneCell(row, cell, PaintOf(cell, selection));
            } else {
                PaintPartsOf(row, cell, selection);
            }
            // A handler may have removed the item while the caption was computed; the row then
            // ends without its grid lines.
            if (!row.item->GetHandle()) return;
            if (IsSearchColumn(cell)) FrameSearchColumn(*row.item, cell.rect);
        }
        m_grid.AddRow(row, cells);
    }

    void PaintOneCell(const RowSpan& row, const RowCell& cell, const CellPaint& paint) {
        const CellLayout layout =
            cell.isInTree ? PaintTreeCell(row, cell, paint) : PaintCell(m_texts, m_dc, *cell.cell, cell.rect, paint);
        if (row.item->GetHandle() && IsFocusShown(m_look, *cell.cell)) DrawFocusRect(m_look, m_dc, layout, cell.rect);
    }

    // The other cells that the format level of this one shows.
    void PaintPartsOf(const RowSpan& row, const RowCell& cell, const RowSelection& selection) {
        if (!row.item->GetHandle()) return;  // its colours were asked for, too
        const PlacedFormat format = PlaceFormatOf(m_tree, *row.item, cell);
        // The host paints no content of its own here, so the bottom of the cell stands in for that
        // of its content.
        if (cell.isInTree) PaintTree(*row.item, cell, GetTreeCell(m_tree, *row.item, cell), cell.rect.bottom);
        const CIntersectClipRect onlyCell(m_dc, cell.rect);
        // Where single cells are selected, the parts are; all of them where their own columns can't be.
        const bool isWhole = IsInSelection(m_look, *cell.cell) &&
                             (selection.coversRow || !format.FindField(cell.cell->GetColumnIndex()));
        PaintFormat(m_texts, m_dc, format, [&](const FormatPart& part) {
            // A part may fire an event, so the handle is tested again before each one; after a
            // removal the remaining parts are passed over.
            const auto shown = row.item->GetHandle() ? GetPartCell(*row.item, format, &part) : std::nullopt;
            if (!shown) return;
            // With ovColumnSel and the selection in the host's column, all parts are selected if
            // none of them shows that column; otherwise just those that show it are.
            const bool isSelected = isWhole || (!selection.coversRow && IsInSelection(m_look, *shown->cell));
            PaintOneCell(row, *shown, PaintOf(*shown, selection, isSelected));
        });
    }

    bool IsSearchColumn(const RowCell& cell) const {
        return m_settings.markSearchColumn && !cell.isMerged && m_area.columns.size() > 1 &&
               cell.cell->GetColumnIndex() == m_look.Items().settings.searchColumn;
    }

    // The frame runs around the whole column.
    void FrameSearchColumn(const CWindowListItem& item, const RECT& rect) const {
        const COLORREF colour = ColourValue(m_settings.gridLineColor);
        DrawLineV(m_dc, rect.left, rect.top, rect.bottom, colour);
        // The last pixel, right - 1, is left for the grid line: a cell from 100 to 180 has its
        // frame at 100 and 178.
        DrawLineV(m_dc, rect.right - 2, rect.top, rect.bottom, colour);
        if (!GetPrevVisible(item)) DrawLineH(m_dc, rect.left, rect.right - 1, rect.top, colour);
        if (!GetNextVisible(item)) DrawLineH(m_dc, rect.left, rect.right - 1, rect.bottom - 1, colour);
    }

    CellLayout PaintTreeCell(const RowSpan& row, const RowCell& cell, const CellPaint& paint) {
        TreeCell tree = GetTreeCell(m_tree, *row.item, cell);
        // Left and right come from what the tree leaves, top and bottom from the whole cell with
        // its grid line, whose height PaintCell learns from paint.grid.
        const RECT content = {tree.content.left, cell.rect.top, tree.content.right, cell.rect.bottom};
        const CellLayout layout = PaintCell(m_texts, m_dc, *cell.cell, content, paint);
        if (!row.item->GetHandle()) return layout;

        // The button stands beside the caption, wherever that is.
        if (cell.cell->GetVAlignment() != ovMiddle && !IsRectEmpty(&layout.caption)) {
            const long middle = (layout.caption.top + layout.caption.bottom) / 2;
            // With content from 0 to 60 and a caption from 0 to 20, the middles are 30 and 10, and
            // the button moves up by 20.
            OffsetRect(&tree.button, 0, middle - (tree.content.top + tree.content.bottom) / 2);
        }
        // The first part that is there, in the order of check box, icon and caption, gives the
        // bottom that the tree lines are laid out by.
        const RECT& first = !IsRectEmpty(&layout.check)  ? layout.check
                            : !IsRectEmpty(&layout.icon) ? layout.icon
                                                         : layout.caption;
        PaintTree(*row.item, cell, tree, first.bottom);
        return layout;
    }

    void PaintTree(const CWindowListItem& item, const RowCell& cell, const TreeCell& tree, long contentBottom) {
        const CIntersectClipRect clipped(m_dc, cell.rect);
        PaintTreeLines(m_dc, LayOutTreeLines(m_tree, item, tree, cell.rect, contentBottom), m_look);
        PaintButton(item, tree);
    }

    void PaintButton(const CWindowListItem& item, const TreeCell& tree) {
        if (!tree.hasButton) return;
        if (m_settings.hasButtons == ovCustom) {
            // hasButtonsCustom holds the icon for a closed item at 0 and for an open one at 1. Its
            // numbers are one higher than those that DrawIcon takes.
            m_look.Icons().DrawIcon(m_settings.hasButtonsCustom[item.IsExpanded()] - 1, m_dc, tree.button);
            return;
        }
        constexpr int Softer = 33;  // signs without a face of their own are a little lighter than the text
        // The text colour is read from the context, where Paint has put that of the row, so the
        // sign follows it.
        const ButtonColours colours = {ColourValue(m_settings.treeLineColor), m_backColour,
                                       MixColours(GetTextColor(m_dc), m_backColour, Softer)};
        DrawExpandButton(m_dc, tree.button, m_settings.hasButtons, item.IsExpanded(), tree.isOnRight, colours);
    }

    void PaintDivider(const RowSpan& row, const RowSelection& selection) {
        const std::vector<RowCell> cells = GetRowCells(m_look, row, m_area);
        if (cells.empty()) return;
        const RowCell& cell = cells.front();
        const CWindowListRowInfo& info = row.item->Row();
        RECT rect = cell.rect;
        rect.bottom -= cell.grid.cy;
        const TreeCell tree = GetTreeCell(m_tree, *row.item, cell);
        PaintButton(*row.item, tree);
        CellPaint paint = PaintOf(cell, selection);
        paint.grid = {};
        CellLayout layout;
        if (cell.format.empty()) {
            layout = PaintCell(m_texts, m_dc, *cell.cell, tree.content, paint);
        } else {
            PaintPartsOf(row, cell, selection);
            // PaintPartsOf returns no layout, so all the room that the tree leaves counts as
            // caption for the focus and the line.
            layout.caption = layout.text = tree.content;
        }
        if (!row.item->GetHandle()) return;
        if (IsFocusShown(m_look, *cell.cell)) DrawFocusRect(m_look, m_dc, layout, rect);

        const LinePattern pattern = HasDottedLine(info) ? LinePattern::Dots : LinePattern::Solid;
        RECT parts = JoinParts(layout);
        if (tree.hasButton) UnionRect(&parts, &parts, &tree.button);
        for (const RECT& strip : LayOutDividerLine(info, rect, parts)) {
            DrawLineH(m_dc, strip.left, strip.right, strip.top, ColourValue(m_settings.gridLineColor), pattern);
        }
        m_grid.AddDivider(row);
    }

    CCellTexts& m_texts;
    const IListLook& m_look;
    const ListSettings& m_settings;
    HDC m_dc;
    const ColumnArea& m_area;
    CTreeLayout m_tree;
    const RECT m_room;  // what rows fill from side to side
    CGridLines m_grid;
    COLORREF m_backColour;
    const CIntersectClipRect m_onlyArea;
    const CTextContext m_context;
};

}  // namespace

void PaintRows(CCellTexts& texts, HDC dc, const CRowGeometry& rows, const ColumnArea& area) {
    // Declared before the painter and so released after it, when the grid has been drawn.
    PROTECTDELETEDOBJECT protect;  // computing a caption may fire an event
    CAreaPainter painter(texts, dc, area);
    for (const RowSpan& row : rows.Rows()) painter.Paint(row);
}

void PaintPartsAlone(CCellTexts& texts, HDC dc, const RowSpan& row, const RowCell& cell) {
    PROTECTDELETEDOBJECT protect;
    const ColumnArea area = {.rect = cell.rect, .whole = cell.rect};
    CAreaPainter(texts, dc, area).PaintAlone(row, cell);
}

void PaintBelowLastRow(CCellTexts& texts, HDC dc, const CRowGeometry& rows, const ColumnArea& area) {
    const RECT below = {area.rect.left, rows.Bottom(), area.rect.right, area.rect.bottom};
    // Rows that reach the bottom of the area or go beyond it leave an empty rectangle, and nothing
    // is drawn.
    if (IsRectEmpty(&below) || !RectVisible(dc, &below)) return;
    const CWindowListItem* last = rows.Rows().empty() ? nullptr : rows.Rows().back().item;
    CAreaPainter(texts, dc, area).PaintBelow(rows.Bottom(), last);
}
