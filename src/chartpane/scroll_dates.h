// The dates between which the chart may be scrolled, as its host limits them.
#pragma once

#include "platform/com/variant.h"
#include "timescale/calendar/shown_time.h"

class CScrollDates {
public:
    // ovStartDate and ovEndDate, kept as the host gave them. A day, hour or minute as the end is in the range.
    void Set(ScrollRangeEnum limit, const VARIANT& date);
    const CVariant& Get(ScrollRangeEnum limit) const { return m_given[limit == ovStartDate ? 0 : 1]; }

    struct Dates {
        DATE start = NoDate;
        DATE end = NoDate;
        // One date alone limits nothing.
        bool AreBoth() const { return start != NoDate && end != NoDate; }
    };
    // What they come to on a scale that shows this time.
    Dates In(const CShownTime& shown) const;

private:
    CVariant m_given[2];
};
