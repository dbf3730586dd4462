// Shows where the mouse is in time: a band at the top of the rows, under the unit that it is over or over the dates of
// the bar that it pulls, which then are written beside it.
#pragma once

#include <optional>

#include "chartpane/chart_host.h"
#include "timescale/scale/scale_layout.h"

class CWindowPane;

class CDateTicker {
public:
    explicit CDateTicker(CWindowPane& chart) : m_chart(chart) {}

    void MoveTo(std::optional<POINT> mouse);  // none when it leaves the chart
    void Paint(HDC dc, const RECT& body) const;

private:
    struct Band {
        long left, right;
        bool operator==(const Band&) const = default;
    };
    std::optional<Band> BandIn(const RECT& body) const;
    void PaintLabels(HDC dc, RECT body, const Band& band) const;

    CWindowPane& m_chart;
    std::optional<UnitPlace> m_unit;
};
