// Gives a column another width while the mouse pulls its edge. Where the columns fill the list, those behind it take or
// give the difference.
#pragma once

#include <memory>
#include <vector>

class CWindowListColumnInfo;
class CWindowListColumns;

class CColumnResize {
public:
    CColumnResize(CWindowListColumnInfo& column, bool fillsList);

    void PullBy(long pixels);  // since the beginning
    void Undo();

private:
    struct Kept {
        std::shared_ptr<CWindowListColumnInfo> column;  // a host may remove it meanwhile
        long width;
    };

    CWindowListColumns& m_columns;
    std::vector<Kept> m_kept;  // the column and those behind it
    bool m_fillsList;
};

// Gives it the width that its cells need, from or to those behind it; the last column of a filled list stays.
void FitColumn(CWindowListColumnInfo& column, long contentWidth, bool fillsList);
