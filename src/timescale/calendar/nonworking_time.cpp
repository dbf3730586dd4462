#include "timescale/calendar/nonworking_time.h"

#include <algorithm>
#include <cmath>

#include "platform/com/host_value.h"
#include "platform/com/variant_text.h"

namespace {

DATE KeyOf(DATE date) { return std::floor(ClampDate(date)); }

}  // namespace

void CNonworkingTime::Add(const VARIANT& given) {
    const CHostValue date(given);
    if (date->vt != VT_BSTR) {
        m_dates.insert(KeyOf(VariantToDateOrNow(date)));
    } else {
        CDateCondition condition{std::wstring(ViewOf(date->bstrVal))};
        if (condition.IsValid()) m_conditions.insert_or_assign(condition.GetText(), std::move(condition));
    }
    ++m_version;
}

void CNonworkingTime::Remove(const VARIANT& given) {
    const CHostValue date(given);
    if (date->vt != VT_BSTR) {
        m_dates.erase(KeyOf(VariantToDateOrNow(date)));
    } else if (const auto found = m_conditions.find(ViewOf(date->bstrVal)); found != m_conditions.end()) {
        m_conditions.erase(found);
    }
    ++m_version;
}

void CNonworkingTime::Clear() {
    m_dates.clear();
    m_conditions.clear();
    ++m_version;
}

bool CNonworkingTime::IsDay(DATE date) const { return m_days >> WeekDayOf(date) & 1 || IsDate(date); }

bool CNonworkingTime::IsDate(DATE date) const {
    if (!m_dates.empty() && m_dates.contains(KeyOf(date))) return true;
    return std::ranges::any_of(m_conditions, [&](const auto& each) { return each.second.IsTrue(date); });
}
