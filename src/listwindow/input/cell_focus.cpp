#include "listwindow/input/cell_focus.h"

#include <algorithm>
#include <utility>

#include "listwindow/list_window.h"

CWindowListCell* CCellFocus::Get() const {
    CListFocus& focus = m_list.Model().items.Focus();
    CWindowListItem* item = focus.GetItem();
    CWindowListCell* cell = item ? item->GetCell(focus.GetColumn()) : nullptr;
    return cell ? &MasterOf(*cell).GetInnerCell(m_list.Look().settings.selectColumnInner) : nullptr;
}

void CCellFocus::Set(CWindowListCell& cell) {
    ListSettings& settings = m_list.Look().settings;
    const CFocusChanged oneChange(m_list.Model().items.Focus());
    if (std::exchange(settings.selectColumnInner, DepthOf(cell)) != settings.selectColumnInner) {
        m_list.Model().items.RowRefresh().RefreshItem(cell.GetItem());
    }
    if (const CWindowListColumnInfo* column = cell.GetSplitRoot().GetColumn()) SetColumn(*column);
}

void CCellFocus::SetColumn(const CWindowListColumnInfo& column) {
    SetSearchColumn(column.GetIndex());
    m_list.Model().items.Focus().SetColumn(column.GetIndex());
    m_list.Scroller().ShowColumn(column);
}

void CCellFocus::SetSearchColumn(long index) {
    const bool isMarked = m_list.Look().settings.markSearchColumn;
    long& column = m_list.Model().items.settings.searchColumn;
    if (std::exchange(column, index) != index && isMarked) m_list.Change(Refresh::Paint);
}

// Where nothing shows which cell has the focus, and none can be edited, it stays.
bool CCellFocus::IsShown() const {
    const ListSettings& settings = m_list.Look().settings;
    return settings.showFocusRect || settings.readOnly != ovReadOnly;
}

bool CCellFocus::Step(Side side) {
    CWindowListCell* cell = IsShown() ? Get() : nullptr;
    if (!cell) return false;
    do {
        cell = CellBeside(*cell, side);
    } while (cell && !TakesFocus(*cell));
    if (cell) Set(*cell);
    return cell;
}

void CCellFocus::EnterRow(CWindowListItem& item, Side from) {
    if (!IsShown()) return;
    const Side onwards = from == Side::Left ? Side::Right : Side::Left;
    CWindowListCell* cell = CellAtEnd(item, from);
    while (cell && !TakesFocus(*cell)) {
        cell = CellBeside(*cell, onwards);
    }
    if (cell) Set(*cell);
}

void CCellFocus::StepAround(Side side) {
    CWindowListItems& items = m_list.Model().items;
    CWindowListCell* cell = Get();
    if (!cell) {  // the column to search can still be chosen
        const CWindowListColumns& columns = items.GetColumns();
        const CWindowListColumnInfo* from = columns.GetColumn(items.settings.searchColumn);
        const auto next = [&] { return side == Side::Right ? columns.NextVisible(from) : columns.PrevVisible(from); };
        const CWindowListColumnInfo* column = next();
        if (!column) from = nullptr, column = next();
        if (column) SetColumn(*column);
        return;
    }
    CWindowListCell* next = CellBeside(*cell, side);
    if (!next) next = CellAtEnd(cell->GetItem(), side == Side::Right ? Side::Left : Side::Right);
    if (!next || next == cell) return;
    const bool staysInColumn = &next->GetSplitRoot() == &cell->GetSplitRoot();
    Set(*next);
    if (staysInColumn) items.GetOwner().SelectionChanged();  // what is selected of the cell
}

void SelectColumns(CWindowList& list, long first, long last) {
    const CWindowListColumns& columns = list.Model().columns;
    const CWindowListColumnInfo *from = columns.GetColumn(first), *to = columns.GetColumn(last);
    if (!from || !to) return;
    const auto [left, right] = std::minmax({from->GetPosition(), to->GetPosition()});
    bool hasChanged = false;
    for (long index = 0; index < columns.GetCount(); index++) {
        CWindowListColumnInfo& column = *columns.GetColumn(index);
        const bool isBetween = column.GetPosition() >= left && column.GetPosition() <= right;
        hasChanged |= std::exchange(column.selected, isBetween) != isBetween;
    }
    if (hasChanged) list.Change(Refresh::Paint);
}
