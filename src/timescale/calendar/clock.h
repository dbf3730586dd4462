// What time it is: the system's, or a test's own.
#pragma once

#include <windows.h>

#include "platform/com/date.h"

struct IClock {
    virtual ~IClock() = default;

    virtual DATE Now() { return CurrentDate(); }
    virtual ULONGLONG Ticks() { return GetTickCount64(); }  // in milliseconds
};

inline IClock& SystemClock() {
    static IClock clock;
    return clock;
}
