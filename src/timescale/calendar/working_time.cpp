/*
 * Answers questions about working time from blocks of whole days, each learned once and then kept
 * in the maps of CWorkingTime. Every question makes a CSearch, which picks the map of the calendar
 * or of the item and fills in the blocks it meets. Add walks over them with Move; Between and
 * WorkingSpans collect from them with Visit, and NonworkingSpans returns the gaps that
 * WorkingSpans leaves. Time is counted in whole seconds inside and turned into dates only at the
 * edges. Kept blocks hold for one version of the calendar and, for items, one step.
 */
#include "timescale/calendar/working_time.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int64_t kDay = 86400;
constexpr double kMostDays = 1e7;         // more than there are dates
constexpr int64_t kLongestBreak = 10000;  // days after which nobody comes back to work
constexpr ULONGLONG kPatience = 1000;

}  // namespace

// One question: it learns which time is worked where nobody has asked before, until its patience ends.
class CWorkingTime::CSearch {
public:
    // The maps are emptied before m_blocks is set, since emptying m_ofItems later would leave it
    // pointing at nothing.
    CSearch(CWorkingTime& time, const IOwnWorkingTime* own) : m_time(time), m_own(own), m_began(time.m_clock.Ticks()) {
        if (time.m_version != time.m_calendar.GetVersion()) {
            time.m_version = time.m_calendar.GetVersion();
            time.m_ofCalendar.clear();
            time.m_ofItems.clear();
        }
        // Bounds the memory for keys: beyond this many, all are forgotten and learned again when
        // asked for.
        constexpr size_t kMostItems = 1000;
        if (time.m_ofItems.size() > kMostItems) time.m_ofItems.clear();
        m_blocks = own ? &time.m_ofItems[own->Key()] : &time.m_ofCalendar;
        // A formula takes a hundred times as long as a look into the calendar.
        m_length = (!own ? 1024 : time.m_ownStep < 3600 ? 1 : 16) * kDay;
    }

    // Needs `left` above 0. Later blocks that hold less than `left` are taken off as a whole; the
    // first one is read span by span, as part of it may lie behind `from`.
    std::optional<int64_t> Move(int64_t from, int64_t left, int direction) {
        const bool isForward = direction > 0;
        const int64_t first = IndexOf(from);
        int64_t lastWorked = first;
        for (int64_t index = first;; index += direction) {
            const Block* block = At(index);
            // With blocks of 1024 days, nine steps without work (9216 days) go on, and the tenth
            // (10240) gives up.
            if (!block || std::abs(index - lastWorked) * m_length > kLongestBreak * kDay) return {};
            if (block->worked) lastWorked = index;
            // Not for an equal amount: then the result is the end of the last span in this block,
            // not a place in a later one.
            if (index != first && block->worked < left) {
                left -= block->worked;
                continue;
            }
            for (size_t i = 0; i < block->spans.size(); ++i) {
                // Going back, the spans are read from the last to the first.
                const Span& span = block->spans[isForward ? i : block->spans.size() - 1 - i];
                const int64_t start = isForward ? std::max(span.start, from) : span.start;
                const int64_t end = isForward ? span.end : std::min(span.end, from);
                if (start >= end) continue;
                // From 10:00 in a span from 8:00 to 12:00, one hour forward gives 11:00 and one
                // hour back gives 9:00. Two hours forward give 12:00, the end of this span rather
                // than the start of the next.
                if (end - start >= left) return isForward ? start + left : end - left;
                left -= end - start;
            }
        }
    }

    // What `take` gets may touch the span before. Whole blocks are given to `takeBlock`, which may refuse them.
    template <class Take, class TakeBlock>
    void Visit(int64_t from, int64_t to, Take take, TakeBlock takeBlock) {
        for (int64_t index = IndexOf(from); index * m_length < to; ++index) {
            const Block* block = At(index);
            // The rest can't be learned, so it is handed over as one worked span.
            if (!block) return take(Span{std::max(from, index * m_length), to});
            // Only a block that lies wholly inside the range may be taken by its sum; the others
            // are cut to the range below.
            if (from <= index * m_length && (index + 1) * m_length <= to && takeBlock(*block)) continue;
            for (const Span& span : block->spans) {
                const Span seen = {std::max(span.start, from), std::min(span.end, to)};
                if (seen.start < seen.end) take(seen);
            }
        }
    }

private:
    // Rounds down, where the division alone rounds towards zero: second -1 belongs to block -1,
    // not to block 0.
    int64_t IndexOf(int64_t second) const { return second / m_length - (second % m_length < 0); }

    // Null beyond the dates that there are, and when it takes too long.
    const Block* At(int64_t index) {
        // Known blocks are returned before the clock is read, so they can be had even when
        // patience has ended.
        const auto found = m_blocks->find(index);
        if (found != m_blocks->end()) return &found->second;
        const int64_t days = m_length / kDay;
        if (index * days > LatestDate || (index + 1) * days < EarliestDate) return nullptr;
        // Looked at between blocks only: a block once begun is learned to its end, and no half of
        // one is kept.
        if (m_time.m_clock.Ticks() - m_began > kPatience) return nullptr;

        Block block;
        for (int64_t day = index * days; day < (index + 1) * days; ++day) {
            m_own ? LearnFromItem(block, day) : LearnFromCalendar(block, day);
        }
        // Entries of a map stay in place when others are added, so the pointer outlasts later
        // calls.
        return &m_blocks->emplace(index, std::move(block)).first->second;
    }

    void LearnFromCalendar(Block& block, int64_t day) const {
        const CNonworkingTime& calendar = m_time.m_calendar;
        if (calendar.IsDay(static_cast<DATE>(day))) return;
        // Without non-working hours, one span does for the whole day.
        if (!calendar.GetHours()) return AddSpan(block, {day * kDay, (day + 1) * kDay});
        for (int hour = 0; hour < 24; ++hour) {
            const int64_t start = day * kDay + hour * 3600;
            if (!calendar.IsHour(hour)) AddSpan(block, {start, start + 3600});
        }
    }

    // The answer for the start of a step counts for all of it. Steps begin anew at midnight and
    // the last is cut there: with 7 hours they start at 0, 7, 14 and 21, the last one 3 hours
    // long.
    void LearnFromItem(Block& block, int64_t day) const {
        const int64_t end = (day + 1) * kDay;
        for (int64_t start = day * kDay; start < end; start += m_time.m_ownStep) {
            if (m_own->IsNonworking(DateFromSeconds(start))) continue;
            AddSpan(block, {start, std::min(start + m_time.m_ownStep, end)});
        }
    }

    // Spans must come in order of time, since only the last one is looked at: the hours from 8 to
    // 12 become one span.
    static void AddSpan(Block& block, const Span& span) {
        block.worked += span.end - span.start;
        if (!block.spans.empty() && block.spans.back().end == span.start) {
            block.spans.back().end = span.end;
        } else {
            block.spans.push_back(span);
        }
    }

    CWorkingTime& m_time;
    // Null for the calendar's own time.
    const IOwnWorkingTime* m_own;
    ULONGLONG m_began;
    // Points into the maps of m_time, which must not be emptied during the search.
    Blocks* m_blocks;
    // The keys of a map count in this length, so it must be the same for as long as the map is
    // kept.
    int64_t m_length;  // of a block, in seconds
};

std::optional<DATE> CWorkingTime::Add(DATE date, double days, const IOwnWorkingTime* own) {
    // Written as a negation so that a NaN is turned away too.
    if (date == NoDate || !(std::abs(days) < kMostDays)) return {};
    const int64_t duration = std::llround(std::abs(days) * kDay);
    // Less than half a second moves nothing, even off non-working time.
    if (!duration) return date;
    const auto moved = CSearch(*this, own).Move(SecondsFromDate(ClampDate(date)), duration, days < 0 ? -1 : 1);
    if (!moved) return {};
    return ClampDate(DateFromSeconds(*moved));
}

double CWorkingTime::Between(DATE start, DATE end, const IOwnWorkingTime* own) {
    int64_t worked = 0;
    CSearch(*this, own)
        .Visit(
            SecondsFromDate(ClampDate(start)), SecondsFromDate(ClampDate(end)),
            [&](const Span& span) { worked += span.end - span.start; },
            [&](const Block& block) {
                // Spares a look at each span of a block.
                worked += block.worked;
                return true;
            });
    return worked / static_cast<double>(kDay);
}

std::vector<DateSpan> CWorkingTime::WorkingSpans(DATE start, DATE end, const IOwnWorkingTime* own) {
    std::vector<DateSpan> spans;
    CSearch(*this, own)
        .Visit(
            SecondsFromDate(ClampDate(start)), SecondsFromDate(ClampDate(end)),
            [&](const Span& span) {
                const DateSpan dates = {DateFromSeconds(span.start), DateFromSeconds(span.end)};
                // Joins what the border of two blocks has cut. Both dates come from the same
                // second, so they compare as equal.
                if (!spans.empty() && spans.back().end == dates.start) {
                    spans.back().end = dates.end;
                } else {
                    spans.push_back(dates);
                }
            },
            [](const Block&) { return false; });
    // Blocks are refused above because the spans themselves are wanted, not their sum.
    return spans;
}

std::vector<DateSpan> CWorkingTime::NonworkingSpans(DATE start, DATE end, const IOwnWorkingTime* own) {
    std::vector<DateSpan> spans;
    // Drops gaps of no length, as when the range starts with working time.
    const auto add = [&](DATE from, DATE to) {
        if (DateLess(from, to)) spans.push_back({from, to});
    };
    for (const DateSpan& working : WorkingSpans(start, end, own)) {
        // `start` moves along as the end of the work seen so far. From Friday to Monday with a
        // free weekend, Friday leaves no gap before it, and the last call adds Saturday to Monday.
        add(start, working.start);
        start = working.end;
    }
    add(start, end);
    return spans;
}

bool CWorkingTime::IsNonworking(DATE date) const {
    return m_calendar.IsDay(date) || m_calendar.IsHour(PartsOfDate(date).hour);
}

void CWorkingTime::SetOwnStep(int seconds) {
    // A step of 0 would keep LearnFromItem in its loop for ever.
    if (seconds == m_ownStep || seconds < 1) return;
    m_ownStep = seconds;
    // What was learned with the old step may differ in its answers and in the length of its
    // blocks.
    m_ofItems.clear();
}

std::wstring SpansToText(const std::vector<DateSpan>& spans) {
    std::wstring text;
    for (const DateSpan& span : spans) {
        if (!text.empty()) text += L"\r\n";
        text += DateLiteral(span.start) + L" - " + DateLiteral(span.end);
    }
    return text;
}
