/*
 * Lets one shared budget run out over a thousand evaluations of a string condition, which then
 * stops being true, while an evaluation without that budget still succeeds.
 */
#include "timescale/calendar/date_condition.h"

#include <gtest/gtest.h>

TEST(DateCondition, HasOneBudgetForAllDatesOfAQuestion) {
    const CDateCondition condition(L"(value replace `1` with `2`) != ``");
    constexpr int Days = 1000;
    EXPR::CBudget budget(Days);
    int known = 0;
    for (int day = 1; day <= Days; day++) known += condition.IsTrue(day, budget);
    EXPECT_GT(known, 0);
    EXPECT_LT(known, Days);
    EXPECT_TRUE(condition.IsTrue(Days));
}
