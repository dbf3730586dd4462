/*
 * Selects anew at each step whatever the frame touches, so that objects it has left again drop
 * out. What was selected before the press is kept for Cancel.
 */
#include "chartpane/gestures/select_frame.h"

#include <algorithm>

#include "bars/chart_model.h"
#include "chartpane/chart_hits.h"
#include "chartpane/shown_links.h"
#include "chartpane/window_pane.h"
#include "platform/drawing/drag_frame.h"

CSelectFrame::CSelectFrame(CWindowPane& chart, POINT press)
    : m_chart(chart), m_press(press), m_before(chart.Model().selection.GetObjects()) {}

bool CSelectFrame::Step(POINT point) {
    // Right and bottom of a RECT lie outside it, hence the 1: pressed at x 10 and pulled to 4, the
    // frame goes from 4 to 11.
    m_frame = {std::min(m_press.x, point.x), std::min(m_press.y, point.y), std::max(m_press.x, point.x) + 1,
               std::max(m_press.y, point.y) + 1};
    CChartSelection& selection = m_chart.Model().selection;
    selection.Clear();
    if (selection.AllowsBars()) {
        for (CItemBar* bar : CChartHits(m_chart).BarsIn(m_frame)) selection.Select(bar);
    }
    if (selection.AllowsLinks()) {
        for (CLinkBars* link : m_chart.Links().LinksIn(m_frame)) selection.Select(link);
    }
    m_chart.Invalidate();
    return true;
}

void CSelectFrame::Cancel() {
    CChartSelection& selection = m_chart.Model().selection;
    selection.Clear();
    for (const ChartObject& object : m_before) {
        // What was removed during the drag stays unselected.
        if (!std::visit([](const auto* one) { return one->IsRemoved(); }, object)) selection.Select(object);
    }
}

void CSelectFrame::Paint(HDC dc, const RECT& body) { PaintDragFrame(dc, m_frame, body); }
