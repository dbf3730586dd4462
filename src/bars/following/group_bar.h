// A tie between the ends of two bars: where one of them goes, the other follows.
#pragma once

#include <windows.h>
#include <oaidl.h>

#include <string>

#include "bars/item/bar_dates.h"

// How far apart the ends stay, in days, beyond the distance that they had.
struct SGroupBarOption {
    bool ignoreOriginalInterval = false;  // the distance that they had doesn't count
    bool limitMin = false;                // with limits the ends are free between them
    bool limitMax = false;
    bool treatAsWorking = false;  // intervals are working time of the bar that follows
    double interval = 0;
    double limitLow = 0;
    double limitHigh = 0;

    // GroupBarsOptionsEnum, and a text of the interval and both limits, as in "0;1;5".
    static SGroupBarOption Parse(long flags, const VARIANT& numbers);
    static SGroupBarOption Make(long flags, double interval, double oneLimit, double otherLimit);
    long GetFlags() const;
    bool HasNumbers() const { return interval || limitLow || limitHigh; }
    std::wstring GetNumbers() const;

    bool HasLimits() const { return limitMin || limitMax; }
};

// As it is seen from one of the bars: its own end leads, that of its partner follows.
struct SGroupBar : SGroupBarOption {
    SGroupBar(bool startA, bool startB, double distance, const SGroupBarOption& options);

    bool startA;      // its own end is the start
    bool startB;      // the partner's end is the start
    double distance;  // from its own end to the partner's when they were tied

    SGroupBar Reversed() const;
};
