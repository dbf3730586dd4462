/*
 * Holds the sort keys in their order and, apart from them, the column marked in the header.
 * Changing the keys sorts nothing: it sets hasChanged and asks for a refresh. GetOrder joins both
 * parts, and At, GetPosition and GetSortOrder answer from its result. As an observer of the
 * columns, the class also corrects the stored indices when a column goes.
 */
#include "model/sort_keys.h"

#include <algorithm>

#include "model/columns.h"
#include "model/items.h"
#include "model/list_owner.h"

CSortKeys::CSortKeys(CWindowListItems& items) : m_items(items) { m_items.GetColumns().Observers().Add(*this); }
CSortKeys::~CSortKeys() { m_items.GetColumns().Observers().Remove(*this); }

void CSortKeys::SetSingleSort(bool isSingle) {
    // From then on Accepts refuses every column, which keeps the keys empty.
    if (isSingle) Clear();
    m_isSingle = isSingle;
}

// The pointer leads into the vector, so it holds only until keys are added, moved or removed.
const SortKey* CSortKeys::Find(long column) const {
    const auto found = std::ranges::find(m_keys, column, &SortKey::column);
    return found == m_keys.end() ? nullptr : &*found;
}

bool CSortKeys::Accepts(long column) const {
    const CWindowListColumnInfo* added = m_items.GetColumns().GetColumn(column);
    if (m_isSingle || !added || !added->allowSort) return false;
    // While grouping is enabled, a key must also be a column that can be grouped by.
    return !m_items.Groups().IsEnabled() || m_items.Groups().CanGroupBy(*added);
}

void CSortKeys::Add(long column, long position) {
    if (!Accepts(column)) return;
    // A column that is a key already keeps its direction and is only moved, to the end by default.
    if (!Find(column)) {
        const bool byDefault = m_items.GetColumns().GetColumn(column)->defaultSortOrder;
        // A new key takes over the direction of the header's mark, even if that is on another
        // column.
        m_keys.push_back({column, m_header ? m_header->ascending : byDefault});
        // The column is a key from now on and must not be held in both places.
        if (m_header && m_header->column == column) m_header.reset();
    }
    Move(column, position);
    Changed();
}

void CSortKeys::Move(long column, long position) {
    const auto from = std::ranges::find(m_keys, column, &SortKey::column);
    if (from == m_keys.end()) return;
    const long last = static_cast<long>(m_keys.size()) - 1;
    const auto to = m_keys.begin() + (position < 0 || position > last ? last : position);
    if (from == to) return;
    // Only the keys between the two places shift. With A, B, C, moving A to 2 gives B, C, A, and
    // moving C to 0 gives C, A, B.
    if (from < to) std::rotate(from, from + 1, to + 1);
    if (to < from) std::rotate(to, from, from + 1);
    Changed();
}

void CSortKeys::Remove(long column) {
    const bool wasKey = std::erase_if(m_keys, [column](const SortKey& key) { return key.column == column; });
    // Losing the header's mark alone doesn't count as a change of the keys.
    if (m_header && m_header->column == column) m_header.reset();
    if (wasKey) Changed();
}

void CSortKeys::Clear() {
    // Without keys the mark in the header stays as well.
    if (m_keys.empty()) return;
    m_items.Groups().Ungroup();
    m_keys.clear();
    m_header.reset();
    // Nothing is left to sort by, so the items keep the order they have.
    hasChanged = false;
    m_items.GetOwner().RefreshAll(Refresh::Order);
}

void CSortKeys::Mark(SortKey key) {
    const auto found = std::ranges::find(m_keys, key.column, &SortKey::column);
    if (found != m_keys.end()) {
        found->ascending = key.ascending;
    } else if (m_items.GetColumns().IsValidIndex(key.column)) {
        m_header = key;
    } else {
        // An invalid column such as -1 clears the mark but leaves the keys alone.
        m_header.reset();
    }
}

std::vector<SortKey> CSortKeys::GetOrder() const {
    std::vector<SortKey> order = m_keys;
    if (m_header && !Find(m_header->column)) order.push_back(*m_header);
    return order;
}

std::optional<SortKey> CSortKeys::At(long position) const {
    const std::vector<SortKey> order = GetOrder();
    // Must come before the clamp, whose upper bound would be -1 here. With two entries, position 5
    // gives the second and -1 the first.
    if (order.empty()) return {};
    return order[std::clamp(position, 0L, static_cast<long>(order.size()) - 1)];
}

long CSortKeys::GetPosition(long column) const {
    const std::vector<SortKey> order = GetOrder();
    const auto found = std::ranges::find(order, column, &SortKey::column);
    return found == order.end() ? -1 : static_cast<long>(found - order.begin());
}

SortOrderEnum CSortKeys::GetSortOrder(long column) const {
    const long position = GetPosition(column);
    if (position < 0) return SortNone;
    // The position comes from the same order, so At has a value here.
    return At(position)->ascending ? SortAscending : SortDescending;
}

void CSortKeys::ColumnRemoved(long index) {
    // The removed column goes first, while its index is still the old one. If column 3 goes, a key
    // on 5 moves to 4 and one on 2 stays.
    Remove(index);
    for (SortKey& key : m_keys) key.column -= key.column > index;
    if (m_header) m_header->column -= m_header->column > index;
}

void CSortKeys::Changed() {
    hasChanged = true;
    m_items.GetOwner().RefreshAll(Refresh::Order);
}
