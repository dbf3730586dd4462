// The chart on paper: any dates, on a time scale of its own. The screen's chart stays where it is.
#pragma once

#include "bars/item/bar_dates.h"
#include "chartpane/chart_room.h"
#include "chartpane/histogram/loads.h"
#include "chartpane/shown_rows.h"
#include "platform/drawing/gdi.h"
#include "timescale/scale/time_scale.h"

class CWindowPane;

class CChartSheet final : private ITimeScaleHost {
public:
    CChartSheet(CWindowPane& chart, long headerLevels);

    // In whole units, as wide as these are. False when that is wider than any picture.
    bool ShowDates(const BarDates& dates, int levelHeight);
    void ShowWidth(int width, int levelHeight);  // from the first date on that the screen shows
    // The dates that also hold what stands beside this row's bars: captions, links and notes.
    BarDates DatesAround(const CWindowListItem& item);
    // From the top of a row that is this high to the end of its lowest note; 0 without notes.
    long NotesBelow(const CWindowListItem& item, long height);
    int Width() { return m_scale.Layout().width; }
    int EdgeBefore(int x);  // of the last unit that ends there or before; 0 for none

    // What bars that overlap ask of a row that is this high.
    RowNeed NeedOf(CWindowListItem& item, long height);

    Loads SumLoads(const CRowGeometry& allRows);  // for the histogram

    // The context's origin is the chart's upper left corner. Of the rows those of one part are painted.
    void Paint(HDC dc, CShownRows::Bands part, SheetRows sheet, const ChartSurroundings& list, bool hasPicture,
               const Loads& loads);

private:
    ILook& Look() override;
    void OnScaleChanged() override {}
    void OnFirstDateChanged() override {}

    CWindowPane& m_chart;
    CViewTimeScaleLevels m_scale{*this};
    SheetKeys m_keys;
    CScreenContext m_screen;  // to measure with: getting one for each row takes long
};
