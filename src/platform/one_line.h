// A text as it is read aloud: its words, with one blank between them.
#pragma once

#include <algorithm>
#include <string>
#include <string_view>

inline std::wstring InOneLine(std::wstring_view text) {
    constexpr std::wstring_view Blanks = L" \t\r\n";
    std::wstring words;
    for (size_t start = 0; (start = text.find_first_not_of(Blanks, start)) != text.npos;) {
        const size_t end = std::min(text.find_first_of(Blanks, start), text.size());
        if (!words.empty()) words += L' ';
        words += text.substr(start, end - start);
        start = end;
    }
    return words;
}
