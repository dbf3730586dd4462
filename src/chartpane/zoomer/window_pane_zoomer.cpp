/*
 * Shows a small panel with its own time scale, set so that the date under the mouse stays under
 * it. ShowAt picks the row and the bar, sets up the scale and the panel's left edge, and Place
 * then sizes and shows the window; Follow widens the scale while something is pulled and gives
 * back the date at the mouse. The item and the bar are kept as handle and key and looked up anew
 * at each use, so nothing dangles when they go away meanwhile. Place and Paint must agree on the
 * heights of header, rows and caption, since one reserves the room that the other fills.
 */
#include "chartpane/zoomer/window_pane_zoomer.h"

#include <algorithm>

#include "appearance/caption/html_caption.h"
#include "bars/row/bar_captions.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_hits.h"
#include "chartpane/chart_settings.h"
#include "chartpane/gestures/chart_drag.h"
#include "chartpane/row_bars.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "chartpane/zoomer/zoom_on_fly.h"
#include "model/list_model.h"
#include "platform/deferred_deletion.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/hatch.h"
#include "platform/drawing/pattern_line.h"
#include "platform/window/map_rect.h"
#include "timescale/scale/scale_painter.h"

namespace {

// Together with the unit under the mouse the panel starts with 4 + 1 + 4 = 9 units.
constexpr long UnitsBefore = 4, UnitsAfter = 4;  // beside the one under the mouse
constexpr long LeastUnitWidth = 18, MostUnitWidth = 24;
constexpr long Levels = 2;
constexpr int Frame = 1;
constexpr int CaptionMargin = 2;

}  // namespace

bool ZoomOnFlySettings::AreKeysHeld(const HeldKeys& held) const {
    // The low three bits choose the keys. Ctrl alone drops the need for Shift, Shift alone that
    // for Ctrl, and any other value asks for both. A key held beyond those needed does no harm.
    const long keys = allowed & 7;
    const bool needsShift = keys != ovZoomOnFlyCtrl, needsCtrl = keys != ovZoomOnFlyShift;
    return (!needsShift || held.shift) && (!needsCtrl || held.ctrl);
}

CWindowPaneZoomer::CWindowPaneZoomer(CWindowPane& chart) : m_chart(chart) { m_scale.SetLevelCount(Levels); }

ILook& CWindowPaneZoomer::Look() { return m_chart.Host().Look(); }

void CWindowPaneZoomer::Hover(POINT point) {
    const ZoomOnFlySettings& settings = m_chart.settings.zoomOnFly;
    // While a drag runs, hovering neither moves nor closes the panel.
    if (m_chart.Drags().IsRunning()) return;
    // ShowAt comes last because it already places the panel; it may run only once the setting and
    // the keys allow it.
    if (!settings.ShowsInfo() || !settings.AreKeysHeld(m_chart.Host().Input().KeysOfMessage()) || !ShowAt(point))
        Close();
}

void CWindowPaneZoomer::HoverAtCursor() {
    if (!m_chart.settings.zoomOnFly.ShowsInfo() || !m_chart.GetWindow()) return;
    POINT point = m_chart.Host().Input().CursorOfMessage();
    ScreenToClient(m_chart.GetWindow(), &point);
    Hover(point);
}

void CWindowPaneZoomer::Close() { m_panel.reset(); }

std::optional<DATE> CWindowPaneZoomer::Follow(POINT point) {
    GrowTo(point);
    // GrowTo can close the panel through Place when the item is gone, so this is asked after it
    // and not before.
    if (!m_panel) return std::nullopt;
    InvalidateRect(m_panel->GetWindow(), nullptr, FALSE);  // painted when what is pulled has moved
    return DateAt(point);
}

// The date under the mouse stays there. Near the ends of a bar it is the end.
bool CWindowPaneZoomer::ShowAt(POINT point) {
    PROTECTDELETEDOBJECT protect;
    const CChartHits::Bar hit = CChartHits(m_chart).BarAt(point);
    if (!hit.row.item || (!hit.bar && m_chart.settings.zoomOnFly.IsForBarsOnly())) return false;
    // Written only after the test above, so that a failed call leaves what the panel shows
    // unchanged.
    m_item = hit.row.item->GetHandle();
    m_bar = hit.bar ? std::optional(hit.bar->GetKey()) : std::nullopt;
    m_rowTop = hit.row.rect.top;

    SetUpScale();
    const ScaleLayout& chart = m_chart.time.scale.Layout();
    DATE date = chart.XToExactDate(point.x - m_chart.Areas().body.left);
    const long unitWidth = PixelsOf(m_scale.settings.unitWidth);
    long aside = 0;
    // Within the outer quarters of a bar its start or end is meant, provided that the chart shows
    // that end. For a bar from day 10 to day 18 a quarter is 2 days: before day 12 the start is
    // taken, after day 16 the end.
    if (hit.bar) {
        constexpr int Quarters = 4;
        const BarDates bar = hit.bar->GetChart().GetShownDates(hit.bar->GetDates());
        const double quarter = bar.Length() / Quarters;
        if (date < bar.start + quarter && bar.start >= chart.FirstDate()) {
            date = bar.start;
            // Puts the start half a unit left of the mouse, and below the end half a unit right of
            // it, so the mouse stays on the bar's side of the edge. With units of 20 pixels that
            // is 10.
            aside = unitWidth / 2;
        } else if (date > bar.end - quarter && bar.end <= chart.LastDate()) {
            date = bar.end;
            aside = -unitWidth / 2;
        }
    }
    const UnitStep step = m_scale.GetBaseStep();
    // Has to precede DateToX, which counts from the first visible date. Going back four units from
    // the start of the date's own unit makes that unit the fifth of nine.
    m_scale.SetFirstVisibleDate(
        AddUnits(FloorToUnit(date, step.unit, m_scale.calendar.weeks), step.unit, -UnitsBefore));
    // With the mouse at 300, the date at 90 on the panel's scale and aside 10, the left edge is
    // 200 and the date stands at 290.
    m_left = point.x - m_scale.Layout().DateToX(date).x - aside;
    Place();
    return true;
}

// Takes calendar and settings from the chart each time, so changes there show the next time the
// panel opens. The chart's own scale isn't altered.
void CWindowPaneZoomer::SetUpScale() {
    CViewTimeScaleLevels& chart = m_chart.time.scale;
    m_scale.calendar = chart.calendar;
    m_scale.settings = chart.settings;
    // A chart with units of 10 gets 18 here, one with units of 40 gets 24.
    m_scale.settings.unitWidth = std::clamp(chart.settings.unitWidth, LeastUnitWidth, MostUnitWidth);
    m_scale.settings.unitWidthNonworking = 0;
    m_scale.SetUnitScale(m_chart.time.GetDragStep().unit);
    const long units = UnitsBefore + 1 + UnitsAfter;
    m_scale.SetSize(static_cast<int>(units * PixelsOf(m_scale.settings.unitWidth)), chart.GetLevelHeight());
}

// Past its edge, by whole units: they come in on that side.
void CWindowPaneZoomer::GrowTo(POINT point) {
    // At least 1, because it divides below.
    const long unit = std::max(PixelsOf(m_scale.settings.unitWidth), 1), width = m_scale.Layout().width;
    const long x = point.x - m_left;
    // The outermost pixels count as past the edge too. With units of 20 and a width of 180, x = 0
    // or -5 adds one unit before, -25 adds two, and 180 adds one after; from 1 to 179 nothing
    // changes.
    const long before = std::max((unit - x) / unit, 0L), after = std::max((x - width + unit) / unit, 0L);
    if (!before && !after) return;
    if (before) {
        m_scale.SetFirstVisibleDate(m_scale.StepUnits(m_scale.GetFirstVisibleDate(), -before));
        // The first date and the left edge go back by the same stretch, so the dates already shown
        // stay where they are on the screen.
        m_left -= before * unit;
    }
    m_scale.SetSize(static_cast<int>(width + (before + after) * unit), m_scale.GetLevelHeight());
    Place();
}

DATE CWindowPaneZoomer::DateAt(POINT point) {
    const ScaleLayout& scale = m_scale.Layout();
    // Keeps the point on the scale, whose last pixel is width - 1. The width must be at least 1,
    // or the bounds of the clamp would be reversed.
    return scale.XToDate(std::clamp<int>(point.x - m_left, 0, scale.width - 1));
}

CItemBar* CWindowPaneZoomer::FindBar() const {
    const CWindowListItem* item = m_chart.Host().Model().items.FindItem(m_item);
    return item && m_bar ? CChartBars::FindBar(*item, *m_bar) : nullptr;
}

// Selected ones are found however far away they are.
CWindowPaneZoomer::Neighbours CWindowPaneZoomer::NeighboursOf(const CWindowListItem& item) const {
    const ZoomOnFlySettings& settings = m_chart.settings.zoomOnFly;
    CWindowListItems& items = m_chart.Host().Model().items;
    CRowOrder& rows = items.Rows();
    const long row = rows.RowOf(item);
    // A negative row means that the item has no place among the rows, and so no neighbours either.
    if (!settings.HasNeighbours() || row < 0) return {};
    if (!settings.HasSelectedNeighbours()) {
        const auto nearest = [&](long step) {
            CWindowListItem* found = rows.At(row + step);
            // Steps over rows without height until one has some or the rows end.
            for (long next = row + 2 * step; found && !found->height; next += step) found = rows.At(next);
            return found;
        };
        return {nearest(-1), nearest(1)};
    }
    Neighbours found;
    for (CWindowListItem* selected : items.Selection().Items()) {
        const long place = rows.RowOf(*selected);
        // Skips selected items that aren't among the rows, and the item itself. For row 10 with 3,
        // 8 and 15 selected, 8 ends up above and 15 below.
        if (place < 0 || place == row) continue;
        CWindowListItem*& nearest = place < row ? found.above : found.below;
        if (!nearest || std::abs(place - row) < std::abs(rows.RowOf(*nearest) - row)) nearest = selected;
    }
    return found;
}

void CWindowPaneZoomer::Place() {
    const CWindowListItem* item = m_chart.Host().Model().items.FindItem(m_item);
    if (!item) return Close();
    const auto heightOf = [](const CWindowListItem* row) { return row ? row->height : 0; };
    const Neighbours neighbours = NeighboursOf(*item);
    // Header and upper neighbour go above the row's top, so that the item lies level with its own
    // row in the chart. With the row at 200, a neighbour of 20 and levels of 18, the top is 200 -
    // 20 - 36 = 144.
    const long top = m_rowTop - heightOf(neighbours.above) - Levels * m_scale.GetLevelHeight();
    const long bottom = m_rowTop + heightOf(item) + heightOf(neighbours.below) + MeasureCaption();
    RECT rect = {m_left, top, m_left + m_scale.Layout().width, bottom};
    // Room for the frame, which Paint takes off again before it lays out anything, so the inside
    // is exactly as wide as the scale.
    InflateRect(&rect, Frame, Frame);
    rect = OnScreen(m_chart.GetWindow(), rect);
    // The window is made at the first need and then moved and repainted until Close drops it.
    if (!m_panel) {
        static const CWindowClass kind({.name = L"Kimbaret.Trovel.Chart.Zoomer", .style = CS_HREDRAW | CS_VREDRAW});
        const track::WidgetLook look = {.kind = &kind};
        m_panel.emplace(
            m_chart.GetWindow(), [this](HDC dc, const RECT& client) { Paint(dc, client); }, look);
    }
    m_panel->ShowAt(rect);
    m_panel->Repaint();
}

// Has to use the same text, font and margins as Paint, or the caption would be cut off. A caption
// 30 high takes 34.
long CWindowPaneZoomer::MeasureCaption() {
    CItemBar* bar = FindBar();
    if (!bar || m_chart.settings.zoomOnFly.caption.empty()) return 0;
    const CScreenContext dc;
    const CSelectObject font(dc, Look().Font());
    const std::wstring text = EvaluateForBar(m_chart.settings.zoomOnFly.caption, *bar);
    return CaptionOf(Look(), text).GetSize(dc).cy + 2 * CaptionMargin;
}

void CWindowPaneZoomer::Paint(HDC dc, RECT rect) {
    PROTECTDELETEDOBJECT protect;
    const ChartSettings& settings = m_chart.settings;
    CWindowListItem* item = m_chart.Host().Model().items.FindItem(m_item);
    // The window may be painted after the item has been removed.
    if (!item) return;
    const CSelectObject font(dc, Look().Font());
    SetBkMode(dc, TRANSPARENT);
    SetTextColor(dc, ColourValue(settings.foreColor));
    FillSolid(dc, rect, ColourValue(settings.zoomOnFly.backColor.value_or(settings.backColor)));
    DrawFrame(dc, rect, GetSysColor(COLOR_WINDOWFRAME));
    InflateRect(&rect, -Frame, -Frame);

    RECT band = {rect.left, rect.top, rect.right, rect.top + Levels * m_scale.GetLevelHeight()};
    PaintHeader(dc, band, band, m_scale);
    const Neighbours neighbours = NeighboursOf(*item);
    for (CWindowListItem* row : {neighbours.above, item, neighbours.below}) {
        if (!row) continue;
        // The old bottom becomes the new top: after a header from 0 to 36, a row 20 high gets 36
        // to 56.
        band.top = std::exchange(band.bottom, band.bottom + row->height);
        PaintRow(dc, band, *row);
    }
    CItemBar* bar = FindBar();
    if (!bar || settings.zoomOnFly.caption.empty()) return;
    // The caption takes what is left below the last row, which is the height that MeasureCaption
    // added in Place.
    RECT text = {rect.left, band.bottom, rect.right, rect.bottom};
    InflateRect(&text, -CaptionMargin, -CaptionMargin);
    CaptionOf(Look(), EvaluateForBar(settings.zoomOnFly.caption, *bar)).Draw(dc, text);
}

void CWindowPaneZoomer::PaintRow(HDC dc, const RECT& rect, CWindowListItem& item) {
    const COLORREF lines = ColourValue(m_chart.Host().Surroundings().gridLineColour);
    const ScaleLayout& scale = m_scale.Layout();
    // Begins at 1, as the left edge needs no line, and goes on to Count() inclusive, so units must
    // hold one entry past the last unit. The - 1 keeps that last line inside the panel.
    for (size_t unit = 1; scale.HasUnits() && unit <= scale.Base()->Count(); unit++) {
        DrawLineV(dc, rect.left + scale.Base()->units[unit].x - 1, rect.top, rect.bottom, lines, LinePattern::Dots);
    }
    DrawLineH(dc, rect.left, rect.right, rect.bottom - 1, lines, LinePattern::Dots);
    // After the lines, so that the bars lie over them, and with the panel's scale instead of the
    // chart's.
    m_chart.RowBars().PaintRow(dc, item, rect, scale);
}
