#include "cells/typed_text.h"

#include <algorithm>

#include "platform/text_case.h"

wchar_t SameLetters::Of(wchar_t letter) const {
    const size_t place = from.find(letter);
    return place < to.size() ? to[place] : letter;
}

size_t FindTyped(std::wstring_view caption, std::wstring_view typed, bool anywhere, const SameLetters& letters) {
    if (typed.empty()) return std::wstring_view::npos;
    if (!anywhere) {
        const std::wstring_view start = caption.substr(0, typed.size());
        const auto isSame = [&](wchar_t a, wchar_t b) { return letters.Of(a) == letters.Of(b); };
        const bool isFound =
            letters.heedsCapitals ? std::ranges::equal(start, typed, isSame) : EqualsIgnoringCase(start, typed);
        return isFound ? 0 : std::wstring_view::npos;
    }
    const auto isSame = [](wchar_t a, wchar_t b) { return LowerCase(a) == LowerCase(b); };
    const auto found = std::search(caption.begin(), caption.end(), typed.begin(), typed.end(), isSame);
    return found == caption.end() ? std::wstring_view::npos : found - caption.begin();
}
