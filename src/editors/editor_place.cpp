/*
 * Finds the rectangle that an editor covers and the font, colours and alignment it takes over, so
 * that the text doesn't jump when the editor opens. The visible part of the cell is narrowed by
 * its check box, icons and search frame, and then the look is filled from the cell as shown. When
 * nothing is visible the rectangle stays empty and the look keeps its defaults.
 */
#include "editors/editor_place.h"

#include <algorithm>

#include "cells/cell_texts.h"
#include "cells/row_colours.h"
#include "cells/shown_cell.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_window.h"
#include "listwindow/seen_cell.h"
#include "listwindow/window_look.h"
#include "model/columns.h"
#include "model/editor/editor_settings.h"
#include "model/item_walk.h"
#include "model/items.h"

// The frame around the column that typing searches stays in view.
static void LeaveSearchFrame(CWindowList& list, const CWindowListCell& cell, RECT& rect) {
    const CWindowListItem& item = cell.GetItem();
    const CWindowListItems& items = item.GetItems();
    if (!list.Look().settings.markSearchColumn || cell.GetColumnIndex() != items.settings.searchColumn ||
        items.GetColumns().GetCount() < 2 || item.IsDivider()) {
        return;
    }
    InflateRect(&rect, -1, 0);
    // Only the first and last visible rows lose a pixel of height to the frame; those between lose
    // just one at each side.
    if (!GetPrevVisible(item)) rect.top++;
    if (!GetNextVisible(item)) rect.bottom--;
}

RECT FindCellRoom(CWindowList& list, const CWindowListCell& cell) {
    return FindSeenCell(list.Look(), list.Layout(), cell).room;
}

EditorPlace FindEditorPlace(CWindowList& list, CWindowListCell& cell) {
    EditorPlace place = {.rect = FindSeenCell(list.Look(), list.Layout(), cell).seen};
    // Where a narrow column has room for the tree alone, it is covered.
    if (IsRectEmpty(&place.rect)) place.rect = FindSeenCell(list.Look(), list.Layout(), cell, CellPart::Whole).seen;
    if (IsRectEmpty(&place.rect)) return place;
    const ListSettings& settings = list.Look().settings;
    const CListMeasure dc(list.Texts());
    CShownCell shown(list.Texts(), dc, cell);

    RECT& rect = place.rect;
    const RECT whole = rect, &padding = shown.Parts().padding;
    const CellLayout layout = shown.LayOut(rect);
    // A part before the caption moves the left edge, any other the right one. In a cell from 0 to
    // 100, an icon from 4 to 20 before the caption makes the left edge 20.
    for (const RECT& part : {layout.check, layout.icon, layout.icons}) {
        if (IsRectEmpty(&part)) continue;
        if (part.left < layout.caption.left) {
            rect.left = std::max(rect.left, part.right);
        } else {
            rect.right = std::min(rect.right, part.left);
        }
    }
    // The text stays where it was.
    if (cell.GetHAlignment() == LeftAlignment) {
        rect.left = layout.caption.left;
    } else {
        // Padding is needed only at an edge that no part has moved. This must be compared before
        // the search frame is left out, which shifts both edges.
        if (rect.left == whole.left) place.look.leftPadding = padding.left;
        if (rect.right == whole.right) place.look.rightPadding = padding.right;
    }

    LeaveSearchFrame(list, cell, rect);

    place.font = shown.Font();
    place.look.font = place.font->handle;
    place.look.text = PlainTextColour(list.Look(), cell, shown.ForeColour());
    place.look.back = PlainBackColour(list.Look(), cell, shown.BackColour());
    place.look.alignment = cell.GetHAlignment();
    place.look.verticalAlignment = cell.GetVAlignment();
    place.look.hasMarkup = cell.GetValueFormat() == ovHTML;
    const auto editor = cell.GetEditor();
    const bool coversRow = settings.selBackMode == ovOpaque && list.Look().IsSelected(cell.GetItem());
    if (coversRow && editor && editor->options.GetBool(ovKeepSelBackColor)) {
        place.look.back = ColourValue(settings.selBackColor);
        place.look.text = ColourValue(settings.selForeColor);
    }
    return place;
}
