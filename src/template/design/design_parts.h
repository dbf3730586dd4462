// The parts of the control that have colours of their own. Stored designs name them by number: a number never changes
// its meaning, and new parts get new ones.
#pragma once

#include <windows.h>

#include "typelib/ovtrovel.h"

enum DesignPart : long {
    NoPart = 0,
    RowsPart = 1,
    LockedColumnsPart = 2,
    SelectedRowPart = 3,
    HeaderPart = 4,
    SortBarPart = 5,
    SortBarColumnPart = 6,
    FilterBarPart = 7,

    ChartPart = 64,
    SelectedChartRowPart = 65,
    TimeScalePart = 66,
    OverviewPart = 67,

    FirstBackgroundPart = 1024,  // with each value of BackgroundPartEnum added to it
};

// In a design a positive number is the part's ground, and the negative one its text.
bool HasDesignColour(long part);
OLE_COLOR GetDesignColour(ITrovel& control, long part);
void PutDesignColour(ITrovel& control, long part, OLE_COLOR colour);
