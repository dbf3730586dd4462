/*
 * Reads a size such as "100%-4" once and works it out for any size of the parent. Compile puts the
 * tokens in an order in which each operator follows its numbers, and Evaluate runs through them
 * with a stack. Percentages and scaled numbers are resolved only there. Compile lets a text like
 * "3 4" pass; Evaluate gives nothing for it, as exactly one number must be left at the end.
 */
#include "appearance/skin/size_expression.h"

#include <windows.h>

#include "platform/characters.h"
#include "platform/dpi.h"

namespace APPEARANCE {
namespace {

bool IsOperator(wchar_t character) {
    return character == L'+' || character == L'-' || character == L'*' || character == L'/';
}
int PriorityOf(long sign) { return sign == L'*' || sign == L'/'; }

// Results wrap around as 32-bit numbers do.
std::optional<long> Apply(long sign, long long first, long long second) {
    // The numbers come in 64 bits, so that neither a product nor the smallest number divided by -1
    // overflows before the result is cut to 32 bits.
    switch (sign) {
        case L'+':
            return static_cast<long>(first + second);
        case L'-':
            return static_cast<long>(first - second);
        case L'*':
            return static_cast<long>(first * second);
        default:
            return second ? std::optional(static_cast<long>(first / second)) : std::nullopt;
    }
}

}  // namespace

CExpression::CExpression(std::wstring text) : m_text(std::move(text)) {
    if (!Compile()) m_tokens.clear();
}

bool CExpression::Compile() {
    std::vector<Token> waiting;  // operators whose second number is still to come
    size_t at = m_text.find_first_not_of(L' ');
    if (at == m_text.npos) return false;
    bool isNegative = false;
    // Signs in front belong to the first number, and two minus signs cancel out: "--5" is 5.
    // Further on a sign is an operator, so "4*-2" gives nothing.
    for (; m_text[at] == L'+' || m_text[at] == L'-'; ++at) isNegative ^= m_text[at] == L'-';

    while (at < m_text.size()) {
        const wchar_t character = m_text[at];
        if (character == L' ') {
            ++at;
        } else if (IsOperator(character)) {
            // Equal priorities are worked out from the left, so "10-4-3" is 3 and not 9. In
            // "2+3*4" the plus keeps waiting until the product is done.
            while (!waiting.empty() && PriorityOf(waiting.back().value) >= PriorityOf(character)) {
                m_tokens.push_back(waiting.back());
                waiting.pop_back();
            }
            waiting.push_back({Kind::Operator, character});
            ++at;
        } else if (IsDigit(character)) {
            unsigned value = 0;
            // The null behind the last character ends this loop. Unsigned numbers wrap around when
            // they overflow: 4294967297 becomes 1.
            for (; IsDigit(m_text[at]); ++at) value = value * 10 + (m_text[at] - L'0');
            if (isNegative) value = 0 - value;
            isNegative = false;
            const wchar_t suffix = m_text[at];
            const Kind kind = suffix == L'%'                     ? Kind::Percentage
                              : suffix == L'd' || suffix == L'D' ? Kind::Scaled
                                                                 : Kind::Number;
            m_tokens.push_back({kind, static_cast<long>(value)});
            at += kind != Kind::Number;
        } else {
            return false;
        }
    }
    m_tokens.insert(m_tokens.end(), waiting.rbegin(), waiting.rend());
    return true;
}

std::optional<long> CExpression::Evaluate(long whole) const {
    std::vector<long> numbers;
    for (const Token& token : m_tokens) {
        switch (token.kind) {
            case Kind::Number:
                numbers.push_back(token.value);
                break;
            case Kind::Percentage:
                // MulDiv rounds to the nearest number: 25% of 55 is 14.
                numbers.push_back(MulDiv(whole, token.value, 100));
                break;
            case Kind::Scaled:
                numbers.push_back(DPIScaleX(token.value));
                break;
            case Kind::Operator: {
                if (numbers.size() < 2) return {};
                // The second number lies on top, which matters for - and /.
                const long second = numbers.back();
                numbers.pop_back();
                const auto result = Apply(token.value, numbers.back(), second);
                if (!result) return {};
                numbers.back() = *result;
            }
        }
    }
    return numbers.size() == 1 ? std::optional(numbers.front()) : std::nullopt;
}

}  // namespace APPEARANCE
