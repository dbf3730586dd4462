// One change of the chart, by the user or by a call: the host hears when it begins and when it is done.
#pragma once

#include "bars/chart_model.h"

// Every way out ends it, also a drag that changed nothing.
class CToldChange {
public:
    CToldChange(IBarsOwner& owner, BarOperationEnum operation) : m_owner(owner), m_operation(operation) {
        m_owner.StartChanging(operation);
    }
    ~CToldChange() {
        Guarded([this] { m_owner.EndChanging(m_operation); });
    }
    CToldChange(const CToldChange&) = delete;
    CToldChange& operator=(const CToldChange&) = delete;

private:
    IBarsOwner& m_owner;
    BarOperationEnum m_operation;
};

// One step to undo, with all that the host changes as it hears of it.
class CChartChanging {
public:
    CChartChanging(CChartModel& chart, BarOperationEnum operation)
        : m_block(chart.undoRedo), m_told(chart.bars.GetOwner(), operation) {}

private:
    const CUndoBlock m_block;
    const CToldChange m_told;
};
