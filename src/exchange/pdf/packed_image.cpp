/*
 * Paints a part band by band from top to bottom, each as high as the painter allows, and feeds
 * them all to one packer.
 */
#include "exchange/pdf/packed_image.h"

#include <algorithm>

#include "exchange/pdf/pixel_packer.h"
#include "exchange/pictures/part_painter.h"
#include "platform/com/error.h"

namespace PDF {

namespace {

// At three bytes each, 715,827,882 pixels are the most whose bytes a signed 32-bit number can
// count.
constexpr LONGLONG LargestImage = 0x7FFFFFFF / 3;  // in pixels: readers count the bytes

}  // namespace

std::vector<BYTE> PackImage(CPartPainter& painter, const RECT& part) {
    if (LONGLONG{Width(part)} * Height(part) > LargestImage) throw ComError(E_OUTOFMEMORY);
    CPixelPacker packer(Width(part));
    for (RECT band = part; band.top < part.bottom; band.top = band.bottom) {
        band.bottom = std::min(band.top + CPartPainter::RowsAtOnce(Width(part)), part.bottom);
        packer.Add(painter.Paint(band));
    }
    return packer.Finish();
}

}  // namespace PDF
