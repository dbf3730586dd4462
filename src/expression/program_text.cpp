// Compiled filter criteria in words, for people to read.
#include <climits>

#include "expression/program.h"

namespace EXPR {

namespace {

struct Part {
    std::wstring text;
    // No parent exceeds the default, so a lone variable or constant never gets brackets.
    int priority = INT_MAX;  // of the operator that made it

    // Equal priorities need no brackets here; a part of priority 1 within an operator of priority
    // 2 gets them.
    std::wstring Within(int parent) const { return parent > priority ? L"(" + text + L")" : text; }
};

// Runs a program as an evaluation would, but with texts in place of values: an operator takes its
// operands from the end of m_parts and leaves its result there.
class CRenderer {
public:
    explicit CRenderer(IVariableTexts& texts) : m_texts(texts) {}

    void Add(const Step& step);
    std::wstring Text() const { return m_parts.back() ? m_parts.back()->text : std::wstring(); }

private:
    // Criteria join columns; a constant among them is shown marked as one.
    void AddConstant(const Step& step) { m_parts.push_back(Part{step.value.AsBool() ? L"C: True" : L"C: False"}); }
    void AddVariable(long id);
    void ApplyUnary(const Operator& op);
    void ApplyBinary(const Operator& op);

    IVariableTexts& m_texts;
    std::vector<std::optional<Part>> m_parts;  // none for a variable that isn't there
};

void CRenderer::Add(const Step& step) {
    switch (step.kind) {
        case Step::Constant:
            return AddConstant(step);
        case Step::Variable:
            return AddVariable(step.id);
        case Step::Unary:
            return ApplyUnary(*step.op);
        case Step::Binary:
            return ApplyBinary(*step.op);
        case Step::BinaryWithConstant:
            // Takes apart again what MakeProgram joined: the constant becomes the right part.
            AddConstant(step);
            return ApplyBinary(*step.op);
        // The part of its operand stays and stands for the whole block.
        case Step::Case:
            return;
    }
}

void CRenderer::AddVariable(long id) {
    // A missing variable takes a place as well, or the next operator would use a part that belongs
    // to another.
    std::optional<Part>& part = m_parts.emplace_back();
    if (std::optional<std::wstring> text = m_texts.VariableText(id)) part = Part{std::move(*text)};
}

void CRenderer::ApplyUnary(const Operator& op) {
    std::optional<Part>& operand = m_parts.back();
    if (!operand) return;
    operand = Part{m_texts.OperatorText(op.name) + L" " + operand->Within(op.priority), op.priority};
}

void CRenderer::ApplyBinary(const Operator& op) {
    // Moved out first, since pop_back destroys it.
    const std::optional<Part> right = std::move(m_parts.back());
    m_parts.pop_back();
    std::optional<Part>& left = m_parts.back();
    if (left && right) {
        const std::wstring name = L" " + m_texts.OperatorText(op.name) + L" ";
        left = Part{left->Within(op.priority) + name + right->Within(op.priority), op.priority};
    } else if (right) {
        // A side that is alone stands without the operator and keeps its own priority. When only
        // the left one is there, it is already in place.
        left = right;
    }
}

}  // namespace

std::wstring ToText(const Program& program, IVariableTexts& texts) {
    // With too few operands, the renderer would read from an empty m_parts.
    if (!program.complete) return {};
    CRenderer renderer(texts);
    for (const Step& step : program.steps) renderer.Add(step);
    return renderer.Text();
}

}  // namespace EXPR
