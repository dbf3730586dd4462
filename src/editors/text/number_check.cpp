#include "editors/text/number_check.h"

#include <utility>

#include "platform/characters.h"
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
