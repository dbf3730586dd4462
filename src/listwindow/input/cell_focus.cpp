/*
 * Finds the cell with the focus and moves it sideways, up and down between parts, into another
 * row, or around at the end of a row. No cell is stored: the row and the column come from the
 * list's focus and the piece of a split cell from selectColumnInner, so each lookup works the cell
 * out anew. A step looks for a cell that can take the focus and hands it to Set, which writes the
 * depth first and then the column, with the columns to search and to select in. Set never changes
 * the focused row, so the caller has to move that.
 */
#include "listwindow/input/cell_focus.h"

#include <algorithm>
#include <utility>

#include "cells/row_parts.h"
#include "listwindow/input/row_selecting.h"
#include "listwindow/list_scroller.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/list_model.h"
#include "platform/deferred_deletion.h"

CWindowListCell* CCellFocus::Get() const {
    CListFocus& focus = m_list.Model().items.Focus();
    CWindowListItem* item = focus.GetItem();
    // A divider has one cell, whichever column the focus is in, so its own column is asked for
    // instead.
    CWindowListCell* cell = item ? item->GetCell(item->IsDivider() ? item->Row().divider : focus.GetColumn()) : nullptr;
    // The focused column may lie within merged cells, of which the master stands for all. The
    // depth is counted from there: 0 is the master itself, 1 the piece next to it.
    return cell ? &MasterOf(*cell).GetInnerCell(m_list.Look().settings.selectColumnInner) : nullptr;
}

CWindowListCell* CCellFocus::GetTyped() const { return m_list.Model().items.Focus().TakesTyping() ? Get() : nullptr; }

// Selects the row only where a single one can be selected, this one isn't, and it has the focus.
// Otherwise the cell comes back as it is, even in a row without the focus.
CWindowListCell* CCellFocus::ChooseTyped(CWindowListCell& cell) const {
    CWindowListItems& items = m_list.Model().items;
    CWindowListItem& row = cell.GetItem();
    const bool isChosen = !items.Selection().GetSingleSel() || items.Selection().IsSelected(row);
    if (isChosen || items.Focus().GetItem() != &row) return &cell;
    // Selecting may let the host remove the row or close the window, and both are still asked
    // about below.
    PROTECTDELETEDOBJECT protect;
    const CWindowWatch window(m_list);
    SelectRow(items, row, SelectionStep::Only);
    if (window.IsGone()) return nullptr;
    // If the focus was led elsewhere, the cell handed in no longer counts, and the one that typing
    // would reach now takes its place, or null.
    return row.GetHandle() && items.Focus().IsOn(row) ? &cell : GetTyped();
}

void CCellFocus::Set(CWindowListCell& cell) {
    ListSettings& settings = m_list.Look().settings;
    const CChange oneChange(m_list.Model().items.Focus().Changes());
    if (std::exchange(settings.selectColumnInner, DepthOf(cell)) != settings.selectColumnInner) {
        m_list.Model().items.RowRefresh().RefreshItem(cell.GetItem());
    }
    // The pieces of a split cell have no place of their own among the columns: the column is that
    // of the first piece.
    const CWindowListColumnInfo* column = cell.GetSplitRoot().GetColumn();
    // The heading of a group is seen though its column isn't: below it the focus goes on where it was.
    const bool isHeading = cell.GetItem().IsDivider() && column && !column->visible;
    if (column && !isHeading) SetColumn(*column);
}

void CCellFocus::SetColumn(const CWindowListColumnInfo& column) {
    SetSearchColumn(column.GetIndex());
    m_list.Model().items.Focus().SetColumn(column.GetIndex());
    CColumnRole& selected = m_list.Model().items.settings.selectionColumn;
    // With selectColumn set, the focus moves without taking the column to select in along.
    if (!m_list.Look().settings.selectColumn && selected != column.GetIndex()) {
        selected = column.GetIndex();
        m_list.Change(Refresh::Paint);
    }
    // Done even if the column stays the same, since it may have been scrolled out of sight.
    m_list.Scroller().ShowColumn(column);
}

void CCellFocus::SetSearchColumn(long index) {
    CColumnRole& column = m_list.Model().items.settings.searchColumn;
    if (column == index) return;
    column = index;
    if (m_list.Look().settings.markSearchColumn) m_list.Change(Refresh::Paint);
}

// Where nothing shows which cell has the focus, and none can be edited, it stays.
bool CCellFocus::IsShown() const {
    const ListSettings& settings = m_list.Look().settings;
    return settings.showFocusRect || settings.readOnly != ovReadOnly;
}

CRowParts CCellFocus::PartsOf(CWindowListItem& item) const { return {m_list.Look(), item}; }

// Tries the nearest first: the adjoining piece of the split cell, then a part beside it in the
// same cell, then the other cells of the row on that side. Only the last try goes on past a cell
// that can't take the focus: if the second of three pieces is disabled, the list of cells beside
// the first still leads to the third.
CWindowListCell* CCellFocus::FindBeside(CWindowListCell& cell, Side side) const {
    const bool toRight = side == Side::Right;
    CWindowListCell* piece = toRight ? cell.GetInner() : cell.GetParentCell();
    if (piece && TakesFocus(*piece)) return piece;
    const CRowParts parts = PartsOf(cell.GetItem());
    const Towards towards = toRight ? Towards::Right : Towards::Left;
    if (CWindowListCell* part = parts.Beside(cell, towards, TakesFocus)) return part;
    for (CWindowListCell* next : CellsBeside(parts.HostOf(cell), side)) {
        if (CWindowListCell* found = parts.Enter(*next, parts.RectOf(cell), towards, TakesFocus)) return found;
    }
    return nullptr;
}

bool CCellFocus::Step(Side side) {
    CWindowListCell* cell = IsShown() ? Get() : nullptr;
    CWindowListCell* next = cell ? FindBeside(*cell, side) : nullptr;
    if (next) Set(*next);
    return next;
}

void CCellFocus::EnterRow(CWindowListItem& item, Side from) {
    if (!IsShown()) return;
    const bool fromLeft = from == Side::Left;
    const CRowParts parts = PartsOf(item);
    // An empty rectangle stands for the cell that one comes from. From the left it lies at the
    // top, so the search begins with the upper parts; from the right it lies at the foot, for a
    // row of height 18 at {0, 18, 0, 18}.
    const RECT corner = fromLeft ? RECT() : RECT{0, item.height, 0, item.height};
    const Towards onwards = fromLeft ? Towards::Right : Towards::Left;
    for (CWindowListCell* at : CellsFrom(item, from)) {
        if (CWindowListCell* cell = parts.Enter(*at, corner, onwards, TakesFocus)) return Set(*cell);
    }
}

bool CCellFocus::StepInCell(bool down) {
    CWindowListCell* cell = IsShown() ? Get() : nullptr;
    if (!cell) return false;
    CWindowListCell* next = PartsOf(cell->GetItem()).Beside(*cell, down ? Towards::Below : Towards::Above, TakesFocus);
    if (next) Set(*next);
    return next;
}

// Has to be called while the focus is still on the row that it leaves, because Get supplies the
// cell to start from and item is the row to come.
void CCellFocus::StepIntoRow(CWindowListItem& item, bool down) {
    CWindowListCell* cell = IsShown() ? Get() : nullptr;
    if (!cell) return;
    const CRowParts parts = PartsOf(cell->GetItem());
    // The same column is looked up in the new row, and the old cell's rectangle tells which of its
    // parts is nearest.
    CWindowListCell* host = item.GetCell(parts.HostOf(*cell).GetSplitRoot().GetColumnIndex());
    const Towards towards = down ? Towards::Below : Towards::Above;
    CWindowListCell* next = host ? PartsOf(item).Enter(*host, parts.RectOf(*cell), towards, TakesFocus) : nullptr;
    // Within the same column nothing needs to be set: the focus keeps column and depth when the
    // row changes.
    if (next && next->GetColumnIndex() != cell->GetSplitRoot().GetColumnIndex()) Set(*next);
}

void CCellFocus::StepAround(Side side) {
    CWindowListItems& items = m_list.Model().items;
    CWindowListCell* cell = Get();
    if (!cell) {  // the column to search can still be chosen
        const CWindowListColumns& columns = items.GetColumns();
        const CWindowListColumnInfo* from = columns.GetColumn(items.settings.searchColumn);
        const auto next = [&] { return side == Side::Right ? columns.NextVisible(from) : columns.PrevVisible(from); };
        const CWindowListColumnInfo* column = next();
        // Past the last column the search starts again without one, which gives the first visible
        // column on the way, so it goes around.
        if (!column) from = nullptr, column = next();
        if (column) SetColumn(*column);
        return;
    }
    const CRowParts parts = PartsOf(cell->GetItem());
    const Side start = m_list.Look().settings.rightToLeft ? Side::Right : Side::Left;
    std::vector<CWindowListCell*> cells = CellsAsRead(parts, cell->GetItem(), start);
    if (cells.empty()) return;
    // The cells are listed from where reading starts, so they are turned around for a step towards
    // that edge. With A, B, C read from the left, a step left from A looks through C, B, A, finds
    // nothing after A and takes the front one, C.
    if (side == start) std::ranges::reverse(cells);
    auto at = std::ranges::find(cells, cell);
    if (at != cells.end()) {
        at++;
    } else if (const auto beside = CellsBeside(parts.HostOf(*cell), side); !beside.empty()) {
        // The focused cell isn't in the list, as when its column is hidden. The step then goes to
        // the first part of the nearest cell on that side, or to the front of the list if there is
        // none.
        at = std::ranges::find_if(cells, [&](CWindowListCell* each) { return &parts.HostOf(*each) == beside.front(); });
    }
    CWindowListCell* next = at == cells.end() ? cells.front() : *at;
    if (next == cell) return;
    const bool staysInColumn = &next->GetSplitRoot() == &cell->GetSplitRoot();
    Set(*next);
    // Between pieces of one split cell the column doesn't change, so the host is told of it here.
    if (staysInColumn) items.GetOwner().SelectionChanged();  // what is selected of the cell
}

void SelectColumns(CWindowList& list, long first, long last) {
    const CWindowListColumns& columns = list.Model().columns;
    const CWindowListColumnInfo *from = columns.GetColumn(first), *to = columns.GetColumn(last);
    if (!from || !to) return;
    // Places count, not indexes, since columns can stand in another order. If columns 0, 1 and 2
    // stand at positions 2, 0 and 1, then from 0 to 2 spans positions 1 to 2 and leaves column 1
    // out.
    const auto [left, right] = std::minmax({from->GetPosition(), to->GetPosition()});
    bool hasChanged = false;
    for (long index = 0; index < columns.GetCount(); index++) {
        CWindowListColumnInfo& column = *columns.GetColumn(index);
        const bool isBetween = column.GetPosition() >= left && column.GetPosition() <= right;
        hasChanged |= std::exchange(column.selected, isBetween) != isBetween;
    }
    if (hasChanged) list.Change(Refresh::Paint);
}
