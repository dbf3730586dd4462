// Items whose days off are their own, as the chart shows them: a formula tells them, bars of theirs may stand for more,
// and a second formula is for the time inside of magnified units.
#pragma once

#include "bars/item/item_working_time.h"

class CTimeAxis;
struct ChartSettings;

class CDaysOffOfItems {
public:
    CDaysOffOfItems(CTimeAxis& time, const ChartSettings& settings);

    // Null for an item that goes by the chart's calendar, as does one whose formulas can't be used. The budget is for
    // all that is asked of it: a painting has one for all rows.
    std::unique_ptr<IOwnWorkingTime> Of(const CWindowListItem& item, EXPR::CBudget& budget);

private:
    CTimeAxis& m_time;
    const ChartSettings& m_settings;
    CItemWorkingTime m_units;
    CTextCache<CDateCondition> m_insideZooms;
};
