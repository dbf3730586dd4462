#include "platform/com/variant_text.h"

#include <gtest/gtest.h>

#include <cmath>
#include <random>
#include <vector>

#include "platform/com/bstr.h"
#include "platform/com/variant.h"

TEST(VariantText, KeysNameNumbersTextsAndObjects) {
    EXPECT_EQ(VariantToKey(CVariant(42)), L"42");
    EXPECT_EQ(VariantToKey(CVariant(L"Zürich")), L"Zürich");
    EXPECT_EQ(VariantToKey(CVariant()), L"");
    VARIANT object;
    object.vt = VT_DISPATCH;
    object.pdispVal = reinterpret_cast<IDispatch*>(INT_PTR{-16});
    EXPECT_EQ(VariantToKey(object), L"o-16");
}

TEST(VariantText, AnswersOtherwiseWhatHasNoSuchForm) {
    VARIANT null;
    null.vt = VT_NULL;
    EXPECT_EQ(VariantToText(null, L"none"), L"none");
    EXPECT_EQ(VariantToNumber(CVariant(L"twelve"), 7), 7);
    EXPECT_EQ(VariantToNumber(CVariant(L"12"), 7), 12);
}

// Hosts compare the texts of cells with their own.
TEST(VariantText, WritesNumbersAsTheSystemDoes) {
    std::mt19937 random(3);
    std::vector<double> numbers = {0, 1, -17, 0.1, 0.1 + 0.2, 1.0 / 3, -2.5, 1e14, 1e15, 1e16, 1e-4, 1e-5, 123456789.125};
    for (int i = 0; i < 1000; i++) {
        numbers.push_back((random() / 7.0 - 3e8) * std::pow(10, static_cast<int>(random() % 20) - 12));
    }
    for (double number : numbers) {
        CBstr text;
        ASSERT_EQ(VarBstrFromR8(number, LOCALE_USER_DEFAULT, 0, text.Out()), S_OK);
        EXPECT_EQ(VariantToText(CVariant(number)), text.View()) << number;
    }
    EXPECT_EQ(VariantToText(CVariant(-42)), L"-42");
}

TEST(VariantText, TrimsOnlyTheEnds) {
    EXPECT_EQ(TrimBlanks(L"\t a b \t"), L"a b");
    EXPECT_EQ(TrimBlanks(L" \t "), L"");
}

TEST(VariantText, ReadsDatesWithMarksOfDirection) {
    EXPECT_EQ(VariantToDate(CVariant(L"10\x200F/12\x200F/2027")), VariantToDate(CVariant(L"10/12/2027")));
    EXPECT_EQ(VariantToDate(CVariant(L"\x200Fsoon")), std::nullopt);
}
