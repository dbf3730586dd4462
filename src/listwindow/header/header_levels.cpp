#include "listwindow/header/header_levels.h"

#include <algorithm>
#include <string>

#include "cells/format_levels/format_levels.h"
#include "model/columns.h"
#include "platform/com/variant_text.h"

CHeaderLevels::CHeaderLevels(const CWindowListColumns& columns, CFormatLevels& formats, bool rightToLeft, long count)
    : m_families(columns), m_steps(columns.GetCount()) {
    if (!m_families.IsEmpty()) {
        PlaceFamilies(columns);
        if (count > 0) m_count = count;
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
        Step step = {0, column->width};
        if (!key.empty() && key == nextKey) step = {next.raise + 1, next.width + column->width};
        if (const auto format = formats.Parse(column->formatLevel)) step.rows = format->RowCount();
        m_steps[column->GetIndex()] = next = step;
        m_count = std::max(m_count, step.raise + step.rows);
        nextKey = std::move(key);
    }
    if (count > 0) m_count = count;
}

// Each family begins in the highest level that it needs, and ends in the lowest one.
void CHeaderLevels::PlaceFamilies(const CWindowListColumns& columns) {
    std::vector<long> shown;
    for (auto* column = columns.NextVisible(nullptr); column; column = columns.NextVisible(column)) {
        shown.push_back(column->GetIndex());
        m_count = std::max(m_count, m_families.LevelOf(column->GetIndex()) + 1);
    }
    const auto rootOf = [&](long column) {
        const std::vector<long> parents = m_families.ParentsOf(column);
        return parents.empty() ? column : parents.back();
    };
    for (size_t start = 0, end; start < shown.size(); start = end) {
        const long root = rootOf(shown[start]);
        const long top = std::min(m_families.DepthOf(root), m_count - 1);
        long lowest = m_count;
        for (end = start; end < shown.size() && rootOf(shown[end]) == root; end++) {
            lowest = std::min(lowest, top - m_families.LevelOf(shown[end]));
        }
        for (size_t i = start; i < end; i++) {
            m_steps[shown[i]] = {top - m_families.LevelOf(shown[i]) - lowest, columns.GetColumn(shown[i])->width};
        }
    }
}
