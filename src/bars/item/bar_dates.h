// The dates of a bar, and the limits that they keep to.
#pragma once

#include <windows.h>
#include <oaidl.h>

#include <optional>

// The end is the first moment that no longer belongs to the bar.
struct BarDates {
    DATE start = 0;
    DATE end = 0;

    double Length() const;
    BarDates MovedBy(double days) const;
    BarDates Including(const BarDates& other) const;
    bool operator==(const BarDates&) const = default;
};

// Before 1900 a later hour is a lower number, so dates aren't added and subtracted as they are.
DATE AddDays(DATE date, double days);
double DaysBetween(DATE from, DATE to);  // negative when `to` comes first

struct ComesFirst {
    bool operator()(DATE one, DATE other) const { return DaysBetween(one, other) > 0; }
};

BarDates InOrder(DATE one, DATE other);
bool AreValid(const BarDates& dates);  // within the dates that there are, the start not after the end
bool AreNear(const BarDates& one, const BarDates& other);
bool DoOverlap(const BarDates& one, const BarDates& other);  // not those that only touch, or nearly so

// A date or a duration of 0 is no limit.
struct BarLimits {
    DATE minStart = 0, maxStart = 0;
    DATE minEnd = 0, maxEnd = 0;
    double minDuration = 0, maxDuration = 0;

    bool HoldDates() const { return minStart || maxStart || minEnd || maxEnd; }
    BarDates ClampDates(BarDates dates) const;
    BarDates ClampDuration(BarDates dates) const;  // by its end
    BarDates Clamp(BarDates dates) const;          // both; dates hold over durations
    // As Clamp, but for the end that a hand holds: the other one stays.
    BarDates ClampStart(const BarDates& dates) const;
    BarDates ClampEnd(const BarDates& dates) const;
    bool AllowDates(const BarDates& dates) const;
};

// None for a missing value and for one that is no date.
std::optional<DATE> ReadDate(const VARIANT& value);
