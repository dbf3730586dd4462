// The places where hosts write formulas: computed cells, formats, filter criteria.
#include "expression/computed_fields.h"
#include "expression/filter_criteria.h"
#include "expression/resource_format.h"
#include "show.h"

using namespace EXPR;

TEST(ComputedFields, ShowTheirValueOrKeepTheCell) {
    CComputedFields fields;
    CVariantVariables cells;
    cells.Set(0, 2.0);
    cells.Set(1, 3.0);
    EXPECT_EQ(fields.EvaluateText(L"%0 + %1", cells), L"5");
    EXPECT_EQ(fields.EvaluateText(L"%0 +", cells), L"0");
    EXPECT_EQ(fields.EvaluateText(L"", cells), L"0");
    // A formula that cannot be read, or an empty one, shows 0. One that fails while it is
    // evaluated gives no text, so the caller can keep what the cell had.
    EXPECT_EQ(fields.EvaluateText(L"%0 mod 0", cells), std::nullopt);
}

TEST(ComputedFields, SurviveAFieldThatClearsThem) {
    // Reading a variable clears the fields while the outer formula is still being evaluated, and
    // evaluates a second one on top. The inner formula has no variables, so this does not go on
    // forever; each %0 becomes 21.
    struct Cells final : IVariables {
        bool Read(long id, CComVariantExpression& value) override {
            fields.ClearAll();
            value = fields.EvaluateValue(L"20 + 1", *this);
            return true;
        }
        CComputedFields fields;
    } cells;
    EXPECT_EQ(Show(cells.fields.EvaluateValue(L"%0 + %0", cells)), "42");
}

TEST(ResourceFormat, KnowsNameAndPercent) {
    EXPECT_EQ(FormatResource(L"name + ' ' + (percent * 100) + '%'", L"Anna", 0.5), L"Anna 50%");
    EXPECT_EQ(FormatResource(L"name", L"Ben", 1), L"Ben");
    // Names other than name and percent, even Name with a capital, count as 0.
    EXPECT_EQ(FormatResource(L"value", L"Ben", 1), L"0");
    EXPECT_EQ(FormatResource(L"Name", L"Ben", 1), L"0");
    EXPECT_EQ(FormatResource(L"", L"Ben", 1), L"");
}

TEST(FormatLanguage, KnowsTheValueInBranchesToo) {
    CVariantVariables variables;
    // The word value is looked up under the id -1.
    variables.Set(-1, 3.0);
    EXPECT_EQ(Show(CGeneralExpression(L"value case (3: value + 1)", FormatLanguage).Evaluate(&variables)), "4");
}

TEST(FilterCriteria, HideWhatTheyDeny) {
    // Columns that the criteria do not mention must pass as well: "not %0" hides the row when both
    // are false, because of column 1. A column without a filter counts as false, so "not %2" holds
    // and "%0 or %2" rests on %0. Numbers lose their fraction first, which makes 0.7 false and 2.7
    // true. Operators are written in lower case.
    const struct {
        const wchar_t* criteria;
        bool first, second, passes;  // columns 0 and 1 are filtered, 2 is not
    } cases[] = {
        {L"", true, false, false},
        {L"", true, true, true},
        {L"%0 or %1", false, true, true},
        {L"%0 or %1", false, false, false},
        {L"not %0", false, true, true},
        {L"not %0", false, false, false},
        {L"not %2", true, true, true},
        {L"%0 or %2", false, true, false},
        {L"%0 OR %1", true, false, false},
        {L"2.7 and 1", true, true, true},
        {L"0.7 and 1", true, true, false},
        {L"'x'", true, true, true},
        {L"(1,0)", true, true, false},
        {L"%0 + %1", true, true, true},
    };
    for (const auto& each : cases) {
        CVariantVariables columns;
        columns.Set(0, each.first);
        columns.Set(1, each.second);
        EXPECT_EQ(PassesFilters(CGeneralExpression(each.criteria, CriteriaLanguage), columns), each.passes)
            << Narrow(each.criteria) << " with " << each.first << each.second;
    }
}

TEST(FilterCriteria, ReadAsTheyWereWritten) {
    struct Texts final : IVariableTexts {
        std::optional<std::wstring> VariableText(long id) override {
            // Only columns 0 to 2 have a text, the letters a to c; %7 stands for a column that is
            // unknown.
            if (id > 2) return {};
            return std::wstring(1, static_cast<wchar_t>(L'a' + id));
        }
        // The angle brackets prove that the word came through this method and was not copied from
        // the criteria.
        std::wstring OperatorText(std::wstring_view name) override { return L"<" + std::wstring(name) + L">"; }
    } texts;
    // An operand without a text vanishes together with its operator, and brackets around a single
    // remaining one go too. Brackets stay where the order of the operators needs them. Criteria
    // that cannot be read give an empty text.
    const std::pair<const wchar_t*, const wchar_t*> cases[] = {
        {L"(%0 or %1) and not %2", L"(a <or> b) <and> <not> c"},
        {L"%0 or %1 and %2", L"a <or> b <and> c"},
        {L"not (%0 and %1)", L"<not> (a <and> b)"},
        {L"%0 and (%7 or %1)", L"a <and> b"},
        {L"%0 or 1", L"a <or> C: True"},
        {L"%7", L""},
        {L"%0 or", L""},
    };
    for (const auto& [criteria, text] : cases) {
        EXPECT_EQ(Narrow(CGeneralExpression(criteria, CriteriaLanguage).ToText(texts)), Narrow(text));
    }
}
