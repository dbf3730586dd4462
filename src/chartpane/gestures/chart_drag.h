// What the user pulls in the chart, from the press until the button goes up. There is at most one at a time.
#pragma once

#include <functional>
#include <memory>

#include "platform/track/scroll_pace.h"
#include "platform/window/mouse_target.h"

class CWindowPane;

// Points are client pixels of the chart, also beside it. Bars and links that go meanwhile can still be asked whether
// they are removed.
struct IChartDrag {
    virtual ~IChartDrag() = default;

    virtual bool Step(POINT point) = 0;        // false ends it, as Escape does
    virtual bool MayFinish() { return true; }  // where the last step was; false cancels it
    virtual void Finish() {}
    virtual void Cancel() {}  // all is again as it was before

    virtual void Paint(HDC dc, const RECT& body) {}  // over the rows
    virtual HCURSOR GetCursor() { return nullptr; }

    struct Scrolling {
        bool time = false;
        bool rows = false;
    };
    virtual Scrolling GetScrolling() { return {}; }  // while the mouse is beside the chart
};

class CChartDrags {
public:
    explicit CChartDrags(CWindowPane& chart) : m_chart(chart) {}

    enum class End { Click, Done, Cancelled };  // a click never moved further than a hand that trembles

    // `make` is called when the mouse has left the press behind, and again until it can tell what is pulled. Handlers
    // may have closed the window afterwards.
    using Maker = std::function<std::unique_ptr<IChartDrag>(POINT reached)>;
    End Run(const MousePress& press, const Maker& make);

    bool IsRunning() const { return m_isRunning; }
    IChartDrag* Running() const { return m_isRunning ? m_drag : nullptr; }  // null until the mouse has moved

private:
    bool Scroll(POINT point);

    CWindowPane& m_chart;
    bool m_isRunning = false;
    IChartDrag* m_drag = nullptr;
    track::CScrollPace m_pace;
};
