// Answers what the bars ask of the chart, and passes on what happens to them.
#pragma once

#include "bars/item/bars_owner.h"

class CTimeAxis;
struct IChartNotifications;

class CBarsOfPane final : public IBarsOwner, private IWorkingTime {
public:
    CBarsOfPane(IChartNotifications& notifications, CTimeAxis& time) : m_notifications(notifications), m_time(time) {}

    IWorkingTime& WorkingTime() override { return *this; }
    void BarResizing(CItemBar& bar) override;
    void BarResize(CItemBar& bar) override;
    bool AllowsParentChange(CItemBar& bar, CWindowListItem& newItem) override;

private:
    std::optional<DATE> Add(const CWindowListItem& item, DATE from, double duration) override;
    double Between(const CWindowListItem& item, const BarDates& dates) override;
    std::vector<DateSpan> WorkingSpans(const CWindowListItem& item, const BarDates& dates) override;
    std::vector<DateSpan> NonworkingSpans(const CWindowListItem& item, const BarDates& dates) override;

    IChartNotifications& m_notifications;
    CTimeAxis& m_time;
};
