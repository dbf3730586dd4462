/*
 * Paints each visible slice of the histogram, clipped to its rectangle. Loads become heights in
 * pixels by way of the slice, one per unit, and a fill is the space between a list of tops and a
 * list of bottoms; plain loads, stacked shares and the critical part all go through the same Fill.
 * The pattern of the type decides between columns and a curve. Grid lines follow the fills of
 * their type, and the numbers come after all types of the slice.
 */
#include "chartpane/histogram/load_painter.h"

#include <algorithm>
#include <cmath>

#include "bars/types/bar_painter.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/draw_text.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/gdiplus/graphics.h"
#include "platform/drawing/hatch.h"

namespace {

// One of these bits is enough for a type to be painted as a curve instead of columns.
constexpr long Curves = ovBezierCurve | ovRoundCurve | ovRectangularCurve;
constexpr long Boxes = ovPatternBox | ovPatternGradientVBox | ovPatternGradient3Colors;

// The formula gets the load as its single variable, under the index -1.
EXPR::CComVariantExpression ValueFor(const EXPR::CGeneralExpression& formula, double load) {
    EXPR::CVariantVariables variables;
    variables.Set(-1, load);
    return formula.GetValue(&variables);
}

}  // namespace

void CLoadPainter::Paint() const {
    for (const LoadSlice& slice : PlaceLoads(m_loads, m_area)) {
        if (!RectVisible(m_dc, &slice.rect)) continue;
        const CIntersectClipRect onlySlice(m_dc, slice.rect);
        for (const TypeLoads& type : slice.group->types) PaintType(type, slice);
        // A second pass, so that the fill of a later type does not cover the numbers of an earlier
        // one.
        for (const TypeLoads& type : slice.group->types) PaintValues(type, slice);
    }
}

void CLoadPainter::PaintType(const TypeLoads& type, const LoadSlice& slice) const {
    Heights tops;
    for (const double load : type.loads) tops.push_back(slice.TopOf(load));
    // Without shares the fill stands on the bottom of the slice in each unit.
    const Heights bottoms(tops.size(), slice.rect.bottom);
    if (type.shares.empty()) {
        Fill(type, tops, bottoms, type.type->GetHistogramColour());
    } else {
        PaintShares(type, slice);
    }
    // What is too much is painted a second time in the critical colour, clipped to the part above
    // the limit. With 10 pixels per unit, the bottom at 200, a limit of 8 and a load of 10, the
    // column starts at 100 and the clip ends at 120, so the upper 20 pixels change colour.
    RECT tooMuch = slice.rect;
    tooMuch.bottom = slice.TopOf(type.GetCritical());
    const bool isTooMuch = std::ranges::any_of(type.loads, [&](double load) { return load > type.GetCritical(); });
    if (isTooMuch && tooMuch.top < tooMuch.bottom) {
        const CIntersectClipRect onlyThere(m_dc, tooMuch);
        Fill(type, tops, bottoms, type.type->histogram.criticalColour);
    }
    PaintGridLines(type, slice);
}

// Each share stands on the one before: loads of 2 and 3 at 10 pixels per unit, above a bottom at
// 200, fill 180 to 200 and then 150 to 180. The sums are kept as loads and rounded only when
// placed, so rounding does not add up, and neighbours share an edge without a gap. A share needs a
// load for each unit of its type.
void CLoadPainter::PaintShares(const TypeLoads& type, const LoadSlice& slice) const {
    std::vector<double> sum(type.loads.size());
    Heights bottoms(sum.size(), slice.rect.bottom);
    for (const auto& [key, share] : type.shares) {
        Heights tops;
        for (size_t unit = 0; unit < sum.size(); unit++) tops.push_back(slice.TopOf(sum[unit] += share.loads[unit]));
        Fill(type, tops, bottoms, share.colour);
        bottoms = std::move(tops);
    }
}

void CLoadPainter::Fill(const TypeLoads& type, const Heights& tops, const Heights& bottoms, OLE_COLOR colour) const {
    type.type->histogram.pattern& Curves ? FillCurve(type, tops, bottoms, colour)
                                         : FillColumns(type, tops, bottoms, colour);
}

// The end of a run is the unit after its last one, so the run must not be empty.
RECT CLoadPainter::RectOf(const UnitRange& run, long top, long bottom) const {
    return {m_area.left + m_loads.units[run.first].left, top, m_area.left + m_loads.units[run.last - 1].right, bottom};
}

void CLoadPainter::FillRect(const RECT& rect, const CViewBar& type, OLE_COLOR colour) const {
    IColourElements* elements = m_look.Elements();
    // An element for this colour replaces the whole fill, pattern included.
    if (elements && elements->HasElement(colour)) return elements->DrawByColour(colour, m_dc, rect);
    const long pattern = type.histogram.pattern;
    if (pattern & Boxes) {
        BarLook look = type.look;
        look.pattern = pattern;
        look.colour = colour;
        // Shares and what is too much are told apart by their one colour.
        const bool hasGradient = colour == type.GetHistogramColour() && (look.start.colour || look.end.colour);
        if (hasGradient) PaintGradients(m_dc, rect, look);
        // A hatch without a gradient gets no solid ground here.
        if (!hasGradient && !IsHatch(pattern)) FillSolid(m_dc, rect, ColourValue(colour));
    }
    FillHatch(m_dc, rect, pattern, ColourValue(colour));
}

void CLoadPainter::FillColumns(const TypeLoads& type, const Heights& tops, const Heights& bottoms,
                               OLE_COLOR colour) const {
    const HistogramLook& look = type.type->histogram;
    const COLORREF border = ColourValue(look.borderColour.value_or(colour));
    const auto isAlike = [&](size_t one, size_t other) {
        return tops[one] == tops[other] && bottoms[one] == bottoms[other];
    };
    // Units are joined by their pixels, not their loads, so that one border goes round the whole
    // block. Tops of 50, 50 and 30 on the same bottom make two columns, the first two units wide.
    for (const UnitRange& run : FindLoadRuns(tops.size(), isAlike)) {
        const RECT column = RectOf(run, tops[run.first], bottoms[run.first]);
        // A load of zero has its top on its bottom and ends here, without a border.
        if (IsRectEmpty(&column) || !RectVisible(m_dc, &column)) continue;
        FillRect(column, *type.type, colour);
        // Stacked shares have no border, nor has a colour with an identifier.
        if (!type.shares.empty() || ColourIdentifier(colour)) continue;
        // The border never exceeds the column: a size of 3 in a column 2 pixels wide becomes 2.
        // The bottom side gets none.
        const long width = std::min<long>(look.borderSize, Width(column)),
                   height = std::min<long>(width, Height(column));
        FillSolid(m_dc, {column.left, column.top, column.right, column.top + height}, border);
        FillSolid(m_dc, {column.left, column.top, column.left + width, column.bottom}, border);
        FillSolid(m_dc, {column.right - width, column.top, column.right, column.bottom}, border);
    }
}

void CLoadPainter::FillCurve(const TypeLoads& type, const Heights& tops, const Heights& bottoms,
                             OLE_COLOR colour) const {
    const HistogramLook& look = type.type->histogram;
    const std::vector<POINT> line = JoinLoads(m_loads.units, tops, m_area.left, look.pattern);
    if (line.empty()) return;
    // With none of these bits set there is only the line, without a fill.
    if (look.pattern & 0xFF) {
        std::vector<POINT> around = line;
        const std::vector<POINT> below = JoinLoads(m_loads.units, bottoms, m_area.left, look.pattern);
        // The outline runs along the tops from left to right and back along the bottoms, which
        // makes it a closed shape.
        around.insert(around.end(), below.rbegin(), below.rend());
        const CSavedContext saved(m_dc);
        // Between these calls the polygon is recorded, not drawn. RGN_AND then narrows the clip
        // that is already there, so the limits of the slice and of the critical part still hold.
        // The saved context ends before the line is drawn, which would otherwise lose its outer
        // half.
        BeginPath(m_dc);
        Polygon(m_dc, around.data(), static_cast<int>(around.size()));
        EndPath(m_dc);
        SelectClipPath(m_dc, RGN_AND);
        const auto [left, right] = std::ranges::minmax(around, {}, &POINT::x);
        const auto [top, bottom] = std::ranges::minmax(around, {}, &POINT::y);
        FillRect({left.x, top.y, right.x, bottom.y}, *type.type, colour);
    }
    if (!look.borderSize) return;
    const float width = static_cast<float>(std::min(look.borderSize, 100L));
    // The line of a share takes the colour of the share, so that stacked lines can be told apart.
    gdiplus::CGraphics(m_dc).DrawPolyline(
        gdiplus::CPen(ColourValue(type.shares.empty() ? look.borderColour.value_or(colour) : colour), width), line);
}

void CLoadPainter::PaintGridLines(const TypeLoads& type, const LoadSlice& slice) const {
    const OLE_COLOR colour = type.type->histogram.gridLinesColour;
    if (!colour) return;
    constexpr double Nearest = 4;  // pixels from one line to the next
    const long height = Height(slice.rect);
    // Turns the slice back into the load that reaches its top.
    const double scale = height / slice.pixelsPerUnit;
    // When units are too close, lines skip some: 100 pixels at 2 per unit hold a load of 50, and
    // 50 / 12 rounds down to a step of 4, which is a line every 8 pixels.
    const double step =
        slice.pixelsPerUnit >= Nearest ? 1 : std::max(std::floor(scale / std::max(height / 8, 1L)), 1.0);
    // The limit on the count allows hardly more lines than there are rows of pixels, however large
    // the scale is.
    for (int line = 0; line <= height && 1 + line * step < scale; line++) {
        // One pixel up, the line lies just above a column of that load.
        const long y = slice.TopOf(1 + line * step) - 1;
        FillSolid(m_dc, {slice.rect.left, y, slice.rect.right, y + 1}, ColourValue(colour));
    }
}

void CLoadPainter::PaintValues(const TypeLoads& type, const LoadSlice& slice) const {
    const HistogramLook& look = type.type->histogram;
    if (!look.showValues.HasExpression()) return;
    // Compares the loads themselves: two that round to the same pixel still get their own numbers.
    const auto isAlike = [&](size_t one, size_t other) { return type.loads[one] == type.loads[other]; };
    for (const UnitRange& run : FindLoadRuns(type.loads.size(), isAlike)) {
        const double load = type.loads[run.first];
        const RECT column = RectOf(run, slice.TopOf(load), slice.rect.bottom);
        if (!load || !RectVisible(m_dc, &slice.rect)) continue;
        const double value = type.Shown(load);
        // The formula answers the colour of the number, and 0 leaves the number out.
        const OLE_COLOR colour = ValueFor(look.showValues, value).AsLong();
        if (!colour) continue;
        const std::wstring text = look.formatValues.HasExpression()
                                      ? ValueFor(look.formatValues, value).AsText()
                                      : EXPR::CComVariantExpression(std::round(value * 100) / 100).AsText();
        RECT size = {};
        DrawTextExt(text, m_dc, size, DT_CALCRECT | DT_SINGLELINE | DT_NOPREFIX);
        const long height = Height(size), left = (column.left + column.right - Width(size)) / 2;
        // The number stands above its column if the slice has room there, else inside it: with a
        // text 12 high, a column from 105 and a slice from 100, it starts at 105.
        const long top = column.top - height >= slice.rect.top ? column.top - height : column.top;
        RECT place = {left, top, left + Width(size), top + height};
        const COLORREF before = SetTextColor(m_dc, ColourValue(colour));
        DrawTextExt(text, m_dc, place, DT_SINGLELINE | DT_NOPREFIX);
        SetTextColor(m_dc, before);
    }
}
