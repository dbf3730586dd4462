// Texts turned into bytes that compare as the user's locale orders the texts.
#pragma once

#include <windows.h>

#include <string>
#include <string_view>

// Appends the bytes; `flags` say what doesn't count, such as NORM_IGNORECASE.
void AppendSortKey(std::string& bytes, std::wstring_view text, DWORD flags);
