#include "chartpane/gestures/body_press.h"

#include "chartpane/chart_hits.h"
#include "chartpane/gestures/select_frame.h"
#include "chartpane/window_pane.h"

bool CBodyPress::Begin(const MousePress& press) {
    const RECT body = m_chart.Areas().body;
    if (press.isSecond || press.button == MouseButton::Middle || !PtInRect(&body, press.point)) return false;
    if (CChartHits(m_chart).LinkAt(press.point)) return false;  // the release clicks it
    SelectByFrame(press);
    return true;
}

void CBodyPress::SelectByFrame(const MousePress& press) {
    const CWindowWatch window(m_chart);
    CChartSelection& selection = m_chart.Host().SelectedObjects();
    if (!(selection.GetAllowed() & ovSelectObjects)) return;
    const CChange selected(selection.Changes());
    const CChartDrags::End end =
        m_chart.Drags().Run(press, [&](POINT) { return std::make_unique<CSelectFrame>(m_chart, press.point); });
    const bool isClick = end == CChartDrags::End::Click && press.button == MouseButton::Primary;
    if (isClick && !window.IsGone()) m_click.Click(press.point, press.keys);
}
