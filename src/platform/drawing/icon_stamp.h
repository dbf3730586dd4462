// An icon, or a part of the system's visual style, kept as pixels: drawing it again costs next to nothing.
#pragma once

#include <windows.h>

#include <span>

#include "platform/drawing/gdi.h"

// Every thread can draw it, one at a time.
class CIconStamp {
public:
    CIconStamp(HICON icon, SIZE size);
    CIconStamp(SIZE size, std::span<const DWORD> pixels);  // colours multiplied with their alpha

    // Keeps the shape alone, in one colour that lets some of the ground through.
    void Colour(COLORREF colour, BYTE opacity);

    SIZE Size() const { return m_size; }
    // In the middle of the rectangle; disabled icons are pale.
    void Draw(HDC dc, const RECT& rect, bool enabled = true) const;

    // Printers take the icon itself. Enhanced metafiles don't: some systems leave it out.
    static bool IsFor(HDC dc) { return GetDeviceCaps(dc, TECHNOLOGY) == DT_RASDISPLAY; }

private:
    std::span<DWORD> Pixels() const;
    void FindHoles();

    SIZE m_size;
    DWORD* m_pixels = nullptr;  // colours multiplied with their alpha, as the system wants them
    CGdiBitmap m_bitmap;
    bool m_isOpaque = false;
};
