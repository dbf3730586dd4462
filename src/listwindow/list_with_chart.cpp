#include "listwindow/list_with_chart.h"

#include "bars/chart_model.h"
#include "chartpane/bars_of_pane.h"
#include "chartpane/chart_scroller.h"
#include "chartpane/chart_settings.h"
#include "chartpane/window_pane.h"
#include "listwindow/column_numbers.h"
#include "listwindow/dragging/auto_drag.h"
#include "listwindow/input/list_input.h"
#include "listwindow/list_beside_chart.h"
#include "listwindow/list_tooltip.h"
#include "listwindow/list_window.h"
#include "model/list_model.h"

struct CListWithChart::Parts {
    Parts(CListWithChart& view, IListNotifications& ofList, IChartNotifications& ofChart, IInput& input)
        : list(ofList, input, chart),
          besideChart(view, list, chart, ofChart),
          chart(besideChart),
          barsOfPane(ofChart, chart),
          chartModel(list.Model().items, barsOfPane),
          autoDrag(view),
          columnNumbers(list.Model(), chart.Setup()) {
        list.Input().dragging = &autoDrag;
        chart.Scroller().Bar().Change().toolTipFont = std::addressof(list.ToolTip().Window().Look().font);
    }

    CWindowList list;
    CListBesideChart besideChart;
    CWindowPane chart;
    CBarsOfPane barsOfPane;
    CChartModel chartModel;
    CAutoDrag autoDrag;
    CColumnNumbers columnNumbers;
};

CListWithChart::CListWithChart(IListNotifications& ofList, IChartNotifications& ofChart, IInput& input)
    : m_parts(std::make_unique<Parts>(*this, ofList, ofChart, input)) {}

CListWithChart::~CListWithChart() { m_parts->list.DestroyWindow(); }

CWindowList& CListWithChart::List() { return m_parts->list; }
CWindowPane& CListWithChart::Chart() { return m_parts->chart; }
CChartModel& CListWithChart::ChartModel() { return m_parts->chartModel; }
CAutoDrag& CListWithChart::AutoDrag() { return m_parts->autoDrag; }
