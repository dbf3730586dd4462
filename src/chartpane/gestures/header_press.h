// A press on the time scale: it scrolls the chart through time, zooms it, magnifies a unit, or marks a date.
#pragma once

#include "chartpane/chart_hits.h"
#include "chartpane/chart_mouse.h"

// What a click on a date does to the marked ones.
struct DateClick {
    bool marks = true;  // or takes its mark away
    bool clearsOthers = true;
};
DateClick ClickOnDate(SelectDateEnum allowed, bool isMarked, bool isCtrlHeld);

class CHeaderPress final : public IChartGesture {
public:
    explicit CHeaderPress(CWindowPane& chart) : m_chart(chart) {}

    std::unique_ptr<IPressAim> AimAt(const ChartPress& press) override;
    HCURSOR CursorAt(POINT point) override;

private:
    std::optional<DATE> EdgeAt(POINT point);  // of the unit that begins then
    bool MayMagnify(DATE unit) const;

    std::unique_ptr<IPressAim> AimToZoomFromRows(const MousePress& press);
    void Zoom(const MousePress& press, long level, int pulledPixels);
    void Magnify(const MousePress& press, DATE unit);
    bool Pan(const MousePress& press);  // false for a click
    void Mark(const CChartHits::Unit& hit, bool isCtrlHeld);

    CWindowPane& m_chart;
};
