/*
 * Reads the cells of one item for a formula, choosing value, text, check state or data by the bits
 * of the variable's id.
 */
#include "model/row_variables.h"

#include "model/check_states.h"
#include "model/item.h"
#include "model/items.h"

namespace {

// The letter after %C stands in the top byte, with its highest bit set; the column in the rest.
constexpr unsigned char State = 0x80 + 'S', Data = 0x80 + 'D';

}  // namespace

CRowVariables::CRowVariables(const CWindowListItem& item) : m_item(item), m_reading(item.GetItems().captions.reading) {
    // The outermost reader lends its own budget, and those nested in it share that one. Only the
    // lender takes it back.
    if (!m_reading.budget) m_reading.budget = &m_own;
}

CRowVariables::~CRowVariables() {
    if (m_reading.budget == &m_own) m_reading.budget = nullptr;
}

bool CRowVariables::Read(long id, EXPR::CComVariantExpression& value) {
    constexpr long ColumnBits = 0xFFFFFF;
    CWindowListCell* cell = m_item.GetCell(id < 0 ? id & ColumnBits : id);
    if (!cell) return false;
    if (id >= 0) {
        value = EXPR::CComVariantExpression(GetComputedValue(*cell).Get());
        return true;
    }
    // Unsigned, so that the shift brings in no sign bits: 0xD3000002 gives 0xD3, the state, for
    // column 2.
    switch (static_cast<unsigned long>(id) >> 24) {
        case State:
            value = GetCheckState(*cell);
            break;
        case Data:
            value = EXPR::CComVariantExpression(cell->Attributes().data.Get());
            break;
        default:
            value = GetCaptionText(*cell);
            break;
    }
    return true;
}
