/*
 * Reads the literals of a formula from the front of a text. Each reader moves the caller's view
 * past what it has taken and returns nothing when the literal is absent or malformed. ReadHex and
 * ReadDate may have moved the view even then, so a caller that wants to try something else must
 * keep its own copy.
 */
#include "expression/literals.h"

#include <algorithm>
#include <charconv>

#include "platform/characters.h"
#include "platform/com/date.h"

namespace EXPR {

namespace {

int HexDigit(wchar_t character) {
    if (IsDigit(character)) return character - L'0';
    // Setting this bit turns A to F into a to f and leaves small letters alone.
    const wchar_t letter = character | 0x20;
    return letter >= L'a' && letter <= L'f' ? letter - L'a' + 10 : -1;
}

}  // namespace

std::optional<unsigned long> ReadDigits(std::wstring_view& text) {
    if (text.empty() || !IsDigit(text.front())) return {};
    unsigned long number = 0;
    for (; !text.empty() && IsDigit(text.front()); text.remove_prefix(1)) number = number * 10 + (text.front() - L'0');
    return number;
}

std::optional<double> ReadNumber(std::wstring_view& text) {
    std::string digits = "0";  // ".5" and "." are numbers
    const auto take = [&] {
        for (; !text.empty() && IsDigit(text.front()); text.remove_prefix(1)) digits += static_cast<char>(text.front());
    };
    if (text.empty() || (text.front() != L'.' && !IsDigit(text.front()))) return {};
    take();
    if (text.starts_with(L'.')) {
        digits += '.';
        text.remove_prefix(1);
        take();
    }
    double number = 0;
    // Reads a point as the decimal separator whatever the locale is. The leading 0 turns "." into
    // "0.", which gives 0.
    std::from_chars(digits.data(), digits.data() + digits.size(), number, std::chars_format::fixed);
    return number;
}

std::optional<unsigned long> ReadHex(std::wstring_view& text) {
    unsigned long number = 0;
    int count = 0;
    for (; !text.empty() && HexDigit(text.front()) >= 0; text.remove_prefix(1)) {
        number = number * 16 + HexDigit(text.front());
        // The count stops at 9, enough to tell that there were more than the 8 digits that fit
        // into 32 bits.
        count = std::min(count + 1, 9);
    }
    if (count < 1 || count > 8) return {};
    return number;
}

// The text must begin with its quote, which may be any character. Without a closing one the view
// stays where it was.
std::optional<std::wstring> ReadQuoted(std::wstring_view& text) {
    const wchar_t quote = text.front();
    std::wstring result;
    for (size_t i = 1; i < text.size(); ++i) {
        if (text[i] == quote) {
            text.remove_prefix(i + 1);
            return result;
        }
        // Only a backslash before the same quote is dropped: "a\"b" gives a"b, while other
        // backslashes remain in the text.
        if (text[i] == L'\\' && i + 1 < text.size() && text[i + 1] == quote) ++i;
        result += text[i];
    }
    return {};
}

std::optional<CComVariantExpression> ReadDate(std::wstring_view& text) {
    text.remove_prefix(1);
    const std::optional<DATE> date = ReadDateFields(text, L'#');
    if (!text.starts_with(L'#')) return {};
    text.remove_prefix(1);
    return CComVariantExpression::Date(date ? *date : CurrentDate());
}

std::optional<DATE> ReadDateFields(std::wstring_view& text, wchar_t end) {
    unsigned long fields[6] = {};
    for (unsigned long& field : fields) {
        // Caps a field at 10000, one more than four digits can hold. Missing digits count as 0, so
        // "12//2024" gives month 12, day 0 and year 2024.
        field = std::min(ReadDigits(text).value_or(0), 9999UL + 1);
        if (text.empty() || text.front() == end) break;
        // Any single character separates two fields, whichever it is.
        text.remove_prefix(1);
    }
    const auto [month, day, year, hour, minute, second] = fields;
    return DateFromParts(year, month, day, hour, minute, second);
}

}  // namespace EXPR
