// What the mouse does in the chart. A gesture is one thing that the user pulls there: the splitter, a bar, an edge of
// the time scale.
#pragma once

#include <memory>
#include <vector>

#include "model/handle_table.h"
#include "platform/window/mouse_target.h"

class CWindowPane;
struct CaptionLink;

// Where a button goes down, with what all gestures ask for.
struct ChartPress : MousePress {
    HITEM row = 0;                            // 0 beside the rows
    std::shared_ptr<const CaptionLink> link;  // clicked as the button goes up, it leaves the press to few gestures
};

struct IChartGesture {
    virtual ~IChartGesture() = default;

    // Null where it doesn't begin.
    virtual std::unique_ptr<IPressAim> AimAt(const ChartPress& press) = 0;
    virtual HCURSOR CursorAt(POINT point) { return nullptr; }  // null where it doesn't begin
};

// Rows are made higher or lower from here too.
class CRowEdgePress final : public IChartGesture {
public:
    explicit CRowEdgePress(CWindowPane& chart) : m_chart(chart) {}

    std::unique_ptr<IPressAim> AimAt(const ChartPress& press) override;
    HCURSOR CursorAt(POINT point) override;

private:
    CWindowPane& m_chart;
};

// Points are client pixels of the chart.
class CChartMouse final : public IMouseTarget {
public:
    // Where several gestures could begin, the first of them does.
    CChartMouse(CWindowPane& chart, std::vector<IChartGesture*> gestures)
        : m_chart(chart), m_gestures(std::move(gestures)) {}

    std::unique_ptr<IPressAim> AimAt(const MousePress& press) override;
    void OnHover(POINT point) override;
    void OnLeave() override;
    HCURSOR CursorAt(POINT point) override;
    bool OnWheel(const WheelTurn& turn) override;

private:
    CWindowPane& m_chart;
    std::vector<IChartGesture*> m_gestures;
};
