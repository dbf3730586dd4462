/*
 * Finds the formula by its text, compiles it on first sight and evaluates it against the cells of
 * one item.
 */
#include "expression/computed_fields.h"

#include "platform/com/variant_text.h"

EXPR::CComVariantExpression CComputedFields::EvaluateValue(std::wstring_view formula, EXPR::IVariables& cells) {
    if (formula.empty()) return 0;
    auto found = m_fields.find(formula);
    if (found == m_fields.end()) {
        auto compiled = std::make_shared<const EXPR::CGeneralExpression>(std::wstring(formula));
        found = m_fields.emplace(formula, std::move(compiled)).first;
    }
    // The copied pointer keeps this formula alive until GetValue returns, even if m_fields is
    // emptied meanwhile.
    const auto field = found->second;
    return field->GetValue(&cells);
}

std::optional<std::wstring> CComputedFields::EvaluateText(std::wstring_view formula, EXPR::IVariables& cells) {
    const EXPR::CComVariantExpression value = EvaluateValue(formula, cells);
    // Numbers have their own way to text; the rest goes through the conversion of OLE.
    if (value.Type() == VT_R8 || value.Type() == VT_I4) return VariantToText(value.Get());
    CVariant text;
    if (FAILED(VariantChangeType(text.Out(), const_cast<VARIANT*>(&value.Get()), 0, VT_BSTR))) return {};
    return std::wstring(ViewOf(text.Get().bstrVal));
}
