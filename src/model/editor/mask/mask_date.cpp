#include "model/editor/mask/mask_date.h"

#include <algorithm>
#include <cmath>

#include "platform/characters.h"
#include "platform/com/variant.h"
#include "platform/com/variant_text.h"
#include "timescale/calendar/date_units.h"

namespace {

// "1/9/2024" becomes "01/09/2024".
std::wstring PadSingleDigits(std::wstring_view text, wchar_t leading) {
    const auto isDigit = [&](size_t at) { return at < text.size() && IsDigit(text[at]); };
    std::wstring padded;
    for (size_t i = 0; i < text.size(); i++) {
        if (isDigit(i) && !isDigit(i - 1) && !isDigit(i + 1)) padded += leading;
        padded += text[i];
    }
    return padded;
}

std::wstring WithShortYear(std::wstring text, int year) {
    const std::wstring digits = std::to_wstring(year);
    const size_t at = text.find(digits);
    if (digits.size() == 4 && at != text.npos) text.erase(at, 2);
    return text;
}

std::vector<long> NumbersIn(std::wstring_view text) {
    constexpr long Most = 100'000;  // no part of a date is as large
    std::vector<long> numbers;
    bool goesOn = false;
    for (const wchar_t character : text) {
        if (IsDigit(character) && !goesOn) numbers.push_back(0);
        if (IsDigit(character)) numbers.back() = std::min(numbers.back() * 10 + (character - L'0'), Most);
        goesOn = IsDigit(character);
    }
    return numbers;
}

std::vector<std::wstring> TextsOf(DATE date) {
    const DateParts parts = PartsOfDate(date);
    const DATE day = std::trunc(date);
    std::wstring upTo24 = day != 0 ? VariantToText(CVariant::Date(day)) + L' ' : std::wstring();
    upTo24 += std::to_wstring(parts.hour) + L':' + std::to_wstring(parts.minute) + L':' + std::to_wstring(parts.second);
    const std::wstring usual = VariantToText(CVariant::Date(date));
    return {usual, upTo24, WithShortYear(usual, parts.year), WithShortYear(upTo24, parts.year)};
}

}  // namespace

// Whichever the mask gives back best.
void FillWithDate(IGuidedText& text, DATE date, wchar_t leading) {
    const auto fill = [&](const std::wstring& of) {
        text.SetValue(CVariant(PadSingleDigits(of, leading)), TextMode::WithLiterals);
    };
    const std::vector<std::wstring> texts = TextsOf(date);
    const std::wstring* best = &texts.front();
    double least = HUGE_VAL;
    for (const std::wstring& candidate : texts) {
        fill(candidate);
        const std::optional<DATE> read = ReadDate(text);
        if (!read || std::abs(*read - date) >= least) continue;
        best = &candidate;
        least = std::abs(*read - date);
    }
    fill(*best);
}

std::optional<DATE> FindDate(std::wstring_view text) {
    const std::optional<DATE> date = VariantToDate(CVariant(text));
    return date && NumbersIn(text) == NumbersIn(VariantToText(CVariant::Date(*date))) ? date : std::nullopt;
}

std::optional<DATE> ReadDate(const IGuidedText& text) { return VariantToDate(CVariant(text.GetShown())); }

std::optional<DATE> ReadShortDate(const IGuidedText& text) {
    constexpr std::wstring_view Digits = L"0123456789";
    std::wstring typed = text.GetValue(TextMode::WithLiterals);
    typed.resize(typed.find_last_of(Digits) + 1);
    const std::optional<DATE> date = VariantToDate(CVariant(typed));
    if (!date) return std::nullopt;
    constexpr int FirstWhole = 1000;  // before, somebody is still typing
    const int year = PartsOfDate(*date).year;
    const std::wstring whole = VariantToText(CVariant::Date(*date));
    const std::vector<long> numbers = NumbersIn(typed);
    const bool hasYear = year >= FirstWhole && numbers == NumbersIn(whole);
    const bool endsWithTwo = typed.size() - typed.find_last_not_of(Digits) - 1 == 2;
    return hasYear || (endsWithTwo && numbers == NumbersIn(WithShortYear(whole, year))) ? date : std::nullopt;
}
