#include "platform/drawing/hatch.h"

#include <array>
#include <map>
#include <mutex>
#include <vector>

#include "platform/dpi.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/icon_stamp.h"
#include "platform/drawing/pattern_line.h"

namespace {

using Rows = std::array<BYTE, 8>;

// The rows from the top, the leftmost pixel in the highest bit; 0 is a pixel in the hatch's colour.
constexpr Rows Hatches[] = {
    {0x77, 0xDD, 0x77, 0xDD, 0x77, 0xDD, 0x77, 0xDD},  // ovPatternDot
    {0x55, 0xAA, 0x55, 0xAA, 0x55, 0xAA, 0x55, 0xAA},  // ovPatternShadow
    {0x88, 0x22, 0x88, 0x22, 0x88, 0x22, 0x88, 0x22},  // ovPatternNDot
    {0x77, 0xBB, 0xDD, 0xEE, 0x77, 0xBB, 0xDD, 0xEE},  // ovPatternFDiagonal
    {0xEE, 0xDD, 0xBB, 0x77, 0xEE, 0xDD, 0xBB, 0x77},  // ovPatternBDiagonal
    {0x77, 0xAA, 0xDD, 0xAA, 0x77, 0xAA, 0xDD, 0xAA},  // ovPatternDiagCross
    {0x77, 0x77, 0x77, 0x77, 0x77, 0x77, 0x77, 0x77},  // ovPatternVertical
    {0x00, 0xFF, 0xFF, 0xFF, 0x00, 0xFF, 0xFF, 0xFF},  // ovPatternHorizontal
    {0x00, 0x77, 0x77, 0x77, 0x00, 0x77, 0x77, 0x77},  // ovPatternCross
    {0x00, 0xEF, 0xEF, 0xEF, 0x00, 0xFE, 0xFE, 0xFE},  // ovPatternBrick
    {0x7E, 0xBD, 0xDB, 0xE7, 0xE7, 0xDB, 0xBD, 0x7E},  // ovPatternYard
};

// On sharp screens each pixel of a hatch is a square of several.
CGdiBrush MakeBrush(const Rows& rows, int scale) {
    const int size = 8 * scale, stride = (size + 15) / 16 * 2;
    std::vector<BYTE> bits(static_cast<size_t>(stride) * size);
    for (int y = 0; y < size; y++) {
        for (int x = 0; x < size; x++) {
            if (rows[y / scale] << x / scale & 0x80) bits[y * stride + x / 8] |= 0x80 >> x % 8;
        }
    }
    return CGdiBrush(CreatePatternBrush(CGdiBitmap(CreateBitmap(size, size, 1, 1, bits.data()))));
}

// Controls of several threads use the same ones.
HBRUSH BrushOf(long hatch) {
    static std::mutex lock;
    static std::map<std::pair<long, int>, CGdiBrush> brushes;
    const std::lock_guard locked(lock);
    CGdiBrush& brush = brushes[{hatch, DPILineWidth()}];
    if (!brush) brush = MakeBrush(Hatches[hatch - ovPatternDot], DPILineWidth());
    return brush;
}

constexpr long KeyOf(long pattern) { return pattern & 0x1F; }

}  // namespace

bool IsHatch(long pattern) { return KeyOf(pattern) >= ovPatternSolid && KeyOf(pattern) <= ovPatternYard; }

void FillHatch(HDC dc, const RECT& rect, long pattern, COLORREF colour) {
    if (!IsHatch(pattern) || IsRectEmpty(&rect)) return;
    if (KeyOf(pattern) == ovPatternSolid) return FillSolid(dc, rect, colour);
    const HBRUSH brush = BrushOf(KeyOf(pattern));
    if (CIconStamp::IsFor(dc)) return FillPattern(dc, rect, colour, brush);
    // Printers and metafiles don't combine colours with what is there: white shows between the lines.
    const CSavedContext saved(dc);
    SetTextColor(dc, colour);
    SetBkColor(dc, RGB(255, 255, 255));
    FillRect(dc, &rect, brush);
}

void DrawFrame(HDC dc, RECT rect, COLORREF colour) {
    const CGdiBrush brush(CreateSolidBrush(colour));
    for (int i = 0; i < DPILineWidth() && !IsRectEmpty(&rect); i++) {
        FrameRect(dc, &rect, brush);
        InflateRect(&rect, -1, -1);
    }
}
