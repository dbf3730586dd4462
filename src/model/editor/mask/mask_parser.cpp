/*
 * Walks once through the mask from left to right and turns it into elements. Plain characters
 * gather in one literal until a special one ends it; brackets, braces and quotes take what stands
 * before their closing sign. A change of case holds for the places and sets that follow, until
 * another case sign. A semicolon outside of these, and not escaped, ends the mask and hands the
 * rest to ParseMaskOptions.
 */
#include "model/editor/mask/mask_parser.h"

#include <cwchar>
#include <string>

namespace {

constexpr wchar_t Upper = L'\x00BB', Lower = L'\x00AB';

bool IsSpecial(wchar_t character) {
    constexpr std::wstring_view Signs = L"\x00AB\x00BB!\";[`{\\";
    return Signs.find(character) != Signs.npos || CMaskElement::IsPlaceKind(character);
}

// What stands before the closing character, which it takes along; everything when there is none.
std::wstring_view TakeUntil(std::wstring_view& rest, wchar_t close, bool hasEscapes) {
    size_t end = 0;
    while (end < rest.size() && (rest[end] != close || (hasEscapes && end > 0 && rest[end - 1] == L'\\'))) ++end;
    // With escapes, a closing sign behind a backslash doesn't count, and the backslash stays in
    // the piece for the caller to deal with.
    const std::wstring_view taken = rest.substr(0, end);
    rest.remove_prefix(end < rest.size() ? end + 1 : end);
    return taken;
}

std::wstring WithoutEscapedQuotes(std::wstring_view text, wchar_t quote) {
    std::wstring result;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == L'\\' && i + 1 < text.size() && text[i + 1] == quote) ++i;
        result += text[i];
    }
    return result;
}

CMaskElement RangeOf(const std::wstring& text) {
    const size_t comma = text.find(L',');
    const long first = std::wcstol(text.c_str(), nullptr, 10);
    if (comma != text.npos) return CMaskElement::MakeRange(first, std::wcstol(&text[comma + 1], nullptr, 10));
    // A lone number is fixed text if it is written plainly: 5 is taken, while 05 or 5x leave the
    // literal without text.
    return CMaskElement::MakeLiteral(std::to_wstring(first) == text ? text : std::wstring());
}

}  // namespace

ParsedMask ParseMask(std::wstring_view mask) {
    ParsedMask parsed = {.text = std::wstring(mask), .length = mask.size()};
    CaseChange change = CaseChange::None;
    std::wstring literal;
    const auto endLiteral = [&] {
        if (!literal.empty()) parsed.elements.push_back(CMaskElement::MakeLiteral(std::move(literal)));
        // A string that was moved from may still hold something, so it is emptied before the next
        // literal gathers.
        literal.clear();
    };
    while (!mask.empty()) {
        const wchar_t character = mask.front();
        mask.remove_prefix(1);
        if (!IsSpecial(character)) {
            literal += character;
            continue;
        }
        endLiteral();
        switch (character) {
            case L';':
                // Takes off the semicolon and all behind it: in 00;1;_ three characters are left
                // here, so the length is 6 - 4 = 2.
                parsed.length -= mask.size() + 1;
                parsed.options = ParseMaskOptions(mask);
                return parsed;
            case L'!':
                parsed.fillsFromEnd = true;
                break;
            case Upper:
            case Lower:
                // Either sign ends a change that is on, so in »LL«LL the last two letters stay as
                // typed.
                if (change != CaseChange::None) {
                    change = CaseChange::None;
                } else {
                    change = character == Upper ? CaseChange::Upper : CaseChange::Lower;
                }
                break;
            case L'"':
            case L'`':
                literal = WithoutEscapedQuotes(TakeUntil(mask, character, true), character);
                endLiteral();
                break;
            case L'[':
                if (const auto set = TakeUntil(mask, L']', true); !set.empty()) {
                    parsed.elements.push_back(CMaskElement::MakeSet(set, change));
                }
                break;
            case L'{':
                if (const auto range = TakeUntil(mask, L'}', false); !range.empty()) {
                    parsed.elements.push_back(RangeOf(std::wstring(range)));
                }
                break;
            case L'\\':
                if (mask.empty()) break;
                // Its own kind lets GetValue keep this character in the mode WithEscapedLiterals,
                // where other fixed text is left out.
                parsed.elements.push_back(CMaskElement::MakeLiteral({mask.front()}, CMaskElement::Escaped));
                mask.remove_prefix(1);
                break;
            default:
                parsed.elements.push_back(CMaskElement::MakePlace(character, change));
        }
    }
    endLiteral();
    return parsed;
}
