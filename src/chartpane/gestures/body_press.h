// A press among the rows of the chart: on a bar or beside one it pulls something, and a click selects.
#pragma once

#include "chartpane/chart_hits.h"
#include "chartpane/chart_mouse.h"
#include "chartpane/gestures/bar_grip.h"
#include "chartpane/gestures/chart_drag.h"
#include "chartpane/gestures/select_click.h"

class CBodyPress final : public IChartGesture {
public:
    explicit CBodyPress(CWindowPane& chart) : m_chart(chart), m_click(chart) {}

    bool Begin(const MousePress& press) override;
    HCURSOR CursorAt(POINT point) override;

private:
    // A bar with the part that would be pulled. The middle of a bar that may not be moved can still begin a link.
    struct Hold {
        CChartHits::Bar hit;
        BarGrip grip = BarGrip::None;
    };
    Hold HoldAt(POINT point);

    bool MayLinkBars() const;
    bool MayDrawBarAt(POINT point);
    CChartDrags::End Pull(const MousePress& press);
    CChartDrags::End PullBar(const MousePress& press, const Hold& hold);
    CChartDrags::End PullFrame(const MousePress& press);
    CChartDrags::End DrawBar(const MousePress& press);

    CWindowPane& m_chart;
    CSelectClick m_click;
};
