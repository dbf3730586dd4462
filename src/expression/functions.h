// How the functions of the language are written: plain functions over plain values, wrapped for the table.
#pragma once

#include <type_traits>

#include "expression/language.h"

namespace EXPR {

using Value = CComVariantExpression;

// For a function that looks at the values themselves. It may return one of its operands.
template <auto Function>
void Of(Value& left, Value& right, CBudget& budget) {
    if constexpr (std::is_invocable_v<decltype(Function), Value&>) {
        left = Function(left);
    } else if constexpr (std::is_invocable_v<decltype(Function), Value&, Value&>) {
        left = Function(left, right);
    } else {
        left = Function(left, right, budget);
    }
}

template <auto Function>
void OfNumber(Value& operand, Value&, CBudget&) {
    operand = Value(Function(operand.AsDouble()));
}

template <auto Function>
void OfNumbers(Value& left, Value& right, CBudget&) {
    left = Value(Function(left.AsDouble(), right.AsDouble()));
}

template <auto Function>
void OfBits(Value& left, Value& right, CBudget&) {
    left = Value(Function(left.AsUnsigned(), right.AsUnsigned()));
}

template <auto Function>
void OfDate(Value& operand, Value&, CBudget&) {
    operand = Value(Function(operand.AsDate()));
}

template <auto Function>
void OfText(Value& operand, Value&, CBudget&) {
    const CValueText text(operand);
    operand = Value(Function(text.View()));
}

template <auto Function>
void OfTexts(Value& left, Value& right, CBudget& budget) {
    const CValueText leftText(left);
    const CValueText rightText(right);
    if constexpr (std::is_invocable_v<decltype(Function), std::wstring_view, std::wstring_view>) {
        left = Value(Function(leftText.View(), rightText.View()));
    } else {
        left = Value(Function(leftText.View(), rightText.View(), budget));
    }
}

// Whether there is time to compare a value with so many others: a list is put into words for each.
inline bool CanCompare(const Value& value, size_t others, CBudget& budget) {
    return !value.IsList() || budget.Spend(value.Size() * others);
}

// The families that the languages are put together from. A new function is one row in the table of its family.
extern const Operators Arithmetic;   // + - * / mod
extern const Operators Comparisons;  // < <= = != > >=
extern const Operators Logic;        // or and not
extern const Operators Choices;      // ? else : case := =:
extern const Operators BitOperators;
extern const Operators NumberFunctions;
extern const Operators DateFunctions;
extern const Operators TextFunctions;
extern const Operators NumberTexts;  // format currency hex
extern const Operators ListFunctions;

}  // namespace EXPR
