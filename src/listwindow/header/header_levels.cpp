#include "listwindow/header/header_levels.h"

#include <algorithm>
#include <string>

#include "cells/format_levels/format_levels.h"
#include "model/columns.h"
#include "platform/com/variant_text.h"

CHeaderLevels::CHeaderLevels(const CWindowListColumns& columns, CFormatLevels& formats, bool rightToLeft, long count)
    : m_steps(columns.GetCount()) {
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
