/*
 * Sorts what a host adds into whole days, valid formulas by their text, and formulas that can't be
 * used. Add and Remove read a value in the same way, so what was added is found again under the
 * same key. Both raise the version even when nothing was inserted or erased.
 */
#include "timescale/calendar/nonworking_time.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "platform/com/host_value.h"
#include "platform/com/variant_text.h"

namespace {

// The day that the host means; none for a text that is no date, which is a formula.
std::optional<DATE> DayOf(const VARIANT& given) {
    const std::optional<DATE> date = given.vt == VT_BSTR ? VariantToDate(given) : VariantToDateOrNow(given);
    // A text that gives no date counts as 0 here, so it becomes a formula just like a time alone,
    // such as 0.5 for noon.
    const bool isTimeAlone = given.vt == VT_BSTR && date.value_or(0) < 1;
    return isTimeAlone ? std::nullopt : std::optional(std::floor(ClampDate(*date)));
}

}  // namespace

void CNonworkingTime::Add(const VARIANT& given) {
    const CHostValue date(given);
    if (const std::optional<DATE> day = DayOf(date)) {
        m_dates.insert(*day);
    } else {
        // Only a VT_BSTR comes here, because DayOf has a day for every other type; that makes
        // reading bstrVal valid.
        CDateCondition condition{std::wstring(ViewOf(date->bstrVal))};
        if (condition.IsValid()) {
            m_conditions.insert_or_assign(condition.GetText(), std::move(condition));
        } else {
            m_wrongFormulas.insert(condition.GetText());
        }
    }
    ++m_version;
}

void CNonworkingTime::Remove(const VARIANT& given) {
    const CHostValue date(given);
    if (const std::optional<DATE> day = DayOf(date)) {
        m_dates.erase(*day);
    } else if (const auto found = m_conditions.find(ViewOf(date->bstrVal)); found != m_conditions.end()) {
        m_conditions.erase(found);
    } else if (const auto wrong = m_wrongFormulas.find(ViewOf(date->bstrVal)); wrong != m_wrongFormulas.end()) {
        m_wrongFormulas.erase(wrong);
    }
    ++m_version;
}

void CNonworkingTime::Clear() {
    m_dates.clear();
    m_conditions.clear();
    m_wrongFormulas.clear();
    ++m_version;
}

// The mask is asked first, so formulas run only for weekdays that it leaves open.
bool CNonworkingTime::IsDay(DATE date) const { return m_days >> WeekDayOf(date) & 1 || IsDate(date); }

bool CNonworkingTime::IsDate(DATE date) const {
    if (!m_dates.empty() && m_dates.contains(std::floor(ClampDate(date)))) return true;
    return std::ranges::any_of(m_conditions, [&](const auto& each) { return each.second.IsTrue(date); });
}
