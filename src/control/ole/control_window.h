// The window of the control as its OLE interfaces see it: they place it, ask it to draw and offer it keys.
#pragma once

#include <windows.h>

struct IControlWindow {
    virtual ~IControlWindow() = default;

    virtual HWND Handle() const = 0;  // null while there is none
    virtual bool Open(HWND parent, const RECT& place) = 0;
    virtual void Close() = 0;
    virtual void Draw(HDC dc, const RECT& bounds) = 0;  // in pixels; works without a window, too
    virtual void OnHitTest() = 0;                       // the container asks what lies under the mouse
    virtual bool TakeKey(MSG& key) = 0;                 // true when a control within it used this one
    virtual bool WantsKey(const MSG& key) = 0;          // before the container takes it for itself
};
