#include "editors/text/number_check.h"

#include <charconv>
#include <string>
#include <utility>

#include "model/editor/mask/number_entry.h"
#include "platform/characters.h"
#include "platform/com/number_text.h"
#include "typelib/ovtrovel.h"

bool MayBeNumber(std::wstring_view text, long numeric, wchar_t decimalSymbol) {
    constexpr long KindBits = 0xFF, IntegerKind = ovInteger & KindBits;
    const long kind = numeric & KindBits;
    if (kind == ovAllChars) return true;
    const long signs = numeric == ovInteger ? 0 : numeric & (ovDisablePlus | ovDisableMinus);
    if (text.empty()) return false;

    bool hasSymbol = false, hasExponent = false;
    bool takesSign = true;  // at the start, and at the start of the exponent
    for (const wchar_t character : text) {
        const bool maySign = std::exchange(takesSign, false);
        if (IsDigit(character)) continue;
        if (character == L'+' || character == L'-') {
            const bool isRefused = !hasExponent && (character == L'+' ? signs != 0 : (signs & ovDisableMinus) != 0);
            if (!maySign || isRefused) return false;
        } else if (character == decimalSymbol) {
            if (hasSymbol || hasExponent || kind == IntegerKind) return false;
            hasSymbol = true;
        } else if (character == L'E' || character == L'e' || character == L'D' || character == L'd') {
            if (hasExponent || kind != ovFloat) return false;
            hasExponent = takesSign = true;
        } else {
            return false;
        }
    }
    return true;
}

std::optional<double> ReadNumber(std::wstring_view text, long numeric, wchar_t decimalSymbol) {
    if (MayBeNumber(L"x", numeric, decimalSymbol)) return std::nullopt;
    if (!MayBeNumber(text, numeric, decimalSymbol)) return ReadLocalNumber(text);  // a mask may group the digits
    if (!KeepsDigits(text, decimalSymbol)) return {};
    std::string plain;
    for (const wchar_t character : text.substr(text.starts_with(L'+'))) {
        const bool isExponent = character == L'D' || character == L'd';
        plain += character == decimalSymbol ? '.' : isExponent ? 'E' : static_cast<char>(character);
    }
    double number = 0;
    const char* end = plain.data() + plain.size();
    const auto read = std::from_chars(plain.data(), end, number);
    return read.ec == std::errc() && read.ptr == end ? std::optional(number) : std::nullopt;
}
