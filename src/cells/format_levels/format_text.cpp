/*
 * Cuts the text of a level into pieces and converts the values in it: numbers, colours, quoted
 * captions and bracketed attributes. Nesting tracks parentheses and quotes, so that separators and
 * opening brackets are recognised only outside of them. The pieces are views into the caller's
 * text, which has to outlive them.
 */
#include "cells/format_levels/format_text.h"

#include <algorithm>
#include <cwchar>

#include "platform/com/variant_text.h"
#include "platform/text_case.h"

namespace {

// Follows a text character by character.
struct Nesting {
    int depth = 0;
    bool isQuoted = false;
    wchar_t before = 0;

    // A stray ")" makes the depth negative, which counts as inside too, so nothing is split behind
    // it until a "(" evens it out.
    bool IsInside() const { return depth != 0 || isQuoted; }
    void Pass(wchar_t character) {
        if (character == L'"' && before != L'\\') isQuoted = !isQuoted;
        if (!isQuoted) depth += (character == L'(') - (character == L')');
        before = character;
    }
};

// Where the bracket at the beginning is closed.
size_t FindClosing(std::wstring_view text, wchar_t open, wchar_t close) {
    int depth = 0;
    for (size_t i = 0; i < text.size(); i++) {
        depth += (text[i] == open) - (text[i] == close);
        if (depth == 0) return i;
    }
    return text.npos;
}

}  // namespace

std::wstring_view TrimAndUnwrap(std::wstring_view text) {
    text = TrimBlanks(text);
    // The first parenthesis has to be closed by the very last character: "(0),(1)" stays as it is,
    // since its first one closes at index 2. One pair goes per call.
    const bool isWrapped = text.starts_with(L'(') && FindClosing(text, L'(', L')') == text.size() - 1;
    return isWrapped ? text.substr(1, text.size() - 2) : text;
}

std::vector<std::wstring_view> SplitTopLevel(std::wstring_view text, std::wstring_view separator) {
    std::vector<std::wstring_view> pieces;
    Nesting nesting;
    size_t start = 0;
    for (size_t i = 0; i < text.size();) {
        if (!nesting.IsInside() && text.substr(i).starts_with(separator)) {
            pieces.push_back(text.substr(start, i - start));
            i = start = i + separator.size();
            // Otherwise a backslash at the end of one piece would escape a quote that opens the
            // next.
            nesting.before = 0;
        } else {
            nesting.Pass(text[i++]);
        }
    }
    // "0,1),2" gives just "0": the rest ends at depth -1. Empty pieces are kept, so "0,,1" gives
    // three and an empty text gives one.
    if (nesting.depth == 0) pieces.push_back(text.substr(start));
    return pieces;
}

// Blanks are trimmed once, so a blank between two groups ends the run: "[a=1] [ww]" leaves "
// [ww]". A bracket that isn't closed stays in the text, and of a repeated key the last value
// counts.
std::map<std::wstring, std::wstring> TakeAttributes(std::wstring_view& text) {
    std::map<std::wstring, std::wstring> attributes;
    text = TrimBlanks(text);
    while (text.starts_with(L'[')) {
        const size_t end = FindClosing(text, L'[', L']');
        if (end == text.npos) break;
        const std::wstring_view inside = text.substr(1, end - 1);
        // Without "=", the whole inside is the key and the value is empty, as in "[ww]".
        const size_t equals = std::min(inside.find(L'='), inside.size());
        attributes[std::wstring(inside.substr(0, equals))] = inside.substr(std::min(equals + 1, inside.size()));
        text.remove_prefix(end + 1);
    }
    return attributes;
}

size_t FindAttributes(std::wstring_view text) {
    Nesting nesting;
    for (size_t i = 0; i < text.size(); i++) {
        if (!nesting.IsInside() && text[i] == L'[') return i;
        nesting.Pass(text[i]);
    }
    return text.size();
}

std::optional<std::wstring> Unquote(std::wstring_view text) {
    if (!text.starts_with(L'"') || !text.ends_with(L'"')) return std::nullopt;
    std::wstring plain;
    for (size_t i = 1; i + 1 < text.size(); i++) {
        // The closing quote can't be escaped: a backslash right before it belongs to the caption.
        const bool isEscape = text[i] == L'\\' && i + 2 < text.size() && text[i + 1] == L'"';
        if (!isEscape) plain += text[i];
    }
    return plain;
}

std::wstring Quote(std::wstring_view text) {
    std::wstring quoted = L"\"";
    for (const wchar_t character : text) {
        if (character == L'"') quoted += L'\\';
        quoted += character;
    }
    return quoted + L'"';
}

// The copy supplies the terminating null that wcstol needs and a view lacks. Text without a number
// at its start gives 0.
long NumberAtStart(std::wstring_view text) { return std::wcstol(std::wstring(text).c_str(), nullptr, 10); }

OLE_COLOR ReadColour(std::wstring_view text) {
    if (EqualsIgnoringCase(text.substr(0, 3), L"rgb")) {
        const std::wstring_view numbers = text.substr(3);
        const auto parts = SplitTopLevel(TrimAndUnwrap(numbers), L",");
        if (!IsGroup(numbers) || parts.size() != 3) return 0;
        const auto part = [&](int index) { return static_cast<BYTE>(NumberAtStart(parts[index])); };
        return RGB(part(0), part(1), part(2));
    }
    // A long has 32 bits on Windows and would stop at 2147483647, but colours with the highest bit
    // set are larger. The cast also brings negative numbers to the same bits: -2147483643 and
    // 2147483653 are one colour.
    return static_cast<OLE_COLOR>(std::wcstoll(std::wstring(text).c_str(), nullptr, 10));
}

std::wstring WriteColour(OLE_COLOR colour) {
    // RGB has no place for the highest byte, so such colours stay plain numbers.
    if (colour >> 24) return std::to_wstring(colour);
    return L"RGB(" + std::to_wstring(GetRValue(colour)) + L"," + std::to_wstring(GetGValue(colour)) + L"," +
           std::to_wstring(GetBValue(colour)) + L")";
}
