#include "platform/com/variant_text.h"

#include "platform/com/bstr.h"
#include "platform/com/variant.h"

namespace {

// Empty when there is no value, or none of that type.
CVariant Converted(const VARIANT& value, VARTYPE type) {
    CVariant converted;
    if (value.vt != VT_EMPTY && value.vt != VT_ERROR)
        VariantChangeType(converted.Out(), const_cast<VARIANT*>(&value), 0, type);
    return converted;
}

template <class Object>
std::wstring ObjectKey(wchar_t kind, Object* object) {
    return kind + std::to_wstring(reinterpret_cast<INT_PTR>(object));
}

}  // namespace

std::wstring VariantToText(const VARIANT& value, std::wstring_view otherwise) {
    CVariant text = Converted(value, VT_BSTR);
    return std::wstring(text.IsEmpty() ? otherwise : ViewOf(text.Get().bstrVal));
}

double VariantToNumber(const VARIANT& value, double otherwise) {
    CVariant number = Converted(value, VT_R8);
    return number.IsEmpty() ? otherwise : number.Get().dblVal;
}

std::wstring NumberToText(double number) { return VariantToText(CVariant(number), {}); }

std::wstring VariantToKey(const VARIANT& value) {
    switch (value.vt) {
        case VT_DISPATCH:
            return ObjectKey(L'o', value.pdispVal);
        case VT_UNKNOWN:
            return ObjectKey(L'u', value.punkVal);
        default:
            return VariantToText(value, {});
    }
}

std::wstring_view TrimBlanks(std::wstring_view text) {
    constexpr std::wstring_view blanks = L"\t ";
    size_t first = text.find_first_not_of(blanks);
    if (first == text.npos) return {};
    return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}
