/*
 * Converts into a fresh value, which stays empty for VT_EMPTY, VT_ERROR and failed conversions.
 */
#include "platform/com/converted.h"

CVariant Converted(const VARIANT& value, VARTYPE type) {
    CVariant converted;
    if (value.vt != VT_EMPTY && value.vt != VT_ERROR)
        VariantChangeType(converted.Out(), const_cast<VARIANT*>(&value), 0, type);
    return converted;
}
