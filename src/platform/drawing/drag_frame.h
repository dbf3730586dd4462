// The frame that the user pulls around what is to be selected.
#pragma once

#include <windows.h>

void PaintDragFrame(HDC dc, const RECT& frame, const RECT& within);
