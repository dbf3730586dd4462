#include "editors/edited_cell.h"

#include "listwindow/list_notifications.h"
#include "listwindow/list_window.h"
#include "model/list_model.h"
#include "model/list_owner.h"

CEditedCell::CEditedCell(CWindowList& list, CWindowListCell& cell)
    : m_list(&list), m_cell(cell.GetHandle()), m_place(list.Notifications().PlaceOf(NameOf(cell))) {}

CWindowListCell* CEditedCell::Find() const {
    CWindowListCell* cell = m_list->Model().items.FindCell(m_cell);
    return cell || !m_place ? cell : m_place->FindCell();
}

void CEditedCell::Store(const CVariant& value) const {
    CWindowListCell* cell = Find();
    cell ? m_list->Model().items.GetOwner().EditValue(*cell, value) : PutBehind(value);
}

void CEditedCell::PutBehind(const CVariant& value) const {
    if (m_place) m_place->Put(value);
}
