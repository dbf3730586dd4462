// Every occurrence of a part of a text, replaced.
#pragma once

#include <string>
#include <string_view>

// The part must not be empty. It gives up behind `longest` characters.
inline std::wstring ReplaceAll(std::wstring_view text, std::wstring_view part, std::wstring_view by,
                               size_t longest = std::wstring::npos) {
    std::wstring replaced;
    for (size_t at; (at = text.find(part)) != text.npos; text.remove_prefix(at + part.size())) {
        replaced.append(text, 0, at).append(by);
        if (replaced.size() > longest) break;
    }
    return replaced.append(text);
}
