/*
 * Keeps the start of a mark in step with the clock or a set time. The setters end in Update, which
 * stops the timer, starts it again only for a shown mark that follows the clock, and reports a
 * start only when it differs from the last.
 */
#include "timescale/calendar/now_mark.h"

#include <algorithm>

#include "platform/com/variant_text.h"

void CNowMark::SetColor(OLE_COLOR color) {
    m_color = color;
    Update();
}

void CNowMark::SetUnit(UnitEnum unit) {
    m_unit = unit;
    Update();
}

void CNowMark::SetCount(long count) {
    m_count = std::max(count, 1L);
    Update();
}

DATE CNowMark::GetTime() const { return (StandsStill() ? VariantToDateOrNow(m_time) : m_clock.Now()) - m_delay; }

void CNowMark::SetTime(const VARIANT& time) {
    m_time = CVariant(time);
    Update();
}

void CNowMark::SetDelay(double days) {
    m_delay = days;
    Update();
}

void CNowMark::Update() {
    m_timer.Stop();
    if (StandsStill()) return MoveTo(GetTime());
    if (!IsShown()) return;

    const DATE now = m_clock.Now();
    const DATE start = FloorToUnit(now, m_unit, m_weeks);
    m_timer.Start(TimeToWait(now, AddUnits(start, m_unit, m_count)));
    MoveTo(start - m_delay);
}

bool CNowMark::StandsStill() const { return !VariantToText(m_time).empty(); }

void CNowMark::MoveTo(DATE start) {
    if (start == m_start) return;
    m_start = start;
    m_moved();
}

DWORD TimeToWait(DATE now, DATE until) {
    constexpr int64_t kShortest = 1, kLongest = 3600;  // in seconds
    // Limited before the conversion, as a year in milliseconds is more than a DWORD holds. A time
    // already reached still waits 1000 ms.
    return static_cast<DWORD>(std::clamp(SecondsFromDate(until) - SecondsFromDate(now), kShortest, kLongest) * 1000);
}
