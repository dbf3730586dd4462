// The soft shadow that a pop-up throws to its right and below, over what the screen showed there before.
#pragma once

#include <windows.h>

#include <memory>

#include "platform/drawing/gdi.h"

class CDropShadow {
public:
    static constexpr int Depth = 4;  // in pixels of the screen

    // Takes what the screen shows, before the pop-up covers it.
    void Capture(const RECT& screenRect);
    // Fills a rectangle of the captured size. The pop-up itself goes over all but the last pixels on the right and
    // below.
    void Draw(HDC dc, const RECT& rect) const;

private:
    std::shared_ptr<const CMemoryContext> m_picture;
};

// Darkens what lies there already, as if something covered all but the last pixels on the right and below.
void PaintDropShadow(HDC dc, const RECT& rect);
