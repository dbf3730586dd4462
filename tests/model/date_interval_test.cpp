/*
 * Checks that intervals of dates survive the way from text to numbers and back. A DATE counts
 * days, with 0 at 30 December 1899.
 */
#include "model/date_interval.h"

#include <gtest/gtest.h>

TEST(DateIntervalTest, IsReadFromWordsAndWrittenBack) {
    constexpr DATE First = 45301, Last = 45306;  // 10 and 15 January 2024
    const struct {
        const wchar_t* text;
        DateInterval days;
        const wchar_t* written;
    } cases[] = {
        {L"1/10/2024 to 1/15/2024", {First, Last}, L"1/10/2024 to 1/15/2024"},
        {L"Jan 10 2024", {First, First}, L"1/10/2024"},
        {L"1/10/2024 to", {First, {}}, L"1/10/2024 to"},
        {L"to 1/15/2024", {{}, Last}, L"to 1/15/2024"},
        {L"October 5, 2024 to october 9, 2024", {45570, 45574}, L"10/5/2024 to 10/9/2024"},
        {L"to October 5, 2024", {{}, 45570}, L"to 10/5/2024"},
        {L"1/10/2024 to never", {First, {}}, L"1/10/2024 to"},
        {L"some day to never", {}, L""},
        {L"", {}, L""},
    };
    // Each text is read and the result written again, so month names come back as numbers. A side
    // that is no date, such as "never", counts as open.
    for (const auto& each : cases) {
        const DateInterval days = ReadDateInterval(each.text, L"to");
        EXPECT_EQ(days.first, each.days.first) << each.written;
        EXPECT_EQ(days.last, each.days.last) << each.written;
        EXPECT_EQ(WriteDateInterval(days, L"to"), each.written);
    }
}

// Without a word to split at, the reader depends on the form the writer chose, so the two must be
// changed together.
TEST(DateIntervalTest, IsReadBackWithoutAWordBetween) {
    const DateInterval days = {45292, 45322};
    const DateInterval read = ReadDateInterval(WriteDateInterval(days, L""), L"");
    EXPECT_EQ(read.first, days.first);
    EXPECT_EQ(read.last, days.last);
}
