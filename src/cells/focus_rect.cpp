/*
 * Decides whether a cell shows the focus frame, and draws it around the caption or, without one,
 * around the images. The colour set for the frame chooses between a drawn element, a dotted frame
 * and the system's own.
 */
#include "cells/focus_rect.h"

#include "cells/list_look.h"
#include "model/item.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/pattern_line.h"

namespace {

RECT JoinImages(const CellLayout& layout) {
    RECT all = {};
    // UnionRect ignores empty rectangles, so parts that the cell lacks don't stretch the result to
    // the origin.
    for (const RECT* part : {&layout.check, &layout.icon, &layout.icons, &layout.picture}) UnionRect(&all, &all, part);
    return all;
}

void DrawDottedFrame(HDC dc, const RECT& rect, COLORREF colour) {
    for (const int y : {rect.top, rect.bottom - 1}) DrawLineH(dc, rect.left, rect.right, y, colour, LinePattern::Dots);
    for (const int x : {rect.left, rect.right - 1}) DrawLineV(dc, x, rect.top, rect.bottom, colour, LinePattern::Dots);
}

}  // namespace

bool IsFocusShown(const IListLook& look, const CWindowListCell& cell) {
    const CWindowListItem& item = cell.GetItem();
    // The caption of a divider runs across the columns, so it has the focus whichever column is
    // focused.
    const bool isInColumn = item.IsDivider() || cell.GetColumnIndex() == look.FocusColumn();
    return look.Settings().showFocusRect && look.FocusItem() == &item && isInColumn && item.IsSelectable() &&
           cell.IsEnabled() && !cell.HasButton() && !cell.IsControlHostCell(false) && look.HasFocus();
}

void DrawFocusRect(const IListLook& look, HDC dc, const CellLayout& layout, const RECT& cell) {
    RECT rect = layout.caption;
    if (IsRectEmpty(&rect)) {
        rect = JoinImages(layout);
        OffsetRect(&rect, -1, -1);
    }
    // Cuts the frame to the cell; if nothing of it lies inside, there is nothing to draw.
    if (!IntersectRect(&rect, &rect, &cell)) return;
    const OLE_COLOR colour = look.BackgroundOf(ovFocusRect);
    if (ColourIdentifier(colour)) {
        DrawColour(look.Elements(), colour, dc, rect);
    } else if (colour) {
        DrawDottedFrame(dc, rect, ColourValue(colour));
    } else {
        // 0 means the system's frame. Its look depends on the context's text colour, which is put
        // back for whatever is drawn next.
        const COLORREF before = SetTextColor(dc, RGB(0, 0, 0));
        ::DrawFocusRect(dc, &rect);
        SetTextColor(dc, before);
    }
}

RECT JoinParts(const CellLayout& layout) {
    RECT all = JoinImages(layout);
    UnionRect(&all, &all, &layout.text);
    return all;
}
