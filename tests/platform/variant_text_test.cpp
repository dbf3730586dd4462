#include "platform/com/variant_text.h"

#include <gtest/gtest.h>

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

TEST(VariantText, TrimsOnlyTheEnds) {
    EXPECT_EQ(TrimBlanks(L"\t a b \t"), L"a b");
    EXPECT_EQ(TrimBlanks(L" \t "), L"");
}
