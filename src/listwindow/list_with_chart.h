// The list with the chart beside it, and the data of both. They show the same rows.
#pragma once

#include <memory>

#include "platform/window/input.h"

class CAutoDrag;
class CWindowList;
class CWindowPane;
struct CChartModel;
struct IChartNotifications;
struct IListNotifications;

// Whoever uses one of the parts includes it.
class CListWithChart {
public:
    CListWithChart(IListNotifications& ofList, IChartNotifications& ofChart, IInput& input = SystemInput());
    ~CListWithChart();

    CWindowList& List();
    CWindowPane& Chart();
    CChartModel& ChartModel();
    CAutoDrag& AutoDrag();

private:
    struct Parts;

    const std::unique_ptr<Parts> m_parts;
};
