/*
 * Finds the first or the last place of a part in a text. The first character picks the candidates,
 * then StandsAt compares the part and charges the budget for what was equal. Once the budget is
 * spent, no further candidate is tried and the result is npos.
 */
#include "expression/text_search.h"

#include <algorithm>

namespace EXPR {

namespace {

bool StandsAt(size_t at, std::wstring_view text, std::wstring_view part, CBudget& budget) {
    // The text is given without an end, so the part must have room from `at` on.
    const auto [end, there] = std::mismatch(part.begin(), part.end(), text.begin() + at);
    budget.Spend(end - part.begin());
    return end == part.end();
}

}  // namespace

size_t Find(std::wstring_view text, std::wstring_view part, CBudget& budget) {
    if (part.empty()) return 0;
    if (part.size() > text.size()) return text.npos;
    const std::wstring_view starts = text.substr(0, text.size() - part.size() + 1);
    for (size_t at = 0; !budget.IsSpent(); ++at) {
        at = starts.find(part.front(), at);
        if (at == text.npos || StandsAt(at, text, part, budget)) return at;
    }
    return text.npos;
}

size_t FindLast(std::wstring_view text, std::wstring_view part, CBudget& budget) {
    if (part.empty()) return text.size();
    if (part.size() > text.size()) return text.npos;
    for (size_t at = text.size() - part.size(); !budget.IsSpent(); --at) {
        at = text.rfind(part.front(), at);
        if (at == text.npos || StandsAt(at, text, part, budget)) return at;
        // One less than 0 would wrap around.
        if (at == 0) break;
    }
    return text.npos;
}

}  // namespace EXPR
