/*
 * Follows the mouse within a bar and previews the share that is done there. Step puts the value
 * straight into the bar's values and has its item refreshed. Finish puts the old value back first,
 * so that SetProperty starts from the state before the drag; Cancel stops at putting it back.
 */
#include "chartpane/gestures/pull_percent.h"

#include "bars/chart_bars.h"
#include "bars/chart_model.h"
#include "bars/row/bar_geometry.h"
#include "chartpane/bar_types_of_pane.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "platform/drawing/shared_images.h"

CPullPercent::CPullPercent(CWindowPane& chart, CItemBar& bar, const RECT& row, long moved)
    : m_chart(chart), m_bar(bar), m_row(row), m_moved(moved), m_before(bar.GetPercent()), m_percent(m_before) {}

bool CPullPercent::Step(POINT point) {
    if (m_bar.IsRemoved()) return false;
    if (!m_chart.time.scale.Layout().HasUnits()) return true;  // the chart has no room meanwhile
    const CBarGeometry places(m_chart.time.scale.Layout(), *m_chart.barTypes);
    // With m_moved 5 and the mouse at x 100, the share is taken at 105.
    m_percent = CVariant(places.ShareAt(m_bar, point.x + m_moved, m_row));
    Show(m_percent);
    return true;
}

// Only the outcome is a change that others hear of.
void CPullPercent::Finish() {
    Show(m_before);
    const CChange step(m_chart.Model().bars.Steps());
    if (!m_bar.IsRemoved()) m_bar.SetProperty(ovBarPercent, m_percent);
}

void CPullPercent::Show(const CVariant& percent) {
    if (m_bar.IsRemoved()) return;
    m_bar.EditValues().PutValue(ovBarPercent, percent);
    m_bar.GetChart().RefreshItem(m_bar.GetItem());
}

HCURSOR CPullPercent::GetCursor() { return GetSharedCursor(SharedCursor::BarPercent); }
