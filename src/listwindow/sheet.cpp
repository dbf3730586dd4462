/*
 * Paints parts of a sheet into a device context and finds the edges at which pages may end. The
 * constructor measures everything once into a CSheetLayout, which the later calls share, so that
 * pages painted one by one fit together. Paint moves the context's origin to the part's corner,
 * and then bands, rows, chart and frame are drawn in that order, in the coordinates of the whole
 * sheet. The edges come in the same coordinates, so they can serve as the border of the next part.
 */
#include "listwindow/sheet.h"

#include <algorithm>

#include "chartpane/histogram/histogram.h"
#include "chartpane/window_pane.h"
#include "listwindow/header/header_bar.h"
#include "listwindow/hosting/item_hosts.h"
#include "listwindow/list_band.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_painter.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "listwindow/sheet_layout.h"
#include "listwindow/window_look.h"
#include "model/column.h"
#include "model/list_model.h"
#include "platform/deferred_deletion.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/pattern_line.h"

struct CSheet::Parts {
    Parts(CListWithChart& view, const SheetContent& content) : view(view), layout(view, content) {}

    const Loads& GetLoads();
    void PaintBands(HDC dc);
    void PaintRows(HDC dc, const RECT& part);
    void PaintChart(HDC dc, const RECT& part);
    void PaintFrame(HDC dc) const;

    CListWithChart& view;
    CSheetLayout layout;
    std::optional<Loads> loads;  // of the histogram, once it is painted
};

// Summed over the scrolled rows of the whole drawing area rather than of the painted part, so that
// the histogram doesn't differ from page to page. Where there is a histogram there is a chart too,
// as MeasureBands sets its height to 0 otherwise; so layout.chart may be used without a test.
const Loads& CSheet::Parts::GetLoads() {
    if (!loads && !layout.HasHistogram()) loads.emplace();
    if (!loads) loads = layout.chart->SumLoads(layout.RowsIn(RowBand::Scrolled, layout.Areas().drawing));
    return *loads;
}

void CSheet::Parts::PaintBands(HDC dc) {
    for (const ListBand& band : view.List().Layout().Bands()) {
        const RECT& rect = layout.Areas().*band.place;
        if (IsRectEmpty(&rect) || !RectVisible(dc, &rect)) continue;
        const CIntersectClipRect onlyBand(dc, rect);
        // Bands are told apart by the member of BandSizes that holds their height. The histogram
        // is painted by the chart, the others by their strips.
        if (band.height == &BandSizes::histogram) {
            view.Chart().Histogram().PaintScales(dc, rect, GetLoads(), layout.Surroundings());
        } else if (layout.IsOfScreen()) {
            band.strip.Paint(dc, rect, layout.Columns());
        } else {
            band.strip.PaintOnPaper(dc, rect, layout.Columns());
        }
    }
    PaintAboveChart(dc, layout.Areas(), view.List().Look(), view.List().Header().settings);
}

void CSheet::Parts::PaintRows(HDC dc, const RECT& part) {
    CWindowLook& look = view.List().Look();
    for (const RowBand band : CSheetLayout::Bands) {
        const CRowGeometry rows = layout.RowsIn(band, part);
        for (const ColumnArea* area : {&layout.Columns().locked, &layout.Columns().scrolled}) {
            PaintRowsOver(dc, layout.texts, rows, *area, layout.look.HasPicture() ? &look.picture : nullptr);
            PaintHostedControls(dc, layout.look, rows, *area);
        }
    }
    PaintEdgeAbove(dc, look.settings, layout.Areas().lockedBottom);
}

// The origin goes to its upper left corner, as in its own window.
void CSheet::Parts::PaintChart(HDC dc, const RECT& part) {
    const RECT& place = layout.Areas().chart;
    if (!layout.chart || IsRectEmpty(&place) || !RectVisible(dc, &place)) return;
    const CSavedContext saved(dc);
    IntersectClipRect(dc, place.left, place.top, place.right, place.bottom);
    OffsetWindowOrgEx(dc, -place.left, -place.top, nullptr);
    // The spans come in the sheet's coordinates and are moved up to fit the origin set above. With
    // the chart's top at 60, a row at 100 goes to 40.
    const auto rowsOf = [&](RowBand band) { return layout.RowsIn(band, part).MovedTo(0, Width(place), -place.top); };
    CShownRows::Bands shown = {rowsOf(RowBand::Top), rowsOf(RowBand::Scrolled), rowsOf(RowBand::Bottom)};
    RECT rowsArea = layout.Areas().rows, shownPart = part;
    OffsetRect(&rowsArea, 0, -place.top);
    OffsetRect(&shownPart, -place.left, -place.top);
    const std::vector<SheetRow>& scrolled = layout.RowsOf(RowBand::Scrolled);
    const SheetContent& content = layout.content;
    const SheetRows sheet = {
        .area = rowsArea,
        .part = shownPart,
        .first = scrolled.empty() ? nullptr : view.List().Model().items.FindItem(scrolled.front().item),
        .isPaper = !content.size,
        .showsSelection = content.showsSelection,
        .find = [&](const CWindowListItem& item) {
            // Brought to the chart's origin as well; an item that isn't on the sheet has no row.
            std::optional<RowSpan> row = layout.FindRow(item);
            if (row) row->top -= place.top;
            return row;
        }};
    layout.chart->Paint(dc, std::move(shown), sheet, layout.Surroundings(), content.size.has_value(), GetLoads());
}

// Where the list has lines, dots run around it and below each band.
void CSheet::Parts::PaintFrame(HDC dc) const {
    const ListSettings& settings = view.List().Look().settings;
    if (settings.drawGridLines == ovNoLines || layout.content.size || !layout.content.hasBands) return;
    const COLORREF colour = ColourValue(settings.gridLineColor);
    const auto [right, bottom] = layout.Size();
    const ListAreas& areas = layout.Areas();
    // The line takes the last pixels inside the band: for one that ends at 30 it is drawn at 29.
    const auto below = [&, right = right](long y) { DrawLineH(dc, 0, right, y - 1, colour, LinePattern::Dots); };
    DrawLineH(dc, 0, right, 0, colour, LinePattern::Dots);
    DrawLineV(dc, 0, 0, bottom, colour, LinePattern::Dots);
    DrawLineV(dc, right - 1, 0, bottom, colour, LinePattern::Dots);
    below(bottom);
    for (const RECT* band : {&areas.sortBar, &areas.header, &areas.filterBar}) {
        if (band->top < band->bottom) below(band->bottom);
    }
    if (!IsRectEmpty(&areas.filterBar)) below(areas.filterBar.top);
}

CSheet::CSheet(CListWithChart& view, const SheetContent& content)
    : m_parts([&] {
          // The lambda keeps the guard alive for as long as the layout is measured, although
          // m_parts is const and has to be set in the initialiser list.
          PROTECTDELETEDOBJECT protect;  // measuring texts fires events
          return std::make_unique<Parts>(view, content);
      }()) {}

CSheet::~CSheet() = default;

SIZE CSheet::Size() const { return m_parts->layout.Size(); }

bool CSheet::Paint(HDC dc, const RECT& part) {
    PROTECTDELETEDOBJECT protect;
    CSheetLayout& layout = m_parts->layout;
    layout.isWhole = true;
    const CSavedContext saved(dc);
    // The origin moves first, so that the clip rectangle can be given in the sheet's coordinates.
    // For a part that begins at y = 1000, the sheet's 1000 lands on the context's 0.
    OffsetWindowOrgEx(dc, part.left, part.top, nullptr);
    IntersectClipRect(dc, part.left, part.top, part.right, part.bottom);
    SelectObject(dc, layout.look.Font());
    SetBkMode(dc, TRANSPARENT);

    m_parts->PaintBands(dc);
    m_parts->PaintRows(dc, part);
    m_parts->PaintChart(dc, part);
    m_parts->PaintFrame(dc);
    // Only the effect on isWhole counts here; the rows returned are dropped.
    for (const RowBand band : CSheetLayout::Bands) layout.RowsIn(band, part);  // some may have been removed meanwhile
    return layout.isWhole;
}

int CSheet::HeaderHeight() const { return m_parts->layout.Areas().header.bottom; }
int CSheet::ListWidth() const { return Width(m_parts->layout.Areas().rows); }

// Takes the leftmost start among the columns at this position or a later one. With columns at
// positions 0 and 2 that start at 0 and 120, position 1 gives 120.
int CSheet::ColumnStart(int position) const {
    long start = ListWidth();
    for (const ColumnArea* area : {&m_parts->layout.Columns().locked, &m_parts->layout.Columns().scrolled}) {
        for (const ShownColumn& column : area->all) {
            if (column.column->GetPosition() >= position) start = std::min(start, column.left);
        }
    }
    return start;
}

// The bands are gone through from top to bottom, so an edge found in a later one replaces the
// earlier. With rows of 20 in a band that starts at 40, an end of 95 gives 80. Where not even the
// first row fits, the header's bottom is returned.
int CSheet::RowEdge(int end) const {
    long edge = m_parts->layout.Areas().header.bottom;
    for (const RowBand band : CSheetLayout::Bands) {
        const std::vector<SheetRow>& rows = m_parts->layout.RowsOf(band);
        const RECT& area = m_parts->layout.AreaOf(band);
        // The last one has its notes below it on the same page.
        const auto bottomOf = [&](const SheetRow& row) {
            // The last row is known by its address, so rows have to come here by reference out of
            // this vector.
            return &row == &rows.back() ? area.bottom : area.top + row.Bottom();
        };
        const auto next = std::ranges::partition_point(rows, [&](const SheetRow& row) { return bottomOf(row) <= end; });
        if (next != rows.begin()) edge = bottomOf(*std::prev(next));
    }
    return end >= Size().cy ? Size().cy : edge;
}

// An end within the chart is put to the chart in its own coordinates. In the list, columns that
// end at 100, 250 and 400 give 250 for an end of 300, and 0 where none fits.
int CSheet::ColumnEdge(int end) const {
    if (end >= Size().cx) return Size().cx;
    const long chart = m_parts->layout.Areas().chart.left;
    if (m_parts->layout.chart && end >= chart) return chart + m_parts->layout.chart->EdgeBefore(end - chart);
    long edge = 0;
    for (const ColumnArea* area : {&m_parts->layout.Columns().locked, &m_parts->layout.Columns().scrolled}) {
        for (const ShownColumn& column : area->all) {
            if (column.Right() <= end) edge = std::max(edge, column.Right());
        }
    }
    return edge;
}
