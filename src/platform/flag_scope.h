// Something has another value until the scope ends; then it has the one from before.
#pragma once

#include <utility>

template <class Value>
class CValueScope {
public:
    CValueScope(Value& place, Value value) : m_place(place), m_before(std::exchange(place, std::move(value))) {}
    ~CValueScope() { m_place = std::move(m_before); }
    CValueScope(const CValueScope&) = delete;
    CValueScope& operator=(const CValueScope&) = delete;

private:
    Value& m_place;
    Value m_before;
};

// Something is under way.
struct CFlagScope : CValueScope<bool> {
    explicit CFlagScope(bool& flag) : CValueScope(flag, true) {}
};
