// The lines between rows and columns, and on in the empty room below the last row.
#pragma once

#include <vector>

#include "cells/column_area.h"
#include "cells/row_cells.h"

struct ListSettings;

// Collects the lines of the rows, so that those of a column are drawn in one piece.
class CGridLines {
public:
    CGridLines(const ListSettings& settings, const ColumnArea& area, const RECT& room)
        : m_settings(settings), m_area(area), m_room(room) {}

    void AddRow(const RowSpan& row, const std::vector<RowCell>& cells);
    void AddDivider(const RowSpan& row);
    void AddBelowRows(long top, long rowPitch);
    void Draw(HDC dc) const;

private:
    struct Run {
        long x;
        long top;
        long bottom;
    };
    void AddVertical(long x, long top, long bottom);
    void AddEnd(long x, long top, long bottom);  // of a column

    const ListSettings& m_settings;
    const ColumnArea& m_area;
    const RECT& m_room;  // of the rows, from side to side
    std::vector<Run> m_vertical;
    std::vector<long> m_horizontal;
};
