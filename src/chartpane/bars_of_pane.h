// Answers what the bars ask of the chart, and passes on what happens to them.
#pragma once

#include "bars/item/bars_owner.h"

struct IChartNotifications;

class CBarsOfPane final : public IBarsOwner {
public:
    explicit CBarsOfPane(IChartNotifications& notifications) : m_notifications(notifications) {}

    void BarResizing(CItemBar& bar) override;
    void BarResize(CItemBar& bar) override;
    bool AllowsParentChange(CItemBar& bar, CWindowListItem& newItem) override;

private:
    IChartNotifications& m_notifications;
};
