// What the mouse does in the chart. A gesture is one thing that the user pulls there: the splitter, a bar, an edge of
// the time scale.
#pragma once

#include <vector>

#include "platform/window/mouse_target.h"

struct IChartGesture {
    virtual ~IChartGesture() = default;

    // False where it doesn't begin. Else it follows the mouse until the button goes up, which may end the window.
    virtual bool Begin(const MousePress& press) = 0;
    virtual HCURSOR CursorAt(POINT point) { return nullptr; }  // null where it doesn't begin
};

class CWindowPane;

// Rows are made higher or lower from here too.
class CRowEdgePress final : public IChartGesture {
public:
    explicit CRowEdgePress(CWindowPane& chart) : m_chart(chart) {}

    bool Begin(const MousePress& press) override;
    HCURSOR CursorAt(POINT point) override;

private:
    CWindowPane& m_chart;
};

// A press selects the item of the row, whatever else it begins.
class CRowPress final : public IChartGesture {
public:
    explicit CRowPress(CWindowPane& chart) : m_chart(chart) {}

    bool Begin(const MousePress& press) override;  // it never keeps the mouse

private:
    CWindowPane& m_chart;
};

// Points are client pixels of the chart.
class CChartMouse final : public IMouseTarget {
public:
    // Where several gestures could begin, the first of them does.
    CChartMouse(CWindowPane& chart, std::vector<IChartGesture*> gestures)
        : m_chart(chart), m_gestures(std::move(gestures)) {}

    void OnPress(const MousePress& press) override;
    void OnHover(POINT point) override;
    void OnLeave() override;
    HCURSOR CursorAt(POINT point) override;
    bool OnWheel(const WheelTurn& turn) override;

private:
    CWindowPane& m_chart;
    std::vector<IChartGesture*> m_gestures;
};
