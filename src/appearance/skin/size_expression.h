// Where a part of a skin lies and how large it is, as its designer wrote it: "10", "25%", "100%-4" or "3d".
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace APPEARANCE {

// Whole numbers joined by + - * and /. A "%" takes its share of the parent, a "d" grows with the screen's resolution.
class CExpression {
public:
    CExpression() = default;
    CExpression(std::wstring text);
    CExpression(const wchar_t* text) : CExpression(std::wstring(text)) {}

    const std::wstring& Text() const { return m_text; }
    // `whole` is what 100% stands for. Nothing for a text that is no expression.
    std::optional<long> Evaluate(long whole) const;

private:
    enum class Kind { Number, Percentage, Scaled, Operator };
    struct Token {
        Kind kind;
        long value;  // of an operator: its sign
    };
    bool Compile();

    std::wstring m_text;
    std::vector<Token> m_tokens;  // each operator after its two numbers; empty for what can't be read
};

}  // namespace APPEARANCE
