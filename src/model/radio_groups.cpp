/*
 * Keeps track of which cells are in which radio group and which of them are checked. Join, Leave
 * and StateChanged keep two maps in step, from number to group and from cell to number. They hold
 * plain pointers, so a cell has to leave before it is destroyed.
 */
#include "model/radio_groups.h"

#include "model/cell.h"

CWindowListRadioGroup* CWindowListRadioGroups::FindGroup(long number) {
    const auto found = m_groups.find(number);
    return found == m_groups.end() ? nullptr : &found->second;
}

void CWindowListRadioGroups::Join(CWindowListCell& cell, long number) {
    // Leaving first keeps a cell in one group at most; StateChanged comes last because it looks up
    // the new membership.
    Leave(cell);
    m_groups[number].cells.Add(&cell);
    m_memberships[&cell] = number;
    StateChanged(cell);
}

void CWindowListRadioGroups::Leave(CWindowListCell& cell) {
    const auto membership = m_memberships.find(&cell);
    if (membership == m_memberships.end()) return;
    CWindowListRadioGroup& group = m_groups[membership->second];
    group.cells.Remove(&cell);
    group.checked.erase(&cell);
    m_memberships.erase(membership);
}

void CWindowListRadioGroups::StateChanged(CWindowListCell& cell) {
    if (m_memberships.empty()) return;
    const auto membership = m_memberships.find(&cell);
    if (membership == m_memberships.end()) return;
    auto& checked = m_groups[membership->second].checked;
    checked.erase(&cell);
    if (cell.GetState()) checked.insert(&cell);
}
