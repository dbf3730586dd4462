// The operators on numbers, truth values and bits.
#include "expression/functions.h"

namespace EXPR {

namespace {

// Apart from the sum of numbers, which would have to make room for the texts at every call.
[[gnu::noinline]] void Join(Value& left, Value& right) {
    const CValueText second(right);
    left = Value(left.AsText().append(second.View()));
}

void Add(Value& left, Value& right, CBudget&) {
    // One text is enough: 1 + '2' is joined, not added to 3.
    if (left.IsText() || right.IsText()) return Join(left, right);
    left = Value(left.AsDouble() + right.AsDouble());
}

// The sign follows the left side, so -7 mod 3 is -1. A divisor of 0 gives Null instead of a trap.
Value Remainder(Value& left, Value& right) {
    const long divisor = right.AsLong();
    if (divisor == 0) return Value::Null();
    // The smallest integer by -1 traps in the processor.
    return divisor == -1 ? 0 : left.AsLong() % divisor;
}

Value Shift(Value& left, Value& right) {
    const long places = right.AsLong();
    // Zero places hand the value on as it is, without making bits of it.
    if (places == 0) return std::move(left);
    const unsigned long bits = left.AsUnsigned();
    // Positive places go right, negative ones left: 8 bitshift 2 is 2, and 1 bitshift -4 is 16.
    // The remainder keeps the count below the 32 bits of the type, so 33 places shift by one. It
    // is negated only after the division, which even the smallest long survives.
    return places > 0 ? bits >> (places % 32) : bits << (-(places % 32));
}

// Name, priority, number of operands, handler. The higher priority binds first: 2 + 3 * 4 is 14.
constexpr Operator kArithmetic[] = {
    {L"+", 10, 2, Add},
    {L"-", 10, 2, OfNumbers<[](double left, double right) { return left - right; }>},
    {L"*", 20, 2, OfNumbers<[](double left, double right) { return left * right; }>},
    {L"/", 20, 2, OfNumbers<[](double left, double right) { return left / right; }>},
    {L"mod", 20, 2, Of<Remainder>},
};

constexpr Operator kComparisons[] = {
    {L"<", 5, 2, Of<[](Value& left, Value& right) -> Value { return left.IsLess(right); }>},
    {L"<=", 5, 2, Of<[](Value& left, Value& right) -> Value { return left.IsLess(right) || left.IsEqual(right); }>},
    {L"=", 5, 2, Of<[](Value& left, Value& right) -> Value { return left.IsEqual(right); }>},
    {L"!=", 5, 2, Of<[](Value& left, Value& right) -> Value { return !left.IsEqual(right); }>},
    {L">", 5, 2, Of<[](Value& left, Value& right) -> Value { return left.IsGreater(right); }>},
    {L">=", 5, 2, Of<[](Value& left, Value& right) -> Value { return left.IsGreater(right) || left.IsEqual(right); }>},
};

// Both sides have been evaluated before the handler runs, so neither `or` nor `and` spares the
// right one.
constexpr Operator kLogic[] = {
    {L"or", 0, 2, Of<[](Value& left, Value& right) -> Value { return left.AsBool() || right.AsBool(); }>},
    {L"and", 1, 2, Of<[](Value& left, Value& right) -> Value { return left.AsBool() && right.AsBool(); }>},
    {L"not", 2, 1, Of<[](Value& operand) -> Value { return !operand.AsBool(); }>},
};

// Those with two operands share the priority of `*` and go from left to right: 1 bitor 2 bitand 2
// is 2, not 3 as in C.
constexpr Operator kBits[] = {
    {L"bitand", 20, 2, OfBits<[](unsigned long left, unsigned long right) { return left & right; }>},
    {L"bitor", 20, 2, OfBits<[](unsigned long left, unsigned long right) { return left | right; }>},
    {L"bitxor", 20, 2, OfBits<[](unsigned long left, unsigned long right) { return left ^ right; }>},
    {L"bitshift", 20, 2, Of<Shift>},
    {L"bitnot", 30, 1, Of<[](Value& operand) -> Value { return ~operand.AsUnsigned(); }>},
};

}  // namespace

// With constinit the tables are ready before any dynamic initialisation, whichever file begins.
constinit const Operators Arithmetic = kArithmetic;
constinit const Operators Comparisons = kComparisons;
constinit const Operators Logic = kLogic;
constinit const Operators BitOperators = kBits;

}  // namespace EXPR
