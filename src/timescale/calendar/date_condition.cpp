#include "timescale/calendar/date_condition.h"

namespace {

class CDateVariable final : public EXPR::IVariables {
public:
    explicit CDateVariable(DATE date) : m_date(date) {}
    bool Read(long id, EXPR::CComVariantExpression& value) override {
        if (id != -1) return false;
        value = EXPR::CComVariantExpression::Date(m_date);
        return true;
    }

private:
    DATE m_date;
};

}  // namespace

bool CDateCondition::IsTrue(DATE date) const {
    CDateVariable variable(date);
    const EXPR::CResult result = m_formula.Evaluate(&variable);
    return result.state == EXPR::CResult::HasValue && result.value.AsBool();
}
