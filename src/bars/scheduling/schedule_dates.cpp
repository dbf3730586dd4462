#include "bars/scheduling/schedule_dates.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>
#include <utility>

#include "bars/item/item_bar.h"
#include "platform/com/date.h"

ScheduleResult CScheduleDates::Find(int start, const ScheduleAnchor& anchor) {
    CTiedBars& bars = m_places.bars;
    const DATE present = bars.PresentDates(start).start;
    m_start = start;
    m_aim = anchor;
    if (IsKept()) m_aim.date = bars.DatesFrom(start, present).start;
    m_base = bars.PresentDates(m_net.roots.front()).start;
    // First as if nothing held the bars: where that keeps all limits, they don't matter.
    ScheduleResult result = MoveWithLeaders();
    m_isLimited = result == ScheduleResult::Done && bars.ReadLimits() && !bars.AreLimitsKept(m_found);
    if (m_isLimited) {
        if (IsKept()) {
            m_aim.date = present;
            bars.Hold(start);
        }
        result = MoveWithLeaders();
    }
    return result;
}

// Leaders that go along with their followers may stand in the way: then they stay behind.
ScheduleResult CScheduleDates::MoveWithLeaders() {
    const DATE base = m_base;
    const ScheduleAnchor aim = m_aim;
    const ScheduleResult result = MoveUntilSettled();
    const bool isRight = result == ScheduleResult::Done && (!IsKept() || DatesNear(m_aim.date, aim.date));
    if (isRight || m_places.AreLeadersReleased()) return result;
    m_places.ReleaseLeaders();
    m_base = base;
    m_aim = aim;
    return MoveUntilSettled();
}

// Over days off a plan may lie in more than one way, by where the search begins and which bar leads it. It is found
// when another run changes nothing.
ScheduleResult CScheduleDates::MoveUntilSettled() {
    constexpr int MostRounds = 6;
    CTiedBars& bars = m_places.bars;
    const bool countsWork = bars.CountAnyWork();
    std::pair begun(m_base, m_aim.date);
    const ScheduleResult result = MoveFirst();
    if (result != ScheduleResult::Done) return result;
    m_found = bars.AllDates();
    for (int round = 1; round < MostRounds; round++) {
        if (IsKept()) m_aim.date = m_found[m_start].start;
        const bool isOther = OrderRoots();
        const std::pair next(m_base, m_aim.date);
        if (!isOther && (!countsWork || next == begun)) break;
        begun = next;
        if (MoveFirst() != ScheduleResult::Done || m_found == bars.AllDates()) break;
        m_found = bars.AllDates();
    }
    return result;
}

// The roots as another run would find them: the first one leads it. False when they have stood so in this one.
bool CScheduleDates::OrderRoots() {
    const auto isBefore = [&](int one, int other) {
        const BarDates &a = m_found[one], &b = m_found[other];
        if (!DatesNear(a.start, b.start)) return a.start < b.start;
        if (!DatesNear(a.end, b.end)) return a.end > b.end;
        return BarOrder()(m_net.bars[one].bar, m_net.bars[other].bar);
    };
    const std::vector<int> before = m_net.roots;
    std::ranges::sort(m_net.roots, isBefore);
    m_base = m_found[m_net.roots.front()].start;
    return m_net.roots != before;
}

// Moves the first bar until the plan lies where it shall. What follows goes along, but over days off not always as far:
// then the nearest place counts.
ScheduleResult CScheduleDates::MoveFirst() {
    constexpr int MostSteps = 24, MostIdle = 6;
    struct Place {
        DATE base;
        double days;  // by which the plan has to go on, or back
        bool isRefused;
    };
    std::optional<Place> early, late, nearest;
    CTiedBars& bars = m_places.bars;
    bars.wait.reset();
    double missed = std::numeric_limits<double>::max();
    for (int step = 0, idle = 0; step < MostSteps && idle < MostIdle; step++) {
        const ScheduleResult result = m_places.Place(m_base);
        const bool isRefused = result == ScheduleResult::BarDoesNotFit || result == ScheduleResult::RootDoesNotFit;
        if (result != ScheduleResult::Done && !(isRefused && bars.excess > 0)) return result;
        double days = isRefused ? -bars.excess : MissesBy();
        if (DatesNear(days, 0)) {
            if (!late || !late->isRefused || late->base - m_base <= 1) return result;
            days = 1;  // a later place may keep the limits, too
        }
        const Place place = {m_base, days, isRefused};
        if (days > 0 && (!nearest || days < nearest->days)) nearest = place;
        (days > 0 ? early : late) = place;
        if (early && late && late->base - early->base <= 1) break;

        // A step that brought it no nearer was too short.
        idle = DateLess(std::abs(days), missed) ? 0 : idle + 1;
        missed = std::min(missed, std::abs(days));
        const int first = m_net.roots.front();
        m_base = step == 0 && !isRefused ? bars.Add(first, m_base, bars.Distance(first, m_base, m_base + days))
                                         : m_base + std::copysign(missed * (1 << idle), days);
        if (early && late && (m_base <= early->base || m_base >= late->base)) {
            m_base = early->base + std::max(1.0, std::floor((late->base - early->base) / 2));
        }
    }
    if (!nearest && m_aim.kind == ScheduleAnchor::EndOn && m_isLimited) return RefuseEnd();
    if (!nearest) nearest = late;
    m_base = nearest->base;
    if (nearest->days > 0 && !bars.IsHeld(m_start) && m_aim.kind != ScheduleAnchor::EndOn) {
        bars.wait = {IsKept() ? std::optional(m_start) : std::nullopt, m_aim.date};
        if (m_places.Place(m_base) == ScheduleResult::Done) return ScheduleResult::Done;
        bars.wait.reset();
    }
    return m_places.Place(m_base);
}

// However early the plan starts, limits keep some of its bars too late.
ScheduleResult CScheduleDates::RefuseEnd() {
    int last = m_start;
    for (int bar = 0; bar < static_cast<int>(m_net.bars.size()); bar++) {
        if (!m_net.bars[bar].isApart && m_places.bars.DatesOf(bar).end > m_places.bars.DatesOf(last).end) last = bar;
    }
    m_places.BlameLimitOf(last);
    return ScheduleResult::BarDoesNotFit;
}

// In days of the calendar: how much later the plan has to lie.
double CScheduleDates::MissesBy() const {
    const CTiedBars& bars = m_places.bars;
    if (IsKept()) return m_aim.date - bars.DatesOf(m_start).start;
    auto [start, end] = bars.DatesOf(m_start);
    for (size_t bar = 0; bar < m_net.bars.size(); bar++) {
        if (m_net.bars[bar].isApart) continue;
        const BarDates& dates = bars.DatesOf(static_cast<int>(bar));
        start = std::min(start, dates.start);
        end = std::max(end, dates.end);
    }
    return m_aim.date - (m_aim.kind == ScheduleAnchor::StartOn ? start : end);
}
