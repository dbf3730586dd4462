// A formula that isn't understood counts as 0 in silence. Whoever develops a host hears of them all by turning on
// Debug.
#pragma once

#include <set>
#include <string>

struct ITrovel;
class CWindowList;

class CWrongFormulas {
public:
    // Tells each that is new as an error: where the host has set it, and what is wrong with it.
    void Tell(ITrovel& control, CWindowList& list);
    void Forget() { m_told.clear(); }

private:
    std::set<std::wstring> m_told;
};
