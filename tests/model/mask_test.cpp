// What a mask lets stand in a field while somebody types, erases and pastes.
#include <gtest/gtest.h>

#include "model/editor/mask/mask_date.h"
#include "platform/com/date.h"
#include "platform/com/variant.h"

namespace {

// "<" is Backspace, "^" is Delete, "~" goes to the start. What is refused is left out of the text.
struct Typist {
    // An overwrite setting in the mask's own options wins over the argument.
    explicit Typist(std::wstring_view mask, bool overwrites = false)
        : field(MakeMaskedText(ParseMask(mask), L'_')), overwrites(field.options.overwrites.value_or(overwrites)) {}

    // The caret and the refused keys carry over from one call to the next, so a test can go on
    // typing where it stopped.
    std::wstring Type(std::wstring_view keys) {
        for (const wchar_t key : keys) {
            if (key == L'<') {
                field.text->Backspace(caret, overwrites);
            } else if (key == L'^') {
                field.text->Delete(caret, overwrites);
            } else if (key == L'~') {
                caret = {};
            } else if (field.text->Type(caret, key, overwrites) == Typing::Refused) {
                refused += key;
            }
        }
        return field.text->GetShown();
    }

    // Stands before overwrites because members are initialised in this order, and overwrites is
    // read from the options of field.
    MaskedText field;
    bool overwrites;
    // A span rather than a position, since a test can also select text with it; the calls on the
    // text move it along.
    TextSpan caret;
    std::wstring refused;
};

TEST(Mask, TakesWhatItsPlacesTake) {
    // A typed separator leads to the part behind it and leaves places empty: 1/2 in 00/00 shows
    // 1_/2_. A backslash or quotes turn a place into a literal, and a set of one character, such
    // as [a], is filled in by itself. In [abc-] the last hyphen stands for itself. A quote or
    // bracket that is left open reaches to the end of the mask.
    constexpr struct {
        const wchar_t *mask, *typed, *shown, *refused;
    } cases[] = {
        {L"(###) 000-0000", L"", L"(___) ___-____", L""},
        {L"(###) 000-0000", L"5551234567", L"(555) 123-4567", L""},
        {L"(###) 000-0000", L"(12) 555", L"(12_) 555-____", L""},  // separators lead on
        {L"00/00", L"12a", L"12/__", L"a"},
        {L"00/00", L"1/2", L"1_/2_", L""},
        {L"\\#99", L"7", L"#7_", L""},
        {L"[a-c][abc-]", L"dbd-", L"b-", L"dd"},
        {L"[a]0", L"1", L"a1", L""},
        {L">L<", L"1aBC", L"ABc", L"1"},
        {L"xX", L"Fgf", L"fF", L"g"},
        {L"\x00BB&&\x00AB&", L"a\x00E9z", L"A\x00C9z", L""},
        {L"\"L0\"0", L"5", L"L05", L""},
        {L"\"a\\\"b\"0", L"5", L"a\"b5", L""},
        {L"*", L"any text, \x0416", L"any text, \x0416", L""},
        {L"{7}0", L"1", L"71", L""},
        {L"0|0", L"12", L"1|2", L""},
        {L"0\\", L"12", L"1", L"2"},
        {L"\"open", L"x", L"open", L"x"},
        {L"[ab", L"cb", L"b", L"c"},
    };
    for (const auto& [mask, typed, shown, refused] : cases) {
        Typist typist(mask);
        EXPECT_EQ(typist.Type(typed), shown) << mask << ": " << typed;
        EXPECT_EQ(typist.refused, refused) << mask << ": " << typed;
    }
}

TEST(Mask, KeepsNumbersInTheirRange) {
    // A digit is refused when no number in the range could come of it. In {55,60} the keys 4561
    // lose the 4, which begins none of them, then make 56 and lose the 1. A full number hands the
    // next digit on, so 1231 becomes 12/31. In 2~1 the 1 goes in before the 2 and makes 12. An
    // upper bound too large for a 32-bit integer is taken as 2147483647.
    constexpr struct {
        const wchar_t *mask, *typed, *shown, *refused;
    } cases[] = {
        {L"{1,12}/{1,31}", L"1231", L"12/31", L""},
        {L"{1,12}/{1,31}", L"1/5", L"1/5", L""},
        {L"{1,12}", L"013", L"01", L"3"},
        {L"{1,12}/{1,31}/{1900,2100}", L"01022024", L"01/02/2024", L""},
        {L"{1900,2100}", L"02024", L"2024", L"0"},
        {L"{1,12}", L"2~1", L"12", L""},
        {L"{55,60}", L"4561", L"56", L"41"},
        {L"{0,255}", L"007256", L"007", L"256"},
        {L"{1,99999999999999999999}", L"21474836479", L"2147483647", L"9"},
        {L"{1,12}0", L"127", L"127", L""},
    };
    for (const auto& [mask, typed, shown, refused] : cases) {
        Typist typist(mask);
        EXPECT_EQ(typist.Type(typed), shown) << mask << ": " << typed;
        EXPECT_EQ(typist.refused, refused) << mask << ": " << typed;
    }
}

TEST(Mask, ErasesAndInsertsAroundItsLiterals) {
    // Inserting pushes digits across the literal: 12/34 with a 5 at the start becomes 51/23 and
    // loses the 4, while overwriting gives 52/34. Backspace passes the slash in the same way, so
    // three of them leave just the 1, and at the very start it changes nothing.
    constexpr struct {
        const wchar_t *mask, *typed, *shown;
        bool overwrites = false;
    } cases[] = {
        {L"00/00", L"1234~1<", L"12/3_"},  // the 4 was pushed out
        {L"00/00", L"1234~<", L"12/34"},
        {L"00/00", L"1234~^", L"_2/34"},
        {L"00/00", L"1234<<<", L"1_/__"},
        {L"00/00", L"1234~5", L"51/23"},
        {L"00/00", L"1234~5", L"52/34", true},
        {L"*", L"abc~x", L"xbc", true},
        {L"{1,12}/0", L"125<<", L"1/_"},
    };
    for (const auto& [mask, typed, shown, overwrites] : cases) {
        EXPECT_EQ(Typist(mask, overwrites).Type(typed), shown) << mask << ": " << typed;
    }

    Typist selected(L"00/00");
    selected.Type(L"1234");
    // The whole text is selected. The refused x must leave the selection as it is, because the 9
    // that follows replaces all of it.
    selected.caret = {0, 5};
    EXPECT_EQ(selected.Type(L"x"), L"12/34") << "a refused character changes nothing";
    EXPECT_EQ(selected.Type(L"9"), L"9_/__");
    // The caret stands behind the 9, and the pasted slash meets the one in the mask instead of
    // taking a place.
    selected.field.text->Paste(selected.caret, L"8/76");
    EXPECT_EQ(selected.field.text->GetShown(), L"98/76");

    Typist mixed(L"000L0");
    mixed.Type(L"123a4");
    // With 1 and 2 gone, the 3 moves to the front. The letter fits no digit place, so it stays,
    // and so does the 4 behind it.
    mixed.caret = {0, 2};
    EXPECT_EQ(mixed.Type(L"^"), L"3__a4") << "what follows moves up as far as its places take it";
}

TEST(Mask, GivesTheValueThatItShowsAgain) {
    // An exclamation mark fills from the right, so seven digits leave the area code blank. The
    // number behind the first semicolon chooses the form of the value: with 2 the literals are
    // left out, both going in and coming back. For a float mask the comma in -1234,5 only groups,
    // which makes it -12345.
    constexpr struct {
        const wchar_t *mask, *value, *back;
    } cases[] = {
        {L"(###) 000-0000", L"(555) 123-4567", L"(555) 123-4567"},
        {L"(###) 000-0000", L"(   ) 123-____", L"(   ) 123-____"},
        {L"!(###) 000-0000", L"1234567", L"(   ) 123-4567"},
        {L"!00-00", L"12345", L"12-34"},
        {L"+1 000", L"+1 123", L"+1 123"},
        {L"+1 000;2", L"123", L"123"},
        {L"+1 000;1", L"", L""},
        {L"\\#99-9;3", L"#1 2", L"#1 2"},
        {L"00;;*", L"1*", L"1*"},
        {L"*-*", L"ab-cd", L"ab-cd"},
        {L"{50,60}", L"5", L"50"},
        {L"-###,##0.00;;;float", L"-1234,5", L"-12,345.00"},
    };
    for (const auto& [mask, value, back] : cases) {
        const MaskedText field = MakeMaskedText(ParseMask(mask), L'_');
        field.text->SetValue(CVariant(value), field.options.mode);
        EXPECT_EQ(field.text->GetValue(field.options.mode), back) << mask << ": " << value;
    }
}

TEST(Mask, ShowsAsMuchOfADateAsItHasRoomFor) {
    // A DATE counts days, and the time is the fraction: 15.5 / 24 is half past three in the
    // afternoon.
    constexpr DATE Day = 45293, Afternoon = 45293 + 15.5 / 24;  // 2 January 2024
    // The ranges tell which part is which: {1,31} before {1,12} puts the day first. Letter places
    // behind the time turn 15:30 into 03:30 PM. A year outside its range leaves the whole field
    // empty rather than showing half a date.
    constexpr struct {
        const wchar_t* mask;
        DATE date;
        const wchar_t* shown;
    } cases[] = {
        {L"00/00/0000", Day, L"01/02/2024"},
        {L"00/00/00", Day, L"01/02/24"},
        {L"{1,12}/{1,31}/{1000,9999}", Day, L"1/2/2024"},
        {L"00/00/0000 00:00", Day, L"01/02/2024 00:00"},
        {L"00/00/0000 00:00", Afternoon, L"01/02/2024 15:30"},
        {L"00/00/00 00:00 LL", Afternoon, L"01/02/24 03:30 PM"},
        {L"00:00", Afternoon, L"15:30"},
        {L"{1,31}/{1,12}/{1900,2100}", Day, L"2/1/2024"},
        {L"{1,12}/{1,31}/{2025,2030}", Day, L"_/_/_"},
    };
    for (const auto& [mask, date, shown] : cases) {
        const MaskedText field = MakeMaskedText(ParseMask(mask), L'_');
        FillWithDate(*field.text, date, date, field.options.leading);
        EXPECT_EQ(field.text->GetShown(), shown) << mask;
    }
}

TEST(Mask, ReadsOnlyTheDateThatWasTyped) {
    // The earlier date lends what a mask has no places for.
    constexpr DATE Day = 46117, Before = 46090 + 10.25 / 24;  // 5 April 2026; 9 March 2026 10:15
    // A mask without a time keeps 10:15, and 04/2026 keeps the day and gives 9 April. A time that
    // has places but was left empty means midnight instead. Of a year with four places, two digits
    // are enough, but one or three give no date.
    constexpr struct {
        const wchar_t *mask, *typed;
        std::optional<DATE> date;
    } cases[] = {
        {L"00/00/0000", L"4/5/2026", Day + 10.25 / 24},
        {L"00/00/0000", L"04/05/26", Day + 10.25 / 24},
        {L"00/00/0000", L"04/05/2", std::nullopt},
        {L"00/00/0000", L"04/05/202", std::nullopt},
        {L"00/00/0000", L"13/01/2024", std::nullopt},
        {L"00/00/0000;;0", L"4/5/26", Day + 10.25 / 24},
        {L"00/00/0000;;0", L"1/2", std::nullopt},
        {L"{1,12}/{1,31}/{1900,2100}", L"1/1/199", std::nullopt},
        {L"{1,31}/{1,12}/{1900,2100}", L"5/4/2026", Day + 10.25 / 24},
        {L"00/00", L"04/05", Day + 10.25 / 24},
        {L"00/0000", L"04/2026", 46121 + 10.25 / 24},
        {L"00/00/0000 00:00", L"04/05/2026", Day},
        {L"00/00/0000 00:00 LL", L"04/05/2026 03:30pM", std::nullopt},
        {L"00/00/0000 00:00 >>", L"04/05/2026 03:30pM", Day + 15.5 / 24},
        {L"00/00/0000 00:00", L"04/05/2026 9:3", std::nullopt},
        {L"00:00", L"11:30", 46090 + 11.5 / 24},
        {L"00.00:00", L"11:30", std::nullopt},
        {L"&& ??? 0000", L"5 Apr2026", Day},
    };
    for (const auto& [mask, typed, date] : cases) {
        Typist typist(mask);
        for (const wchar_t key : std::wstring_view(typed)) {
            // A separator typed early fills up the number before it, so that 4/5/ becomes 04/05/.
            // Typist::Type does not do this, hence the separate loop.
            if (typist.field.text->Type(typist.caret, key, false) == Typing::Passed) {
                typist.field.text->PadNumbers(typist.caret.start, L'0');
            }
        }
        const std::optional<DATE> read = ReadDate(*typist.field.text, Before);
        EXPECT_EQ(read.has_value(), date.has_value()) << mask << ": " << typed;
        if (read && date) {
            // Fractions of a day such as 10.25 / 24 are not exact in binary, so the dates are
            // compared with some tolerance.
            EXPECT_TRUE(DatesNear(*read, *date)) << mask << ": " << typed << " gives " << *read;
        }
    }
}

TEST(Mask, OpensNumbersThatAreWrittenWithAnExponent) {
    // Written as text, such numbers may come out like 1e-05, whose letter and exponent would land
    // in the digit places. The value 1.5e20 also has more digits than a 64-bit integer can hold,
    // and -8.3e-17 rounds to zero but keeps its sign.
    constexpr struct {
        const wchar_t* mask;
        double value;
        const wchar_t* shown;
    } cases[] = {
        {L"-0.000000;;;float", 0.00001, L"0.000010"},
        {L"-0.00;;;float", -8.3e-17, L"-0.00"},
        {L"0;;;float", 1.5e20, L"150000000000000000000"},
        {L"0.00000", 0.00001, L"0.00001"},
    };
    for (const auto& [mask, value, shown] : cases) {
        const MaskedText field = MakeMaskedText(ParseMask(mask), L'_');
        field.text->SetValue(CVariant(value), field.options.mode);
        EXPECT_EQ(field.text->GetValue(TextMode::WithLiterals), shown) << mask;
    }
}

TEST(Mask, GroupsANumberWhileItIsTyped) {
    // Static, because the constexpr table below stores its address.
    static constexpr wchar_t Amount[] = L"-###,###,##0.00;;;float";
    // The minus switches the sign wherever the caret is, so a second one takes it back. In 1.5~9.7
    // the 9 goes in front, the point leads behind the existing one, and the 7 makes 91.75. Typing
    // stops at the nine whole digits of the mask. The shown text stays as typed, while the value
    // is filled up with zeros: .5 gives 0.50.
    constexpr struct {
        const wchar_t *mask, *typed, *shown, *value;
    } cases[] = {
        {Amount, L"1234", L"1,234", L"1,234.00"},
        {Amount, L"1234567.891", L"1,234,567.89", L"1,234,567.89"},
        {Amount, L"12-", L"-12", L"-12.00"},
        {Amount, L"12--", L"12", L"12.00"},
        {Amount, L"1234<", L"123", L"123.00"},
        {Amount, L"1234~^", L"234", L"234.00"},
        {Amount, L"1.5~9.7", L"91.75", L"91.75"},
        {Amount, L".5", L".5", L"0.50"},
        {Amount, L"12345678901", L"123,456,789", L"123,456,789.00"},
        {Amount, L"x1", L"1", L"1.00"},
        {Amount, L"", L"", L""},
        {L"####;;;float,decimal=\\,,digits=3", L"-1,2345", L"1,234", L"1,234"},
        {L"####;;;float,negative=1,digits=0", L"-1.2", L"-12", L"-12"},
    };
    for (const auto& [mask, typed, shown, value] : cases) {
        Typist typist(mask);
        EXPECT_EQ(typist.Type(typed), shown) << mask << ": " << typed;
        EXPECT_EQ(typist.field.text->GetValue(TextMode::Shown), value) << mask << ": " << typed;
    }

    const MaskedText field = MakeMaskedText(ParseMask(Amount), L'_');
    // The limit of nine whole digits holds for typing; a value that is set may have more, here
    // eleven.
    field.text->SetValue(CVariant(-12345678901.25), TextMode::Shown);
    EXPECT_EQ(field.text->GetShown(), L"-12,345,678,901.25") << "no digit of a value is lost";
}

TEST(Mask, LeadsTheCaretPastLiterals) {
    // The places are 1, 2, 5, 6 and 8, the rest are literals. From 3 the next place is 5, past the
    // bracket and the space. Before 0 there is none, so the first place is the answer. The empty
    // span covers both digits of the first group.
    const MaskedText field = MakeMaskedText(ParseMask(L"(00) 00 x;;;select=2"), L'_');
    EXPECT_EQ(field.text->NearestBehind(0), 1u);
    EXPECT_EQ(field.text->NearestBehind(3), 5u);
    EXPECT_EQ(field.text->NearestBefore(4), 2u);
    EXPECT_EQ(field.text->NearestBefore(0), 1u);
    EXPECT_EQ(field.text->FindEmpty(false), (TextSpan{1, 3}));
}

TEST(MaskOptions, AreReadAsTheyStandBehindTheMask) {
    // The parts are the form of the value, the mask character and a list of names, where case does
    // not matter. The backslash keeps the comma inside the warning instead of ending it.
    const MaskOptions options =
        ParseMaskOptions(L"1;*;Beep,overtype,inserttype,invalid= ,warning=no\\, <%value%>,password");
    EXPECT_EQ(options.mode, TextMode::WithLiterals);
    EXPECT_EQ(options.maskChar, L'*');
    EXPECT_TRUE(options.beeps);
    EXPECT_EQ(options.overwrites, true);
    EXPECT_TRUE(options.togglesOverwriting);
    EXPECT_EQ(options.invalid, L" ");
    EXPECT_EQ(options.warning, L"no, <%value%>");
    EXPECT_EQ(options.password, L'\x2022');
    // Without a value the name hides an empty field; with one it says whether an empty field is
    // valid.
    EXPECT_TRUE(ParseMaskOptions(L"0;_;empty").hidesEmpty);
    EXPECT_FALSE(ParseMaskOptions(L"0;_;empty=1").hidesEmpty);
    EXPECT_TRUE(ParseMaskOptions(L"0;_;empty=1").isEmptyValid);
    EXPECT_FALSE(ParseMaskOptions(L"0;_;empty=0").isEmptyValid);
    EXPECT_FALSE(ParseMaskOptions(L"0;_;overtype").togglesOverwriting);
}

}  // namespace
