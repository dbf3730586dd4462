#include "listwindow/list_model_events.h"

#include "model/columns.h"
#include "model/items.h"
#include "platform/refresh.h"

namespace {

CellName NameOf(CWindowListCell& cell) {
    const long column = cell.GetColumnIndex();
    return column < 0 ? CellName{0, cell.GetHandle()} : CellName{cell.GetItem().GetHandle(), column};
}

}  // namespace

void CListModelEvents::RefreshItem(CWindowListItem&) {
    RefreshAll(Refresh::Paint);
}

void CListModelEvents::RefreshAll(Refresh kind) {
    if (m_refresh.IsRefreshLocked() && kind == Refresh::Paint) return;
    const CRefreshScope refresh(m_refresh, kind == Refresh::Layout);
}

void CListModelEvents::ItemAdded(CWindowListItem& item) {
    RefreshAll(Refresh::Layout);
    m_notifications.OnAddItem(item.GetHandle());
}

void CListModelEvents::BeforeRemoveItem(CWindowListItem& item) {
    m_notifications.OnRemoveItem(item.GetHandle());
}

void CListModelEvents::AfterRemoveItem(CWindowListItem*) {
    RefreshAll(Refresh::Layout);
}

bool CListModelEvents::BeforeExpandItem(CWindowListItem& item) {
    bool cancel = false;
    m_notifications.OnBeforeExpandItem(item.GetHandle(), cancel);
    return !cancel;
}

void CListModelEvents::AfterExpandItem(CWindowListItem& item) {
    m_notifications.OnAfterExpandItem(item.GetHandle());
}

void CListModelEvents::ColumnAdded(CWindowListColumnInfo& column) {
    m_notifications.OnAddColumn(column.GetIndex());
}

void CListModelEvents::BeforeRemoveColumn(CWindowListColumnInfo& column) {
    m_notifications.OnRemoveColumn(column.GetIndex());
}

void CListModelEvents::CellStateChanged(CWindowListCell& cell) {
    m_notifications.OnCellStateChanged(NameOf(cell));
}

void CListModelEvents::EditValue(CWindowListCell& cell, const VARIANT& value) {
    VARIANT changed = CVariant(value).Detach();
    m_notifications.OnChange(NameOf(cell), changed);
    CVariant stored;
    *stored.Out() = changed;
    if (!cell.GetItem().GetHandle()) return;
    cell.PutValue(std::move(stored));
    RefreshItem(cell.GetItem());
}

void CListModelEvents::FormatColumn(CWindowListCell& cell, VARIANT& value) {
    m_notifications.OnFormatColumn(NameOf(cell), value);
}
