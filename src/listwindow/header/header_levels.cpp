#include "listwindow/header/header_levels.h"

#include <algorithm>
#include <string>

#include "cells/column_area.h"
#include "cells/format_levels/format_levels.h"
#include "model/columns.h"
#include "platform/com/variant_text.h"

static long LevelsOfFormat(const CWindowListColumnInfo& column, CFormatLevels& formats) {
    const auto format = formats.Parse(column.formatLevel);
    return format ? format->RowCount() : 1;
}

CHeaderLevels::CHeaderLevels(const CWindowListColumns& columns, CFormatLevels& formats, bool rightToLeft, long count)
    : m_families(columns), m_steps(columns.GetCount()) {
    if (!m_families.IsEmpty()) {
        PlaceFamilies(columns, formats);
        m_count = std::max(m_count, count);
        return;
    }
    // From the end of the reading direction, as each column stands on those behind it.
    auto before = [&](const CWindowListColumnInfo* column) {
        return rightToLeft ? columns.NextVisible(column) : columns.PrevVisible(column);
    };
    Step next;
    std::wstring nextKey;
    for (auto* column = before(nullptr); column; column = before(column)) {
        std::wstring key = VariantToText(column->levelKey);
        Step step = {0, ShownWidth(column->width)};
        if (!key.empty() && key == nextKey) step = {next.raise + 1, next.width + step.width};
        step.rows = LevelsOfFormat(*column, formats);
        m_steps[column->GetIndex()] = next = step;
        m_count = std::max(m_count, step.raise + step.rows);
        nextKey = std::move(key);
    }
    if (count > 0) m_count = count;
}

// Each family begins in the highest level that it needs, and ends in the lowest one. Only headers that have none above
// them may take several levels.
void CHeaderLevels::PlaceFamilies(const CWindowListColumns& columns, CFormatLevels& formats) {
    std::vector<long> shown;
    for (auto* column = columns.NextVisible(nullptr); column; column = columns.NextVisible(column)) {
        shown.push_back(column->GetIndex());
        m_count = std::max(m_count, m_families.LevelOf(column->GetIndex()) + 1);
    }
    const auto rootOf = [&](long column) {
        const std::vector<long> parents = m_families.ParentsOf(column);
        return parents.empty() ? column : parents.back();
    };
    const long levels = m_count;
    for (size_t start = 0, end; start < shown.size(); start = end) {
        const long root = rootOf(shown[start]);
        const long top = std::min(m_families.DepthOf(root), levels - 1);
        long lowest = levels;
        for (end = start; end < shown.size() && rootOf(shown[end]) == root; end++) {
            lowest = std::min(lowest, top - m_families.LevelOf(shown[end]));
        }
        for (size_t i = start; i < end; i++) {
            const CWindowListColumnInfo& column = *columns.GetColumn(shown[i]);
            const long raise = top - m_families.LevelOf(shown[i]) - lowest;
            const long rows = shown[i] == root ? LevelsOfFormat(column, formats) : 1;
            m_steps[shown[i]] = {raise, ShownWidth(column.width), rows};
            m_count = std::max(m_count, raise + rows);
        }
    }
}
