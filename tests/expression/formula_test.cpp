// The language as hosts write it, over the cells of one item; cell 9 is missing.
#include "show.h"

using EXPR::CComVariantExpression;
using EXPR::CGeneralExpression;
using EXPR::CVariantVariables;

namespace {

// The expected value is Show's spelling, so a case pins the type too: '12' is a text, 12 a number
// and #0 a date.
struct Case {
    const wchar_t* formula;
    const char* value;
};

// Cell 2 is set, but to a default value, which formulas find equal to both 0 and ''. Cell 4 is
// 12/25/2003 at 14:30, as 14.5 / 24 of that day have passed.
CVariantVariables Cells() {
    CVariantVariables cells;
    cells.Set(0, 7.0);
    cells.Set(1, L"abc");
    cells.Set(2, {});
    cells.Set(3, L"2");
    cells.Set(4, CComVariantExpression::Date(37980 + 14.5 / 24));
    cells.Set(5, 2.5);
    cells.Set(6, 1.5e300);
    return cells;
}

template <size_t Count>
void Check(const Case (&cases)[Count]) {
    for (const Case& each : cases) {
        // Built anew for each case, so that nothing one formula does to its variables reaches the
        // next.
        CVariantVariables cells = Cells();
        EXPECT_EQ(Show(CGeneralExpression(each.formula).Evaluate(&cells)), each.value) << Narrow(each.formula);
    }
}

}  // namespace

// A minus behind another operator is delicate: 2*-3 gives -3 and takes parentheses to become -6,
// while 3--2 is 5 but 3 - -2, with its space, is 1.
TEST(Formula, GroupsByPriority) {
    Check({
        {L"1 + 2 * 3", "7"},
        {L"(1 + 2) * 3", "9"},
        {L"10 - 4 - 3", "3"},
        {L"%0 + 2 * %5 > 10 and %1 = 'abc'", "true"},
        {L"3--2", "5"},
        {L"3 - -2", "1"},
        {L"-2*3", "-6"},
        {L"2*-3", "-3"},
        {L"2*(-3)", "-6"},
        {L"--5", "5"},
        {L"not %0 = 1", "true"},
        {L"len('abc') + 1", "4"},
        {L"%0 in(1,7)", "true"},
        {L"not not %0", "failed"},
        {L"weekday (dateS '12/25/2003')", "4"},
    });
}

// A backslash disappears before a quote and stays in a\b. Type 19 is VT_UI4. Dates count days, so
// 6:00 adds .25. A list by itself comes out sorted, yet array picks by the written order: 1 array
// (5,3,9) is 3.
TEST(Formula, ReadsItsConstants) {
    Check({
        {L"3.14159265358979", "3.14159265358979"},
        {L"3000000000", "3000000000"},
        {L".5", "0.5"},
        {L"5.", "5"},
        {L"0x1F", "31"},
        {L"type 0x1F", "19"},
        {L"'it\\'s'", "'it's'"},
        {L"'a\\b'", "'a\\b'"},
        {L"`\"'`", "'\"''"},
        {L"'\u017Eluť'", "'\\u017Elu\\u0165'"},
        {L"#12/31/2010#", "#40543"},
        {L"#2/29/2004 6:00:00#", "#38046.25"},
        {L"3,1,2", "[1,2,3]"},
        {L"(1,(2))", "[1,2]"},
    });
}

// Besides broken syntax this pins limits of the language: no exponents, a small x and at most 32
// bits in hexadecimal constants, no tabs, and neither signs nor variables inside a list.
TEST(Formula, ThatIsWrongFails) {
    for (const wchar_t* formula :
         {L"", L" ", L"1e5", L"0X1F", L"0x123456789", L"0x", L"'open", L"#1/2/2003", L"%", L"%X1", L"1 +", L"1 2",
          L"1\t+ 2", L"(1", L"1)", L")1(", L"index", L"%0 MODEL 2", L"(1,-2)", L"(%0,1)", L"%0 case 1",
          L"%0 case (1:2", L"(,)"}) {
        const CGeneralExpression expression(formula);
        EXPECT_FALSE(expression.IsValid()) << Narrow(formula);
        EXPECT_EQ(Show(expression.Evaluate()), "failed") << Narrow(formula);
        // GetValue has no state beside its value, so a failure reads as 0; a caller that must tell
        // it from a real 0 needs Evaluate.
        EXPECT_EQ(Show(expression.GetValue()), "0") << Narrow(formula);
    }
}

// An operator with one missing operand hands back the other, so %9 = 1 is the number 1 and no
// truth value. With nothing left to hand back the result is undefined, which is not the same as
// failed.
TEST(Formula, PassesOverVariablesThatAreMissing) {
    Check({
        {L"%9 + 1", "1"},
        {L"%9 = 1", "1"},
        {L"%9", "undefined"},
        {L"not %9", "undefined"},
        {L"%9 + %9", "undefined"},
        {L"%9 case (1:2)", "undefined"},
        {L"%0 - %9", "7"},
    });
}

// A text on either side makes + join, while - and * turn texts into numbers, 'abc' into 0. mod
// drops fractions first: 7.9 mod 2.5 is 7 mod 2, so 1. The quotient of -2147483648 and -1 doesn't
// fit 32 bits and needs its own answer.
TEST(Formula, CalculatesAndCompares) {
    // Bit operators work on unsigned 32-bit numbers and take -1 as 0. bitshift goes right for
    // positive counts, 256 by 4 to 16, and left for negative ones; a count of 0 returns the
    // operand as it is, even a text.
    Check({
        {L"%0 + %5", "9.5"},
        {L"%1 + %0", "'abc7'"},
        {L"1 + '2'", "'12'"},
        {L"'2' * 3", "6"},
        {L"%1 - 1", "-1"},
        {L"%2 + 1", "1"},
        {L"type (%4 + 1)", "5"},
        {L"5 / 0 > 1000000", "true"},
        {L"0 / 0 = 0 / 0", "false"},
        {L"0 / 0 != 0 / 0", "true"},
        {L"7.9 mod 2.5", "1"},
        {L"(-7) mod 2", "-1"},
        {L"7 mod 0", "null"},
        {L"(-2147483648) mod (-1)", "0"},
        {L"'10' < 9", "true"},
        {L"10 < 9", "false"},
        {L"'a' > 'A'", "true"},
        {L"%2 = 0 and %2 = ''", "true"},
        {L"(1 = 1) = (-1)", "true"},
        {L"2 <= 2 and 2 >= 2 and 2 != 3 and not (2 > 2)", "true"},
        {L"0 or 'x' or 3", "true"},
        {L"5 bitand 6", "4"},
        {L"5 bitand (-1)", "0"},
        {L"5 bitor 6", "7"},
        {L"5 bitxor 6", "3"},
        {L"bitnot 0", "4294967295"},
        {L"1 bitshift (-4)", "16"},
        {L"1 bitshift (-31)", "2147483648"},
        {L"256 bitshift 4", "16"},
        {L"'x' bitshift 0", "'x'"},
    });
}

// A condition that holds still yields the other branch when its own result is null. 12 and 2 name
// the same place for a remembered value, and the left operand must be evaluated first for =:2 to
// find it.
TEST(Formula, ChoosesAndRemembers) {
    Check({
        {L"%0 = 7 ? 'yes' : 'no'", "'yes'"},
        {L"%0 = 8 ? 'yes' else 'no'", "'no'"},
        {L"1 ? (1 mod 0) : 'other'", "'other'"},
        {L"0 ? 1", "null"},
        {L"(12 := 'kept') + (=:2)", "'keptkept'"},
        {L"=:(-5)", "empty"},
    });
}

// Without a matching label or a default the value itself comes out. Labels ignore capitals, NaN
// goes to the default, and separators inside a text or a date don't end a branch. A branch with
// broken syntax gives 0 and doesn't fail the formula.
TEST(Formula, CaseTakesTheBranchOfItsValue) {
    Check({
        {L"%0 case (1:'one';7:'seven')", "'seven'"},
        {L"%0 case (1:'one')", "7"},
        {L"%0 case (1:'one'; DEFAULT : 'other')", "'other'"},
        {L"%1 case ('ABC':1)", "1"},
        {L"%2 case ('x')", "'x'"},
        {L"7 case (01:'b';7:'c';1:'a')", "'c'"},
        {L"%0 case (7: %5 + 1)", "3.5"},
        {L"7 case (7: %5 + 1)", "3.5"},
        {L"%0 case (7: 1 +)", "0"},
        {L"3 * (%0 case (7:2) + 4)", "18"},
        {L"%0 case (7: %5 case (2.5: %1))", "'abc'"},
        {L"%0 case (7: (%5 = 2.5 ? ';:)' : 2))", "';:)'"},
        {L"%4 case (#12/25/2003 14:30#: 'noon')", "'noon'"},
        {L"0 / 0 case (1:2; default:3)", "3"},
    });
}

TEST(Formula, CaseNestsTo64Levels) {
    // nested(2) is %0 case (7:%0 case (7:%0)). Cell 0 holds 7, so each level matches and the
    // innermost %0 delivers the result.
    const auto nested = [](int levels) {
        std::wstring formula = L"%0";
        for (int i = 0; i < levels; ++i) formula = L"%0 case (7:" + formula + L")";
        return CGeneralExpression(formula);
    };
    CVariantVariables cells = Cells();
    EXPECT_EQ(Show(nested(64).Evaluate(&cells)), "7");
    // One level too many fails the whole formula, unlike a broken branch, which reads as 0.
    EXPECT_EQ(Show(nested(65).Evaluate(&cells)), "failed");
    EXPECT_EQ(Show(nested(1000).Evaluate(&cells)), "failed");
}

TEST(Formula, FailsWhenATextOutgrowsTheMemory) {
    std::wstring formula = L"%1";
    // Each round makes a hundred letters of every a: 10^8 after four rounds, 10^18 after nine.
    for (int i = 0; i < 9; ++i) formula += L" replace 'a' with '" + std::wstring(100, L'a') + L"'";
    CVariantVariables cells = Cells();
    EXPECT_EQ(Show(CGeneralExpression(formula).Evaluate(&cells)), "failed");
}

TEST(Formula, FailsWhenItTakesLongerThanAnybodyWaits) {
    // The part ends in a character that the text lacks, so a plain search compares 10000 letters
    // at each of some 90000 starts, about 9 * 10^8 steps, to find nothing. Splitting at 'a' is
    // costly by the number of parts instead, about 100000.
    const std::wstring text(100000, L'a'), part(10000, L'a');
    CVariantVariables cells;
    cells.Set(0, text);
    cells.Set(1, part + L"-");
    cells.Set(2, L"*" + part + L"?-");
    for (const wchar_t* formula :
         {L"%0 contains %1", L"%0 rfind %1", L"%0 count %1", L"%0 replace %1 with ''", L"%0 split %1",
          L"%0 like ('*' + %1)", L"%0 like %2", L"(%0 split 'a') in ('a','b','c','d','e','f','g','h','i','j','k')",
          L"type ((%0 replace 'a' with 'aaaaaaaaaaaaaaaaaaaa') split 'a')"}) {
        EXPECT_EQ(Show(CGeneralExpression(formula).Evaluate(&cells)), "failed") << Narrow(formula);
    }
}

TEST(Formula, SearchesLongTexts) {
    CVariantVariables cells;
    // Length alone must not fail a formula. These letters equal the first one of needle, so each
    // position begins a match that breaks at the second letter.
    const std::wstring notes(1000000, L'n');
    cells.Set(0, notes + L"needle" + notes);
    EXPECT_EQ(Show(CGeneralExpression(L"%0 lfind 'needle' = %0 rfind 'needle' and %0 like '*need?e*' and "
                                      L"len (lower %0 replace 'needle' with '') = 2000000")
                       .Evaluate(&cells)),
              "true");
}

// int cuts towards zero, floor goes down, and round takes halves to the even neighbour. Beyond 32
// bits int gives -2147483648, for NaN as well, but round gives 0.
TEST(Formula, WorksOnNumbers) {
    Check({
        {L"int 2.7", "2"},
        {L"int (-2.7)", "-2"},
        {L"int 3000000000", "-2147483648"},
        {L"int (0 / 0)", "-2147483648"},
        {L"round 2.5", "2"},
        {L"round 3.5", "4"},
        {L"round 3000000000", "0"},
        {L"floor (-2.5)", "-3"},
        {L"abs (-3)", "3"},
        {L"dbl %4", "37980.6041666667"},
        {L"sqrt 9", "3"},
        {L"sin 0 + cos 0 + asin 0 + acos 1", "1"},
        {L"sqrt (-1) = sqrt (-1)", "false"},
    });
}

TEST(Formula, WorksOnDates) {
    Check({
        {L"date 0", "#0"},
        {L"dateS '12/25/2003 14:30'", "#37980.6041666667"},
        {L"dateS '12/25/03' = dateS '12/25/0003'", "true"},
        {L"year 0", "1899"},
        {L"month 0", "12"},
        {L"day 0", "30"},
        {L"weekday 0", "6"},
        {L"yearday 0", "364"},
        {L"yearday (dateS '12/31/2004')", "366"},
        {L"hour %4 * 100 + min %4", "1430"},
        {L"sec 0.99999", "59"},
        {L"timeF 0.5", "'12:00:00'"},
        {L"shortdateF 0", "'12/30/1899'"},
        {L"dateF %4", "'12/25/2003 14:30:00'"},
        {L"shortdate %4", "'12/25/2003'"},
        {L"time %4", "'2:30:00 PM'"},
        {L"longdate %4", "'Thursday, December 25, 2003'"},
    });
}

TEST(Formula, TakesTheCurrentDateForWhatIsNone) {
    for (const wchar_t* formula : {L"%1", L"%2", L"date 'now'", L"#2/29/2001#", L"dateS '2003-12-25x'"}) {
        CVariantVariables cells = Cells();
        // The current time is read twice in one formula, a moment apart, hence the two seconds of
        // tolerance. An empty cell counts as no date here, although the number 0 is one.
        const double age = std::abs(CGeneralExpression(L"date 'now' - date (" + std::wstring(formula) + L")")
                                        .GetValue(&cells)
                                        .AsDouble());
        EXPECT_LT(age, 2.0 / 86400) << Narrow(formula);
    }
}

// mid counts from 1, the finds from 0. An empty part starts a text but doesn't end one. replace
// doesn't search what it has put in, or '-' with '+-' would go on forever. like divides its mask
// at spaces and answers 0, not false, for an empty one.
TEST(Formula, WorksOnTexts) {
    Check({
        {L"'abc' startwith ''", "true"},
        {L"'abc' startwith 'abcd'", "false"},
        {L"'abc' endwith ''", "false"},
        {L"'bc' endwith 'abc'", "false"},
        {L"'abc' endwith 'bc'", "true"},
        {L"'abc' contains 'bc'", "true"},
        {L"'abc' contains 'B'", "false"},
        {L"'abcabc' lfind 'bc'", "1"},
        {L"'abc' lfind 'x'", "-1"},
        {L"'abcabc' rfind 'bc'", "4"},
        {L"'abc' rfind ''", "3"},
        {L"'aaaa' count 'aa'", "2"},
        {L"'aaaa' count ''", "0"},
        {L"'abcdef' left 2", "'ab'"},
        {L"'abcdef' left (-1)", "''"},
        {L"'abcdef' right 10", "'abcdef'"},
        {L"'abcdef' right 2", "'ef'"},
        {L"'abcdef' mid 3", "'cdef'"},
        {L"'abcdef' mid 0", "''"},
        {L"'abcdef' mid 7", "''"},
        {L"len %0", "1"},
        {L"len %2", "0"},
        {L"str %5", "'2.5'"},
        {L"lower 'ÄbC'", "'\\u00E4bc'"},
        {L"upper 'äbC'", "'\\u00C4BC'"},
        {L"proper \"hELLO o'neil\"", "'Hello O'neil'"},
        {L"'<' + trim '  a b ' + '>'", "'<a b>'"},
        {L"'<' + ltrim '  a ' + '>'", "'<a >'"},
        {L"'<' + rtrim ' a  ' + '>'", "'< a>'"},
        {L"trim '  '", "''"},
        {L"reverse 'abc'", "'cba'"},
        {L"'a-b-c' replace '-' with '+-'", "'a+-b+-c'"},
        {L"%1 replace '' with 'x'", "'abc'"},
        {L"'Report.doc' like '*.DOC'", "true"},
        {L"'a' like 'b c'", "false"},
        {L"'c' like 'b c'", "true"},
        {L"'c' like ''", "0"},
    });
}

// Between the bars stand digits, decimal sign, group size, group sign, negative form and leading
// zero; an empty part falls back to a default. hex goes by its operand: numbers become pairs of
// digits, texts are read up to the first character that doesn't fit, 1G as 1.
TEST(Formula, WritesNumbers) {
    Check({
        {L"1234.5 format '2|.|3|,|1|1'", "'1,234.50'"},
        {L"1234.5 format '3|,|3|.'", "'1.234,500'"},
        {L"1234.5 format ''", "'1,234.50'"},
        {L"(-0.5) format '1||||1|0'", "'-.5'"},
        {L"5 format '37000'", "'5'"},
        {L"%6 format ''", "'1.5E+300'"},
        {L"currency 1234.5", "'$1,234.50'"},
        {L"currency 'abc'", "'abc'"},
        {L"hex 10", "'0A'"},
        {L"hex 0", "'00'"},
        {L"hex 256", "'0100'"},
        {L"hex (-1)", "'00'"},
        {L"hex 'ff'", "255"},
        {L"hex '1G'", "1"},
        {L"hex '0x1F'", "0"},
        {L"hex '123456789'", "0"},
    });
}

// switch gives the item equal to its left side, or else the first of the list. array counts from 0
// and is empty outside. MIN sets the least that may come out, so 5 MIN 10 is 10. 8204 is VT_ARRAY
// with VT_VARIANT.
TEST(Formula, LooksIntoLists) {
    Check({
        {L"%0 in (3,7,2)", "true"},
        {L"4 in (3,1,2)", "false"},
        {L"'a' in ('a','B','c')", "true"},
        {L"%0 in 7", "true"},
        {L"%0 switch (0,7,5)", "7"},
        {L"%0 switch (0,5,6)", "0"},
        {L"%0 switch 7", "7"},
        {L"%0 switch 8", "0"},
        {L"1 array (5,3,9)", "3"},
        {L"3 array (10,20,30)", "empty"},
        {L"(-1) array (10,20,30)", "empty"},
        {L"0 array 'a'", "empty"},
        {L"'a,b,,c' split ','", "[a,b,,c]"},
        {L"2 array ('a,b,c' split ',')", "'c'"},
        {L"'' split ','", "[]"},
        {L"'a' split ','", "[]"},
        {L"'a' in ('a' split ',')", "true"},
        {L"type (1,2)", "8204"},
        {L"5 MIN 10", "10"},
        {L"15 MIN 10", "15"},
        {L"5 MAX 10", "5"},
        {L"15 MAX 10", "10"},
    });
}

TEST(Formula, TellsWhichVariablesItUses) {
    // %3 occurs twice and is listed once, in the order of first use; %6, the label of a branch, is
    // not listed.
    const CGeneralExpression expression(L"%3 + %CS3 * %cd1 + %C2 + %3 case (1: %7; default: (%8 case (%6: %5)))");
    const std::vector<long> used = {3, static_cast<long>(0xD3000003), static_cast<long>(0xC4000001),
                                    static_cast<long>(0x80000002), 7, 8, 5};
    EXPECT_EQ(expression.GetUsedVariables(), used);
}

TEST(Formula, ReadsAListWhateverItsLowerBound) {
    SAFEARRAYBOUND bound = {.cElements = 3, .lLbound = 5};
    VARIANT list;
    list.vt = VT_ARRAY | VT_VARIANT;
    list.parray = SafeArrayCreate(VT_VARIANT, 1, &bound);
    // SafeArrayPutElement wants the array's own index, hence 5 to 7, and copies the element, so a
    // temporary will do.
    for (long i = 5; i < 8; ++i) SafeArrayPutElement(list.parray, &i, const_cast<VARIANT*>(&CVariant(i * 10).Get()));
    CVariantVariables cells;
    cells.Set(0, CComVariantExpression(list));
    // The array is freed before a formula reads the cell, so the cell must hold its own copy by
    // now.
    VariantClear(&list);

    EXPECT_EQ(Show(CGeneralExpression(L"%0").Evaluate(&cells)), "[50,60,70]");
    // Formulas count from 0 whatever the bound: 2 finds what the array has at 7.
    EXPECT_EQ(Show(CGeneralExpression(L"2 array %0").Evaluate(&cells)), "70");
    EXPECT_EQ(Show(CGeneralExpression(L"70 in %0").Evaluate(&cells)), "true");
}
