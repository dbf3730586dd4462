/*
 * Works out in the constructor how far above the lowest level each header stands, how wide it is
 * and how many levels it fills. Where columns open into others, PlaceFamilies does this run by
 * run; otherwise one walk over the visible columns stacks those with equal keys. Both ways write
 * into the same steps, indexed by column, and raise the count of levels as they go.
 */
#include "listwindow/header/header_levels.h"

#include <algorithm>
#include <numeric>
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
        // Widths of 50, 60 and 70 under one key are met from the end: 70 at raise 0, then 130 at
        // raise 1, then 180 at raise 2. Empty keys never join.
        if (!key.empty() && key == nextKey) step = {next.raise + 1, next.width + step.width};
        step.rows = LevelsOfFormat(*column, formats);
        m_steps[column->GetIndex()] = next = step;
        m_count = std::max(m_count, step.raise + step.rows);
        nextKey = std::move(key);
    }
    if (count > 0) m_count = count;
}

// Each family ends in the lowest level. Headers beside each other below the same one are equally high.
void CHeaderLevels::PlaceFamilies(const CWindowListColumns& columns, CFormatLevels& formats) {
    std::vector<long> shown;
    for (auto* column = columns.NextVisible(nullptr); column; column = columns.NextVisible(column)) {
        shown.push_back(column->GetIndex());
    }
    const auto rootOf = [&](long column) {
        const std::vector<long> parents = m_families.ParentsOf(column);
        return parents.empty() ? column : parents.back();
    };
    // A family with a foreign column in its midst is handled as two runs, each with its own
    // heights.
    for (size_t start = 0, end; start < shown.size(); start = end) {
        const long root = rootOf(shown[start]);
        std::vector<long> rows(1, 1);  // by the level in the family
        for (end = start; end < shown.size() && rootOf(shown[end]) == root; end++) {
            const size_t level = m_families.LevelOf(shown[end]);
            if (level >= rows.size()) rows.resize(level + 1, 1);
            rows[level] = std::max(rows[level], LevelsOfFormat(*columns.GetColumn(shown[end]), formats));
        }
        for (size_t i = start; i < end; i++) {
            const long level = m_families.LevelOf(shown[i]);
            // With 1, 2 and 1 rows by level, a header at level 0 is raised by 3, one at level 1 by
            // 1 and one at level 2 by 0.
            const long raise = std::accumulate(rows.begin() + level + 1, rows.end(), 0L);
            m_steps[shown[i]] = {raise, ShownWidth(columns.GetColumn(shown[i])->width), rows[level]};
            // Parents need not be shown themselves, but the headers placed above their children
            // ask for this height.
            for (const long parent : m_families.ParentsOf(shown[i])) {
                m_steps[parent].rows = rows[m_families.LevelOf(parent)];
            }
        }
        m_count = std::max(m_count, std::accumulate(rows.begin(), rows.end(), 0L));
    }
}
