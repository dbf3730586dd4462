/*
 * Marks a span of time at the top of the chart body with dotted lines: the unit under the mouse
 * or, while a bar is pulled, that bar's dates with a label for each end. MoveTo stores the unit
 * and asks for a repaint, and Paint works out the band again from the current layout.
 */
#include "chartpane/date_ticker.h"

#include <algorithm>
#include <utility>

#include "chartpane/chart_areas.h"
#include "chartpane/chart_settings.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/pattern_line.h"
#include "timescale/labels/date_caption.h"

void CDateTicker::MoveTo(std::optional<POINT> mouse) {
    const RECT body = m_chart.Areas().body;
    const bool isInTime = mouse && m_chart.settings.drawDateTicker && mouse->x >= body.left && mouse->x < body.right;
    const auto unit = isInTime ? m_chart.time.scale.Layout().InsideUnitAt(mouse->x - body.left) : std::nullopt;
    const auto before = BandIn(body);
    m_unit = unit;
    // Moving within one unit leaves the band the same and costs no repaint. While a bar is pulled
    // the mouse does not decide the band, so nothing is asked for here either.
    if (BandIn(body) != before) m_chart.Host().RepaintChart();
}

std::optional<CDateTicker::Band> CDateTicker::BandIn(const RECT& body) const {
    // A pulled bar goes before the unit under the mouse. If its dates have no place in the layout
    // there is no band, even if a unit is stored.
    if (m_chart.pulled) {
        const auto range = m_chart.time.scale.Layout().RangeToX(m_chart.pulled->dates.start, m_chart.pulled->dates.end);
        return range ? std::optional(Band{body.left + range->left, body.left + range->right}) : std::nullopt;
    }
    return m_unit ? std::optional(Band{body.left + m_unit->left, body.left + m_unit->left + m_unit->width})
                  : std::nullopt;
}

void CDateTicker::Paint(HDC dc, const RECT& body) const {
    if (!m_chart.settings.drawDateTicker) return;
    const std::optional<Band> band = BandIn(body);
    if (!band) return;
    constexpr int Below = 2, Lines = 2;
    const CSavedContext saved(dc);
    const long left = std::max(band->left, body.left), right = std::min(band->right, body.right);
    for (long y = body.top + Below; y < body.top + Below + Lines; y++) {
        // The origin shifts by one pixel from line to line, so that the dots of the two lines are
        // staggered.
        SetBrushOrgEx(dc, (band->left + y) % 2, 0, nullptr);
        DrawLineH(dc, left, right, y, 0, LinePattern::Dots);
    }
    if (m_chart.pulled && !m_chart.settings.dateTickerLabel.empty()) PaintLabels(dc, body, *band);
}

// Start and end stand on either side, or side by side where the chart ends.
void CDateTicker::PaintLabels(HDC dc, RECT body, const Band& band) const {
    constexpr long Gap = 4, Frame = 2, Margin = 2;
    CDateCaption label(m_chart.time.scale.calendar, &m_chart.Host().Look().CaptionHost());
    label.SetText(m_chart.settings.dateTickerLabel);
    SetTextColor(dc, ColourValue(m_chart.settings.foreColor));
    const bool isOnLeft = band.left < (body.left + body.right) / 2;
    const long top = body.top + Margin - Gap;
    InflateRect(&body, -Margin, 0);
    // The label nearer to its edge of the chart goes first and takes its room; the other has to
    // fit into what is left.
    for (const bool isStart : {isOnLeft, !isOnLeft}) {
        const DATE date = isStart ? m_chart.pulled->dates.start : m_chart.pulled->dates.end;
        const SIZE size = label.Measure(dc, date);
        const long wanted = isStart ? band.left - size.cx - Gap : band.right + Gap;
        // The left edge is applied last, so a label wider than the body still shows its beginning.
        const long left = std::max(std::min(wanted, body.right - size.cx), body.left);
        const RECT text = {left, top, left + size.cx, top + size.cy};
        RECT frame = text;
        InflateRect(&frame, Frame, Frame);
        FillSolid(dc, frame, ColourValue(m_chart.settings.backColor));
        FrameRect(dc, &frame, static_cast<HBRUSH>(GetStockObject(BLACK_BRUSH)));
        label.Draw(dc, text, date);
        (isOnLeft ? body.left : body.right) += (isOnLeft ? 1 : -1) * (size.cx + 3 * Frame);
    }
}
