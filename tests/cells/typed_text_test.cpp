#include "cells/typed_text.h"

#include <gtest/gtest.h>

#include <string>

TEST(TypedText, IsFoundAtTheBeginningOrAnyPart) {
    const size_t none = std::wstring::npos;
    EXPECT_EQ(FindTyped(L"Task", L"Ta", false), 0u);
    EXPECT_EQ(FindTyped(L"Task", L"ta", false), none);
    EXPECT_EQ(FindTyped(L"Task", L"Tasks", false), none);
    EXPECT_EQ(FindTyped(L"Die Übung", L"üB", true), 4u);
    EXPECT_EQ(FindTyped(L"Task", L"", true), none);
}
