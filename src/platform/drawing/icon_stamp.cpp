/*
 * Holds an icon as 32-bit pixels in a bitmap, made from an icon handle or from given pixels. Each
 * change of the pixels ends with FindHoles, which notes whether all are opaque; Draw relies on
 * that to choose between a plain copy and a blend.
 */
#include "platform/drawing/icon_stamp.h"

#include <algorithm>

#include "platform/drawing/bitmap_source.h"
#include "platform/drawing/blend.h"

CIconStamp::CIconStamp(HICON icon, SIZE size) : CIconStamp(size, {}) {
    CMemoryContext canvas(size.cx, size.cy);
    DrawWithAlpha(canvas, [&](HDC dc) { DrawIconEx(dc, 0, 0, icon, size.cx, size.cy, 0, nullptr, DI_NORMAL); });
    std::ranges::copy(canvas.Pixels(), Pixels().begin());
    FindHoles();
}

// CreateDib writes m_pixels while m_bitmap is initialised, so m_pixels must stay declared before
// it, or its own initialiser would reset it to null. Fewer pixels than the size asks for fill only
// the beginning.
CIconStamp::CIconStamp(SIZE size, std::span<const DWORD> pixels)
    : m_size(size), m_bitmap(CreateDib(size.cx, size.cy, &m_pixels)) {
    std::copy_n(pixels.begin(), std::min(pixels.size(), Pixels().size()), Pixels().begin());
    FindHoles();
}

std::span<DWORD> CIconStamp::Pixels() const {
    return {m_pixels, m_pixels ? static_cast<size_t>(m_size.cx) * m_size.cy : 0};
}

void CIconStamp::FindHoles() {
    m_isOpaque = std::ranges::all_of(Pixels(), [](DWORD pixel) { return pixel >> 24 == 255; });
}

void CIconStamp::Colour(COLORREF colour, BYTE opacity) {
    for (DWORD& pixel : Pixels()) {
        // Each part is multiplied with the new alpha, as AlphaBlend expects: an opaque pixel at
        // opacity 128 gets alpha 128, and a red of 200 becomes 200 * 128 / 255 = 100.
        const DWORD alpha = (pixel >> 24) * opacity / 255;
        const auto part = [alpha](BYTE full) { return full * alpha / 255; };
        pixel = alpha << 24 | part(GetRValue(colour)) << 16 | part(GetGValue(colour)) << 8 | part(GetBValue(colour));
    }
    FindHoles();
}

void CIconStamp::Draw(HDC dc, const RECT& rect, bool enabled) const {
    constexpr BYTE Pale = 110;
    if (!m_bitmap) return;
    const int x = rect.left + (Width(rect) - m_size.cx) / 2;
    const int y = rect.top + (Height(rect) - m_size.cy) / 2;
    const CBitmapSource source(m_bitmap);
    if (m_isOpaque && enabled) {
        BitBlt(dc, x, y, m_size.cx, m_size.cy, source, 0, 0, SRCCOPY);
        return;
    }
    const BLENDFUNCTION over = {AC_SRC_OVER, 0, enabled ? BYTE(255) : Pale, AC_SRC_ALPHA};
    AlphaBlend(dc, x, y, m_size.cx, m_size.cy, source, 0, 0, m_size.cx, m_size.cy, over);
}
