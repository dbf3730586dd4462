#include "platform/com/number_text.h"

#include <algorithm>
#include <charconv>
#include <cstdlib>
#include <cwchar>
#include <iterator>

#include "platform/characters.h"

bool IsWholeNumber(const VARIANT& value) {
    switch (value.vt) {
        case VT_I1:
        case VT_I2:
        case VT_I4:
        case VT_I8:
        case VT_INT:
        case VT_UI1:
        case VT_UI2:
        case VT_UI4:
        case VT_UI8:
        case VT_UINT:
            return true;
    }
    return false;
}

bool IsNumber(const VARIANT& value) {
    switch (value.vt) {
        case VT_R4:
        case VT_R8:
        case VT_CY:
        case VT_DECIMAL:
            return true;
    }
    return IsWholeNumber(value);
}

bool KeepsDigits(std::wstring_view text, wchar_t decimalSymbol) {
    text = text.substr(0, text.find_first_of(L"EeDd"));
    if (text.find(decimalSymbol) != text.npos) text = text.substr(0, text.find_last_not_of(L'0') + 1);
    text.remove_prefix(std::min(text.find_first_of(L"123456789"), text.size()));
    return std::ranges::count_if(text, IsDigit) <= DigitsOfNumber;
}

double RoundToDigits(double number, int digits) {
    char text[32];
    const auto written = std::to_chars(text, std::end(text), number, std::chars_format::general, digits);
    std::from_chars(text, written.ptr, number);
    return number;
}

std::wstring WithoutExponent(const std::wstring& text, wchar_t decimalSymbol) {
    constexpr long Most = 400;  // no number has more digits
    const size_t sign = text.starts_with(L'-'), end = text.find_first_of(L"Ee");
    if (end == text.npos || end == sign) return text;
    wchar_t* rest = nullptr;
    const long exponent = std::wcstol(&text[end + 1], &rest, 10);
    if (rest == &text[end + 1] || *rest || std::abs(exponent) > Most) return text;

    std::wstring digits = text.substr(sign, end - sign);
    const size_t symbol = std::min(digits.find(decimalSymbol), digits.size());
    digits.erase(symbol, 1);
    if (!std::ranges::all_of(digits, IsDigit)) return text;
    long integers = static_cast<long>(symbol) + exponent;
    if (integers <= 0) {
        digits.insert(0, 1 - integers, L'0');
        integers = 1;
    }
    const size_t place = integers;
    if (place < digits.size()) {
        digits.insert(place, 1, decimalSymbol);
    } else {
        digits.append(place - digits.size(), L'0');
    }
    return text.substr(0, sign) + digits;
}
