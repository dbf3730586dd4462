// Lets the user drag data out of the control: to another program, to another control, or back to this one.
#pragma once

#include <windows.h>
#include <objidl.h>

struct IDragProgress {
    virtual ~IDragProgress() = default;

    virtual bool MayGoOn() = 0;                     // false ends it, and nothing is dropped
    virtual bool ShowsCursorFor(DWORD effect) = 0;  // false: the system shall show its own
};

// Returns when the buttons are up, with the DROPEFFECT that the other side chose. None of them when it was cancelled.
// Throws where the thread can't drag.
DWORD DragOut(IDataObject& data, DWORD effects, IDragProgress& progress);
