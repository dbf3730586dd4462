// Leaves out of a step what needs no record: what an update tells of, and what is as it was before.
#pragma once

#include <vector>

#include "bars/undo/undo_record.h"

void DropNeedless(std::vector<CChartUndoRedoBasicOperation>& records);
