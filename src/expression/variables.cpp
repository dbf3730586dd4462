#include "expression/variables.h"

namespace EXPR {

// A formula reads few variables, so that a search from the first is the fastest.
CVariantVariables::Variable* CVariantVariables::Find(long id) {
    for (Variable& variable : m_variables) {
        if (variable.id == id) return &variable;
    }
    return nullptr;
}

void CVariantVariables::Set(long id, CComVariantExpression value) {
    if (Variable* variable = Find(id)) {
        variable->value = std::move(value);
    } else {
        m_variables.push_back({id, std::move(value)});
    }
}

bool CVariantVariables::Read(long id, CComVariantExpression& value) {
    Variable* variable = Find(id);
    if (!variable) return false;
    variable->wasRead = true;
    value.Lend(variable->value.Get());
    return true;
}

}  // namespace EXPR
