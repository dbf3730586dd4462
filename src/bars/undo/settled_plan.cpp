/*
 * Counts the calls refused while the plan is held, and releases it once a program has insisted too
 * long.
 */
#include "bars/undo/settled_plan.h"

#include <algorithm>

CFlagScope CSettledPlan::Hold() {
    m_added.clear();
    m_tried.clear();
    m_tries = 0;
    return CFlagScope(m_isHeld);
}

bool CSettledPlan::Refuses(std::initializer_list<HITEM> items, const std::wstring& what) {
    const auto isAdded = [this](HITEM item) { return m_added.contains(item); };
    if (!m_isHeld || std::ranges::any_of(items, isAdded)) return false;
    m_tried.emplace(*items.begin(), what);
    constexpr size_t Patience = 10000, ForEach = 1000;  // a row may have many bars, and hosts hear of many
    // One call repeated is refused 10000 + 1000 * 1 = 11000 times; the next one goes through.
    if (++m_tries > Patience + ForEach * m_tried.size()) Release();
    return m_isHeld;
}

void CSettledPlan::ItemAdded(CWindowListItem& item) {
    if (m_isHeld) m_added.insert(item.GetHandle());
}
