// The whole data of the chart beside a list, without a window: bars, links, notes, what is selected of them, and
// what was changed.
#pragma once

#include "bars/chart_bars.h"
#include "bars/links/links_bars.h"
#include "bars/notes/notes.h"
#include "bars/scheduling/scheduler.h"
#include "bars/selection/chart_selection.h"
#include "bars/undo/undo_manager.h"
#include "model/list_model.h"

// It ends before the list.
struct CChartModel {
    explicit CChartModel(CWindowListItems& items, IBarsOwner& owner = IBarsOwner::Nobody())
        : bars(items, owner, *this) {}
    explicit CChartModel(CListModel& list) : CChartModel(list.items) {}

    CChartBars bars;
    CLinksBars links{bars};
    CNotes notes{bars};
    CScheduler scheduler{bars, links};
    CChartUndoRedoManager undoRedo{bars, links, notes};
    CChartSelection selection{bars, links};
};
