/*
 * Paints the strip in layers, straight into the given context. The caller puts the ground first,
 * then the plan, then the units, since each covers what came before. Within the plan, zones,
 * selected dates, bars, level lines and the band of shown dates take their places from one
 * PlanScale, so they line up. Settings, rows and time axis are read from the chart on each call.
 */
#include "chartpane/overview/overview_painter.h"

#include <algorithm>

#include "appearance/caption/html_caption.h"
#include "bars/row/row_painter.h"
#include "chartpane/bar_types_of_pane.h"
#include "chartpane/chart_settings.h"
#include "chartpane/overview/overview_settings.h"
#include "chartpane/row_bars.h"
#include "chartpane/time_axis.h"
#include "chartpane/time_painter.h"
#include "chartpane/window_pane.h"
#include "chartpane/zone_painter.h"
#include "model/item_walk.h"
#include "model/list_model.h"
#include "platform/dpi.h"
#include "platform/drawing/blend.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/hatch.h"
#include "platform/drawing/pattern_line.h"
#include "timescale/calendar/calendar.h"
#include "timescale/scale/time_scale.h"

void COverviewPainter::PaintGround(const RECT& rect) {
    const OLE_COLOR colour = m_chart.settings.overview.backColor;
    DrawGround(m_chart.Host().Look().Elements(), colour, m_chart.settings.backColor, m_dc, rect);
}

// What lets the bars show through lies over them.
void COverviewPainter::PaintPlan(const PlanScale& plan, bool withLines) {
    if (plan.IsEmpty()) return;
    // The band and the last row may reach beyond the bars; the clip cuts them off.
    const CIntersectClipRect onlyBars(m_dc, plan.bars);
    const OverviewSettings& settings = m_chart.settings.overview;
    ILook& look = m_chart.Host().Look();
    CTimeAxis& time = m_chart.time;
    if (settings.showsMarkedZones) {
        CZonePainter(m_chart.markedZones, plan.layout, look, m_chart.settings.backColor).PaintColours(m_dc, plan.bars);
    }
    if (settings.showsSelectedDates) {
        CTimePainter(time, time.scale, m_chart.settings, look.Elements())
            .PaintSelectedDates(m_dc, plan.bars, m_chart.selectedDates, plan.layout);
    }
    const auto shown = plan.layout.RangeToX(time.scale.GetFirstVisibleDate(), time.GetLastVisibleDate());
    // A band that runs out on both sides would tint everything and mark nothing, so it isn't
    // drawn: at a width of 300, one from -5 to 310 is left out, while one from 0 to 300 is still
    // painted.
    const bool isAllShown = shown && shown->left < 0 && shown->right > plan.layout.width;
    const auto paintShown = [&] {
        const RECT rect = {plan.bars.left + shown->left, plan.bars.top, plan.bars.left + shown->right,
                           plan.bars.bottom};
        PaintSelection(rect, settings.selTransparent);
    };
    // At a transparency of 0 the band would hide the bars, so it goes beneath them. Only one of
    // the two calls can paint.
    if (shown && !isAllShown && !settings.selTransparent) paintShown();
    PaintRows(plan);
    if (withLines) PaintLevelLines(plan);
    if (shown && !isAllShown && settings.selTransparent) paintShown();
}

void COverviewPainter::PaintSelection(const RECT& rect, long transparent) {
    const OLE_COLOR colour = m_chart.settings.overview.selBackColor;
    DrawThrough(m_dc, rect, AlphaOf(transparent), [&](HDC layer) {
        // A colour with an identifier is drawn by the look's elements. A plain one gets a hatch
        // and a frame, both in the layer, so the transparency applies to them together.
        if (ColourIdentifier(colour)) return DrawColour(m_chart.Host().Look().Elements(), colour, layer, rect);
        FillHatch(layer, rect, ovPatternShadow, ColourValue(colour));
        DrawFrame(layer, rect, ColourValue(colour));
    });
}

// From the first row in view on, as many as there is room for.
void COverviewPainter::PaintRows(const PlanScale& plan) {
    constexpr int RowHeight = 3;
    const CRowGeometry inView = m_chart.Host().Rows(RowBand::Scrolled);
    if (inView.Rows().empty()) return;
    // PaintPlan has turned away an empty plan, so the days can't be 0. A plan of 120 days over 600
    // pixels gets 5 pixels a day.
    const double pixelsPerDay = plan.layout.width / (plan.layout.LastDate() - plan.layout.FirstDate());
    const long height = DPIScaleY(RowHeight);
    RECT band = plan.bars;
    // Paints one row and moves the band down by its height, so the order of calls is the order of
    // rows. At 96 DPI the default strip of 24 has 20 pixels within its margins: seven rows, the
    // last of them cut off.
    const auto paintRow = [&](const CWindowListItem& item) {
        band.bottom = band.top + height;
        std::vector<CItemBar*> shown;
        // The bars are gathered from all the lists of the row first, so that a single call paints
        // them together.
        for (CItemBars* bars : BarsInRow(item, m_chart.settings.showCollapsedBars)) {
            for (CItemBar& bar : bars->All()) shown.push_back(&bar);
        }
        PaintOverviewBars(m_dc, std::move(shown), *m_chart.barTypes, m_chart.Host().Model().formats, band,
                          plan.layout.FirstDate(), pixelsPerDay);
        band.top = band.bottom;
    };
    for (const RowSpan& row : inView.Rows()) {
        if (band.top < plan.bars.bottom) paintRow(*row.item);
    }
    if (inView.Bottom() < inView.Area().bottom) return;  // what follows is hidden, and may be much
    const CWindowListItem* next = GetNextVisible(*inView.Rows().back().item);
    for (; next && band.top < plan.bars.bottom; next = GetNextVisible(*next)) {
        // Rows without height take no room here either.
        if (next->height) paintRow(*next);
    }
}

// Several units may end at the same pixel.
void COverviewPainter::PaintLevelLines(const PlanScale& plan) {
    const CViewTimeScaleLevels& scale = m_chart.time.scale;
    const auto level = scale.GetLevel(m_chart.settings.overview.levelLines);
    if (!level) return;
    const COLORREF colour = ColourValue(level->gridLineColor);
    const DATE first = plan.layout.FirstDate(), last = plan.layout.LastDate();
    // The start of the unit may lie before the plan; the loop then draws no line for it but steps
    // on from there.
    DATE date = FloorToUnit(first, level->step.unit, scale.calendar.weeks);
    while (date < last) {
        const long x = plan.bars.left + plan.layout.DateToX(date).x;
        if (date >= first) DrawLineV(m_dc, x - 1, plan.bars.top, plan.bars.bottom - 1, colour);
        // Skips the units that end at a pixel already drawn. With daily lines for 3650 days on 365
        // pixels, each pixel stands for ten days, and the loop goes on from the date of the next
        // pixel instead of drawing ten lines on one.
        const DATE behindLine = FloorToUnit(plan.DateAt(x + 1), level->step.unit, scale.calendar.weeks);
        // A count of 0 would never move on, so at least one unit is added.
        const DATE next = AddUnits(std::max(date, behindLine), level->step.unit, std::max(level->step.count, 1L));
        // Ends the loop if adding units no longer leads to a later date, which would otherwise
        // repeat for ever.
        if (next <= date) break;
        date = next;
    }
}

void COverviewPainter::PaintUnits(const UnitCells& units) {
    // Cells may start left of the area when there isn't room for all of them.
    const CIntersectClipRect onlyUnits(m_dc, units.area);
    const OverviewSettings& settings = m_chart.settings.overview;
    const CCalendar& calendar = m_chart.time.scale.calendar;
    const UnitEnum present = m_chart.time.scale.GetBaseStep().unit;
    const COLORREF lines = ColourValue(settings.selBackColor);
    SetTextColor(m_dc, ColourValue(m_chart.settings.foreColor));
    for (size_t i = 0; i < units.units.size(); i++) {
        const RECT cell = units.RectOf(i);
        const bool isPresent = units.units[i] == present;
        // Each cell gets its own ground, which hides the bars beneath while a unit is being
        // picked.
        PaintGround(cell);
        // As with the band, an opaque mark goes under the text and a transparent one over it;
        // otherwise it would hide the unit's name.
        if (isPresent && !settings.unitTransparent) PaintSelection(cell, 0);
        CaptionOf(m_chart.Host().Look(), calendar.GetUnitName(units.units[i]), DT_CENTER).Draw(m_dc, cell);
        if (isPresent && settings.unitTransparent) PaintSelection(cell, settings.unitTransparent);
        DrawLineV(m_dc, cell.left, cell.top, cell.bottom, lines, LinePattern::Dots);
        // The last column of the cell, right beside the first of its neighbour: cells of 42 from
        // 100 on have lines at 141 and 142.
        DrawLineV(m_dc, cell.right - 1, cell.top, cell.bottom, lines, LinePattern::Dots);
    }
}
