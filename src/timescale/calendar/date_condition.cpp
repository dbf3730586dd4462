/*
 * Evaluates a formula for one date by offering it that date as its only variable, and takes
 * anything that doesn't end in a value as false.
 */
#include "timescale/calendar/date_condition.h"

namespace {

class CDateVariable final : public EXPR::IVariables {
public:
    CDateVariable(DATE date, EXPR::CBudget& budget) : m_date(date), m_budget(budget) {}
    bool Read(long id, EXPR::CComVariantExpression& value) override {
        if (id != -1) return false;
        value = EXPR::CComVariantExpression::Date(m_date);
        return true;
    }
    // The caller's own budget, held by reference, so it has to outlive the evaluation.
    EXPR::CBudget* SharedBudget() override { return &m_budget; }

private:
    DATE m_date;
    EXPR::CBudget& m_budget;
};

}  // namespace

bool CDateCondition::IsTrue(DATE date) const {
    EXPR::CBudget budget;
    return IsTrue(date, budget);
}

bool CDateCondition::IsTrue(DATE date, EXPR::CBudget& budget) const {
    CDateVariable variable(date, budget);
    const EXPR::CResult result = m_formula.Evaluate(&variable);
    return result.state == EXPR::CResult::HasValue && result.value.AsBool();
}
