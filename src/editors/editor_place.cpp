#include "editors/editor_place.h"

#include <algorithm>

#include "listwindow/list_window.h"
#include "listwindow/rows/cell_place.h"
#include "listwindow/rows/row_colours.h"
#include "listwindow/rows/shown_cell.h"
#include "model/editor/editor_settings.h"

RECT FindCellRoom(CWindowList& list, const CWindowListCell& cell) { return FindSeenCell(list.Look(), list.Layout(), cell).room; }

EditorPlace FindEditorPlace(CWindowList& list, CWindowListCell& cell) {
    EditorPlace place = {.rect = FindSeenCell(list.Look(), list.Layout(), cell).seen};
    if (IsRectEmpty(&place.rect)) return place;
    const ListSettings& settings = list.Look().settings;
    const CListMeasure dc(list.Look());
    CShownCell shown(list.Texts(), dc, cell);

    RECT& rect = place.rect;
    const CellLayout layout = shown.LayOut(rect);
    for (const RECT& part : {layout.check, layout.icon, layout.icons}) {
        if (IsRectEmpty(&part)) continue;
        if (part.left < layout.caption.left) {
            rect.left = std::max(rect.left, part.right);
        } else {
            rect.right = std::min(rect.right, part.left);
        }
    }
    if (cell.GetHAlignment() == LeftAlignment) rect.left = layout.caption.left;  // the text stays where it was

    place.font = shown.Font();
    place.look = {.font = place.font->handle,
                  .text = PlainTextColour(list.Look(), cell, shown.ForeColour()),
                  .back = PlainBackColour(list.Look(), cell, shown.BackColour()),
                  .alignment = cell.GetHAlignment(),
                  .hasMarkup = cell.GetValueFormat() == ovHTML};
    const auto editor = cell.GetEditor();
    const bool coversRow = settings.selBackMode == ovOpaque && list.Look().IsSelected(cell.GetItem());
    if (coversRow && editor && editor->options.GetBool(ovKeepSelBackColor)) {
        place.look.back = ColourValue(settings.selBackColor);
        place.look.text = ColourValue(settings.selForeColor);
    }
    return place;
}
