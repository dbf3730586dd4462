#include "listwindow/header/header_press.h"

#include "listwindow/list_band.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_look.h"
#include "listwindow/list_notifications.h"
#include "model/columns.h"
#include "model/items.h"
#include "model/sort_by_column.h"
#include "platform/drawing/gdi.h"
#include "platform/track/push_button.h"
#include "platform/window/window.h"

void TrackHeader(const HeaderSurroundings& list, const HeaderPress& press) {
    const CWindowWatch window(list.window);
    const auto result =
        track::TrackPushButton({.window = list.window.GetWindow(), .rect = press.rect, .show = press.show});
    if (window.IsGone() || result != track::PushResult::Clicked) return;

    const CWindowListColumnInfo* column = list.look.Items().GetColumns().GetColumn(press.column);
    if (!column || !column->enabled) return;
    SortByClick(list.look.Items(), press.column, GetKeyState(VK_SHIFT) < 0, press.isSortBarVisible);
    if (!window.IsGone()) list.notifications.OnColumnClick(press.column);
}

void RepaintBand(const HeaderSurroundings& list, IListBand& band, const RECT& rect) {
    const HWND window = list.window.GetWindow();
    if (!window || IsRectEmpty(&rect)) return;
    const CMemoryContext picture(Width(rect), Height(rect));
    SetWindowOrgEx(picture, rect.left, rect.top, nullptr);
    SetBkMode(picture, TRANSPARENT);
    const CSelectObject font(picture, list.look.Font());
    band.Paint(picture, rect, list.layout.Columns());
    const HDC dc = GetDC(window);
    BitBlt(dc, rect.left, rect.top, Width(rect), Height(rect), picture, rect.left, rect.top, SRCCOPY);
    ReleaseDC(window, dc);
}
