// A cell that shows its value as a bar with a percentage.
#pragma once

#include <windows.h>

struct ClosedEditor;

// Gives the place of its text, with the margins.
RECT DrawProgressBar(const ClosedEditor& cell, HDC dc, RECT room);
