// How the functions of the language are written: plain functions over plain values, wrapped for the table.
#pragma once

#include "expression/language.h"

namespace EXPR {

using Value = CComVariantExpression;

template <auto Function>
Value OfNumber(Value& operand, Value&) {
    return Function(operand.AsDouble());
}

template <auto Function>
Value OfNumbers(Value& left, Value& right) {
    return Function(left.AsDouble(), right.AsDouble());
}

template <auto Function>
Value OfBits(Value& left, Value& right) {
    return Function(left.AsUnsigned(), right.AsUnsigned());
}

template <auto Function>
Value OfDate(Value& operand, Value&) {
    return Function(operand.AsDate());
}

template <auto Function>
Value OfText(Value& operand, Value&) {
    const CValueText text(operand);
    return Function(text.View());
}

template <auto Function>
Value OfTexts(Value& left, Value& right) {
    const CValueText leftText(left);
    const CValueText rightText(right);
    return Function(leftText.View(), rightText.View());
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
