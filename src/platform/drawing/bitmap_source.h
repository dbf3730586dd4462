// A context that holds a bitmap while the scope lasts, to copy it from there. Each thread keeps one for all: to make a
// context takes twenty times as long as most copies, and none outlives its thread.
#pragma once

#include <windows.h>

class CBitmapSource {
public:
    // The bitmap is in no other context, and the scope holds no other source.
    explicit CBitmapSource(HBITMAP bitmap);
    ~CBitmapSource() { SelectObject(m_dc, m_before); }
    CBitmapSource(const CBitmapSource&) = delete;
    CBitmapSource& operator=(const CBitmapSource&) = delete;

    operator HDC() const { return m_dc; }

private:
    HDC m_dc;
    HGDIOBJ m_before;
};
