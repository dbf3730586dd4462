/*
 * Gathers grid lines row by row and draws them all in Draw(). Ordinary rows add lines along their
 * cells, so that none crosses a merged cell; dividers add at most one at the far end, and the room
 * below goes by the columns. Rows have to be added from top to bottom, as a vertical run grows
 * only at its lower end. The settings, the area and the room are held by reference and must
 * outlive the object.
 */
#include "cells/grid_lines.h"

#include <algorithm>

#include "cells/list_settings.h"
#include "model/item.h"
#include "model/row_geometry.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/pattern_line.h"

void CGridLines::AddVertical(long x, long top, long bottom) {
    // Looks from the newest run backwards for one that ends just where this piece begins. Rows at
    // 0 to 18 and 18 to 36 make one run from 0 to 36; after a gap, as a divider may leave, a new
    // run starts.
    const auto above = std::find_if(m_vertical.rbegin(), m_vertical.rend(),
                                    [&](const Run& run) { return run.x == x && run.bottom == top; });
    if (above == m_vertical.rend()) {
        m_vertical.push_back({x, top, bottom});
    } else {
        above->bottom = bottom;
    }
}

// The edge of the list closes the first column of a list that runs from right to left.
void CGridLines::AddEnd(long x, long top, long bottom) {
    if (!m_settings.rightToLeft || x < m_area.whole.right) AddVertical(x - 1, top, bottom);
}

void CGridLines::AddRow(const RowSpan& row, const std::vector<RowCell>& cells) {
    // A pitch greater than the height means that the row keeps room for a line, and its last pixel
    // row is where that goes.
    if (row.pitch > row.height) m_horizontal.push_back(row.Bottom() - 1);
    if (!m_settings.HasColumnLines() || cells.empty()) return;
    if (m_settings.rightToLeft) AddVertical(cells.front().rect.left - 1, row.top, row.Bottom());
    for (const RowCell& cell : cells) AddEnd(cell.rect.right, row.top, row.Bottom());
}

void CGridLines::AddDivider(const RowSpan& row) {
    const CWindowListRowInfo& info = row.item->Row();
    // A divider line at the bottom takes the place of the grid line, which would otherwise be
    // drawn there as well.
    const bool hasOwnLine = info.dividerLine != EmptyLine &&
                            (info.dividerLineAlignment == DividerBottom || info.dividerLineAlignment == DividerBoth);
    if (row.pitch > row.height && !hasOwnLine) m_horizontal.push_back(row.Bottom() - 1);
    if (!m_settings.HasColumnLines() || m_area.locked || m_area.columns.empty()) return;
    const long end = m_settings.rightToLeft ? m_area.columns.front().left : m_area.columns.back().Right();
    AddVertical(end - 1, row.top, row.Bottom());
}

void CGridLines::AddBelowRows(long top, long rowPitch) {
    if (m_settings.drawGridLines == ovRowLines) return;
    if (m_settings.HasColumnLines() && !m_area.columns.empty()) {
        if (m_settings.rightToLeft) AddVertical(m_area.columns.front().left - 1, top, m_area.rect.bottom);
        for (const ShownColumn& column : m_area.columns) AddEnd(column.Right(), top, m_area.rect.bottom);
    }
    if (m_settings.drawGridLines != ovAllLines && m_settings.drawGridLines != ovHLines) return;
    // With top 100 and a pitch of 19 the lines are at 118, 137 and so on, as if empty rows
    // followed. A pitch of 0 would never end the loop, hence the check.
    for (long y = top + rowPitch - 1; rowPitch > 0 && y < m_area.rect.bottom; y += rowPitch) m_horizontal.push_back(y);
}

void CGridLines::Draw(HDC dc) const {
    const COLORREF colour = ColourValue(m_settings.gridLineColor);
    for (const Run& run : m_vertical) {
        DrawLineV(dc, run.x, run.top, run.bottom, colour, PatternOfVLines(m_settings.gridLineStyle));
    }
    for (const long y : m_horizontal) {
        DrawLineH(dc, m_room.left, m_room.right, y, colour, PatternOfHLines(m_settings.gridLineStyle));
    }
}
