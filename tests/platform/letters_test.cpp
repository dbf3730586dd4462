// Emoji and accented letters are one letter, however many characters they are.
#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "platform/letters.h"

namespace {

TEST(Letters, AreWholeFromBothSides) {
    const std::vector<std::vector<std::wstring>> cases = {
        {L"a", L"b"},
        {L"😀", L"a", L"😀"},
        {L"👍🏽", L"👍"},                            // a colour of skin
        {L"👩‍💻", L"👨‍👩‍👧", L"x"},  // joined ones
        {L"❤️", L"1️⃣", L"!"},                  // with marks
        {L"🇸🇪", L"🇩🇪", L"🇬"},                           // flags are pairs
        {L"e\x301", L"e"},
    };
    for (const std::vector<std::wstring>& letters : cases) {
        std::wstring text;
        for (const std::wstring& letter : letters) text += letter;
        size_t start = 0;
        for (const std::wstring& letter : letters) {
            EXPECT_EQ(LetterEnd(text, start), start + letter.size()) << text;
            EXPECT_EQ(LetterStart(text, start + letter.size()), start) << text;
            start += letter.size();
        }
    }
    EXPECT_EQ(LetterStart(L"", 0), 0u);
}

}  // namespace
