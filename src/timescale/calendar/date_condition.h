// A formula that is true for some dates, which it knows as `value`.
#pragma once

#include <string>

#include "expression/general_expression.h"

class CDateCondition {
public:
    explicit CDateCondition(std::wstring formula = {}) : m_formula(std::move(formula), EXPR::FormatLanguage) {}

    const std::wstring& GetText() const { return m_formula.GetExpression(); }
    bool IsValid() const { return m_formula.HasExpression() && m_formula.IsValid(); }
    bool IsTrue(DATE date) const;  // false too when it can't be told

private:
    EXPR::CGeneralExpression m_formula;
};
