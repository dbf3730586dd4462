#include "bars/undo/settled_plan.h"

#include <algorithm>

CFlagScope CSettledPlan::Hold() {
    m_added.clear();
    m_tries.clear();
    return CFlagScope(m_isHeld);
}

bool CSettledPlan::Refuses(std::initializer_list<HITEM> items, const std::wstring& what) {
    constexpr unsigned Patience = 10000;  // a row may have many bars
    const auto isAdded = [this](HITEM item) { return m_added.contains(item); };
    if (!m_isHeld || std::ranges::any_of(items, isAdded)) return false;
    if (++m_tries[{*items.begin(), what}] > Patience) Release();
    return m_isHeld;
}

void CSettledPlan::ItemAdded(CWindowListItem& item) {
    if (m_isHeld) m_added.insert(item.GetHandle());
}
