/*
 * Turns the name of a date tag into the text for one date. A table pairs each name with its unit
 * and a function that writes the text; FindDateTag looks a name up, and the caller runs the
 * function on a LabelDate. That carries the date, its parts, the calendar and the kind of clock.
 * Tags without a prefix take their names from the calendar, while those with loc_ ask Windows for
 * the user's settings.
 */
#include "timescale/labels/date_tags.h"

#include <algorithm>
#include <vector>

#include "platform/com/variant_text.h"
#include "timescale/calendar/calendar.h"

namespace {

using Date = const LabelDate&;

// With leading zeros, and without the leading digits that are too many.
std::wstring Padded(int number, size_t digits) {
    // Zeros go in front and the last digits are kept: 7 with two digits goes from "007" to "07",
    // and 2012 from "002012" to "12", which is how yy gets its year.
    const std::wstring text = std::wstring(digits, L'0') + std::to_wstring(number);
    return text.substr(text.size() - digits);
}

// Needs a month from 1 to 12, since it is used as an index unchecked.
std::wstring Roman(int month) {
    constexpr const wchar_t* Numerals[] = {L"I",   L"II",   L"III", L"IV", L"V",  L"VI",
                                           L"VII", L"VIII", L"IX",  L"X",  L"XI", L"XII"};
    return Numerals[month - 1];
}

// Shared by h and hh, so that both follow the clock chosen for the whole text.
int HourOf(Date date) { return date.has12HourClock ? Hour12(date.parts.hour) : date.parts.hour; }

// The length is a template argument so that each length is a plain function that fits into the
// table. A name shorter than that is returned whole.
template <size_t length>
std::wstring StartOfMonthName(Date date) {
    return date.calendar.MonthName(date.parts.month).substr(0, length);
}
template <size_t length>
std::wstring StartOfDayName(Date date) {
    return date.calendar.WeekDayName(date.parts.weekDay).substr(0, length);
}

// As the user has set up the system. Dates that the system doesn't know have no text.

constexpr int LongestSystemText = 1024;
// As a length, it makes substr keep everything.
constexpr size_t Whole = std::wstring::npos;

// The order is that of SYSTEMTIME, where the day of the week stands between month and day.
SYSTEMTIME SystemTimeOf(const DateParts& parts) {
    const auto word = [](int value) { return static_cast<WORD>(value); };
    return {word(parts.year), word(parts.month),  word(parts.weekDay), word(parts.day),
            word(parts.hour), word(parts.minute), word(parts.second),  0};
}

// The flags must be 0 when there is a picture; a null picture lets the flags choose the short or
// long format. If the call fails, the zeroed buffer gives an empty text. `length` is for the tags
// of one or two letters, which Windows has no picture for: they are cut from the short name.
std::wstring SystemDate(Date date, DWORD flags, const wchar_t* picture, size_t length = Whole) {
    const SYSTEMTIME time = SystemTimeOf(date.parts);
    wchar_t text[LongestSystemText] = {};
    GetDateFormatW(LOCALE_USER_DEFAULT, flags, &time, picture, text, LongestSystemText);
    return std::wstring(text).substr(0, length);
}
// A null picture means the user's own time format, which the flags may change to 24 hours without
// a marker.
std::wstring SystemTime(Date date, DWORD flags, const wchar_t* picture) {
    const SYSTEMTIME time = SystemTimeOf(date.parts);
    wchar_t text[LongestSystemText] = {};
    GetTimeFormatW(LOCALE_USER_DEFAULT, flags, &time, picture, text, LongestSystemText);
    return text;
}
// For separators, which are the same for every date.
std::wstring SystemSetting(LCTYPE setting) {
    wchar_t text[LongestSystemText] = {};
    GetLocaleInfoW(LOCALE_USER_DEFAULT, setting, text, LongestSystemText);
    return text;
}

// The unit is the longest stretch of time over which the text can be relied on to stay the same,
// and FinestUnitIn compares these units. Halves and quarters come from whole division: June gives
// (6 - 1) / 6 + 1 = 1 and July 2, while May gives quarter (5 - 1) / 3 + 1 = 2. Week days count
// from 0 for Sunday, so w shows 1 for it. Entries may stand in any order, but a name must be there
// only once, as the lookup returns a single entry.
constexpr DateTag Tags[] = {
    {L"yyyy", ovYear, [](Date date) { return Padded(date.parts.year, 4); }},
    {L"yy", ovYear, [](Date date) { return Padded(date.parts.year, 2); }},
    {L"hy", ovHalfYear, [](Date date) { return std::to_wstring((date.parts.month - 1) / 6 + 1); }},
    {L"q", ovQuarterYear, [](Date date) { return std::to_wstring((date.parts.month - 1) / 3 + 1); }},

    {L"m", ovMonth, [](Date date) { return std::to_wstring(date.parts.month); }},
    {L"mm", ovMonth, [](Date date) { return Padded(date.parts.month, 2); }},
    {L"mr", ovMonth, [](Date date) { return Roman(date.parts.month); }},
    {L"m1", ovMonth, StartOfMonthName<1>},
    {L"m2", ovMonth, StartOfMonthName<2>},
    {L"m3", ovMonth, StartOfMonthName<3>},
    {L"mmm", ovMonth, StartOfMonthName<3>},
    {L"mmmm", ovMonth, StartOfMonthName<Whole>},

    {L"w", ovWeek, [](Date date) { return std::to_wstring(date.parts.weekDay + 1); }},
    {L"ww", ovWeek, [](Date date) { return std::to_wstring(WeekNumber(date.date, date.calendar.weeks)); }},

    {L"d", ovDay, [](Date date) { return std::to_wstring(date.parts.day); }},
    {L"dd", ovDay, [](Date date) { return Padded(date.parts.day, 2); }},
    {L"d1", ovDay, StartOfDayName<1>},
    {L"d2", ovDay, StartOfDayName<2>},
    {L"d3", ovDay, StartOfDayName<3>},
    {L"ddd", ovDay, StartOfDayName<3>},
    {L"dddd", ovDay, StartOfDayName<Whole>},
    {L"y", ovDay, [](Date date) { return std::to_wstring(date.parts.yearDay); }},
    {L"i", ovDay, [](Date date) { return NumberToText(date.date); }},

    {L"h", ovHour, [](Date date) { return std::to_wstring(HourOf(date)); }},
    {L"hh", ovHour, [](Date date) { return Padded(HourOf(date), 2); }},
    {L"AM/PM", ovHour, [](Date date) { return date.calendar.HalfDayName(date.parts.hour); }},
    {L"n", ovMinute, [](Date date) { return std::to_wstring(date.parts.minute); }},
    {L"nn", ovMinute, [](Date date) { return Padded(date.parts.minute, 2); }},
    {L"s", ovSecond, [](Date date) { return std::to_wstring(date.parts.second); }},
    {L"ss", ovSecond, [](Date date) { return Padded(date.parts.second, 2); }},

    {L"loc_g", ovYear, [](Date date) { return SystemDate(date, 0, L"g"); }},
    {L"loc_gg", ovYear, [](Date date) { return SystemDate(date, 0, L"gg"); }},
    {L"loc_y", ovYear, [](Date date) { return SystemDate(date, 0, L"y"); }},
    {L"loc_yy", ovYear, [](Date date) { return SystemDate(date, 0, L"yy"); }},
    {L"loc_yyyy", ovYear, [](Date date) { return SystemDate(date, 0, L"yyyy"); }},
    {L"loc_m1", ovMonth, [](Date date) { return SystemDate(date, 0, L"MMM", 1); }},
    {L"loc_m2", ovMonth, [](Date date) { return SystemDate(date, 0, L"MMM", 2); }},
    {L"loc_m3", ovMonth, [](Date date) { return SystemDate(date, 0, L"MMM"); }},
    {L"loc_mmm", ovMonth, [](Date date) { return SystemDate(date, 0, L"MMM"); }},
    {L"loc_mmmm", ovMonth, [](Date date) { return SystemDate(date, 0, L"MMMM"); }},
    {L"loc_d1", ovDay, [](Date date) { return SystemDate(date, 0, L"ddd", 1); }},
    {L"loc_d2", ovDay, [](Date date) { return SystemDate(date, 0, L"ddd", 2); }},
    {L"loc_d3", ovDay, [](Date date) { return SystemDate(date, 0, L"ddd"); }},
    {L"loc_ddd", ovDay, [](Date date) { return SystemDate(date, 0, L"ddd"); }},
    {L"loc_dddd", ovDay, [](Date date) { return SystemDate(date, 0, L"dddd"); }},
    {L"loc_sdate", ovDay, [](Date date) { return SystemDate(date, DATE_SHORTDATE, nullptr); }},
    {L"loc_ldate", ovDay, [](Date date) { return SystemDate(date, DATE_LONGDATE, nullptr); }},
    {L"loc_dsep", ovDay, [](Date) { return SystemSetting(LOCALE_SDATE); }},
    {L"loc_time", ovHour, [](Date date) { return SystemTime(date, 0, nullptr); }},
    {L"loc_time24", ovHour,
     [](Date date) { return SystemTime(date, TIME_FORCE24HOURFORMAT | TIME_NOTIMEMARKER, nullptr); }},
    {L"loc_AM/PM", ovHour, [](Date date) { return SystemTime(date, 0, L"tt"); }},
    {L"loc_A/P", ovHour, [](Date date) { return SystemTime(date, 0, L"t"); }},
    {L"loc_tsep", ovHour, [](Date) { return SystemSetting(LOCALE_STIME); }},
};

}  // namespace

// Null for an unknown name. Upper and lower case differ, so "YYYY" isn't found.
const DateTag* FindDateTag(std::wstring_view name) {
    // Sorted at the first call and never changed after it, so the pointers handed out stay good
    // while the program runs.
    static const std::vector<DateTag> sorted = [] {
        std::vector<DateTag> tags(std::begin(Tags), std::end(Tags));
        std::ranges::sort(tags, {}, &DateTag::name);
        return tags;
    }();
    // Finds the first name that isn't less than the one wanted, which may be another: "mmx" leads
    // to "mr". Hence the comparison below.
    const auto found = std::ranges::lower_bound(sorted, name, {}, &DateTag::name);
    return found != sorted.end() && found->name == name ? &*found : nullptr;
}
