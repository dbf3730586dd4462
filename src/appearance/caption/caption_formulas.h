// Formulas in captions: "<%=1+2%>" shows 3. Their values are part of the text and may bring markup of their own.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace EXPR {
class IVariables;
}

// The text with the value of each formula in its place, ready for a caption. What is no formula stays as its source;
// without variables the formulas vanish.
std::wstring EvaluateCaption(std::wstring_view text, EXPR::IVariables* variables);

std::vector<std::wstring_view> FindFormulas(std::wstring_view caption);
