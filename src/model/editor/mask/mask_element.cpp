/*
 * Decides which characters an element of a mask takes and in which form it stores them. A typed
 * character goes to Accept, which asks Test first and changes the text only once nothing speaks
 * against it. One-letter places are looked up in the Kinds table, sets compare with their own
 * runs, and ranges ask GrowIntoRange. A range may therefore hold digits that merely begin a
 * number, until Complete turns them into one. Text is UTF-16, so a letter may arrive as two
 * characters, the high surrogate first.
 */
#include "model/editor/mask/mask_element.h"

#include <windows.h>

#include <algorithm>
#include <cwchar>
#include <iterator>

#include "platform/characters.h"
#include "platform/letters.h"
#include "platform/text_case.h"

namespace {

bool IsLetter(wchar_t c) { return (c >= L'a' && c <= L'z') || (c >= L'A' && c <= L'Z'); }
bool IsHexDigit(wchar_t c) { return IsDigit(c) || (c >= L'a' && c <= L'f') || (c >= L'A' && c <= L'F'); }
bool IsPrintable(wchar_t c) { return c >= L' '; }

// Set and Range have no row here, so FindKind finds none for them: they are never optional, and
// their signs are plain text in a mask.
constexpr struct PlaceKind {
    wchar_t kind;
    bool (*accepts)(wchar_t character);
    bool isOptional = false;
    CaseChange change = CaseChange::None;
} Kinds[] = {
    {L'#', [](wchar_t c) { return IsDigit(c) || c == L' ' || c == L'+' || c == L'-'; }, true},
    {L'0', &IsDigit},
    {L'9', [](wchar_t c) { return IsDigit(c) || c == L' '; }, true},
    {L'x', &IsHexDigit, false, CaseChange::Lower},
    {L'X', &IsHexDigit, false, CaseChange::Upper},
    {L'A', [](wchar_t c) { return IsDigit(c) || IsLetter(c); }},
    {L'a', [](wchar_t c) { return IsDigit(c) || IsLetter(c) || c == L' '; }, true},
    {L'L', &IsLetter},
    {L'?', [](wchar_t c) { return IsLetter(c) || c == L' '; }, true},
    {L'&', &IsPrintable},
    {L'C', &IsPrintable, true},
    {L'>', &IsLetter, false, CaseChange::Upper},
    {L'<', &IsLetter, false, CaseChange::Lower},
    {CMaskElement::AnyLength, &IsPrintable},
};

const PlaceKind* FindKind(wchar_t kind) {
    const auto found = std::ranges::find(Kinds, kind, &PlaceKind::kind);
    return found == std::end(Kinds) ? nullptr : found;
}

wchar_t ChangeCase(wchar_t character, CaseChange change) {
    if (change == CaseChange::Upper) CharUpperBuffW(&character, 1);
    return change == CaseChange::Lower ? LowerCase(character) : character;
}

long long NumberOf(const std::wstring& digits) { return std::wcstoll(digits.c_str(), nullptr, 10); }

}  // namespace

std::optional<long long> GrowIntoRange(long long digits, long minimum, long maximum) {
    // Zero is answered here because multiplying by ten never makes it larger, so the loop below
    // would not get past the maximum.
    if (digits == 0) return minimum <= 0 && maximum >= 0 ? std::optional(digits) : std::nullopt;
    long long first = digits, count = 1;  // the numbers that begin with the digits and have as many more as this round
    // For 2 in 1900 to 2100 the rounds try 2, 20 to 29, 200 to 299 and 2000 to 2999; the last
    // meets the range, at 2000. A 3 passes the maximum at 3000 and gives none.
    while (first <= maximum) {
        const long long smallest = std::max<long long>(first, minimum);
        if (smallest <= std::min<long long>(first + count - 1, maximum)) return smallest;
        first *= 10;
        count *= 10;
    }
    return std::nullopt;
}

bool CMaskElement::IsPlaceKind(wchar_t character) { return FindKind(character) != nullptr; }

CMaskElement CMaskElement::MakeLiteral(std::wstring text, wchar_t kind) {
    CMaskElement element;
    element.m_kind = kind;
    element.m_text = std::move(text);
    return element;
}

CMaskElement CMaskElement::MakePlace(wchar_t kind, CaseChange change) {
    CMaskElement element;
    element.m_kind = kind;
    element.m_change = change;
    return element;
}

CMaskElement CMaskElement::MakeSet(std::wstring_view characters, CaseChange change) {
    CMaskElement element = MakePlace(Set, change);
    wchar_t previous = 0;
    for (size_t i = 0; i < characters.size(); ++i) {
        const bool hasNext = i + 1 < characters.size();
        // In a-f the a is first stored as a run of its own, then the minus makes it the start of a
        // run up to f. A minus at the very end stands for itself.
        const bool isRun = characters[i] == L'-' && hasNext;
        if (characters[i] == L'\\' && !hasNext) break;
        if (isRun || characters[i] == L'\\') ++i;
        const wchar_t first = isRun ? previous : characters[i];
        element.m_set.push_back(std::minmax(first, characters[i]));
        previous = characters[i];
    }
    // A set such as [aa] leaves no choice, so it becomes fixed text.
    const auto isFirst = [&](const auto& run) { return run == element.m_set[0] && run.first == run.second; };
    if (element.m_set.empty() || !std::ranges::all_of(element.m_set, isFirst)) return element;
    return MakeLiteral({previous});
}

CMaskElement CMaskElement::MakeRange(long minimum, long maximum) {
    CMaskElement element = MakePlace(Range, CaseChange::None);
    element.m_minimum = minimum;
    element.m_maximum = maximum;
    return element;
}

bool CMaskElement::IsOptional() const {
    const PlaceKind* kind = FindKind(m_kind);
    return kind && kind->isOptional;
}

bool CMaskElement::IsFull() const {
    if (m_text.empty() || m_kind == AnyLength) return false;
    if (m_kind != Range) return !HoldsHalfLetter();
    // For 1 to 12 a 2 is full, as 20 is too large, while a 1 waits for another digit. 01 is full
    // by its width, but 0 isn't, being below the minimum.
    const long long number = NumberOf(m_text);
    return number >= m_minimum && (number * 10 > m_maximum || m_text.size() >= MostDigits());
}

// Written as wide as the largest number: 01 to 12 begin with a zero, 1900 to 2100 don't.
bool CMaskElement::MayBeginWithZeros(const std::wstring& digits) const {
    if (!digits.starts_with(L'0') || digits.size() > MostDigits()) return false;
    // Zeros may stay if some number of the full width begins with them. For 1 to 12 a 0 covers 0
    // to 9, which meets the range; 00 covers 0 alone and doesn't.
    long long first = NumberOf(digits), count = 1;
    for (size_t size = digits.size(); size < MostDigits(); ++size) {
        first *= 10;
        count *= 10;
    }
    return std::max<long long>(first, m_minimum) <= std::min<long long>(first + count - 1, m_maximum);
}

bool CMaskElement::HoldsHalfLetter() const { return !m_text.empty() && IS_HIGH_SURROGATE(m_text.back()); }

std::optional<wchar_t> CMaskElement::Test(wchar_t character) const {
    if (m_kind == Range) return IsDigit(character) ? std::optional(character) : std::nullopt;
    if (m_kind == Set) {
        const auto holds = [&](const auto& run) { return character >= run.first && character <= run.second; };
        if (std::ranges::none_of(m_set, holds)) return std::nullopt;
        return ChangeCase(character, m_change);
    }
    const PlaceKind* kind = FindKind(m_kind);
    if (!kind || !kind->accepts(character)) return std::nullopt;
    return ChangeCase(ChangeCase(character, kind->change), m_change);
}

bool CMaskElement::Accept(wchar_t character, size_t& offset, bool replaces) {
    const std::optional<wchar_t> stored = Test(character);
    if (!stored) return false;
    if (!IsVariable()) {
        // A low surrogate is taken only behind its waiting high one; anything else replaces what
        // the place held.
        const bool isSecondHalf = IS_LOW_SURROGATE(character);
        if (isSecondHalf && !HoldsHalfLetter()) return false;
        if (!isSecondHalf) m_text.clear();
        m_text += *stored;
        offset = m_text.size();
        return true;
    }
    std::wstring candidate = m_text;
    const size_t at = std::min(offset, candidate.size());
    const bool takesNext = replaces && AddsLetter(candidate.substr(0, at), character);
    candidate.replace(at, takesNext ? LetterEnd(candidate, at) - at : 0, 1, *stored);
    const size_t behind = candidate.size() - at - 1;
    // With 1 to 12, a 3 behind 1 is refused, since no number begins with 13. A 2 behind 01 makes
    // 012, too wide for a zero in front, and is stored as 12.
    if (m_kind == Range && !MayBeginWithZeros(candidate)) {
        const long long number = NumberOf(candidate);
        if (!GrowIntoRange(number, m_minimum, m_maximum)) return false;
        candidate = std::to_wstring(number);  // without leading zeros
    }
    m_text = std::move(candidate);
    // The caret is kept by its distance from the end, because dropped zeros shorten the text in
    // front of it. A full element puts it at the end, so typing goes on in the next one.
    offset = IsFull() ? m_text.size() : m_text.size() - std::min(behind, m_text.size());
    return true;
}

// What is left of a range isn't checked here: 1950 without its 1 leaves 950, which begins no
// number from 1900 to 2100, and Complete then empties it.
size_t CMaskElement::Erase(size_t offset) {
    const size_t start = offset < m_text.size() ? LetterStart(m_text, offset + 1) : offset;
    if (!IsVariable()) {
        m_text.clear();
    } else if (offset < m_text.size()) {
        m_text.erase(start, LetterEnd(m_text, start) - start);
    }
    return start;
}

void CMaskElement::Complete() {
    if (m_kind != Range || m_text.empty()) return;
    // A 2 becomes 2000 between 1900 and 2100, and 05 becomes 5 between 1 and 12. A second call
    // changes nothing more.
    const auto number = GrowIntoRange(NumberOf(m_text), m_minimum, m_maximum);
    m_text = number ? std::to_wstring(*number) : std::wstring();  // a zero alone is none yet
}
