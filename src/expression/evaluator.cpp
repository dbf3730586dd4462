#include <algorithm>
#include <array>

#include "expression/program.h"

namespace EXPR {

namespace {

struct Slot {
    CComVariantExpression value;
    bool defined = false;
};

// The values that wait for their operator. Formulas of a usual size need no memory beyond it.
class CStack {
public:
    explicit CStack(size_t depth) {
        if (depth <= m_few.size()) return;
        m_many.resize(depth);
        m_top = m_first = m_many.data();
    }

    Slot& Push() { return *m_top++; }
    void Pop() { --m_top; }
    Slot& Top(size_t below = 0) { return *(m_top - 1 - below); }
    size_t Size() const { return m_top - m_first; }

private:
    std::array<Slot, 8> m_few;
    std::vector<Slot> m_many;
    Slot* m_first = m_few.data();
    Slot* m_top = m_first;
};

void Choose(const CaseTable& cases, Slot& slot, IVariables* variables) {
    const CaseTable::Branch* branch = cases.Find(slot.value);
    if (!branch) return;
    slot.value = branch->program ? Evaluate(*branch->program, variables).value : 0;
}

// An operator never sees a variable that isn't there: with one side missing, the other is the result.
void Operate(const Operator& op, Slot& left, Slot& right) {
    if (left.defined && right.defined) {
        left.value = op.handler(left.value, right.value);
    } else if (right.defined) {
        std::swap(left, right);
    }
}

}  // namespace

CResult Evaluate(const Program& program, IVariables* variables) {
    CStack stack(program.depth);
    for (const Step& step : program.steps) {
        if (stack.Size() < step.Operands()) return {};
        switch (step.kind) {
            case Step::Constant: {
                Slot& slot = stack.Push();
                slot.value = CComVariantExpression::Lend(step.value.Get());
                slot.defined = true;
                break;
            }
            case Step::Variable: {
                Slot& slot = stack.Push();
                slot.defined = variables && variables->Read(step.id, slot.value);
                break;
            }
            case Step::Unary: {
                Slot& slot = stack.Top();
                if (slot.defined) slot.value = step.op->handler(slot.value, slot.value);
                break;
            }
            case Step::Binary:
                Operate(*step.op, stack.Top(1), stack.Top());
                stack.Pop();
                break;
            case Step::Case:
                if (stack.Top().defined) Choose(*step.cases, stack.Top(), variables);
                break;
        }
    }
    if (stack.Size() != 1) return {};
    if (!stack.Top().defined) return {.state = CResult::Undefined};
    return {std::move(stack.Top().value).Own(), CResult::HasValue};
}

}  // namespace EXPR
