/*
 * Compares two VARIANTs by type first, then by identity for objects, by text for arrays, and
 * through VarCmp for the rest.
 */
#include "platform/com/same_value.h"

#include "platform/com/variant_text.h"

bool IsSameValue(const VARIANT& one, const VARIANT& other) {
    if (one.vt != other.vt) return false;
    if (one.vt == VT_EMPTY || one.vt == VT_NULL) return true;
    if (one.vt == VT_DISPATCH || one.vt == VT_UNKNOWN) return one.punkVal == other.punkVal;
    if (one.vt & VT_ARRAY) return VariantToText(one) == VariantToText(other);
    const HRESULT order = VarCmp(const_cast<VARIANT*>(&one), const_cast<VARIANT*>(&other), LOCALE_USER_DEFAULT, 0);
    // VARCMP_EQ is itself a success code, not S_OK. Types that VarCmp refuses are compared as
    // numbers.
    return SUCCEEDED(order) ? order == static_cast<HRESULT>(VARCMP_EQ) : VariantToNumber(one) == VariantToNumber(other);
}
