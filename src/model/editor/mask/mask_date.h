// Dates in a mask such as 00/00/0000. Its places tell the order of day, month and year, where these fit only one way;
// else it is that of the user's country.
#pragma once

#include <optional>

#include "model/editor/mask/guided_text.h"

// The mask may have room for two digits of the year or four, for hours up to 12 or to 24, or for the time alone.
// A date that couldn't be read there again leaves the places empty.
void FillWithDate(IGuidedText& text, DATE date, DATE before, wchar_t leading);

// None unless all that was typed is the date's own. What the mask has no room for comes from the date before; 0 is
// none. `more` are digits that were typed behind a year with only two places.
std::optional<DATE> ReadDate(const IGuidedText& text, DATE before = 0, std::wstring_view more = {});

// Day, month and year, as far as the mask has them, stand as the user's country writes them.
bool HasOrderOfCountry(const IGuidedText& text);

// What the user's country reads in a text that names a whole day.
std::optional<DATE> FindDate(std::wstring_view text);
