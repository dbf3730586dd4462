#include "platform/drawing/icon_stamp.h"

#include <algorithm>

#include "platform/drawing/colour.h"

CIconStamp::CIconStamp(HICON icon, SIZE size) : m_pixels(size.cx, size.cy) {
    // Whatever form the icon has, black and white behind it differ by what shines through.
    CMemoryContext onWhite(size.cx, size.cy);
    FillSolid(onWhite, {0, 0, size.cx, size.cy}, RGB(255, 255, 255));
    for (HDC dc : {static_cast<HDC>(m_pixels), static_cast<HDC>(onWhite)}) {
        DrawIconEx(dc, 0, 0, icon, size.cx, size.cy, 0, nullptr, DI_NORMAL);
    }
    const auto white = onWhite.Pixels();
    const auto black = m_pixels.Pixels();
    for (size_t i = 0; i < std::min(white.size(), black.size()); i++) {
        const int through = static_cast<int>(white[i] >> 8 & 0xFF) - static_cast<int>(black[i] >> 8 & 0xFF);
        black[i] = (black[i] & 0xFFFFFF) | static_cast<DWORD>(255 - std::clamp(through, 0, 255)) << 24;
    }
}

void CIconStamp::Draw(HDC dc, const RECT& rect, bool enabled) const {
    constexpr BYTE Pale = 110;
    const SIZE size = Size();
    const int x = rect.left + (Width(rect) - size.cx) / 2;
    const int y = rect.top + (Height(rect) - size.cy) / 2;
    const BLENDFUNCTION over = {AC_SRC_OVER, 0, enabled ? BYTE(255) : Pale, AC_SRC_ALPHA};
    AlphaBlend(dc, x, y, size.cx, size.cy, m_pixels, 0, 0, size.cx, size.cy, over);
}
