/*
 * Measures icons and draws them centred at the default size, disabled ones with the system's own
 * disabled look.
 */
#include "platform/drawing/icon.h"

#include "platform/dpi.h"
#include "platform/drawing/gdi.h"

SIZE IconSize(HICON icon) {
    ICONINFO info = {};
    if (!GetIconInfo(icon, &info)) return {};
    // GetIconInfo makes both bitmaps anew for its caller, so these owners free them on either way
    // out.
    const CGdiBitmap colour(info.hbmColor), mask(info.hbmMask);
    BITMAP size = {};
    if (!GetObjectW(colour ? colour : mask, sizeof(size), &size)) return {};
    // Icons without colours keep both of their masks in one bitmap, one above the other.
    return {size.bmWidth, colour ? size.bmHeight : size.bmHeight / 2};
}

SIZE DefaultIconSize() { return DPIScaleSize(16, 16); }

void DrawIconIn(HDC dc, const RECT& rect, HICON icon, bool enabled) {
    const SIZE size = DefaultIconSize();
    const int x = rect.left + (Width(rect) - size.cx) / 2;
    const int y = rect.top + (Height(rect) - size.cy) / 2;
    if (enabled) {
        DrawIconEx(dc, x, y, icon, size.cx, size.cy, 0, nullptr, DI_NORMAL);
        return;
    }
    // The text colour is put back after the call, so that the caller's context keeps the one it
    // had.
    const COLORREF before = GetTextColor(dc);
    DrawStateW(dc, nullptr, nullptr, reinterpret_cast<LPARAM>(icon), 0, x, y, size.cx, size.cy,
               DST_ICON | DSS_DISABLED);
    SetTextColor(dc, before);
}
