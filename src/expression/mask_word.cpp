/*
 * Cuts a mask at its separators into patterns and each pattern into elements, then tries the
 * patterns in turn until one fits the text. Matches walks through the elements while LengthAt
 * tells how many characters each one takes at a position; after a failure it goes back to the
 * latest floating element instead of recursing. The letters of a literal are folded once, when the
 * pattern is built, those of the text at each comparison. The budget bounds the retries, and a
 * retry that it refuses counts as no match.
 */
#include "expression/mask_word.h"

#include "platform/characters.h"
#include "platform/text_case.h"

namespace {

// Not 0, since an empty set fits and takes no characters.
constexpr size_t kNoMatch = std::wstring_view::npos;

bool IsWildcard(wchar_t character) {
    return character == L'*' || character == L'?' || character == L'#' || character == L'[';
}

// A backslash makes the next character an ordinary one; at the very end it is one itself.
wchar_t TakeCharacter(std::wstring_view& source) {
    if (source.size() > 1 && source.front() == L'\\') source.remove_prefix(1);
    const wchar_t character = source.front();
    source.remove_prefix(1);
    return character;
}

}  // namespace

CMaskWord::CMaskWord(std::wstring_view mask, wchar_t separator, Capitals capitals) : m_capitals(capitals) {
    size_t start = 0;
    for (size_t i = 0; i < mask.size(); ++i) {
        const bool escaped = i > start && mask[i - 1] == L'\\' && !(i > start + 1 && mask[i - 2] == L'\\');
        if (mask[i] != separator || escaped) continue;
        AddPattern(mask.substr(start, i - start));
        start = i + 1;
    }
    AddPattern(mask.substr(start));
}

void CMaskWord::AddPattern(std::wstring_view source) {
    // Doubled separators leave empty pieces; as patterns without elements they would match an
    // empty text.
    if (source.empty()) return;
    Pattern pattern{std::wstring(source), {}};
    while (!source.empty()) {
        Element element;
        for (; source.starts_with(L'*'); source.remove_prefix(1)) element.floats = true;
        const wchar_t first = source.empty() ? L'\0' : source.front();
        if (source.empty()) {
            // A star at the end has nothing to look for, so "a*" becomes the literal "a" and a
            // Rest.
            element.kind = Element::Rest;
        } else if (first == L'?' || first == L'#') {
            element.kind = first == L'?' ? Element::Any : Element::Digit;
            source.remove_prefix(1);
        } else if (first == L'[') {
            element.kind = Element::Set;
            source.remove_prefix(1);
            while (!source.empty() && source.front() != L']') element.text += TakeCharacter(source);
            // Without a closing bracket the set runs to the end of the pattern.
            if (!source.empty()) source.remove_prefix(1);
        } else {
            while (!source.empty() && !IsWildcard(source.front())) element.text += Comparable(TakeCharacter(source));
        }
        pattern.elements.push_back(std::move(element));
    }
    m_patterns.push_back(std::move(pattern));
}

const std::wstring* CMaskWord::FindPattern(std::wstring_view text) const {
    EXPR::CBudget budget;
    return FindPattern(text, budget);
}

const std::wstring* CMaskWord::FindPattern(std::wstring_view text, EXPR::CBudget& budget) const {
    for (const Pattern& pattern : m_patterns) {
        if (Matches(pattern, text, budget)) return &pattern.source;
    }
    return nullptr;
}

// Every element takes the first place that fits. When a later one fails, only the latest floating element is moved
// on: an earlier one could only leave less room.
bool CMaskWord::Matches(const Pattern& pattern, std::wstring_view text, EXPR::CBudget& budget) const {
    constexpr size_t none = static_cast<size_t>(-1);
    size_t floating = none;  // the latest floating element, and where it stands
    size_t floatsAt = 0;
    size_t position = 0;
    for (size_t i = 0;;) {
        if (i == pattern.elements.size()) {
            // In "a.doc.doc" the mask "*.doc" first stands at 1 and ends at 5, short of 9. It is
            // tried again from 2, stands at 5 and ends at 9.
            if (position == text.size()) return true;
        } else {
            const Element& element = pattern.elements[i];
            if (element.kind == Element::Rest) return true;
            size_t length = LengthAt(element, text, position, budget);
            if (element.floats) {
                while (length == kNoMatch && position < text.size() && !budget.IsSpent()) {
                    length = LengthAt(element, text, ++position, budget);
                }
                if (length == kNoMatch) return false;
                floating = i;
                floatsAt = position;
            }
            if (length != kNoMatch) {
                position += length;
                ++i;
                continue;
            }
        }
        // A floating element at the very end, where an empty set can stand, has no further place:
        // one more would take the position past the text, and the subtraction in LengthAt would
        // wrap around.
        if (floating == none || floatsAt == text.size()) return false;
        // The price of a retry is the characters and elements passed since the floating one, plus
        // one.
        if (!budget.Spend(position - floatsAt + i - floating + 1)) return false;
        i = floating;
        position = floatsAt + 1;
    }
}

// How many characters an element takes when it stands at the position.
size_t CMaskWord::LengthAt(const Element& element, std::wstring_view text, size_t position,
                           EXPR::CBudget& budget) const {
    if (element.kind == Element::Literal) {
        const size_t length = element.text.size();
        if (text.size() - position < length) return kNoMatch;
        size_t equal = 0;
        while (equal < length && Comparable(text[position + equal]) == element.text[equal]) ++equal;
        if (equal == length) return length;
        budget.Spend(equal);
        return kNoMatch;
    }
    // Comes before the check for the end, because "[]" fits there too.
    if (element.kind == Element::Set && element.text.empty()) return 0;
    if (position == text.size()) return kNoMatch;
    const wchar_t character = text[position];
    switch (element.kind) {
        case Element::Digit:
            return IsDigit(character) ? 1 : kNoMatch;
        case Element::Set:
            budget.Spend(element.text.size());
            return element.text.find(character) != std::wstring::npos ? 1 : kNoMatch;
        default:
            return 1;
    }
}

wchar_t CMaskWord::Comparable(wchar_t character) const {
    return m_capitals == MatchCapitals ? character : LowerCase(character);
}
