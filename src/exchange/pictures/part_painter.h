// Paints parts of the view on white and gives their pixels.
#pragma once

#include <windows.h>

#include <memory>
#include <span>
#include <vector>

#include "platform/drawing/gdi.h"

class IViewPicture;

// Three bytes for each pixel, without gaps between the rows.
enum class ByteOrder { RedFirst, BlueFirst };
std::vector<BYTE> PixelBytes(std::span<const DWORD> pixels, ByteOrder order);

class CPartPainter {
public:
    explicit CPartPainter(IViewPicture& picture) : m_picture(picture) {}

    // For pictures of any height: so many rows of this width are few enough to be painted together.
    static LONG RowsAtOnce(LONG width);

    // 0xRRGGBB each, row by row from the top, until the next part is painted. Throws when it can't be.
    std::span<const DWORD> Paint(const RECT& part);

private:
    IViewPicture& m_picture;
    std::unique_ptr<CMemoryContext> m_canvas;  // kept, since new memory costs as much time as the painting
};
