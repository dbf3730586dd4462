#include "listwindow/sheet.h"

#include <algorithm>
#include <array>
#include <unordered_map>

#include "cells/cell_texts.h"
#include "cells/column_area.h"
#include "cells/list_look_of.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_settings.h"
#include "chartpane/chart_sheet.h"
#include "chartpane/histogram/histogram.h"
#include "chartpane/window_pane.h"
#include "listwindow/content_sizes.h"
#include "listwindow/header/header_bar.h"
#include "listwindow/list_band.h"
#include "listwindow/list_beside_chart.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_painter.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "listwindow/window_look.h"
#include "model/columns.h"
#include "model/list_model.h"
#include "platform/deferred_deletion.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/pattern_line.h"

namespace {

constexpr long Furthest = 1 << 26;  // that GDI can draw

// What the screen shows of the user's work is left out.
class CPaperLook final : public CListLookOf {
public:
    CPaperLook(CWindowLook& look, const SheetContent& content, bool hasChart)
        : CListLookOf(look),
          m_showsSelection(content.showsSelection),
          m_hasPicture(content.size && !content.backColor),
          m_hasChart(hasChart),
          m_levelsDeeper(content.levelsDeeper) {
        if (!content.backColor && !content.foreColor) return;
        ListSettings& recoloured = m_recoloured.emplace(look.settings);
        if (content.backColor) {
            recoloured.backColor = recoloured.backColorLock = content.backColor;
            recoloured.backColorAlternate = 0;
        }
        if (content.foreColor) recoloured.foreColor = recoloured.foreColorLock = content.foreColor;
    }

    const ListSettings& Settings() const override { return m_recoloured ? *m_recoloured : m_look.Settings(); }
    bool HasFocus() const override { return m_showsSelection && m_look.HasFocus(); }
    bool IsSelected(const CWindowListItem& item) const override { return m_showsSelection && m_look.IsSelected(item); }
    const CWindowListItem* FocusItem() const override { return m_showsSelection ? m_look.FocusItem() : nullptr; }
    long LevelsDeeper() const override { return m_levelsDeeper; }
    bool HasPicture() const override { return m_hasPicture && m_look.HasPicture(); }
    bool HasChart() const override { return m_hasChart; }

private:
    const bool m_showsSelection, m_hasPicture, m_hasChart;
    const long m_levelsDeeper;
    std::optional<ListSettings> m_recoloured;
};

// Its top counts from the top of its band.
struct SheetRow {
    HITEM item;
    long top, height, pitch;
    long Bottom() const { return top + pitch; }
};

constexpr RowBand Bands[] = {RowBand::Top, RowBand::Scrolled, RowBand::Bottom};

}  // namespace

struct CSheet::Parts {
    Parts(CListWithChart& view, const SheetContent& content);

    void MeasureBands();
    void MeasureChart();
    void MeasureColumns();
    void PlaceColumns(const RECT& rows);
    void MeasureRows();
    void PlaceAll();
    void AddRow(RowBand band, CWindowListItem* item);
    long HeightOf(RowBand band) const { return RowsOf(band).empty() ? 0 : std::max(RowsOf(band).back().Bottom(), 0L); }
    std::vector<SheetRow>& RowsOf(RowBand band) { return rows[static_cast<size_t>(band)]; }
    const std::vector<SheetRow>& RowsOf(RowBand band) const { return rows[static_cast<size_t>(band)]; }
    const RECT& AreaOf(RowBand band) const;

    ChartSurroundings Surroundings() const;
    CRowGeometry RowsIn(RowBand band, const RECT& part);
    std::optional<RowSpan> FindRow(const CWindowListItem& item);
    const Loads& GetLoads();
    void PaintChart(HDC dc, const RECT& part);
    void PaintFrame(HDC dc) const;

    CListWithChart& view;
    CWindowList& list;
    CWindowListItems& items;
    const SheetContent content;
    const bool hasChart, hasList;
    CPaperLook look;
    CCellTexts texts{look};
    std::optional<CChartSheet> chart;
    std::optional<Loads> loads;  // of the histogram, once it is painted

    BandSizes sizes;
    ListAreas areas = {};
    std::map<long, long> widths;  // of the columns, by their index
    long listWidth = 0, scrolledBy = 0;
    ColumnAreas columns;
    std::array<std::vector<SheetRow>, 3> rows;                     // by RowBand
    std::unordered_map<HITEM, std::pair<RowBand, size_t>> places;  // of them, once somebody has asked
    bool isWhole = true;
};

CSheet::Parts::Parts(CListWithChart& view, const SheetContent& content)
    : view(view),
      list(view.List()),
      items(list.Model().items),
      content(content),
      hasChart(content.hasChart && view.Chart().settings.width > 0),
      hasList(content.hasList && (!hasChart || !list.Layout().GetClient().cx ||
                                  view.Chart().settings.width < list.Layout().GetClient().cx)),
      look(list.Look(), content, hasChart) {
    MeasureBands();
    if (hasChart) MeasureChart();
    MeasureColumns();
    PlaceColumns({0, 0, listWidth, Furthest});  // rows may be as high as their texts need at these widths
    MeasureRows();
    PlaceAll();
}

void CSheet::Parts::MeasureBands() {
    if (!content.hasBands) return;
    for (const ListBand& band : list.Layout().Bands()) {
        const bool isOverview = band.height == &BandSizes::overview, isHeader = band.height == &BandSizes::header;
        if (!content.items.empty() ? isHeader : content.size || !isOverview)
            sizes.*band.height = band.strip.GetPaperHeight();
    }
    if (!hasChart) sizes.histogram = 0;
}

void CSheet::Parts::MeasureChart() {
    const long levels = list.Header().LevelCount(), onScreen = view.Chart().settings.width;
    const int levelHeight = levels ? sizes.header / levels : 0;
    const long splitter = content.size ? 0 : SplitterWidth(view.Chart().settings.onResizeControl, hasList);
    chart.emplace(view.Chart(), levels);
    if (content.dates) {
        chart->ShowDates(*content.dates, levelHeight);
    } else {
        chart->ShowWidth(std::max(onScreen - splitter, 0L), levelHeight);
    }
    sizes.chart = content.size ? onScreen : chart->Width();
}

void CSheet::Parts::MeasureColumns() {
    CWindowListColumns& all = list.Model().columns;
    if (content.size) {
        listWidth = std::max(content.size->cx - sizes.chart, 0L);
        scrolledBy = list.Layout().LastPlace().column;
        if (list.Look().settings.columnAutoResize) widths = ShareWidth(all, listWidth);
    }
    for (auto* column = all.NextVisible(nullptr); column; column = all.NextVisible(column)) {
        const long width = widths.try_emplace(column->GetIndex(), column->width).first->second;
        if (!content.size && hasList) listWidth += width;
    }
}

void CSheet::Parts::PlaceAll() {
    sizes.lockedTop = HeightOf(RowBand::Top);
    sizes.lockedBottom = HeightOf(RowBand::Bottom);
    const int64_t height = int64_t{sizes.sortBar} + sizes.header + sizes.lockedTop + HeightOf(RowBand::Scrolled) +
                           sizes.lockedBottom + sizes.filterBar + sizes.histogram;
    const int64_t width = int64_t{listWidth} + sizes.chart;
    if (content.size) {
        sizes.client = *content.size;
    } else if (width <= Furthest && height <= Furthest) {
        sizes.client = {static_cast<LONG>(width), static_cast<LONG>(height)};
    }
    sizes.rightToLeft = list.Look().settings.rightToLeft;
    sizes.chartOnLeft = content.size && list.Look().settings.chartOnLeft;
    areas = LayOutAreas(sizes);
    PlaceColumns(areas.rows);
    if (!content.size || !chart) return;
    const ChartSurroundings surroundings = Surroundings();
    const RECT header = PlaceChart(surroundings).header;
    chart->ShowWidth(Width(header), surroundings.headerLevels ? Height(header) / surroundings.headerLevels : 0);
}

void CSheet::Parts::PlaceColumns(const RECT& rows) {
    const ListSettings& settings = list.Look().settings;
    columns = ::PlaceColumns(list.Model().columns, {.rows = rows,
                                                    .lockedCount = settings.countLockedColumns,
                                                    .rightToLeft = settings.rightToLeft,
                                                    .scrolledBy = scrolledBy,
                                                    .widths = widths});
}

void CSheet::Parts::AddRow(RowBand band, CWindowListItem* item) {
    if (!item || item->height <= 0) return;  // the host or a filter hides the row
    const HITEM handle = item->GetHandle();
    const RowNeed ofBars = chart ? chart->NeedOf(*item, item->height) : RowNeed();
    const long height = FittedHeight(texts, columns, *item, ofBars);
    if (!item->GetHandle()) return;
    std::vector<SheetRow>& all = RowsOf(band);
    const RowSpan row = SpanOf(*item, all.empty() ? 0 : all.back().Bottom(), height);
    all.push_back({handle, row.top, row.height, row.pitch});
}

// A picture of a given size begins with the row that stands first on the screen, and has as many as there is room for.
void CSheet::Parts::MeasureRows() {
    if (!content.items.empty()) {
        for (const HITEM item : content.items) AddRow(RowBand::Scrolled, items.FindItem(item));
        return;
    }
    if (!content.rows && list.Look().settings.showLockedItems) {
        for (const RowBand band : {RowBand::Top, RowBand::Bottom}) {
            for (long i = 0; i < LockedItems(items, band).Count(); i++) AddRow(band, LockedItems(items, band).At(i));
        }
    }
    const RowRange range = content.rows.value_or(RowRange{});
    const ScrollPlace onScreen = list.Layout().LastPlace();
    const bool isScrolled = content.size && !content.rows;
    const long most = content.size ? content.size->cy - std::min(onScreen.offset, 0L) : Furthest;
    for (long row = isScrolled ? onScreen.row : std::max(range.first, 0L); row <= range.last; row++) {
        CWindowListItem* item = items.Rows().At(row);
        if (!item || HeightOf(RowBand::Scrolled) > most) break;
        AddRow(RowBand::Scrolled, item);
    }
    if (isScrolled) {
        for (SheetRow& row : RowsOf(RowBand::Scrolled)) row.top += onScreen.offset;
    }
}

const RECT& CSheet::Parts::AreaOf(RowBand band) const {
    return band == RowBand::Top ? areas.lockedTop : band == RowBand::Bottom ? areas.lockedBottom : areas.rows;
}

ChartSurroundings CSheet::Parts::Surroundings() const {
    ChartSurroundings surroundings = ChartBeside(view, areas);
    surroundings.showsSelection &= content.showsSelection;
    surroundings.hasSplitters = content.size.has_value();
    if (!surroundings.hasSplitters) surroundings.splitterWidth = 0;
    return surroundings;
}

// Those that the part cuts, and the last one where it lies below all of them: what goes on there is in step with it.
CRowGeometry CSheet::Parts::RowsIn(RowBand band, const RECT& part) {
    const std::vector<SheetRow>& all = RowsOf(band);
    RECT area = AreaOf(band);
    const long top = area.top;
    auto first = std::ranges::partition_point(all, [&](const SheetRow& row) { return top + row.Bottom() <= part.top; });
    if (first == all.end() && first != all.begin()) --first;
    std::vector<RowSpan> spans;
    for (; first != all.end() && top + first->top < part.bottom; ++first) {
        CWindowListItem* item = items.FindItem(first->item);
        if (item) spans.push_back({item, top + first->top, first->height, first->pitch});
        isWhole &= item != nullptr;
    }
    if (band != RowBand::Scrolled) return CRowGeometry::OfGiven(area, std::move(spans));
    area.top = std::clamp(part.top, area.top, area.bottom);
    if (first != all.end()) area.bottom = std::clamp(part.bottom, area.top, area.bottom);
    return CRowGeometry::OfGiven(area, std::move(spans));
}

std::optional<RowSpan> CSheet::Parts::FindRow(const CWindowListItem& item) {
    if (places.empty()) {
        for (const RowBand band : Bands) {
            for (size_t i = 0; i < RowsOf(band).size(); i++) places[RowsOf(band)[i].item] = {band, i};
        }
    }
    const auto found = places.find(item.GetHandle());
    if (found == places.end()) return std::nullopt;
    const auto [band, index] = found->second;
    const SheetRow& row = RowsOf(band)[index];
    return RowSpan{items.FindItem(row.item), AreaOf(band).top + row.top, row.height, row.pitch};
}

const Loads& CSheet::Parts::GetLoads() {
    if (!loads) loads = sizes.histogram ? chart->SumLoads(RowsIn(RowBand::Scrolled, areas.drawing)) : Loads();
    return *loads;
}

// The origin goes to its upper left corner, as in its own window.
void CSheet::Parts::PaintChart(HDC dc, const RECT& part) {
    const RECT& place = areas.chart;
    if (!chart || IsRectEmpty(&place) || !RectVisible(dc, &place)) return;
    const CSavedContext saved(dc);
    IntersectClipRect(dc, place.left, place.top, place.right, place.bottom);
    OffsetWindowOrgEx(dc, -place.left, -place.top, nullptr);
    const ChartSurroundings surroundings = Surroundings();
    const auto moved = [&](RowSpan row) {
        row.top -= place.top;
        return row;
    };
    CShownRows::Bands shown = {RowsIn(RowBand::Top, part).MovedTo(0, Width(place), -place.top),
                               RowsIn(RowBand::Scrolled, part).MovedTo(0, Width(place), -place.top),
                               RowsIn(RowBand::Bottom, part).MovedTo(0, Width(place), -place.top)};
    RECT rowsArea = areas.rows, shownPart = part;
    OffsetRect(&rowsArea, 0, -place.top);
    OffsetRect(&shownPart, -place.left, -place.top);
    const SheetRows sheet = {
        .area = rowsArea,
        .part = shownPart,
        .first = RowsOf(RowBand::Scrolled).empty() ? nullptr : items.FindItem(RowsOf(RowBand::Scrolled).front().item),
        .isPaper = !content.size,
        .showsSelection = content.showsSelection,
        .find = [&](const CWindowListItem& item) {
            const std::optional<RowSpan> row = FindRow(item);
            return row ? std::optional(moved(*row)) : std::nullopt;
        }};
    chart->Paint(dc, std::move(shown), sheet, surroundings, content.size.has_value(), GetLoads());
}

// Where the list has lines, dots run around it and below each band.
void CSheet::Parts::PaintFrame(HDC dc) const {
    const ListSettings& settings = list.Look().settings;
    if (settings.drawGridLines == ovNoLines || content.size || !content.hasBands) return;
    const COLORREF colour = ColourValue(settings.gridLineColor);
    const long right = sizes.client.cx, bottom = sizes.client.cy;
    const auto below = [&](long y) { DrawLineH(dc, 0, right, y - 1, colour, LinePattern::Dots); };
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
          PROTECTDELETEDOBJECT protect;  // measuring texts fires events
          return std::make_unique<Parts>(view, content);
      }()) {}

CSheet::~CSheet() = default;

SIZE CSheet::Size() const { return m_parts->sizes.client; }

bool CSheet::Paint(HDC dc, const RECT& part) {
    PROTECTDELETEDOBJECT protect;
    Parts& parts = *m_parts;
    parts.isWhole = true;
    const CSavedContext saved(dc);
    OffsetWindowOrgEx(dc, part.left, part.top, nullptr);
    IntersectClipRect(dc, part.left, part.top, part.right, part.bottom);
    SelectObject(dc, parts.look.Font());
    SetBkMode(dc, TRANSPARENT);

    for (const ListBand& band : parts.list.Layout().Bands()) {
        const RECT& rect = parts.areas.*band.place;
        if (IsRectEmpty(&rect) || !RectVisible(dc, &rect)) continue;
        const CIntersectClipRect onlyBand(dc, rect);
        if (band.height == &BandSizes::histogram) {
            parts.view.Chart().Histogram().PaintScales(dc, rect, parts.GetLoads(), parts.Surroundings());
        } else {
            band.strip.PaintOnPaper(dc, rect, parts.columns);
        }
    }
    PaintAboveChart(dc, parts.areas, parts.list.Look(), parts.list.Header().settings);
    for (const RowBand band : Bands) {
        const CRowGeometry rows = parts.RowsIn(band, part);
        for (const ColumnArea* area : {&parts.columns.locked, &parts.columns.scrolled}) {
            PaintRowsOver(dc, parts.texts, rows, *area, parts.look.HasPicture() ? &parts.list.Look().picture : nullptr);
        }
    }
    PaintEdgeAbove(dc, parts.list.Look().settings, parts.areas.lockedBottom);
    parts.PaintChart(dc, part);
    parts.PaintFrame(dc);
    for (const RowBand band : Bands) parts.RowsIn(band, part);  // a handler may have removed some meanwhile
    return parts.isWhole;
}

int CSheet::HeaderHeight() const { return m_parts->areas.header.bottom; }
int CSheet::ListWidth() const { return Width(m_parts->areas.rows); }

int CSheet::ColumnStart(int position) const {
    for (const ColumnArea* area : {&m_parts->columns.locked, &m_parts->columns.scrolled}) {
        if (position < std::ssize(area->all)) return area->all[std::max(position, 0)].left;
        position -= static_cast<int>(area->all.size());
    }
    return ListWidth();
}

int CSheet::RowEdge(int end) const {
    long edge = m_parts->areas.header.bottom;
    for (const RowBand band : Bands) {
        const std::vector<SheetRow>& rows = m_parts->RowsOf(band);
        const long top = m_parts->AreaOf(band).top;
        const auto next =
            std::ranges::partition_point(rows, [&](const SheetRow& row) { return top + row.Bottom() <= end; });
        if (next != rows.begin()) edge = top + std::prev(next)->Bottom();
    }
    return end >= Size().cy ? Size().cy : edge;
}

int CSheet::ColumnEdge(int end) const {
    if (end >= Size().cx) return Size().cx;
    const long chart = m_parts->areas.chart.left;
    if (m_parts->chart && end >= chart) return chart + m_parts->chart->EdgeBefore(end - chart);
    long edge = 0;
    for (const ColumnArea* area : {&m_parts->columns.locked, &m_parts->columns.scrolled}) {
        for (const ShownColumn& column : area->all) {
            if (column.Right() <= end) edge = std::max(edge, column.Right());
        }
    }
    return edge;
}
