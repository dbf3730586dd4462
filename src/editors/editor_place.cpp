#include "editors/editor_place.h"

#include <algorithm>

#include "listwindow/list_window.h"
#include "listwindow/rows/cell_place.h"
#include "listwindow/rows/shown_cell.h"
#include "model/editor/editor_settings.h"

namespace {

// Elements of the skin can't lie behind a text field: the list's own colour does.
COLORREF BackOf(const ListSettings& settings, CWindowListCell& cell, const CShownCell& shown) {
    const CWindowListItem& item = cell.GetItem();
    const CWindowListColumnInfo* column = cell.GetSplitRoot().GetColumn();  // null when a handler has removed it
    const bool isLocked = column && column->GetPosition() < settings.countLockedColumns;
    const OLE_COLOR ofList = isLocked ? settings.backColorLock : settings.backColor;
    const std::optional<OLE_COLOR> own = shown.BackColour() ? shown.BackColour() : item.Row().textFont.backColour;
    return ColourValue(own && !ColourIdentifier(*own) ? *own : ofList);
}

}  // namespace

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
    const std::optional<OLE_COLOR> text = shown.ForeColour() ? shown.ForeColour() : cell.GetItem().Row().textFont.foreColour;
    place.look = {.font = place.font->handle,
                  .text = ColourValue(text.value_or(settings.foreColor)),
                  .back = BackOf(settings, cell, shown),
                  .alignment = cell.GetHAlignment(),
                  .hasMarkup = cell.GetValueFormat() == ovHTML};
    const auto editor = cell.GetEditor();
    if (editor && editor->options.GetBool(ovKeepSelBackColor) && list.Look().IsSelected(cell.GetItem())) {
        place.look.back = ColourValue(settings.selBackColor);
        place.look.text = ColourValue(settings.selForeColor);
    }
    return place;
}
