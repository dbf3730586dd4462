// The whole data of the chart beside a list, without a window: bars, links, notes, what is selected of them, and
// what was changed.
#pragma once

#include "bars/chart_bars.h"
#include "bars/links/links_bars.h"
#include "bars/notes/notes.h"
#include "bars/scheduling/scheduler.h"
#include "bars/selection/chart_selection.h"
#include "bars/undo/undo_manager.h"

// Who shows the chart answers and hears it. The defaults are those of a chart that nobody shows.
struct IChartOwner : IBarsOwner, ILinksOwner, INotesOwner, ISelectionOwner, IUndoView {};

// It ends before the items.
struct CChartModel {
    CChartModel(CWindowListItems& items, IChartOwner& owner)
        : bars(items, owner),
          links(bars, owner),
          notes(bars, owner),
          undoRedo(bars, links, notes, owner),
          selection(bars, links, owner) {}

    CChartBars bars;
    CLinksBars links;
    CNotes notes;
    CScheduler scheduler{bars, links};
    CChartUndoRedoManager undoRedo;
    CChartSelection selection;
};
