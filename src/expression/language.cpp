/*
 * Puts each language together from families of operators and its own words for variables, and
 * finds the operator at the beginning of a text. The order of the families matters only between
 * names of equal length, where the first match stays.
 */
#include "expression/language.h"

#include "expression/functions.h"

namespace EXPR {

namespace {

constexpr const Operators* kFormulaOperators[] = {
    &Arithmetic,      &Comparisons,   &Logic,         &Choices,     &BitOperators,
    &NumberFunctions, &DateFunctions, &TextFunctions, &NumberTexts, &ListFunctions,
};
constexpr const Operators* kCriteriaOperators[] = {&Logic};

constexpr Word kFormatWords[] = {{L"value", -1}};
constexpr Word kLabelWords[] = {{L"value", -1}, {L"dvalue", -2}};
constexpr Word kResourceWords[] = {{L"name", -1}, {L"percent", -2}};

}  // namespace

// These tables store just the addresses of the families, so they don't depend on the order in
// which source files are initialized.
constinit const Language FormulaLanguage = {kFormulaOperators};
constinit const Language FormatLanguage = {kFormulaOperators, kFormatWords};
constinit const Language LabelLanguage = {kFormulaOperators, kLabelWords};
constinit const Language ResourceLanguage = {kFormulaOperators, kResourceWords};
constinit const Language CriteriaLanguage = {kCriteriaOperators, {}, true};

const Operator* Language::Find(std::wstring_view text) const {
    const Operator* longest = nullptr;
    for (const Operators* family : operators) {
        for (const Operator& candidate : *family) {
            // Only a longer name can replace the match so far: for `<=5`, `<=` wins over `<`.
            if (longest && candidate.name.size() <= longest->name.size()) continue;
            if (StartsWithWord(text, candidate.name)) longest = &candidate;
        }
    }
    return longest;
}

bool StartsWithWord(std::wstring_view text, std::wstring_view word) {
    if (!text.starts_with(word)) return false;
    // The end of a word counts only between letters or digits: `in` doesn't begin `index`, but `<`
    // begins `<5`.
    return text.size() == word.size() || !IsCharAlphaNumericW(word[0]) || !IsCharAlphaNumericW(text[word.size()]);
}

}  // namespace EXPR
