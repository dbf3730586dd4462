// The parts of a scroll bar in the system's visual style.
#pragma once

#include <windows.h>

#include "platform/scrollbar/model.h"

namespace OVSCROLLBAR {

// The state is DFCS_PUSHED, DFCS_INACTIVE, DFCS_HOT or 0. False where the style has nothing for the part.
bool DrawThemedPart(Kind kind, unsigned part, unsigned state, HDC dc, const RECT& rect);

}  // namespace OVSCROLLBAR
