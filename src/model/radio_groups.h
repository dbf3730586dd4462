// Cells of which only one is checked at a time, by the number that the host gave their group.
#pragma once

#include <map>
#include <unordered_map>
#include <unordered_set>

#include "model/vector_ordered.h"

class CWindowListCell;

// The cells of one group; they belong to their items.
struct CWindowListRadioGroup {
    vectorOrdered<CWindowListCell> cells;
    std::unordered_set<CWindowListCell*> checked;  // those of them with any state but 0
};

class CWindowListRadioGroups {
public:
    CWindowListRadioGroup* FindGroup(long number);  // null when no cell ever joined it
    void Join(CWindowListCell& cell, long number);  // leaves the group that the cell was in
    void Leave(CWindowListCell& cell);
    void StateChanged(CWindowListCell& cell);

private:
    std::map<long, CWindowListRadioGroup> m_groups;
    std::unordered_map<CWindowListCell*, long> m_memberships;
};
