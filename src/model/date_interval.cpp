#include "model/date_interval.h"

#include "platform/com/variant.h"
#include "platform/com/variant_text.h"

DateInterval ReadDateInterval(std::wstring_view text, std::wstring_view separator) {
    const auto read = [](std::wstring_view date) {
        constexpr size_t Longest = 100;
        return date.size() > Longest ? std::nullopt : VariantToDate(CVariant(date));
    };
    if (const std::optional<DATE> day = read(text)) return {day, day};
    if (separator.empty()) separator = L"  ";  // what is left between two dates where the host took the word away
    // Dates may hold the separator themselves, as "October" holds "to": it stands where both sides can be read.
    DateInterval nearly;
    for (size_t at = 0; (at = text.find(separator, at)) != text.npos; at++) {
        const std::wstring_view before = TrimBlanks(text.substr(0, at));
        const std::wstring_view after = TrimBlanks(text.substr(at + separator.size()));
        const DateInterval days = {read(before), read(after)};
        if ((days.first || before.empty()) && (days.last || after.empty())) return days;
        if (!nearly.IsSet()) nearly = days;
    }
    return nearly;
}

std::wstring WriteDateInterval(const DateInterval& days, std::wstring_view separator) {
    const auto write = [](DATE date) { return VariantToText(CVariant::Date(date)); };
    if (!days.IsSet()) return {};
    if (days.first == days.last) return write(*days.first);
    const std::wstring word(separator);
    return (days.first ? write(*days.first) + L' ' : L"") + word + (days.last ? L' ' + write(*days.last) : L"");
}
