#include "appearance/skin/object_picture.h"

#include <algorithm>

namespace APPEARANCE {
namespace {

// What lies outside the picture stays black.
void StretchPart(HDC to, const RECT& place, const CMemoryContext& picture, const RECT& part) {
    const RECT whole = {0, 0, picture.Width(), picture.Height()};
    RECT shown;
    if (!IntersectRect(&shown, &part, &whole)) return;
    const auto x = [&](LONG at) { return place.left + MulDiv(at - part.left, Width(place), Width(part)); };
    const auto y = [&](LONG at) { return place.top + MulDiv(at - part.top, Height(place), Height(part)); };
    StretchBlt(to, x(shown.left), y(shown.top), x(shown.right) - x(shown.left), y(shown.bottom) - y(shown.top), picture,
               shown.left, shown.top, Width(shown), Height(shown), SRCCOPY);
}

// The start of the copy that covers the target's first pixel.
LONG FirstStart(LONG start, LONG step) { return start % step; }

// Copies the first `period` pixels again and again, each time twice as many.
void RepeatAcross(const CMemoryContext& target, int period, int height) {
    for (int done = period; done < target.Width(); done *= 2) {
        BitBlt(target, done, 0, done, height, target, 0, 0, SRCCOPY);
    }
}
void RepeatDown(const CMemoryContext& target, int period) {
    for (int done = period; done < target.Height(); done *= 2) {
        BitBlt(target, 0, done, target.Width(), done, target, 0, 0, SRCCOPY);
    }
}

// A file may hold any numbers; the arithmetic here must not overflow.
RECT Sane(const RECT& part) {
    static constexpr LONG Farthest = 1 << 26;
    const auto limit = [](LONG side) { return std::clamp(side, -Farthest, Farthest); };
    return {limit(part.left), limit(part.top), limit(part.right), limit(part.bottom)};
}

}  // namespace

void DrawObjectPicture(const CMemoryContext& target, const RECT& place, const COvSkinPictureInfo& object,
                       const CMemoryContext& picture) {
    const RECT part = Sane(object.source);
    if (IsRectEmpty(&part)) return;
    const DrawMode mode = object.drawMode;
    const bool stretchesAcross = mode == DrawMode::Stretch || mode == DrawMode::StretchAcrossTileDown;
    const bool stretchesDown = mode == DrawMode::Stretch || mode == DrawMode::TileAcrossStretchDown;
    const LONG width = stretchesAcross ? Width(place) : Width(part);
    const LONG height = stretchesDown ? Height(place) : Height(part);

    SetStretchBltMode(target, COLORONCOLOR);  // mixed colours would spoil what is transparent
    const int firstHeight = std::min<int>(height, target.Height());
    const int firstWidth = std::min<int>(width, target.Width());
    for (LONG y = FirstStart(place.top, height); y < firstHeight; y += height) {
        for (LONG x = FirstStart(place.left, width); x < firstWidth; x += width) {
            StretchPart(target, {x, y, x + width, y + height}, picture, part);
        }
    }
    RepeatAcross(target, width, firstHeight);
    RepeatDown(target, height);
}

}  // namespace APPEARANCE
