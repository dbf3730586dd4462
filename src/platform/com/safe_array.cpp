/*
 * Makes arrays for automation and reads those that hosts pass. ArrayOf finds the SAFEARRAY behind
 * a VARIANT, ElementType tells what it holds, CArrayData locks its memory, and ReadElement turns
 * the bytes at one place there into a CVariant. IsCellType tells beforehand whether a type suits
 * that last step.
 */
#include "platform/com/safe_array.h"

#include <algorithm>
#include <cstring>
#include <iterator>
#include <new>
#include <vector>

#include "platform/com/bstr.h"
#include "platform/com/error.h"
#include "platform/com/variant_types.h"

CVariant MakeArray(VARTYPE type, std::initializer_list<ULONG> sizes) {
    std::vector<SAFEARRAYBOUND> bounds;
    for (ULONG size : sizes) bounds.push_back({size, 0});
    SAFEARRAY* array = SafeArrayCreate(type, static_cast<UINT>(bounds.size()), bounds.data());
    if (!array) throw std::bad_alloc();
    CVariant value;
    // From here the CVariant owns the array and destroys it when it is cleared.
    VARIANT* out = value.Out();
    out->vt = VT_ARRAY | type;
    out->parray = array;
    return value;
}

static const VARIANT& Variable(const VARIANT& value) {
    return value.vt == (VT_BYREF | VT_VARIANT) ? *value.pvarVal : value;
}

bool IsArray(const VARIANT& value) { return Variable(value).vt & VT_ARRAY; }

SAFEARRAY* ArrayOf(const VARIANT& given) {
    const VARIANT& value = Variable(given);
    if (!IsArray(value)) return nullptr;
    return value.vt & VT_BYREF ? *value.pparray : value.parray;
}

// When the lock fails, Check throws before the object exists, so the destructor doesn't unlock
// what was never locked.
CArrayData::CArrayData(SAFEARRAY* array) : m_array(array) { Check(SafeArrayAccessData(array, &m_data)); }

VARTYPE ElementType(SAFEARRAY* array) {
    VARTYPE type = VT_EMPTY;
    // Where the call fails or names no type, the feature flags still tell texts and VARIANTs
    // apart.
    if (SUCCEEDED(SafeArrayGetVartype(array, &type)) && type != VT_EMPTY) return type;
    if (array->fFeatures & FADF_BSTR) return VT_BSTR;
    return array->fFeatures & FADF_VARIANT ? VT_VARIANT : VT_EMPTY;
}

bool IsCellType(VARTYPE type) {
    constexpr VARTYPE accepted[] = {VT_I2, VT_I4, VT_R4, VT_R8, VT_DATE, VT_BSTR, VT_VARIANT};
    return std::find(std::begin(accepted), std::end(accepted), type) != std::end(accepted);
}

CVariant ReadElement(VARTYPE type, const void* element) {
    if (type == VT_VARIANT) return CVariant(*static_cast<const VARIANT*>(element));
    if (type == VT_BSTR) return CVariant(ViewOf(*static_cast<const BSTR*>(element)));
    CVariant value;
    VARIANT* number = value.Out();
    // A DATE is a double, so its 8 bytes serve unchanged as a VT_R8.
    number->vt = type == VT_DATE ? VARTYPE{VT_R8} : type;
    // The numbers in a VARIANT's union share one address, so this fills lVal or dblVal as well.
    std::memcpy(&number->llVal, element, NumberSize(type));
    return value;
}
