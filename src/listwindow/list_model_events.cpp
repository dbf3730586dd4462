/*
 * Carries out what follows from a change in the list's model: outdated measures and formats are
 * dropped, the refresh state notes how much is to be renewed, accessibility clients are told, and
 * the host gets its event. The event mostly comes last, since its handler may change the list
 * again or remove the very item. Between calls the class remembers the focus column, whether a
 * move of the focus is still to be announced, and the time of the last sort, against which later
 * changes are compared.
 */
#include "listwindow/list_model_events.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "bars/chart_model.h"
#include "bars/item/typed_value.h"
#include "chartpane/chart_room.h"
#include "listwindow/accessibility/list_tree.h"
#include "listwindow/direction.h"
#include "listwindow/input/list_input.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_refresh.h"
#include "listwindow/list_scroller.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/list_model.h"
#include "model/store_value.h"
#include "platform/accessibility/announce.h"
#include "platform/dpi.h"

void CListModelEvents::RefreshItem(CWindowListItem& item) {
    ForgetMeasures(item);
    m_list.Chart().RowChanged(item);
    m_list.RefreshState().RowChanged(item);
}

void CListModelEvents::RefreshCells(CWindowListItem& item) {
    // Cells that the chart shows too concern both sides, so the whole row is renewed; otherwise
    // the chart is left alone.
    if (m_list.Chart().ShowsCellsOf(item)) return RefreshItem(item);
    ForgetMeasures(item);
    m_list.RefreshState().CellsChanged(item);
}

void CListModelEvents::ForgetMeasures(CWindowListItem& item) {
    if (m_list.Model().items.CheckedCells().ForgetValues()) m_list.RefreshState().Changed(Refresh::Paint);
    // The new value may belong elsewhere in the sort order, so IsOrderTold must no longer rely on
    // the last sort.
    m_toldOrder = 0;
    m_list.Model().formats.Invalidate(item);
    m_list.Layout().RowChanged(item);
}

// Where many change, the chart finds while it paints them that they need other heights.
void CListModelEvents::RefreshBars(CWindowListItem& item) {
    m_list.Chart().RowChanged(item);
    if (m_list.RefreshState().RowOfChartChanged(item)) m_list.Layout().RowChanged(item);
}

void CListModelEvents::RefreshAll(Refresh kind) {
    m_list.Model().items.CheckedCells().ForgetValues();
    m_list.Model().formats.ClearAll();
    m_list.RefreshState().Changed(kind);
}

long CListModelEvents::DefaultItemHeight() const { return DPIScaleY(m_list.Look().settings.defaultItemHeight); }

void CListModelEvents::ItemAdded(CWindowListItem& item) {
    m_list.Layout().RowAdded(item);
    RefreshAll(Refresh::Rows);
    m_notifications.OnAddItem(item.GetHandle());
}

void CListModelEvents::ItemMoved(CWindowListItem& item) {
    m_list.Layout().RowAdded(item);
    RefreshAll(Refresh::Rows);
}

void CListModelEvents::BeforeRemoveItem(CWindowListItem& item) {
    // The pointer would dangle once the item is gone.
    if (m_list.Look().hotItem == &item) m_list.Look().hotItem = nullptr;
    // Or-ed in, so that a move still waiting to be announced isn't forgotten when some other row
    // goes.
    m_isFocusUntold |= m_list.Model().items.Focus().IsOn(item);  // it passes to another row
    m_notifications.OnRemoveItem(item.GetHandle());
}

void CListModelEvents::AfterRemoveItem() { RefreshAll(Refresh::Rows); }

// The host gets no OnRemoveItem from here for the single items.
void CListModelEvents::BeforeRemoveAllItems() {
    m_list.Look().hotItem = nullptr;
    RefreshAll(Refresh::Layout);
}

bool CListModelEvents::BeforeExpandItem(CWindowListItem& item) {
    bool cancel = false;
    m_notifications.OnBeforeExpandItem(item.GetHandle(), cancel);
    return !cancel;
}

void CListModelEvents::AfterExpandItem(CWindowListItem& item) {
    // Scrolling to the children may run handlers that remove the item, so from there on only its
    // handle is used.
    const HITEM handle = item.GetHandle();
    m_list.Layout().RowAdded(item);  // with those below it
    RefreshAll(Refresh::Rows);
    m_list.Scroller().ShowChildren(item);
    Announce(m_list.GetWindow(), EVENT_OBJECT_STATECHANGE, handle);
    m_notifications.OnAfterExpandItem(handle);
}

long CListModelEvents::GetContentWidth(const CWindowListColumnInfo& column) const {
    return m_list.Layout().MeasureContent(column);
}

void CListModelEvents::ColumnAdded(CWindowListColumnInfo& column) {
    if (m_list.Look().settings.rightToLeft) {
        TurnColumn(column, true);
        // From right to left the columns are kept in mirrored order, so one added at the end
        // belongs at the front. The host is told the index after the move, which is 0.
        column.GetColumns()->MoveColumn(column.GetIndex(), 0);
    }
    RefreshAll(Refresh::Layout);
    m_notifications.OnAddColumn(column.GetIndex());
}

void CListModelEvents::BeforeRemoveColumn(CWindowListColumnInfo& column) {
    // The selection follows the focus into another column, not into another number.
    const bool isOfBoth =
        column.GetIndex() == m_focusColumn && m_list.Model().items.settings.selectionColumn == m_focusColumn;
    // With the focus in column 3, removing column 1 makes this 2; FocusChanged then finds column
    // 2, sees no move and leaves the selection column alone. If column 3 goes and was the
    // selection column too, 3 stays, so that a focus landing in column 2 counts as a move and
    // takes the selection along.
    if (column.GetIndex() <= m_focusColumn && !isOfBoth) m_focusColumn = std::max(m_focusColumn - 1, 0L);
    RefreshAll(Refresh::Layout);
    m_notifications.OnRemoveColumn(column.GetIndex());
}

void CListModelEvents::SelectionChanged() {
    m_list.Input().Search().End();
    const CWindowListSelection& selection = m_list.Model().items.Selection();
    // With one row selected that row is named. For none or several the event speaks of the list as
    // a whole.
    if (selection.GetCount() == 1) {
        Announce(m_list.GetWindow(), EVENT_OBJECT_SELECTION, (*selection.Items().begin())->GetHandle());
    } else {
        Announce(m_list.GetWindow(), EVENT_OBJECT_SELECTIONWITHIN);
    }
    m_notifications.OnSelectionChanged();
}

void CListModelEvents::FocusChanged() {
    // The editor may move the focus again, which runs this method inside itself. If this call
    // counted 5 and the inner one 6, the outer one stops, or the host would hear of the same focus
    // twice.
    const unsigned change = ++m_focusChanges;
    m_list.Input().Editor().Editing().OnFocusChanged();
    if (change != m_focusChanges) return;  // he has to stay, or was led on: that has been told
    m_list.Input().Search().End();
    const ListSettings& settings = m_list.Look().settings;
    CWindowListItems& items = m_list.Model().items;
    const long column = items.Focus().GetColumn();
    // The exchange stands first, so m_focusColumn is kept current even when selectColumn leaves
    // the selection column as it is.
    if (std::exchange(m_focusColumn, column) != column && !settings.selectColumn)
        items.settings.selectionColumn = column;
    // Each selected row shows it in the column of the focus.
    const bool isInColumn = settings.fullRowSelect == ovColumnSel && items.Selection().GetCount() > 1;
    if (isInColumn) m_list.RefreshState().Changed(Refresh::Paint);
    // Announced later by TellFocus, so several moves in a row make one announcement.
    m_isFocusUntold = true;
    if (CWindowListItem* item = items.Focus().GetItem()) m_list.RefreshState().RowChanged(*item);
    m_notifications.OnFocusChanged();
}

void CListModelEvents::TellFocus() {
    // The flag is cleared even when the list has no keyboard focus: the announcement is then
    // dropped, not put off.
    if (std::exchange(m_isFocusUntold, false) && m_list.Look().HasFocus()) AnnounceFocus(m_list);
}

SortOnClickEnum CListModelEvents::GetSortOnClick() const { return m_list.Look().settings.sortOnClick; }

void CListModelEvents::AfterSort(bool itemsMoved) {
    RefreshAll(itemsMoved ? Refresh::Order : Refresh::Paint);
    if (itemsMoved) m_list.ScrollAfterSort();
    // Taken after the sort's own refresh, which must not count as a later change, and before
    // OnSort, since what its handler changes must.
    m_toldOrder = m_list.RefreshState().Now();
    m_notifications.OnSort();
}

bool CListModelEvents::IsOrderTold() const { return m_list.RefreshState().ChangedSince(m_toldOrder) < Refresh::Rows; }

void CListModelEvents::GroupItemAdded(CWindowListItem& item) { m_notifications.OnAddGroupItem(item.GetHandle()); }

void CListModelEvents::AfterFilter() { m_list.Scroller().ShowFromTop(true); }

void CListModelEvents::AfterGroup() { m_list.Model().filter.ChooseItems(); }

GridLinesEnum CListModelEvents::GetDrawGridLines() const { return m_list.Look().settings.drawGridLines; }

std::wstring CListModelEvents::NameOfCheck(bool isChecked) const {
    return m_list.Model().filter.captions[isChecked ? ovFilterBarChecked : ovFilterBarUnchecked];
}

void CListModelEvents::CellStateChanged(CWindowListCell& cell) {
    AnnounceChange(cell, EVENT_OBJECT_STATECHANGE);
    m_notifications.OnCellStateChanged(NameOf(cell));
}

void CListModelEvents::EditValue(CWindowListCell& cell, const VARIANT& value) {
    auto read = ReadTyped(cell, value);
    // A value that can't be read as the cell's type changes nothing, and the host hears nothing.
    if (!read) return;
    // Opened before OnChange and closed on return, so that the edit and all that the handler does
    // are undone in one step. Without an undo queue there is no step.
    std::optional<CUndoBlock> step;  // with what the host makes of it
    if (CChartUndoRedoManager* undo = m_list.Chart().UndoQueue()) step.emplace(*undo);
    const CChange edit(m_list.Model().items.Edits());
    // The value passes from read to changed, where the handler may put another, and then to
    // stored. Only one of them may own it at a time.
    VARIANT changed = read->Detach();
    m_notifications.OnChange(NameOf(cell), changed);
    CVariant stored;
    *stored.Out() = changed;
    CWindowListItem& item = cell.GetItem();
    // The handler may have removed the row, which then has no handle. This is asked again after
    // each step that can lead to the host.
    if (!item.GetHandle()) return;
    StoreValue(cell, stored);
    if (item.GetHandle()) m_list.Input().Editor().Editing().OnValueChanged(cell);
    if (!item.GetHandle()) return;
    RefreshCells(item);
    AnnounceChange(cell, EVENT_OBJECT_NAMECHANGE);
}

void CListModelEvents::AnnounceChange(CWindowListCell& cell, DWORD event) {
    // The event names the cell by its handle, so cells without one are passed over.
    if (cell.HasHandle()) Announce(m_list.GetWindow(), event, cell.GetHandle());
}

void CListModelEvents::FormatColumn(CWindowListCell& cell, VARIANT& value) {
    m_notifications.OnFormatColumn(NameOf(cell), value);
}
