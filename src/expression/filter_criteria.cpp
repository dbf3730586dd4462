/*
 * Evaluates the criteria before looking at wasRead, then rejects the item if they give false or an
 * unread column is false.
 */
#include "expression/filter_criteria.h"

#include <algorithm>

bool PassesFilters(const EXPR::CGeneralExpression& criteria, EXPR::CVariantVariables& columns) {
    const EXPR::CResult result = criteria.Evaluate(&columns);
    if (result.state == EXPR::CResult::HasValue && !result.value.AsBool()) return false;
    return std::all_of(columns.All().begin(), columns.All().end(),
                       [](const auto& column) { return column.wasRead || column.value.AsBool(); });
}
