// What a background shows in its middle, for the system's own fields: they know only one colour, and no skin.
#pragma once

#include "platform/drawing/gdi.h"

template <class Paint>
COLORREF ColourInMiddle(Paint paint) {
    constexpr int Size = 16;
    const CMemoryContext sample(Size, Size);
    paint(sample, RECT{0, 0, Size, Size});
    return sample.PixelAt(Size / 2, Size / 2);
}
