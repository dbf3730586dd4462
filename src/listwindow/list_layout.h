// Where everything of the list stands right now: its bands, its columns, the rows in view. Laid out again when
// something has changed and somebody asks.
#pragma once

#include "listwindow/column_area.h"
#include "listwindow/list_areas.h"
#include "listwindow/row_scroll.h"
#include "model/handle_table.h"
#include "model/row_geometry.h"

class CCellTexts;
class CListRefresh;
class CWindowListColumnInfo;
class CWindowListItem;
struct IListBand;
struct IListLook;

// What stands around the rows; null and 0 for what there is not.
struct ListParts {
    IListBand* sortBar = nullptr;
    IListBand* header = nullptr;
    IListBand* filterBar = nullptr;

    int chartWidth = 0;
    bool chartScrolls = false;  // the chart shows a scroll bar of its own
    int overviewHeight = 0;
    int histogramHeight = 0;
};

// What one of the list's scroll bars shows.
struct BarState {
    bool isShown = false;
    bool isEnabled = true;
    long last = 0;  // the end of the last page
    long page = 1;
    long position = 0;
    long maxPosition = 0;

    bool operator==(const BarState&) const = default;
};

// How far the list is scrolled.
struct ScrollPlace {
    long row;     // the number of the one that stands first
    long offset;  // its pixels that are scrolled out, negative
    long column;  // the pixels of the columns that are scrolled out on the left

    bool operator==(const ScrollPlace&) const = default;
};

// The row that stands first stays there, whatever rows come and go above it.
class CListLayout final : private IRowHeights {
public:
    CListLayout(CCellTexts& texts, CListRefresh& refresh);

    ListParts parts;

    SIZE GetClient() const { return m_client; }
    void SetClient(SIZE client);

    const ListAreas& Areas();
    const ColumnAreas& Columns();
    CRowGeometry Rows(RowBand band);
    void FitRow(CWindowListItem& item);                        // gives it the height that its texts need
    long MeasureContent(const CWindowListColumnInfo& column);  // of its widest cell in view
    bool DoColumnsFillList() const;                            // as they were left by the last layout
    BarState VerticalBar();
    BarState HorizontalBar();

    ScrollPlace Here();
    void ReturnTo(const ScrollPlace& place);

    long TopRow();
    long CountFittingRows();  // from the top row on
    CWindowListItem* TopItem();
    void SetTopRow(long row);
    void ShowRow(long row);    // with the least scrolling; below 0 is no row
    void StepRows(bool down);  // through a tall row line by line

    long ColumnPosition();
    void SetColumnPosition(long position);  // as the settings have it, the nearest column's edge
    void ShowColumn(const CWindowListColumnInfo& column);

private:
    struct Bars {
        bool vertical = false;
        bool horizontal = false;
        bool operator==(const Bars&) const = default;
    };

    long Count() override;
    long HeightOf(long row) override;

    // Measuring texts fires events, whose handlers may change columns and rows: the layout that is being worked with
    // stays until that is done.
    class CHold {
    public:
        explicit CHold(CListLayout& layout) : m_layout(layout) { m_layout.m_holds++; }
        ~CHold() { m_layout.m_holds--; }
        CHold(const CHold&) = delete;
        CHold& operator=(const CHold&) = delete;

    private:
        CListLayout& m_layout;
    };

    void Update();
    void HoldTopRow();
    void Place(Bars bars);
    Bars FindNeededBars();
    int HeightOfLocked(RowBand band);
    template <class Move>
    void MoveRows(Move move);
    long MaxColumnPosition() const;

    CCellTexts& m_texts;
    IListLook& m_look;
    CListRefresh& m_refresh;
    SIZE m_client = {};
    unsigned m_version = 0;  // of the refresh's layout; 0 is none
    int m_holds = 0;

    Bars m_bars;
    ListAreas m_areas = {};
    ColumnAreas m_columns;
    CRowScroll m_rowScroll{*this};
    HITEM m_topItem = 0;
    long m_columnPosition = 0;
};
