/*
 * Converts a value to the type of the variable that a reference points at, then overwrites the
 * variable in place.
 */
#include "platform/com/variant_reference.h"

#include <cstring>

#include "platform/com/variant.h"
#include "platform/com/variant_types.h"

HRESULT StoreThroughReference(const VARIANT& reference, const VARIANT& value) {
    if (!(reference.vt & VT_BYREF) || !reference.byref) return E_POINTER;
    const VARTYPE type = reference.vt & ~VT_BYREF;
    auto* source = const_cast<VARIANT*>(&value);
    // A VARIANT variable can hold any type, so nothing is converted.
    if (type == VT_VARIANT) return VariantCopyInd(reference.pvarVal, source);

    const size_t size = NumberSize(type);
    if (size == 0 && type != VT_BSTR) return DISP_E_TYPEMISMATCH;
    CVariant converted;
    HRESULT result = VariantChangeType(converted.Out(), source, 0, type);
    if (FAILED(result)) return result;
    if (type == VT_BSTR) {
        // The old text is freed only after the conversion succeeded; Detach then hands the new one
        // over.
        SysFreeString(*reference.pbstrVal);
        *reference.pbstrVal = converted.Detach().bstrVal;
    } else {
        // Only as many bytes as the variable has: a VT_I2 has 2, and more would overwrite its
        // neighbours.
        std::memcpy(reference.byref, &converted.Get().llVal, size);
    }
    return S_OK;
}
