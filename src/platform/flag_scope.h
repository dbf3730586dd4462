// Something is under way until the scope ends; the flag is then as it was before.
#pragma once

#include <utility>

class CFlagScope {
public:
    explicit CFlagScope(bool& flag) : m_flag(flag), m_before(std::exchange(flag, true)) {}
    ~CFlagScope() { m_flag = m_before; }
    CFlagScope(const CFlagScope&) = delete;
    CFlagScope& operator=(const CFlagScope&) = delete;

private:
    bool& m_flag;
    const bool m_before;
};
