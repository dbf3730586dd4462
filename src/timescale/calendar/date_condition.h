// A formula that is true for some dates, which it knows as `value`.
#pragma once

#include <string>

#include "expression/general_expression.h"

class CDateCondition {
public:
    explicit CDateCondition(std::wstring formula = {}) : m_formula(std::move(formula), EXPR::FormatLanguage) {}

    const std::wstring& GetText() const { return m_formula.GetExpression(); }
    bool IsValid() const { return m_formula.HasExpression() && m_formula.IsValid(); }
    // False too when it can't be told. Whoever asks for many dates gives a budget for all of them.
    bool IsTrue(DATE date) const;
    bool IsTrue(DATE date, EXPR::CBudget& budget) const;

private:
    EXPR::CGeneralExpression m_formula;
};
