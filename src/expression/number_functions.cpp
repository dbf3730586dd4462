/*
 * Lists the operators that calculate with a single number. The first three convert the operand
 * itself, the rest work on it as a double through the standard library, so sin and cos take
 * radians while asin and acos give them.
 */
#include <cmath>

#include "expression/functions.h"

namespace EXPR {

namespace {

constexpr Operator kNumberFunctions[] = {
    {L"int", 30, 1, Of<[](Value& operand) -> Value { return operand.AsLong(); }>},
    {L"round", 30, 1, Of<[](Value& operand) -> Value { return operand.AsRoundedLong(); }>},
    {L"dbl", 30, 1, Of<[](Value& operand) -> Value { return operand.AsDouble(); }>},
    {L"floor", 30, 1, OfNumber<[](double number) { return std::floor(number); }>},
    {L"abs", 30, 1, OfNumber<[](double number) { return std::fabs(number); }>},
    {L"sqrt", 30, 1, OfNumber<[](double number) { return std::sqrt(number); }>},
    {L"sin", 30, 1, OfNumber<[](double number) { return std::sin(number); }>},
    {L"cos", 30, 1, OfNumber<[](double number) { return std::cos(number); }>},
    {L"asin", 30, 1, OfNumber<[](double number) { return std::asin(number); }>},
    {L"acos", 30, 1, OfNumber<[](double number) { return std::acos(number); }>},
};

}  // namespace

// Set up at compile time, so it is ready before the constructors of globals run.
constinit const Operators NumberFunctions = kNumberFunctions;

}  // namespace EXPR
