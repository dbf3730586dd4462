#include "platform/drawing/hatch.h"

#include <map>
#include <memory>
#include <mutex>
#include <tuple>

#include "platform/dpi.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/pattern.h"

namespace {

constexpr CPattern::Rows Hatches[] = {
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

// Controls of several threads use the same ones.
const CPattern& PatternOf(long hatch) {
    static std::mutex lock;
    static std::map<std::pair<long, int>, CPattern> patterns;
    const std::lock_guard locked(lock);
    const int scale = DPILineWidth();
    return patterns.try_emplace({hatch, scale}, Hatches[hatch - ovPatternDot], scale).first->second;
}

constexpr long KeyOf(long pattern) { return pattern & 0x1F; }

// With both colours in it: not all that play a metafile give them to a brush without.
CGdiBrush MakeBrush(long hatch, COLORREF colour, COLORREF ground) {
    const int size = 8 * DPILineWidth();
    const RECT all = {0, 0, size, size};
    CMemoryContext tile(size, size);
    FillSolid(tile, all, ground);
    PatternOf(hatch).Fill(tile, all, colour);
    return CGdiBrush(CreatePatternBrush(tile.DetachBitmap()));
}

// The same one each time: a metafile then holds it once, and not for each bar and day off.
std::shared_ptr<const CGdiBrush> BrushOf(long hatch, COLORREF colour, COLORREF ground) {
    constexpr size_t MostKept = 32;
    static std::mutex lock;
    static std::map<std::tuple<long, int, COLORREF, COLORREF>, std::shared_ptr<const CGdiBrush>> brushes;
    const std::lock_guard locked(lock);
    if (brushes.size() > MostKept) brushes.clear();
    auto& brush = brushes[{hatch, DPILineWidth(), colour, ground}];
    if (!brush) brush = std::make_shared<CGdiBrush>(MakeBrush(hatch, colour, ground));
    return brush;
}

}  // namespace

bool IsHatch(long pattern) { return KeyOf(pattern) >= ovPatternSolid && KeyOf(pattern) <= ovPatternYard; }

void FillHatch(HDC dc, const RECT& rect, long pattern, COLORREF colour) {
    if (!IsHatch(pattern) || IsRectEmpty(&rect)) return;
    if (KeyOf(pattern) == ovPatternSolid) return FillSolid(dc, rect, colour);
    if (IsReadable(dc)) return PatternOf(KeyOf(pattern)).Fill(dc, rect, colour);
    // What the hatch covers is first made white, then given the colour. A printer that can't combine colours shows the
    // last alone: the hatch on white.
    constexpr DWORD Or = 0x00FA0089, And = 0x00A000C9;
    const auto combine = [&](DWORD operation, COLORREF covered, COLORREF uncovered) {
        const auto brush = BrushOf(KeyOf(pattern), covered, uncovered);
        const CSelectObject selected(dc, *brush);
        PatBlt(dc, rect.left, rect.top, Width(rect), Height(rect), operation);
    };
    combine(Or, RGB(255, 255, 255), RGB(0, 0, 0));
    combine(And, colour, RGB(255, 255, 255));
}

void DrawFrame(HDC dc, RECT rect, COLORREF colour) {
    const CGdiBrush brush(CreateSolidBrush(colour));
    for (int i = 0; i < DPILineWidth() && !IsRectEmpty(&rect); i++) {
        FrameRect(dc, &rect, brush);
        InflateRect(&rect, -1, -1);
    }
}
