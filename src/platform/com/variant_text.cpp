/*
 * Turns VARIANTs into texts, numbers, dates and keys. Each function first answers for the common
 * types directly and leaves the others to Converted, whose empty result leads to the caller's
 * fallback or to none. VariantToKey and NumberToText build on VariantToText, and
 * VariantToDateOrNow on VariantToDate. Decimal separators follow the user's locale.
 */
#include "platform/com/variant_text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cwctype>
#include <iterator>
#include <optional>

#include "platform/com/bstr.h"
#include "platform/com/converted.h"
#include "platform/com/date.h"
#include "platform/com/host_value.h"
#include "platform/com/variant.h"

namespace {

std::wstring ArrayToText(const VARIANT& value) {
    // Elements of other types have other sizes and can't be walked as VARIANTs.
    if ((value.vt & VT_TYPEMASK) != VT_VARIANT) return L"[...]";
    SAFEARRAY* array = value.vt & VT_BYREF ? *value.pparray : value.parray;
    VARIANT* elements = nullptr;
    std::wstring text = L"[";
    if (array && SUCCEEDED(SafeArrayAccessData(array, reinterpret_cast<void**>(&elements)))) {
        for (ULONG i = 0; i < array->rgsabound[array->cDims - 1].cElements; i++) {
            CVariant element;
            if (FAILED(VariantChangeType(element.Out(), &elements[i], 0, VT_BSTR))) continue;
            if (i) text += L',';
            text += ViewOf(element.Get().bstrVal);
        }
        // The lock is released only after the last element was read, since the pointer is valid no
        // longer than that.
        SafeArrayUnaccessData(array);
    }
    return text + L']';
}

template <class Object>
std::wstring ObjectKey(wchar_t kind, Object* object) {
    // The address identifies the object, written as a decimal number after the letter for its
    // kind.
    return kind + std::to_wstring(reinterpret_cast<INT_PTR>(object));
}

// Numbers of usual sizes, written as the system writes them; the rest is left to it. Lists sort and search by the
// texts of hundreds of thousands.
std::optional<std::wstring> UsualNumberToText(double number) {
    const double size = std::abs(number);
    // Put as a negation so that NaN, which fails every comparison, is turned away too. Below 1e-4
    // and from 1e15 on, the general format would write an exponent.
    if (size != 0 && !(size >= 1e-4 && size < 1e15)) return {};
    // The range checked above makes the cast safe from overflow. Whole numbers end here: 5.0
    // becomes "5".
    if (number == static_cast<double>(static_cast<LONGLONG>(number))) {
        return std::to_wstring(static_cast<LONGLONG>(number));
    }
    constexpr int Digits = 15;
    char digits[32];
    // With 15 digits the noise of binary fractions disappears: 0.1 + 0.2 gives "0.3".
    char* const end = std::to_chars(digits, std::end(digits), number, std::chars_format::general, Digits).ptr;
    std::wstring text(digits, end);
    wchar_t separator[4];
    const size_t point = text.find(L'.');
    // Rounding to 15 digits can remove the fraction or reach 1e+15; without a point the number is
    // left to the system.
    if (point == text.npos || !GetLocaleInfoW(LOCALE_USER_DEFAULT, LOCALE_SDECIMAL, separator, ARRAYSIZE(separator))) {
        return {};
    }
    // Where the locale has a comma, "1.5" becomes "1,5".
    return text.replace(point, 1, separator);
}

}  // namespace

std::wstring VariantToText(const VARIANT& value, std::wstring_view otherwise) {
    if (value.vt == VT_BSTR) return std::wstring(ViewOf(value.bstrVal));
    if (value.vt == VT_I4) return std::to_wstring(value.lVal);
    if (value.vt == VT_R8) {
        // No text here means an unusual size, and the number goes on to Converted below.
        if (auto text = UsualNumberToText(value.dblVal)) return *std::move(text);
    }
    if (value.vt & VT_ARRAY) return ArrayToText(value);
    CVariant text = Converted(value, VT_BSTR);
    // The fallback is for a failed conversion only; an empty BSTR has returned above as an empty
    // text.
    return std::wstring(text.IsEmpty() ? otherwise : ViewOf(text.Get().bstrVal));
}

double VariantToNumber(const VARIANT& value, double otherwise) {
    if (value.vt == VT_R8) return value.dblVal;
    if (value.vt == VT_I4) return value.lVal;
    CVariant number = Converted(value, VT_R8);
    return number.IsEmpty() ? otherwise : number.Get().dblVal;
}

long VariantToLong(const VARIANT& value, long otherwise) {
    if (value.vt == VT_I4) return value.lVal;
    CVariant number = Converted(value, VT_I4);
    return number.IsEmpty() ? otherwise : number.Get().lVal;
}

// The two short cuts need no conversion; what can't be converted counts as false.
bool VariantToBool(const VARIANT& value) {
    if (value.vt == VT_BOOL) return value.boolVal != 0;
    if (value.vt == VT_I2) return value.iVal != 0;
    CVariant truth = Converted(value, VT_BOOL);
    return !truth.IsEmpty() && truth.Get().boolVal;
}

std::wstring NumberToText(double number) { return VariantToText(CVariant(number), {}); }

std::optional<DATE> VariantToDate(const VARIANT& value) {
    const CHostValue given(value);
    // The system takes its time to find out that words alone are no date.
    const auto isDigit = [](wchar_t c) { return std::iswdigit(c) != 0; };  // of any script
    // A text such as "tomorrow" is refused here without asking the system.
    if (given->vt == VT_BSTR && std::ranges::none_of(ViewOf(given->bstrVal), isDigit)) return {};
    CVariant date = Converted(given, VT_DATE);
    if (date.IsEmpty() && given->vt == VT_BSTR) {
        // In Arabic the system writes them between the numbers of a date, but doesn't read them back.
        constexpr std::wstring_view DirectionMarks = L"\x200E\x200F\x061C";
        std::wstring text(ViewOf(given->bstrVal));
        // erase_if returns how many characters it removed. With none removed, a second try would
        // fail just like the first.
        if (std::erase_if(text, [&](wchar_t c) { return DirectionMarks.find(c) != DirectionMarks.npos; })) {
            date = Converted(CVariant(text), VT_DATE);
        }
    }
    return date.IsEmpty() ? std::nullopt : std::optional(date.Get().date);
}

DATE VariantToDateOrNow(const VARIANT& value) {
    const std::optional<DATE> date = VariantToDate(value);
    return date ? *date : CurrentDate();
}

// Objects are told apart by identity, everything else by its text, so the number 5 and the text
// "5" share one key.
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

// The result is a view into the given text, which must outlive it. Only tabs and spaces count as
// blanks; line breaks stay.
std::wstring_view TrimBlanks(std::wstring_view text) {
    constexpr std::wstring_view blanks = L"\t ";
    size_t first = text.find_first_not_of(blanks);
    if (first == text.npos) return {};
    // For a tab, a space, "a b" and a space, the first is at 2 and the last at 4, which gives the
    // 3 characters "a b".
    return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}
