// Wildcard masks: whether a text looks like "*.doc" or "A##" or one of several such patterns.
//
// ? is any character, # a digit, [abc] one of these, * any number of any characters; \ takes their meaning away.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "expression/budget.h"

class CMaskWord {
public:
    enum Capitals { IgnoreCapitals, MatchCapitals };

    CMaskWord() = default;
    explicit CMaskWord(std::wstring_view mask, wchar_t separator = L' ', Capitals capitals = IgnoreCapitals);

    // An empty mask matches nothing, and so does one that takes longer than the budget allows.
    bool Match(std::wstring_view text) const { return FindPattern(text) != nullptr; }
    bool Match(std::wstring_view text, EXPR::CBudget& budget) const { return FindPattern(text, budget) != nullptr; }
    // The first pattern that matches, as the mask has it, or null.
    const std::wstring* FindPattern(std::wstring_view text) const;

private:
    struct Element {
        enum Kind { Literal, Digit, Any, Set, Rest };

        Kind kind = Literal;
        bool floats = false;  // after a *, it may begin further on
        std::wstring text = {};
    };

    struct Pattern {
        std::wstring source;
        std::vector<Element> elements;
    };

    void AddPattern(std::wstring_view source);
    const std::wstring* FindPattern(std::wstring_view text, EXPR::CBudget& budget) const;
    bool Matches(const Pattern& pattern, std::wstring_view text, EXPR::CBudget& budget) const;
    size_t LengthAt(const Element& element, std::wstring_view text, size_t position, EXPR::CBudget& budget) const;
    wchar_t Comparable(wchar_t character) const;

    std::vector<Pattern> m_patterns;
    Capitals m_capitals = IgnoreCapitals;
};
