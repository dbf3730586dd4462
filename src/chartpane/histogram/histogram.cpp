#include "chartpane/histogram/histogram.h"

#include <algorithm>
#include <cwchar>

#include "bars/chart_changing.h"
#include "bars/chart_model.h"
#include "cells/list_look_of.h"
#include "cells/shown_cell.h"
#include "chartpane/accessibility/chart_tree.h"
#include "chartpane/bar_types_of_pane.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_notifications.h"
#include "chartpane/chart_settings.h"
#include "chartpane/histogram/load_painter.h"
#include "chartpane/histogram/load_scales.h"
#include "chartpane/histogram/loaded_bars.h"
#include "chartpane/histogram/loaded_items.h"
#include "chartpane/splitter.h"
#include "chartpane/time_axis.h"
#include "chartpane/time_painter.h"
#include "chartpane/window_pane.h"
#include "chartpane/zone_painter.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"
#include "platform/dpi.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/draw_text.h"
#include "platform/drawing/shared_images.h"
#include "platform/refresh.h"
#include "platform/split_text.h"
#include "platform/text_case.h"
#include "platform/track/drag_widget.h"
#include "platform/window/mouse_loop.h"
#include "timescale/scale/nonworking_bands.h"
#include "timescale/scale/scale_painter.h"
#include "timescale/scale/time_scale.h"

static long SplitterHeight() { return DPIScaleY(6); }

long CHistogram::Height() const {
    constexpr long Highest = 1 << 16;
    const HistogramSettings& settings = m_chart.settings.histogram;
    return settings.isVisible ? std::clamp(settings.height, SplitterHeight(), Highest) : 0;
}

HistogramAreas CHistogram::Place(const RECT& band, const ChartSurroundings& list) const {
    const long header = m_chart.settings.histogram.hasHeader ? list.headerHeight : 0;
    return PlaceHistogram(band, list.hasSplitters ? SplitterHeight() : 0, header);
}

HistogramAreas CHistogram::PlaceInWindow() const {
    const ChartSurroundings list = m_chart.Host().Surroundings();
    return Place(PlaceChart(list).histogram, list);
}

bool CHistogram::DependsOnBarsAlone() const {
    const HistogramSettings& settings = m_chart.settings.histogram;
    return !(settings.view &
             (ovHistogramVisibleItems | ovHistogramSelectedItems | ovHistogramCheckedItems | ovHistogramSelectedBars));
}

void CHistogram::AllChanged() {
    m_bars.reset();
    m_changed.clear();
    m_loads.reset();
}

void CHistogram::RowChanged(const CWindowListItem& item) {
    constexpr size_t Few = 16;
    if (!m_bars || (!m_changed.empty() && m_changed.back() == item.GetHandle())) return;
    m_changed.push_back(item.GetHandle());
    if (m_changed.size() > Few || !DependsOnBarsAlone()) AllChanged();
}

std::shared_ptr<CLoadedBars> CHistogram::ReadBars(const CRowGeometry& rowsInView) const {
    const HistogramSettings& settings = m_chart.settings.histogram;
    const auto bars = std::make_shared<CLoadedBars>(
        LoadSource{m_chart.Model().bars, *m_chart.barTypes, settings.Has(ovHistogramSelectedBars)});
    ForEachLoadedItem(m_chart.Host().Model(), m_chart.Model(), rowsInView, settings,
                      [&](const CWindowListItem& item, HITEM head) { bars->Read(item, head); });
    return bars;
}

std::vector<LoadUnit> CHistogram::FindUnits(const ScaleLayout& scale) const {
    const UnitEnum piece = m_chart.time.GetDragStep().unit;
    const bool isCut = piece != m_chart.time.scale.GetBaseStep().unit;
    return FindLoadUnits(scale, isCut ? std::optional(piece) : std::nullopt);
}

Loads CHistogram::Sum(const CLoadedBars& bars, std::vector<LoadUnit> units) const {
    const HistogramSettings& settings = m_chart.settings.histogram;
    return bars.Sum(std::move(units), settings.Has(ovHistogramGroupCumulative) && !settings.Has(ovHistogramNoGrouping));
}

Loads CHistogram::Sum(const ScaleLayout& scale, const CRowGeometry& rowsInView) const {
    return Sum(*ReadBars(rowsInView), FindUnits(scale));
}

std::shared_ptr<const Loads> CHistogram::GetLoads() {
    if (m_loads && !m_isOld) return m_loads;
    if (!Height()) return std::make_shared<const Loads>();
    PROTECTDELETEDOBJECT protect;  // formulas of efforts may ask the host
    m_isOld = false;
    std::shared_ptr<Loads> loads = std::exchange(m_loads, nullptr);
    if (!m_bars || !DependsOnBarsAlone()) {
        m_bars = ReadBars(m_chart.Host().Rows(RowBand::Scrolled));
        m_changed.clear();
        loads.reset();
    }
    const std::shared_ptr<CLoadedBars> bars = m_bars;  // whoever is asked may change everything
    std::vector<LoadUnit> units = FindUnits(m_chart.time.scale.Layout());
    if (loads && loads->units != units) loads.reset();
    const std::vector<HITEM> changed = std::exchange(m_changed, {});
    if (loads && loads.use_count() > 1 && !changed.empty()) loads = std::make_shared<Loads>(*loads);
    for (const HITEM handle : changed) {
        const CWindowListItem* item = m_chart.Host().Model().items.FindItem(handle);
        if (item && !bars->ReadAgain(*item, loads.get())) loads.reset();
    }
    if (!loads) loads = std::make_shared<Loads>(Sum(*bars, std::move(units)));
    if (m_bars == bars) m_loads = loads;
    return loads;
}

std::shared_ptr<const Loads> CHistogram::GetCurrentLoads() {
    if (!m_chart.GetWindow() || m_chart.Host().IsRefreshDue()) AllChanged();
    return GetLoads();
}

OLE_COLOR CHistogram::ColourOf(const CItemBar& bar) {
    const CViewBar* type = Height() ? m_chart.barTypes->Find(bar.GetType()) : nullptr;
    return type ? GetLoads()->ColourOf(bar.GetItem().GetHandle(), *type) : 0;
}

void CHistogram::PaintGround(HDC dc, const RECT& rect) const {
    const ChartSettings& settings = m_chart.settings;
    DrawGround(m_chart.Host().Look().Elements(), settings.histogram.backColor, settings.backColor, dc, rect);
}

// One bar from side to side, of which list and chart paint their parts.
void CHistogram::PaintSplitter(HDC dc, RECT splitter, bool isBelowList, const ChartSurroundings& list) const {
    if (IsRectEmpty(&splitter)) return;
    const CIntersectClipRect onlyPart(dc, splitter);
    const long other = isBelowList ? list.chart.cx : Width(list.histogram);
    const bool isOtherOnLeft = isBelowList == list.isChartOnLeft;
    isOtherOnLeft ? splitter.left -= other : splitter.right += other;
    PaintSplitterBar(dc, splitter, m_chart.Host().Look(), m_chart.settings.backColor);
}

void CHistogram::PaintBelowRows(HDC dc, const RECT& band) {
    if (IsRectEmpty(&band) || !RectVisible(dc, &band)) return;
    PaintLoads(dc, band, *GetLoads(), m_chart.time.scale, m_chart.Host().Surroundings());
}

void CHistogram::Paint(HDC dc, const RECT& strip) {
    PaintScales(dc, strip, *GetLoads(), m_chart.Host().Surroundings());
}

void CHistogram::PaintLoads(HDC dc, const RECT& band, const Loads& loads, CViewTimeScaleLevels& scale,
                            const ChartSurroundings& list) {
    const CIntersectClipRect onlyBand(dc, band);
    const ChartSettings& settings = m_chart.settings;
    ILook& look = m_chart.Host().Look();
    RECT given = band;
    if (const CDrawPart part(&m_chart.Host().Notifications(), ovDrawRightHistogram, dc, given); !part.IsCancelled()) {
        const HistogramAreas areas = Place(given, list);
        const RECT& area = areas.loads;
        PaintGround(dc, {given.left, area.top, given.right, given.bottom});
        if (!IsRectEmpty(&areas.header)) PaintHeader(dc, areas.header, scale, true);
        const CZonePainter zones(m_chart.markedZones, scale.Layout(), look, settings.backColor);
        CTimePainter time(m_chart.time, scale, settings, look.Elements());
        const CRowGeometry none = CRowGeometry::OfGiven(area, {});
        const SheetRows noSheet;
        const CShownRows noRows({none, none, none}, noSheet);
        const bool hidesDaysOff = settings.histogram.Has(ovHistogramBackground);

        const CIntersectClipRect onlyArea(dc, area);
        zones.Paint(dc, area, false, &MarkedZone::captionsOfHistogram);
        if (!hidesDaysOff) time.PaintNonworkingTime(dc, area, noRows, m_chart.daysOff);
        if (scale.settings.gridLineStyle & ovGridLinesBehind && settings.HasVLines())
            PaintLevelGridLines(dc, area, scale);
        CLoadPainter(dc, loads, area, look).Paint();
        if (!settings.histogram.Has(ovHistogramNoGroupCaption)) PaintGroupCaptions(dc, loads, area);
        if (hidesDaysOff) {
            for (const NonworkingBand& off : FindNonworkingBands(scale)) {
                PaintGround(dc, {area.left + off.x, area.top, area.left + off.x + off.width, area.bottom});
            }
        }
        zones.Paint(dc, area, true, &MarkedZone::captionsOfHistogram);
    }
    PaintSplitter(dc, Place(band, list).splitter, false, list);
}

std::optional<CaptionLink> CHistogram::LinkAt(POINT point) const {
    const CZonePainter zones(m_chart.markedZones, m_chart.time.scale.Layout(), m_chart.Host().Look(),
                             m_chart.settings.backColor);
    return zones.CaptionLinkAt(PlaceInWindow().loads, point, &MarkedZone::captionsOfHistogram);
}

// As in the list, without what stands beside the text there.
void CHistogram::PaintGroupCaptions(HDC dc, const Loads& loads, const RECT& area) const {
    CWindowListItems& items = m_chart.Host().Model().items;
    CListLookOf look(m_chart.Host().Look());
    CCellTexts texts(look);
    for (const LoadSlice& slice : PlaceLoads(loads, area)) {
        if (slice.rect.bottom < area.bottom) {
            const COLORREF line = ColourValue(m_chart.Host().Surroundings().gridLineColour);
            FillSolid(dc, {area.left, slice.rect.bottom - 1, area.right, slice.rect.bottom}, line);
        }
        const CWindowListItem* head = items.FindItem(slice.group->head);
        CWindowListCell* cell = head ? head->GetCell(items.settings.treeColumn) : nullptr;
        if (!cell) continue;
        const CIntersectClipRect onlySlice(dc, slice.rect);
        const CSavedContext saved(dc);
        CShownCell caption(texts, dc, *cell);
        RECT place = slice.rect;
        InflateRect(&place, -TextMargin, -4);
        const RECT text = caption.LayOut(place).text;
        place.bottom = place.top + std::max(text.bottom - text.top, caption.Font()->lineHeight);
        SetTextColor(dc, ColourValue(caption.ForeColour().value_or(m_chart.settings.foreColor)));
        caption.DrawCaption({.caption = place}, TextState::Enabled, true);
    }
}

std::shared_ptr<CElement> CHistogram::MakeElement() {
    return FindLegend().empty() ? nullptr : MakeLegendElement(m_chart);
}

std::vector<LegendEntry> CHistogram::FindLegend() {
    const ChartSurroundings list = m_chart.Host().Surroundings();
    RECT area = Place(list.histogram, list).loads;
    OffsetRect(&area, list.place.x, list.place.y);
    const CMemoryContext nowhere(1, 1);  // names stand beside the scales, whose width only painting tells
    const CSelectObject font(nowhere, m_chart.Host().Look().Font());
    return PaintLoadScales(nowhere, *GetCurrentLoads(), area, {list.isChartOnLeft, list.gridLineColour},
                           m_chart.Host().Model().items);
}

// In the colours of the list that it belongs to.
void CHistogram::PaintScales(HDC dc, const RECT& strip, const Loads& loads, const ChartSurroundings& list) {
    RECT given = strip;
    if (const CDrawPart part(&m_chart.Host().Notifications(), ovDrawLeftHistogram, dc, given); !part.IsCancelled()) {
        const HistogramAreas areas = Place(given, list);
        IListLook& look = m_chart.Host().Look();
        DrawColour(look.Elements(), look.Settings().backColor, dc, {given.left, areas.loads.top, given.right, given.bottom});
        const COLORREF before = SetTextColor(dc, ColourValue(look.Settings().foreColor));
        PaintLoadScales(dc, loads, areas.loads, {list.isChartOnLeft, list.gridLineColour},
                        m_chart.Host().Model().items);
        SetTextColor(dc, before);
    }
    PaintSplitter(dc, Place(strip, list).splitter, true, list);
}

double CHistogram::GetValue(const VARIANT& date, const VARIANT& types, const VARIANT& groups) {
    if (date.vt == VT_ERROR || date.vt == VT_EMPTY) return -1;
    const std::shared_ptr<const Loads> loads = GetCurrentLoads();
    std::vector<std::wstring> names;
    std::vector<long> places;
    const std::wstring typesText = VariantToText(types), groupsText = VariantToText(groups);
    if (!typesText.empty()) {
        for (const std::wstring_view name : SplitText(typesText, L",")) names.emplace_back(name);
    }
    if (!groupsText.empty()) {
        for (const std::wstring_view place : SplitText(groupsText, L",")) {
            places.push_back(std::wcstol(std::wstring(place).c_str(), nullptr, 10));
        }
    }
    const std::wstring which = VariantToText(date);
    const bool isMax = EqualsIgnoringCase(which, L"max"), isMin = EqualsIgnoringCase(which, L"min");
    const std::vector<LoadUnit>& units = loads->units;
    if (!isMax && !isMin) {
        constexpr double HalfSecond = 0.5 / 86400;
        const DATE asked = VariantToDateOrNow(date) + HalfSecond;
        const auto next = std::ranges::upper_bound(units, asked, {}, &LoadUnit::start);
        if (next == units.begin() || asked >= std::prev(next)->end) return -1;
        return loads->SumAt(next - units.begin() - 1, names, places).value_or(-1);
    }
    double found = -1;
    for (size_t unit = 0; unit < units.size(); unit++) {
        const std::optional<double> sum = loads->SumAt(unit, names, places);
        if (!sum) continue;
        const bool isBetter = isMax ? *sum > found : *sum && (found <= 0 || *sum < found);
        if (isBetter || found < 0) found = *sum;
    }
    return found;
}

double CHistogram::GetValueAt(POINT point) {
    const RECT band = m_chart.Areas().histogram;
    if (!PtInRect(&band, point)) return 0;
    const std::shared_ptr<const Loads> loads = GetCurrentLoads();
    for (const LoadSlice& slice : PlaceLoads(*loads, PlaceInWindow().loads)) {
        if (!PtInRect(&slice.rect, point)) continue;
        const long x = point.x - band.left;
        const auto unit =
            std::ranges::find_if(loads->units, [x](const LoadUnit& at) { return at.left <= x && x < at.right; });
        if (unit == loads->units.end()) return 0;
        for (const TypeLoads& type : slice.group->types) {
            const double load = type.loads[unit - loads->units.begin()];
            if (load && point.y >= slice.TopOf(load)) return type.Shown(load);
        }
    }
    return 0;
}

void CHistogram::TellBounds() {
    const ChartSurroundings list = m_chart.Host().Surroundings();
    RECT bounds = list.histogram;
    bounds.top = std::min(bounds.top + SplitterHeight(), bounds.bottom);
    OffsetRect(&bounds, list.place.x, list.place.y);
    if (Height() && IsRectEmpty(&bounds)) return;
    m_chart.Host().Notifications().OnHistogramBoundsChanged(bounds);
}

bool CHistogram::IsSplitterAt(long y) const {
    const RECT splitter = PlaceInWindow().splitter;
    const bool mayBePulled = !(m_chart.settings.onResizeControl & ovDisableHistogram);
    return mayBePulled && Height() && y >= splitter.top && y < splitter.bottom;
}

HCURSOR CHistogram::CursorAt(POINT point) {
    return IsSplitterAt(point.y) ? GetSharedCursor(SharedCursor::SplitRows) : nullptr;
}

void CHistogram::OnPress(const MousePress& press) {
    if (press.button == MouseButton::Primary && IsSplitterAt(press.point.y)) Pull();
}

// A picture of the bar follows the mouse; rows and loads get their new heights when the button goes up.
void CHistogram::Pull() {
    IChartHost& host = m_chart.Host();
    const CChartChanging changing(m_chart.Model().bars.GetOwner(), ovHSplitterChange);
    const CWindowWatch window(m_chart);
    if (!m_chart.GetWindow()) return;
    RECT chart;
    GetWindowRect(m_chart.GetWindow(), &chart);
    const ChartAreas areas = m_chart.Areas();
    const long top = chart.top + areas.header.bottom, bottom = chart.top + areas.histogram.bottom;

    const ChartSurroundings list = host.Surroundings();
    const track::Painter paint = [&](HDC dc, const RECT& rect) { PaintSplitter(dc, rect, false, list); };
    track::CDragWidget image(m_chart.GetWindow(), paint, {.alpha = 164});
    const long thickness = SplitterHeight(), before = m_chart.settings.histogram.height;
    long height = before, last = host.Input().Cursor().y;
    const auto pull = [&](POINT cursor) {
        const long y = std::clamp(cursor.y, top, std::max(top, bottom));
        if (std::exchange(last, y) == y) return false;
        height = std::max(bottom - y + thickness / 2, 0L);
        image.ShowAt({chart.left, bottom - height, chart.right, bottom - height + thickness});
        return false;
    };
    const MouseLoopResult loop = CaptureMouseLoop({.window = m_chart.GetWindow(), .step = pull}, host.Input());
    if (!loop.completed || window.IsGone() || height == before) return;
    m_chart.settings.histogram.height = height;
    const CRefreshScope refresh(host.RefreshLock(), 1);
}
