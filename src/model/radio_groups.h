// Cells of which only one is checked at a time, by the number that the host gave their group.
#pragma once

#include <map>
#include <unordered_map>

#include "model/vector_ordered.h"

class CWindowListCell;

// The cells of one group; they belong to their items.
using CWindowListRadioGroup = vectorOrdered<CWindowListCell>;

class CWindowListRadioGroups {
public:
    CWindowListRadioGroup* FindGroup(long number);  // null when no cell ever joined it
    void Join(CWindowListCell& cell, long number);  // leaves the group that the cell was in
    void Leave(CWindowListCell& cell);

private:
    std::map<long, CWindowListRadioGroup> m_groups;
    std::unordered_map<CWindowListCell*, long> m_memberships;
};
