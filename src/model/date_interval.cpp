#include "model/date_interval.h"

#include "platform/com/variant.h"
#include "platform/com/variant_text.h"

DateInterval ReadDateInterval(std::wstring_view text, std::wstring_view separator) {
    const auto read = [](std::wstring_view date) { return VariantToDate(CVariant(date)); };
    const size_t at = separator.empty() ? text.npos : text.find(separator);
    const std::optional<DATE> first = read(text.substr(0, at));
    return {first, at == text.npos ? first : read(text.substr(at + separator.size()))};
}

std::wstring WriteDateInterval(const DateInterval& days, std::wstring_view separator) {
    const auto write = [](DATE date) { return VariantToText(CVariant::Date(date)); };
    if (!days.IsSet()) return {};
    if (days.first == days.last) return write(*days.first);
    const std::wstring word(separator);
    return (days.first ? write(*days.first) + L' ' : L"") + word + (days.last ? L' ' + write(*days.last) : L"");
}
