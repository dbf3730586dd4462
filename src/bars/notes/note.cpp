/*
 * Converts what a host passes for a note into values within range, and writes positions back in
 * the notation they are read in. NotePosition::Read splits a VARIANT into an origin and a number,
 * and Write builds one that Read takes apart again, so both must agree on the letters.
 * NoteSettings::Limit repairs settings after they were assigned.
 */
#include "bars/notes/note.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cwctype>
#include <iterator>

#include "platform/com/bstr.h"
#include "platform/com/variant_text.h"

namespace {

// With a point whatever the user's locale, or else as that writes numbers.
double ReadNumber(std::wstring_view text) {
    const std::wstring_view trimmed = TrimBlanks(text);
    const bool isPlain = std::ranges::all_of(trimmed, [](wchar_t character) { return character < 128; });
    if (isPlain) {
        const std::string digits(trimmed.begin(), trimmed.end());
        double number = 0;
        // Counts only if the whole text is used up: "1.5" is done here, while "1,5" stops at the
        // comma and goes on to the conversion below.
        const auto read = std::from_chars(digits.data(), digits.data() + digits.size(), number);
        if (read.ec == std::errc() && read.ptr == digits.data() + digits.size()) return number;
    }
    return VariantToNumber(CVariant(trimmed));
}

std::wstring WriteNumber(double number) {
    char digits[32];
    return std::wstring(digits, std::to_chars(digits, std::end(digits), number).ptr);
}

}  // namespace

void NotePart::SetText(std::wstring_view newText) {
    text = newText;
    if (!width && !height) isVisible = !text.empty();
}

void NoteSettings::Limit() {
    linkWidth = std::max(linkWidth, 0L);
    for (NotePart& part : parts) {
        // An unset width passes as 1 and stays unset; 0 or less becomes unset, so the text decides
        // again.
        if (part.width.value_or(1) <= 0) part.width.reset();
        if (part.height.value_or(1) <= 0) part.height.reset();
        part.borderSize = std::max(part.borderSize, 0L);
        part.transparency = std::clamp(part.transparency, 0L, 100L);
    }
}

NotePosition NotePosition::Read(const VARIANT& position) {
    // Text such as "Einf" parses as infinity, which becomes 0 here.
    const auto finite = [](double number) { return std::isfinite(number) ? number : 0; };
    if (position.vt != VT_BSTR) return {From::Share, finite(VariantToNumber(position))};
    const std::wstring_view text = ViewOf(position.bstrVal);
    const bool hasLetter = !text.empty() && std::iswalpha(text.front());
    const bool isFromEnd = hasLetter && (text.front() == L'E' || text.front() == L'e');
    // Drops one leading letter, whichever it is: "E-1" gives End and -1, while "S2" and a bare "2"
    // both give Start and 2.
    return {isFromEnd ? From::End : From::Start, finite(ReadNumber(text.substr(hasLetter)))};
}

CVariant NotePosition::Write() const {
    if (from == From::Share) return CVariant(value);
    return CVariant((from == From::End ? L"E" : L"S") + WriteNumber(value));
}

std::wstring CNote::GetKey() const { return VariantToKey(m_id); }
