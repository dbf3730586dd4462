/*
 * Keeps answers about check states, so that asking again needs no walk over the items: counts by
 * state for the children of a parent, the cells of a column whose state is not 0, and states
 * derived from values. The first two are filled by the first question and then follow the changes
 * they are told of. The object observes the items and the columns, and drops what it kept when one
 * of them goes.
 */
#include "model/checked_cells.h"

#include <climits>

#include "model/columns.h"
#include "model/items.h"

CCheckedCells::CCheckedCells(CWindowListItems& items) : m_items(items) {
    m_items.Observers().Add(*this);
    m_items.GetColumns().Observers().Add(*this);
}
CCheckedCells::~CCheckedCells() {
    m_items.Observers().Remove(*this);
    m_items.GetColumns().Observers().Remove(*this);
}

// A parent without children gives true for any state, as 0 equals 0. A child without a cell in
// this column is not counted, so the sum falls short and the answer is false.
bool CCheckedCells::AllChildrenHave(const CWindowListItem& parent, long column, long state) {
    const auto [found, isNew] = m_children.try_emplace({&parent, column});
    CountByState& counts = found->second;
    for (const CWindowListItem* child : parent.AllChildren()) {
        if (!isNew) break;
        if (const CWindowListCell* cell = child->GetCell(column)) counts[cell->GetState()]++;
    }
    return counts[state] == parent.AllChildren().Count();
}

const CCheckedCells::Cells& CCheckedCells::InColumn(long column) {
    const auto [found, isNew] = m_columns.try_emplace(column);
    for (const CWindowListItem* item : m_items.Storage()) {
        if (!isNew) break;
        CWindowListCell* cell = item->GetCell(column);
        if (cell && cell->GetState()) found->second.insert(cell);
    }
    return found->second;
}

std::optional<long> CCheckedCells::StateOfValues(const CWindowListCell& parent) const {
    const auto found = m_ofValues.find(&parent);
    return found == m_ofValues.end() ? std::nullopt : std::optional(found->second);
}

bool CCheckedCells::ForgetValues() {
    if (m_ofValues.empty()) return false;
    m_ofValues.clear();
    return true;
}

void CCheckedCells::StateChanged(CWindowListCell& cell, long before) {
    if (m_children.empty() && m_columns.empty()) return;
    const CWindowListItem& item = cell.GetItem();
    const long column = cell.GetColumnIndex();
    if (!m_items.Storage().Contains(item)) return;
    if (const auto counts = m_children.find({item.GetParent(), column}); counts != m_children.end()) {
        // With counts of three 0 and one 1, checking a child by going from 0 to 1 leaves two and
        // two.
        counts->second[before]--;
        counts->second[cell.GetState()]++;
    }
    if (const auto checked = m_columns.find(column); checked != m_columns.end()) {
        checked->second.erase(&cell);
        if (cell.GetState()) checked->second.insert(&cell);
    }
}

void CCheckedCells::Count(const CWindowListItem& parent, const CWindowListItem& child, long change) {
    ForgetValues();
    if (m_children.empty()) return;
    // The map is ordered by parent first, so the entries of one parent lie side by side from
    // column 0 on.
    for (auto at = m_children.lower_bound({&parent, 0}); at != m_children.end() && at->first.first == &parent; ++at) {
        if (const CWindowListCell* cell = child.GetCell(at->first.second)) at->second[cell->GetState()] += change;
    }
}

void CCheckedCells::ForgetItem(CWindowListItem& item) {
    m_children.erase(m_children.lower_bound({&item, 0}), m_children.upper_bound({&item, LONG_MAX}));
    for (auto& [column, checked] : m_columns) checked.erase(item.GetCell(column));
}

// Removing a column comes here too: the keys hold column indexes, which no longer fit.
void CCheckedCells::ForgetAllItems() {
    m_children.clear();
    m_columns.clear();
    m_ofValues.clear();
}
