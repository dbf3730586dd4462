#include "listwindow/header/header_press.h"

#include "cells/list_look.h"
#include "listwindow/list_band.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_notifications.h"
#include "model/columns.h"
#include "model/items.h"
#include "model/sort_by_column.h"
#include "platform/drawing/gdi.h"
#include "platform/track/drag_detection.h"
#include "platform/track/push_button.h"
#include "platform/window/window.h"

using track::PushResult, track::TrackPushButton;

static bool IsOver(const HeaderSurroundings& list, const RECT& rect) {
    POINT cursor = list.input.Cursor();
    ScreenToClient(list.window.GetWindow(), &cursor);
    return PtInRect(&rect, cursor);
}

SharedColumn Share(const HeaderSurroundings& list, const CWindowListColumnInfo& column) {
    return list.look.Items().GetColumns().Share(column.GetIndex());
}

bool CanBePressed(const CWindowListColumnInfo& column) { return column.GetColumns() && column.enabled; }

void TrackHeader(const HeaderSurroundings& list, const HeaderPress& press) {
    const CWindowListColumnInfo& column = *press.column;
    if (!CanBePressed(column)) return;
    const CWindowWatch window(list.window);
    const HWND handle = list.window.GetWindow();
    PushResult result =
        TrackPushButton({.window = handle, .rect = press.rect, .show = press.show, .canBeDragged = true}, list.input);
    if (result == PushResult::Dragged && IsOver(list, press.rect)) {
        // It may be a hand that trembles during a click.
        press.show(true);
        if (!track::DetectDrag(handle, list.input.Cursor(), list.input)) {
            const bool isGivenUp = list.input.IsButtonDown(MouseButton::Primary);  // with Escape
            result = isGivenUp ? PushResult::Cancelled : PushResult::Clicked;
        }
        if (!window.IsGone()) press.show(false);
    }
    if (window.IsGone() || result == PushResult::Cancelled) return;
    if (result == PushResult::Dragged) return press.drag();

    if (!CanBePressed(column)) return;
    SortByClick(list.look.Items(), column.GetIndex(), press.addsKey, press.isSortBarVisible);
    if (!window.IsGone() && column.GetColumns()) list.notifications.OnColumnClick(column.GetIndex());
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
