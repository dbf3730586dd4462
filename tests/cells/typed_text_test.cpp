/*
 * Looks for typed letters in a text, with and without pairs of letters that count as equal.
 */
#include "cells/typed_text.h"

#include <gtest/gtest.h>

#include <string>

TEST(TypedText, IsFoundAtTheBeginningOrAnyPart) {
    const size_t none = std::wstring::npos;
    EXPECT_EQ(FindTyped(L"Task", L"Ta", false), 0u);
    EXPECT_EQ(FindTyped(L"Task", L"ta", false), none);
    EXPECT_EQ(FindTyped(L"Task", L"Tasks", false), none);
    // The flag lets the match stand anywhere and also ignores case; without it, "ta" misses
    // "Task".
    EXPECT_EQ(FindTyped(L"Die Übung", L"üB", true), 4u);
    EXPECT_EQ(FindTyped(L"Task", L"", true), none);
}

TEST(TypedText, HasTheLettersThatTheHostTakesForTheSame) {
    const SameLetters letters = {.from = L"taé", .to = L"TA"};
    EXPECT_EQ(FindTyped(L"Task", L"ta", false, letters), 0u);
    EXPECT_EQ(FindTyped(L"task", L"Ta", false, letters), 0u);
    // Letters pair up by position, and s has no pair here, so its case still counts.
    EXPECT_EQ(FindTyped(L"Task", L"taS", false, letters), std::wstring::npos);
    EXPECT_EQ(FindTyped(L"été", L"éT", false, letters), 0u);
}
