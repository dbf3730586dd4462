// What the members of items ask of the chart: it owns the types of bars, the links and the undo queue.
#pragma once

class CChartBars;
class CChartSelection;
class CChartUndoRedoManager;
class CLinksBars;
class CScheduler;

struct IChartView {
    virtual ~IChartView() = default;

    virtual CChartBars& Bars() = 0;
    virtual CLinksBars& Links() = 0;
    virtual CScheduler& Scheduler() = 0;
    virtual CChartUndoRedoManager& UndoRedo() = 0;
    virtual CChartSelection& SelectedObjects() = 0;
};
