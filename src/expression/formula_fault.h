// Tells people why a text is no formula: what uses it only counts it as 0.
#pragma once

#include <string>
#include <string_view>

#include "expression/language.h"

namespace EXPR {

// Such as "`)` at 8 closes nothing"; empty for a formula.
std::wstring DescribeFault(std::wstring_view text, const Language& language);

}  // namespace EXPR
