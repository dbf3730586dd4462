// The calculator's keys, one after the other, and its buttons.
#include <gtest/gtest.h>

#include "editors/calculator/caption_calc.h"
#include "editors/calculator/keypad.h"
#include "platform/split_text.h"

namespace {

// Keys work from left to right without precedence: 2 + 3 * shows 5 already, and * 4 makes it 20. A
// second = repeats the last step, 15 + 3 = 18; an operator without a second number uses the first
// twice, 5 + 5; and of two operators in a row the later counts, 7 - 2.
TEST(Calculator, ShowsWhatItsKeysMakeOfTheNumber) {
    constexpr struct {
        const wchar_t* keys;
        const wchar_t* display;
        // What the calculator starts from. A digit replaces it, an operator goes on from it (12 +
        // 5 = 17), and backspace edits it, 1.05 to 1.0 and then 1.06. Text that is no number
        // counts as 0 in a sum.
        const wchar_t* value = L"";
    } cases[] = {
        {L"1 2 + 3 =", L"15"},
        {L"1 2 + 3 = =", L"18"},
        {L"1 2 + 3 = 4", L"4"},
        {L"5 + =", L"10"},
        {L"2 + 3 *", L"5"},
        {L"2 + 3 * 4 =", L"20"},
        {L"7 + - 2 =", L"5"},
        {L"+ 7", L"7"},
        {L". 5 . 2", L"0.52"},
        {L"0 . 1 + 0 , 2 =", L"0.3"},
        {L"0 . 5 +/-", L"-0.5"},
        {L"9 sqrt", L"3"},
        {L"4 1/x", L"0.25"},
        {L"1 2 \b", L"1"},
        {L"1 2 \b \b \b", L"0"},
        {L"1 . 5 \b", L"1"},
        {L"1 . 0 5 \b 6", L"1.06"},
        {L"\b 6", L"1.06", L"1.05"},
        {L"0 . 0 \b \b", L"0"},
        {L"2 + 3 C", L"0"},
        {L"8 / 0 =", L"Cannot divide by zero."},
        {L"0 1/x", L"Cannot divide by zero."},
        {L"5 + 0 1/x", L"Cannot divide by zero."},
        {L"8 / 0 = \b", L"0"},
        {L"8 / 0 + 2 =", L"2"},
        {L"5", L"5", L"12"},
        {L"+ 5 =", L"17", L"12"},
        {L"x", L"twelve", L"twelve"},
        {L"+ 5 =", L"5", L"twelve"},
        {L"- 5 =", L"5", L"+"},
    };
    for (const auto& [keys, display, value] : cases) {
        // A new one for each case, since a pending operator or message would carry over into the
        // next.
        CCaptionCalc calculator(L'.');
        calculator.SetValue(value);
        for (const std::wstring_view key : SplitText(keys, L" ")) calculator.OnKey(key);
        EXPECT_EQ(calculator.GetDisplay(), display) << value << ": " << keys;
    }
}

TEST(Calculator, KnowsMessagesFromNumbers) {
    CCaptionCalc calculator(L'.');
    calculator.SetCannotDivideByZero(L"Never!");
    calculator.OnKey(L"0");
    EXPECT_TRUE(calculator.ShowsNumber());
    calculator.OnKey(L"1/x");
    EXPECT_EQ(calculator.GetDisplay(), L"Never!");
    EXPECT_FALSE(calculator.ShowsNumber());
    calculator.SetValue(L"-1");
    calculator.OnKey(L"sqrt");
    EXPECT_FALSE(calculator.ShowsNumber());
}

// Line ends part the rows and semicolons the buttons. A gap takes an index as well: the first row
// has 0 to 3, the second 4 to 6, and the line end after it opens a third row without buttons.
TEST(Keypad, ReadsItsButtonsFromRows) {
    const CKeypad keypad(L"<b>7</b>;8;;9\r\n1;1/x;sqrt\r\n", {20, 10});
    ASSERT_EQ(keypad.Count(), 7);
    EXPECT_EQ(keypad.KeyOf(0), L"7");
    EXPECT_EQ(keypad.KeyOf(2), L"") << "a gap";
    const SIZE size = keypad.GetSize();
    // The longest row has four buttons with three spaces of 4 between them, 92 in all.
    EXPECT_EQ(size.cx, 4 * 20 + 3 * 4);
    EXPECT_EQ(size.cy, 3 * 10 + 2 * 4) << "the empty row takes its height";
    // The second column starts at 20 + 4 = 24 and the second row at 10 + 4 = 14, which makes it
    // index 4 + 1.
    EXPECT_EQ(keypad.At({25, 15}), 5);
    EXPECT_EQ(keypad.At({22, 5}), CKeypad::None) << "between two buttons";

    EXPECT_EQ(keypad.FindByCharacter(L'1'), 4) << "not 1/x";
    EXPECT_EQ(keypad.FindByCharacter(L'S'), 6);
    EXPECT_EQ(keypad.FindByCharacter(L'5'), CKeypad::None);

    // Without columns the sum must not come to -4 for the space between them.
    const CKeypad none(L"", {20, 10});
    EXPECT_EQ(none.GetSize().cx, 0);
}

}  // namespace
