// A condition on the cells of a row, and how rows, cells and bars look where it is true.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "expression/general_expression.h"
#include "platform/drawing/text_font_info.h"
#include "typelib/ovtrovel.h"

class CWindowListItem;

struct CConditionalExpression {
    EXPR::CGeneralExpression expression;
    bool enabled = true;
    long applyTo = ovFormatToItems;  // or the column whose cells it is for
    TextFontInfo text;
    std::wstring applyToBars;  // their names, separated by commas
    std::optional<OLE_COLOR> barColour, barOverviewColour;

    bool EvaluateFor(const CWindowListItem& item) const;

    // Nothing can come of it.
    bool IsTextFormatEmpty() const;
    bool IsBarFormatEmpty() const;
};

// A format that is in use never changes, another one takes its place: evaluating it may fire an event, and the host
// may change the format there.
using ConditionalExpressions = std::vector<std::shared_ptr<const CConditionalExpression>>;
