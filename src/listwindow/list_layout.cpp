#include "listwindow/list_layout.h"

#include <algorithm>

#include "listwindow/column_scroll.h"
#include "listwindow/list_band.h"
#include "listwindow/list_look.h"
#include "listwindow/list_refresh.h"
#include "listwindow/row_height.h"
#include "listwindow/rows/cell_texts.h"
#include "listwindow/rows/tree_layout.h"
#include "model/columns.h"
#include "model/items.h"
#include "platform/dpi.h"
#include "platform/drawing/gdi.h"

namespace {

// The bits of ScrollBarsEnum; the last two have no names there.
constexpr int AlwaysHorizontal = 5, AlwaysVertical = 10, HorizontalPastEnd = 1024, VerticalPastEnd = 2048;

bool HasBits(int value, int bits) { return (value & bits) == bits; }
int SizeOr(long size, int metric) { return size < 0 ? GetSystemMetrics(metric) : DPIScaleX(size); }
int HeightOf(IListBand* band) { return band ? band->GetHeight() : 0; }

ScrollEnd EndOfRows(int bars) {
    if (!(bars & ovVertical)) return ScrollEnd::FirstRow;
    return bars & VerticalPastEnd ? ScrollEnd::LastRow : ScrollEnd::LastPage;
}

CColumnScroll ScrollOf(const ColumnArea& area) {
    std::vector<long> widths;
    for (const ShownColumn& column : area.all) widths.push_back(column.width);
    return CColumnScroll(std::move(widths));
}

}  // namespace

CListLayout::CListLayout(CCellTexts& texts, CListRefresh& refresh)
    : m_texts(texts), m_look(texts.Look()), m_refresh(refresh) {}

void CListLayout::SetClient(SIZE client) {
    m_client = client;
    m_version = 0;
}

const ListAreas& CListLayout::Areas() {
    Update();
    return m_areas;
}

const ColumnAreas& CListLayout::Columns() {
    Update();
    return m_columns;
}

// A bar takes room that may make the other one necessary, so it starts from what is shown and ends when that holds.
void CListLayout::Update() {
    // What is asked meanwhile is answered as far as it got.
    if (m_holds || m_version == m_refresh.LayoutVersion()) return;
    const CHold hold(*this);
    const CIgnoreChanges ignore(m_refresh);
    m_version = m_refresh.LayoutVersion();  // it is done again when a handler removes columns meanwhile
    HoldTopRow();
    Place(m_bars);
    const Bars needed = FindNeededBars();
    if (needed != m_bars) {
        Place(needed);
        const Bars still = FindNeededBars();
        if (still != needed) Place({needed.vertical || still.vertical, needed.horizontal || still.horizontal});
    }
    m_topItem = m_bars.vertical && TopItem() ? TopItem()->GetHandle() : 0;
}

void CListLayout::HoldTopRow() {
    CWindowListItems& items = m_look.Items();
    CWindowListItem* item = m_topItem ? items.FindItem(m_topItem) : nullptr;
    const long row = item ? items.Rows().RowOf(*item) : -1;
    if (row >= 0) m_rowScroll.Renumber(row);
}

void CListLayout::Place(Bars bars) {
    m_bars = bars;
    const ListSettings& settings = m_look.Settings();
    // Where reading starts on the right, the list goes on showing that when columns come or grow.
    const bool holdsRight = settings.rightToLeft && m_columnPosition == MaxColumnPosition();
    BandSizes sizes = {
        .client = m_client,
        .rightToLeft = settings.rightToLeft,
        .chartOnLeft = settings.chartOnLeft,
        .verticalBar = bars.vertical ? SizeOr(settings.scrollWidth, SM_CXVSCROLL) : 0,
        .horizontalBar = bars.horizontal || parts.chartScrolls ? SizeOr(settings.scrollHeight, SM_CYHSCROLL) : 0,
        .chart = parts.chartWidth,
        .overview = parts.overviewHeight,
        .histogram = parts.histogramHeight};
    m_areas = LayOutAreas(sizes);

    // The columns first: headers and rows may be as high as their texts need at these widths.
    CWindowListColumns& columns = m_look.Items().GetColumns();
    if (settings.columnAutoResize) {
        FitColumnsToWidth(columns, Width(m_areas.list));
    } else {
        FitColumnsToContent(columns);
    }
    ColumnPlacing placing = {.rows = m_areas.rows,
                             .lockedCount = settings.countLockedColumns,
                             .rightToLeft = settings.rightToLeft,
                             .scrolledBy = m_columnPosition};
    m_columns = PlaceColumns(columns, placing);
    if (holdsRight || m_columnPosition > MaxColumnPosition()) m_columnPosition = MaxColumnPosition();
    placing.scrolledBy = m_columnPosition;

    sizes.sortBar = ::HeightOf(parts.sortBar);
    sizes.header = ::HeightOf(parts.header);
    sizes.filterBar = ::HeightOf(parts.filterBar);
    sizes.lockedTop = HeightOfLocked(RowBand::Top);
    sizes.lockedBottom = HeightOfLocked(RowBand::Bottom);
    m_areas = LayOutAreas(sizes);
    placing.rows = m_areas.rows;
    m_columns = PlaceColumns(columns, placing);
    m_rowScroll.SetView(Height(m_areas.rows), EndOfRows(settings.scrollBars));
}

CListLayout::Bars CListLayout::FindNeededBars() {
    const ListSettings& settings = m_look.Settings();
    const bool hasColumns = m_columns.TotalWidth() > 0;
    Bars needed;
    needed.vertical = HasBits(settings.scrollBars, AlwaysVertical) ||
                      ((settings.scrollBars & ovVertical) && hasColumns && !m_rowScroll.DoAllFit());
    needed.horizontal = HasBits(settings.scrollBars, AlwaysHorizontal) ||
                        ((settings.scrollBars & ovHorizontal) && !settings.columnAutoResize &&
                         m_columns.TotalWidth() > Width(m_areas.list));
    return needed;
}

long CListLayout::Count() { return m_look.Items().Rows().Count(); }

long CListLayout::HeightOf(long row) {
    CWindowListItem* item = m_look.Items().Rows().At(row);
    if (!item) return 0;
    const CHold hold(*this);
    FitRowHeight(m_texts, m_columns, *item);
    return RowPitch(m_look.Items(), item->height);
}

void CListLayout::FitRow(CWindowListItem& item) {
    Update();
    const CHold hold(*this);
    FitRowHeight(m_texts, m_columns, item);
}

int CListLayout::HeightOfLocked(RowBand band) {
    if (!m_look.Settings().showLockedItems) return 0;
    for (CWindowListItem* item : LockedItems(m_look.Items(), band)) FitRow(*item);
    return static_cast<int>(GetLockedHeight(m_look.Items(), band));
}

CRowGeometry CListLayout::Rows(RowBand band) {
    Update();
    if (band != RowBand::Scrolled) {
        const RECT& area = band == RowBand::Top ? m_areas.lockedTop : m_areas.lockedBottom;
        return CRowGeometry::OfLocked(m_look.Items(), area, band);
    }
    // The geometry goes by the heights that the items have.
    const long top = m_rowScroll.Top();
    long bottom = m_rowScroll.Offset();
    for (long row = top; bottom < Height(m_areas.rows) && row < Count(); row++) bottom += HeightOf(row);
    return CRowGeometry::OfScrolling(m_areas.rows, m_look.Items().Rows().At(top), m_rowScroll.Offset());
}

long CListLayout::MeasureContent(const CWindowListColumnInfo& column) {
    const bool isTree = column.GetIndex() == m_look.Items().settings.treeColumn;
    CTreeLayout tree(m_look);
    long width = 0;
    for (const RowBand band : {RowBand::Top, RowBand::Scrolled, RowBand::Bottom}) {
        const CRowGeometry rows = Rows(band);
        for (const RowSpan& row : rows.Rows()) {
            CWindowListCell* cell = row.item->GetCell(column.GetIndex());
            if (!cell) continue;
            width = std::max(width, MeasureCellWidth(m_texts, *cell) + (isTree ? tree.GetIndentWidth(*row.item) : 0));
        }
    }
    return width;
}

bool CListLayout::DoColumnsFillList() const {
    return m_look.Items().GetColumns().GetVisibleWidth() == Width(m_areas.list);
}

BarState CListLayout::VerticalBar() {
    Update();
    const bool fits = m_rowScroll.DoAllFit();
    BarState bar = {.isShown = m_bars.vertical, .isEnabled = !fits};
    bar.last = std::max(Count() - 1, 0L);
    bar.position = m_rowScroll.Top();
    bar.maxPosition = m_rowScroll.MaxTop();
    bar.page = bar.last - bar.maxPosition + 1;
    return bar;
}

BarState CListLayout::HorizontalBar() {
    Update();
    BarState bar = {.isShown = m_bars.horizontal, .isEnabled = MaxColumnPosition() > 0};
    bar.position = m_columnPosition;
    bar.maxPosition = MaxColumnPosition();
    bar.page = m_look.Settings().scrollBars & HorizontalPastEnd ? 1 : std::max(Width(m_areas.list), 1);
    bar.last = bar.maxPosition + bar.page - 1;
    return bar;
}

long CListLayout::MaxColumnPosition() const {
    const ListSettings& settings = m_look.Settings();
    if (settings.columnAutoResize || !(settings.scrollBars & ovHorizontal)) return 0;
    const long width = m_columns.TotalWidth();
    if (settings.scrollBars & HorizontalPastEnd) return std::max(width - 1, 0L);
    return std::max(width - Width(m_areas.list), 0L);
}

long CListLayout::TopRow() {
    Update();
    return m_rowScroll.Top();
}

ScrollPlace CListLayout::Here() {
    Update();
    return {m_rowScroll.Top(), m_rowScroll.Offset(), m_columnPosition};
}

void CListLayout::ReturnTo(const ScrollPlace& place) {
    MoveRows([&] { m_rowScroll.MoveTo(place.row, place.offset); });
    SetColumnPosition(place.column);
}

long CListLayout::CountFittingRows() {
    Update();
    return m_rowScroll.CountFitting();
}

CWindowListItem* CListLayout::TopItem() { return m_look.Items().Rows().At(TopRow()); }

template <class Move>
void CListLayout::MoveRows(Move move) {
    Update();
    move();
    m_topItem = m_bars.vertical && TopItem() ? TopItem()->GetHandle() : 0;
}

void CListLayout::SetTopRow(long row) {
    MoveRows([&] { m_rowScroll.MoveTo(row); });
}

void CListLayout::ShowRow(long row) {
    if (row < 0) return;
    MoveRows([&] {
        const long top = m_rowScroll.TopToShow(row);
        if (top != m_rowScroll.Top() || row == top) m_rowScroll.MoveTo(top);
    });
}

void CListLayout::StepRows(bool down) {
    const long line = DPIScaleY(m_look.Settings().defaultItemHeight);
    MoveRows([&] { down ? m_rowScroll.StepDown(line) : m_rowScroll.StepUp(line); });
}

long CListLayout::ColumnPosition() {
    Update();
    return m_columnPosition;
}

void CListLayout::SetColumnPosition(long position) {
    Update();
    if (!m_look.Settings().continueColumnScroll && position < MaxColumnPosition()) {
        position = ScrollOf(m_columns.scrolled).Snap(m_columnPosition, position);
    }
    position = std::clamp(position, 0L, MaxColumnPosition());
    if (position == m_columnPosition) return;
    m_columnPosition = position;
    m_columns = PlaceColumns(m_look.Items().GetColumns(), {.rows = m_areas.rows,
                                                           .lockedCount = m_look.Settings().countLockedColumns,
                                                           .rightToLeft = m_look.Settings().rightToLeft,
                                                           .scrolledBy = position});
}

void CListLayout::ShowColumn(const CWindowListColumnInfo& column) {
    Update();
    const std::vector<ShownColumn>& columns = m_columns.scrolled.all;
    const auto found =
        std::find_if(columns.begin(), columns.end(), [&](const ShownColumn& shown) { return shown.column == &column; });
    if (found == columns.end()) return;  // hidden, or locked
    const long position = ScrollOf(m_columns.scrolled)
                              .PositionToShow(found - columns.begin(), m_columnPosition, Width(m_columns.scrolled.rect),
                                              !m_look.Settings().continueColumnScroll);
    SetColumnPosition(position);
}
