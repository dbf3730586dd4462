#include "platform/drawing/pattern_line.h"

#include <utility>

#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"

namespace {

// Eight pixels of each pattern, the leftmost in the highest bit; 0 is a pixel in the line's colour.
constexpr BYTE Gaps[] = {0x00, 0x55, 0x77, 0x07};

// The brushes repeat a pattern along a line and are the same across it.
struct PatternBrushes {
    PatternBrushes() {
        for (int pattern = 0; pattern < 4; pattern++) {
            WORD along[8], across[8];
            for (int i = 0; i < 8; i++) {
                along[i] = Gaps[pattern];
                across[i] = Gaps[pattern] >> (7 - i) & 1 ? 0xFF : 0;
            }
            horizontal[pattern].Reset(CreatePatternBrush(CGdiBitmap(CreateBitmap(8, 8, 1, 1, along))));
            vertical[pattern].Reset(CreatePatternBrush(CGdiBitmap(CreateBitmap(8, 8, 1, 1, across))));
        }
    }
    CGdiBrush horizontal[4];
    CGdiBrush vertical[4];
};

// Printers and metafiles don't combine colours with what is there: they get a pen.
void DrawWithPen(HDC dc, const RECT& rect, COLORREF colour, LinePattern pattern) {
    constexpr DWORD Lengths[][2] = {{1, 1}, {1, 1}, {1, 3}, {5, 3}};
    const LOGBRUSH brush = {BS_SOLID, colour, 0};
    const CGdiPen pen(
        ExtCreatePen(PS_GEOMETRIC | PS_USERSTYLE | PS_ENDCAP_FLAT, 1, &brush, 2, Lengths[static_cast<int>(pattern)]));
    const CSelectObject selected(dc, pen);
    MoveToEx(dc, rect.left, rect.top, nullptr);
    const bool isHorizontal = Height(rect) == 1;
    LineTo(dc, isHorizontal ? rect.right : rect.left, isHorizontal ? rect.top : rect.bottom);
}

void DrawPatternLine(HDC dc, const RECT& rect, COLORREF colour, LinePattern pattern, bool isHorizontal) {
    if (IsRectEmpty(&rect)) return;
    if (pattern == LinePattern::Solid) {
        FillSolid(dc, rect, colour);
    } else if (GetObjectType(dc) == OBJ_ENHMETADC || GetDeviceCaps(dc, TECHNOLOGY) != DT_RASDISPLAY) {
        DrawWithPen(dc, rect, colour, pattern);
    } else {
        static const PatternBrushes brushes;
        const auto& ofDirection = isHorizontal ? brushes.horizontal : brushes.vertical;
        FillPattern(dc, rect, colour, ofDirection[static_cast<int>(pattern)]);
    }
}

LinePattern PatternOf(long style, long solid, long sparse, long dashes) {
    if (style & solid) return LinePattern::Solid;
    if (style & sparse) return LinePattern::SparseDots;
    return style & dashes ? LinePattern::Dashes : LinePattern::Dots;
}

}  // namespace

// What the pattern covers is first made black, then given the colour.
void FillPattern(HDC dc, const RECT& rect, COLORREF colour, HBRUSH brush) {
    constexpr DWORD And = 0x00A000C9;
    constexpr DWORD Or = 0x00FA0089;
    const COLORREF textBefore = GetTextColor(dc);
    const COLORREF backBefore = GetBkColor(dc);
    POINT origin = {}, originBefore;
    LPtoDP(dc, &origin, 1);
    GetBrushOrgEx(dc, &originBefore);
    SetBrushOrgEx(dc, origin.x + originBefore.x, origin.y + originBefore.y, nullptr);
    const CSelectObject selected(dc, brush);
    const auto combine = [&](DWORD operation, COLORREF covered, COLORREF uncovered) {
        SetTextColor(dc, covered);
        SetBkColor(dc, uncovered);
        PatBlt(dc, rect.left, rect.top, Width(rect), Height(rect), operation);
    };
    combine(And, RGB(0, 0, 0), RGB(255, 255, 255));
    combine(Or, colour, RGB(0, 0, 0));
    SetBrushOrgEx(dc, originBefore.x, originBefore.y, nullptr);
    SetTextColor(dc, textBefore);
    SetBkColor(dc, backBefore);
}

LinePattern PatternOfHLines(GridLinesStyleEnum style) {
    return PatternOf(style, ovGridLinesHSolid, ovGridLinesHDot4, ovGridLinesHDash);
}

LinePattern PatternOfVLines(GridLinesStyleEnum style) {
    return PatternOf(style, ovGridLinesVSolid, ovGridLinesVDot4, ovGridLinesVDash);
}

void DrawLineH(HDC dc, int left, int right, int y, COLORREF colour, LinePattern pattern) {
    DrawPatternLine(dc, {left, y, right, y + 1}, colour, pattern, true);
}

void DrawLineV(HDC dc, int x, int top, int bottom, COLORREF colour, LinePattern pattern) {
    DrawPatternLine(dc, {x, top, x + 1, bottom}, colour, pattern, false);
}
