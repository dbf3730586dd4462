// What an evaluation may use up in all, with every formula that it reads: a short formula can ask for more work and
// text than anybody waits for.
#pragma once

#include <cstddef>

namespace EXPR {

class CBudget {
public:
    // Counted in characters that are read, written or compared: the longest text can still pass through an operator.
    static constexpr size_t Usual = 1 << 25;

    explicit CBudget(size_t characters = Usual) : m_left(characters) {}

    // False once it is used up. The evaluation then fails; whoever is in the middle of something may stop anywhere.
    bool Spend(unsigned long long characters) {
        m_left = characters < m_left ? m_left - static_cast<size_t>(characters) : 0;
        return m_left > 0;
    }
    bool IsSpent() const { return m_left == 0; }

private:
    size_t m_left;
};

}  // namespace EXPR
