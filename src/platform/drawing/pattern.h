// Eight by eight pixels, repeated over a rectangle in one colour; between them the ground shows.
#pragma once

#include <windows.h>

#include <array>

#include "platform/drawing/gdi.h"

// A screen or a bitmap: colours can be combined with what is there. Printers and metafiles only take what is drawn.
bool IsReadable(HDC dc);

class CPattern {
public:
    // From the top, the leftmost pixel in the highest bit; 0 is a pixel in the colour.
    using Rows = std::array<BYTE, 8>;
    // On sharp screens each pixel is a square of several.
    explicit CPattern(const Rows& rows, int scale = 1);

    // It stands at fixed places, which the context's brush origin moves.
    void Fill(HDC dc, const RECT& rect, COLORREF colour) const;

private:
    bool FillPixels(HDC dc, const RECT& rect, COLORREF colour) const;

    Rows m_rows;
    int m_scale;
    CGdiBrush m_brush;
};

// While one exists, patterns and shadows drawn on this thread into the context are written straight into its pixels.
// GDI needs several passes for each.
class CFastPatterns {
public:
    explicit CFastPatterns(const CMemoryContext& context);
    ~CFastPatterns();
    CFastPatterns(const CFastPatterns&) = delete;
    CFastPatterns& operator=(const CFastPatterns&) = delete;

    // What a drawing into a rectangle changes, in pixels of the picture.
    struct Part {
        const CMemoryContext* picture = nullptr;  // null where GDI has to draw
        RECT rect = {};
        POINT origin = {};  // of the context
    };
    static Part Find(HDC dc, const RECT& rect);

private:
    const CMemoryContext& m_context;
    const CFastPatterns* m_outer;
};
