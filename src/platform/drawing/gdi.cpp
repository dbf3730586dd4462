/*
 * Backs a memory context with a 32-bit DIB section, so that the same pixels can be drawn into by
 * GDI and read directly. The constructor selects the bitmap and remembers the one before, which
 * goes back before the context is deleted or the bitmap handed out. Reads flush GDI first, since
 * its drawing calls may still be queued.
 */
#include "platform/drawing/gdi.h"

CGdiBitmap CreateDib(int width, int height, DWORD** pixels) {
    BITMAPINFO info = {};
    info.bmiHeader.biSize = sizeof(info.bmiHeader);
    info.bmiHeader.biWidth = width;
    // A negative height puts the top row first, so row y starts at index y * width.
    info.bmiHeader.biHeight = -height;
    info.bmiHeader.biPlanes = 1;
    info.bmiHeader.biBitCount = 32;
    void* bits = nullptr;
    CGdiBitmap bitmap(CreateDIBSection(nullptr, &info, DIB_RGB_COLORS, &bits, nullptr, 0));
    if (pixels) *pixels = static_cast<DWORD*>(bits);
    return bitmap;
}

CMemoryContext::CMemoryContext(int width, int height)
    : m_dc(CreateCompatibleDC(nullptr)),
      m_width(width),
      m_height(height),
      m_bitmap(CreateDib(width, height, &m_pixels)) {
    if (m_bitmap) m_bitmapBefore = SelectObject(m_dc, m_bitmap);
}

CMemoryContext::~CMemoryContext() {
    if (m_bitmapBefore) SelectObject(m_dc, m_bitmapBefore);
    DeleteDC(m_dc);
}

std::span<DWORD> CMemoryContext::Pixels() const {
    if (!m_pixels) return {};
    GdiFlush();
    return {m_pixels, static_cast<size_t>(m_width) * m_height};
}

COLORREF CMemoryContext::PixelAt(int x, int y) const {
    if (!m_pixels || x < 0 || y < 0 || x >= m_width || y >= m_height) return CLR_INVALID;
    const DWORD pixel = Pixels()[static_cast<size_t>(y) * m_width + x];
    // A COLORREF has red in its lowest byte, the pixel has blue there: 0x00FF8000 becomes
    // 0x000080FF.
    return RGB(pixel >> 16 & 0xFF, pixel >> 8 & 0xFF, pixel & 0xFF);
}

CGdiBitmap CMemoryContext::DetachBitmap() {
    if (m_bitmapBefore) SelectObject(m_dc, std::exchange(m_bitmapBefore, nullptr));
    m_pixels = nullptr;
    GdiFlush();
    return std::move(m_bitmap);
}
