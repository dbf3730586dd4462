// How the chart words and counts dates: names of months and days, when weeks begin, and a label for each unit.
#pragma once

#include <array>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "timescale/calendar/date_units.h"

class CCalendar {
public:
    CCalendar();

    WeekRules weeks;

    // Numbers beyond the names start again, those below the first one mean it.
    const std::wstring& MonthName(int month) const;   // from 1
    const std::wstring& WeekDayName(int day) const;   // 0 is Sunday
    const std::wstring& HalfDayName(int hour) const;  // "AM" or "PM"

    // All names in one text with blanks between. Names that a text doesn't reach stay as they are.
    void SetMonthNames(std::wstring_view names);
    std::wstring GetMonthNames() const;
    void SetWeekDays(std::wstring_view names);
    std::wstring GetWeekDays() const;
    void SetAMPM(std::wstring_view names);
    std::wstring GetAMPM() const;

    // Captions that show a date of the unit. A unit without a label is left out when the chart zooms.
    void SetLabel(UnitEnum unit, std::wstring_view label);
    const std::wstring& GetLabel(UnitEnum unit) const;
    bool HasLabel(UnitEnum unit) const { return !GetLabel(unit).empty(); }
    void SetLabelToolTip(UnitEnum unit, std::wstring_view label);
    const std::wstring& GetLabelToolTip(UnitEnum unit) const;

    int GetLabeledUnitCount() const;
    std::optional<UnitEnum> GetFirstLabeledUnit() const;
    std::optional<UnitEnum> GetNextLabeledUnit(UnitEnum unit) const;  // finer
    std::optional<UnitEnum> GetPrevLabeledUnit(UnitEnum unit) const;  // coarser

    // Short names of the units from year to second, as "Year|Month".
    void SetUnitNames(std::wstring_view names) { m_unitNames = names; }
    const std::wstring& GetUnitNames() const { return m_unitNames; }
    std::wstring_view GetUnitName(UnitEnum unit) const;  // empty when it has none

private:
    std::optional<UnitEnum> FindLabeledUnit(int row, int step) const;

    std::array<std::wstring, 12> m_monthNames;
    std::array<std::wstring, 7> m_weekDayNames;
    std::array<std::wstring, 2> m_halfDayNames;
    std::map<UnitEnum, std::wstring> m_labels;
    std::map<UnitEnum, std::wstring> m_toolTips;
    std::wstring m_unitNames;
};

// The names and the first day of the week as the user has set them for the whole system.
std::wstring SystemMonthNames();
std::wstring SystemWeekDays();
std::wstring SystemAMPM();
WeekDayEnum SystemFirstWeekDay();
