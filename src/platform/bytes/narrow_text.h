// Text in the system's 8-bit code page, as older file formats store it.
#pragma once

#include <string>
#include <string_view>

std::wstring FromNarrow(std::string_view text);
std::string ToNarrow(std::wstring_view text);
