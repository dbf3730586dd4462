// Texts too long for their place end in three dots.
#pragma once

#include <windows.h>

#include <string>
#include <string_view>

// As DrawText would show the text on one line, when its flags ask for an ellipsis; otherwise the text as it is.
std::wstring ShortenText(HDC dc, std::wstring_view text, int width, UINT drawTextFlags);
