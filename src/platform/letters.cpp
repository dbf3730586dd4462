#include "platform/letters.h"

#include <windows.h>

#include <algorithm>
#include <string>

#include "platform/text_case.h"

namespace {

constexpr wchar_t Joiner = 0x200D;

size_t CodeEnd(std::wstring_view text, size_t start) {
    const bool isPair = start + 1 < text.size() && IS_SURROGATE_PAIR(text[start], text[start + 1]);
    return std::min(start + (isPair ? 2 : 1), text.size());
}

char32_t CodeAt(std::wstring_view text, size_t start) {
    if (start >= text.size()) return 0;
    if (CodeEnd(text, start) - start == 1) return text[start];
    return 0x10000 + ((text[start] - 0xD800) << 10) + (text[start + 1] - 0xDC00);
}

bool IsFlagLetter(char32_t code) { return code >= 0x1F1E6 && code <= 0x1F1FF; }

bool GoesOnWith(char32_t code) {
    constexpr struct {
        char32_t first, last;
    } Marks[] = {{0x300, 0x36F}, {0x20D0, 0x20FF}, {0xFE00, 0xFE0F}, {0x1F3FB, 0x1F3FF}, {0xE0020, 0xE007F}};
    return std::ranges::any_of(Marks, [&](const auto& marks) { return code >= marks.first && code <= marks.last; });
}

}  // namespace

size_t LetterEnd(std::wstring_view text, size_t start) {
    size_t end = CodeEnd(text, start);
    if (IsFlagLetter(CodeAt(text, start)) && IsFlagLetter(CodeAt(text, end))) end = CodeEnd(text, end);
    while (end < text.size()) {
        if (text[end] == Joiner) {
            end = CodeEnd(text, end + 1);
        } else if (GoesOnWith(CodeAt(text, end))) {
            end = CodeEnd(text, end);
        } else {
            break;
        }
    }
    return end;
}

size_t LetterStart(std::wstring_view text, size_t end) {
    size_t start = 0;
    for (size_t next = LetterEnd(text, 0); next < end; next = LetterEnd(text, next)) start = next;
    return start;
}

bool AddsLetter(std::wstring_view before, wchar_t typed) {
    if (IS_HIGH_SURROGATE(typed)) return false;
    const std::wstring text = std::wstring(before) + typed;
    return LetterStart(text, text.size()) + (IS_LOW_SURROGATE(typed) ? 2 : 1) == text.size();
}

size_t SharedLetters(std::wstring_view one, std::wstring_view other) {
    const auto isSame = [](wchar_t a, wchar_t b) { return LowerCase(a) == LowerCase(b); };
    size_t same = std::ranges::mismatch(one, other, isSame).in1 - one.begin();
    if (same > 0 && IS_HIGH_SURROGATE(one[same - 1])) --same;
    return same;
}
