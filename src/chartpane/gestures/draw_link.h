// The user draws a link from one bar to another.
#pragma once

#include <string>

#include "bars/chart_changing.h"
#include "chartpane/chart_hits.h"
#include "chartpane/gestures/chart_drag.h"
#include "chartpane/shown_rows.h"

class CDrawLink final : public IChartDrag {
public:
    CDrawLink(CWindowPane& chart, const CChartHits::Bar& start);

    bool Step(POINT point) override;
    void Finish() override;
    void Paint(HDC dc, const RECT& body) override;
    HCURSOR GetCursor() override;
    Scrolling GetScrolling() override { return {.time = true, .rows = true}; }

private:
    bool MayLink(CItemBar& end);
    std::optional<RowSpan> RowOfStart(const CShownRows& rows) const;

    CWindowPane& m_chart;
    const CChartChanging m_changing;
    const CChartHits::Bar m_start;
    CChartHits::Bar m_end = {};  // that the mouse is over
    bool m_isAllowed = false;
    CVariant m_key;  // of the new link
    POINT m_point = {};
};
