#include "platform/window/drop_shadow.h"

#include <algorithm>

#include "platform/drawing/colour.h"

namespace {

constexpr int DarkestPercent = 40;

// How much of the shadow's full strength there is at a place along one side of it: it fades in and out.
int Strength(int place, int length) {
    const int fromEdge = std::min(place - CDropShadow::Depth, length - 1 - place) + 1;
    return std::clamp(fromEdge, 0, CDropShadow::Depth + 1);
}

COLORREF Darken(COLORREF colour, int percent) {
    const auto darker = [percent](int part) { return part * (100 - percent) / 100; };
    return RGB(darker(GetRValue(colour)), darker(GetGValue(colour)), darker(GetBValue(colour)));
}

}  // namespace

void CDropShadow::Capture(const RECT& screenRect) {
    const int width = Width(screenRect);
    const int height = Height(screenRect);
    m_picture.reset();
    if (width <= Depth || height <= Depth) return;
    const auto picture = std::make_shared<CMemoryContext>(width, height);
    if (!*picture) return;
    BitBlt(*picture, 0, 0, width, height, CScreenContext(), screenRect.left, screenRect.top, SRCCOPY);
    for (int y = Depth; y < height; ++y) {
        for (int x = y < height - Depth ? width - Depth : Depth; x < width; ++x) {
            constexpr int Full = (Depth + 1) * (Depth + 1);
            const int percent = DarkestPercent * Strength(x, width) * Strength(y, height) / Full;
            SetPixelV(*picture, x, y, Darken(picture->PixelAt(x, y), percent));
        }
    }
    m_picture = picture;
}

void CDropShadow::Draw(HDC dc, const RECT& rect) const {
    if (m_picture) {
        BitBlt(dc, rect.left, rect.top, Width(rect), Height(rect), *m_picture, 0, 0, SRCCOPY);
    } else {
        FillSolid(dc, rect, GetSysColor(COLOR_3DSHADOW));
    }
}
