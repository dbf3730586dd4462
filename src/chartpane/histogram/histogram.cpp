/*
 * Places the histogram below the rows, paints it in the chart and its scales below the list, and
 * answers hosts and the mouse about it. Painting takes the loads as they are kept, while questions
 * from outside go through GetUpdatedLoads, since changes may not have been painted yet. Both
 * painters take their areas from Place, so that loads and scales stand at the same height, and
 * both leave the strip between them to CHistogramSplitter.
 */
#include "chartpane/histogram/histogram.h"

#include <algorithm>

#include "bars/chart_model.h"
#include "cells/list_look_of.h"
#include "cells/shown_cell.h"
#include "chartpane/accessibility/chart_tree.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_notifications.h"
#include "chartpane/chart_settings.h"
#include "chartpane/histogram/find_load.h"
#include "chartpane/histogram/load_painter.h"
#include "chartpane/histogram/load_scales.h"
#include "chartpane/time_axis.h"
#include "chartpane/time_painter.h"
#include "chartpane/window_pane.h"
#include "chartpane/zone_painter.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/shared_images.h"
#include "platform/refresh.h"
#include "timescale/scale/nonworking_bands.h"
#include "timescale/scale/scale_painter.h"
#include "timescale/scale/time_scale.h"

CHistogram::CHistogram(CWindowPane& chart) : loads(chart.Host(), chart.Setup()), m_chart(chart) {}

long CHistogram::Height() const {
    constexpr long Highest = 1 << 16;
    const HistogramSettings& settings = m_chart.settings.histogram;
    // Hidden, it takes no height. Shown, it is at least as high as its splitter, which can thus
    // still be grasped: with a splitter of 5, a height of 2 becomes 5.
    return settings.isVisible ? std::clamp(settings.height, CHistogramSplitter::Thickness(), Highest) : 0;
}

HistogramAreas CHistogram::Place(const RECT& band, const ChartSurroundings& list) const {
    const long header = m_chart.settings.histogram.hasHeader ? list.headerHeight : 0;
    // Parts that aren't there get a height of 0, so the loads take their room.
    return PlaceHistogram(band, list.hasSplitters ? CHistogramSplitter::Thickness() : 0, header);
}

HistogramAreas CHistogram::PlaceInWindow() const {
    const ChartSurroundings list = m_chart.Host().Surroundings();
    return Place(PlaceChart(list).histogram, list);
}

std::shared_ptr<const Loads> CHistogram::GetUpdatedLoads() {
    IChartHost& list = m_chart.Host();
    if (list.RefreshLock().IsRefreshLocked()) {
        // While the lock lasts, each call therefore reads everything anew.
        loads.AllChanged();  // what the lock holds back isn't told yet
    } else if (!m_chart.GetWindow() || list.IsRefreshDue()) {
        // Without a window or before a due refresh, no painting has marked the loads as old, so it
        // is done here; Get then looks for changes itself.
        loads.Repainted();
    }
    return loads.Get();
}

void CHistogram::PaintGround(HDC dc, const RECT& rect) const {
    const ChartSettings& settings = m_chart.settings;
    DrawGround(m_chart.Host().Look().Elements(), settings.histogram.backColor, settings.backColor, dc, rect);
}

void CHistogram::PaintBelowRows(HDC dc, const RECT& band) {
    // Spares adding up the loads when nothing of the band is to be painted.
    if (IsRectEmpty(&band) || !RectVisible(dc, &band)) return;
    PaintLoads(dc, band, band, *loads.Get(), m_chart.time.scale, m_chart.Host().Surroundings());
}

void CHistogram::Paint(HDC dc, const RECT& strip) {
    PaintScales(dc, strip, *loads.Get(), m_chart.Host().Surroundings());
}

void CHistogram::PaintLoads(HDC dc, const RECT& band, const RECT& seen, const Loads& shown, CViewTimeScaleLevels& scale,
                            const ChartSurroundings& list) {
    const CIntersectClipRect onlyBand(dc, band);
    const ChartSettings& settings = m_chart.settings;
    ILook& look = m_chart.Host().Look();
    RECT given = band;
    // The areas inside go by the given rectangle, once CDrawPart has had it. A cancelled part
    // skips all of this, but not the splitter, which goes by the whole band.
    if (const CDrawPart part(&m_chart.Host().Notifications(), ovDrawRightHistogram, dc, given); !part.IsCancelled()) {
        const HistogramAreas areas = Place(given, list);
        const RECT& area = areas.loads;
        PaintGround(dc, {given.left, area.top, given.right, given.bottom});
        if (!IsRectEmpty(&areas.header)) PaintHeader(dc, areas.header, seen, scale, true);
        const CZonePainter zones(m_chart.markedZones, scale.Layout(), look, settings.backColor);
        CTimePainter time(m_chart.time, scale, settings, look.Elements());
        // The painter of days off wants rows, but the histogram has none: it gets empty ones, and
        // the area instead.
        const CRowGeometry none = CRowGeometry::OfGiven(area, {});
        const SheetRows noSheet;
        const CShownRows noRows({none, none, none}, noSheet);
        // Days off are then not painted beneath the loads. Their bands are covered with the ground
        // afterwards, which hides loads and captions there.
        const bool hidesDaysOff = settings.histogram.Has(ovHistogramBackground);

        const CIntersectClipRect onlyArea(dc, area);
        // Zones are painted in two passes, this one beneath the loads and the other above all else
        // in the area.
        zones.Paint(dc, area, false, &MarkedZone::captionsOfHistogram);
        if (!hidesDaysOff) time.PaintNonworkingTime(dc, area, noRows, m_chart.daysOff);
        if (scale.settings.gridLineStyle & ovGridLinesBehind && settings.HasVLines())
            PaintLevelGridLines(dc, area, scale);
        CLoadPainter(dc, shown, area, look).Paint();
        if (!settings.histogram.Has(ovHistogramNoGroupCaption)) PaintGroupCaptions(dc, shown, area);
        if (hidesDaysOff) {
            for (const NonworkingBand& off : FindNonworkingBands(scale)) {
                // The bands count from the left edge of the scale, so the area's is added.
                PaintGround(dc, {area.left + off.x, area.top, area.left + off.x + off.width, area.bottom});
            }
        }
        zones.Paint(dc, area, true, &MarkedZone::captionsOfHistogram);
    }
    CHistogramSplitter(m_chart).PaintInChart(dc, Place(band, list).splitter, list);
}

std::shared_ptr<const CaptionLink> CHistogram::LinkAt(POINT point) const {
    const CZonePainter zones(m_chart.markedZones, m_chart.time.scale.Layout(), m_chart.Host().Look(),
                             m_chart.settings.backColor);
    const RECT loads = PlaceInWindow().loads;
    // The zones painted last lie on top, so their captions are asked first.
    auto link = zones.CaptionLinkAt(loads, point, true, &MarkedZone::captionsOfHistogram);
    return link ? link : zones.CaptionLinkAt(loads, point, false, &MarkedZone::captionsOfHistogram);
}

// As in the list, without what stands beside the text there.
void CHistogram::PaintGroupCaptions(HDC dc, const Loads& shown, const RECT& area) const {
    CWindowListItems& items = m_chart.Host().Model().items;
    CListLookOf look(m_chart.Host().Look());
    CCellTexts texts(look);
    for (const LoadSlice& slice : PlaceLoads(shown, area)) {
        // A line parts a slice from what lies below it; one that reaches the bottom of the area
        // needs none.
        if (slice.rect.bottom < area.bottom) {
            const COLORREF line = ColourValue(m_chart.Host().Surroundings().gridLineColour);
            FillSolid(dc, {area.left, slice.rect.bottom - 1, area.right, slice.rect.bottom}, line);
        }
        const CWindowListItem* head = items.FindItem(slice.group->head);
        CWindowListCell* cell = head ? head->GetCell(items.settings.treeColumn) : nullptr;
        // The head may be gone from the list since the loads were summed. Its slice then stays
        // without a caption.
        if (!cell) continue;
        const CIntersectClipRect onlySlice(dc, slice.rect);
        const CSavedContext saved(dc);
        CShownCell caption(texts, dc, *cell);
        RECT place = slice.rect;
        InflateRect(&place, -TextMargin, -4);
        const RECT text = caption.LayOut(place).text;
        // Cut to the height of the text, but no less than one line, so that the caption stands at
        // the top of its slice and not somewhere down in it.
        place.bottom = place.top + std::max(text.bottom - text.top, caption.Font()->lineHeight);
        SetTextColor(dc, ColourValue(caption.ForeColour().value_or(m_chart.settings.foreColor)));
        caption.DrawCaption({.caption = place}, TextState::Enabled, true);
    }
}

std::shared_ptr<CElement> CHistogram::MakeElement() {
    // With no entries in the legend there is no element at all.
    return FindLegend().empty() ? nullptr : MakeLegendElement(m_chart);
}

std::vector<LegendEntry> CHistogram::FindLegend() {
    const ChartSurroundings list = m_chart.Host().Surroundings();
    RECT area = Place(list.histogram, list).loads;
    // Shifted by the place of the list before painting, as TellBounds does with its bounds.
    OffsetRect(&area, list.place.x, list.place.y);
    // The context has a single pixel, as the painting serves just to return the entries. It needs
    // the font of the list selected, or the widths would differ from those on screen.
    const CMemoryContext nowhere(1, 1);  // names stand beside the scales, whose width only painting tells
    ILook& look = m_chart.Host().Look();
    const CSelectObject font(nowhere, look.Font());
    return PaintLoadScales(nowhere, *GetUpdatedLoads(), area,
                           {list.isChartOnLeft, list.gridLineColour, &look.CaptionHost()},
                           m_chart.Host().Model().items);
}

// In the colours of the list that it belongs to.
void CHistogram::PaintScales(HDC dc, const RECT& strip, const Loads& shown, const ChartSurroundings& list) {
    RECT given = strip;
    if (const CDrawPart part(&m_chart.Host().Notifications(), ovDrawLeftHistogram, dc, given); !part.IsCancelled()) {
        const HistogramAreas areas = Place(given, list);
        IListLook& look = m_chart.Host().Look();
        DrawColour(look.Elements(), look.Settings().backColor, dc,
                   {given.left, areas.loads.top, given.right, given.bottom});
        // The context belongs to the caller, so its text colour is put back below.
        const COLORREF before = SetTextColor(dc, ColourValue(look.Settings().foreColor));
        PaintLoadScales(dc, shown, areas.loads, {list.isChartOnLeft, list.gridLineColour, &look.CaptionHost()},
                        m_chart.Host().Model().items);
        SetTextColor(dc, before);
    }
    CHistogramSplitter(m_chart).PaintBelowList(dc, Place(strip, list).splitter, list);
}

double CHistogram::GetValue(const VARIANT& date, const VARIANT& types, const VARIANT& groups) {
    // Automation passes an argument that was left out as VT_ERROR. Without a date the answer is
    // -1, as where nothing is counted.
    const bool isAsked = date.vt != VT_ERROR && date.vt != VT_EMPTY;
    return isAsked ? FindLoad(*GetUpdatedLoads(), date, types, groups) : -1;
}

double CHistogram::GetValueAt(POINT point) {
    const RECT band = m_chart.Areas().histogram;
    // Points outside the band get 0 without any loads being added up.
    return PtInRect(&band, point) ? FindLoadAt(*GetUpdatedLoads(), PlaceInWindow().loads, point) : 0;
}

void CHistogram::TellBounds() {
    const ChartSurroundings list = m_chart.Host().Surroundings();
    RECT bounds = list.histogram;
    // The splitter doesn't count as part of the bounds. In a band lower than the splitter the top
    // stops at the bottom, which makes them empty.
    bounds.top = std::min(bounds.top + CHistogramSplitter::Thickness(), bounds.bottom);
    OffsetRect(&bounds, list.place.x, list.place.y);
    // A shown histogram without room isn't told. A hidden one has a height of 0 and is told, so
    // that the host hears of its empty bounds.
    if (Height() && IsRectEmpty(&bounds)) return;
    m_chart.Host().Notifications().OnHistogramBoundsChanged(bounds);
}

bool CHistogram::IsSplitterAt(long y) const {
    const RECT splitter = PlaceInWindow().splitter;
    const bool mayBePulled = !(m_chart.settings.onResizeControl & ovDisableHistogram);
    // The bottom is left out: a splitter from 100 to 104 takes 100 to 103. The height is asked
    // too, as a hidden histogram has nothing to pull.
    return mayBePulled && Height() && y >= splitter.top && y < splitter.bottom;
}

HCURSOR CHistogram::CursorAt(POINT point) {
    return IsSplitterAt(point.y) ? GetSharedCursor(SharedCursor::SplitRows) : nullptr;
}

std::unique_ptr<IPressAim> CHistogram::AimAt(const MousePress& press) {
    if (press.button != MouseButton::Primary || !IsSplitterAt(press.point.y)) return nullptr;
    // The aim keeps a pointer to this histogram, which must outlive it. The pull begins at the
    // point of the press handed to the aim, not at the one tested above.
    return MakeAim([this](const MousePress& press) { CHistogramSplitter(m_chart).Pull(press.point); });
}
