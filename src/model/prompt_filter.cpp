/*
 * Decides which items a typed filter lets through. The setters keep what the host gave and derive
 * from it the words, masks and column indexes that a search reads, so that work is done once per
 * change and not for each item. Passes asks IsIn for a word, which finds candidates with FindLower
 * or a plain search and leaves it to MayStand whether one counts at its place. Type and text
 * depend on each other: the case flag and the kind decide how the text is read, so a change of
 * either goes through ReadWords.
 */
#include "model/prompt_filter.h"

#include <emmintrin.h>

#include <algorithm>
#include <bit>
#include <set>
#include <utility>

#include "platform/com/bstr.h"
#include "platform/com/safe_array.h"
#include "platform/com/variant_text.h"
#include "platform/split_text.h"
#include "platform/text_case.h"

namespace {

// Takes a text, a one-dimensional array or a single value. The set sorts the indexes and drops
// duplicates: "2,0,2" gives 0 and 2. An array of another shape or with unsupported elements gives
// none, which SetColumns keeps as a search of all columns.
std::set<long> ReadIndexes(const VARIANT& columns) {
    std::set<long> indexes;
    if (columns.vt == VT_BSTR) {
        for (std::wstring_view piece : SplitText(ViewOf(columns.bstrVal), L",")) {
            indexes.insert(VariantToLong(CVariant(TrimBlanks(piece))));
        }
    } else if (!IsArray(columns)) {
        indexes.insert(VariantToLong(columns));
    } else if (SAFEARRAY* array = ArrayOf(columns); array && SafeArrayGetDim(array) == 1) {
        const VARTYPE type = ElementType(array);
        if (!IsCellType(type)) return indexes;
        const CArrayData data(array);
        const char* element = data.As<char>();
        for (ULONG i = 0; i < array->rgsabound[0].cElements; i++, element += array->cbElements) {
            indexes.insert(VariantToLong(ReadElement(type, element)));
        }
    }
    return indexes;
}

// The first character that may be this one in a small or a capital letter: all that aren't Latin may. Eight are looked
// at together, since whoever types in a long list waits for this.
const wchar_t* FindStart(const wchar_t* begin, const wchar_t* end, wchar_t character) {
    constexpr wchar_t CaseBit = 0x20;  // the only one that differs between the two forms of a Latin letter
    constexpr wchar_t LastLatin = 0x7F;
    constexpr int Together = 8;
    const wchar_t wanted = character | CaseBit;
    // Fewer than eight can't fill a register, and end - Together below would lie before the
    // beginning.
    if (end - begin < Together) {
        return std::find_if(begin, end, [=](wchar_t c) { return (c | CaseBit) == wanted || c > LastLatin; });
    }
    const __m128i caseBits = _mm_set1_epi16(CaseBit), wantedOnes = _mm_set1_epi16(wanted);
    const __m128i latin = _mm_set1_epi16(LastLatin);
    for (const wchar_t* at = begin; at < end; at += Together) {
        // With 11 characters the second round starts at 3 instead of 8 and reads 3 to 10. Those
        // seen twice had no match the first time, so the first hit is still the right one.
        at = std::min(at, end - Together);  // at the end, some are looked at again
        const __m128i small = _mm_or_si128(_mm_loadu_si128(reinterpret_cast<const __m128i*>(at)), caseBits);
        const int areWanted = _mm_movemask_epi8(_mm_cmpeq_epi16(small, wantedOnes));
        // The saturating subtraction leaves 0 for values up to LastLatin, which makes an unsigned
        // comparison out of the one for equality.
        const int areLatin = _mm_movemask_epi8(_mm_cmpeq_epi16(_mm_subs_epu16(small, latin), _mm_setzero_si128()));
        const unsigned found = areWanted | (~areLatin & 0xFFFF);  // two bits for each character
        // A hit at character 3 sets bits 6 and 7: 6 trailing zeros, halved, give 3 again.
        if (found) return at + std::countr_zero(found) / 2;
    }
    return end;
}

// Finds a word in small letters whatever the text has.
size_t FindLower(std::wstring_view text, std::wstring_view word, size_t from) {
    const auto isSame = [](wchar_t lower, wchar_t character) { return LowerCase(character) == lower; };
    if (from + word.size() > text.size()) return text.npos;
    // One past the last start that leaves room for the word: 5 characters and a word of 3 allow
    // the starts 0 to 2. The check above keeps this from lying before the text.
    const wchar_t* const end = text.data() + text.size() - word.size() + 1;  // of where it may start
    for (const wchar_t* at = text.data() + from; (at = FindStart(at, end, word.front())) != end; at++) {
        if (std::equal(word.begin(), word.end(), at, isSame)) return at - text.data();
    }
    return text.npos;
}

}  // namespace

bool CPromptFilter::SetText(std::wstring_view text) {
    if (MatchesCapitals() ? text == m_text : EqualsIgnoringCase(text, m_text)) return false;
    m_text = text;
    return ReadWords();
}

bool CPromptFilter::SetType(FilterPromptEnum type) {
    if (std::exchange(m_type, type) == type) return false;
    // The answer of ReadWords is dropped: even with the same words another type may let other
    // items pass.
    ReadWords();
    return true;
}

bool CPromptFilter::SetColumns(const VARIANT& columns) {
    m_columns = CVariant(columns);
    const std::set<long> read = ReadIndexes(columns);
    std::vector<long> indexes(read.begin(), read.end());
    // A single negative index means all columns, which the search knows as an empty list.
    if (indexes.size() == 1 && indexes.front() < 0) indexes.clear();
    // Both lists are sorted, so "2,0" after "0,2" is no change.
    return std::exchange(m_indexes, indexes) != indexes;
}

// All are searched where none is left.
void CPromptFilter::ColumnRemoved(long index) {
    if (m_indexes.empty()) return;
    std::erase(m_indexes, index);
    std::wstring columns;
    for (long& searched : m_indexes) {
        // Subtracts 1 where the comparison holds: without column 2, the indexes 0, 2, 5 become 0,
        // 4, and the host reads "0,4".
        searched -= searched > index;
        columns += (columns.empty() ? L"" : L",") + std::to_wstring(searched);
    }
    m_columns = m_indexes.empty() ? CVariant(-1L) : CVariant(columns);
}

// True when the words are others than before.
bool CPromptFilter::ReadWords() {
    std::wstring text = m_text;
    if (!MatchesCapitals()) std::ranges::transform(text, text.begin(), LowerCase);
    std::vector<std::wstring> words;
    for (std::wstring_view word : SplitText(text, L" ")) {
        // Two blanks in a row give an empty piece, which FindLower can't search for.
        if (!word.empty()) words.emplace_back(word);
    }
    m_masks = Kind() == ovFilterPromptPattern ? CMaskWord(text) : CMaskWord();
    return std::exchange(m_words, words) != words;
}

bool CPromptFilter::HasKnownKind() const {
    return (Kind() >= ovFilterPromptContainsAll && Kind() <= ovFilterPromptEndWith) || Kind() == ovFilterPromptPattern;
}

bool CPromptFilter::IsIn(const std::wstring_view& text, const std::wstring& word) const {
    const bool matchCapitals = MatchesCapitals();
    const auto find = [&](size_t from) { return matchCapitals ? text.find(word, from) : FindLower(text, word, from); };
    // Goes on one character behind a rejected place: where words must start, "cat" in "concat cat"
    // fails at 3 and passes at 7.
    for (size_t at = 0; (at = find(at)) != text.npos; at++) {
        if (MayStand(text, at, at + word.size())) return true;
    }
    return false;
}

// Start and end kinds count for each line of a cell, not just for the whole text. isFirst and
// isLast are asked before the neighbours are read, as there is none beyond the ends of the view.
bool CPromptFilter::MayStand(std::wstring_view text, size_t start, size_t end) const {
    const bool isFirst = start == 0, isLast = end == text.size();
    if (Kind() == ovFilterPromptStartWith) return isFirst || text[start - 1] == L'\n';
    if (Kind() == ovFilterPromptEndWith) return isLast || text[end] == L'\r';
    constexpr int WordStarts = 0x1000, WordEnds = 0x2000;  // bits of FilterPromptEnum
    return (!(m_type & WordStarts) || isFirst || !IsCharAlphaNumericW(text[start - 1])) &&
           (!(m_type & WordEnds) || isLast || !IsCharAlphaNumericW(text[end]));
}
