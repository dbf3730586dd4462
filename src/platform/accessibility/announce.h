// Tells screen readers what has happened to a part of a window, so that they follow the keyboard. What isn't seen keeps
// quiet.
#pragma once

#include <windows.h>

// Whether anybody listens; for whoever would have to look for the part first.
bool IsHeard(HWND window, DWORD event);

// They ask for the part by its handle, see CElement::PlaceOf; without one it is the window.
void Announce(HWND window, DWORD event, long handle = OBJID_CLIENT);  // EVENT_OBJECT_…
// The part at a place from 0, of what has the handle.
void AnnouncePart(HWND window, DWORD event, long place, long handle = OBJID_CLIENT);

// Where the keys lead, by the last focus that was announced: what drops down has them while a field keeps the focus.
HWND WindowWithKeys();
