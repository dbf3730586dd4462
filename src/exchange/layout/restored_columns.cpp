/*
 * Matches the columns of a stored state with those of a list and gives them the stored settings.
 * The constructor fills m_targets by index, and MatchKeys then goes by keys where both sides have
 * them; Find and the restoring methods work through that map. Restore comes first, RestoreHidden
 * once the list is grouped and RestoreWidths near the end. The map shares the columns, so one that
 * leaves the list meanwhile can still be asked whether it belongs to it.
 */
#include "exchange/layout/restored_columns.h"

#include <algorithm>

#include "cells/format_levels/format_level.h"
#include "model/column_tree.h"
#include "model/columns.h"
#include "model/filter_wording.h"

CRestoredColumns::CRestoredColumns(CWindowListColumns& columns, const ViewState& state)
    : m_columns(columns), m_isOld(!state.collapsedGroups) {
    for (const auto& [index, column] : state.columns) m_targets[index] = {columns.Share(index), column};
    // Columns that are counted but not described get an empty state, so that Find knows them: with
    // columnCount 4 and entries for 0 and 2, this adds 1 and 3 if the list has them. Entries from
    // above stay.
    for (long i = 0; i < std::min(state.columnCount.value_or(0), columns.GetCount()); i++) {
        m_targets.try_emplace(i, Target{columns.Share(i), {}});
    }
    MatchKeys();
}

// Columns may have come and gone since. Where only one side has keys, the indexes have to do.
void CRestoredColumns::MatchKeys() {
    const auto hasKey = [](const auto& target) { return !target.second.state.key.empty(); };
    if (std::ranges::none_of(m_targets, hasKey)) return;
    std::map<std::wstring, long> keys;  // the first column has it
    for (long i = 0; i < m_columns.GetCount(); i++) {
        const std::wstring& key = m_columns.GetColumn(i)->key;
        if (!key.empty()) keys.try_emplace(key, i);
    }
    if (keys.empty()) return;
    for (auto& [index, target] : m_targets) {
        const auto found = keys.find(target.state.key);
        // A stored column 1 with key "b" now means the column with that key, say 3. One without a
        // key is dropped, as keys holds no empty ones.
        target.column = found == keys.end() ? nullptr : m_columns.Share(found->second);
    }
    std::erase_if(m_targets, [](const auto& target) { return !target.second.column; });
}

long CRestoredColumns::Find(long stored) const {
    // Where the state says nothing of columns, a stored index means the same index now.
    if (m_targets.empty()) return m_columns.IsValidIndex(stored) ? stored : -1;
    const auto found = m_targets.find(stored);
    return found == m_targets.end() || !found->second.column ? -1 : found->second.column->GetIndex();
}

void CRestoredColumns::Restore(std::wstring_view dateSeparator) {
    if (m_targets.empty()) return;
    SettleFamilies(m_columns);
    for (const auto& [index, target] : m_targets) {
        if (!target.column) continue;
        // Set before the filter text, which may hold two dates with this word between them.
        target.column->filter.SetDateSeparator(dateSeparator);
        RestoreOne(*target.column, target.state);
    }
    RestoreOrder();
}

void CRestoredColumns::RestoreOne(CWindowListColumnInfo& column, const ColumnState& state) {
    // Only shows columns; a stored 0 waits for RestoreHidden, after the grouping.
    if (state.isVisible.value_or(0)) column.visible = !column.comesBack;  // its groups still hide it
    if (state.isSelected) column.selected = *state.isSelected;
    column.formatLevel = Renumber(state.formatLevel);
    column.defaults.Set(ovCellFormatLevel, CVariant(Renumber(state.cellFormatLevel)));
    if (state.filterType) column.filter.SetType(*state.filterType);
    RestoreFilter(column.filter, state);
}

// The text as it was typed, unless it means other dates here.
void CRestoredColumns::RestoreFilter(CColumnFilter& filter, const ColumnState& state) {
    filter.SetText(state.filter);
    // "01/02" may have meant 2 January and be read here as 1 February: then the stored dates win.
    // Where both agree, the typed text stays.
    if (state.filterDates.IsSet() && filter.GetDates() != state.filterDates) filter.SetDates(state.filterDates);
}

void CRestoredColumns::RewordFilters(CWindowListItems& items) const {
    for (const auto& [index, target] : m_targets) {
        if (target.column && target.column->GetColumns()) {
            RewordFilter(*target.column, items, target.state.filterValues);
        }
    }
}

void CRestoredColumns::RestoreHidden() {
    for (const auto& [index, target] : m_targets) {
        // An unset isVisible differs from 0, too, so a column of which nothing was stored isn't
        // hidden.
        if (!target.column || target.state.isVisible != 0) continue;
        target.column->visible = false;
        // Only an old state keeps comesBack, as its 0 may mean that a group hid the column.
        target.column->comesBack &= m_isOld;
    }
    const CColumnTree tree(m_columns);
    for (const auto& [index, target] : m_targets) {
        const auto& column = target.column;
        if (column && tree.GivesWay(column->GetIndex())) column->visible = column->comesBack = false;
    }
    // Has to be the last pass: these columns are seen although they are grouped by or give way,
    // which the pass before would undo.
    for (const auto& [index, target] : m_targets) {
        if (target.column && target.state.isVisible == SeenBesides) target.column->visible = true;
    }
}

void CRestoredColumns::RestoreWidths() {
    for (const auto& [index, target] : m_targets) {
        const auto& [column, state] = target;
        if (column && column->GetColumns() && state.width) m_columns.SetWidth(*column, *state.width);
    }
}

std::wstring CRestoredColumns::Renumber(const std::wstring& formatLevel) const {
    return ReplaceFields(formatLevel, [this](long field) {
        // Field 1 whose column is now at 3 becomes 3; a field whose column is gone keeps its
        // number.
        const long now = Find(field);
        return now < 0 ? field : now;
    });
}

// The columns of the state go where it says, the others fill the gaps in the order that they have.
void CRestoredColumns::RestoreOrder() {
    // Holds a column index for each position, -1 for a gap. If 0, 1, 2, 3 stand in order, column 2
    // is stored at 0 and column 0 at 3, this becomes 2, -1, -1, 0 and in the end 2, 1, 3, 0.
    std::vector<long> order(m_columns.GetCount(), -1);
    std::vector<bool> isPlaced(order.size());
    for (auto target = m_targets.rbegin(); target != m_targets.rend();
         ++target) {  // of two for a place the last gets it
        const auto& [column, state] = target->second;
        if (!column || column->GetIndex() < 0 || !state.position || !m_columns.IsValidIndex(*state.position)) continue;
        if (order[*state.position] >= 0 || isPlaced[column->GetIndex()]) continue;
        order[*state.position] = column->GetIndex();
        isPlaced[column->GetIndex()] = true;
    }
    std::vector<long> others = m_columns.GetOrder();
    std::erase_if(others, [&](long column) { return isPlaced[column]; });
    auto next = others.begin();
    // There are as many gaps as other columns, since each placed column takes just one position,
    // so next doesn't run out.
    for (long& column : order) {
        if (column < 0) column = *next++;
    }
    m_columns.SetOrder(std::move(order));
}
