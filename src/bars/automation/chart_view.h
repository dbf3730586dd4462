// What the members of items ask of the chart: it owns the types of bars, the links and the undo queue.
#pragma once

class CChartBars;

struct IChartView {
    virtual ~IChartView() = default;

    virtual CChartBars& Bars() = 0;
};
