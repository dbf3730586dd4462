// Texts that read from bottom to top.
#pragma once

#include <windows.h>

#include <string_view>

// As DrawText, for a text that starts in the rectangle's bottom-left corner and climbs. Prefixes and tabs mean nothing.
void DrawVerticalText(std::wstring_view text, HDC dc, RECT& rect, UINT flags);
