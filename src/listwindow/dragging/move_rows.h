// The user drags rows to another place of the tree. They follow the mouse, and the others make room where they would
// come down; nothing changes its parent before the button goes up.
#pragma once

#include <windows.h>

#include "model/handle_table.h"
#include "typelib/ovtrovel.h"

class CListWithChart;
struct MousePress;

// `rested` is how many milliseconds the mouse stayed where it was pressed.
void MoveRows(CListWithChart& view, HITEM pressed, const MousePress& press, ULONGLONG rested, AutoDragEnum mode);
