// Cells whose editor hides what is typed don't show it either, and nothing else does that a user sees, hears or carries
// away. Only the host reads the value.
#pragma once

#include <string>

class CEditorSettings;
class CWindowListCell;

wchar_t PasswordCharOf(const CEditorSettings& editor);  // in place of each character; 0 when the text may be read
wchar_t PasswordCharOf(const CWindowListCell& cell);
std::wstring GetSeenText(CWindowListCell& cell);  // the caption as plain text, or those characters
