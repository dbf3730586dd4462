/*
 * Fills a masked field with a date and reads the date back from it. FindUnits decides from the
 * ranges of the mask's numbers which is the day, the month and so on, and both directions go by
 * its answer; where it finds no date, the text is converted as a whole. The user's regional
 * settings supply the order of the parts, the century of short years and the words for the halves
 * of the day. FillWithDate checks its own work with ReadDate and empties the field if another date
 * would come back.
 */
#include "model/editor/mask/mask_date.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "platform/characters.h"
#include "platform/com/variant.h"
#include "platform/com/variant_text.h"
#include "timescale/calendar/date_units.h"

namespace {

// The order matters: the values index Values and the limits in Fits, and whatever is Hour or
// beyond counts as time.
enum Unit : size_t { Year, Month, Day, Hour, Minute, Second };
using Units = std::vector<Unit>;
using Values = std::array<int, Second + 1>;

Values ValuesOf(DATE date) {
    const DateParts parts = PartsOfDate(date);
    return {parts.year, parts.month, parts.day, parts.hour, parts.minute, parts.second};
}

// To the last bit as the system reads it in a text.
std::optional<DATE> DateOf(const Values& values) {
    const auto [year, month, day, hour, minute, second] = values;
    // Must come before the casts to WORD, which would wrap numbers that are out of range.
    if (!DateFromParts(year, month, day, hour, minute, second)) return {};
    const auto word = [](int value) { return static_cast<WORD>(value); };
    SYSTEMTIME time = {word(year), word(month), 0, word(day), word(hour), word(minute), word(second), 0};
    DATE date = 0;
    return SystemTimeToVariantTime(&time, &date) ? std::optional(date) : std::nullopt;
}

std::vector<long> NumbersIn(std::wstring_view text) {
    constexpr long Most = 100'000;  // no part of a date is as large
    std::vector<long> numbers;
    bool goesOn = false;
    for (const wchar_t character : text) {
        if (IsDigit(character) && !goesOn) numbers.push_back(0);
        // The cap keeps long runs of digits from overflowing.
        if (IsDigit(character)) numbers.back() = std::min(numbers.back() * 10 + (character - L'0'), Most);
        goesOn = IsDigit(character);
    }
    return numbers;
}

// Writes a known date and sees where its parts land: "11/22/2033" gives month, day, year. A year
// written as 33 works too, since it is neither 11 nor 22.
Units OrderOfCountry() {
    constexpr DATE Known = 48905;  // 22 November 2033
    Units order;
    for (const long number : NumbersIn(VariantToText(CVariant::Date(Known)))) {
        order.push_back(number == 11 ? Month : number == 22 ? Day : Year);
    }
    return order.size() == 3 ? order : Units{Day, Month, Year};  // the month may have a name
}

bool Fits(Unit unit, const NumberPlace& place) {
    // Hours need to reach only 12, so that masks for half days fit. The first limit just keeps the
    // index in line, as years return earlier.
    constexpr long TwoDigits = 99, Last[] = {TwoDigits, 12, 31, 12, 59, 59};
    if (unit == Year) return place.most >= TwoDigits;
    return place.least <= 1 && place.most >= Last[unit] && place.most <= TwoDigits;
}

// What each number of the mask is; nothing when they are no date.
Units FindUnits(const std::vector<NumberPlace>& places) {
    const auto colon = std::ranges::find(places, true, &NumberPlace::followsColon);
    size_t days = std::min<size_t>(places.size(), 3);
    // The first number behind a colon is the minute, so the date ends one number before the hour:
    // with the minute at index 4, three numbers belong to the date. The max keeps a colon before
    // the first number from wrapping below zero.
    if (colon != places.end()) days = std::max<size_t>(colon - places.begin(), 1) - 1;
    if (days == 1 || days > 3 || places.size() - days > 3) return {};

    // The first order that fits wins. With ranges 1-31 and 1-12, month before day fails because 12
    // is too little for a day, so the day comes first even where the country has it otherwise.
    for (const Units& order : {OrderOfCountry(), {Day, Month, Year}, {Month, Day, Year}, {Year, Month, Day}}) {
        // Two numbers are tried as day and month first, then as month and year, which is what fits
        // when the second takes four digits.
        for (const Unit missing : {Year, Day}) {
            Units units = order;
            if (days < 3) std::erase(units, missing);
            units.resize(days);
            for (size_t unit = Hour; units.size() < places.size(); ++unit) units.push_back(static_cast<Unit>(unit));
            if (std::ranges::equal(units, places, Fits)) return units;
        }
    }
    return {};
}

bool Has(const Units& units, Unit unit) { return std::ranges::find(units, unit) != units.end(); }

// Keeps the year before if its last two digits agree. Otherwise the system's limit decides: with
// 2049, 30 becomes 2030, while 75 would be 2075 and becomes 1975.
int WholeYear(int digits, int before) {
    constexpr int Century = 100;
    if (before % Century == digits) return before;
    DWORD last = 0;
    GetCalendarInfoW(LOCALE_USER_DEFAULT, CAL_GREGORIAN, CAL_ITWODIGITYEARMAX | CAL_RETURN_NUMBER, nullptr, 0, &last);
    const int year = static_cast<int>(last) / Century * Century + digits;
    return year > static_cast<int>(last) ? year - Century : year;
}

std::wstring HalfOfDay(bool isAfternoon) {
    wchar_t text[16] = {};
    GetLocaleInfoW(LOCALE_USER_DEFAULT, isAfternoon ? LOCALE_S2359 : LOCALE_S1159, text, ARRAYSIZE(text));
    return text[0] ? text : isAfternoon ? L"PM" : L"AM";
}

// Behind the time, as far as the mask has room for it.
bool AddHalfOfDay(IGuidedText& text, bool isAfternoon) {
    TextSpan place = text.FindEmpty(false);
    // Typing replaces a selection, so it is reduced to a caret at the first empty place.
    place.end = place.start;
    bool isStored = false;
    for (const wchar_t letter : HalfOfDay(isAfternoon)) isStored |= text.Type(place, letter, true) == Typing::Stored;
    return isStored;
}

// Without letters behind the time the hour stays as it is.
bool TakeHalfOfDay(const IGuidedText& text, int& hour) {
    const std::wstring typed = text.GetValue(TextMode::WithoutLiterals);
    // Without a digit find_last_of gives npos, and adding 1 wraps it to 0, the start of the text.
    const size_t start = typed.find_last_of(L"0123456789") + 1;
    const std::wstring_view letters = TrimBlanks(std::wstring_view(typed).substr(start));
    if (letters.empty()) return true;
    const auto is = [&](bool isAfternoon) { return HalfOfDay(isAfternoon).starts_with(letters); };
    if (hour < 1 || hour > 12 || !(is(false) || is(true))) return false;
    // 12 AM becomes 0, 12 PM stays 12 and 3 PM becomes 15. A beginning that both words share
    // counts as morning.
    hour = hour % 12 + (is(true) && !is(false) ? 12 : 0);
    return true;
}

std::optional<int> ReadNumber(const NumberPlace& place, Unit unit, int before) {
    const std::wstring_view typed = TrimBlanks(place.typed);
    // A time left empty counts as 0, but a date needs each of its parts.
    if (typed.empty() && unit >= Hour) return 0;
    if (typed.empty() || typed.size() > 4 || !std::ranges::all_of(typed, IsDigit)) return {};
    int number = static_cast<int>(NumbersIn(typed)[0]);
    if (unit != Year) {
        const bool mayGoOn = unit > Hour && place.typed.ends_with(L' ');  // the 3 of 30 minutes
        return mayGoOn ? std::nullopt : std::optional(number);
    }
    if (typed.size() == 2) number = WholeYear(number, before);
    const bool isWithin = place.most < 100 || (number >= std::max(place.least, 100L) && number <= place.most);
    // Two or four digits make a year; one or three are taken as half typed. A four-digit place is
    // held to its range and to 100 at least, while a two-digit place has no say over the whole
    // year.
    return typed.size() % 2 == 0 && isWithin ? std::optional(number) : std::nullopt;
}

std::wstring Padded(int number, const NumberPlace& place, wchar_t leading) {
    // A place for two digits gets the end of the year: 2005 becomes 5, then "05" with a leading 0.
    const std::wstring digits = std::to_wstring(place.most < 100 ? number % 100 : number);
    const size_t width = place.typed.size();
    return std::wstring(width > digits.size() ? width - digits.size() : 0, leading) + digits;
}

}  // namespace

void FillWithDate(IGuidedText& text, DATE date, DATE before, wchar_t leading) {
    // Emptied first, because AddHalfOfDay later looks for the first place that is still free.
    text.SetValue(CVariant(), TextMode::WithLiterals);
    const std::vector<NumberPlace> places = text.FindNumbers();
    const Units units = FindUnits(places);
    Values values = ValuesOf(date);
    const auto fill = [&] {
        std::vector<std::wstring> numbers;
        for (size_t i = 0; i < units.size(); ++i) numbers.push_back(Padded(values[units[i]], places[i], leading));
        text.SetNumbers(numbers);
    };
    fill();
    // The hour is known to need the 12-hour form only once the letters have found room, so the
    // numbers are written a second time: 15 becomes 3.
    if (Has(units, Hour) && AddHalfOfDay(text, values[Hour] >= 12)) {
        values[Hour] = Hour12(values[Hour]);
        fill();
    }
    if (units.empty()) text.SetValue(CVariant::Date(date), TextMode::WithLiterals);
    const std::optional<DATE> read = ReadDate(text, before);
    const Values wanted = ValuesOf(date), found = ValuesOf(read.value_or(NoDate));
    const bool isRead = std::ranges::all_of(units, [&](Unit unit) { return found[unit] == wanted[unit]; });
    // Catches what the mask can't express, such as 1875 in two digits when it would come back as
    // 1975.
    if (!read || !isRead) text.SetValue(CVariant(), TextMode::WithLiterals);
}

std::optional<DATE> ReadDate(const IGuidedText& text, DATE before, std::wstring_view more) {
    std::vector<NumberPlace> places = text.FindNumbers();
    const Units units = FindUnits(places);
    if (units.empty()) return more.empty() ? FindDate(text.GetValue(TextMode::WithLiterals)) : std::nullopt;
    if (!more.empty() && units.back() != Year) return {};
    // The added digits continue the last number, which is why it has to be the year.
    places.back().typed += more;

    // A value before of less than one day is a mere time. Parts that the mask lacks then come from
    // 1 January of this year, unless the mask has no month either.
    const bool hasDay = std::abs(before) >= 1 || !Has(units, Month);
    const Values old = ValuesOf(hasDay ? before : FloorToUnit(CurrentDate(), ovYear));
    Values values = old;
    for (size_t i = 0; i < units.size(); ++i) {
        const auto number = ReadNumber(places[i], units[i], old[units[i]]);
        if (!number) return {};
        values[units[i]] = *number;
    }
    if (Has(units, Hour) && !TakeHalfOfDay(text, values[Hour])) return {};
    // Compared after the hour is in its 24-hour form. Hidden seconds survive while hour and minute
    // stay: 10:15:42 retyped as 10:20 becomes 10:20:00.
    const bool isSameMinute = values[Hour] == old[Hour] && values[Minute] == old[Minute];
    if (!Has(units, Second) && !isSameMinute) values[Second] = 0;
    // A mask of month and year keeps the old day, stepping down to one that exists: from 31
    // January, typing April gives 30 April.
    const auto find = [&] { return DateOf(values); };
    while (!Has(units, Day) && values[Day] > 28 && !find()) --values[Day];  // no month has less
    return find();
}

bool HasOrderOfCountry(const IGuidedText& text) {
    Units units = FindUnits(text.FindNumbers()), order = OrderOfCountry();
    std::erase_if(units, [](Unit unit) { return unit >= Hour; });
    // Parts that the mask lacks don't count, so day and month alone can agree, and a mask without
    // a date does too.
    std::erase_if(order, [&](Unit unit) { return !Has(units, unit); });
    return units == order;
}

std::optional<DATE> FindDate(std::wstring_view text) {
    const std::optional<DATE> date = VariantToDate(CVariant(text));
    if (!date) return {};
    std::vector<long> numbers = NumbersIn(text);
    if (numbers == NumbersIn(VariantToText(CVariant::Date(*date)))) return date;
    // Each number is used up once found, so one number can't stand for both day and month.
    const auto take = [&](long number) {
        const auto found = std::ranges::find(numbers, number);
        return found != numbers.end() && (numbers.erase(found), true);
    };
    const auto [year, month, day, hour, minute, second] = ValuesOf(*date);
    const bool hasMonth = take(month) || std::ranges::any_of(text, [](wchar_t c) { return IsCharAlphaW(c); });
    // A conversion may fill in what the text lacks. For "22/11" the year isn't among the numbers,
    // so there is no date; "22 Nov 33" passes, with letters for the month and a short year.
    return hasMonth && take(day) && (take(year) || take(year % 100)) ? date : std::nullopt;
}
