/*
 * Asks Windows for the names of months, week days and day halves in the user's locale, and for the
 * day a week starts with. The names come from formatting sample dates and hours, and are joined by
 * spaces into one text, January, Sunday or the morning first.
 */
#include <windows.h>

#include "timescale/calendar/calendar.h"

namespace {

constexpr int kLongest = 1024;

template <class Format>
void AppendName(std::wstring& names, Format format) {
    // Zeroed, so that a format call that fails adds an empty name.
    wchar_t name[kLongest] = {};
    format(name);
    if (!names.empty()) names += L' ';
    names += name;
}

void AppendDate(std::wstring& names, WORD month, WORD day, const wchar_t* picture) {
    const SYSTEMTIME date = {.wYear = 2012, .wMonth = month, .wDay = day};
    AppendName(names, [&](wchar_t* name) { GetDateFormatW(LOCALE_USER_DEFAULT, 0, &date, picture, name, kLongest); });
}

}  // namespace

std::wstring SystemMonthNames() {
    std::wstring names;
    for (WORD month = 1; month <= 12; ++month) AppendDate(names, month, 1, L"MMMM");
    return names;
}

std::wstring SystemWeekDays() {
    constexpr WORD kSomeSunday = 20;  // of May 2012
    std::wstring names;
    for (WORD day = 0; day < 7; ++day) AppendDate(names, 5, kSomeSunday + day, L"dddd");
    return names;
}

std::wstring SystemAMPM() {
    std::wstring names;
    for (const WORD hour : {8, 16}) {
        const SYSTEMTIME time = {.wYear = 2012, .wMonth = 1, .wDay = 1, .wHour = hour};
        AppendName(names, [&](wchar_t* name) { GetTimeFormatW(LOCALE_USER_DEFAULT, 0, &time, L"tt", name, kLongest); });
    }
    return names;
}

WeekDayEnum SystemFirstWeekDay() {
    // Kept if the call fails, and then it means Sunday.
    DWORD fromMonday = 6;
    // The number is written as a DWORD over the text buffer, whose size is told in characters: 2.
    GetLocaleInfoW(LOCALE_USER_DEFAULT, LOCALE_IFIRSTDAYOFWEEK | LOCALE_RETURN_NUMBER,
                   reinterpret_cast<wchar_t*>(&fromMonday), sizeof fromMonday / sizeof(wchar_t));
    // Windows counts from Monday as 0, the result from Sunday: 0 becomes 1, and 6 becomes 0.
    return static_cast<WeekDayEnum>((fromMonday + 1) % 7);
}
