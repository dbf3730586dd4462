// How the functions of the language are written: plain functions over plain values, wrapped for the table.
#pragma once

#include <type_traits>

#include "expression/language.h"

namespace EXPR {

using Value = CComVariantExpression;

// For a function that looks at the values themselves. It may return one of its operands.
template <auto Function>
void Of(Value& left, Value& right) {
    if constexpr (std::is_invocable_v<decltype(Function), Value&>) {
        left = Function(left);
    } else {
        left = Function(left, right);
    }
}

template <auto Function>
void OfNumber(Value& operand, Value&) {
    operand = Value(Function(operand.AsDouble()));
}

template <auto Function>
void OfNumbers(Value& left, Value& right) {
    left = Value(Function(left.AsDouble(), right.AsDouble()));
}

template <auto Function>
void OfBits(Value& left, Value& right) {
    left = Value(Function(left.AsUnsigned(), right.AsUnsigned()));
}

template <auto Function>
void OfDate(Value& operand, Value&) {
    operand = Value(Function(operand.AsDate()));
}

template <auto Function>
void OfText(Value& operand, Value&) {
    const CValueText text(operand);
    operand = Value(Function(text.View()));
}

template <auto Function>
void OfTexts(Value& left, Value& right) {
    const CValueText leftText(left);
    const CValueText rightText(right);
    left = Value(Function(leftText.View(), rightText.View()));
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
