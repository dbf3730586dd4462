/*
 * Checks how a wanted width is held to its limits, or handed to a finer or coarser unit when the
 * limits name a calendar.
 */
#include "timescale/scale/unit_size.h"

#include <gtest/gtest.h>

#include "timescale/calendar/calendar.h"

TEST(UnitSize, FinerOrCoarserUnitsTakeOverWhereTheyFit) {
    const CCalendar calendar;
    const UnitSizeLimits fixed = {.least = 12, .most = 36}, free = {.least = 12, .most = 36, .units = &calendar};
    // Hours take over from a day only when each gets 12 pixels: 24 * 12 = 288, so 287 stays with
    // days though it exceeds 36. Below 12 a week takes over, with 7 * 12 = 84 pixels.
    struct {
        const char* name;
        UnitStep step;
        long wanted;
        bool isWidened;
        UnitSizeLimits limits;
        UnitSize expected;
    } const cases[] = {
        {"no wider than allowed", {ovDay, 1}, 400, true, fixed, {ovDay, 36}},
        {"nor narrower", {ovDay, 1}, 0, false, fixed, {ovDay, 12}},
        {"until hours fit", {ovDay, 1}, 287, true, free, {ovDay, 287}},
        {"hours", {ovDay, 1}, 288, true, free, {ovHour, 12}},
        {"from groups of hours to minutes", {ovHour, 2}, 1440, true, free, {ovMinute, 12}},
        {"weeks", {ovDay, 1}, 11, false, free, {ovWeek, 84}},
        {"nothing finer", {ovSecond, 1}, 400, true, free, {ovSecond, 36}},
        {"nothing coarser", {ovYear, 1}, 3, false, free, {ovYear, 12}},
    };
    for (const auto& each : cases) {
        const UnitSize size = FitUnitSize(each.step, each.wanted, each.isWidened, each.limits);
        EXPECT_EQ(size, each.expected) << each.name << ": " << size.unit << ", " << size.width;
    }
}
