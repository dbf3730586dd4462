// Cells whose editor hides what is typed don't show it either.
#pragma once

class CWindowListCell;

wchar_t PasswordCharOf(const CWindowListCell& cell);  // in place of each character; 0 when the text may be read
