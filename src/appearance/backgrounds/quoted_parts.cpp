/*
 * Splits texts at their punctuation without being misled by quotes and brackets. NextPlace is the
 * step for such walks: one character on, or behind a whole quoted text or group. Content takes off
 * the outer quotes or brackets, and Quoted writes a text so that Content gives it back unchanged.
 * What lacks its closing sign reaches to the end of the text.
 */
#include "appearance/backgrounds/quoted_parts.h"

#include "platform/com/variant_text.h"

namespace APPEARANCE {
namespace {

bool IsQuote(wchar_t character) { return std::wstring_view(L"`'\"").find(character) != std::wstring_view::npos; }

size_t EndOfQuoted(std::wstring_view text, size_t at) {
    const wchar_t quote = text[at++];
    for (size_t slashes = 0; at < text.size(); at++) {
        // An odd number of backslashes guards the quote, an even number doesn't.
        if (text[at] == quote && slashes % 2 == 0) return at + 1;
        slashes = text[at] == L'\\' ? slashes + 1 : 0;
    }
    return at;
}

// A backslash guards a quote, and before a quote another backslash. Elsewhere it is a character like others.
std::wstring Unquoted(std::wstring_view quoted) {
    const wchar_t quote = quoted.front();
    std::wstring text;
    size_t slashes = 0;
    for (const wchar_t character : quoted.substr(1)) {
        if (character == quote) {
            // Half of the backslashes go, rounded up: of three, one stays before a guarded quote;
            // of two, one stays and the quote ends the text.
            text.resize(text.size() - (slashes + 1) / 2);
            if (slashes % 2 == 0) break;
        }
        text += character;
        slashes = character == L'\\' ? slashes + 1 : 0;
    }
    return text;
}

}  // namespace

size_t EndOfGroup(std::wstring_view text, size_t at) {
    for (int depth = 0; at < text.size();) {
        const wchar_t character = text[at];
        at = IsQuote(character) ? EndOfQuoted(text, at) : at + 1;
        // The walk must start on an opening bracket, which makes depth 1. Brackets in quotes
        // aren't counted, as EndOfQuoted has passed them.
        depth += (character == L'(') - (character == L')');
        if (!depth) break;
    }
    return at;
}

size_t NextPlace(std::wstring_view text, size_t at) {
    return IsQuote(text[at]) ? EndOfQuoted(text, at) : text[at] == L'(' ? EndOfGroup(text, at) : at + 1;
}

std::wstring_view InGroup(std::wstring_view group) {
    group.remove_prefix(1);
    if (group.ends_with(L')')) group.remove_suffix(1);
    return group;
}

std::wstring Content(std::wstring_view text) {
    text = TrimBlanks(text);
    if (text.empty()) return {};
    if (IsQuote(text.front())) return Unquoted(text);
    return std::wstring(text.front() == L'(' ? InGroup(text.substr(0, EndOfGroup(text, 0))) : text);
}

std::wstring Quoted(std::wstring_view text) {
    std::wstring quoted = L"`";
    size_t slashes = 0;
    for (const wchar_t character : text) {
        // With n backslashes already written this makes 2n + 1, which Unquoted turns back into n
        // and the quote.
        if (character == L'`') quoted.append(slashes + 1, L'\\');
        quoted += character;
        slashes = character == L'\\' ? slashes + 1 : 0;
    }
    // Doubled at the end, they can't guard the closing quote.
    return quoted.append(slashes, L'\\') + L'`';
}

std::vector<std::wstring> SplitValues(std::wstring_view text) {
    std::vector<std::wstring> values;
    // Empty pieces count, so "1,,3" gives three values, but an empty text gives none.
    if (text.empty()) return values;
    size_t start = 0;
    for (size_t at = 0; at < text.size(); at = NextPlace(text, at)) {
        if (text[at] != L',') continue;
        values.emplace_back(text.substr(start, at - start));
        start = at + 1;
    }
    values.emplace_back(text.substr(start));
    return values;
}

}  // namespace APPEARANCE
