// The user pulls a note: its box to another place, or its start to another date.
#pragma once

#include <string>

#include "bars/notes/notes.h"
#include "chartpane/chart_mouse.h"
#include "chartpane/gestures/chart_drag.h"

// Notes lie over all else, so they are asked first.
class CNotePress final : public IChartGesture {
public:
    explicit CNotePress(CWindowPane& chart) : m_chart(chart) {}

    std::unique_ptr<IPressAim> AimAt(const ChartPress& press) override;
    HCURSOR CursorAt(POINT point) override;

private:
    void Pull(const MousePress& press, const std::wstring& key, size_t part);

    CWindowPane& m_chart;
};

class CPullNote final : public IChartDrag {
public:
    CPullNote(CWindowPane& chart, const CNote& note, size_t part, POINT press);

    bool Step(POINT point) override;
    void Cancel() override;
    HCURSOR GetCursor() override;

private:
    CNotes& Notes() const;

    CWindowPane& m_chart;
    const CNote m_before;
    const size_t m_part;
    const POINT m_press;
    const POINT m_tiedTo;  // as it stood when the pull began
};
