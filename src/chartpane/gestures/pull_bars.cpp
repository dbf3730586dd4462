/*
 * Moves bars, or one end of a bar, to the dates the mouse reaches. Step turns the mouse into days
 * since the press and passes them to PullBy of the derived class, which reckons from the dates at
 * the press and changes bars through Move or Resize. If followers wait for the button, the pulled
 * bars move alone until MayFinish puts things back and repeats the pull with them. Finish and
 * Cancel both call End and then let m_operation tell what came of it.
 */
#include "chartpane/gestures/pull_bars.h"

#include <algorithm>
#include <limits>
#include <ranges>

#include "bars/chart_model.h"
#include "bars/links/links_bars.h"
#include "bars/selection/chart_selection.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_hits.h"
#include "chartpane/chart_settings.h"
#include "chartpane/window_pane.h"
#include "chartpane/zoomer/window_pane_zoomer.h"
#include "platform/drawing/shared_images.h"

namespace {

// Dates count in days, so a second is 1/86400. Anything shorter has no length, and an end before
// its start neither.
bool HasLength(const BarDates& dates) {
    constexpr double Second = 1.0 / 86400;
    return dates.Length() >= Second;
}

}  // namespace

double ClampMove(const BarLimits& limits, const BarDates& dates, double days) {
    constexpr double Any = std::numeric_limits<double>::max();
    // A limit of zero is no limit. With two days of room before the start and three after the end,
    // a pull of five days becomes three.
    const auto room = [](DATE limit, DATE date, double none) { return limit ? DaysBetween(date, limit) : none; };
    const double least = std::max(room(limits.minStart, dates.start, -Any), room(limits.minEnd, dates.end, -Any));
    const double most = std::min(room(limits.maxStart, dates.start, Any), room(limits.maxEnd, dates.end, Any));
    // Limits that contradict each other leave the bar where it is. std::clamp mustn't be given a
    // lower bound above the upper one.
    return least > most ? 0 : std::clamp(days, least, most);
}

CPullBars::CPullBars(CWindowPane& chart, CItemBar& bar, const CPulledDate& pulledDate)
    : m_chart(chart),
      m_bar(bar),
      m_pulledDate(pulledDate),
      m_before(chart.Model().bars),
      m_operation(chart.Model().bars),
      m_followsAtOnce(chart.settings.updateOnMoving),
      m_isAlone(!m_followsAtOnce) {
    Show();
    m_chart.Model().bars.Observers().Tell(&IBarObserver::PullStarted);
}

CPullBars::~CPullBars() {
    m_chart.pulled.reset();
    // Makes up for a drag that ended with neither Finish nor Cancel. No exception may leave a
    // destructor, and End calls observers.
    Guarded([this] { End(); });
}

void CPullBars::End() {
    // End can be reached from Finish or Cancel and again from the destructor; observers hear it
    // once.
    if (std::exchange(m_isOver, true)) return;
    for (const BarChange& change : m_operation.GetMoved()) change.bar->KeepPreviousDates(change.before);
    m_chart.Model().bars.Observers().Tell(&IBarObserver::PullEnded);
}

void CPullBars::FindRelated() {
    std::vector<CItemBar*> reached;
    // The set of numbers is the result and also the mark of where the search has been, so circles
    // of links or ties come to an end.
    const auto reach = [&](CItemBar* bar) {
        if (bar && !bar->IsRemoved() && m_related.insert(bar->GetNumber()).second) reached.push_back(bar);
    };
    for (CItemBar* bar : GetPulled()) reach(bar);
    // By index, because reach appends to the vector meanwhile, which may move its elements and
    // break iterators.
    for (size_t next = 0; next < reached.size(); next++) {
        const CItemBar& bar = *reached[next];
        for (const auto& [partner, tie] : bar.Ties()) reach(partner);
        for (CItemBar* summary : bar.SummaryParents()) reach(summary);
        for (CItemBar* child : bar.SummaryChildren()) reach(child);
        for (const CLinkBars* link : m_chart.Model().links.LinksOf(bar)) reach(link->GetOther(bar));
    }
}

bool CPullBars::Step(POINT point) {
    // The bar may be removed during the drag, so this is tested again between the calls below.
    if (m_bar.IsRemoved()) return false;
    // Too early in the constructor: GetPulled would still be that of the base class there, and
    // leave out the other moved bars.
    if (m_related.empty()) FindRelated();
    const double days = DaysBetween(m_pulledDate.AtPress(), m_pulledDate.At(GetReached(point)));
    if (m_bar.IsRemoved()) return false;
    // The same number of days isn't tried twice, and an earlier refusal stands until the days
    // change.
    if (days != m_days) {
        m_days = days;
        m_isRefused = !PullBy(days);
    }
    // After the dates have moved, so a new row is asked about the bar at the date it has now.
    if (!m_bar.IsRemoved()) EnterRow(point);
    if (m_bar.IsRemoved()) return false;
    Show();
    return true;
}

// The row is painted anyway; the dates stand elsewhere too.
void CPullBars::Show() {
    m_chart.pulled = PulledBar{m_bar.GetItem().GetHandle(), m_bar.GetDates(), m_bar.GetKey()};
    if (m_chart.settings.drawDateTicker) m_chart.Host().RepaintChart();
}

bool CPullBars::Move(const std::vector<BarMove>& moves) {
    CBarChanges& changes = m_chart.Model().bars.Changes();
    if (!m_isAlone) return changes.Move(moves, &m_before);
    // Followers stay where they are here. A move for which no dates are found counts as refused.
    return std::ranges::all_of(moves, [&](const BarMove& move) {
        const auto dates = changes.FindDatesAfter(move);
        return dates && PutAlone(*move.bar, *dates);
    });
}

bool CPullBars::Resize(const BarDates& dates) {
    return m_isAlone ? PutAlone(m_bar, dates) : m_chart.Model().bars.Changes().SetDates(m_bar, dates, &m_before);
}

bool CPullBars::PutAlone(CItemBar& bar, const BarDates& dates) {
    // Nothing to do is no refusal, so a removed bar doesn't hold up the others.
    if (bar.IsRemoved() || bar.GetDates() == dates) return true;
    if (!m_chart.Model().bars.Changes().PutDates({{&bar, dates}}, &m_before)) return false;
    if (!bar.IsRemoved()) m_chart.Model().bars.GetOwner().BarResizing(bar);
    return true;
}

bool CPullBars::MayFinish() {
    if (!m_followsAtOnce && !m_bar.IsRemoved()) {
        // The pulled bars moved alone so far. They and what hangs on them go back to their dates,
        // and the whole pull is done once more with the followers. m_isAlone has to be false
        // before PullBy, or they would be left behind again; the outcome decides whether the drag
        // may finish.
        m_operation.PutDatesBack([this](const CItemBar& bar) { return IsRelated(bar); });
        m_isAlone = false;
        m_isRefused = !PullBy(m_days);
    }
    return !m_isRefused;
}

void CPullBars::Finish() {
    // The pull is over before the operation tells of it, so those who listen no longer take it for
    // one under way.
    End();
    m_operation.Tell(GetPulled());
}

void CPullBars::Cancel() {
    // Taken before the bars go back, as the host is told of them afterwards.
    const std::vector<BarChange> moved = m_before.GetMoved();
    m_before.PutBack();
    for (const BarChange& change : moved) {
        if (!change.bar->IsRemoved()) m_chart.Model().bars.GetOwner().BarResizing(*change.bar);
    }
    m_operation.PutBack([this](const CItemBar& bar) { return IsRelated(bar); });  // whatever programs made of that
    End();
    m_operation.Tell(GetPulled());
}

HCURSOR CPullBars::GetCursor() { return m_isRefused ? LoadCursorW(nullptr, IDC_NO) : GetOwnCursor(); }

CMoveBars::CMoveBars(CWindowPane& chart, CItemBar& bar, const CPulledDate& pulledDate, POINT press)
    : CPullBars(chart, bar, pulledDate),
      m_firstRow(CChartHits(chart).RowAt(press).item),
      m_firstItem(bar.GetItem()),
      m_row(m_firstRow) {
    const CChartSelection& selection = chart.Model().selection;
    for (CItemBar* moved : selection.IsSelected(&bar) ? selection.GetBars() : std::vector{&bar}) {
        // The pressed bar comes along unasked, the others of the selection if they can move.
        if (moved != &bar && !moved->CanMove()) continue;
        m_moved.push_back({moved, moved->GetDates()});
        // Without work means that a bar should keep its working count and that count is zero at
        // the press.
        const bool hasWork = !moved->KeepsWorkingCount() || chart.Model().bars.Changes().GetWorkingCount(*moved) > 0;
        if (!hasWork) m_withoutWork.insert(moved);
    }
}

std::vector<CItemBar*> CMoveBars::GetPulled() const {
    std::vector<CItemBar*> pulled;
    for (const NewBarDates& moved : m_moved) pulled.push_back(moved.bar);
    return pulled;
}

bool CMoveBars::PullBy(double days) {
    std::vector<BarMove> moves;
    for (const auto& [bar, atPress] : m_moved) {
        if (bar->IsRemoved()) continue;
        // Each bar is held by its own limits: of two pulled by five days, one with room for three
        // moves three and the other five. Starting from atPress lets it catch up when the mouse
        // returns.
        moves.push_back({bar, atPress, ClampMove(bar->GetLimits(), atPress, days), m_withoutWork.contains(bar)});
    }
    return Move(moves);
}

bool CMoveBars::MayChangeItem() const {
    // All or none: one bar that stands on another item or mustn't leave its own keeps them all
    // from changing rows.
    return std::ranges::all_of(m_moved, [&](const NewBarDates& moved) {
        return moved.bar->IsRemoved() ||
               (&moved.bar->GetItem() == &m_bar.GetItem() && moved.bar->Values().GetBool(ovBarCanMoveToAnother));
    });
}

IChartDrag::Scrolling CMoveBars::GetScrolling() {
    return {.time = true, .rows = m_bar.Values().GetBool(ovBarCanMoveToAnother)};
}

// The host is asked once for each row that the mouse comes to. One that refuses may take the bars at another date.
void CMoveBars::EnterRow(POINT point) {
    CWindowListItem* row = CChartHits(m_chart).RowAt(point).item;
    const DATE start = m_bar.GetDates().start;
    // A row that took the bars isn't asked again while the mouse stays in it. One that refused is,
    // once the bar's start has changed.
    if (!row || (row == m_row && (!m_isRowRefused || start == m_askedFor))) return;
    if (row != m_row) m_chart.Zoomer().Close();
    m_row = row;
    m_askedFor = start;
    // Back in the first row, the bars belong to the item they came from, which needn't be the item
    // of that row.
    CWindowListItem& item = row == m_firstRow ? m_firstItem : *row;
    // Bars that may not change items at all just stay, and the row doesn't count as refused.
    m_isRowRefused = &item != &m_bar.GetItem() && MayChangeItem() && !MoveToItem(item);
}

bool CMoveBars::MoveToItem(CWindowListItem& item) {
    // The heading of a group goes with the grouping, and all that stands on it.
    if (&item != &m_firstItem && item.IsHeading()) return false;
    CBarChanges& changes = m_chart.Model().bars.Changes();
    // Records this one attempt, so a refusal takes back the bars that already went over and leaves
    // earlier rows alone.
    CBarOperation entering(m_chart.Model().bars);
    // A copy, so m_moved keeps its dates if a later bar is refused.
    std::vector<NewBarDates> moved = m_moved;
    for (auto& [bar, atPress] : moved) {
        if (bar->IsRemoved()) continue;
        // Counted before the move, while the bar still belongs to the item whose days off apply.
        const double count = changes.GetWorkingCount(bar->GetItem(), atPress);
        const bool isWithoutWork = m_withoutWork.contains(bar);
        if (!item.GetHandle() || !changes.MoveToItem(*bar, item, isWithoutWork)) {
            entering.PutBack();
            return false;
        }
        // There other days may be off.
        if (!bar->IsRemoved() && bar->KeepsWorkingCount() && !isWithoutWork && count > 0) {
            // Three working days stay three: if one day among them is off in the new item, the bar
            // takes four. These dates replace those of the press, so later steps reckon from them.
            atPress = changes.FindWorkingDates(item, atPress.start, count).value_or(atPress);
        }
    }
    // Once all bars are over, the change joins the places that Cancel puts back.
    m_before.Keep(entering.GetMoved());
    m_moved = std::move(moved);
    return true;
}

// The host has heard of the rows on the way, so it hears of the first one again. It can't refuse that.
void CMoveBars::Cancel() {
    CChartBars& bars = m_chart.Model().bars;
    // Settled before the loop, because the answer changes as soon as the pressed bar itself has
    // gone back.
    const bool areElsewhere = !m_bar.IsRemoved() && &m_bar.GetItem() != &m_firstItem && MayChangeItem();
    for (const NewBarDates& moved : m_moved) {
        if (!areElsewhere || moved.bar->IsRemoved() || !m_firstItem.GetHandle()) continue;
        bars.GetOwner().AllowsParentChange(*moved.bar, m_firstItem);
        // Looked at again, since the host has just been called and may have removed the bar or the
        // item.
        if (!moved.bar->IsRemoved() && m_firstItem.GetHandle()) bars.Changes().PutItem(*moved.bar, m_firstItem);
    }
    // The bars are on their own item again by now, and the base class brings back the dates.
    CPullBars::Cancel();
}

HCURSOR CMoveBars::GetOwnCursor() {
    return m_isRowRefused ? LoadCursorW(nullptr, IDC_NO) : GetSharedCursor(SharedCursor::DragMove);
}

// Only the pulled end moves, so the result may be too short or turned round; callers test it with
// HasLength.
BarDates CResizeBar::DatesAfter(double days) const {
    BarDates dates = m_atPress;
    DATE& pulled = m_end == BarGrip::Start ? dates.start : dates.end;
    pulled = AddDays(pulled, days);
    return dates;
}

bool CResizeBar::PullBy(double days) {
    const BarDates dates = DatesAfter(days);
    // Returning true keeps the pull from counting as refused, so the usual cursor stays.
    if (!HasLength(dates)) return true;  // it stays as short as it was
    const BarLimits limits = m_bar.GetLimits();
    return Resize(m_end == BarGrip::Start ? limits.ClampStart(dates) : limits.ClampEnd(dates));
}

// However quickly the mouse passes the other end, it reaches the last place before that.
POINT CResizeBar::GetReached(POINT point) {
    if (m_chart.Zoomer().IsShown()) return point;
    const RECT body = m_chart.Areas().body;
    // Kept within the body, as the ranges below mustn't end before they begin.
    const long x = std::max(std::min(point.x, body.right - 1), body.left);
    const bool isStart = m_end == BarGrip::Start;
    const auto places = isStart ? std::views::iota(body.left, x + 1) : std::views::iota(x, body.right);
    // A binary search over pixels, which needs the places that pass the test to come first. For
    // the start these are the ones that leave a length, for the end those that are still too
    // short. The result is the first place after them: if a start has length up to 299, the search
    // gives 300 and the line below steps back to 299.
    const auto passed = std::ranges::partition_point(places, [&](long place) {
        const DATE reached = CChartHits(m_chart).NearestDateFrom(m_pulledDate.AtPress(), {place, point.y});
        return HasLength(DatesAfter(DaysBetween(m_pulledDate.AtPress(), reached))) == isStart;
    });
    if (passed == (isStart ? places.begin() : places.end())) return point;  // the other end isn't in view
    return {isStart ? *passed - 1 : *passed, point.y};
}

HCURSOR CResizeBar::GetOwnCursor() { return GetSharedCursor(SharedCursor::SplitColumns); }
