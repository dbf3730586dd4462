// A list without a control around it, in what drops down from another one.
#pragma once

class CWindowList;

long GetTextHeight(CWindowList& list);  // of a line in the list's font, at 96 DPI

// It looks as the other list and leaves the keyboard there. Only rows are left of it.
void LookAsPopup(CWindowList& list, CWindowList& dropping);
