#include "platform/tooltip/title.h"

#include <windows.h>

#include <algorithm>

namespace {

std::wstring CollapseSpaces(std::wstring_view text) {
    std::wstring collapsed;
    for (const wchar_t character : text) {
        if (character == L'\n') continue;
        const bool isAfterSpace = collapsed.empty() || collapsed.back() == L' ';
        if (character != L' ' || !isAfterSpace) collapsed += character;
    }
    return collapsed;
}

// Where the first line ends of a text that is longer than a line.
size_t BreakBefore(std::wstring_view text, size_t full) {
    const size_t space = text.rfind(L' ', full);
    if (space != text.npos && space > 0) return space;
    if (full > 1 && IS_LOW_SURROGATE(text[full])) --full;
    return std::max<size_t>(full, IS_HIGH_SURROGATE(text[0]) ? 2 : 1);
}

void WrapParagraph(std::wstring_view text, const std::function<size_t(std::wstring_view)>& fits,
                   std::vector<std::wstring>& lines) {
    while (true) {
        text.remove_prefix(std::min(text.find_first_not_of(L' '), text.size()));
        if (text.empty()) return;
        const size_t full = fits(text);
        const size_t end = full < text.size() ? std::min(BreakBefore(text, full), text.size()) : text.size();
        lines.emplace_back(text.substr(0, end));
        text.remove_prefix(end);
    }
}

}  // namespace

std::vector<std::wstring> WrapTitle(std::wstring_view title, const std::function<size_t(std::wstring_view)>& fits) {
    const std::wstring collapsed = CollapseSpaces(title);
    std::vector<std::wstring> lines;
    for (size_t start = 0; start <= collapsed.size();) {
        const size_t end = std::min(collapsed.find(L'\r', start), collapsed.size());
        WrapParagraph(std::wstring_view(collapsed).substr(start, end - start), fits, lines);
        start = end + 1;
    }
    return lines;
}
