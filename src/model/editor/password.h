// Cells whose editor hides what is typed don't show it either.
#pragma once

#include <string>

class CWindowListCell;

wchar_t PasswordCharOf(const CWindowListCell& cell);  // in place of each character; 0 when the text may be read
std::wstring GetSeenText(CWindowListCell& cell);  // the caption as plain text, or those characters
