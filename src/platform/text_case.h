// Texts compared without regard to capitals, the same way in every locale.
#pragma once

#include <windows.h>

#include <string_view>

inline bool EqualsIgnoringCase(std::wstring_view a, std::wstring_view b) {
    if (a.size() != b.size()) return false;  // saves most calls where many texts are searched
    return CompareStringOrdinal(a.data(), static_cast<int>(a.size()), b.data(), static_cast<int>(b.size()), TRUE) ==
           CSTR_EQUAL;
}

// The order in which maps keep names whose capitals don't count.
struct LessIgnoringCase {
    using is_transparent = void;
    bool operator()(std::wstring_view a, std::wstring_view b) const {
        return CompareStringOrdinal(a.data(), static_cast<int>(a.size()), b.data(), static_cast<int>(b.size()), TRUE) ==
               CSTR_LESS_THAN;
    }
};

inline wchar_t LowerCase(wchar_t character) {
    if (character < 0x80) return character >= L'A' && character <= L'Z' ? character + 0x20 : character;
    // Asked for one character, the system takes it in place of a pointer.
    return static_cast<wchar_t>(reinterpret_cast<UINT_PTR>(CharLowerW(reinterpret_cast<LPWSTR>(UINT_PTR{character}))));
}
