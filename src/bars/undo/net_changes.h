// Leaves out of a step what needs no record: what an update tells of, and what is as it was before.
#pragma once

#include <vector>

#include "bars/undo/undo_record.h"

// The first `settled` are as it left them before: a host may end thousands of updates that have begun together.
void DropNeedless(std::vector<CChartUndoRedoBasicOperation>& records, size_t settled = 0);
