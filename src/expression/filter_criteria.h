// Joins what the filters of the columns say about an item, as the host's criteria ask: "%0 or not %2".
#pragma once

#include "expression/general_expression.h"

// `columns` holds for each filtered column whether the item passes. Columns that the criteria don't name must all pass;
// criteria that are wrong hide nothing themselves.
bool PassesFilters(const EXPR::CGeneralExpression& criteria, EXPR::CVariantVariables& columns);
