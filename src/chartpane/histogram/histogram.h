// The histogram below the rows: how much the bars load each unit of time. The chart shows the loads, the list beside it
// what explains them.
#pragma once

#include <memory>

#include "chartpane/chart_room.h"
#include "chartpane/histogram/current_loads.h"
#include "chartpane/histogram/histogram_splitter.h"

class CViewTimeScaleLevels;
struct CaptionLink;
struct HistogramAreas;
struct LegendEntry;

class CHistogram final : public IChartStrip {
public:
    explicit CHistogram(CWindowPane& chart);

    CCurrentLoads loads;

    void PaintBelowRows(HDC dc, const RECT& band);
    // Both parts, on paper as on the screen. `seen` is the band, or the part on a page.
    void PaintLoads(HDC dc, const RECT& band, const RECT& seen, const Loads& shown, CViewTimeScaleLevels& scale,
                    const ChartSurroundings& list);
    void PaintScales(HDC dc, const RECT& strip, const Loads& shown, const ChartSurroundings& list);

    // What hosts ask, as FindLoad answers it.
    double GetValue(const VARIANT& date, const VARIANT& types, const VARIANT& groups);
    double GetValueAt(POINT point);
    void TellBounds();  // after each layout

    std::shared_ptr<const CaptionLink> LinkAt(POINT point) const;  // in the text of a marked zone

    // The part below the list. Points are client pixels of the chart.
    long Height() const override;
    void Paint(HDC dc, const RECT& strip) override;
    std::shared_ptr<CElement> MakeElement() override;
    std::vector<LegendEntry> FindLegend();                               // where it stands in the list
    std::unique_ptr<IPressAim> AimAt(const MousePress& press) override;  // null beside its upper edge
    HCURSOR CursorAt(POINT point) override;

private:
    std::shared_ptr<const Loads> GetUpdatedLoads();  // also while a change waits for being painted
    HistogramAreas Place(const RECT& band, const ChartSurroundings& list) const;
    HistogramAreas PlaceInWindow() const;
    bool IsSplitterAt(long y) const;
    void PaintGround(HDC dc, const RECT& rect) const;
    void PaintGroupCaptions(HDC dc, const Loads& shown, const RECT& area) const;

    CWindowPane& m_chart;
};
