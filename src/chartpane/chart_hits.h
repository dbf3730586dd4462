// What lies under a point of the chart: a row, a bar, a link in its caption, a date, a level of the header.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "bars/chart_bars.h"
#include "cells/hit_test.h"
#include "chartpane/shown_rows.h"
#include "platform/tooltip/content.h"
#include "timescale/scale/scale_layout.h"

class CWindowPane;
struct CaptionLink;

// Points and rectangles are client pixels of the chart.
class CChartHits {
public:
    explicit CChartHits(CWindowPane& chart) : m_chart(chart) {}

    struct Row {
        CWindowListItem* item = nullptr;  // null where no row is
        RECT rect = {};                   // as high as the item, from side to side
    };
    Row RowAt(POINT point);

    Row RowOf(const CItemBar& bar);  // that shows it; none while nothing of the bar is in view

    struct Bar {
        CItemBar* bar = nullptr;  // null where there is none
        Row row;                  // which may show the bars of children that it hides
    };
    Bar BarAt(POINT point);                            // one of the row's own item goes before those of its children
    std::vector<CItemBar*> BarsAt(POINT point);        // as the mouse takes them: what lies above goes first
    std::vector<CItemBar*> BarsIn(const RECT& frame);  // the first drawn first
    using LinkInCaption = std::shared_ptr<const CaptionLink>;
    LinkInCaption LinkAt(POINT point);
    HitInfo CellAt(POINT point);  // of the list's, that the rows show over their bars

    // Of a note, a unit in the header, a cell, a link or a bar. Empty where nothing has one.
    struct ToolTip {
        ToolTipContent content;
        RECT around = {};  // where the mouse stays with it
        CWindowListCell* cell = nullptr;
    };
    ToolTip ToolTipAt(POINT point);

    // In the rows, the header or the histogram: where the user would pull a bar to. 0 beside them.
    DATE DateAt(POINT point);
    DATE NearestDateAt(POINT point);                  // also from beside the rows
    DATE NearestDateFrom(DATE pressed, POINT point);  // by whole steps of a drag that began at that date

    struct Unit {
        long level = -1;  // -1 beside the header
        std::optional<UnitPlace> place = {};
    };
    Unit UnitAt(POINT point);

private:
    template <class Action>
    void ForEachBars(const Row& row, Action action);
    // False where the bars leave to be seen what lies behind them.
    bool FindLinkInBars(const Row& row, POINT point, LinkInCaption& link);
    POINT NearestInBody(POINT point);
    UnitStep GetDragStepIn(const UnitPlace& unit);

    CWindowPane& m_chart;
};
