// Leaves out of a step what needs no record: what an update tells of, what is as it was before, and new names alone.
#pragma once

#include <vector>

#include "bars/undo/undo_record.h"

void DropNeedless(std::vector<CChartUndoRedoBasicOperation>& records);
