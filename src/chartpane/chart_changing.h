// One change that the user makes in the chart: the host hears when it begins and when it is done.
#pragma once

#include "chartpane/chart_notifications.h"

// Every way out ends it, also a drag that changed nothing.
class CChartChanging {
public:
    CChartChanging(IChartNotifications& notifications, BarOperationEnum operation)
        : m_notifications(notifications), m_operation(operation) {
        m_notifications.OnChartStartChanging(operation);
    }
    ~CChartChanging() { m_notifications.OnChartEndChanging(m_operation); }
    CChartChanging(const CChartChanging&) = delete;
    CChartChanging& operator=(const CChartChanging&) = delete;

private:
    IChartNotifications& m_notifications;
    BarOperationEnum m_operation;
};
