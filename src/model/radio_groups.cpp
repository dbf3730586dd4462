#include "model/radio_groups.h"

CWindowListRadioGroup* CWindowListRadioGroups::FindGroup(long number) {
    const auto found = m_groups.find(number);
    return found == m_groups.end() ? nullptr : &found->second;
}

void CWindowListRadioGroups::Join(CWindowListCell& cell, long number) {
    Leave(cell);
    m_groups[number].Add(&cell);
    m_memberships[&cell] = number;
}

void CWindowListRadioGroups::Leave(CWindowListCell& cell) {
    const auto membership = m_memberships.find(&cell);
    if (membership == m_memberships.end()) return;
    m_groups[membership->second].Remove(&cell);
    m_memberships.erase(membership);
}
