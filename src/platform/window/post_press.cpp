#include "platform/window/post_press.h"

#include "platform/window/messages.h"

static thread_local bool isPressPosted = false;

void PostPress(HWND window, POINT point) {
    PostMessageW(window, WM_LBUTTONDOWN, MK_LBUTTON, MAKELPARAM(point.x, point.y));
    PostRelease(window, WM_LBUTTONUP, point);
}

void PostRelease(HWND window, UINT release, POINT point) {
    isPressPosted = PostMessageW(window, release, 0, MAKELPARAM(point.x, point.y)) || isPressPosted;
}

std::optional<POINT> PlaceOfPostedPress() {
    if (!isPressPosted) return std::nullopt;
    MSG release = {};
    constexpr UINT OnlyLook = PM_NOREMOVE | PM_QS_POSTMESSAGE;
    PeekMessageW(&release, nullptr, WM_LBUTTONUP, WM_LBUTTONUP, OnlyLook);
    isPressPosted = release.message == WM_LBUTTONUP;
    return isPressPosted ? std::optional(PlaceOnScreen(release)) : std::nullopt;
}

POINT PlaceOnScreen(const MSG& mouse) {
    POINT place = PointFromParam(mouse.lParam);
    ClientToScreen(mouse.hwnd, &place);
    return place;
}
