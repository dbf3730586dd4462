// Holds the mouse for a window as long as the scope lives.
#pragma once

#include <windows.h>

class CMouseCapture {
public:
    explicit CMouseCapture(HWND window) : m_window(window) { SetCapture(window); }
    ~CMouseCapture() {
        if (IsHeld()) ReleaseCapture();
    }
    CMouseCapture(const CMouseCapture&) = delete;
    CMouseCapture& operator=(const CMouseCapture&) = delete;

    bool IsHeld() const { return GetCapture() == m_window; }  // another window may take it

private:
    HWND m_window;
};
