/*
 * Paints rectangles of a view into a memory bitmap that is reused from call to call, and packs
 * such pixels into three bytes each. The span from Paint points into that bitmap, so callers
 * convert or copy it before they ask for the next part.
 */
#include "exchange/pictures/part_painter.h"

#include <algorithm>
#include <new>

#include "exchange/pictures/view_picture.h"
#include "platform/com/error.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/pattern.h"

std::vector<BYTE> PixelBytes(std::span<const DWORD> pixels, ByteOrder order) {
    // The shifts are 16, 8, 0 or 0, 8, 16: the pixel 0x336699 becomes 33 66 99 with red first and
    // 99 66 33 with blue first.
    const int first = order == ByteOrder::RedFirst ? 16 : 0;
    std::vector<BYTE> bytes(pixels.size() * 3);
    BYTE* byte = bytes.data();
    for (const DWORD pixel : pixels) {
        *byte++ = static_cast<BYTE>(pixel >> first);
        *byte++ = static_cast<BYTE>(pixel >> 8);
        *byte++ = static_cast<BYTE>(pixel >> (16 - first));
    }
    return bytes;
}

LONG CPartPainter::RowsAtOnce(LONG width) {
    // A width of 1,000 gives 4,194 rows. The two lower bounds avoid a division by zero and still
    // allow one row where a single row has more pixels than this.
    constexpr LONG Pixels = 1 << 22;
    return std::max(1L, Pixels / std::max(1L, width));
}

std::span<const DWORD> CPartPainter::Paint(const RECT& part) {
    const int width = Width(part), height = Height(part);
    // A canvas that is taller than needed will do, because the wanted rows are its first ones.
    // Another width would not: the rows would no longer follow each other without gaps.
    if (!m_canvas || m_canvas->Width() != width || m_canvas->Height() < height) {
        m_canvas.reset();  // before the next takes its memory
        m_canvas = std::make_unique<CMemoryContext>(width, height);
    }
    if (!*m_canvas) throw std::bad_alloc();
    const CSavedContext saved(*m_canvas);
    const CFastPatterns fast(*m_canvas);
    FillSolid(*m_canvas, {0, 0, width, height}, RGB(255, 255, 255));
    if (!m_picture.Paint(*m_canvas, part)) throw ComError(E_FAIL);
    return m_canvas->Pixels().first(static_cast<size_t>(width) * height);
}
