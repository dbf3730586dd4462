// Leaves out of a step what is as it was before: changes that were taken back, bars that went and came again.
#pragma once

#include <vector>

#include "bars/undo/undo_record.h"

void DropUnchanged(std::vector<CChartUndoRedoBasicOperation>& records);
