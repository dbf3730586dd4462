// Dates in a mask such as 00/00/0000.
#pragma once

#include <optional>

#include "model/editor/mask/guided_text.h"

// The mask may have room for two digits of the year or four, and for hours up to 12 or to 24.
void FillWithDate(IGuidedText& text, DATE date, wchar_t leading);
std::optional<DATE> ReadDate(const IGuidedText& text);  // none while it is incomplete
