#include "platform/drawing/icon_stamp.h"

#include <algorithm>

#include "platform/drawing/blend.h"

CIconStamp::CIconStamp(HICON icon, SIZE size) : m_pixels(size.cx, size.cy) {
    DrawWithAlpha(m_pixels, [&](HDC dc) { DrawIconEx(dc, 0, 0, icon, size.cx, size.cy, 0, nullptr, DI_NORMAL); });
}

CIconStamp::CIconStamp(SIZE size, std::span<const DWORD> pixels) : m_pixels(size.cx, size.cy) {
    std::copy_n(pixels.begin(), std::min(pixels.size(), m_pixels.Pixels().size()), m_pixels.Pixels().begin());
}

void CIconStamp::Colour(COLORREF colour, BYTE opacity) {
    for (DWORD& pixel : m_pixels.Pixels()) {
        const DWORD alpha = (pixel >> 24) * opacity / 255;
        const auto part = [alpha](BYTE full) { return full * alpha / 255; };
        pixel = alpha << 24 | part(GetRValue(colour)) << 16 | part(GetGValue(colour)) << 8 | part(GetBValue(colour));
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
