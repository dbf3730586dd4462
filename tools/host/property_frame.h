// The property pages of a control, as form designers show them.
#pragma once

#include <windows.h>
#include <unknwn.h>

// Until the user closes it. Pages that the system can't make are left out.
void ShowPropertyFrame(HWND owner, IUnknown* control);
