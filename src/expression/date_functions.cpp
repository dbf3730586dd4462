// Dates from texts, their parts and their texts. What is no date counts as the current date and time.
#include "expression/functions.h"
#include "expression/literals.h"
#include "platform/com/date.h"

namespace EXPR {

namespace {

// The table instantiates this once for each member of DateParts that it offers. A date that can't
// be taken apart gives 0.
template <int DateParts::*Part>
Value PartOf(Value& operand) {
    const std::optional<DateParts> parts = DateToParts(operand.AsDate());
    return parts ? (*parts).*Part : 0;
}

Value ToDate(Value& operand) { return Value::Date(operand.AsDate()); }

// Month, day, year, hour, minute and second, whatever the user's format is.
Value FixedDate(Value& operand) {
    if (operand.IsText()) {
        std::wstring_view text = ViewOf(operand.Get().bstrVal);
        // The end character L'\0' lets the fields run on to the end of the text: "12/31/2024 8:30"
        // gives month 12, day 31, year 2024, hour 8, minute 30 and second 0. Only the local view
        // moves, so ToDate below still sees the whole operand.
        if (const std::optional<DATE> date = ReadDateFields(text, L'\0')) return Value::Date(*date);
    }
    return ToDate(operand);
}

using SystemFormatter = int(WINAPI*)(LCID, DWORD, const SYSTEMTIME*, LPCWSTR, LPWSTR, int);

// Callers pass either a picture with flags of 0 or no picture, which selects the user's own
// format. The result is empty when the date doesn't convert or the formatter returns 0.
std::wstring Formatted(DATE date, SystemFormatter format, DWORD flags, const wchar_t* picture) {
    SYSTEMTIME time = {};
    wchar_t text[1024] = {};
    if (!VariantTimeToSystemTime(date, &time)) return {};
    return format(LOCALE_USER_DEFAULT, flags, &time, picture, text, ARRAYSIZE(text)) ? text : L"";
}

std::wstring Time(DATE date) { return Formatted(date, GetTimeFormatW, 0, nullptr); }
std::wstring FixedTime(DATE date) { return Formatted(date, GetTimeFormatW, 0, L"HH:mm:ss"); }
std::wstring ShortDate(DATE date) { return Formatted(date, GetDateFormatW, DATE_SHORTDATE, nullptr); }
std::wstring LongDate(DATE date) { return Formatted(date, GetDateFormatW, DATE_LONGDATE, nullptr); }
std::wstring FixedShortDate(DATE date) { return Formatted(date, GetDateFormatW, 0, L"MM/dd/yyyy"); }

// With priority 30 these bind tighter than `in` with its 5, so `year a in b` looks for the year of
// a in b.
constexpr Operator kDateFunctions[] = {
    {L"date", 30, 1, Of<ToDate>},
    {L"dateS", 30, 1, Of<FixedDate>},
    {L"year", 30, 1, Of<PartOf<&DateParts::year>>},
    {L"month", 30, 1, Of<PartOf<&DateParts::month>>},
    {L"day", 30, 1, Of<PartOf<&DateParts::day>>},
    {L"yearday", 30, 1, Of<PartOf<&DateParts::yearDay>>},
    {L"weekday", 30, 1, Of<PartOf<&DateParts::weekDay>>},
    {L"hour", 30, 1, Of<PartOf<&DateParts::hour>>},
    {L"min", 30, 1, Of<PartOf<&DateParts::minute>>},
    {L"sec", 30, 1, Of<PartOf<&DateParts::second>>},
    {L"time", 30, 1, OfDate<Time>},
    {L"timeF", 30, 1, OfDate<FixedTime>},
    {L"shortdate", 30, 1, OfDate<ShortDate>},
    {L"shortdateF", 30, 1, OfDate<FixedShortDate>},
    {L"longdate", 30, 1, OfDate<LongDate>},
    {L"dateF", 30, 1, OfDate<[](DATE date) { return FixedShortDate(date) + L" " + FixedTime(date); }>},
};

}  // namespace

constinit const Operators DateFunctions = kDateFunctions;

}  // namespace EXPR
