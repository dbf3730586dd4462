// Where everything of the list stands right now: its bands, its columns, the rows in view. Laid out again when
// something has changed and somebody asks.
#pragma once

#include "cells/column_area.h"
#include "listwindow/column_shares.h"
#include "listwindow/content_widths.h"
#include "listwindow/fitted_heights.h"
#include "listwindow/list_areas.h"
#include "listwindow/scroll_position.h"
#include "model/lifted_rows.h"
#include "typelib/ovtrovel.h"

struct IListBand;
struct IListLook;

// A strip around the rows: the height that it wants goes into the one, the place that it gets stands in the other.
struct ListBand {
    IListBand& strip;
    int BandSizes::*height;
    RECT ListAreas::*place;
};

class CListLayout final : private IRowHeights {
public:
    CListLayout(CCellTexts& texts, CListRefresh& refresh, std::vector<ListBand> bands, IChartRoom& chart);

    SIZE GetClient() const { return m_client; }
    void SetClient(SIZE client);

    const ListAreas& Areas();
    const std::vector<ListBand>& Bands() const { return m_bands; }
    const ColumnAreas& Columns();
    CRowGeometry Rows(RowBand band);
    // Until the mouse puts them down, the others close up.
    void Lift(const std::optional<LiftedRows>& rows) { m_lifted = rows; }
    bool HasLifted() const { return m_lifted.has_value(); }
    bool IsLifted(const CWindowListItem& item) const;
    RowsAroundGap AroundGap();        // while some are lifted
    BarState Bar(ScrollBarEnum bar);  // of the list

    void RowChanged(const CWindowListItem& item);  // it may need another height now
    void RowAdded(const CWindowListItem& item) { m_widths.RowAdded(item); }
    void FitRow(CWindowListItem& item);  // gives it the height that it needs
    // What the column needs for its widest cell.
    long MeasureContent(const CWindowListColumnInfo& column);
    long MeasureContentInView(const CWindowListColumnInfo& column);
    bool DoColumnsFillList() const;  // as they were left by the last layout
    const CColumnShares& ColumnShares() const { return m_shares; }

    ScrollPlace LastPlace() const { return m_position.Here(); }  // of the last layout: nothing is laid out for it
    bool StayAtTop() { return m_position.StayAtTop(); }  // nothing is laid out for it: hosts ask for it in loops
    CScrollPosition& Position();                         // to ask it
    // Scroll([](CScrollPosition& position) { position.SetTopRow(0); });
    template <class Change>
    void Scroll(Change change) {
        CScrollPosition& position = Position();
        const long column = position.Here().column;
        change(position);
        position.KeepTopRow(m_bars.vertical);
        if (position.Here().column != column) PlaceColumns(m_areas.rows);
    }

private:
    struct Bars {
        bool vertical = false;
        bool horizontal = false;
        bool operator==(const Bars&) const = default;
    };

    long Count() override;
    long HeightOf(long row) override;

    void Update();
    bool IsUpToDate() const;
    void MeasureChangedRows();
    void LayOut();
    void Place(Bars bars);
    void FitColumns(long listWidth);
    void PlaceColumns(const RECT& rows);
    Bars FindNeededBars();
    int HeightOfLocked(RowBand band);

    CCellTexts& m_texts;
    IListLook& m_look;
    CListRefresh& m_refresh;
    std::vector<ListBand> m_bands;
    IChartRoom& m_chart;
    CFittedHeights m_heights;
    CContentWidths m_widths;
    CColumnShares m_shares;
    CScrollPosition m_position;

    std::optional<LiftedRows> m_lifted;
    SIZE m_client = {};
    uint64_t m_laidOut = 0;  // when; 0 is never
    bool m_isUpdating = false;
    std::vector<std::pair<HITEM, long>> m_changedRows = {};  // since the last layout, with the height that they had

    Bars m_bars;
    ListAreas m_areas = {};
    std::shared_ptr<const ColumnAreas> m_columns = std::make_shared<ColumnAreas>();  // for whoever measures at them
};
