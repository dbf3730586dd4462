/*
 * Decides what a click does to the selection: a link goes before bars, Ctrl turns one object on or
 * off, and a plain click starts anew unless it repeats the last one on a selected bar.
 */
#include "chartpane/gestures/select_click.h"

#include <algorithm>
#include <utility>

#include "bars/chart_model.h"
#include "bars/selection/chart_selection.h"
#include "chartpane/window_pane.h"
#include "platform/track/drag_detection.h"

void CSelectClick::Click(POINT point, HeldKeys keys, const ClickedObjects& there) {
    // Kept before the first return, so that a click that may select nothing still counts as the
    // last.
    const std::optional<POINT> last = std::exchange(m_last, point);
    CChartSelection& selection = m_chart.Model().selection;
    if (!(selection.GetAllowed() & ovSelectObjects)) return;
    const CChange change(selection.Changes());
    const auto turn = [&](const ChartObject& object) {
        keys.ctrl&& selection.IsSelected(object) ? selection.Unselect(object) : selection.Select(object);
    };
    if (there.link && selection.AllowsLinks()) {
        if (!keys.ctrl) selection.Clear();
        return turn(there.link);
    }
    CItemBar* const bar = there.bars.empty() || !selection.AllowsBars() ? nullptr : there.bars.front();
    const bool isRepeated = !keys.ctrl && last && track::IsClick(*last, point) && bar && selection.IsSelected(bar);
    if (!isRepeated) {
        if (!keys.ctrl) selection.Clear();
        if (bar) turn(bar);
        return;
    }
    // With bars A, B, C and A selected, further clicks add B, then C, then nothing.
    const auto next = std::ranges::find_if(there.bars, [&](CItemBar* other) { return !selection.IsSelected(other); });
    if (next != there.bars.end()) selection.Select(*next);
}
