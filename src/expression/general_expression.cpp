/*
 * Compiles a formula when something first depends on its meaning and then hands the program to the
 * evaluator or to the conversion into words. These paths all go through Compiled(), which fills
 * m_program.
 */
#include "expression/general_expression.h"

#include "expression/program.h"

namespace EXPR {

// An empty optional means not compiled yet; a null pointer inside it means that the text is no
// formula, so a wrong text isn't compiled again at each call.
const Program* CGeneralExpression::Compiled() const {
    if (!m_program) m_program = Compile(m_text, *m_language);
    return m_program->get();
}

bool CGeneralExpression::IsValid() const { return Compiled() != nullptr; }

const std::vector<long>& CGeneralExpression::GetUsedVariables() const {
    static const std::vector<long> none;
    const Program* program = Compiled();
    return program ? program->variables : none;
}

CResult::State CGeneralExpression::EvaluateInto(CComVariantExpression& value, IVariables* variables) const {
    const Program* program = Compiled();
    if (!program) return CResult::Failed;
    CBudget own;
    // A budget offered by the variables replaces the local one, so evaluations that share it draw
    // on the same amount.
    CBudget* shared = variables ? variables->SharedBudget() : nullptr;
    return EXPR::Evaluate(*program, variables, value, shared ? *shared : own);
}

CResult CGeneralExpression::Evaluate(IVariables* variables) const {
    CResult result;
    result.state = EvaluateInto(result.value, variables);
    return result;
}

CComVariantExpression CGeneralExpression::GetValue(IVariables* variables) const {
    CComVariantExpression value = 0;
    EvaluateInto(value, variables);
    return value;
}

std::wstring CGeneralExpression::ToText(IVariableTexts& texts) const {
    const Program* program = Compiled();
    return program ? EXPR::ToText(*program, texts) : std::wstring();
}

}  // namespace EXPR
