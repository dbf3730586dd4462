// The time at which nobody works: days of the week, hours of every day, single dates and those that a formula tells.
#pragma once

#include <oaidl.h>

#include <map>
#include <set>
#include <string>

#include "timescale/calendar/date_condition.h"
#include "timescale/calendar/date_units.h"

class CNonworkingTime {
public:
    long GetDays() const { return m_days; }
    void SetDays(long days) { Change(m_days, days); }  // bit 0 is Sunday
    long GetHours() const { return m_hours; }
    void SetHours(long hours) { Change(m_hours, hours); }  // bit 0 begins at midnight

    // A text that is no date is a formula. One that isn't valid counts for no day.
    void Add(const VARIANT& date);
    void Remove(const VARIANT& date);
    void Clear();  // the dates and formulas

    bool IsDay(DATE date) const;  // by the day of the week, or as a date
    bool IsDate(DATE date) const;
    bool IsHour(int hour) const { return m_hours >> (hour & 31) & 1; }
    const std::set<std::wstring, std::less<>>& GetWrongFormulas() const { return m_wrongFormulas; }
    bool HasDays() const { return m_days || !m_dates.empty() || !m_conditions.empty(); }

    // Another number after every change: whoever keeps what follows from these settings asks for it.
    unsigned GetVersion() const { return m_version; }

private:
    void Change(long& mask, long value) {
        mask = value;
        ++m_version;
    }

    long m_days = 1 << ovSunday | 1 << ovSaturday;
    long m_hours = 0;
    std::set<DATE> m_dates;  // each as the whole number at or below it
    std::map<std::wstring, CDateCondition, std::less<>> m_conditions;
    std::set<std::wstring, std::less<>> m_wrongFormulas;
    unsigned m_version = 0;
};
