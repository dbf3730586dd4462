/*
 * Turns the mouse's place into a date, counted from the date under the press. While the keys are
 * held, the magnifier tells how far the date has moved; without them it is closed and the chart's
 * scale decides.
 */
#include "chartpane/gestures/pulled_date.h"

#include "chartpane/chart_hits.h"
#include "chartpane/chart_host.h"
#include "chartpane/chart_settings.h"
#include "chartpane/window_pane.h"
#include "chartpane/zoomer/window_pane_zoomer.h"

CPulledDate::CPulledDate(CWindowPane& chart, POINT press)
    : m_chart(chart), m_atPress(CChartHits(chart).NearestDateAt(press)), m_last(m_atPress) {
    // At needs m_atPress set already: a 0 there leaves the date at 0.
    m_atPress = At(press);
}

DATE CPulledDate::At(POINT point) {
    // A form that is minimised leaves the chart no room, and no dates: the last one holds.
    const DATE date = m_atPress ? CChartHits(m_chart).NearestDateFrom(m_atPress, point) : 0;
    return date ? m_last = Refine(date, point) : m_last;
}

DATE CPulledDate::Refine(DATE date, POINT point) {
    const ZoomOnFlySettings& settings = m_chart.settings.zoomOnFly;
    CWindowPaneZoomer& magnifier = m_chart.Zoomer();
    if (!settings.RefinesDrags() || !settings.AreKeysHeld(m_chart.Host().Input().KeysOfMessage())) {
        magnifier.Close();
        return date;
    }
    if (!magnifier.IsShown()) m_magnified.reset();  // it was closed since the last step
    if (!m_magnified && !magnifier.ShowAt(point)) return date;
    const std::optional<DATE> there = magnifier.Follow(point);
    if (!there) return date;
    if (!m_magnified) m_magnified = {date, *there};
    // Begun at 10 by the chart and 12 by the magnifier, its 12.25 gives 10.25, without a jump.
    return m_magnified->date + *there - m_magnified->dateThere;
}
