// One change of the chart, by the user or by a call: the host hears when it begins and when it is done.
#pragma once

#include "bars/item/bars_owner.h"

// Every way out ends it, also a drag that changed nothing.
class CChartChanging {
public:
    CChartChanging(IBarsOwner& owner, BarOperationEnum operation) : m_owner(owner), m_operation(operation) {
        m_owner.StartChanging(operation);
    }
    ~CChartChanging() { m_owner.EndChanging(m_operation); }
    CChartChanging(const CChartChanging&) = delete;
    CChartChanging& operator=(const CChartChanging&) = delete;

private:
    IBarsOwner& m_owner;
    BarOperationEnum m_operation;
};
