// The histogram below the rows: how much the bars load each unit of time. The chart shows the loads, the list beside it
// what explains them.
#pragma once

#include <memory>
#include <optional>

#include "appearance/caption/html_element.h"
#include "chartpane/chart_room.h"
#include "chartpane/histogram/loads.h"

class CItemBar;
class CLoadedBars;
class CRowGeometry;
class CViewTimeScaleLevels;
class CWindowPane;
struct ChartSurroundings;
struct HistogramAreas;
struct LegendEntry;

class CHistogram final : public IChartStrip {
public:
    explicit CHistogram(CWindowPane& chart) : m_chart(chart) {}

    // The loads are added up when somebody needs them, and again when the chart shows other dates. Where bars have
    // changed, only they are read again and only their units are added up; after any other change, all of them.
    void Repainted() { m_isOld = true; }
    void RowChanged(const CWindowListItem& item);
    void AllChanged();
    Loads Sum(const ScaleLayout& scale, const CRowGeometry& rowsInView) const;
    OLE_COLOR ColourOf(const CItemBar& bar);  // that it takes from its share; 0 leaves it as it is

    void PaintBelowRows(HDC dc, const RECT& band);
    // Both parts, on paper as on the screen.
    void PaintLoads(HDC dc, const RECT& band, const Loads& loads, CViewTimeScaleLevels& scale,
                    const ChartSurroundings& list);
    void PaintScales(HDC dc, const RECT& strip, const Loads& loads, const ChartSurroundings& list);

    // What hosts ask: -1 where nothing is counted. The date may be "max" or "min", the others are lists with commas.
    double GetValue(const VARIANT& date, const VARIANT& types, const VARIANT& groups);
    double GetValueAt(POINT point);  // 0 where no load is
    void TellBounds();               // after each layout

    std::optional<CaptionLink> LinkAt(POINT point) const;  // in the text of a marked zone

    bool IsSplitterAt(long y) const;  // of both parts
    void Pull();                      // by it, until the button goes up

    // The part below the list. Points are client pixels of the chart.
    long Height() const override;
    void Paint(HDC dc, const RECT& strip) override;
    std::shared_ptr<CElement> MakeElement() override;
    std::vector<LegendEntry> FindLegend();  // where it stands in the list
    void OnPress(const MousePress& press) override;
    HCURSOR CursorAt(POINT point) override;

private:
    bool DependsOnBarsAlone() const;  // not on what is in view, selected or checked
    std::shared_ptr<CLoadedBars> ReadBars(const CRowGeometry& rowsInView) const;
    std::vector<LoadUnit> FindUnits(const ScaleLayout& scale) const;
    Loads Sum(const CLoadedBars& bars, std::vector<LoadUnit> units) const;
    std::shared_ptr<const Loads> GetLoads();
    std::shared_ptr<const Loads> GetCurrentLoads();  // also while a change waits for being painted
    HistogramAreas Place(const RECT& band, const ChartSurroundings& list) const;
    HistogramAreas PlaceInWindow() const;
    void PaintGround(HDC dc, const RECT& rect) const;
    void PaintSplitter(HDC dc, RECT splitter, bool isBelowList, const ChartSurroundings& list) const;
    void PaintGroupCaptions(HDC dc, const Loads& loads, const RECT& area) const;

    CWindowPane& m_chart;
    std::shared_ptr<CLoadedBars> m_bars;  // null until they are needed
    std::vector<HITEM> m_changed;         // rows, since they were read
    std::shared_ptr<Loads> m_loads;
    bool m_isOld = false;  // the loads may be
};
