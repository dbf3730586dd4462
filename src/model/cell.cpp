#include "model/cell.h"

#include "model/columns.h"
#include "model/items.h"

CWindowListCell::~CWindowListCell() { Reset(); }

CWindowListCell::More& CWindowListCell::NeedMore() {
    if (!m_more) m_more = std::make_unique<More>();
    return *m_more;
}

long CWindowListCell::GetColumnIndex() const { return m_item.Cells().IndexOf(*this); }

CWindowListColumnInfo* CWindowListCell::GetColumn() const {
    return m_item.GetItems().GetColumns().GetColumn(GetColumnIndex());
}

HCELL CWindowListCell::GetHandle() {
    HCELL& handle = NeedMore().handle;
    if (!handle) handle = m_item.GetItems().Handles().Add(*this);
    return handle;
}

const CellAttributes& CWindowListCell::Attributes() const {
    static const CellAttributes untouched;
    return m_more && m_more->attributes ? *m_more->attributes : untouched;
}

CellAttributes& CWindowListCell::EditAttributes() {
    auto& attributes = NeedMore().attributes;
    if (!attributes) attributes = std::make_unique<CellAttributes>();
    return *attributes;
}

void CWindowListCell::Reset() {
    if (m_more && m_more->handle) m_item.GetItems().Handles().Remove(m_more->handle);
    m_more.reset();
    m_value = CVariant();
}
