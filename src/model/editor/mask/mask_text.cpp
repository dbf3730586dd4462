/*
 * Holds the text of a masked field as a row of elements and edits it by typing, pasting and
 * erasing. Positions in the shown text are turned into a Spot, an element and an offset in it, and
 * back after the change, since elements of variable length move what stands behind them. Typing
 * and filling meet in Insert: Type calls it on a copy, while Paste and SetValue reach it through
 * InsertAll. PushOn and PullUp shift letters between one-letter places to make or close a gap. The
 * number methods treat neighbouring digit places as one number that can be read, padded and
 * written back.
 */
#include "model/editor/mask/mask_text.h"

#include <algorithm>
#include <utility>

#include "platform/characters.h"
#include "platform/com/number_text.h"
#include "platform/com/variant_text.h"
#include "platform/decimal_symbol.h"

namespace {

constexpr long LargestNumber = 99'999'999;  // that matters in a date

// All of a letter or nothing.
bool TakeOver(CMaskElement& place, const std::wstring& letter) {
    size_t offset = 0;
    return std::ranges::all_of(letter, [&](wchar_t character) { return place.Accept(character, offset, false); });
}

bool GoesOn(const CMaskElement& element) {
    // Such an element can still grow at its end: a range with room for more digits, a text of any
    // length, or a letter whose second half is to come.
    return !element.GetText().empty() && element.IsEditable() && !element.IsFull();
}

}  // namespace

CMaskText::CMaskText(const ParsedMask& mask, wchar_t maskChar)
    : m_elements(mask.elements), m_fillsFromEnd(mask.fillsFromEnd), m_maskChar(maskChar) {}

std::wstring CMaskText::GetShown() const {
    std::wstring shown;
    for (const CMaskElement& element : m_elements) {
        shown += element.GetText().empty() ? std::wstring(1, m_maskChar) : element.GetText();
    }
    return shown;
}

std::wstring CMaskText::GetValue(TextMode mode) const {
    // With 1, 2 and 3 typed into (00) 00 and _ as mask character, Shown gives (12) 3_,
    // WithLiterals (12) 3, WithoutLiterals 123 and WithEscapedLiterals 123_.
    const bool marksEmpty = mode == TextMode::Shown || mode == TextMode::WithEscapedLiterals;
    if (!marksEmpty && IsEmpty()) return {};
    std::wstring value;
    // Works on copies, so a range that was only begun is completed in the value but not in the
    // field.
    for (CMaskElement element : m_elements) {
        element.Complete();
        if (!element.IsEditable()) {
            const bool isEscaped = element.GetKind() == CMaskElement::Escaped;
            if (mode == TextMode::WithoutLiterals || (mode == TextMode::WithEscapedLiterals && !isEscaped)) continue;
        }
        if (!element.GetText().empty()) {
            value += element.GetText();
        } else if (element.IsOptional()) {
            value += L' ';
        } else if (marksEmpty) {
            value += m_maskChar;
        }
    }
    return value;
}

void CMaskText::SetValue(const VARIANT& value, TextMode mode) {
    std::wstring text = VariantToText(value);
    if (IsNumber(value)) text = WithoutExponent(text, DecimalSymbol());
    const bool hasLiterals = mode == TextMode::Shown || mode == TextMode::WithLiterals;
    Clear();
    // A text that fills from the end starts as many positions before it as it has letters, then
    // moves left until all of it fits. In !000-0000 the value 12345 tries position 3, runs out of
    // places and fits from 2.
    size_t caret = m_fillsFromEnd && !text.empty() ? GetShown().size() : 0;
    if (std::ranges::none_of(m_elements, &CMaskElement::IsVariable)) {
        const size_t letters = std::ranges::count_if(text, [](wchar_t unit) { return !IS_LOW_SURROGATE(unit); });
        caret -= std::min(caret, letters);  // each needs a place of its own
    }
    // Tries on a copy, as a failed attempt would leave its characters behind. At 0 the text goes
    // in without a try, and what is refused is dropped.
    const auto fitsAt = [&](size_t start) { return CMaskText(*this).InsertAll(start, text, hasLiterals); };
    while (caret > 0 && !fitsAt(caret)) --caret;
    InsertAll(caret, text, hasLiterals);
    for (CMaskElement& element : m_elements) element.Complete();
}

bool CMaskText::IsComplete() const {
    return std::ranges::all_of(m_elements, [this](CMaskElement element) {
        // An empty required place still counts as filled if it would take the mask character, such
        // as a 0 in a place for digits. The element is a copy, so the trial leaves no trace.
        size_t offset = 0;
        element.Complete();
        return !element.IsEditable() || element.IsOptional() || !element.GetText().empty() ||
               element.Accept(m_maskChar, offset, false);
    });
}

bool CMaskText::IsEmpty() const {
    const auto isBlank = [](const auto& element) { return !element.IsEditable() || element.IsBlank(); };
    return std::ranges::all_of(m_elements, isBlank);
}

void CMaskText::Clear() {
    for (CMaskElement& element : m_elements) {
        if (element.IsEditable()) element.Clear();
    }
}

size_t CMaskText::StartOf(size_t element) const {
    size_t start = 0;
    for (size_t i = 0; i < element; ++i) start += m_elements[i].Length();
    return start;
}

CMaskText::Spot CMaskText::Settle(Spot spot) const {
    auto& [element, offset] = spot;
    // An offset behind the last character of an element becomes the start of the next one. At the
    // end of the text the element equals the count of elements, so it must be checked before it
    // serves as an index.
    for (; element < m_elements.size() && offset >= m_elements[element].Length(); ++element) {
        offset -= m_elements[element].Length();
    }
    return spot;
}

CMaskText::Spot CMaskText::Before(Spot spot) const {
    // The spot must not be the start of the text. An element has a length of at least 1, so the
    // one before has a last offset.
    if (spot.offset > 0) return {spot.element, spot.offset - 1};
    return {spot.element - 1, m_elements[spot.element - 1].Length() - 1};
}

CMaskText::Spot CMaskText::FindCaret(Spot character) const {
    if (character.offset > 0 || character.element == 0) return character;
    const CMaskElement& before = m_elements[character.element - 1];
    // Between two elements a begun one comes first: behind the 1 in a range from 1 to 12, a 2
    // makes it 12 instead of going to the next place.
    return GoesOn(before) ? Spot{character.element - 1, before.GetText().size()} : character;
}

size_t CMaskText::EndOfPlace(size_t position) const {
    size_t end = 0;
    // In (12) 34 position 5 gives 3, so Backspace there erases the 2 and leaves the bracket and
    // the blank alone. The result is 0 when no place begins before the position.
    for (const TextSpan place : FindPlaces()) {
        if (place.start >= position) break;
        end = std::min(place.end, position);
    }
    return end;
}

Typing CMaskText::Insert(Spot& caret, wchar_t character, bool overwrites) {
    const Spot spot = FindCaret(caret);
    Spot place = spot;
    while (place.element < m_elements.size() && !IsEditable(place)) place = {place.element + 1, 0};
    if (IsEditable(place)) {
        CMaskElement& element = m_elements[place.element];
        std::wstring before = element.GetText();
        if (element.Accept(character, place.offset, overwrites)) {
            const bool isNew = !IS_LOW_SURROGATE(character);
            // The second half of a letter mustn't push again, as its first half has already made
            // room. Elements of variable length grow instead.
            if (!overwrites && isNew && !element.IsVariable()) PushOn(place.element + 1, std::move(before));
            caret = Settle(place);
            return Typing::Stored;
        }
    }
    // A separator leads on to what follows it.
    for (size_t i = spot.element; i < m_elements.size() && m_elements[i].GetKind() != CMaskElement::AnyLength; ++i) {
        if (m_elements[i].IsEditable()) continue;
        // In 00/00 a slash typed behind the first digit moves the caret to 3, and the second place
        // stays empty. In the caret's own element only what is still ahead counts.
        const size_t found = m_elements[i].GetText().find(character, i == spot.element ? spot.offset : 0);
        if (found == std::wstring::npos) continue;
        caret = Settle({i, found + 1});
        return Typing::Passed;
    }
    return Typing::Refused;
}

void CMaskText::PushOn(size_t element, std::wstring carried) {
    for (; element < m_elements.size() && !carried.empty(); ++element) {
        CMaskElement& next = m_elements[element];
        if (!next.IsEditable() || next.IsVariable()) continue;
        // Each place takes the letter of the one before and hands on its own: 9 typed in front of
        // 123 in 0000 gives 9123. An empty place ends this; a letter that is refused or runs past
        // the last place is lost.
        std::wstring before = next.GetText();
        if (!TakeOver(next, carried)) return;
        carried = std::move(before);
    }
}

bool CMaskText::IsEditable(Spot spot) const {
    return spot.element < m_elements.size() && m_elements[spot.element].IsEditable();
}

bool CMaskText::IsEmptyPlaceShownAs(wchar_t character, Spot spot) const {
    if (!IsEditable(spot) || !m_elements[spot.element].GetText().empty()) return false;
    const bool isDigit = IsDigit(m_maskChar);  // which somebody may have typed
    return (character == m_maskChar && !isDigit) || (character == L' ' && m_elements[spot.element].IsOptional());
}

bool CMaskText::IsLiteral(wchar_t character, Spot spot) const {
    if (spot.element == m_elements.size() || IsEditable(spot)) return false;
    const std::wstring& text = m_elements[spot.element].GetText();
    return spot.offset < text.size() && text[spot.offset] == character;
}

bool CMaskText::InsertAll(size_t& caret, std::wstring_view text, bool hasLiterals) {
    bool fits = true;
    Spot spot = FindCharacter(caret);
    for (const wchar_t character : text) {
        // Fixed characters and empty places in the text are stepped over, so the shown text of a
        // field can be read back with the rest landing where it was.
        if ((hasLiterals && IsLiteral(character, spot)) || IsEmptyPlaceShownAs(character, spot)) {
            spot = Settle({spot.element, spot.offset + 1});
        } else if (Insert(spot, character, true) == Typing::Refused) {
            fits = false;
        }
    }
    caret = PositionOf(spot);
    return fits;
}

Typing CMaskText::Type(TextSpan& selection, wchar_t character, bool overwrites) {
    // Works on a copy, since the selection is erased before it is known whether the character
    // fits. If it is refused, the selected text and the caret stay.
    CMaskText changed = *this;
    TextSpan caret = selection;
    changed.EraseAll(caret, !overwrites);
    Spot spot = changed.FindCharacter(caret.start);
    const Typing result = changed.Insert(spot, character, overwrites);
    if (result == Typing::Refused) return result;
    *this = std::move(changed);
    selection.start = selection.end = PositionOf(spot);
    return result;
}

bool CMaskText::Paste(TextSpan& selection, std::wstring_view text) {
    // Nothing is pulled up here: the pasted text overwrites, and what stands behind it keeps its
    // places.
    EraseAll(selection, false);
    const bool fits = InsertAll(selection.start, text, true);
    selection.end = selection.start;
    return fits;
}

size_t CMaskText::Erase(Spot spot) {
    return IsEditable(spot) ? m_elements[spot.element].Erase(spot.offset) : spot.offset;
}

void CMaskText::PullUp(size_t element, size_t empty) {
    struct Place {
        CMaskElement* element;
        size_t firstAlike;  // of the places up to this one that take the same
    };
    // Letters behind the gap move left by the number of emptied places, as far as they fit.
    // Erasing the 1 of 1234 in 0000 leaves 234 and an empty last place. In 0L00 with 1A23 the A
    // doesn't fit the first place, so the gap counts as closed and nothing moves.
    std::vector<Place> places;
    for (; element < m_elements.size(); ++element) {
        if (!HoldsOneLetter(element)) continue;
        CMaskElement& place = m_elements[element];
        const bool isAlike = !places.empty() && place.TakesSameAs(*places.back().element);
        places.push_back({&place, isAlike ? places.back().firstAlike : places.size()});
    }
    for (size_t i = empty; i < places.size() && empty > 0; ++i) {
        const size_t nearest = i - empty;
        size_t at = i;
        if (places[i].element->GetText().empty()) continue;
        while (at > nearest) {
            // Alike places take the same letters, so one jump goes to the first of them, but no
            // further than the gap is wide.
            const size_t to = std::max(places[at - 1].firstAlike, nearest);
            if (!TakeOver(*places[to].element, places[at].element->GetText())) break;
            places[at].element->Clear();
            at = to;
        }
        empty = i - at;
    }
}

void CMaskText::EraseAll(TextSpan& selection, bool pulls) {
    const Spot first = FindCharacter(selection.start);
    Spot spot = FindCharacter(selection.end);
    size_t emptied = 0;
    // Goes from the end to the start, because erasing shortens variable elements and would shift
    // spots that are still to come. Erase returns where the letter began, so a letter of two
    // halves is erased and counted once.
    while (spot > first) {
        spot = Before(spot);
        spot.offset = Erase(spot);
        emptied += HoldsOneLetter(spot.element);
    }
    if (pulls) PullUp(spot.element, emptied);
    selection.end = selection.start;
}

void CMaskText::Backspace(TextSpan& selection, bool overwrites) {
    if (!selection.IsEmpty()) return EraseAll(selection, !overwrites);
    const size_t end = EndOfPlace(selection.start);
    if (end == 0) return;
    Spot erased = FindCharacter(end - 1);
    erased.offset = Erase(erased);
    if (!overwrites && HoldsOneLetter(erased.element)) PullUp(erased.element, 1);
    selection.start = selection.end = PositionOf(erased);
}

void CMaskText::Delete(TextSpan& selection, bool overwrites) {
    if (!selection.IsEmpty()) return EraseAll(selection, !overwrites);
    Erase(FindCharacter(selection.start));
}

std::vector<CMaskText::Run> CMaskText::FindNumberRuns() const {
    // 00/00/0000 gives the runs 0 to 2, 3 to 5 and 6 to 10, where the last index is one past the
    // end. A range is a run by itself, even next to digit places.
    std::vector<Run> runs;
    bool goesOn = false;
    for (size_t i = 0; i < m_elements.size(); ++i) {
        const bool takesDigits = m_elements[i].TakesDigits();
        if (takesDigits && goesOn) {
            ++runs.back().last;
        } else if (takesDigits || m_elements[i].GetKind() == CMaskElement::Range) {
            runs.push_back({i, i + 1});
        }
        goesOn = takesDigits;
    }
    return runs;
}

void CMaskText::PadNumbers(size_t end, wchar_t leading) {
    size_t element = 0, start = 0;
    for (const Run run : FindNumberRuns()) {
        while (element < run.last) start += m_elements[element++].Length();
        // Here start is the position behind the run, so a run that reaches beyond end isn't
        // padded.
        if (start > end) return;
        if (m_elements[run.first].TakesDigits()) PadNumber(run, leading);
    }
}

void CMaskText::PadNumber(Run run, wchar_t leading) {
    std::wstring digits;
    for (size_t i = run.first; i < run.last; ++i) digits += m_elements[i].IsBlank() ? L" " : m_elements[i].GetText();
    // In 00 a 1 with an empty place behind it becomes 01 when leading is 0. A run without digits
    // stays empty.
    const size_t count = digits.find_last_not_of(L' ') + 1;
    if (count) Write(run, std::wstring(digits.size() - count, leading) + digits.substr(0, count));
}

void CMaskText::Write(Run run, std::wstring_view number) {
    for (size_t i = run.first; i < run.last; ++i) m_elements[i].Clear();
    for (const wchar_t digit : number) {
        CMaskElement& element = m_elements[run.first];
        size_t offset = element.GetText().size();
        element.Accept(digit, offset, false);
        // A character that its place refuses leaves the place empty but still uses it up, so the
        // digits behind it keep their columns. A range gets all the digits itself.
        if (!element.IsVariable() && ++run.first == run.last) return;
    }
}

std::vector<NumberPlace> CMaskText::FindNumbers() const {
    std::vector<NumberPlace> numbers;
    size_t before = 0;
    for (const Run run : FindNumberRuns()) {
        for (; before < run.first; ++before) {
            // A place for anything but numbers in front of a run gives no numbers at all; places
            // behind the last run don't matter.
            if (m_elements[before].IsEditable()) return {};
        }
        before = run.last;
        NumberPlace place = {.followsColon = run.first > 0 && m_elements[run.first - 1].GetText().ends_with(L':')};
        for (size_t i = run.first; i < run.last; ++i) {
            const CMaskElement& element = m_elements[i];
            place.typed += element.IsBlank() && !element.IsVariable() ? L" " : element.GetText();
            place.least = element.Least();
            // Each digit place adds a 9 to the largest number, and the limit keeps a long run from
            // overflowing.
            place.most = element.IsVariable() ? element.Most() : std::min(place.most * 10 + 9, LargestNumber);
        }
        numbers.push_back(std::move(place));
    }
    return numbers;
}

void CMaskText::SetNumbers(const std::vector<std::wstring>& numbers) {
    const std::vector<Run> runs = FindNumberRuns();
    for (size_t i = 0; i < std::min(runs.size(), numbers.size()); ++i) Write(runs[i], numbers[i]);
}

size_t CMaskText::NearestBefore(size_t position) const {
    std::optional<size_t> nearest;
    // In (00) 00 with nothing typed the caret can stand at 1, 2, 5 and 6. From 3 this gives 2, and
    // from 0, with nothing before it, 1. NearestBehind leads from 3 to 5.
    for (const TextSpan reach : FindReach()) {
        if (reach.start > position) return nearest.value_or(reach.start);
        nearest = std::min(position, reach.end);
    }
    return nearest.value_or(GetShown().size());
}

size_t CMaskText::NearestBehind(size_t position) const {
    for (const TextSpan reach : FindReach()) {
        if (reach.end >= position) return std::max(position, reach.start);
    }
    return EndOfPlace(position);
}

std::vector<TextSpan> CMaskText::FindPlaces() const {
    std::vector<TextSpan> places;
    size_t start = 0;
    for (const CMaskElement& element : m_elements) {
        const size_t end = start + element.Length();
        if (element.IsEditable()) places.push_back({start, end});
        start = end;
    }
    return places;
}

std::vector<TextSpan> CMaskText::FindReach() const {
    std::vector<TextSpan> reach;
    size_t start = 0;
    for (const CMaskElement& element : m_elements) {
        const size_t end = start + element.Length();
        // The position behind a full or empty element belongs to what follows; only an element
        // that can still grow keeps it.
        if (element.IsEditable()) reach.push_back({start, GoesOn(element) ? end : end - 1});
        start = end;
    }
    return reach;
}

TextSpan CMaskText::RunAt(size_t position) const {
    const Spot spot = FindCaret(FindCharacter(position));
    if (!IsEditable(spot)) return {position, position};
    size_t first = spot.element, last = spot.element;
    while (first > 0 && m_elements[first - 1].IsEditable()) --first;
    while (IsEditable({last, 0})) ++last;
    return {StartOf(first), StartOf(last)};
}

TextSpan CMaskText::FindEmpty(bool onlyRequired) const {
    const auto isEmpty = [&](const CMaskElement& element) {
        return element.IsEditable() && element.GetText().empty() && !(onlyRequired && element.IsOptional());
    };
    const auto first = std::ranges::find_if(m_elements, isEmpty);
    if (first == m_elements.end()) return {0, GetShown().size()};
    const auto last = std::find_if_not(first, m_elements.end(), isEmpty);
    const size_t start = StartOf(first - m_elements.begin());
    // Empty elements are one character wide, so their count is the length of the span.
    return {start, start + (last - first)};
}
