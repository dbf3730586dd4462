// The system goes on when a window procedure that it calls by itself fails, as for WM_PAINT: nobody would notice.
#pragma once

#include <windows.h>

// An access violation in the library's code tells where, and ends the process.
void EndAtFaultsIn(HMODULE library);
