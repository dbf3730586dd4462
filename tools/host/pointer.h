// Moves the mouse for whoever plays it.
#pragma once

#include <windows.h>

void MovePointer(POINT place);  // on the screen
