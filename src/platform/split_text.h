// The pieces of a text between its separators; a text without one is a single piece.
#pragma once

#include <string_view>
#include <vector>

// The text must outlive the pieces.
inline std::vector<std::wstring_view> SplitText(std::wstring_view text, std::wstring_view separator) {
    std::vector<std::wstring_view> pieces;
    for (size_t end; (end = text.find(separator)) != text.npos; text.remove_prefix(end + separator.size())) {
        pieces.push_back(text.substr(0, end));
    }
    pieces.push_back(text);
    return pieces;
}
