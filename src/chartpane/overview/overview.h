// The strip above list and chart that shows the whole plan in miniature, and marks the dates that the chart shows. The
// user scrolls and zooms the chart there.
#pragma once

#include "chartpane/chart_room.h"
#include "chartpane/overview/overview_areas.h"

class CWindowPane;

// Points are client pixels of the chart, above its window.
class COverview final : public IChartStrip {
public:
    explicit COverview(CWindowPane& chart) : m_chart(chart) {}

    long Height() const override;
    void Paint(HDC dc, const RECT& strip) override;
    std::shared_ptr<CElement> MakeElement() override;

    std::unique_ptr<IPressAim> AimAt(const MousePress& press) override;
    void OnHover(POINT point) override;
    void OnLeave() override;

private:
    OverviewAreas Areas() const;
    PlanScale ScaleOf(const RECT& bars);

    void PullBand(const MousePress& press, DATE pressed);
    void PickUnit(const MousePress& press);
    void PickDates(const MousePress& press);

    CWindowPane& m_chart;
    std::optional<UnitPick> m_pick;  // under way
};
