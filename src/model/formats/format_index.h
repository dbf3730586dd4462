// The conditional formats of a list by what they are for: its rows, the cells of a column, or bars of one name.
#pragma once

#include <map>
#include <string_view>

#include "model/formats/conditional_expression.h"

class CFormatIndex {
public:
    CFormatIndex() = default;
    explicit CFormatIndex(const ConditionalExpressions& formats);  // later ones win

    // Null when there are none.
    const ConditionalExpressions* GetTargetFormats(long applyTo) const;
    const ConditionalExpressions* GetBarFormats(std::wstring_view bar) const;
    bool HasBarFormats() const { return !m_byBar.empty(); }

private:
    std::map<long, ConditionalExpressions> m_byTarget;
    std::map<std::wstring, ConditionalExpressions, std::less<>> m_byBar;
};
