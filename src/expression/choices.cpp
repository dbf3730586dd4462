// The operators that choose between values (? : else case) and those that keep one for later (:= =:).
#include <algorithm>
#include <array>
#include <mutex>

#include "expression/functions.h"

namespace EXPR {

namespace {

// Ten values that every formula of the process shares, on whatever thread its control lives.
class CRegisters {
public:
    void Store(long number, Value value) {
        const std::lock_guard lock(m_lock);
        std::swap(At(number), value);
    }
    Value Load(long number) {
        const std::lock_guard lock(m_lock);
        return At(number);
    }

private:
    Value& At(long number) { return m_values[std::max(number, 0L) % m_values.size()]; }

    std::mutex m_lock;
    std::array<Value, 10> m_values;
};

CRegisters g_registers;

Value Store(Value& number, Value& value) {
    g_registers.Store(number.AsLong(), value);
    return std::move(value);
}

Value Load(Value& number) { return g_registers.Load(number.AsLong()); }

// `condition ? a : b` reads as `(condition ? a) : b`.
Value If(Value& condition, Value& value) { return condition.AsBool() ? std::move(value) : Value::Null(); }
Value Else(Value& value, Value& other) { return value.IsNull() ? std::move(other) : std::move(value); }

constexpr Operator kChoices[] = {
    {L"?", 0, 2, Of<If>},
    {L":", 0, 2, Of<Else>},
    {L"else", 0, 2, Of<Else>},
    {L"case", 5, 1, nullptr},
    {.name = L":=", .priority = 0, .operands = 2, .handler = Of<Store>, .foldable = false},
    {.name = L"=:", .priority = 40, .operands = 1, .handler = Of<Load>, .foldable = false},
};

}  // namespace

constinit const Operators Choices = kChoices;

}  // namespace EXPR
