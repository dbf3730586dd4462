#include "platform/window/drop_shadow.h"

#include <algorithm>

#include "platform/drawing/colour.h"
#include "platform/drawing/pattern.h"

namespace {

constexpr int DarkestPercent = 40;

// How much of the shadow's full strength there is at a place along one side of it: it fades in and out.
int Strength(int place, int length) {
    const int fromEdge = std::min(place - CDropShadow::Depth, length - 1 - place) + 1;
    return std::clamp(fromEdge, 0, CDropShadow::Depth + 1);
}

DWORD Darker(DWORD pixel, int alpha) {
    const auto part = [&](int shift) { return ((pixel >> shift & 0xFF) * (255 - alpha) + 127) / 255 << shift; };
    return part(16) | part(8) | part(0);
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
    PaintDropShadow(*picture, {0, 0, width, height});
    m_picture = picture;
}

void CDropShadow::Draw(HDC dc, const RECT& rect) const {
    if (m_picture) {
        BitBlt(dc, rect.left, rect.top, Width(rect), Height(rect), *m_picture, 0, 0, SRCCOPY);
    } else {
        FillSolid(dc, rect, GetSysColor(COLOR_3DSHADOW));
    }
}

void PaintDropShadow(HDC dc, const RECT& rect) {
    const int width = Width(rect), height = Height(rect), depth = CDropShadow::Depth;
    if (width <= depth || height <= depth) return;
    const auto alphaAt = [&](long x, long y) {
        constexpr int Full = (CDropShadow::Depth + 1) * (CDropShadow::Depth + 1);
        return 255 * DarkestPercent * Strength(x, width) * Strength(y, height) / (100 * Full);
    };
    const auto paint = [&](const RECT& strip) {
        RECT place = strip;
        OffsetRect(&place, rect.left, rect.top);
        if (const CFastPatterns::Part part = CFastPatterns::Find(dc, place); part.picture) {
            const POINT corner = {rect.left + part.origin.x, rect.top + part.origin.y};
            const std::span<DWORD> pixels = part.picture->Pixels();
            for (long y = part.rect.top; y < part.rect.bottom; y++) {
                DWORD* line = pixels.data() + static_cast<size_t>(y) * part.picture->Width();
                for (long x = part.rect.left; x < part.rect.right; x++) {
                    line[x] = Darker(line[x], alphaAt(x - corner.x, y - corner.y));
                }
            }
            return;
        }
        const CMemoryContext black(Width(strip), Height(strip));
        if (!black) return;
        auto pixel = black.Pixels().begin();
        for (long y = strip.top; y < strip.bottom; ++y) {
            for (long x = strip.left; x < strip.right; ++x) *pixel++ = static_cast<DWORD>(alphaAt(x, y)) << 24;
        }
        AlphaBlend(dc, place.left, place.top, Width(strip), Height(strip), black, 0, 0, Width(strip), Height(strip),
                   {AC_SRC_OVER, 0, 255, AC_SRC_ALPHA});
    };
    paint({width - depth, depth, width, height - depth});
    paint({depth, height - depth, width, height});
}
