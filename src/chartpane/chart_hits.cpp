/*
 * Answers what lies under a point or frame by working out places anew from the current rows, scale
 * and settings; it keeps nothing but the chart between calls. Most questions start from RowAt, and
 * CBarGeometry then places the bars of that row. Where things overlap, the order of the tests has
 * to mirror the order of painting, as in LinkAt. Dates take the other path, from a pixel through
 * the scale's layout to a unit and then to the step of a drag.
 */
#include "chartpane/chart_hits.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "bars/chart_model.h"
#include "bars/links/link_bars.h"
#include "bars/row/bar_captions.h"
#include "bars/row/bar_geometry.h"
#include "bars/row/bar_looks.h"
#include "cells/hover.h"
#include "chartpane/bar_types_of_pane.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_settings.h"
#include "chartpane/columns/chart_columns.h"
#include "chartpane/histogram/histogram.h"
#include "chartpane/notes/shown_notes.h"
#include "chartpane/row_bars.h"
#include "chartpane/shown_links.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "chartpane/zone_painter.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "timescale/labels/date_caption.h"
#include "timescale/scale/level.h"

CChartHits::Row CChartHits::RowAt(POINT point) {
    const RECT body = m_chart.Areas().body;
    if (!PtInRect(&body, point)) return {};
    const CShownRows rows(m_chart.Host());
    const RowSpan* row = rows.At(point.y);
    // The rectangle is that of the whole row, even if it reaches above or below the body, because
    // bars are placed by the full height.
    return row ? Row{row->item, {body.left, row->top, body.right, row->top + row->height}} : Row();
}

CChartHits::Row CChartHits::RowOf(const CItemBar& bar) {
    const RECT body = m_chart.Areas().body;
    const CShownRows rows(m_chart.Host());
    // A collapsed parent may show the bar in place of its own item, so the row found can belong to
    // another item than the bar.
    const RowSpan* row = rows.Of(ItemShowing(bar.GetItem(), m_chart.settings.showCollapsedBars));
    if (!row) return {};
    const RECT rect = {body.left, row->top, body.right, row->top + row->height};
    const RECT place = CBarGeometry(m_chart.time.scale.Layout(), *m_chart.barTypes).RectOf(bar, rect);
    RECT seen;
    // A bar scrolled out sideways gives no row, although its row is in view.
    return IntersectRect(&seen, &place, &body) ? Row{row->item, rect} : Row();
}

// Until one of them has what is looked for.
template <class Action>
void CChartHits::ForEachBars(const Row& row, Action action) {
    for (CItemBars* bars : BarsInRow(*row.item, m_chart.settings.showCollapsedBars)) {
        if (action(*bars)) return;
    }
}

CChartHits::Bar CChartHits::BarAt(POINT point) {
    // The row is returned even when no bar is hit, so callers have to test the bar itself.
    Bar found = {nullptr, RowAt(point)};
    if (!found.row.item) return found;
    const CBarGeometry places(m_chart.time.scale.Layout(), *m_chart.barTypes);
    ForEachBars(found.row, [&](CItemBars& bars) {
        const std::vector<CItemBar*> here = places.BarsAt(bars, point, found.row.rect);
        if (!here.empty()) found.bar = here.front();
        return found.bar != nullptr;
    });
    return found;
}

std::vector<CItemBar*> CChartHits::BarsAt(POINT point) {
    const Row row = RowAt(point);
    std::vector<CItemBar*> found;
    if (!row.item) return found;
    const CBarGeometry places(m_chart.time.scale.Layout(), *m_chart.barTypes);
    size_t own = 0;
    ForEachBars(row, [&](CItemBars& bars) {
        const std::vector<CItemBar*> here = places.BarsAt(bars, point, row.rect);
        found.insert(found.end(), here.begin(), here.end());
        // Remembers how many of the bars found belong to the row's own item, which comes before
        // its children.
        if (&bars.GetItem() == row.item) own = found.size();
        return false;
    });
    // Brings the bars of children to the front, as they lie above. With A and B of the item itself
    // and C of a child, A B C becomes C A B. If the item has none here, the order stays.
    std::rotate(found.begin(), found.begin() + own, found.end());
    return found;
}

std::vector<CItemBar*> CChartHits::BarsIn(const RECT& frame) {
    const RECT body = m_chart.Areas().body;
    const CBarGeometry places(m_chart.time.scale.Layout(), *m_chart.barTypes);
    std::vector<CItemBar*> found;
    CShownRows(m_chart.Host()).ForEach([&](const RowSpan& span, const RECT& area) {
        RECT seen = {body.left, area.top, body.right, area.bottom};  // a locked row may cover a part of the others
        if (!IntersectRect(&seen, &seen, &frame)) return;
        const Row row = {span.item, {body.left, span.top, body.right, span.top + span.height}};
        ForEachBars(row, [&](CItemBars& bars) {
            // Bars are placed by the full row but tested against its visible part, so what a
            // locked row covers isn't caught by the frame.
            const std::vector<CItemBar*> here = places.BarsIn(bars, seen, row.rect);
            found.insert(found.end(), here.begin(), here.end());
            return false;
        });
    });
    return found;
}

// From what is painted last to what lies behind it.
CChartHits::LinkInCaption CChartHits::LinkAt(POINT point) {
    PROTECTDELETEDOBJECT protect;  // captions may ask the host
    LinkInCaption link = m_chart.Notes().CaptionLinkAt(point);
    // A note without a link at this point still hides whatever is behind it, so the search ends
    // with nothing.
    if (link || m_chart.Notes().CoversWhatIsAt(point)) return link;
    link = m_chart.Histogram().LinkAt(point);
    if (link) return link;
    if (const HitInfo cell = CellAt(point); cell.link && IsLink(cell)) return cell.link;

    ILook& look = m_chart.Host().Look();
    const CZonePainter zones(m_chart.markedZones, m_chart.time.scale.Layout(), look, m_chart.settings.backColor);
    const RECT body = m_chart.Areas().body;
    // Zones in front of the bars are asked first, those behind them only at the end.
    link = zones.CaptionLinkAt(body, point, true);
    if (const Row row = RowAt(point); row.item && !link) {
        const bool areLinksBehind = m_chart.Model().links.settings.AreBehindBars();
        if (!areLinksBehind) link = m_chart.Links().CaptionLinkAt(point);
        // True without a link means that a solid bar covers the point. Returning the empty link
        // then keeps links and zones behind that bar from being found.
        if (!link && FindLinkInBars(row, point, link)) return link;
        if (!link && areLinksBehind) link = m_chart.Links().CaptionLinkAt(point);
    }
    return link ? link : zones.CaptionLinkAt(body, point, false);
}

static bool IsSolidAt(const CItemBar& bar, const CBarGeometry& places, const RECT& row, POINT point) {
    const CViewBar* type = places.TypeOf(bar);
    const RECT rect = places.RectOf(bar, row);
    // Anything that lets the background through, be it the bar's alpha or the transparency of all
    // types, means that what lies behind can still be clicked.
    if (!type || !PtInRect(&rect, point) || bar.GetAlpha() != 255 || places.Types().transparency) return false;
    const BarLook look = LooksOf(*type, bar, bar.Values().GetLong(ovBarColor)).bar;
    return look.pattern == ovPatternSolid && !ColourIdentifier(look.colour);
}

// The uppermost bar, drawn last, goes first.
bool CChartHits::FindLinkInBars(const Row& row, POINT point, LinkInCaption& link) {
    const CBarGeometry places(m_chart.time.scale.Layout(), *m_chart.barTypes);
    const CScreenContext dc;
    ILook& look = m_chart.Host().Look();
    const CSelectObject font(dc, look.Font());
    bool isCovered = false;
    ForEachBars(row, [&](CItemBars& bars) {
        for (CItemBar* bar : std::views::reverse(BarsAsDrawn(bars, places.VisibleDates()))) {
            // The caption is asked before the bar counts as cover, so a link on a solid bar is
            // found. Removed bars neither have links nor cover any.
            if (!bar->IsRemoved()) link = FindCaptionLink(dc, look, places, *bar, row.rect, point);
            isCovered |= !bar->IsRemoved() && IsSolidAt(*bar, places, row.rect, point);
            if (link || isCovered) break;
        }
        return link != nullptr;
    });
    return link || isCovered;
}

HitInfo CChartHits::CellAt(POINT point) {
    if (m_chart.settings.columns.format.empty()) return {};
    PROTECTDELETEDOBJECT protect;  // captions may ask the host
    IChartHost& host = m_chart.Host();
    const HitInfo hit =
        CChartColumns(host.Look(), m_chart.settings.columns).HitTest(m_chart.Areas().body, CShownRows(host), point);
    // A hit on something without a handle counts as no cell.
    return hit.item && hit.item->GetHandle() ? hit : HitInfo();
}

CChartHits::ToolTip CChartHits::ToolTipAt(POINT point) {
    PROTECTDELETEDOBJECT protect;  // formulas in the text may ask the host
    const ChartAreas areas = m_chart.Areas();
    CTimeAxis& time = m_chart.time;
    ToolTip found;
    std::wstring& text = found.content.caption;
    // A note without text of its own doesn't end the search; what lies behind it may still have a
    // tooltip.
    if (const auto note = m_chart.Notes().PartAt(point)) {
        const NotePart& part = note->Look();
        if (!part.toolTip.empty() || !part.toolTipTitle.empty()) {
            return {{.title = part.toolTipTitle, .caption = part.toolTip}, note->Place()};
        }
    }
    if (const Unit unit = UnitAt(point); unit.place) {
        const std::shared_ptr<CTimeScaleLevel> level = time.scale.GetLevel(unit.level);
        const long left = areas.header.left + unit.place->left;
        // Narrow units get at least 4 pixels, so that the tooltip doesn't vanish at the slightest
        // move: a unit 2 wide at 10 reaches to 14. The rectangle is one pixel high and follows the
        // mouse's own line.
        const RECT rect = {left, point.y, left + std::max(unit.place->width, 4), point.y + 1};
        IntersectRect(&found.around, &rect, &areas.header);
        if (level) text = FillDateTags(level->toolTip, unit.place->start, time.scale.calendar);
        // In the header the search ends here even if the level has no text, since nothing else
        // lies there.
        return found;
    }
    const HitInfo cell = CellAt(point);
    if (ToolTipContent content = ToolTipOf(cell); !content.IsEmpty()) return {std::move(content), cell.rect, cell.cell};
    // Links go before bars. Only when the link gives no text is the bar under the point asked.
    if (const CLinkBars* link = m_chart.Links().LinkAt(point)) text = VariantToText(link->Get(ovLinkToolTip));
    if (!text.empty()) {
        found.around = {point.x - 2, point.y - 2, point.x + 2, point.y + 2};
    } else if (const Bar bar = BarAt(point); bar.bar) {
        const RECT rect = CBarGeometry(time.scale.Layout(), *m_chart.barTypes).RectOf(*bar.bar, bar.row.rect);
        IntersectRect(&found.around, &rect, &areas.body);
        text = GetToolTipText(*bar.bar);
    }
    return found;
}

// A magnified unit may have finer ones.
UnitStep CChartHits::GetDragStepIn(const UnitPlace& unit) {
    CTimeAxis& time = m_chart.time;
    const UnitStep step = time.GetDragStep();
    const auto zoom = time.scale.InsideZoomAt(unit.start);
    if (!zoom) return step;
    const UnitStep inside = time.scale.zooms.FormatOf(*zoom).step;
    // Steps are compared by the time they cover from date 0 on. An hour inside a magnified day is
    // shorter than a step of one day and wins; a longer step inside is ignored.
    return AddUnits(0, inside.unit, inside.count) < AddUnits(0, step.unit, step.count) ? inside : step;
}

DATE CChartHits::DateAt(POINT point) {
    const ChartAreas areas = m_chart.Areas();
    // Header and histogram count too, as they share the time axis with the body. Callers take 0 as
    // no date.
    const RECT rect = {areas.body.left, areas.header.top, areas.body.right, areas.histogram.bottom};
    if (!PtInRect(&rect, point)) return 0;
    CTimeAxis& time = m_chart.time;
    const int x = point.x - rect.left;
    // Without a step of its own, a drag moves by pixels and nothing is rounded.
    if (!time.HasOwnDragStep()) return time.scale.Layout().XToDate(x);

    const std::optional<UnitPlace> unit = time.scale.Layout().InsideUnitAt(x);
    if (!unit) return 0;
    const UnitStep step = GetDragStepIn(*unit);
    const WeekRules& weeks = time.scale.calendar.weeks;
    // The time from the start of the unit to the mouse: 12 pixels into a day 48 wide are 0.25, or
    // 06:00. Units of width 0 would otherwise divide by zero.
    double passed = (unit->end - unit->start) * (x - unit->left) / std::max(unit->width, 1);
    if (step.count > 1) {
        const DATE floored = FloorToUnit(unit->start + passed, step.unit, weeks);
        const double length = AddUnits(floored, step.unit, step.count) - floored;
        // Several units at once are rounded to the nearest whole step, counted from the start of
        // the unit on the scale. With 15 minutes, 06:10 is 24.67 steps, becomes 25 and gives
        // 06:15. Single units aren't rounded but cut down to their start below.
        passed = length * std::nearbyint(passed / length);
    }
    constexpr double HalfSecond = 0.5 / 86400;  // dates on the border of a unit belong to it
    return FloorToUnit(unit->start + passed + HalfSecond, step.unit, weeks);
}

POINT CChartHits::NearestInBody(POINT point) {
    const RECT body = m_chart.Areas().body;
    // The right edge is outside of the rectangle, hence one pixel less. The height doesn't matter
    // for dates, so the top of the body serves for all points.
    return {std::max(std::min(point.x, body.right - 1), body.left), body.top};
}

DATE CChartHits::NearestDateAt(POINT point) { return DateAt(NearestInBody(point)); }

DATE CChartHits::NearestDateFrom(DATE pressed, POINT point) {
    const DATE date = NearestDateAt(point);
    const int x = NearestInBody(point).x - m_chart.Areas().body.left;
    const std::optional<UnitPlace> unit = m_chart.time.scale.Layout().InsideUnitAt(x);
    if (!unit || !m_chart.time.HasOwnDragStep()) return date;
    const UnitStep step = GetDragStepIn(*unit);
    if (step.count <= 1) return date;
    const int64_t seconds = SecondsOf(step.unit);
    // Units for which SecondsOf gives 0 can't be counted in seconds, so the difference of their
    // indexes is taken.
    const int64_t units = seconds ? (SecondsFromDate(date) - SecondsFromDate(pressed)) / seconds
                                  : UnitIndex(date, step.unit) - UnitIndex(pressed, step.unit);
    // Whole steps are counted from the pressed date, which needn't lie on a step itself. Pressed
    // at 10:05 with steps of 15 minutes, 10:40 is 35 minutes on, cut to 30, and gives 10:35.
    // Division cuts towards zero, so dragging back works alike: -35 becomes -30.
    return AddUnits(pressed, step.unit, static_cast<long>(units / step.count * step.count));
}

CChartHits::Unit CChartHits::UnitAt(POINT point) {
    const RECT header = m_chart.Areas().header;
    if (!PtInRect(&header, point)) return {};
    const ScaleLayout& layout = m_chart.time.scale.Layout();
    for (const LevelBand& band : layout.bands) {
        const int y = point.y - header.top - band.top;
        if (y < 0 || y >= band.height) continue;
        const LevelUnits& units = layout.levels[band.level];
        const std::optional<size_t> unit = units.UnitAt(point.x - header.left);
        // A level without a unit at this point is still reported, so callers must test the place
        // before they use it.
        if (!unit) return {band.level};
        const ScaleUnit& found = units.units[*unit];
        return {band.level, UnitPlace{found.x, units.WidthOf(*unit), found.start, found.end}};
    }
    return {};
}
