// An icon at the size of the screen, kept as pixels: drawing it again costs next to nothing.
#pragma once

#include <windows.h>

#include <span>

#include "platform/drawing/gdi.h"

class CIconStamp {
public:
    CIconStamp(HICON icon, SIZE size);
    CIconStamp(SIZE size, std::span<const DWORD> pixels);  // colours multiplied with their alpha

    // Keeps the shape alone, in one colour that lets some of the ground through.
    void Colour(COLORREF colour, BYTE opacity);

    SIZE Size() const { return {m_pixels.Width(), m_pixels.Height()}; }
    // In the middle of the rectangle; disabled icons are pale.
    void Draw(HDC dc, const RECT& rect, bool enabled = true) const;

    // Printers and metafiles take the icon itself.
    static bool IsFor(HDC dc) {
        return GetDeviceCaps(dc, TECHNOLOGY) == DT_RASDISPLAY && GetObjectType(dc) != OBJ_ENHMETADC;
    }

private:
    CMemoryContext m_pixels;  // colours multiplied with their alpha, as the system wants them
};
