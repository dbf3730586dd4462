// How high rows and how wide columns have to be for what they show. Besides the host and the user nobody else writes
// either into the model.
#pragma once

#include <map>
#include <memory>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <vector>

#include "listwindow/column_shares.h"
#include "model/row_geometry.h"

class CCellTexts;
class CListRefresh;
class CWindowListColumnInfo;
class CWindowListColumns;
struct ColumnAreas;
struct IChartRoom;

struct RowNeed;

// What the row needs for its texts at these columns and for its bars, or the height that the host and the user left it.
long FittedHeight(CCellTexts& texts, const ColumnAreas& columns, CWindowListItem& item, const RowNeed& ofBars);

// Measuring texts fires events, whose handlers may ask for sizes again: they get those that are known so far.
class CContentSizes {
public:
    CContentSizes(CCellTexts& texts, CListRefresh& refresh, IChartRoom& chart)
        : m_texts(texts), m_refresh(refresh), m_chart(chart) {}

    bool IsMeasuring() const { return m_isMeasuring; }

    // A row is measured once, until it changes or what all depend on: columns, fonts, settings.
    void FitRow(CWindowListItem& item, std::shared_ptr<const ColumnAreas> columns);
    void Forget(const CWindowListItem& item) { m_measured.erase(item.GetHandle()); }
    void ForgetAll();

    // What a column needs for its widest cell, of some rows or of all that can be scrolled to.
    long WidthOf(const CWindowListColumnInfo& column, const std::vector<CRowGeometry>& rows);
    long WidthOfAll(const CWindowListColumnInfo& column);
    void ForgetWidths();
    void ForgetWidths(const CWindowListItem& item);
    void RowAdded(const CWindowListItem& item);
    void RowChanged(const CWindowListItem& item);  // among many: they are looked at when a width is asked for
    bool ChangesWidths(CWindowListItem& item);     // a row that changed may be the widest one now, or no longer
    void FitColumns(long listWidth);               // to the list or to their content, as the settings have it
    const CColumnShares& Shares() const { return m_shares; }

private:
    class CMeasuring;

    // A row that its texts or its least height made higher or lower than the host and the user had left it.
    struct FittedRow {
        long ownHeight, height;
        bool followsTexts;
    };
    long OwnHeight(const CWindowListItem& item) const;
    template <class Rows>
    void ForgetGone(Rows& rows);  // now and then, or they would pile up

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
    IChartRoom& m_chart;
    CColumnShares m_shares;
    bool m_isMeasuring = false;
    std::unordered_set<HITEM> m_measured;
    std::unordered_map<HITEM, FittedRow> m_fitted;
    std::map<long, WidestCell> m_widest;  // by the column's index, as these
    std::map<long, MeasuredCells> m_cells;
    unsigned m_widestLayout = 0, m_widestOrder = 0, m_widestContent = 0;  // the refresh's versions that these hold for
    std::vector<HITEM> m_added;                                           // not compared with the widest yet
    std::unordered_set<HITEM> m_changed;                                  // nor these
};
