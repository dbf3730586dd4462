// Dates in a mask such as 00/00/0000.
#pragma once

#include <optional>

#include "model/editor/mask/guided_text.h"

// The mask may have room for two digits of the year or four, and for hours up to 12 or to 24.
void FillWithDate(IGuidedText& text, DATE date, wchar_t leading);
// What the user's country reads in a text whose numbers are all those of a date: nothing was guessed.
std::optional<DATE> FindDate(std::wstring_view text);
std::optional<DATE> ReadDate(const IGuidedText& text);  // none while it is incomplete
// Of places that aren't all filled, but hold a whole date: without the time of day, or with two digits of the year.
std::optional<DATE> ReadShortDate(const IGuidedText& text);
