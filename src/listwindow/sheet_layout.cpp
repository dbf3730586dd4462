/*
 * Measures a sheet step by step in the constructor and then answers where its parts stand. Bands
 * come first, then the chart, the columns and the rows, since a row's height can be fitted only
 * once the column widths are known; PlaceAll adds it all up. With content.size the size is given
 * and the scroll place of the screen decides where the content begins, otherwise the size follows
 * from the content. Rows are kept by handle and looked up again when they are used, because events
 * fired meanwhile may remove them.
 */
#include "listwindow/sheet_layout.h"

#include <algorithm>

#include "chartpane/chart_areas.h"
#include "chartpane/chart_settings.h"
#include "chartpane/window_pane.h"
#include "listwindow/fitted_heights.h"
#include "listwindow/header/header_bar.h"
#include "listwindow/list_band.h"
#include "listwindow/list_beside_chart.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "model/list_model.h"
#include "platform/drawing/gdi.h"

// About 67 million pixels. It also serves as an unlimited height while columns are placed before
// the rows are measured.
static constexpr long Furthest = 1 << 26;  // that GDI can draw

// The initialisers rely on the order of the members in the class: look reads content, and
// m_hasList reads look and m_list. The list is left out where the chart is at least as wide as the
// client area: in a client width of 800, a chart of 800 leaves no list, one of 500 does. A client
// width of 0 isn't compared, so the list stays.
CSheetLayout::CSheetLayout(CListWithChart& view, const SheetContent& given)
    : content(given),
      look(view.List().Look(), content, content.hasChart && view.Chart().settings.width > 0),
      m_view(view),
      m_list(view.List()),
      m_items(m_list.Model().items),
      m_hasList(content.hasList && (!look.HasChart() || !m_list.Layout().GetClient().cx ||
                                    view.Chart().settings.width < m_list.Layout().GetClient().cx)) {
    MeasureBands();
    if (look.HasChart()) MeasureChart();
    MeasureColumns();
    PlaceColumns({0, 0, m_listWidth, Furthest});  // rows may be as high as their texts need at these widths
    MeasureRows();
    if (content.hasWholeNotes && chart) MeasureNotes();
    PlaceAll();
}

void CSheetLayout::MeasureBands() {
    if (!content.hasBands) return;
    const bool isAsOnScreen = IsOfScreen() && m_list.Layout().GetClient().cx;
    for (const ListBand& band : m_list.Layout().Bands()) {
        const bool isOverview = band.height == &BandSizes::overview, isHeader = band.height == &BandSizes::header;
        // Given items get the column header alone. Otherwise a picture of a given size has all
        // bands, and paper all but the overview.
        if (!content.items.empty() ? isHeader : content.size || !isOverview)
            m_sizes.*band.height = isAsOnScreen ? band.strip.GetHeight() : band.strip.GetPaperHeight();
    }
    // Has to follow the loop, which may have given the histogram a height.
    if (!look.HasChart()) m_sizes.histogram = 0;
}

void CSheetLayout::MeasureChart() {
    const long levels = m_list.Header().LevelCount(), onScreen = m_view.Chart().settings.width;
    const int levelHeight = levels ? m_sizes.header / levels : 0;
    const long splitter = content.size ? 0 : SplitterWidth(m_view.Chart().settings.onResizeControl, m_hasList);
    chart.emplace(m_view.Chart(), levels);
    if (content.dates) {
        m_datesFit = chart->ShowDates(*content.dates, levelHeight);
    } else {
        // With a given size this width is provisional: PlaceAll sets it again once the chart's
        // header has its place.
        chart->ShowWidth(std::max(onScreen - splitter, 0L), levelHeight);
    }
    m_sizes.chart = content.size ? onScreen : chart->Width();
}

void CSheetLayout::MeasureColumns() {
    CWindowListColumns& all = m_list.Model().columns;
    if (content.size) {
        m_listWidth = std::max(content.size->cx - m_sizes.chart, 0L);
        m_scrolledBy = m_list.Layout().LastPlace().column;
        if (m_list.Look().settings.columnAutoResize) m_widths = m_list.Layout().ColumnShares().Share(all, m_listWidth);
    }
    for (auto* column = all.NextVisible(nullptr); column; column = all.NextVisible(column)) {
        // try_emplace keeps a width that Share has already put there and returns it; the column's
        // own width counts only where there is none.
        const long width = m_widths.try_emplace(column->GetIndex(), ShownWidth(column->width)).first->second;
        if (!content.size && m_hasList) m_listWidth += width;
    }
    if (content.beginsAsScrolled && m_hasList) LeaveOutScrolled();
}

// The first column in view may be seen in part: it is there as a whole.
void CSheetLayout::LeaveOutScrolled() {
    const long onLeft = m_list.Layout().LastPlace().column;
    const long onRight = m_listWidth - onLeft - Width(m_list.Layout().Areas().list);
    const bool rightToLeft = m_list.Look().settings.rightToLeft;
    PlaceColumns({0, 0, m_listWidth, Furthest});
    const ColumnArea& scrolled = m_columns.scrolled;
    long leftOut = 0;
    for (const ShownColumn& column : scrolled.all) {
        const long end = rightToLeft ? scrolled.rect.right - column.left : column.Right() - scrolled.rect.left;
        if (end <= (rightToLeft ? onRight : onLeft)) leftOut = std::max(leftOut, end);
    }
    m_listWidth -= leftOut;
    if (!rightToLeft) m_scrolledBy = leftOut;
}

void CSheetLayout::PlaceAll() {
    m_sizes.lockedTop = HeightOf(RowBand::Top);
    m_sizes.lockedBottom = HeightOf(RowBand::Bottom);
    // Added up in 64 bits, as the sum may be more than a long holds before it is compared with
    // Furthest. Beyond that, or where the dates don't fit, client isn't set.
    const int64_t height = int64_t{m_sizes.sortBar} + m_sizes.header + m_sizes.lockedTop + HeightOf(RowBand::Scrolled) +
                           m_roomForNotes + m_sizes.lockedBottom + m_sizes.filterBar + m_sizes.histogram;
    const int64_t width = int64_t{m_listWidth} + m_sizes.chart;
    if (content.size) {
        m_sizes.client = *content.size;
    } else if (m_datesFit && width <= Furthest && height <= Furthest) {
        m_sizes.client = {static_cast<LONG>(width), static_cast<LONG>(height)};
    }
    m_sizes.rightToLeft = m_list.Look().settings.rightToLeft;
    m_sizes.chartOnLeft = content.size && m_list.Look().settings.chartOnLeft;
    m_areas = LayOutAreas(m_sizes);
    PlaceColumns(m_areas.rows);
    if (!content.size || !chart) return;
    const ChartSurroundings surroundings = Surroundings();
    const RECT header = PlaceChart(surroundings).header;
    chart->ShowWidth(Width(header), surroundings.headerLevels ? Height(header) / surroundings.headerLevels : 0);
}

void CSheetLayout::PlaceColumns(const RECT& rows) {
    const ListSettings& settings = m_list.Look().settings;
    m_columns = ::PlaceColumns(m_list.Model().columns, {.rows = rows,
                                                        .lockedCount = settings.countLockedColumns,
                                                        .rightToLeft = settings.rightToLeft,
                                                        .scrolledBy = m_scrolledBy,
                                                        .widths = m_widths});
}

void CSheetLayout::AddRow(RowBand band, CWindowListItem* item) {
    if (!item || item->height <= 0) return;  // the host or a filter hides the row
    // Measuring may fire events in which the host removes the item. So the handle is taken before,
    // and an item that has none afterwards isn't added.
    const HITEM handle = item->GetHandle();
    const RowNeed ofBars = chart ? chart->NeedOf(*item, item->height) : RowNeed();
    const long height = FittedHeight(texts, m_columns, *item, ofBars);
    if (!item->GetHandle()) return;
    std::vector<SheetRow>& all = m_rows[static_cast<size_t>(band)];
    // Rows are stacked by pitch: after a row at 40 with a pitch of 20 the next one begins at 60.
    const RowSpan row = SpanOf(*item, all.empty() ? 0 : all.back().Bottom(), height);
    all.push_back({handle, row.top, row.height, row.pitch});
}

// A picture of a given size begins with the row that stands first on the screen, and has as many as there is room for.
void CSheetLayout::MeasureRows() {
    const auto screen = texts.ScreenContext();  // one for all of them
    if (!content.items.empty()) {
        for (const HITEM item : content.items) AddRow(RowBand::Scrolled, m_items.FindItem(item));
        return;
    }
    if (!content.rows && m_list.Look().settings.showLockedItems) {
        for (const RowBand band : {RowBand::Top, RowBand::Bottom}) {
            // Count and item are asked for anew in each turn, since AddRow may fire events that
            // change them.
            for (long i = 0; i < LockedItems(m_items, band).Count(); i++)
                AddRow(band, LockedItems(m_items, band).At(i));
        }
    }
    const RowRange range = content.rows.value_or(RowRange{});
    const ScrollPlace onScreen = m_list.Layout().LastPlace();
    const bool isScrolled = content.size && !content.rows;
    // The offset is negative. For a picture 300 high with 7 pixels scrolled out, rows are added
    // until they are more than 307 high, because they are all moved up by 7 afterwards.
    const long most = content.size ? content.size->cy - std::min(onScreen.offset, 0L) : Furthest;
    for (long row = isScrolled ? onScreen.row : std::max(range.first, 0L); row <= range.last; row++) {
        CWindowListItem* item = m_items.Rows().At(row);
        if (!item || HeightOf(RowBand::Scrolled) > most) break;
        AddRow(RowBand::Scrolled, item);
    }
    if (isScrolled) {
        for (SheetRow& row : m_rows[static_cast<size_t>(RowBand::Scrolled)]) row.top += onScreen.offset;
    }
}

void CSheetLayout::MeasureNotes() {
    const long end = HeightOf(RowBand::Scrolled);
    for (const SheetRow& row : RowsOf(RowBand::Scrolled)) {
        const CWindowListItem* item = m_items.FindItem(row.item);
        const long below = item ? chart->NotesBelow(*item, row.height) : 0;
        // The notes count from the row's top: where they reach 35 down from a row at 80 and the
        // rows end at 100, 15 pixels are added.
        if (below) m_roomForNotes = std::max(m_roomForNotes, row.top + below - end);
    }
}

ChartSurroundings CSheetLayout::Surroundings() const {
    ChartSurroundings surroundings = ChartBeside(m_view, m_areas);
    // This can only turn the selection off: it shows where both the view and the content have it.
    surroundings.showsSelection &= content.showsSelection;
    surroundings.hasSplitters = content.size.has_value();
    if (!surroundings.hasSplitters) surroundings.splitterWidth = 0;
    return surroundings;
}

const RECT& CSheetLayout::AreaOf(RowBand band) const {
    return band == RowBand::Top ? m_areas.lockedTop : band == RowBand::Bottom ? m_areas.lockedBottom : m_areas.rows;
}

CRowGeometry CSheetLayout::RowsIn(RowBand band, const RECT& part) {
    const std::vector<SheetRow>& all = RowsOf(band);
    RECT area = AreaOf(band);
    const long top = area.top;
    // Bottoms grow from row to row, so the first one can be searched for by halving. With the band
    // at 40 and rows of 20, a part from 75 to 100 gets the rows at 60 and 80.
    auto first = std::ranges::partition_point(all, [&](const SheetRow& row) { return top + row.Bottom() <= part.top; });
    if (first == all.end() && first != all.begin()) --first;
    std::vector<RowSpan> spans;
    for (; first != all.end() && top + first->top < part.bottom; ++first) {
        CWindowListItem* item = m_items.FindItem(first->item);
        if (item) spans.push_back({item, top + first->top, first->height, first->pitch});
        isWhole &= item != nullptr;
    }
    if (band != RowBand::Scrolled) return CRowGeometry::OfGiven(area, std::move(spans));
    area.top = std::clamp(part.top, area.top, area.bottom);
    // While more rows follow, the area ends with the part. After the last row it keeps its own
    // bottom, so that it takes in the room below the rows.
    if (first != all.end()) area.bottom = std::clamp(part.bottom, area.top, area.bottom);
    return CRowGeometry::OfGiven(area, std::move(spans));
}

std::optional<RowSpan> CSheetLayout::FindRow(const CWindowListItem& item) {
    // The rows don't change after the constructor, so the map is filled once. An item listed twice
    // is found at its later place.
    if (m_places.empty()) {
        for (const RowBand band : Bands) {
            for (size_t i = 0; i < RowsOf(band).size(); i++) m_places[RowsOf(band)[i].item] = {band, i};
        }
    }
    const auto found = m_places.find(item.GetHandle());
    if (found == m_places.end()) return std::nullopt;
    const auto [band, index] = found->second;
    const SheetRow& row = RowsOf(band)[index];
    return RowSpan{m_items.FindItem(row.item), AreaOf(band).top + row.top, row.height, row.pitch};
}
