// What the variables of a formula stand for: %0, %C1 and the words of a format, each by its number.
#pragma once

#include <vector>

#include "expression/budget.h"
#include "expression/value.h"

namespace EXPR {

class IVariables {
public:
    // Fills `value`, or says false when there is no such variable: its operator then passes the other side on.
    virtual bool Read(long id, CComVariantExpression& value) = 0;

    // For variables that are formulas themselves: what all evaluations together may use up. None: each has its own.
    virtual CBudget* SharedBudget() { return nullptr; }

protected:
    ~IVariables() = default;
};

// Variables that are filled before the evaluation, and that remember which of them it read.
class CVariantVariables final : public IVariables {
public:
    struct Variable {
        long id;
        CComVariantExpression value;
        bool wasRead = false;
    };

    void Set(long id, CComVariantExpression value);
    const std::vector<Variable>& All() const { return m_variables; }

    bool Read(long id, CComVariantExpression& value) override;

private:
    Variable* Find(long id);

    std::vector<Variable> m_variables;
};

}  // namespace EXPR
