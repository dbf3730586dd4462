/*
 * Converts a VARIANT to a plain text, number or truth value. ChangedTo asks the system for the
 * conversion and answers with an empty CVariant on failure, which the public functions turn into
 * their fallback. Arrays go their own way through ArrayToText.
 */
#include "platform/com/variant_convert.h"

#include "platform/com/bstr.h"
#include "platform/com/variant.h"

namespace {

// Empty when the value is missing or has no such type.
CVariant ChangedTo(VARTYPE type, const VARIANT& value) {
    CVariant changed;
    // The system would convert an empty value to 0 or to an empty text, and the caller's fallback
    // would be lost. VT_ERROR is how an omitted argument arrives.
    if (value.vt == VT_EMPTY || value.vt == VT_ERROR) return changed;
    if (FAILED(VariantChangeType(changed.Out(), const_cast<VARIANT*>(&value), 0, type))) return CVariant();
    return changed;
}

std::wstring ArrayToText(const VARIANT& value) {
    // The loop below reads the memory as VARIANTs, which holds for no other element type.
    if ((value.vt & VT_TYPEMASK) != VT_VARIANT) return L"[...]";
    SAFEARRAY* array = value.vt & VT_BYREF ? *value.pparray : value.parray;
    VARIANT* elements = nullptr;
    std::wstring text = L"[";
    if (array && SUCCEEDED(SafeArrayAccessData(array, reinterpret_cast<void**>(&elements)))) {
        // The last bound is that of the index that runs fastest, so these elements lie next to
        // each other.
        for (ULONG i = 0; i < array->rgsabound[array->cDims - 1].cElements; i++) {
            CVariant element;
            // What has no text is left out: 1, an object without a text, and 3 give [1,3].
            if (FAILED(VariantChangeType(element.Out(), &elements[i], 0, VT_BSTR))) continue;
            if (i) text += L',';
            text += ViewOf(element.Get().bstrVal);
        }
        SafeArrayUnaccessData(array);
    }
    return text + L']';
}

}  // namespace

std::wstring VariantToText(const VARIANT& value) {
    if (value.vt == VT_BSTR) return std::wstring(ViewOf(value.bstrVal));
    if (value.vt & VT_ARRAY) return ArrayToText(value);
    const CVariant text = ChangedTo(VT_BSTR, value);
    return text.IsEmpty() ? std::wstring() : std::wstring(ViewOf(text.Get().bstrVal));
}

long VariantToLong(const VARIANT& value, long otherwise) {
    const CVariant number = ChangedTo(VT_I4, value);
    return number.IsEmpty() ? otherwise : number.Get().lVal;
}

double VariantToDouble(const VARIANT& value, double otherwise) {
    const CVariant number = ChangedTo(VT_R8, value);
    return number.IsEmpty() ? otherwise : number.Get().dblVal;
}

bool VariantToBool(const VARIANT& value) {
    const CVariant truth = ChangedTo(VT_BOOL, value);
    // VARIANT_TRUE is -1, so the test is for anything but 0.
    return !truth.IsEmpty() && truth.Get().boolVal;
}
