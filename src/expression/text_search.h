// Searches that count what they compare: texts that repeat themselves can make them as slow as both lengths multiplied.
#pragma once

#include <string_view>

#include "expression/budget.h"

namespace EXPR {

// As std::wstring_view has them; nothing is found when the budget is used up.
size_t Find(std::wstring_view text, std::wstring_view part, CBudget& budget);
size_t FindLast(std::wstring_view text, std::wstring_view part, CBudget& budget);

// Hands out the pieces between the occurrences of a part that isn't empty.
template <class Take>
void CutAt(std::wstring_view text, std::wstring_view part, CBudget& budget, Take take) {
    for (size_t at; (at = Find(text, part, budget)) != text.npos; text.remove_prefix(at + part.size())) {
        take(text.substr(0, at));
    }
    take(text);
}

}  // namespace EXPR
