/*
 * Divides a list's width among its sizable columns in proportion to the widths they were given,
 * after columns that fit their content or can't be sized have taken theirs. Share only works the
 * widths out; Fit writes them into the columns and records in m_given what it wrote. FindGiven
 * compares that record with the columns on the next call, which tells a width set from elsewhere
 * from a fitted one.
 */
#include "listwindow/column_shares.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "cells/column_area.h"
#include "model/columns.h"

CColumnShares::GivenWidths CColumnShares::FindGiven(const CWindowListColumns& columns) const {
    GivenWidths now;
    for (long index = 0; index < columns.GetCount(); index++) {
        const CWindowListColumnInfo& column = *columns.GetColumn(index);
        if (column.allowSizing && !column.widthAutoResize) now[index] = {column.width, column.width};
    }
    const auto isAsFitted = [](const auto& known, const auto& current) {
        return known.first == current.first && known.second.fitted == current.second.fitted;
    };
    // A column given 100 and fitted to 60 keeps its 100 while it is still 60 wide. Once it is 80,
    // all that share start again from the widths they have now.
    return std::ranges::equal(m_given, now, isAsFitted) ? m_given : now;
}

std::map<long, long> CColumnShares::Share(const CWindowListColumns& columns, long width) const {
    std::map<long, long> widths;
    if (width <= 0) return widths;
    if (columns.GetCount() == 1) return {{0, columns.FittedWidth(*columns.GetColumn(0), width)}};
    // Measuring a column fires events, whose handlers may remove others: it comes first.
    for (auto* column = columns.NextVisible(nullptr); column; column = columns.NextVisible(column)) {
        if (column->widthAutoResize) widths[column->GetIndex()] = columns.FittedWidth(*column, 0);
    }
    const GivenWidths given = FindGiven(columns);
    std::vector<const CWindowListColumnInfo*> shared;
    long room = width, sizable = 0;
    for (auto* column = columns.NextVisible(nullptr); column; column = columns.NextVisible(column)) {
        const auto own = given.find(column->GetIndex());
        if (own != given.end()) {
            shared.push_back(column);
            sizable += ShownWidth(own->second.own);
        } else {
            room -= widths.try_emplace(column->GetIndex(), ShownWidth(column->width)).first->second;
        }
    }
    if (room <= 0 || sizable <= 0) return widths;
    for (const CWindowListColumnInfo* column : shared) {
        const long own = ShownWidth(given.at(column->GetIndex()).own);
        // Columns given 100 and 200 get 150 and 300 of a room of 450.
        widths[column->GetIndex()] = columns.FittedWidth(*column, MulDiv(own, room, sizable));
    }
    // The last one takes what rounding left over. What it can't give, since it is narrow already, those before it do.
    long rest = width;
    for (const auto& [index, each] : widths) rest -= each;
    // Three equal shares of 400 round to 133 each, so the last one becomes 134.
    for (auto column = shared.rbegin(); column != shared.rend() && rest; ++column) {
        long& own = widths[(*column)->GetIndex()];
        const long before = std::exchange(own, columns.FittedWidth(**column, own + rest));
        rest -= own - before;
    }
    // Hidden ones keep their share too: they come back as wide as they went.
    for (const auto& [index, hidden] : given) {
        const CWindowListColumnInfo& column = *columns.GetColumn(index);
        if (!column.visible) widths[index] = columns.FittedWidth(column, MulDiv(hidden.own, room, sizable));
    }
    return widths;
}

void CColumnShares::Fit(CWindowListColumns& columns, long width) {
    const std::map<long, long> widths = Share(columns, width);
    // Has to run before the widths are written: afterwards the columns would no longer match the
    // record, and fitted widths would pass for given ones.
    m_given = FindGiven(columns);
    for (const auto& [index, fitted] : widths) {
        if (CWindowListColumnInfo* column = columns.GetColumn(index)) column->width = fitted;
    }
    for (auto& [index, given] : m_given) given.fitted = columns.GetColumn(index)->width;
}
