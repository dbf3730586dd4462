/*
 * Reads the head of a bitmap and works out how many bytes its colours and its pixels must take,
 * without touching the pixels. ReadBitmapHead picks the fields by the size of the head, passes
 * them through IsDepthFor and IsSaneSize, and multiplies only afterwards, so that RowSize works on
 * small positive numbers.
 */
#include "platform/drawing/file_check/bitmap_check.h"

#include <algorithm>
#include <cstdlib>
#include <iterator>

namespace {

constexpr DWORD OldHeadSize = 12, HeadSize = 40;

bool IsDepthFor(int depth, DWORD compression) {
    switch (compression) {
        case BI_RGB: {
            constexpr int depths[] = {1, 4, 8, 16, 24, 32};
            return std::find(std::begin(depths), std::end(depths), depth) != std::end(depths);
        }
        case BI_RLE8:
            return depth == 8;
        case BI_RLE4:
            return depth == 4;
        case BI_BITFIELDS:
            return depth == 16 || depth == 32;
        default:
            return false;
    }
}

// Rows are filled up to whole 32 bits: 10 pixels of 24 bits are 240 bits, so 8 units or 32 bytes.
size_t RowSize(long width, int depth) { return (static_cast<size_t>(width) * depth + 31) / 32 * 4; }

}  // namespace

// The sides are bounded before they are multiplied. 8192 by 8192 just passes; 32767 by 32767 fails
// by its product.
bool IsSaneSize(long long width, long long height) {
    constexpr long long LongestSide = 0x7FFF, MostPixels = 1 << 26;
    return width > 0 && height > 0 && width <= LongestSide && height <= LongestSide && width * height <= MostPixels;
}

std::optional<BitmapParts> ReadBitmapHead(const CFileBytes& bitmap) {
    const DWORD head = bitmap.Long(0);
    if ((head != OldHeadSize && head < HeadSize) || !bitmap.Has(0, head)) return {};
    const bool isOld = head == OldHeadSize;
    // Old heads hold unsigned words. In newer ones a negative height means that the top row comes
    // first.
    const long long height = isOld ? bitmap.Word(6) : static_cast<LONG>(bitmap.Long(8));

    BitmapParts parts;
    parts.width = isOld ? bitmap.Word(4) : static_cast<LONG>(bitmap.Long(4));
    parts.depth = bitmap.Word(isOld ? 10 : 14);
    const DWORD compression = isOld ? BI_RGB : bitmap.Long(16);
    const DWORD colours = isOld ? 0 : bitmap.Long(32);
    const WORD planes = bitmap.Word(isOld ? 8 : 12);
    if (planes != 1 || !IsDepthFor(parts.depth, compression) || !IsSaneSize(parts.width, std::abs(height))) return {};
    parts.height = static_cast<long>(std::abs(height));

    // No number of colours means a full table up to 8 bits: 16 entries for depth 4, so headSize is
    // 40 + 64 = 104.
    const DWORD most = parts.depth <= 8 ? 1u << parts.depth : 256;
    if (colours > most) return {};
    const DWORD used = colours ? colours : parts.depth <= 8 ? most : 0;
    // Three masks follow a head of 40 bytes; longer heads hold them inside.
    const size_t masks = compression == BI_BITFIELDS && head == HeadSize ? 3 * sizeof(DWORD) : 0;
    parts.headSize = head + masks + used * (isOld ? sizeof(RGBTRIPLE) : sizeof(RGBQUAD));

    const bool isPacked = compression == BI_RLE8 || compression == BI_RLE4;
    // The size of packed pixels cannot be computed from the sides, so the head must name it.
    if (isPacked && (height < 0 || !bitmap.Long(20))) return {};
    parts.pixelSize = isPacked ? bitmap.Long(20) : RowSize(parts.width, parts.depth) * parts.height;
    return parts;
}
