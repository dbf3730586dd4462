// Texts that read from bottom to top.
#pragma once

#include <windows.h>

#include <functional>
#include <string_view>

// As DrawText, for a text that starts in the rectangle's bottom-left corner and climbs. Prefixes and tabs mean nothing.
void DrawVerticalText(std::wstring_view text, HDC dc, RECT& rect, UINT flags);

// Turns whatever is drawn, pictures too: it reads from left to right in the rectangle given, and upwards in the result.
// The font and the text colour are those of the context. `draw` is called twice.
void DrawClimbing(HDC dc, const RECT& rect, const std::function<void(HDC, const RECT&)>& draw);
