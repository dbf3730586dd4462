// What is filtered, in words: "[Cost] < 100 and [Owner] = 'Ines'".
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "expression/general_expression.h"

class CFilterCaptions;
class CWindowListColumnInfo;

// The columns are joined as the criteria say; those that they don't name follow.
std::wstring DescribeFilter(const std::vector<std::shared_ptr<CWindowListColumnInfo>>& filtered,
                            const EXPR::CGeneralExpression& criteria, const CFilterCaptions& captions);
