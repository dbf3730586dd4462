/*
 * Turns a press among the rows into one gesture. The aim keeps the row by its handle and the link
 * by its key, and OnPress looks them up again before it acts. A bar that can be pulled or linked
 * goes first; otherwise a new bar is drawn or a frame selects. Which of these it becomes is
 * settled in the functions given to CChartDrags::Run, once the mouse has left the press. A primary
 * press that ends without leaving it goes on to Click.
 */
#include "chartpane/gestures/body_press.h"

#include <algorithm>
#include <cstdlib>

#include "bars/chart_changing.h"
#include "bars/chart_model.h"
#include "bars/selection/chart_selection.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_settings.h"
#include "chartpane/gestures/chart_drag.h"
#include "chartpane/gestures/draw_bar.h"
#include "chartpane/gestures/draw_link.h"
#include "chartpane/gestures/pressed_bar.h"
#include "chartpane/gestures/pull_bars.h"
#include "chartpane/gestures/pull_percent.h"
#include "chartpane/gestures/select_frame.h"
#include "chartpane/shown_links.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "model/item_walk.h"
#include "model/list_model.h"
#include "platform/deferred_deletion.h"
#include "platform/drawing/shared_images.h"

namespace {

using End = CChartDrags::End;

BarOperationEnum OperationOf(BarGrip grip) {
    switch (grip) {
        case BarGrip::Start:
            return ovResizeStartBar;
        case BarGrip::End:
            return ovResizeEndBar;
        case BarGrip::Percent:
            return ovResizePercentBar;
        // None would land here too, but PullBar returns before it asks for the operation of that.
        default:
            return ovMoveBar;
    }
}

bool MayLinkBars(const CWindowPane& chart) {
    return chart.settings.allowLinkBars && chart.Model().links.settings.AreShown();
}

// A bar with the part that would be pulled. The middle of a bar that may not be moved can still begin a link.
struct Hold {
    CChartHits::Bar hit;
    BarGrip grip = BarGrip::None;
    long moved = 0;  // since the press
};

// The first bar that can be pulled there; else the first, where it can be linked.
Hold FindHold(const CWindowPane& chart, const std::vector<CPressedBar>& pressed) {
    for (const CPressedBar& each : pressed) {
        // Without barsAllowSizing no bar has a grip here, not even for moving, so that only a link
        // can begin.
        const CChartHits::Bar hit = chart.settings.barsAllowSizing ? each.Find() : CChartHits::Bar();
        const BarGrip grip = hit.bar ? each.GripOf(*hit.bar) : BarGrip::None;
        if (grip != BarGrip::None) return {hit, grip, each.MovedBy(hit)};
    }
    // The grip stays None, by which PullBar knows that the bar may begin a link and nothing else.
    return !pressed.empty() && MayLinkBars(chart) ? Hold{pressed.front().Find()} : Hold();
}

class CBodyAim final : public IPressAim {
public:
    CBodyAim(CWindowPane& chart, CSelectClick& click, const ChartPress& press)
        : m_chart(chart),
          m_click(click),
          m_press(press),
          m_row(press.row ? press.row : PlaceBelowRows(chart, press.point)),
          m_bars(BarsPressedAt(chart, press.point)) {
        // Kept by its key and not by pointer, since the link may be gone when the press acts.
        if (const CLinkBars* link = chart.Links().LinkAt(press.point)) m_link = link->GetKey();
    }

    void OnPress(const MousePress& press) override;

private:
    CWindowListItem* FindRow() const;  // null once it has gone or is hidden
    bool IsThere() const;              // all that the press may be meant for
    CLinkBars* FindLink() const;
    bool MayDrawBar() const;

    End Pull(const MousePress& press);
    End PullBar(const MousePress& press, const Hold& hold);
    End DrawBar(const MousePress& press);
    End PullFrame(const MousePress& press);
    void Click(const MousePress& press);

    CWindowPane& m_chart;
    CSelectClick& m_click;
    const ChartPress m_press;
    const HITEM m_row;  // or a place below the last one
    const std::vector<CPressedBar> m_bars;
    std::wstring m_link;  // between bars, by its key
};

CWindowListItem* CBodyAim::FindRow() const {
    CWindowListItem* row = m_chart.Host().Model().items.FindItem(m_press.row);
    return row && IsSeen(*row) ? row : nullptr;
}

bool CBodyAim::IsThere() const {
    // A press on nothing passes: no row, no bars and no link leave nothing that could have gone.
    // Of several bars only the first has to be there still.
    return (!m_press.row || FindRow()) && (m_bars.empty() || m_bars.front().Find().bar) &&
           (m_link.empty() || FindLink());
}

CLinkBars* CBodyAim::FindLink() const { return m_chart.Model().links.FindLink(m_link); }

void CBodyAim::OnPress(const MousePress& press) {
    if (press.isSecond) return;
    PROTECTDELETEDOBJECT protect;
    const CWindowWatch window(m_chart);
    const bool isPrimary = press.button == MouseButton::Primary;
    // A press below the last row has no handle, so FindRow gives null and the selected row stays
    // as it is.
    CWindowListItem* row = isPrimary && m_chart.settings.selectOnClick ? FindRow() : nullptr;
    if (row) m_chart.Host().SelectRow(*row);
    // Selecting a row may run handlers that close the window or remove what was pressed, so both
    // are checked before the drag begins, and once more before the click.
    if (window.IsGone() || m_press.link || !IsThere()) return;
    // A button other than the primary one can only pull a frame; its click is not dealt with here.
    const End end = isPrimary ? Pull(press) : PullFrame(press);
    if (isPrimary && end == End::Click && !window.IsGone() && IsThere()) Click(press);
}

// Where IsPlanSettled holds, the maker gives null each time: the loop still runs and may end as a
// click, but nothing is pulled.
End CBodyAim::Pull(const MousePress& press) {
    // A host may let messages through as it hears of an undone step.
    if (m_chart.Model().undoRedo.IsPlanSettled()) return m_chart.Drags().Run(press, [](POINT) { return nullptr; });
    if (const Hold hold = FindHold(m_chart, m_bars); hold.hit.bar) return PullBar(press, hold);
    return MayDrawBar() ? DrawBar(press) : PullFrame(press);
}

// It may stand elsewhere under the mouse by now: it moves as far as that does.
End CBodyAim::PullBar(const MousePress& press, const Hold& hold) {
    CItemBar& bar = *hold.hit.bar;
    // None counts as the middle, so that a bar that may not be moved gets as far as the test for a
    // link.
    const bool isMiddle = hold.grip == BarGrip::Middle || hold.grip == BarGrip::None;
    const auto begin = [&](POINT reached) -> std::unique_ptr<IChartDrag> {
        // Run calls this at each step until it yields a drag, and the bar may be removed between
        // two of them.
        if (bar.IsRemoved()) return nullptr;
        // 3 pixels across and 10 down begin a link, 10 across and 3 down move the bar. Equal ways
        // count as across.
        const bool isUpright = std::abs(reached.y - press.point.y) > std::abs(reached.x - press.point.x);
        if (isMiddle && isUpright && MayLinkBars(m_chart) && bar.CanStartLink()) {
            return std::make_unique<CDrawLink>(m_chart, hold.hit);
        }
        // Null makes Run ask again at the next step, so a pull that began sideways can still
        // become a link when it turns upright.
        if (hold.grip == BarGrip::None) return nullptr;
        if (hold.grip == BarGrip::Percent) {
            return std::make_unique<CPullPercent>(m_chart, bar, hold.hit.row.rect, hold.moved);
        }
        const CPulledDate pulledDate(m_chart, press.point);
        if (bar.IsRemoved()) return nullptr;
        if (isMiddle) return std::make_unique<CMoveBars>(m_chart, bar, pulledDate, press.point);
        return std::make_unique<CResizeBar>(m_chart, bar, pulledDate, hold.grip);
    };
    // Only a link can come of it, and CDrawLink announces that itself with ovAddLink; no move or
    // resize is announced.
    if (hold.grip == BarGrip::None) return m_chart.Drags().Run(press, begin);
    // Lives as long as the whole pull, since Run returns only when the loop is over.
    const CChartChanging changing(m_chart.Model(), OperationOf(hold.grip));
    return m_chart.Drags().Run(press, begin);
}

bool CBodyAim::MayDrawBar() const {
    if (m_chart.settings.allowCreateBar == ovNoCreateBar) return false;
    const CWindowListItem* row = FindRow();
    // A null row is a place below the last one, where a bar may be drawn. Disabled rows and
    // headings take none.
    if (row && (!row->enabled || row->IsHeading())) return false;
    // Where links can be selected, a press on one is left to the frame or the click.
    return m_link.empty() || !m_chart.Model().selection.AllowsLinks();
}

// As long as it is narrower than a unit, it may still become a frame that selects.
End CBodyAim::DrawBar(const MousePress& press) {
    const CChange selected(m_chart.Model().selection.Changes());
    const CChartChanging changing(m_chart.Model(), ovCreateBar);
    return m_chart.Drags().Run(press, [&](POINT reached) -> std::unique_ptr<IChartDrag> {
        constexpr int Upright = 4;
        const long width = std::abs(reached.x - press.point.x), height = std::abs(reached.y - press.point.y);
        const ScaleLayout& scale = m_chart.time.scale.Layout();
        // Without units nothing is narrow, and the bar begins as soon as the mouse has left the
        // press.
        const bool isNarrow = scale.HasUnits() && width < scale.Base()->narrowest;
        const bool maySelect = (m_chart.Model().selection.GetAllowed() & ovSelectObjects) != 0;
        // 2 pixels across and 10 down give a frame; 2 across and 6 down do not yet, as 6 is not
        // more than 2 + 4.
        if (isNarrow && maySelect && height > width + Upright) {
            return std::make_unique<CSelectFrame>(m_chart, press.point);
        }
        CChartHits hits(m_chart);
        // Both ends still have the same nearest date, so there is no bar to show; the next step
        // asks again.
        if (isNarrow && hits.NearestDateAt(reached) == hits.NearestDateAt(press.point)) return nullptr;
        return std::make_unique<CDrawBar>(m_chart, m_row, press.point);
    });
}

End CBodyAim::PullFrame(const MousePress& press) {
    CChartSelection& selection = m_chart.Model().selection;
    // Returns without running the loop, so a primary press that comes here doesn't end as a click
    // either.
    if (!(selection.GetAllowed() & ovSelectObjects)) return End::Cancelled;
    const CChange selected(selection.Changes());
    return m_chart.Drags().Run(press, [&](POINT) { return std::make_unique<CSelectFrame>(m_chart, press.point); });
}

// What a press there takes hold of goes before what lies over it.
void CBodyAim::Click(const MousePress& press) {
    std::vector<CItemBar*> bars;
    for (const CPressedBar& each : m_bars) {
        if (CItemBar* bar = each.Find().bar) bars.push_back(bar);
    }
    // When nothing is held the search is for null, which is never in the list, and the order
    // stays.
    const auto held = std::ranges::find(bars, FindHold(m_chart, m_bars).hit.bar);
    // Bars A, B, C with C held become C, A, B: the others keep their order.
    if (held != bars.end()) std::rotate(bars.begin(), held, held + 1);
    m_click.Click(press.point, press.keys, {FindLink(), bars});
}

}  // namespace

std::unique_ptr<IPressAim> CBodyPress::AimAt(const ChartPress& press) {
    const RECT body = m_chart.Areas().body;
    if (press.button == MouseButton::Middle || !PtInRect(&body, press.point)) return nullptr;
    return std::make_unique<CBodyAim>(m_chart, m_click, press);
}

// Asks FindHold just as the press does, so that the cursor shows what a press would take. A bar
// that can only begin a link has the grip None and gets no cursor here.
HCURSOR CBodyPress::CursorAt(POINT point) {
    if (CChartHits(m_chart).LinkAt(point)) return GetSharedCursor(SharedCursor::Hand);
    switch (FindHold(m_chart, BarsPressedAt(m_chart, point)).grip) {
        case BarGrip::Middle:
            return GetSharedCursor(SharedCursor::DragMove);
        case BarGrip::Start:
        case BarGrip::End:
            return GetSharedCursor(SharedCursor::SplitColumns);
        case BarGrip::Percent:
            return GetSharedCursor(SharedCursor::BarPercent);
        default:
            return nullptr;
    }
}
