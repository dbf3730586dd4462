// The answer to WM_PAINT of a window that draws all of itself: it shows at once when the scope ends.
//
//     const CWindowPaint paint(GetWindow());
//     FillSolid(paint, paint.Client(), colour);
#pragma once

#include "platform/drawing/gdi.h"

class CWindowPaint {
public:
    explicit CWindowPaint(HWND window)
        : m_window(window),
          m_dc(BeginPaint(window, &m_paint)),
          m_client(ClientOf(window)),
          m_canvas(m_client.right, m_client.bottom) {}
    ~CWindowPaint() {
        BitBlt(m_dc, 0, 0, m_client.right, m_client.bottom, m_canvas, 0, 0, SRCCOPY);
        EndPaint(m_window, &m_paint);
    }
    CWindowPaint(const CWindowPaint&) = delete;
    CWindowPaint& operator=(const CWindowPaint&) = delete;

    operator HDC() const { return m_canvas; }
    const RECT& Client() const { return m_client; }

private:
    static RECT ClientOf(HWND window) {
        RECT client = {};
        GetClientRect(window, &client);
        return client;
    }

    HWND m_window;
    PAINTSTRUCT m_paint = {};
    HDC m_dc;
    RECT m_client;
    CMemoryContext m_canvas;
};
