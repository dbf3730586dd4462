// What the user types to find a row, looked for in the texts of cells.
#pragma once

#include <string>
#include <string_view>

// Which letters are the same at the beginning of a text. Anywhere else capitals never count.
struct SameLetters {
    bool heedsCapitals = true;
    std::wstring from, to;  // a letter of the first is the same as the one at its place in the second

    wchar_t Of(wchar_t letter) const;
};

// Where a caption has what was typed; npos where it doesn't.
size_t FindTyped(std::wstring_view caption, std::wstring_view typed, bool anywhere, const SameLetters& letters = {});
