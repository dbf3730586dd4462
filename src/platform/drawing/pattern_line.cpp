/*
 * Draws lines as rectangles one pixel thick and picks their pattern from grid line flags.
 * DrawPatternLine chooses the way: solid lines are plain fills, contexts that can't be read get a
 * styled pen, and the others a CPattern made once for each direction. The tables here are indexed
 * by LinePattern, so their order must follow that enum.
 */
#include "platform/drawing/pattern_line.h"

#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/pattern.h"

namespace {

// Eight pixels of each pattern, the leftmost in the highest bit; 0 is a pixel in the line's colour.
constexpr BYTE Gaps[] = {0x00, 0x55, 0x77, 0x07};

// A pattern is repeated along a line and the same across it.
CPattern MakePattern(LinePattern line, bool isHorizontal) {
    const BYTE gaps = Gaps[static_cast<int>(line)];
    CPattern::Rows rows;
    // Across a horizontal line the rows are equal. For a vertical one, bit i decides the whole of
    // row i: with 0x07, rows 0 to 4 are coloured and 5 to 7 are gaps.
    for (int i = 0; i < 8; i++) rows[i] = isHorizontal ? gaps : gaps << i & 0x80 ? 0xFF : 0;
    return CPattern(rows);
}

template <bool IsHorizontal>
const CPattern& PatternOf(LinePattern line) {
    // Made at the first call for this direction and then kept, so the brushes aren't created anew
    // for each line.
    static const CPattern patterns[] = {
        MakePattern(LinePattern::Solid, IsHorizontal), MakePattern(LinePattern::Dots, IsHorizontal),
        MakePattern(LinePattern::SparseDots, IsHorizontal), MakePattern(LinePattern::Dashes, IsHorizontal)};
    return patterns[static_cast<int>(line)];
}

// For what can't combine a pattern with the ground.
void DrawWithPen(HDC dc, const RECT& rect, COLORREF colour, LinePattern pattern) {
    // Pixels drawn, then pixels left out, to match Gaps: 0x77 is one and three, 0x07 five and
    // three. Solid needs an entry just to keep the index right.
    constexpr DWORD Lengths[][2] = {{1, 1}, {1, 1}, {1, 3}, {5, 3}};
    const LOGBRUSH brush = {BS_SOLID, colour, 0};
    // Flat ends matter: other caps would lengthen each dash into its gap.
    const CGdiPen pen(
        ExtCreatePen(PS_GEOMETRIC | PS_USERSTYLE | PS_ENDCAP_FLAT, 1, &brush, 2, Lengths[static_cast<int>(pattern)]));
    const CSelectObject selected(dc, pen);
    MoveToEx(dc, rect.left, rect.top, nullptr);
    // A vertical line one pixel long also counts as horizontal here, and covers the same pixel.
    const bool isHorizontal = Height(rect) == 1;
    LineTo(dc, isHorizontal ? rect.right : rect.left, isHorizontal ? rect.top : rect.bottom);
}

void DrawPatternLine(HDC dc, const RECT& rect, COLORREF colour, LinePattern pattern, bool isHorizontal) {
    if (IsRectEmpty(&rect)) return;
    if (pattern == LinePattern::Solid) {
        FillSolid(dc, rect, colour);
    } else if (!IsReadable(dc)) {
        DrawWithPen(dc, rect, colour, pattern);
    } else {
        const CPattern& repeated = isHorizontal ? PatternOf<true>(pattern) : PatternOf<false>(pattern);
        repeated.Fill(dc, rect, colour);
    }
}

// The first flag that is set wins, in the order solid, sparse, dashes. Dots are what remains, also
// when none of the three is set.
LinePattern PatternOf(long style, long solid, long sparse, long dashes) {
    if (style & solid) return LinePattern::Solid;
    if (style & sparse) return LinePattern::SparseDots;
    return style & dashes ? LinePattern::Dashes : LinePattern::Dots;
}

}  // namespace

LinePattern PatternOfHLines(GridLinesStyleEnum style) {
    return PatternOf(style, ovGridLinesHSolid, ovGridLinesHDot4, ovGridLinesHDash);
}

LinePattern PatternOfVLines(GridLinesStyleEnum style) {
    return PatternOf(style, ovGridLinesVSolid, ovGridLinesVDot4, ovGridLinesVDash);
}

void DrawLineH(HDC dc, int left, int right, int y, COLORREF colour, LinePattern pattern) {
    // From left 10 to right 20 at y = 5 the rectangle is {10, 5, 20, 6}, so pixel 19 is the last.
    DrawPatternLine(dc, {left, y, right, y + 1}, colour, pattern, true);
}

void DrawLineV(HDC dc, int x, int top, int bottom, COLORREF colour, LinePattern pattern) {
    DrawPatternLine(dc, {x, top, x + 1, bottom}, colour, pattern, false);
}
