// How DrawText aligns what an AlignmentEnum asks for.
#pragma once

#include <windows.h>

#include <algorithm>
#include <string_view>

constexpr UINT AlignmentFlag(long alignment) {
    constexpr UINT Flags[] = {DT_LEFT, DT_CENTER, DT_RIGHT, DT_LEFT};
    return Flags[alignment & 3];
}

// Of what begins where the list is read from.
constexpr UINT BeginningFlags(bool rightToLeft) { return rightToLeft ? DT_RIGHT | DT_RTLREADING : DT_LEFT; }

// Sentences begin at the right in lists that are read from there; numbers are written alike in both.
inline UINT ReadingFlag(std::wstring_view text, bool rightToLeft) {
    const auto isLetter = [](wchar_t character) { return IsCharAlphaW(character) != FALSE; };
    return rightToLeft && std::ranges::any_of(text, isLetter) ? DT_RTLREADING : 0;
}
