/*
 * Turns steps in the order of their evaluation into a program. Constant parts are worked out
 * first, then the waiting values are counted and the variables gathered, and last a constant and
 * the binary operator after it become one step. Joining has to come last, since folding looks for
 * each operand as a step of its own.
 */
#include "expression/program.h"

#include <algorithm>
#include <set>

namespace EXPR {

namespace {

bool IsFoldable(const Step& step) {
    if (step.kind == Step::Variable) return false;
    if (step.op) return step.op->foldable;
    if (!step.cases) return true;
    const std::vector<const Program*> branches = step.cases->Programs();
    return std::all_of(branches.begin(), branches.end(), [](const Program* branch) { return branch->foldable; });
}

// Replaces every operator whose operands are constants by its value.
std::vector<Step> Folded(std::vector<Step> steps, CBudget& budget) {
    std::vector<Step> result;
    for (Step& step : steps) {
        const size_t operands = step.Operands();
        result.push_back(std::move(step));
        // An operator short of operands stays as it is; MakeProgram then marks the program as
        // incomplete.
        if (operands == 0 || result.size() <= operands || !IsFoldable(result.back())) continue;

        const auto first = result.end() - 1 - operands;
        if (!std::all_of(first, result.end() - 1, [](const Step& operand) { return operand.kind == Step::Constant; })) {
            continue;
        }
        Program part;
        part.steps.assign(first, result.end());
        part.depth = operands;
        Step constant;
        // Foldable steps read no variables, so none are handed over. A part that yields no value
        // stays and is evaluated with the formula. The result is a constant again and can be
        // folded further: 2 3 + 4 * becomes 5 4 * and then 20.
        if (Evaluate(part, nullptr, constant.value, budget) != CResult::HasValue) continue;
        result.erase(first, result.end());
        result.push_back(std::move(constant));
    }
    return result;
}

// Most operators compare with a constant or add one: that is a single step then.
std::vector<Step> Joined(std::vector<Step> steps) {
    std::vector<Step> result;
    for (Step& step : steps) {
        // The size makes sure that something stands before the constant as the left operand.
        if (step.kind == Step::Binary && result.size() > 1 && result.back().kind == Step::Constant) {
            result.back().kind = Step::BinaryWithConstant;
            result.back().op = step.op;
        } else {
            result.push_back(std::move(step));
        }
    }
    return result;
}

}  // namespace

ProgramPointer MakeProgram(std::vector<Step> steps, CBudget budget) {
    auto program = std::make_shared<Program>();
    program->steps = Folded(std::move(steps), budget);
    std::set<long> known;
    const auto use = [&](long id) {
        if (known.insert(id).second) program->variables.push_back(id);
    };
    ptrdiff_t waiting = 0;
    for (const Step& step : program->steps) {
        const ptrdiff_t operands = step.Operands();
        if (waiting < operands) program->complete = false;
        // Each step takes its operands and leaves one value: for %0 1 + the count goes 1, 2, 1 and
        // the depth is 2. It is signed because missing operands can take it below zero.
        waiting += 1 - operands;
        program->depth = std::max(program->depth, static_cast<size_t>(std::max<ptrdiff_t>(waiting, 0)));
        if (step.kind == Step::Variable) use(step.id);
        for (const Program* branch : step.cases ? step.cases->Programs() : std::vector<const Program*>()) {
            std::for_each(branch->variables.begin(), branch->variables.end(), use);
        }
        program->foldable = program->foldable && IsFoldable(step);
    }
    if (waiting != 1) return nullptr;
    program->steps = Joined(std::move(program->steps));
    return program;
}

}  // namespace EXPR
