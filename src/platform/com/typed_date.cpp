#include "platform/com/typed_date.h"

#include <cmath>

#include "platform/com/date.h"
#include "platform/com/variant_text.h"

namespace {

// The system reads "1.5" as five past one wherever it is no date. It is rather one that was written as elsewhere.
bool HasSeparatorOfTimes(const VARIANT& typed) {
    wchar_t separator[5] = L"";
    GetLocaleInfoW(LOCALE_USER_DEFAULT, LOCALE_STIME, separator, ARRAYSIZE(separator));
    return *separator == L'.' || VariantToText(typed).find(L'.') == std::wstring::npos;
}

}  // namespace

std::optional<DATE> ReadTypedDate(const VARIANT& typed, DATE before) {
    const std::optional<DATE> date = VariantToDate(typed);
    if (!date || std::trunc(*date) != 0) return date;
    if (typed.vt == VT_BSTR && !HasSeparatorOfTimes(typed)) return {};
    return DayWithTime(before, *date);
}

DATE DayWithTime(DATE day, DATE time) {
    const auto date = DateToParts(std::trunc(day)), clock = DateToParts(time);
    if (!date || !clock) return day;
    return DateFromParts(date->year, date->month, date->day, clock->hour, clock->minute, clock->second).value_or(day);
}
