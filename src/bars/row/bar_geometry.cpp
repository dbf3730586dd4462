/*
 * Turns the dates of bars into pixels of a row and back, and finds the bars under a point or a
 * rectangle. SpanOf is the base of it: it takes the dates as the chart shows them and sends both
 * ends through XOf. RectOf and the searches take the item's row and apply the bar's offset
 * themselves; the other methods use the row as it is given.
 */
#include "bars/row/bar_geometry.h"

#include <algorithm>

#include "bars/chart_bars.h"
#include "platform/drawing/gdi.h"

double CBarGeometry::DaysPerPixel() const {
    if (!m_scale.HasUnits()) return 0;
    const std::vector<ScaleUnit>& units = m_scale.Base()->units;
    const int pixels = units.back().x - units.front().x;
    return pixels > 0 ? VisibleDates().Length() / pixels : 0;
}

// The scale has no place for dates beyond it, so they get one that is out of sight: for a row from
// 100 to 600 that is 68 or 632. Such an end says nothing about how far away the date is.
long CBarGeometry::XOf(DATE date, const RECT& row) const {
    constexpr int Beside = 32;
    const DatePlace place = m_scale.DateToX(date);
    switch (place.side) {
        case DateSide::Before:
            return row.left - Beside;
        case DateSide::After:
            return row.right + Beside;
        default:
            return row.left + place.x;
    }
}

RECT CBarGeometry::SpanOf(const BarDates& dates, const CChartBars& chart, const RECT& row) const {
    const BarDates shown = chart.GetShownDates(dates);
    RECT span = {XOf(shown.start, row), row.top, XOf(shown.end, row), row.bottom};
    // The span never runs backwards. A short bar whose ends fall on one pixel is widened to one,
    // but a bar without length keeps width 0 unless the chart shows empty bars.
    span.right = std::max(span.left, span.right);
    const bool isSeen = shown.start != shown.end || chart.GetShowEmptyBars();
    if (span.left == span.right && isSeen) span.right++;
    return span;
}

RECT CBarGeometry::RectOf(const CItemBar& bar, const RECT& row) const {
    const RECT span = SpanOf(bar, OwnRow(bar, row));
    const CViewBar* type = TypeOf(bar);
    // An empty rectangle intersects nothing, so BarsIn drops a bar that has no bounds.
    return type ? BoundsOf(type->look, span).value_or(RECT{}) : span;
}

std::optional<std::pair<int, int>> CBarGeometry::EndsOf(const CItemBar& bar, const RECT& row) const {
    if (!m_scale.HasUnits()) return std::nullopt;
    const RECT span = SpanOf(bar, row);
    const std::vector<ScaleUnit>& units = m_scale.Base()->units;
    const double days = units[1].start - units[0].start;
    if (days <= 0) return std::nullopt;
    // Beside the scale every unit is as wide as the first one.
    const auto xOf = [&](DATE date) {
        // Keeps the result within what an int can hold before it is cast.
        constexpr double Furthest = 1e6;
        const double x = (date - units[0].start) / days * (units[1].x - units[0].x) + units[0].x;
        return row.left + static_cast<int>(std::clamp(x, -Furthest, Furthest));
    };
    const BarDates shown = bar.GetChart().GetShownDates(bar.GetDates());
    return std::pair(span.left > row.left ? static_cast<int>(span.left) : xOf(shown.start),
                     span.right < row.right ? static_cast<int>(span.right) : xOf(shown.end));
}

bool CBarGeometry::IsWithinScale(const BarDates& shown) const {
    return m_scale.DateToX(shown.start).side == DateSide::Inside && m_scale.DateToX(shown.end).side == DateSide::Inside;
}

long CBarGeometry::XOfShare(const CItemBar& bar, double share, const RECT& row) const {
    const BarDates shown = bar.GetChart().GetShownDates(bar.GetDates());
    if (!IsWithinScale(shown)) return XOf(shown.start + shown.Length() * share, row);
    const RECT span = SpanOf(bar, row);
    return span.left + static_cast<long>(Width(span) * share);
}

double CBarGeometry::ShareAt(const CItemBar& bar, long x, const RECT& row) const {
    const BarDates shown = bar.GetChart().GetShownDates(bar.GetDates());
    const RECT span = SpanOf(bar, row);
    double share = static_cast<double>(x - span.left) / std::max(Width(span), 1);
    if (!IsWithinScale(shown)) {
        // The place is kept within the row, as only there the scale can tell a date.
        const long seen = std::clamp<long>(x - row.left, 0, std::max(Width(row) - 1, 0));
        share = (m_scale.XToExactDate(seen) - shown.start) / shown.Length();
    }
    return std::clamp(share, 0.0, 1.0);
}

RECT OwnRow(const CItemBar& bar, RECT row) {
    OffsetRect(&row, 0, bar.GetOffset());
    return row;
}

std::vector<CItemBar*> BarsAsDrawn(CItemBars& bars, const BarDates& visible) {
    std::vector<CItemBar*> drawn = bars.AllAt(visible);
    std::erase_if(drawn, [](const CItemBar* bar) { return !bar->IsVisible(); });
    // Order within both groups is kept: alphas of 255, 128 and 255 are drawn as first, third,
    // second.
    std::stable_partition(drawn.begin(), drawn.end(), [](const CItemBar* bar) { return bar->GetAlpha() == 255; });
    return drawn;
}

std::vector<CItemBar*> CBarGeometry::BarsAt(CItemBars& bars, POINT point, const RECT& row) const {
    // One pixel in size, because an empty rectangle would intersect nothing.
    const RECT spot = {point.x, point.y, point.x + 1, point.y + 1};
    std::vector<CItemBar*> found = BarsIn(bars, spot, row);
    std::reverse(found.begin(), found.end());
    return found;
}

std::vector<CItemBar*> CBarGeometry::BarsIn(CItemBars& bars, const RECT& rect, const RECT& row) const {
    RECT common;
    if (!IntersectRect(&common, &rect, &row)) return {};
    std::vector<CItemBar*> found = BarsAsDrawn(bars, VisibleDates());
    std::erase_if(found, [&](const CItemBar* bar) {
        const RECT place = RectOf(*bar, row);
        return !bar->IsSelectable() || !IntersectRect(&common, &rect, &place);
    });
    return found;
}
