// Items whose working time is their own: a formula tells their days off, and bars of theirs may stand for more.
#pragma once

#include <map>
#include <memory>
#include <string>

#include "timescale/calendar/date_condition.h"
#include "timescale/calendar/working_time.h"

class CTimeAxis;
class CWindowListItem;
struct ChartSettings;

class CDaysOffOfItems {
public:
    CDaysOffOfItems(const CTimeAxis& time, const ChartSettings& settings) : m_time(time), m_settings(settings) {}

    // Null for an item that goes by the chart's calendar, as does one whose formulas can't be understood.
    std::unique_ptr<IOwnWorkingTime> Of(const CWindowListItem& item);

private:
    const CDateCondition* FindCondition(const std::wstring& formula);

    const CTimeAxis& m_time;
    const ChartSettings& m_settings;
    std::map<std::wstring, CDateCondition> m_conditions;  // by their formulas, which many items share
};
