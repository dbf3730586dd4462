#include "chartpane/gestures/select_click.h"

#include <algorithm>
#include <utility>

#include "bars/chart_model.h"
#include "bars/selection/chart_selection.h"
#include "chartpane/chart_hits.h"
#include "chartpane/shown_links.h"
#include "chartpane/window_pane.h"
#include "platform/track/drag_detection.h"

void CSelectClick::Click(POINT point, HeldKeys keys, CItemBar* held) {
    const std::optional<POINT> last = std::exchange(m_last, point);
    CChartSelection& selection = m_chart.Model().selection;
    if (!(selection.GetAllowed() & ovSelectObjects)) return;
    const CChange change(selection.Changes());
    const auto turn = [&](const ChartObject& object) {
        keys.ctrl&& selection.IsSelected(object) ? selection.Unselect(object) : selection.Select(object);
    };
    if (CLinkBars* link = selection.AllowsLinks() ? m_chart.Links().LinkAt(point) : nullptr) {
        if (!keys.ctrl) selection.Clear();
        return turn(link);
    }
    const std::vector<CItemBar*> bars =
        selection.AllowsBars() ? CChartHits(m_chart).BarsAt(point) : std::vector<CItemBar*>();
    CItemBar* const bar = bars.empty() ? nullptr : held ? held : bars.front();
    const bool isRepeated = !keys.ctrl && last && track::IsClick(*last, point) && bar && selection.IsSelected(bar);
    if (!isRepeated) {
        if (!keys.ctrl) selection.Clear();
        if (bar) turn(bar);
        return;
    }
    const auto next = std::ranges::find_if(bars, [&](CItemBar* other) { return !selection.IsSelected(other); });
    if (next != bars.end()) selection.Select(*next);
}
