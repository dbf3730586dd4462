/*
 * Carries out the colour changes that take more than one assignment: the text colour and the
 * colours of single rows.
 */
#include "chartpane/automation/chart_look.h"

#include "chartpane/chart_scroller.h"
#include "chartpane/chart_settings.h"
#include "chartpane/row_colours.h"
#include "model/list_model.h"

namespace COM {

void CChartLook::SetForeColor(OLE_COLOR colour) {
    Settings().foreColor = colour;
    // The scroll bar keeps its own copy of the colour, so both have to be set together.
    Pane().Scroller().Bar().Change().foreColour = colour;
}

CWindowListItem& CChartLook::Item(HITEM handle) const {
    CWindowListItem* item = Pane().Host().Model().items.FindItem(handle);
    // Throws so that callers need no null check. Call it only in bodies of Read and Change, which
    // run guarded.
    if (!item) throw ComError(E_HANDLE);
    return *item;
}

STDMETHODIMP CChartLook::get_ItemBackColor(HITEM item, OLE_COLOR* color) {
    return Read(color, [&] { return Pane().rowColours.Of(Item(item)).value_or(Settings().backColor); });
}

STDMETHODIMP CChartLook::put_ItemBackColor(HITEM item, OLE_COLOR color) {
    return Change(Paint, [&] { Pane().rowColours.Set(Item(item), color); });
}

STDMETHODIMP CChartLook::ClearItemBackColor(HITEM item) {
    return Change(Paint, [&] { Pane().rowColours.Clear(Item(item)); });
}

}  // namespace COM
