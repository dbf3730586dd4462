// A formula that isn't understood counts as 0 in silence. Whoever develops a host hears of them all by turning on
// Debug.
#pragma once

#include <map>
#include <set>
#include <string>
#include <utility>

struct ITrovel;
class CListWithChart;

namespace EXPR {
struct Language;
}

class CWrongFormulas {
public:
    // Tells each that is new as an error: where the host has set it, and what is wrong with it.
    void Tell(ITrovel& control, CListWithChart& view);
    void Forget() { m_told.clear(); }

private:
    std::set<std::wstring> m_told;
    // What is wrong with each formula that was ever read: many cells and bars have the same.
    std::map<std::pair<const EXPR::Language*, std::wstring>, std::wstring> m_faults;
};
