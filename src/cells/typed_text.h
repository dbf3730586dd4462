// What the user types to find a row, looked for in the texts of cells.
#pragma once

#include <string_view>

// Where a caption has what was typed; npos where it doesn't. Capitals count only at the beginning, if at all.
size_t FindTyped(std::wstring_view caption, std::wstring_view typed, bool anywhere, bool heedsCapitals = true);
