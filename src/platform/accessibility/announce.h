// Tells screen readers what has happened to a part of a window, so that they follow the keyboard. They ask for the part by
// its handle, see CElement::PlaceOf; without one it is the window.
#pragma once

#include <windows.h>

void Announce(HWND window, DWORD event, long handle = OBJID_CLIENT);  // EVENT_OBJECT_…
