// Dates in the units of the calendar, from years to seconds: steps, the start of a unit, the numbers of weeks.
#pragma once

#include <array>
#include <string>

#include "platform/com/date.h"
#include "typelib/ovtrovel.h"

// Stands for no date. Whatever can't tell a date returns it, and steps leave it as it is.
inline constexpr DATE NoDate = -657435;
inline constexpr DATE EarliestDate = -657434;  // 1 January 100
inline constexpr DATE LatestDate = 2958465;    // 31 December 9999
DATE ClampDate(DATE date);

struct UnitRow {
    UnitEnum unit;
    int days;             // about; 0 when shorter than one
    double inCoarserOne;  // how many of them the unit of the row before has
};
// From the coarsest to the finest.
inline constexpr std::array<UnitRow, 10> UnitTable = {{
    {ovYear, 365, 1},
    {ovHalfYear, 182, 2},
    {ovQuarterYear, 91, 2},
    {ovMonth, 30, 3},
    {ovThirdMonth, 10, 3},
    {ovWeek, 7, 1.47619047619},
    {ovDay, 1, 7},
    {ovHour, 0, 24},
    {ovMinute, 0, 60},
    {ovSecond, 0, 60},
}};
// The position of a unit in the table, its size for any other value.
size_t IndexOfUnit(UnitEnum unit);
// How many of the finer unit make one of the coarser.
double UnitRatio(UnitEnum one, UnitEnum other);

struct WeekRules {
    WeekDayEnum firstDay = ovSunday;
    WeekNumberAsEnum numbering = ovSimpleWeekNumber;
};

// Back for a negative count. Stays within the dates that there are; a value that is no unit doesn't move it.
DATE AddUnits(DATE date, UnitEnum unit, long count);
// The start of the unit that holds the date.
DATE FloorToUnit(DATE date, UnitEnum unit, const WeekRules& weeks = {});

DateParts PartsOfDate(DATE date);  // of the nearest date that there is
int WeekDayOf(DATE date);          // 0 is Sunday
int WeekNumber(DATE date, const WeekRules& weeks);
inline int Hour12(int hour) { return hour % 12 ? hour % 12 : 12; }
// The number of the unit: 3 for the week, quarter, month… Halves, quarters and thirds count from 0.
int UnitValue(DATE date, UnitEnum unit, const WeekRules& weeks = {});
// A number that each year, half, quarter, month or third of one has for itself; the next one has the next.
int64_t UnitIndex(DATE date, UnitEnum unit);
// -1, 0 or 1. Dates with the same number of the unit are equal, so 5 January and 5 February are by days.
int CompareUnit(DATE one, DATE other, UnitEnum unit, const WeekRules& weeks = {});

// As formulas write it: #3/7/2011 09:05:00#.
std::wstring DateLiteral(DATE date);
