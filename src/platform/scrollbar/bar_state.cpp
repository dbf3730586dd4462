#include "platform/scrollbar/bar_state.h"

#include "platform/drawing/gdi.h"
#include "platform/scrollbar/scroll_bar.h"
#include "platform/window/map_rect.h"

namespace OVSCROLLBAR {

void ShowRange(CWindowScrollBar& bar, const BarState& state) {
    const CScrollRange& shown = bar.Model().range;
    if (bar.Model().isEnabled != state.isEnabled) bar.SetEnabled(state.isEnabled);
    if (shown.Minimum() != 0 || shown.Maximum() != state.last || shown.Page() != state.page) {
        CScrollRange& range = bar.Change().range;
        range.SetRange(0, state.last);
        range.SetPage(state.page);
    }
    bar.SetPos(state.position);
}

void PlaceBar(CWindowScrollBar& bar, const RECT& place, bool show) {
    const HWND window = bar.GetWindow();
    if (IsRectEmpty(&place)) show = false;
    const RECT before = PlaceInParent(window);
    const bool wasShown = GetWindowLongPtrW(window, GWL_STYLE) & WS_VISIBLE;
    if (show == wasShown && EqualRect(&before, &place)) return;
    SetWindowPos(window, nullptr, place.left, place.top, Width(place), Height(place),
                 SWP_NOZORDER | SWP_NOACTIVATE | (show ? SWP_SHOWWINDOW : SWP_HIDEWINDOW));
}

}  // namespace OVSCROLLBAR
