/*
 * Runs a schedule from one bar: it gathers what is linked to it into a net, finds the dates, hands
 * them to the chart in one call and then marks the critical path. A failure before that can mark
 * the bars it concerns instead. Marks are kept in a shared set that each run starts anew, and they
 * hold colours, not options. The getters at the end only read that set, so a changed option shows
 * in them after another run.
 */
#include "bars/scheduling/scheduler.h"

#include <cmath>

#include "bars/chart_changing.h"
#include "bars/chart_model.h"
#include "bars/scheduling/critical_path.h"
#include "bars/scheduling/schedule_dates.h"
#include "bars/scheduling/schedule_rings.h"
#include "platform/com/date.h"
#include "platform/com/host_value.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"
#include "timescale/scale/unit_step.h"

// Keeps the running flag set for as long as it lives, whichever way the run is left. It may be
// made only after the flag was found clear: a nested one would clear it for the outer run when it
// ends.
class CScheduler::CRun {
public:
    explicit CRun(CScheduler& scheduler) : m_scheduler(scheduler) { m_scheduler.m_isRunning = true; }
    ~CRun() { m_scheduler.m_isRunning = false; }
    CRun(const CRun&) = delete;
    CRun& operator=(const CRun&) = delete;

private:
    CScheduler& m_scheduler;
};

CScheduler::CScheduler(CChartBars& bars, CLinksBars& links) : m_bars(bars), m_links(links) {
    for (long option = ovPDMScheduleType; option <= ovPDMCriticalPathLenMethod; option++) {
        m_options[option] = CVariant(0L);
    }
    // These follow the loop, so that it can't reset them to 0. The date is the day on which the
    // scheduler was made, without its time, and doesn't move on by itself.
    m_options[ovPDMScheduleDate] = CVariant::Date(std::floor(CurrentDate()));
    // OLE colours have red in the lowest byte: this is a dark red, and the next one full red.
    m_options[ovPDMErrorColor] = CVariant(0x7FL);
    m_options[ovPDMCycleColor] = CVariant(0xFFL);
    m_options[ovPDMCallHasCycle] = CVariant(false);
}

// An option that was never set gives an empty value, not an error.
CVariant CScheduler::GetOption(long option) const {
    const auto at = m_options.find(option);
    return at == m_options.end() ? CVariant() : at->second;
}

void CScheduler::SetOption(long option, const VARIANT& value) { m_options[option] = CVariant(CHostValue(value).Get()); }

OLE_COLOR CScheduler::GetColour(long option) const { return VariantToLong(GetOption(option)); }

ScheduleResult CScheduler::Schedule(CItemBar& bar) {
    if (m_isRunning) return ScheduleResult::IsRunning;
    if (m_bars.GetModel().undoRedo.Refuses({0}, bar.GetKey())) return ScheduleResult::Done;
    const CRun run(*this);
    // Locals end in reverse order: the step first, then the change, and the running flag last.
    // Whatever the ends of the others set off is therefore still answered with IsRunning.
    PROTECTDELETEDOBJECT protect;
    const CChartChanging changing(m_bars.GetModel(), ovPDM);
    const CChange step(m_bars.Steps());
    if (bar.IsRemoved()) return ScheduleResult::NoBar;
    // The old set is put aside, not emptied, since others may share it. A run that fails thus
    // shows only its own marks.
    const std::shared_ptr<ScheduleMarks> marksBefore = std::exchange(m_marks, std::make_shared<ScheduleMarks>());

    IWorkingTime& time = m_bars.GetOwner().WorkingTime();
    ScheduleNet net;
    ScheduleResult result = BuildScheduleNet(bar, m_links, time, net);
    if (result != ScheduleResult::Done) {
        MarkFailure(net, result, {});
        return result;
    }
    const std::optional<int> start = FindStartBar(net, bar);
    if (!start) return ScheduleResult::NoStart;

    // Any type but 1 and 2 leaves the anchor as it is by default, and the date option is then not
    // read.
    ScheduleAnchor anchor;
    const long type = VariantToLong(GetOption(ovPDMScheduleType));
    if (type == 1 || type == 2) {
        anchor = {type == 1 ? ScheduleAnchor::StartOn : ScheduleAnchor::EndOn,
                  DaysOf(VariantToDateOrNow(GetOption(ovPDMScheduleDate)))};
    }
    const double span = m_bars.GetEmptyBarSpan();
    CScheduleDates dates(net, time, span);
    result = dates.Find(*start, anchor);
    if (result != ScheduleResult::Done) {
        MarkFailure(net, result, {*start, dates.FailedBar()});
        return result;
    }

    CBarPlan plan(time);
    for (size_t at = 0; at < net.bars.size(); at++) {
        const ScheduledBar& scheduled = net.bars[at];
        if (scheduled.isJoint) continue;
        const BarDates& placed = dates.DatesOf(static_cast<int>(at));
        // The span that went into the search is taken off the end again, but not beyond the start.
        // With a span of 1, 10 to 13 becomes 10 to 12, and 10 to 10.5 becomes 10 to 10.
        const BarDates found{DateOfDays(placed.start), DateOfDays(std::max(placed.start, placed.end - span))};
        // What only a phase has brought along stays, unless a tie pulls it.
        if (scheduled.isApart && AreNear(found, scheduled.bar->GetDates())) continue;
        plan.Lead(*scheduled.bar, found);
    }
    // Needs all leading bars in the plan first; the changes are then read from the plan, not from
    // the net.
    plan.FollowTies();
    std::vector<NewBarDates> changes;
    for (const PlannedBar* planned : plan.GetChanges()) changes.push_back({planned->bar, planned->after});
    if (!m_bars.Changes().PutDates(changes)) return ScheduleResult::NoDates;
    // Comes after the dates are put: the net holds none itself, so the path has only its bars to
    // go by.
    MarkCriticalPath(net);
    // Equal marks get their old pointer back, because PutMarks tells sets apart by pointer and
    // would repaint for an equal copy.
    if (*m_marks == *marksBefore) m_marks = marksBefore;  // which undo may hold already
    return result;
}

void CScheduler::MarkFailure(const ScheduleNet& net, ScheduleResult result, const FailedBars& failed) {
    if (static_cast<int>(result) >= 0) return;
    // Bars named by the net come before the start bar, which is marked only when there are none.
    // The cycle option replaces the start bar by the whole ring, if the search knows a bar in it.
    if (!net.errors.empty()) {
        for (const CItemBar* bar : net.errors) m_marks->bars[bar->GetNumber()].colour = GetColour(ovPDMErrorColor);
    } else if (failed.start != -1) {
        std::vector<int> bars{failed.start};
        if (VariantToBool(GetOption(ovPDMCallHasCycle)) && failed.inRing != -1) bars = FindRing(net, failed.inRing);
        for (int bar : bars) {
            if (net.bars[bar].isJoint) continue;
            m_marks->bars[net.bars[bar].bar->GetNumber()].colour = GetColour(ovPDMCycleColor);
        }
    }
}

void CScheduler::MarkCriticalPath(const ScheduleNet& net) {
    const OLE_COLOR on = GetColour(ovPDMCriticalPathBarColor), off = GetColour(ovPDMCriticalPathOffBarColor);
    const OLE_COLOR linkOn = GetColour(ovPDMCriticalPathLinkColor), linkOff = GetColour(ovPDMCriticalPathOffLinkColor);
    // A colour of 0 means none, so without any of the four the path isn't even searched for.
    if (!on && !off && !linkOn && !linkOff) return;
    const PathLength method =
        VariantToLong(GetOption(ovPDMCriticalPathLenMethod)) ? PathLength::Span : PathLength::BusyTime;
    const CriticalPath path = FindCriticalPath(net, method, m_bars.GetOwner().WorkingTime());

    for (const ScheduledBar& bar : net.bars) {
        // Every bar gets the off colour first, and those on the path are overwritten below; the
        // other order would lose them.
        if (!bar.isJoint) m_marks->bars[bar.bar->GetNumber()].colour = off;
    }
    // The flag is set even where the bar colour is 0, so a path that only colours links still
    // tells its bars.
    for (const CItemBar* bar : path.bars) m_marks->bars[bar->GetNumber()] = {on, true};
    if (linkOff) {
        for (const ScheduledBar& bar : net.bars) {
            for (const CLinkBars* link : m_links.LinksOf(*bar.bar)) {
                // Both ends have to be in the net. Such a link is met from each end, and the
                // second time writes the same mark.
                const bool isWhole = link->HasBars() && net.Find(*link->GetOther(*bar.bar)) != -1;
                if (isWhole) m_marks->links[link->GetNumber()] = {linkOff, ScheduleMarks::Scheduled};
            }
        }
    }
    // Without a colour of their own, links on the path must not keep the off colour from above:
    // they go back to having no mark.
    for (const CLinkBars* link : path.links) m_marks->links.erase(link->GetNumber());
    if (linkOn) {
        for (const CLinkBars* link : path.links) m_marks->links[link->GetNumber()] = {linkOn, ScheduleMarks::Critical};
    }
}

void CScheduler::PutMarks(std::shared_ptr<ScheduleMarks> marks) {
    // The right side is read after the exchange, so this compares the old pointer with the new
    // one.
    if (std::exchange(m_marks, std::move(marks)) != m_marks) m_bars.GetOwner().Repaint();
}

// The last value is no colour but the length method, which the same call reads as a number.
std::array<OLE_COLOR, 5> CScheduler::GetPathLook() const {
    return {GetColour(ovPDMCriticalPathBarColor), GetColour(ovPDMCriticalPathOffBarColor),
            GetColour(ovPDMCriticalPathLinkColor), GetColour(ovPDMCriticalPathOffLinkColor),
            GetColour(ovPDMCriticalPathLenMethod)};
}

// Marks are looked up by number, and 0 says that the run gave this bar no colour.
OLE_COLOR CScheduler::ColourOf(const CItemBar& bar) const {
    const auto at = m_marks->bars.find(bar.GetNumber());
    return at == m_marks->bars.end() ? 0 : at->second.colour;
}

OLE_COLOR CScheduler::ColourOf(const CLinkBars& link) const {
    const auto at = m_marks->links.find(link.GetNumber());
    return at == m_marks->links.end() ? 0 : at->second.colour;
}

ScheduleMarks::Emphasis CScheduler::EmphasisOf(const CLinkBars& link) const {
    const auto at = m_marks->links.find(link.GetNumber());
    return at == m_marks->links.end() ? ScheduleMarks::Plain : at->second.emphasis;
}

// Tells what the current marks say; nothing is computed here, so bars moved since then don't
// change the answer.
bool CScheduler::IsOnCriticalPath(const CItemBar& bar) const {
    const auto at = m_marks->bars.find(bar.GetNumber());
    return at != m_marks->bars.end() && at->second.isCritical;
}
