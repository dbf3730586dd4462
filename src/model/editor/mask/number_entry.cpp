/*
 * Edits a number as plain text without grouping and works out the grouped form anew whenever it is
 * shown. Positions come in and go out as those of the shown text, so each edit turns them into
 * plain ones with Ungrouped, changes m_text, and only then asks Grouped for the new caret. Reading
 * a text means taking the separators out and putting them back to see whether they stood where
 * they belong. The format comes from the user's locale, then from the mask, then from the options,
 * each overruling the one before.
 */
#include "model/editor/mask/number_entry.h"

#include <windows.h>

#include <algorithm>
#include <charconv>
#include <iterator>

#include "platform/characters.h"
#include "platform/com/number_text.h"
#include "platform/com/variant.h"
#include "platform/com/variant_text.h"
#include "platform/decimal_symbol.h"

namespace {

std::wstring LocaleText(LCTYPE type) {
    wchar_t text[8] = {};
    GetLocaleInfoW(LOCALE_USER_DEFAULT, type, text, static_cast<int>(std::size(text)));
    return text;
}

// What the system doesn't tell keeps the default of NumberFormat: a comma between groups and two
// digits of fraction.
NumberFormat LocaleFormat() {
    NumberFormat format{.decimal = DecimalSymbol()};
    if (const std::wstring symbol = LocaleText(LOCALE_STHOUSAND); !symbol.empty()) format.grouping = symbol[0];
    const std::wstring digits = LocaleText(LOCALE_IDIGITS);
    if (digits.size() == 1 && IsDigit(digits[0])) format.fractionDigits = digits[0] - L'0';
    return format;
}

std::wstring Group(std::wstring text, const NumberFormat& format) {
    constexpr size_t GroupSize = 3;
    if (!format.grouping) return text;
    const size_t start = text.starts_with(L'-') ? 1 : 0;
    // Goes from the decimal symbol to the left, so an insertion doesn't move the places still to
    // come: "1234567.5" becomes "1234,567.5", then "1,234,567.5". The sign counts as no digit, or
    // "-123" would become "-,123".
    for (size_t at = std::min(text.find(format.decimal), text.size()); at > start + GroupSize;) {
        at -= GroupSize;
        text.insert(at, 1, format.grouping);
    }
    return text;
}

bool IsBlank(wchar_t character) { return character == L' ' || character == L'\x00A0' || character == L'\x202F'; }

// "1,234.5" as "1234.5". None for what isn't all one number.
std::optional<std::wstring> ReadAs(const NumberFormat& format, std::wstring_view written) {
    std::wstring text(written.substr(written.starts_with(L'+')));
    // A typed space has to match the no-break space that a locale may group with, or the
    // comparison below would fail.
    if (IsBlank(format.grouping)) std::ranges::replace_if(text, IsBlank, format.grouping);
    if (std::wstring plain = text; format.grouping && std::erase(plain, format.grouping)) {
        // Grouping it again must give the same text. "1,23" loses its comma, comes back as "123"
        // and is turned down, as is a separator within the fraction.
        if (Group(plain, format) != text) return {};
        text = std::move(plain);
    }
    text = WithoutExponent(text, format.decimal);
    std::wstring digits = text.substr(text.starts_with(L'-'));
    if (const size_t decimal = digits.find(format.decimal); decimal != digits.npos) digits.erase(decimal, 1);
    return !digits.empty() && std::ranges::all_of(digits, IsDigit) ? std::optional(text) : std::nullopt;
}

// from_chars knows only the point, whatever the locale. What it can't parse, such as a lone minus,
// leaves 0.
double ToNumber(std::wstring_view plain, wchar_t decimal) {
    std::string digits;
    for (const wchar_t character : plain) digits += character == decimal ? '.' : static_cast<char>(character);
    double number = 0;
    std::from_chars(digits.data(), digits.data() + digits.size(), number);
    return number;
}

}  // namespace

std::optional<double> ReadLocalNumber(std::wstring_view text) {
    const NumberFormat format = LocaleFormat();
    const auto number = ReadAs(format, text);
    if (!number || !KeepsDigits(text, format.decimal)) return {};
    return ToNumber(*number, format.decimal);
}

std::wstring RewordNumber(std::wstring_view text, wchar_t decimal, wchar_t grouping) {
    const NumberFormat user = LocaleFormat();
    const auto groups = [=](wchar_t each) { return each == grouping || (IsBlank(each) && IsBlank(grouping)); };
    const bool isGrouped = std::ranges::any_of(text, groups), isPlain = !isGrouped && text.find(decimal) == text.npos;
    const bool isSame = user.decimal == decimal && user.grouping == grouping;
    // A text with neither separator reads the same everywhere and stays. "1.234,50" is read as
    // "1234,50", gets the user's symbol as "1234.50" and is grouped again to "1,234.50", since it
    // came grouped.
    auto number = isSame || isPlain ? std::nullopt : ReadAs({.decimal = decimal, .grouping = grouping}, text);
    if (!number) return std::wstring(text);
    std::ranges::replace(*number, decimal, user.decimal);
    return isGrouped ? Group(*number, user) : *number;
}

// Groups of digits, then the decimal symbol and the fraction: the last separator of the mask is the decimal symbol.
NumberFormat FindNumberFormat(const std::vector<CMaskElement>& mask, const MaskOptions& options) {
    struct Run {
        wchar_t separator = 0;  // before it
        size_t places = 0, zeros = 0;
    };
    std::vector<Run> runs;
    const std::wstring* separator = nullptr;
    for (const CMaskElement& element : mask) {
        if (!element.IsEditable()) {
            // Only the first literal between two runs of places counts, by its first character.
            // One behind the last place starts no run and so is no separator.
            if (!separator) separator = &element.GetText();
            continue;
        }
        if (runs.empty() || separator) runs.push_back({separator && !separator->empty() ? (*separator)[0] : L'\0'});
        separator = nullptr;
        ++runs.back().places;
        runs.back().zeros += element.GetKind() == L'0';
    }

    NumberFormat format = LocaleFormat();
    format.mayBeNegative = mask.empty() || (!mask[0].IsEditable() && mask[0].GetText() == L"-");
    // Three places, a comma, three places, a point and two places give three runs: the last one
    // sets the point and two digits of fraction, the others add up to six integer digits, grouped
    // by the comma. A single run is all integer and leaves the decimal symbol to the locale.
    if (runs.size() > 1) {
        format.decimal = runs.back().separator;
        format.fractionDigits = runs.back().places;
        format.fractionPadding = runs.back().zeros;
        runs.pop_back();
    }
    if (!runs.empty()) {
        format.grouping = runs.size() > 1 ? runs[1].separator : L'\0';
        // The default of nine has to go before the places are added up; without a mask it stays.
        format.integerDigits = 0;
    }
    for (const Run& run : runs) {
        format.integerDigits += run.places;
        format.integerPadding += run.zeros;
    }

    format.grouping = options.grouping.value_or(format.grouping);
    format.decimal = options.decimal.value_or(format.decimal);
    format.mayBeNegative = options.mayBeNegative.value_or(format.mayBeNegative);
    format.fractionDigits = options.fractionDigits.value_or(format.fractionDigits);
    // The options may allow fewer digits than the mask pads to, and GetValue must not write more
    // than may be typed.
    format.fractionPadding = std::min(format.fractionPadding, format.fractionDigits);
    // One symbol can't do both, since ReadAs would take the decimal symbol out as grouping.
    if (format.grouping == format.decimal) format.grouping = 0;
    return format;
}

std::wstring CNumberEntry::GetShown() const { return Group(m_text, m_format); }

size_t CNumberEntry::IntegerEnd() const { return std::min(m_text.find(m_format.decimal), m_text.size()); }

// As the mask writes numbers, or else as the user's country does.
std::optional<std::wstring> CNumberEntry::ReadWhole(std::wstring_view text) const {
    // The mask comes first: with a comma for grouping, "1,234" is 1234 even where the country
    // would read a fraction. The result has the decimal symbol of the mask in either case.
    if (auto number = ReadAs(m_format, text)) return number;
    const NumberFormat country = LocaleFormat();
    auto number = ReadAs(country, text);
    if (number) std::ranges::replace(*number, country.decimal, m_format.decimal);
    return number;
}

size_t CNumberEntry::Ungrouped(size_t position) const {
    const std::wstring shown = GetShown();
    position = std::min(position, shown.size());
    if (!m_format.grouping) return position;
    // In "1,234" the positions 1 and 2, on both sides of the comma, are the same plain position 1.
    return position - std::count(shown.begin(), shown.begin() + position, m_format.grouping);
}

size_t CNumberEntry::Grouped(size_t position) const {
    const std::wstring shown = GetShown();
    size_t result = 0;
    // Stops right behind the last character counted, so in front of a separator that follows: in
    // "1,234", 1 stays 1 and 4 becomes 5. It needs m_text as it is after the edit.
    for (; result < shown.size() && position > 0; ++result) position -= shown[result] != m_format.grouping;
    return result;
}

std::wstring CNumberEntry::GetValue(TextMode mode) const {
    if (IsEmpty() || mode == TextMode::WithoutLiterals || mode == TextMode::WithEscapedLiterals) return m_text;
    std::wstring text = m_text;
    const size_t start = HasSign(), end = IntegerEnd();
    const size_t fraction = end < text.size() ? text.size() - end - 1 : 0;
    // The fraction is filled first, at the end, so that start and end still hold for the integer
    // part. With paddings of 3 and 2, "-5" becomes "-5.00" and then "-005.00".
    if (m_format.fractionPadding > fraction) {
        if (end == text.size()) text += m_format.decimal;
        text.append(m_format.fractionPadding - fraction, L'0');
    }
    if (m_format.integerPadding > end - start) text.insert(start, m_format.integerPadding - (end - start), L'0');
    return Group(std::move(text), m_format);
}

std::optional<double> CNumberEntry::GetNumber() const {
    if (IsEmpty() || !KeepsDigits(m_text, m_format.decimal)) return {};
    return ToNumber(m_text, m_format.decimal);
}

// The value keeps its sign and all of its integer digits, whatever may be typed.
void CNumberEntry::SetValue(const VARIANT& value, TextMode) {
    std::wstring text = VariantToText(value);
    // A number was put into words with the user's symbol. A string stays, as it may be written the
    // way of the mask.
    if (IsNumber(value)) std::ranges::replace(text, DecimalSymbol(), m_format.decimal);
    m_text.clear();
    for (const wchar_t character : ReadWhole(text).value_or(text)) {
        const bool isDecimal = character == m_format.decimal;
        // Ends here rather than skipping the symbol: without a fraction "12.75" must give "12",
        // not "1275".
        if (isDecimal && (m_format.fractionDigits == 0 || IntegerEnd() < m_text.size())) break;
        if (isDecimal || IsDigit(character) || (character == L'-' && m_text.empty())) m_text += character;
    }
    // The limit grows with the value and stays so. Otherwise the next digit typed would cut a
    // longer value down.
    m_format.integerDigits = std::max(m_format.integerDigits, IntegerEnd() - HasSign());
    CutFraction();
}

// Cuts without rounding: with two digits "12.345" keeps 2 + 1 + 2 characters, "12.34".
void CNumberEntry::CutFraction() { m_text.resize(std::min(m_text.size(), IntegerEnd() + 1 + m_format.fractionDigits)); }

void CNumberEntry::EraseAll(TextSpan& selection) {
    // Both ends are translated before the text changes. A selection of just a separator has equal
    // ends and erases nothing. The start must not lie behind the end.
    const size_t start = Ungrouped(selection.start), end = Ungrouped(selection.end);
    m_text.erase(start, end - start);
    selection.start = selection.end = Grouped(start);
}

Typing CNumberEntry::Type(TextSpan& selection, wchar_t character, bool overwrites) {
    // The key for it writes that of the country, whatever the mask says.
    const bool isGrouping = m_format.fractionDigits == 0 && character == m_format.grouping;
    // Without a fraction, a symbol that the mask groups with stays itself and is refused below
    // instead of passed.
    if (character == DecimalSymbol() && !isGrouping) character = m_format.decimal;
    const bool isDigit = IsDigit(character);
    if (!isDigit && character != L'-' && character != L'#' && character != m_format.decimal) return Typing::Refused;
    if (character == L'#' || (character == L'-' && !m_format.mayBeNegative)) return Typing::Passed;
    if (character == m_format.decimal && m_format.fractionDigits == 0) return Typing::Passed;

    // Has to be asked before EraseAll, which leaves every selection empty.
    const bool replacesNext = overwrites && isDigit && selection.IsEmpty();
    EraseAll(selection);
    size_t caret = Ungrouped(selection.start);
    Typing result = Typing::Stored;
    if (character == L'-') {
        // The minus switches the sign wherever the caret stands, and the caret stays at its digit.
        if (HasSign()) {
            m_text.erase(0, 1);
            caret -= caret > 0;
        } else {
            m_text.insert(0, 1, L'-');
            ++caret;
        }
    } else if (character == m_format.decimal && IntegerEnd() < m_text.size()) {
        // There is one decimal symbol at most: typing it again only steps behind it.
        caret = IntegerEnd() + 1;
        result = Typing::Passed;
    } else {
        // Nothing goes in front of the sign, and overwriting spares the decimal symbol.
        caret = std::max<size_t>(caret, HasSign());
        if (replacesNext && caret < m_text.size() && m_text[caret] != m_format.decimal) m_text.erase(caret, 1);
        m_text.insert(caret++, 1, character);
        const size_t most = HasSign() + m_format.integerDigits, end = IntegerEnd();
        // A digit too many pushes out the last one of the integer part: with three allowed, 9
        // typed behind the 1 of "123" gives "1923", then "192". Typed at the end it is dropped
        // itself, which is why the caret is limited below.
        if (end > most) m_text.erase(most, end - most);
        CutFraction();
    }
    selection.start = selection.end = Grouped(std::min(caret, m_text.size()));
    return result;
}

// Over all that stands there it puts a number or nothing: its digits alone could be another one.
bool CNumberEntry::Paste(TextSpan& selection, std::wstring_view text) {
    constexpr std::wstring_view PartsOfNumbers = L"0123456789+-.,'()\x2212";
    // Beside text that stays, the characters are typed one by one and the unfit ones fall away. An
    // empty entry counts as wholly selected.
    if (Ungrouped(selection.end) - Ungrouped(selection.start) < m_text.size()) {
        EraseAll(selection);
        for (const wchar_t character : text) Type(selection, character, false);
        return true;
    }
    const size_t first = std::min(text.find_first_of(PartsOfNumbers), text.size());
    // "about 1,234.50 net" leaves "1,234.50". With no such character npos + 1 is 0 and the count
    // wraps round, but at the end of the text substr still gives an empty one, which is no number.
    text = text.substr(first, text.find_last_of(PartsOfNumbers) + 1 - first);
    const auto number = ReadWhole(text);
    if (!number || (number->starts_with(L'-') && !m_format.mayBeNegative)) return false;
    // Not typed but set, so a long number keeps its integer digits.
    SetValue(CVariant(*number), TextMode::Shown);
    selection.start = selection.end = GetShown().size();
    return true;
}

void CNumberEntry::Backspace(TextSpan& selection, bool) {
    const size_t caret = Ungrouped(selection.start);
    if (!selection.IsEmpty()) return EraseAll(selection);
    if (caret == 0) return;
    // Behind a separator this takes the digit before it: "1,234" with the caret at 2 becomes
    // "234".
    m_text.erase(caret - 1, 1);
    selection.start = selection.end = Grouped(caret - 1);
}

void CNumberEntry::Delete(TextSpan& selection, bool) {
    const size_t caret = Ungrouped(selection.start);
    if (!selection.IsEmpty()) return EraseAll(selection);
    // In front of a separator the digit behind it goes: "1,234" with the caret at 1 becomes "134".
    if (caret < m_text.size()) m_text.erase(caret, 1);
    selection.start = selection.end = Grouped(caret);
}
