// A cell that shows its value as a bar with a percentage.
#pragma once

#include <windows.h>

struct ClosedEditor;

void DrawProgressBar(const ClosedEditor& cell, HDC dc, RECT room);
