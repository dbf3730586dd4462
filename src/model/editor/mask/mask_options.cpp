/*
 * Reads the options behind a mask in two steps: the text is cut at its first two semicolons into
 * mode, mask character and keyword list, then the list becomes a map in which the settings are
 * looked up by name. Escapes survive the cutting and are removed only from the finished pieces, so
 * an escaped separator isn't taken for a real one. Settings that aren't mentioned keep the
 * defaults of MaskOptions or stay unset.
 */
#include "model/editor/mask/mask_options.h"

#include <algorithm>
#include <cwchar>
#include <map>
#include <vector>

#include "platform/com/variant_text.h"
#include "platform/text_case.h"

namespace {

struct Keyword {
    std::wstring value;
    size_t position = 0;
};
using Keywords = std::map<std::wstring, Keyword, LessIgnoringCase>;

// The last of the pieces holds the rest. Escapes stay.
std::vector<std::wstring_view> SplitUnescaped(std::wstring_view text, wchar_t separator, size_t count) {
    std::vector<std::wstring_view> pieces;
    size_t start = 0;
    for (size_t i = 0; i < text.size() && pieces.size() + 1 < count; ++i) {
        if (text[i] == L'\\') {
            // Skips the character behind the backslash, so grouping=\, stays one item and gives a
            // comma as its value.
            ++i;
        } else if (text[i] == separator) {
            pieces.push_back(text.substr(start, i - start));
            start = i + 1;
        }
    }
    pieces.push_back(text.substr(start));
    return pieces;
}

std::wstring Unescape(std::wstring_view text) {
    std::wstring result;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == L'\\' && i + 1 < text.size()) ++i;
        result += text[i];
    }
    return result;
}

long NumberIn(const std::wstring& text) { return std::wcstol(text.c_str(), nullptr, 10); }

Keywords ReadKeywords(std::wstring_view list) {
    Keywords keywords;
    size_t position = 0;
    // A list can't have more pieces than characters plus one, so this count never cuts it short.
    for (const std::wstring_view item : SplitUnescaped(list, L',', list.size() + 1)) {
        const auto parts = SplitUnescaped(item, L'=', 2);
        const std::wstring name = Unescape(TrimBlanks(parts[0]));
        const std::wstring value = parts.size() > 1 ? Unescape(parts[1]) : L"";
        Keyword& keyword = keywords.try_emplace(name, Keyword{value, position}).first->second;
        // A repeated name with the same value keeps its first position; with another value it
        // moves to the new one. ParseMaskOptions compares the positions of inserttype and
        // overtype.
        if (keyword.value != value) keyword = {value, position};  // the last one counts
        ++position;
    }
    return keywords;
}

}  // namespace

MaskOptions ParseMaskOptions(std::wstring_view text) {
    constexpr wchar_t Bullet = L'\x2022';
    MaskOptions options;
    const auto fields = SplitUnescaped(text, L';', 3);
    // Text that isn't a number reads as 0, which is TextMode::Shown; a number out of range leaves
    // that default, too.
    const long mode = NumberIn(std::wstring(fields[0]));
    constexpr long LastMode = static_cast<long>(TextMode::WithEscapedLiterals);
    if (mode >= 0 && mode <= LastMode) options.mode = static_cast<TextMode>(mode);
    if (fields.size() > 1 && !fields[1].empty()) options.maskChar = Unescape(fields[1])[0];
    if (fields.size() < 3) return options;

    const Keywords keywords = ReadKeywords(fields[2]);
    const auto find = [&](std::wstring_view name) {
        const auto found = keywords.find(name);
        return found == keywords.end() ? nullptr : &found->second;
    };
    options.isNumber = find(L"float");
    if (const Keyword* found = find(L"grouping")) options.grouping = found->value.empty() ? 0 : found->value[0];
    if (const Keyword* found = find(L"decimal"); found && !found->value.empty()) options.decimal = found->value[0];
    if (const Keyword* found = find(L"negative")) options.mayBeNegative = NumberIn(found->value) != 0;
    if (const Keyword* found = find(L"digits")) options.fractionDigits = std::max(NumberIn(found->value), 0L);

    if (const Keyword* found = find(L"password")) options.password = found->value.empty() ? Bullet : found->value[0];
    options.isRight = find(L"right");
    options.isReadOnly = find(L"readonly") || find(L"disabled");
    options.isMultiLine = find(L"multiline");
    options.isRich = find(L"rich");
    options.hasContextMenu = !find(L"nocontext");
    const Keyword* inserts = find(L"inserttype");
    const Keyword* overwrites = find(L"overtype");
    if (inserts || overwrites) {
        // When both are named, the first decides how typing begins: inserttype,overtype has
        // positions 0 and 1 and begins with inserting. With neither, the setting stays unset.
        options.overwrites = overwrites && (!inserts || overwrites->position < inserts->position);
        options.togglesOverwriting = inserts && overwrites;
    }
    const Keyword* empty = find(L"empty");
    // The bare word empty gives -1, which allows an empty field and hides its places; empty=1 only
    // allows it, and empty=0 is the same as no keyword.
    const long emptyMode = !empty ? 0 : empty->value.empty() ? -1 : NumberIn(empty->value);
    options.isEmptyValid = emptyMode != 0;
    options.hidesEmpty = emptyMode == -1;
    if (const Keyword* found = find(L"validateas")) options.mustBeDate = NumberIn(found->value) == 1;
    if (const Keyword* found = find(L"leading"); found && !found->value.empty()) options.leading = found->value[0];
    options.beeps = find(L"beep");
    if (const Keyword* found = find(L"warning")) options.warning = found->value;
    if (const Keyword* found = find(L"invalid")) options.invalid = found->value;
    if (const Keyword* found = find(L"select")) options.select = NumberIn(found->value);
    return options;
}
