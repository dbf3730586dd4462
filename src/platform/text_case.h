// Texts compared without regard to capitals, the same way in every locale.
#pragma once

#include <windows.h>

#include <string_view>

// CSTR_EQUAL and the like.
inline int CompareIgnoringCase(std::wstring_view a, std::wstring_view b) {
    // The system refuses texts without an address, though empty ones may have none.
    const auto start = [](std::wstring_view text) { return text.empty() ? L"" : text.data(); };
    return CompareStringOrdinal(start(a), static_cast<int>(a.size()), start(b), static_cast<int>(b.size()), TRUE);
}

inline bool EqualsIgnoringCase(std::wstring_view a, std::wstring_view b) {
    return a.size() == b.size() &&  // saves most calls where many texts are searched
           CompareIgnoringCase(a, b) == CSTR_EQUAL;
}

// The order in which maps keep names whose capitals don't count.
struct LessIgnoringCase {
    using is_transparent = void;
    bool operator()(std::wstring_view a, std::wstring_view b) const {
        return CompareIgnoringCase(a, b) == CSTR_LESS_THAN;
    }
};

inline wchar_t LowerCase(wchar_t character) {
    if (character < 0x80) return character >= L'A' && character <= L'Z' ? character + 0x20 : character;
    // Asked for one character, the system takes it in place of a pointer.
    return static_cast<wchar_t>(reinterpret_cast<UINT_PTR>(CharLowerW(reinterpret_cast<LPWSTR>(UINT_PTR{character}))));
}
