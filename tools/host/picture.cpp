#include "host/picture.h"

#include <objidl.h>

#include <algorithm>

namespace Gdiplus {
using std::max;
using std::min;
}  // namespace Gdiplus
#include <gdiplus.h>

#include <vector>

#include "platform/com/error.h"

// A bitmap that holds a copy of an area of the screen.
class CCapture {
public:
    CCapture(HWND window, const RECT& client) : m_origin{client.left, client.top} {
        ClientToScreen(window, &m_origin);
        m_size = {client.right - client.left, client.bottom - client.top};
        HDC screen = GetDC(nullptr);
        m_dc = CreateCompatibleDC(screen);
        m_bitmap = CreateCompatibleBitmap(screen, m_size.cx, m_size.cy);
        ReleaseDC(nullptr, screen);
        m_before = SelectObject(m_dc, m_bitmap);
        for (HWND each : WindowsFrom(window)) Copy(each);
    }
    ~CCapture() {
        SelectObject(m_dc, m_before);
        DeleteObject(m_bitmap);
        DeleteDC(m_dc);
    }
    CCapture(const CCapture&) = delete;

    COLORREF At(int x, int y) const { return GetPixel(m_dc, x, y); }
    // The bitmap while no device context holds it.
    template <class Use>
    void WithBitmap(Use&& use) {
        SelectObject(m_dc, m_before);
        use(m_bitmap);
        SelectObject(m_dc, m_bitmap);
    }

private:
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

    // Reading a window, not the screen, needs no time for the screen to follow.
    void Copy(HWND window) {
        RECT place;
        GetWindowRect(window, &place);
        HDC source = GetDCEx(window, nullptr, DCX_WINDOW | DCX_CACHE);
        BitBlt(m_dc, place.left - m_origin.x, place.top - m_origin.y, place.right - place.left,
               place.bottom - place.top, source, 0, 0, SRCCOPY);
        ReleaseDC(window, source);
    }

    POINT m_origin;
    SIZE m_size;
    HDC m_dc;
    HBITMAP m_bitmap;
    HGDIOBJ m_before;
};

class CGdiPlus {
public:
    CGdiPlus() {
        Gdiplus::GdiplusStartupInput input;
        Gdiplus::GdiplusStartup(&m_token, &input, nullptr);
    }
    ~CGdiPlus() { Gdiplus::GdiplusShutdown(m_token); }

private:
    ULONG_PTR m_token = 0;
};

static constexpr CLSID kPng = {0x557CF406, 0x1A04, 0x11D3, {0x9A, 0x73, 0x00, 0x00, 0xF8, 0x1E, 0xF3, 0x2E}};

void SavePicture(HWND window, const std::wstring& path) {
    RECT client;
    GetClientRect(window, &client);
    CCapture capture(window, client);
    CGdiPlus gdiPlus;
    capture.WithBitmap([&](HBITMAP pixels) {
        Gdiplus::Bitmap bitmap(pixels, nullptr);
        if (bitmap.Save(path.c_str(), &kPng, nullptr) != Gdiplus::Ok) throw ComError(E_FAIL, L"Can't write " + path);
    });
}

COLORREF PixelAt(HWND window, POINT position) {
    return CCapture(window, {position.x, position.y, position.x + 1, position.y + 1}).At(0, 0);
}

long PictureSum(HWND window) {
    RECT client;
    GetClientRect(window, &client);
    CCapture capture(window, client);
    std::vector<DWORD> pixels(static_cast<size_t>(client.right) * client.bottom);
    BITMAPINFO format = {{sizeof(BITMAPINFOHEADER), client.right, client.bottom, 1, 32, BI_RGB}, {}};
    capture.WithBitmap([&](HBITMAP bitmap) {
        HDC screen = GetDC(nullptr);
        GetDIBits(screen, bitmap, 0, client.bottom, pixels.data(), &format, DIB_RGB_COLORS);
        ReleaseDC(nullptr, screen);
    });
    DWORD sum = 2166136261;
    for (const DWORD pixel : pixels) sum = (sum ^ (pixel & 0xFFFFFF)) * 16777619;
    return static_cast<long>(sum);
}
