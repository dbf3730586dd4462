// The formulas of computed columns and cells, each compiled once however many cells show it.
#pragma once

#include <map>
#include <memory>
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

    // Compiles each formula anew: a "now" in it is the moment of compiling.
    void ClearAll() { m_fields.clear(); }

private:
    // Shared with the evaluation: a cell that it reads may be computed too, or its event may clear the fields.
    std::map<std::wstring, std::shared_ptr<const EXPR::CGeneralExpression>, std::less<>> m_fields;
};
