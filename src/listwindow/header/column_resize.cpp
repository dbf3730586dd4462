/*
 * Changes column widths, either while an edge is pulled or once to fit the contents. CColumnResize
 * keeps the widths from the beginning and counts each pull from them, so limits met on the way
 * leave no trace and Undo can restore them. In a filled list the columns behind make up the
 * difference one by one. Widths are read back after SetWidth, because a column may not take what
 * it was asked to.
 */
#include "listwindow/header/column_resize.h"

#include <algorithm>

#include "model/columns.h"

namespace {
constexpr long Narrowest = 3;
}

CColumnResize::CColumnResize(CWindowListColumnInfo& column, bool fillsList)
    : m_columns(*column.GetColumns()), m_fillsList(fillsList) {
    for (auto* kept = &column; kept; kept = m_columns.NextVisible(kept)) {
        m_kept.push_back({m_columns.Share(kept->GetIndex()), kept->width});
    }
}

void CColumnResize::PullBy(long pixels) {
    const Kept& pulled = m_kept.front();
    long width = std::max(pulled.width + pixels, Narrowest);
    if (m_fillsList) {
        // Leaves the narrowest width to each column behind: 100, 50 and 50 allow the first one
        // 194.
        long most = -Narrowest * (std::ssize(m_kept) - 1);
        for (const Kept& kept : m_kept) most += kept.width;
        width = std::min(width, std::max(most, Narrowest));
    }
    m_columns.SetWidth(*pulled.column, width);
    if (!m_fillsList) return;

    // What one column can't give, the next one does.
    long excess = pulled.column->width - pulled.width;
    // If the pulled one grew by 30 and the next is 20 wide, it is asked for -10. Should it end at
    // 3, the remaining 13 go to the one after it.
    for (size_t i = 1; i < m_kept.size(); i++) {
        const long wanted = m_kept[i].width - excess;
        m_columns.SetWidth(*m_kept[i].column, wanted);
        excess = m_kept[i].column->width - wanted;
    }
}

void CColumnResize::Undo() {
    for (const Kept& kept : m_kept) m_columns.SetWidth(*kept.column, kept.width);
}

void FitColumn(CWindowListColumnInfo& column, long contentWidth, bool fillsList) {
    CWindowListColumns& columns = *column.GetColumns();
    CWindowListColumnInfo* next = columns.NextSizable(&column);
    if (contentWidth <= 0 || (fillsList && !next)) return;

    const long before = column.width;
    columns.SetWidth(column, contentWidth);
    if (!fillsList) return;
    // A negative rest is still to be taken from the others: growing from 80 to 100 leaves -20, and
    // a next column of 50 shrinks to 30. The loop ends when nothing is left or no sizable column
    // follows.
    for (long left = before - column.width; next && left != 0; next = columns.NextSizable(next)) {
        const long width = next->width;
        columns.SetWidth(*next, width + left);
        left -= next->width - width;
    }
}
