/*
 * Runs a compiled program as a stack machine: constants and variables push a slot, operators work
 * on the topmost slots and leave their result there, and the slot at the bottom ends up as the
 * value. A case runs the program of its branch through a nested call with the same variables and
 * budget. Each slot also notes whether its value exists, so that a missing variable can drop out
 * instead of counting as 0.
 */
#include <exception>
#include <memory>

#include "expression/functions.h"
#include "expression/program.h"

namespace EXPR {

namespace {

struct Slot {
    CComVariantExpression value;
    bool defined;  // false for a variable that isn't there
};

// Room for the values that wait for their operator. Formulas of a usual size need no memory for it.
class CSlots {
public:
    explicit CSlots(size_t count) : m_count(count) {
        if (count > kFew) m_many.reset(new Storage[count]);
        m_first = reinterpret_cast<Slot*>(count > kFew ? m_many.get() : m_few);
        // This leaves `defined` unset, so each step that fills a new slot must write it.
        std::uninitialized_default_construct_n(m_first, count);
    }
    ~CSlots() { std::destroy_n(m_first, m_count); }
    CSlots(const CSlots&) = delete;
    CSlots& operator=(const CSlots&) = delete;

    Slot* First() { return m_first; }

private:
    static constexpr size_t kFew = 8;
    struct alignas(Slot) Storage {
        std::byte bytes[sizeof(Slot)];
    };

    const size_t m_count;
    Storage m_few[kFew];
    std::unique_ptr<Storage[]> m_many;
    Slot* m_first;
};

// A value that matches no branch stays as it is. A branch without a program gives 0, as does one
// whose program yields no value.
void Choose(const CaseTable& cases, Slot& slot, IVariables* variables, CBudget& budget) {
    if (!CanCompare(slot.value, cases.branches.size(), budget)) return;
    const CaseTable::Branch* branch = cases.Find(slot.value);
    if (!branch) return;
    CComVariantExpression value = 0;
    if (branch->program) Evaluate(*branch->program, variables, value, budget);
    slot.value = std::move(value);
}

// An operator never sees a variable that isn't there: with one side missing, the other is the result.
void Operate(const Operator& op, Slot& left, Slot& right, CBudget& budget) {
    if (left.defined && right.defined) {
        op.handler(left.value, right.value, budget);
    } else if (right.defined) {
        std::swap(left, right);
    }
}

}  // namespace

// Writes `value` only together with HasValue, so callers can preset what should stand otherwise,
// as Choose does with 0.
CResult::State Evaluate(const Program& program, IVariables* variables, CComVariantExpression& value,
                        CBudget& budget) try {
    if (!program.complete) return CResult::Failed;
    CSlots slots(program.depth);
    Slot* next = slots.First();
    for (const Step& step : program.steps) {
        switch (step.kind) {
            case Step::Constant:
                next->value.Lend(step.value.Get());
                next->defined = true;
                ++next;
                break;
            case Step::Variable:
                next->defined = variables && variables->Read(step.id, next->value);
                ++next;
                break;
            case Step::Unary:
                // Handlers take two operands, so a unary one gets its single operand twice.
                if (next[-1].defined) step.op->handler(next[-1].value, next[-1].value, budget);
                break;
            case Step::Binary:
                --next;
                Operate(*step.op, next[-1], next[0], budget);
                break;
            // Does the work of Constant and Binary in one step. For `x + 2` with x in slot 0, the
            // 2 goes to slot 1 and the sum to slot 0; `next` stays at 1, but the depth must still
            // count slot 1.
            case Step::BinaryWithConstant:
                next->value.Lend(step.value.Get());
                next->defined = true;
                Operate(*step.op, next[-1], next[0], budget);
                break;
            case Step::Case:
                if (next[-1].defined) Choose(*step.cases, next[-1], variables, budget);
                break;
        }
        if (!budget.Spend(next[-1].value.Size())) return CResult::Failed;
    }
    Slot& last = *slots.First();
    if (!last.defined) return CResult::Undefined;
    // A program of a single constant ends with the value set by Lend, so Own comes before the
    // result leaves this call.
    last.value.Own();
    value = std::move(last.value);
    return CResult::HasValue;
} catch (const std::exception&) {
    return CResult::Failed;  // a text has grown beyond all bounds
}

}  // namespace EXPR
