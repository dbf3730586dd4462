/*
 * Fills the settings that cells and headers of a column fall back on, in one map from property
 * number to value.
 */
#include "model/column_defaults.h"

#include "typelib/ovtrovel.h"

namespace {

// Booleans are kept as numbers: so hosts have always read them.
CVariant Short(short value) {
    // VARIANT_TRUE is -1, so a true default reads back as the VT_I2 number -1, not as a VT_BOOL.
    CVariant number;
    VARIANT* raw = number.Out();
    raw->vt = VT_I2;
    raw->iVal = value;
    return number;
}

}  // namespace

CColumnDefaults::CColumnDefaults() {
    for (long property : {ovCellHasCheckBox, ovCellHasRadioButton, ovCellHasButton, ovCellButtonAutoWidth,
                          ovColumnResizeContiguously}) {
        Set(property, Short(VARIANT_FALSE));
    }
    Set(ovCellSingleLine, Short(VARIANT_TRUE));
    for (long padding = ovCellPaddingLeft; padding <= ovHeaderPaddingBottom; padding++) Set(padding, CVariant(0));
    Set(ovCellVAlignment, CVariant(ovMiddle));
    Set(ovCellValueFormat, CVariant(ovText));
    Set(ovCellValueToItemBarProperty, CVariant(-1));
    Set(ovCellFormatLevel, CVariant(L""));
}

const CVariant& CColumnDefaults::Get(long property) const {
    // The result is a reference, so the empty value for an unset property has to outlive the call.
    static const CVariant never;
    const auto found = m_values.find(property);
    return found == m_values.end() ? never : found->second;
}
