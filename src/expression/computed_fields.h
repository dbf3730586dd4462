// The formulas of computed columns and cells, each compiled once however many cells show it.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "expression/general_expression.h"

class CComputedFields {
public:
    // What a formula gives for the cells of an item; 0 when it is wrong.
    EXPR::CComVariantExpression EvaluateValue(std::wstring_view formula, EXPR::IVariables& cells);
    // The same as the cell shows it; none when it has no text, so that the cell stays as it was.
    std::optional<std::wstring> EvaluateText(std::wstring_view formula, EXPR::IVariables& cells);

    void Remove(std::wstring_view formula);
    void ClearAll() { m_fields.clear(); }

private:
    std::map<std::wstring, EXPR::CGeneralExpression, std::less<>> m_fields;
};
