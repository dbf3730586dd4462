#include "listwindow/list_with_chart.h"

#include "listwindow/input/list_input.h"
#include "model/list_model.h"

CListWithChart::CListWithChart(IListNotifications& ofList, IChartNotifications& ofChart, IInput& input)
    : m_list(ofList, input, m_chart),
      m_besideChart(*this, ofChart),
      m_chart(m_besideChart),
      m_barsOfPane(ofChart, m_chart),
      m_chartModel(m_list.Model().items, m_barsOfPane) {
    m_list.Input().dragging = &m_autoDrag;
}
