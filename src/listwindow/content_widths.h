// How wide columns have to be for what they show. They are measured here; the layout gives them their widths.
#pragma once

#include <map>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "model/row_geometry.h"

class CCellTexts;
class CListRefresh;
class CWindowListColumnInfo;

class CContentWidths {
public:
    CContentWidths(CCellTexts& texts, CListRefresh& refresh) : m_texts(texts), m_refresh(refresh) {}

    // What a column needs for its widest cell, of some rows or of all that can be scrolled to.
    long WidthOf(const CWindowListColumnInfo& column, const std::vector<CRowGeometry>& rows);
    long WidthOfAll(const CWindowListColumnInfo& column);

    void Forget();
    void Forget(const CWindowListItem& item);
    void ForgetGone();
    void RowAdded(const CWindowListItem& item);
    void RowChanged(const CWindowListItem& item);  // among many: they are looked at when a width is asked for
    // A row that changed may be the widest one now, or no longer: true when a column needs another width than before.
    bool MeasureAgain(CWindowListItem& item);

private:
    struct WidestCell {
        long width = 0;
        HITEM item = 0;
    };
    // Of all rows that were ever shown: they come, go and move far more often than they change.
    struct MeasuredCells {
        std::unordered_map<HITEM, long> widths;
        bool countRows = false;  // one of them: it may show something else when others come or go
    };
    long WidthOf(const CWindowListColumnInfo& column, CWindowListItem& item, HDC dc);
    MeasuredCells& CellsOf(const CWindowListColumnInfo& column);
    void FindWidest(const CWindowListColumnInfo& column);
    void FollowRows();

    CCellTexts& m_texts;
    CListRefresh& m_refresh;
    std::map<long, WidestCell> m_widest;  // by the column's index, as these
    std::map<long, MeasuredCells> m_cells;
    uint64_t m_followed = 0;              // the moment that these hold for
    std::vector<HITEM> m_added;           // not compared with the widest yet
    std::unordered_set<HITEM> m_changed;  // nor these
};
