// The system's dialog, in which users mix colours of their own. All editors share those.
#pragma once

#include <optional>

#include "editors/colour/colour_palette.h"

CustomColours GetCustomColours();
// Nothing when the user cancels.
std::optional<COLORREF> AskForColour(HWND owner, COLORREF current);
