// Headers above headers: adjacent columns with the same LevelKey stand in steps, each header one level above the next
// and as wide as itself and all those behind it together. One with a format level takes as many levels as that has
// rows. Where columns open into others, these stand below them instead.
#pragma once

#include <algorithm>
#include <cstddef>
#include <vector>

#include "model/column_tree.h"

class CFormatLevels;
class CWindowListColumnInfo;
class CWindowListColumns;

class CHeaderLevels {
public:
    // A count above 0 holds whatever the columns need, unless some open into others: then the larger one does.
    CHeaderLevels(const CWindowListColumns& columns, CFormatLevels& formats, bool rightToLeft, long count = 0);

    long Count() const { return std::min(m_count, Most); }  // at least 1

    // Of a shown column, or one that stands above those it has opened into. Handlers that are asked while the list is
    // laid out may have removed some since.
    long RaiseOf(long column) const { return Of(column).raise; }  // levels above the lowest
    long WidthOf(long column) const { return Of(column).width; }
    long RowsOf(long column) const { return Of(column).rows; }
    const CColumnTree& Families() const { return m_families; }

private:
    static constexpr long Most = 100;  // no screen has room for more

    struct Step {
        long raise = 0;
        long width = 0;
        long rows = 1;
    };
    Step Of(long column) const { return static_cast<size_t>(column) < m_steps.size() ? m_steps[column] : Step(); }

    void PlaceFamilies(const CWindowListColumns& columns, CFormatLevels& formats);

    CColumnTree m_families;
    std::vector<Step> m_steps;  // by the index of the column
    long m_count = 1;
};
