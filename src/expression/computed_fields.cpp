#include "expression/computed_fields.h"

// The formula is copied for the evaluation (copies share what is compiled): a cell that it reads may be computed too,
// or its event may clear the fields.
EXPR::CComVariantExpression CComputedFields::EvaluateValue(std::wstring_view formula, EXPR::IVariables& cells) {
    if (formula.empty()) return 0;
    auto field = m_fields.find(formula);
    if (field == m_fields.end()) field = m_fields.emplace(formula, std::wstring(formula)).first;
    field->second.IsValid();
    return EXPR::CGeneralExpression(field->second).GetValue(&cells);
}

std::optional<std::wstring> CComputedFields::EvaluateText(std::wstring_view formula, EXPR::IVariables& cells) {
    const EXPR::CComVariantExpression value = EvaluateValue(formula, cells);
    CVariant text;
    if (FAILED(VariantChangeType(text.Out(), const_cast<VARIANT*>(&value.Get()), 0, VT_BSTR))) return {};
    return std::wstring(ViewOf(text.Get().bstrVal));
}

void CComputedFields::Remove(std::wstring_view formula) {
    if (const auto field = m_fields.find(formula); field != m_fields.end()) m_fields.erase(field);
}
