// Cells of the list at the edge of each row of the chart, over its bars.
#pragma once

#include "cells/cell_texts.h"
#include "cells/list_look_of.h"
#include "cells/row_strip.h"
#include "chartpane/chart_mouse.h"
#include "chartpane/columns/columns_settings.h"
#include "chartpane/shown_rows.h"

// Good for one paint or hit test.
class CChartColumns final : private CListLookOf {
public:
    CChartColumns(IListLook& look, const ColumnsSettings& settings);

    void Paint(HDC dc, const RECT& body, const CShownRows& rows);
    HitInfo HitTest(const RECT& body, const CShownRows& rows, POINT point);
    RECT RectIn(const RowSpan& row, const RECT& body) const { return StripOf(row, body).rect; }

private:
    HFONT Font() const override;
    RowStrip StripOf(const RowSpan& row, const RECT& body) const;

    const ColumnsSettings& m_settings;
    const long m_width;  // 0 without columns
    CCellTexts m_texts{*this};
};

// Boxes, icons and expand buttons there act as in the list. Captions leave the mouse to the bars below, but for the
// links in them.
class CColumnsPress final : public IChartGesture {
public:
    explicit CColumnsPress(CWindowPane& chart) : m_chart(chart) {}

    bool Begin(const MousePress& press) override;
    HCURSOR CursorAt(POINT point) override;

private:
    CWindowPane& m_chart;
};
