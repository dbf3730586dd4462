#include "listwindow/scroll_position.h"

#include <algorithm>

#include "cells/column_area.h"
#include "cells/list_look.h"
#include "model/items.h"
#include "platform/dpi.h"
#include "platform/drawing/gdi.h"

namespace {

constexpr int HorizontalPastEnd = 1024, VerticalPastEnd = 2048;  // bits of ScrollBarsEnum without a name

ScrollEnd EndOfRows(int bars) {
    if (!(bars & ovVertical)) return ScrollEnd::FirstRow;
    return bars & VerticalPastEnd ? ScrollEnd::LastRow : ScrollEnd::LastPage;
}

}  // namespace

void CScrollPosition::FindTopRow() {
    CWindowListItems& items = m_look.Items();
    const CWindowListItem* item = m_topItem ? items.FindItem(m_topItem) : nullptr;
    const long row = item ? items.Rows().RowOf(*item) : -1;
    if (row >= 0) m_rows.Renumber(row);
}

void CScrollPosition::KeepTopRow(bool doRowsScroll) {
    const CWindowListItem* top = doRowsScroll ? TopItem() : nullptr;
    m_topItem = top ? top->GetHandle() : 0;
}

CWindowListItem* CScrollPosition::TopItem() const { return m_look.Items().Rows().At(m_rows.Top()); }

void CScrollPosition::SetRowRoom(long height) { m_rows.SetView(height, EndOfRows(m_look.Settings().scrollBars)); }

void CScrollPosition::SetColumns(const ColumnAreas& columns, long listWidth) {
    // Where reading starts on the right, columns that come or grow move those on their left.
    const long behind = MaxColumn() - m_column;
    std::vector<long> widths;
    for (const ShownColumn& column : columns.scrolled.all) widths.push_back(column.width);
    m_columns = CColumnScroll(std::move(widths));
    m_columnsWidth = columns.TotalWidth();
    m_listWidth = listWidth;
    m_column = std::clamp(m_look.Settings().rightToLeft ? MaxColumn() - behind : m_column, 0L, MaxColumn());
}

BarState CScrollPosition::RowBar() {
    BarState bar = {.isEnabled = !m_rows.DoAllFit()};
    bar.last = std::max(m_heights.Count() - 1, 0L);
    bar.position = m_rows.Top();
    bar.maxPosition = m_rows.MaxTop();
    bar.page = bar.last - bar.maxPosition + 1;
    return bar;
}

BarState CScrollPosition::ColumnBar() const {
    BarState bar = {.isEnabled = MaxColumn() > 0};
    bar.position = m_column;
    bar.maxPosition = MaxColumn();
    bar.page = m_look.Settings().scrollBars & HorizontalPastEnd ? 1 : std::max(m_listWidth, 1L);
    bar.last = bar.maxPosition + bar.page - 1;
    return bar;
}

long CScrollPosition::MaxColumn() const {
    const ListSettings& settings = m_look.Settings();
    if (settings.columnAutoResize || !(settings.scrollBars & ovHorizontal)) return 0;
    return std::max(settings.scrollBars & HorizontalPastEnd ? m_columnsWidth - 1 : m_columnsWidth - m_listWidth, 0L);
}

void CScrollPosition::MoveTo(const ScrollPlace& place) {
    m_rows.MoveTo(place.row, place.offset);
    SetColumn(place.column);
}

bool CScrollPosition::StayAtTop() {
    if (m_rows.Top() || m_rows.Offset()) return false;
    m_topItem = 0;
    return true;
}

void CScrollPosition::ShowRow(long row) {
    if (row < 0) return;
    const long top = m_rows.TopToShow(row);
    if (top != m_rows.Top() || row == top) m_rows.MoveTo(top);
}

void CScrollPosition::StepRows(bool down) {
    if (!m_look.Settings().scrollBySingleLine) return m_rows.StepRow(down);
    const long line = DPIScaleY(m_look.Settings().defaultItemHeight);
    down ? m_rows.StepDown(line) : m_rows.StepUp(line);
}

void CScrollPosition::SetColumn(long position) {
    if (!m_look.Settings().continueColumnScroll && position < MaxColumn()) {
        position = m_columns.Snap(m_column, position);
    }
    m_column = std::clamp(position, 0L, MaxColumn());
}

void CScrollPosition::ShowColumn(const CWindowListColumnInfo& column, const ColumnAreas& columns, const RECT& part) {
    const std::vector<ShownColumn>& scrolled = columns.scrolled.all;
    const auto found = std::ranges::find(scrolled, &column, &ShownColumn::column);
    if (found == scrolled.end()) return;  // hidden, or locked
    const bool byColumns = !m_look.Settings().continueColumnScroll;
    ColumnSlice slice = {static_cast<size_t>(found - scrolled.begin())};
    if (!byColumns && !IsRectEmpty(&part)) slice = {slice.column, part.left, part.right};
    SetColumn(m_columns.PositionToShow(slice, m_column, Width(columns.scrolled.rect), byColumns));
}
