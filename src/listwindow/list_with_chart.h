// The list with the chart beside it, and the data of both. They show the same rows.
#pragma once

#include "bars/chart_model.h"
#include "chartpane/bars_of_pane.h"
#include "chartpane/window_pane.h"
#include "listwindow/dragging/auto_drag.h"
#include "listwindow/list_beside_chart.h"
#include "listwindow/list_window.h"

class CListWithChart {
public:
    CListWithChart(IListNotifications& ofList, IChartNotifications& ofChart, IInput& input = SystemInput());
    ~CListWithChart() { m_list.DestroyWindow(); }

    CWindowList& List() { return m_list; }
    CWindowPane& Chart() { return m_chart; }
    CChartModel& ChartModel() { return m_chartModel; }
    CAutoDrag& AutoDrag() { return m_autoDrag; }

private:
    CWindowList m_list;
    CListBesideChart m_besideChart;
    CWindowPane m_chart;
    CBarsOfPane m_barsOfPane;
    CChartModel m_chartModel;
    CAutoDrag m_autoDrag{*this};
};
