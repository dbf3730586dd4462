#include "model/row_variables.h"

#include "model/cell_caption.h"
#include "model/check_states.h"
#include "model/item.h"

namespace {

// The letter after %C stands in the top byte, with its highest bit set; the column in the rest.
constexpr unsigned char State = 0x80 + 'S', Data = 0x80 + 'D';

}  // namespace

bool CRowVariables::Read(long id, EXPR::CComVariantExpression& value) {
    constexpr long ColumnBits = 0xFFFFFF;
    CWindowListCell* cell = m_item.GetCell(id < 0 ? id & ColumnBits : id);
    if (!cell) return false;
    if (id >= 0) {
        value = EXPR::CComVariantExpression(GetComputedValue(*cell).Get());
        return true;
    }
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
