// The user draws a new bar into free time, also below the last row.
#pragma once

#include "bars/item/bar_dates.h"
#include "chartpane/gestures/chart_drag.h"
#include "chartpane/gestures/pulled_date.h"
#include "model/handle_table.h"

class CWindowListItem;

// Below the last row a new bar brings its own: from -1 down, as far as the point lies below.
HITEM PlaceBelowRows(CWindowPane& chart, POINT point);

class CDrawBar final : public IChartDrag {
public:
    CDrawBar(CWindowPane& chart, HITEM row, POINT press);
    ~CDrawBar() override;

    bool Step(POINT point) override;
    void Finish() override;
    HCURSOR GetCursor() override;
    Scrolling GetScrolling() override { return {.time = true}; }

private:
    CWindowListItem* NeedItem();
    void AddBar(CWindowListItem& item);

    CWindowPane& m_chart;
    CPulledDate m_pulledDate;
    HITEM m_item;  // or the place below the last row
    BarDates m_dates;
};
