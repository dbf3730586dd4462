#include "cells/typed_text.h"

#include <algorithm>

#include "platform/text_case.h"

size_t FindTyped(std::wstring_view caption, std::wstring_view typed, bool anywhere, bool heedsCapitals) {
    if (typed.empty()) return std::wstring_view::npos;
    if (!anywhere && heedsCapitals) return caption.starts_with(typed) ? 0 : std::wstring_view::npos;
    if (!anywhere) return EqualsIgnoringCase(caption.substr(0, typed.size()), typed) ? 0 : std::wstring_view::npos;
    const auto isSame = [](wchar_t a, wchar_t b) { return LowerCase(a) == LowerCase(b); };
    const auto found = std::search(caption.begin(), caption.end(), typed.begin(), typed.end(), isSame);
    return found == caption.end() ? std::wstring_view::npos : found - caption.begin();
}
