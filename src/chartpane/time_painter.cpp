/*
 * Draws the layers of the chart that depend on dates, one method for each, and leaves their order
 * to the caller. Dates become pixels through the layout of a scale, whose x counts from the left
 * edge of the body, so body.left is added before drawing. Nothing is kept between calls; settings
 * are read anew each time. For today and for selected dates, a mark in the background colour means
 * no mark.
 */
#include "chartpane/time_painter.h"

#include <algorithm>
#include <cstdlib>
#include <map>
#include <tuple>

#include "chartpane/chart_settings.h"
#include "chartpane/days_off_of_items.h"
#include "chartpane/selected_dates.h"
#include "chartpane/time_axis.h"
#include "platform/drawing/blend.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/drawing_scopes.h"
#include "platform/drawing/hatch.h"
#include "platform/drawing/pattern_line.h"
#include "timescale/scale/nonworking_bands.h"
#include "timescale/scale/scale_painter.h"

namespace {

// Two columns of pixels whose dots stand in turns.
void DrawCheckedLine(HDC dc, int x, const RECT& rows, COLORREF colour, bool isFirstOdd = false) {
    for (const int column : {0, 1}) {
        // Moves the pattern by one pixel between the columns, so dots of one stand beside gaps of
        // the other; isFirstOdd swaps the two.
        const CBrushOrigin inTurns(dc, 0, column ^ static_cast<int>(isFirstOdd));
        DrawLineV(dc, x + column, rows.top, rows.bottom, colour, LinePattern::Dots);
    }
}

}  // namespace

void CTimePainter::PaintHeader(HDC dc, const RECT& header, const RECT& seen) {
    const CIntersectClipRect onlyHeader(dc, header);
    ::PaintHeader(dc, header, seen, m_scale);
}

void CTimePainter::PaintMagnifiedUnits(HDC dc, const RECT& body) { PaintInsideZoomGrounds(dc, body, m_scale); }

void CTimePainter::PaintNonworkingTime(HDC dc, const RECT& body, const CShownRows& rows, CDaysOffOfItems& ofItems) {
    const auto paint = [&](const std::vector<NonworkingBand>& bands, long top, long bottom) {
        for (const NonworkingBand& band : bands) {
            const RECT rect = {body.left + band.x, top, body.left + band.x + band.width, bottom};
            const auto& [pattern, colour] =
                band.isHours ? std::tie(m_settings.nonworkingHoursPattern, m_settings.nonworkingHoursColor)
                             : std::tie(m_settings.nonworkingDaysPattern, m_settings.nonworkingDaysColor);
            FillHatch(dc, rect, pattern, ColourValue(colour));
        }
    };
    // Rows with days off of their own interrupt those of all.
    const std::vector<NonworkingBand> ofAll = FindNonworkingBands(m_scale);
    std::map<std::wstring, std::vector<NonworkingBand>> own;  // many rows share the same formulas
    EXPR::CBudget budget;
    // Where the bands of all go on, which needs the rows to come from top to bottom. In a body
    // from 0 to 300 with one such row from 100 to 120, the common bands are drawn from 0 to 100
    // and from 120 to 300, its own in between.
    long from = body.top;
    rows.ForEach([&](const RowSpan& row, const RECT& area) {
        const auto daysOff = ofItems.Of(*row.item, budget);
        // The row is left to the next common stretch, so neighbours without days off of their own
        // are painted in one go.
        if (!daysOff) return;
        // The bands depend on the days off and the scale, not on the row, so they are found once
        // for each key.
        const auto [found, isNew] = own.try_emplace(daysOff->Key());
        if (isNew) found->second = FindNonworkingBands(m_scale, *daysOff);
        // A row scrolled partly out of its area must not paint over the rows locked beside it.
        const long top = std::max(row.top, area.top), bottom = std::min(row.Bottom(), area.bottom);
        if (top >= bottom) return;
        paint(ofAll, from, top);
        paint(found->second, top, bottom);
        from = bottom;
    });
    // The rest below the last such row, or the whole body when there was none.
    paint(ofAll, from, body.bottom);
}

void CTimePainter::PaintSelectedDates(HDC dc, const RECT& body, const CSelectedDates& selected,
                                      const ScaleLayout& scale) {
    const OLE_COLOR colour = m_settings.markSelectDateColor;
    if (selected.IsEmpty() || colour == m_settings.backColor) return;
    for (const auto& [level, spans] : selected.Levels()) {
        for (const auto& [start, end] : spans) {
            const CSelectedDates::Spans::value_type span(start, end);
            // A span whose ends are equal stands for the one unit of its level that holds the
            // date; as it is, it would have no width.
            const auto [first, last] = start == end ? selected.UnitOf(start, level) : span;
            const auto range = scale.RangeToX(first, last);
            if (!range) continue;
            const RECT rect = {body.left + range->left, body.top, body.left + range->right, body.bottom};
            // A colour with an identifier is drawn by the elements over the whole range; a plain
            // one only marks both edges.
            if (ColourIdentifier(colour)) {
                DrawColour(m_elements, colour, dc, rect);
            } else {
                // The left line lies across the edge, one pixel on each side; the right one takes
                // the last two pixels inside.
                DrawCheckedLine(dc, rect.left - 1, rect, ColourValue(colour));
                DrawCheckedLine(dc, rect.right - 2, rect, ColourValue(colour), true);
            }
        }
    }
}

RECT CTimePainter::RoomOfLines(RECT body, const CShownRows& rows) const {
    // Rows locked at the bottom reach the end of the body, so the lines have to run through to
    // them.
    const bool areLockedBelow = !rows.Of(RowBand::Bottom).Rows().empty();
    if (m_settings.drawGridLines == ovRowLines && !areLockedBelow) {
        body.bottom = std::min(body.bottom, rows.Of(RowBand::Scrolled).Bottom());
    }
    return body;
}

void CTimePainter::PaintUnitLines(HDC dc, const RECT& body, const CShownRows& rows) {
    if (m_settings.HasVLines()) PaintLevelGridLines(dc, RoomOfLines(body, rows), m_scale);
}

// The day begins with a double line of dots and, where it is wide enough, ends with one.
void CTimePainter::PaintToday(HDC dc, const RECT& body, const CShownRows& rows) {
    if (m_settings.markTodayColor == m_settings.backColor) return;
    constexpr int Narrow = 4;
    const RECT room = RoomOfLines(body, rows);
    const COLORREF colour = ColourValue(m_settings.markTodayColor);
    const DATE today = m_time.Today();
    const ScaleLayout& layout = m_scale.Layout();
    const DatePlace start = layout.DateToX(today), end = layout.DateToX(today + 1);
    if (start.side == DateSide::Inside) DrawCheckedLine(dc, body.left + start.x - 1, room, colour);
    // A day of four pixels or fewer gets its first line only, as two double lines would run
    // together.
    if (end.side == DateSide::Inside && std::abs(end.x - start.x) > Narrow) {
        DrawCheckedLine(dc, body.left + end.x - 2, room, colour, true);
    }
}

void CTimePainter::PaintNow(HDC dc, const RECT& body) {
    const CNowMark& now = m_time.now;
    if (!now.IsShown()) return;
    const ScaleLayout& layout = m_scale.Layout();
    const DatePlace start = layout.DateToX(now.GetStart()), end = layout.DateToX(now.GetEnd());
    if (start.side != DateSide::Inside) return;

    // At least one pixel, so the mark stays visible when its time is shorter than a pixel or ends
    // outside the view.
    int x = start.x, width = end.side == DateSide::Inside ? std::max(end.x - start.x, 1) : 1;
    if (now.width > 0) {
        // Centres a fixed width on the span: one of 6 on 2 pixels at 100 begins at 98, one of 2 on
        // 6 pixels begins at 102.
        x -= (now.width - width) / 2;
        width = now.width;
    }
    const RECT mark = {body.left + x, body.top, body.left + x + width, body.bottom};
    DrawThrough(dc, mark, AlphaOf(now.transparency),
                [&](HDC layer) { DrawColour(m_elements, now.GetColor(), layer, mark); });
}
