/*
 * Evaluates a condition with the cells of one row as its variables, and tells from the settings
 * alone whether a format can have an effect.
 */
#include "model/formats/conditional_expression.h"

#include "model/row_variables.h"

bool CConditionalExpression::EvaluateFor(const CWindowListItem& item) const {
    CRowVariables cells(item);
    return expression.GetValue(&cells).AsBool();
}

bool CConditionalExpression::IsTextFormatEmpty() const {
    return !enabled || !expression.HasExpression() || text == TextFontInfo();
}

bool CConditionalExpression::IsBarFormatEmpty() const {
    // Either colour is enough.
    return !enabled || !expression.HasExpression() || applyToBars.empty() || (!barColour && !barOverviewColour);
}
