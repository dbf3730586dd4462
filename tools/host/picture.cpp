#include "host/picture.h"

#include <vector>

#include "platform/com/error.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/gdiplus/image.h"

// The window and what this program shows above it, the highest last.
static std::vector<HWND> WindowsFrom(HWND window) {
    std::vector<HWND> windows;
    for (HWND each = window; each; each = GetWindow(each, GW_HWNDPREV)) {
        if (IsWindowVisible(each) && GetWindowThreadProcessId(each, nullptr) == GetCurrentThreadId()) {
            windows.push_back(each);
        }
    }
    return windows;
}

// Copies what the windows show from a point of the screen on. Reading windows, not the screen, needs no time for the
// screen to follow.
static void Capture(HWND window, POINT origin, const CMemoryContext& copy) {
    ClientToScreen(window, &origin);
    for (HWND each : WindowsFrom(window)) {
        RECT place;
        GetWindowRect(each, &place);
        HDC source = GetDCEx(each, nullptr, DCX_WINDOW | DCX_CACHE);
        BitBlt(copy, place.left - origin.x, place.top - origin.y, Width(place), Height(place), source, 0, 0, SRCCOPY);
        ReleaseDC(each, source);
    }
}

void SavePicture(HWND window, const std::wstring& path) {
    RECT client;
    GetClientRect(window, &client);
    CMemoryContext copy(client.right, client.bottom);
    Capture(window, {0, 0}, copy);
    const CGdiBitmap bitmap = copy.DetachBitmap();
    gdiplus::CImage image;
    if (!image.LoadFromBitmap(bitmap) || !image.SaveToFileAs(path, L"png")) {
        throw ComError(E_FAIL, L"Can't write " + path);
    }
}

COLORREF PixelAt(HWND window, POINT position) {
    CMemoryContext copy(1, 1);
    Capture(window, position, copy);
    return copy.PixelAt(0, 0);
}

long PictureSum(HWND window) {
    RECT client;
    GetClientRect(window, &client);
    CMemoryContext copy(client.right, client.bottom);
    Capture(window, {0, 0}, copy);
    DWORD sum = 2166136261;
    for (const DWORD pixel : copy.Pixels()) sum = (sum ^ (pixel & 0xFFFFFF)) * 16777619;
    return static_cast<long>(sum);
}
