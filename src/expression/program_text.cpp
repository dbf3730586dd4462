// A compiled formula in words, for people to read.
#include <climits>

#include "expression/program.h"

namespace EXPR {

namespace {

struct Part {
    std::wstring text;
    int priority = INT_MAX;  // of the operator that made it

    std::wstring Within(int parent) const { return parent > priority ? L"(" + text + L")" : text; }
};

std::wstring OperatorText(const Operator& op, IVariableTexts& texts) {
    const std::wstring text = texts.OperatorText(op.name);
    return text.empty() ? std::wstring(op.name) : text;
}

}  // namespace

std::wstring ToText(const Program& program, IVariableTexts& texts) {
    if (!program.complete) return {};
    std::vector<std::optional<Part>> parts;  // none for a variable that isn't there
    for (const Step& step : program.steps) {
        switch (step.kind) {
            case Step::Constant: parts.push_back(Part{step.value.AsBool() ? L"C: True" : L"C: False"}); break;
            case Step::Variable: {
                std::optional<std::wstring> text = texts.VariableText(step.id);
                parts.push_back(text ? std::optional(Part{std::move(*text)}) : std::nullopt);
                break;
            }
            case Step::Unary:
                if (std::optional<Part>& operand = parts.back()) {
                    const int priority = step.op->priority;
                    operand = {OperatorText(*step.op, texts) + L" " + operand->Within(priority), priority};
                }
                break;
            case Step::Binary: {
                const std::optional<Part> right = std::move(parts.back());
                parts.pop_back();
                std::optional<Part>& left = parts.back();
                if (left && right) {
                    const int priority = step.op->priority;
                    left = {left->Within(priority) + L" " + OperatorText(*step.op, texts) + L" " +
                                right->Within(priority),
                            priority};
                } else if (right) {
                    left = right;
                }
                break;
            }
            case Step::Case: break;
        }
    }
    return parts.back() ? parts.back()->text : std::wstring();
}

}  // namespace EXPR
