#include "timescale/calendar/shown_time.h"

#include <algorithm>

namespace {

// A formula may hide every day there is: after so many steps in hidden time there is nothing to find.
constexpr int kMostHidden = 4000;

// How many hours, minutes or seconds it takes to leave the day.
long UnitsToOtherDay(DATE date, UnitEnum unit, int direction) {
    const int64_t length = unit == ovHour ? 3600 : unit == ovMinute ? 60 : 1;
    const int64_t passed = SecondsFromDate(date) - SecondsFromDate(FloorToUnit(date, ovDay));
    return static_cast<long>(direction > 0 ? (86400 - passed + length - 1) / length : passed / length + 1);
}

}  // namespace

bool CShownTime::HidesTime() const {
    constexpr long kAllDays = (1 << 7) - 1, kAllHours = (1 << 24) - 1;
    const long days = m_nonworking.GetDays() & kAllDays, hours = m_nonworking.GetHours() & kAllHours;
    return !showUnits && (days || hours) && days != kAllDays && hours != kAllHours;
}

DATE CShownTime::Move(DATE date, UnitEnum unit, long count) const {
    DATE moved = AddUnits(date, unit, count);
    for (int steps = 0; isFolded && isFolded(moved) && steps < kMostHidden; ++steps) {
        moved = AddUnits(moved, unit, count);
    }
    return moved;
}

DATE CShownTime::SkipHidden(DATE date, UnitEnum unit, int direction) const {
    if (date == NoDate || unit < ovDay || !HidesTime()) return date;
    const auto isKnown = [&](const HiddenYears& years) {
        return years.version == m_nonworking.GetVersion() && years.showDates == showDates && years.from <= date &&
               date < years.to;
    };
    if (isKnown(m_hiddenYears)) return date;

    DATE shown = ClampDate(date);
    for (int steps = 0; steps < kMostHidden; ++steps) {
        DATE next = shown;
        if (IsHiddenDay(shown)) {
            next = unit == ovDay ? Move(shown, ovDay, direction)
                                 : Move(shown, unit, direction * UnitsToOtherDay(shown, unit, direction));
        } else if (unit != ovDay && IsHiddenHour(shown)) {  // days are whole
            next = Move(shown, ovHour, direction);
        }
        if (next == shown) return shown;
        shown = next;
    }
    // From the second half of them a search may still come to an end.
    const DATE middle = (date + shown) / 2;
    m_hiddenYears = {std::min(date, middle), std::max(date, middle), m_nonworking.GetVersion(), showDates};
    return date;
}

DATE CShownTime::Step(DATE date, UnitEnum unit, long count) const {
    return SkipHidden(Move(date, unit, count), unit, count < 0 ? -1 : 1);
}

DATE CShownTime::EndOfShown(DATE end, UnitEnum unit) const {
    if (!HidesTime()) return end;
    // The moment before the end tells to which day or hour the end belongs.
    const auto back = [&](UnitEnum moment, UnitEnum step, auto isHidden) {
        DATE last = AddUnits(end, moment, -1);
        for (int steps = 0; isHidden(last); ++steps) {
            if (steps == kMostHidden) return end;
            last = AddUnits(last, step, -1);
        }
        return AddUnits(last, moment, 1);
    };
    if (unit < ovHour) return showDates ? end : back(ovHour, ovDay, [&](DATE date) { return IsHiddenDay(date); });
    return back(ovSecond, ovHour, [&](DATE date) { return IsHiddenDay(date) || IsHiddenHour(date); });
}

bool CShownTime::IsMarked(DATE date, UnitEnum unit) const {
    if (!MarksTime()) return false;
    return (unit >= ovHour && IsHiddenHour(date)) || (MarksDays() && m_nonworking.IsDay(date));
}
