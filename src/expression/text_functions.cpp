// Searching, cutting and rewriting texts. Positions count UTF-16 units.
#include <algorithm>

#include "expression/functions.h"
#include "expression/mask_word.h"
#include "expression/text_cache.h"
#include "expression/text_search.h"
#include "platform/com/variant_text.h"
#include "platform/replace_text.h"

namespace EXPR {

namespace {

using std::wstring;
using std::wstring_view;

constexpr wchar_t kReplaced = L'\b';  // stands where `replace` found something, until `with` fills the place
// Line breaks are not among them: they neither part words in Proper nor fall to TrimLeft and
// TrimRight.
constexpr wchar_t kBlanks[] = L"\t ";

// An empty end doesn't count here, while `startwith` accepts an empty start.
bool EndsWith(wstring_view text, wstring_view end) { return !text.empty() && !end.empty() && text.ends_with(end); }

bool Contains(wstring_view text, wstring_view part, CBudget& budget) { return Find(text, part, budget) != text.npos; }

// -1 when nothing is found.
template <auto Search>
long Position(wstring_view text, wstring_view part, CBudget& budget) {
    // Counted from 0, while `mid` counts from 1: `lfind` gives 1 for "b" in "abc", and `mid` needs
    // 2 to begin there.
    const size_t found = Search(text, part, budget);
    return found == text.npos ? -1 : static_cast<long>(found);
}

long Count(wstring_view text, wstring_view part, CBudget& budget) {
    if (part.empty()) return 0;
    long pieces = 0;
    CutAt(text, part, budget, [&](wstring_view) { ++pieces; });
    // Two commas cut "a,b,c" into three pieces.
    return pieces - 1;
}

size_t Clamped(long length, wstring_view text) {
    // A negative length has to become 0 before the cast, which would make it huge. For "abc", -2
    // gives 0 and 10 gives 3.
    return std::min(static_cast<size_t>(std::max(length, 0L)), text.size());
}

Value Left(Value& text, Value& length) {
    const CValueText source(text);
    return source.View().substr(0, Clamped(length.AsLong(), source.View()));
}

Value Right(Value& text, Value& length) {
    const CValueText source(text);
    return source.View().substr(source.View().size() - Clamped(length.AsLong(), source.View()));
}

// From a position, counted from 1, to the end.
Value Mid(Value& text, Value& position) {
    const CValueText source(text);
    const long from = position.AsLong();
    // Keeps from - 1 within the text, as substr throws beyond its end. For "abc", 3 gives "c" and
    // 4 an empty text.
    if (from < 1 || static_cast<size_t>(from) > source.View().size()) return L"";
    return source.View().substr(from - 1);
}

wstring Lower(wstring_view text) {
    wstring result(text);
    CharLowerBuffW(result.data(), static_cast<DWORD>(result.size()));
    return result;
}

wstring Upper(wstring_view text) {
    wstring result(text);
    CharUpperBuffW(result.data(), static_cast<DWORD>(result.size()));
    return result;
}

// Only blanks part words: "o'neil" is one.
wstring Proper(wstring_view text) {
    // Small letters first, so that only the beginnings are left to change: "o'NEIL bAY" becomes
    // "O'neil Bay". The blanks between words stay as they are.
    wstring result = Lower(text);
    for (size_t start = result.find_first_not_of(kBlanks); start != wstring::npos;) {
        CharUpperBuffW(&result[start], 1);
        const size_t end = result.find_first_of(kBlanks, start);
        start = end == wstring::npos ? end : result.find_first_not_of(kBlanks, end);
    }
    return result;
}

// With nothing but blanks the search gives npos, on which substr would throw; the minimum turns it
// into the end of the text.
wstring_view TrimLeft(wstring_view text) { return text.substr(std::min(text.find_first_not_of(kBlanks), text.size())); }
// Here npos + 1 wraps around to 0, which leaves an empty text when there are only blanks.
wstring_view TrimRight(wstring_view text) { return text.substr(0, text.find_last_not_of(kBlanks) + 1); }

wstring Reverse(wstring_view text) { return {text.rbegin(), text.rend()}; }

// An operator takes two operands at most, so a replacement needs two of them: this one marks the
// places and With fills them. Searching "a-b-c" for "-" leaves a, b and c with a mark between each
// two. An empty part changes nothing.
Value Replace(Value& text, Value& part, CBudget& budget) {
    const CValueText searched(part);
    if (searched.View().empty()) return std::move(text);
    wstring replaced;
    CutAt(CValueText(text).View(), searched.View(), budget,
          [&](wstring_view piece) { replaced.append(piece) += kReplaced; });
    // Each piece brought a mark along, but nothing was found after the last one.
    replaced.pop_back();
    return replaced;
}

// No value takes a longer text.
wstring With(wstring_view text, wstring_view filling) {
    return ReplaceAll(text, {&kReplaced, 1}, filling, Value::LongestText);
}

// A space in the mask parts patterns and capitals are ignored, so "*.doc *.txt" fits "A.TXT".
Value Like(wstring_view text, wstring_view mask, CBudget& budget) {
    static CTextCache<CMaskWord> masks;
    constexpr size_t LongestKept = 1024;
    if (mask.empty()) return 0;
    if (mask.size() > LongestKept) {
        // A long mask is compiled for this one use and paid for beforehand; when the budget
        // refuses, it isn't compiled at all.
        return budget.Spend(mask.size() * Value::ItemSize) && CMaskWord(mask).Match(text, budget);
    }
    // The returned pointer keeps the mask alive during the match, even when another thread empties
    // the cache.
    return masks.Get(mask, [](wstring_view source) { return CMaskWord(source); })->Match(text, budget);
}

constexpr Operator kTextFunctions[] = {
    {L"startwith", 5, 2, OfTexts<[](wstring_view text, wstring_view start) { return text.starts_with(start); }>},
    {L"endwith", 5, 2, OfTexts<EndsWith>},
    {L"contains", 5, 2, OfTexts<Contains>},
    {L"lfind", 5, 2, OfTexts<Position<Find>>},
    {L"rfind", 5, 2, OfTexts<Position<FindLast>>},
    {L"count", 5, 2, OfTexts<Count>},
    {L"like", 20, 2, OfTexts<Like>},
    {L"left", 5, 2, Of<Left>},
    {L"right", 5, 2, Of<Right>},
    {L"mid", 5, 2, Of<Mid>},
    {L"replace", 0, 2, Of<Replace>},
    {L"with", 0, 2, OfTexts<With>},
    {L"len", 30, 1, OfText<[](wstring_view text) { return static_cast<long>(text.size()); }>},
    {L"str", 30, 1, OfText<[](wstring_view text) { return text; }>},
    {L"lower", 30, 1, OfText<Lower>},
    {L"upper", 30, 1, OfText<Upper>},
    {L"proper", 30, 1, OfText<Proper>},
    {L"ltrim", 30, 1, OfText<TrimLeft>},
    {L"rtrim", 30, 1, OfText<TrimRight>},
    {L"trim", 30, 1, OfText<TrimBlanks>},
    {L"reverse", 30, 1, OfText<Reverse>},
};

}  // namespace

constinit const Operators TextFunctions = kTextFunctions;

}  // namespace EXPR
