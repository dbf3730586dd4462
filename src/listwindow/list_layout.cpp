/*
 * Works out where the bands, columns and rows of the list stand and keeps the result until a
 * change outdates it. Questions such as Areas, Columns, Rows and Bar first go through Update,
 * which compares m_laidOut with the refresh state and runs LayOut when it is behind; LayOut calls
 * Place for each guess at the scroll bars. Setting m_laidOut to 0 asks for a new layout without
 * doing it at once. The scroll position asks back for row heights through IRowHeights, and
 * m_isUpdating keeps questions that arrive during a layout from starting another.
 */
#include "listwindow/list_layout.h"

#include <algorithm>

#include "cells/cell_texts.h"
#include "cells/list_look.h"
#include "chartpane/chart_room.h"
#include "listwindow/list_band.h"
#include "listwindow/list_refresh.h"
#include "model/column_tree.h"
#include "model/columns.h"
#include "model/items.h"
#include "platform/deferred_deletion.h"
#include "platform/dpi.h"
#include "platform/drawing/gdi.h"

namespace {

constexpr int AlwaysHorizontal = 5, AlwaysVertical = 10;  // bits of ScrollBarsEnum

// All of the bits must be set: for 5, a value of 1 fails and 15 passes.
bool HasBits(int value, int bits) { return (value & bits) == bits; }
// A negative size stands for the system's own metric; others are scaled to the DPI.
int SizeOr(long size, int metric) { return size < 0 ? GetSystemMetrics(metric) : DPIScaleX(size); }

}  // namespace

CListLayout::CListLayout(CCellTexts& texts, CListRefresh& refresh, std::vector<ListBand> bands, IChartRoom& chart)
    : m_texts(texts),
      m_look(texts.Look()),
      m_refresh(refresh),
      m_bands(std::move(bands)),
      m_chart(chart),
      m_heights(texts, refresh, chart),
      m_widths(texts, refresh),
      m_position(*this, m_look) {}

void CListLayout::SetClient(SIZE client) {
    m_client = client;
    m_laidOut = 0;
}

const ListAreas& CListLayout::Areas() {
    Update();
    return m_areas;
}

const ColumnAreas& CListLayout::Columns() {
    Update();
    // The reference is good only until the next PlaceColumns, which puts another object into
    // m_columns.
    return *m_columns;
}

CScrollPosition& CListLayout::Position() {
    Update();
    return m_position;
}

// Changes that rank below Refresh::Rows leave every place as it is and need no layout.
bool CListLayout::IsUpToDate() const { return m_refresh.ChangedSince(m_laidOut) < Refresh::Rows; }

// Measuring texts fires events. What their handlers ask is answered as far as the layout got; what they change is laid
// out too, unless they never stop.
void CListLayout::Update() {
    if (m_isUpdating || m_refresh.IsMeasuring()) return;
    if (m_changedRows.empty() && IsUpToDate()) return;
    PROTECTDELETEDOBJECT protect;  // the handlers may remove what is being measured
    // Comes before the loop because it may set m_laidOut to 0 and so call for a full layout.
    if (!m_changedRows.empty()) MeasureChangedRows();
    constexpr int MostRounds = 4;
    for (int round = 0; round < MostRounds && !IsUpToDate(); round++) {
        // Taken before the layout, so a change made by a handler during it counts as later and
        // leads to another round.
        m_laidOut = m_refresh.Now();
        LayOut();
    }
    // Whatever the last round left open counts as done. Otherwise handlers that change something
    // each time would cause four more rounds at every question.
    m_laidOut = m_refresh.Now();
}

void CListLayout::RowChanged(const CWindowListItem& item) {
    m_widths.Forget(item);
    if (m_refresh.IsMeasuring()) return;  // its caption is being asked for
    m_heights.Forget(item);
    if (m_changedRows.size() < FewRows) {
        // Kept by handle, since the row may be gone before it is measured, and with its old height
        // to compare with. Once FewRows are waiting, a full layout takes over.
        m_changedRows.emplace_back(item.GetHandle(), item.height);
    } else {
        m_widths.RowChanged(item);
        m_laidOut = 0;
    }
}

// Others move only when one of them needs another height.
void CListLayout::MeasureChangedRows() {
    // The list is emptied first: rows reported during the measuring go into the new one and don't
    // disturb this loop.
    for (const auto& [handle, height] : std::exchange(m_changedRows, {})) {
        CWindowListItem* item = m_look.Items().FindItem(handle);
        if (!item) continue;
        m_heights.Fit(*item, m_columns);
        // A row noted at 18 that fits at 18 again leaves the layout standing; at 36 those below it
        // must move, so all is laid out.
        if (m_widths.MeasureAgain(*item) || item->height != height) m_laidOut = 0;
    }
}

// A bar takes room that may make the other one necessary, and gives room back that may make it needless. So it starts
// from what is shown and ends when that holds.
void CListLayout::LayOut() {
    // Clears the flag however LayOut ends. The assignment below yields m_isUpdating itself, which
    // is what the reference binds to.
    struct Updating {
        bool& isUnderWay;
        ~Updating() { isUnderWay = false; }
    } updating{m_isUpdating = true};
    const auto screen = m_texts.ScreenContext();  // one for all that is measured

    // All rows are fitted anew, so single ones needn't wait. Cleared at the start, so that those
    // reported from here on are kept.
    m_changedRows.clear();
    SettleFamilies(m_look.Items().GetColumns());
    m_look.Items().Groups().ShowTree();
    m_position.FindTopRow();
    Place(m_bars);
    const Bars needed = FindNeededBars();
    if (needed != m_bars) {
        Place(needed);
        const Bars still = FindNeededBars();
        // If no bar is shown and the rows need the vertical one, it may narrow the list until the
        // columns need the horizontal one: that is more, so both are placed. If the second look
        // merely drops a bar, its answer is taken. If it swaps one for the other, both are shown,
        // as there is no further look and the two could alternate forever.
        const bool isLess = still.vertical <= needed.vertical && still.horizontal <= needed.horizontal;
        if (still != needed) {
            Place(isLess ? still : Bars{needed.vertical || still.vertical, needed.horizontal || still.horizontal});
        }
    }
    m_position.KeepTopRow(m_bars.vertical);
}

// Lays out the areas twice. The first pass has no heights for strips and locked rows and serves to
// find the widths; the second has them and gives the final places.
void CListLayout::Place(Bars bars) {
    m_bars = bars;
    const ListSettings& settings = m_look.Settings();
    const ChartExtent chart = m_chart.Extent();
    // The strip at the bottom is also kept when only the chart has a scroll bar. The list's own
    // bar is then still hidden, as m_bars says.
    BandSizes sizes = {
        .client = m_client,
        .rightToLeft = settings.rightToLeft,
        .chartOnLeft = settings.chartOnLeft,
        .verticalBar = bars.vertical ? SizeOr(settings.scrollWidth, SM_CXVSCROLL) : 0,
        .horizontalBar = bars.horizontal || chart.hasScrollBar ? SizeOr(settings.scrollHeight, SM_CYHSCROLL) : 0,
        .chart = chart.width};
    m_areas = LayOutAreas(sizes);

    // The columns first: headers and rows may be as high as their texts need at these widths.
    FitColumns(Width(m_areas.list));
    PlaceColumns(m_areas.rows);
    m_heights.ForgetAll();  // at other widths, as before a scroll bar took its room
    m_widths.ForgetGone();
    m_position.SetColumns(*m_columns, Width(m_areas.list));

    for (const ListBand& band : m_bands) sizes.*band.height = band.strip.GetHeight();
    sizes.lockedTop = HeightOfLocked(RowBand::Top);
    sizes.lockedBottom = HeightOfLocked(RowBand::Bottom);
    m_areas = LayOutAreas(sizes);
    // The widths are the same as above, but the rows area has moved and shrunk by the heights just
    // found.
    PlaceColumns(m_areas.rows);
    m_position.SetRowRoom(Height(m_areas.rows));
}

// To the list or to their content, as the settings have it.
void CListLayout::FitColumns(long listWidth) {
    CWindowListColumns& columns = m_look.Items().GetColumns();
    if (m_look.Settings().columnAutoResize) return m_shares.Fit(columns, listWidth);
    // Measuring a column fires events, whose handlers may remove others.
    for (auto* column = columns.NextVisible(nullptr); column; column = columns.NextVisible(column)) {
        if (column->widthAutoResize) columns.FitWidth(*column, 0);
    }
}

void CListLayout::PlaceColumns(const RECT& rows) {
    const ListSettings& settings = m_look.Settings();
    // A new object each time, never a change to the old one: whoever still holds that keeps widths
    // that belong together. The leading colons pick the free function, not this method.
    m_columns = std::make_shared<const ColumnAreas>(
        ::PlaceColumns(m_look.Items().GetColumns(), {.rows = rows,
                                                     .lockedCount = settings.countLockedColumns,
                                                     .rightToLeft = settings.rightToLeft,
                                                     .scrolledBy = m_position.Here().column}));
}

// Judges by the columns and row room that Place has just set, so it must follow a Place. With
// columns 520 wide in a list of 500 the horizontal bar is needed, unless columnAutoResize squeezes
// them in. Without any width there is nothing to scroll, so the rows don't ask for a bar either.
CListLayout::Bars CListLayout::FindNeededBars() {
    const ListSettings& settings = m_look.Settings();
    const long width = m_columns->TotalWidth();
    Bars needed;
    needed.vertical = HasBits(settings.scrollBars, AlwaysVertical) ||
                      ((settings.scrollBars & ovVertical) && width > 0 && !m_position.DoRowsFit());
    needed.horizontal =
        HasBits(settings.scrollBars, AlwaysHorizontal) ||
        ((settings.scrollBars & ovHorizontal) && !settings.columnAutoResize && width > Width(m_areas.list));
    return needed;
}

long CListLayout::Count() { return m_look.Items().Rows().Count(); }

long CListLayout::HeightOf(long row) {
    // Fitting may run handlers that remove the item, which is still read below.
    PROTECTDELETEDOBJECT protect;
    CWindowListItem* item = m_look.Items().Rows().At(row);
    if (!item) return 0;
    m_heights.Fit(*item, m_columns);
    return RowPitch(m_look.Items(), item->height);
}

void CListLayout::FitRow(CWindowListItem& item) {
    // Stands before Update, whose handlers may already remove the item.
    PROTECTDELETEDOBJECT protect;
    Update();
    m_heights.Fit(item, m_columns);
}

int CListLayout::HeightOfLocked(RowBand band) {
    if (!m_look.Settings().showLockedItems) return 0;
    const CItemList& locked = LockedItems(m_look.Items(), band);
    // Fitted before their heights are added up. The count is read at each step because fitting may
    // change it.
    for (long i = 0; i < locked.Count(); i++) m_heights.Fit(*locked.At(i), m_columns);
    return static_cast<int>(GetLockedHeight(m_look.Items(), band));
}

CRowGeometry CListLayout::Rows(RowBand band) {
    Update();
    if (band != RowBand::Scrolled) {
        const RECT& area = band == RowBand::Top ? m_areas.lockedTop : m_areas.lockedBottom;
        return CRowGeometry::OfLocked(m_look.Items(), area, band);
    }
    if (m_lifted) return CRowGeometry::OfGiven(m_areas.rows, AroundGap().rows);
    // The geometry goes by the heights that the items have.
    const auto screen = m_texts.ScreenContext();
    const auto [top, offset, column] = m_position.Here();
    long bottom = offset;
    // Only the heights matter here, not the sum. With room for 100, an offset of -10 and rows of
    // 30, bottom goes 20, 50, 80, 110, so four rows are fitted.
    for (long row = top; bottom < Height(m_areas.rows) && row < Count(); row++) bottom += HeightOf(row);
    return CRowGeometry::OfScrolling(m_areas.rows, m_position.TopItem(), offset);
}

bool CListLayout::IsLifted(const CWindowListItem& item) const {
    if (!m_lifted) return false;
    CWindowListItems& items = m_look.Items();
    const auto rowOf = [&](HITEM handle) {
        const CWindowListItem* found = items.FindItem(handle);
        return found ? items.Rows().RowOf(*found) : -1;
    };
    const long row = items.Rows().RowOf(item);
    // Both ends belong to it: from row 3 to row 5, three rows are lifted. An item that has no row
    // now is not.
    return row >= 0 && row >= rowOf(m_lifted->first) && row <= rowOf(m_lifted->last);
}

// Needs lifted rows, as m_lifted is dereferenced.
RowsAroundGap CListLayout::AroundGap() {
    Update();
    const auto measure = [this](CWindowListItem& item) { m_heights.Fit(item, m_columns); };
    return CloseUp(m_look.Items(), m_areas.rows, m_position.TopItem(), m_position.Here().offset, *m_lifted, measure);
}

// Only a layout may rely on what the one before it has measured.
long CListLayout::MeasureContent(const CWindowListColumnInfo& column) {
    if (!m_isUpdating) m_widths.Forget();
    return m_widths.WidthOfAll(column);
}

long CListLayout::MeasureContentInView(const CWindowListColumnInfo& column) {
    // Widths known from other rows must not count: only those in view are to be measured, locked
    // ones included.
    m_widths.Forget();
    return m_widths.WidthOf(column, {Rows(RowBand::Top), Rows(RowBand::Scrolled), Rows(RowBand::Bottom)});
}

bool CListLayout::DoColumnsFillList() const {
    return m_look.Items().GetColumns().GetVisibleWidth() == Width(m_areas.list);
}

BarState CListLayout::Bar(ScrollBarEnum bar) {
    Update();
    BarState state = bar == ovVScroll ? m_position.RowBar() : m_position.ColumnBar();
    // The scroll position doesn't decide whether the bar is shown; LayOut did, in m_bars.
    state.isShown = bar == ovVScroll ? m_bars.vertical : m_bars.horizontal;
    return state;
}
