/*
 * Decides how a selected or hot row looks and fills its ground. GetRowSelection gives the colours
 * for the item, IsInSelection tells which cells they apply to, and the two functions that fill
 * draw them. IsInSelection doesn't ask whether the item is selected, so its answer counts only
 * together with isOn.
 */
#include "cells/row_selection.h"

#include "cells/column_area.h"
#include "cells/list_look.h"
#include "model/column.h"
#include "model/items.h"
#include "platform/drawing/blend.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/pattern_line.h"

RowSelection GetRowSelection(const IListLook& look, const CWindowListItem& item, COLORREF background) {
    const ListSettings& settings = look.Settings();
    const bool isHot = look.HotItem() == &item;
    const bool isSelected = look.IsSelected(item) && item.IsSelectable();
    const bool isShown = isSelected && (!settings.hideSelection || look.HasFocus());
    // Being hot goes before being selected, and needs neither the focus nor an item that can be
    // selected.
    if (!isHot && !isShown) return {};

    RowSelection selection;
    selection.back = isHot ? settings.hotBackColor.value_or(settings.backColor) : settings.selBackColor;
    // A selection in the very colour of the background would not be seen, so it is off and the
    // text keeps its colour too. An element of the skin isn't compared and stays on.
    selection.isOn = isHot || ColourIdentifier(selection.back) || ColourValue(selection.back) != background;
    selection.coversRow = selection.isOn && settings.fullRowSelect != ovColumnSel;
    const OLE_COLOR text = isHot ? settings.hotForeColor.value_or(settings.foreColor) : settings.selForeColor;
    // The usual white would not be read where the background shines through.
    const bool isReadable = settings.selBackMode == ovOpaque || text != ListSettings().selForeColor;
    if (selection.isOn && isReadable) selection.text = ColourValue(text);
    constexpr int Pale = 40;
    if (selection.text) selection.disabledText = MixColours(*selection.text, ColourValue(selection.back), Pale);
    return selection;
}

bool IsInSelection(const IListLook& look, const CWindowListCell& cell) {
    if (cell.GetItem().IsDivider()) return true;  // it is the whole row
    const CWindowListColumnInfo* column = cell.GetColumn();
    switch (look.Settings().fullRowSelect) {
        case ovColumnSel:
            return cell.GetColumnIndex() == look.Items().settings.selectionColumn;
        case ovRectSel:
            return column && column->selected;
        default:
            return true;
    }
}

void FillSelection(const IListLook& look, HDC dc, const RECT& rect, OLE_COLOR colour) {
    if (IsRectEmpty(&rect)) return;
    switch (look.Settings().selBackMode) {
        case ovTransparent: {
            constexpr BYTE HalfTransparent = 128;
            const CAlphaBlend blend(dc, rect, HalfTransparent);
            DrawColour(look.Elements(), colour, blend.Context(), blend.Rect());
            break;
        }
        case ovGrid:
            // A rectangle from 10 to 15 gets lines at 10, 12 and 14; what lies between them is
            // left as it was.
            for (int y = rect.top; y < rect.bottom; y += 2) {
                DrawLineH(dc, rect.left, rect.right, y, ColourValue(colour), LinePattern::Dots);
            }
            break;
        default:
            DrawColour(look.Elements(), colour, dc, rect);
    }
}

void FillRowSelection(const IListLook& look, HDC dc, const RECT& row, const ColumnArea& area, OLE_COLOR colour) {
    if (look.Settings().fullRowSelect != ovRectSel) return FillSelection(look, dc, row, colour);
    // Neighbours as one, so that an element of the skin spans them.
    RECT rect = {};
    for (const ShownColumn& column : area.columns) {
        if (!column.column->selected) continue;
        // Selected columns at 0 to 50, 50 to 120 and 200 to 260 give two runs. The first, 0 to
        // 120, is filled once 200 differs from its right edge, the last after the loop. At the
        // first selected column the run is still empty and FillSelection draws nothing.
        if (IsRectEmpty(&rect) || column.left != rect.right) {
            FillSelection(look, dc, rect, colour);
            rect = {column.left, row.top, column.left, row.bottom};
        }
        rect.right = column.Right();
    }
    FillSelection(look, dc, rect, colour);
}
