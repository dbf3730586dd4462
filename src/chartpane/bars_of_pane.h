// Answers what the bars ask of the chart, and passes on what happens to them.
#pragma once

#include "bars/item/bars_owner.h"

class CTimeAxis;
class CViewBars;
struct IChartNotifications;

class CBarsOfPane final : public IBarsOwner, private IWorkingTime {
public:
    CBarsOfPane(IChartNotifications& notifications, CTimeAxis& time, const CViewBars& types)
        : m_notifications(notifications), m_time(time), m_types(types) {}

    const CViewItemBar* FindTypeDefaults(const std::wstring& type) override;
    bool AreTypesOverlaid(const std::wstring& type, const std::wstring& other) override;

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
    const CViewBars& m_types;
};
