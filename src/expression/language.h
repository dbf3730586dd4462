// The vocabularies that formulas are written in: operators with their priorities, and words for variables.
#pragma once

#include <span>
#include <string_view>

#include "expression/budget.h"
#include "expression/value.h"

namespace EXPR {

// Computes an operator and leaves the result in its left operand, the only one that unary operators read. What takes
// longer than reading the operands and writing the result is spent from the budget.
using Handler = void (*)(CComVariantExpression& left, CComVariantExpression& right, CBudget& budget);

// How the items of a list stand that is written after an operator.
enum class ListOrder { Sorted, FirstThenSorted, AsWritten };

struct Operator {
    std::wstring_view name;
    int priority;     // the higher one binds tighter, equal ones group from the left
    int operands;     // 1 or 2; those with one stand before it
    Handler handler;  // none for `case`, which the compiler knows
    ListOrder list = ListOrder::Sorted;
    bool foldable = true;  // computed once, when compiled, if its operands are constants
};

using Operators = std::span<const Operator>;

// A word that stands for a variable, as `value` in formats.
struct Word {
    std::wstring_view name;
    long id;
};

struct Language {
    std::span<const Operators* const> operators;
    std::span<const Word> words = {};
    bool integersOnly = false;  // no texts, dates, names and lists; numbers lose their fractions

    // The operator that a text begins with: the longest of those that fit.
    const Operator* Find(std::wstring_view text) const;
};

// Whether a text begins with a whole word, or with a sign of any kind.
bool StartsWithWord(std::wstring_view text, std::wstring_view word);

// The whole language, as in computed columns and conditional formats.
extern const Language FormulaLanguage;
// The same with the word `value`, the variable -1: what is being formatted.
extern const Language FormatLanguage;
// `value` (-1) and `dvalue` (-2): the text and the date of a unit in the header of the chart.
extern const Language LabelLanguage;
// `name` (-1) and `percent` (-2): a resource and its usage.
extern const Language ResourceLanguage;
// Integers with `and`, `or` and `not`: how the filters of columns are joined.
extern const Language CriteriaLanguage;

}  // namespace EXPR
