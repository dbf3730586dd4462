/*
 * Makes an element out of what the host gave. An array is read as the bytes of a skin; all else
 * becomes text, whose prefix tells a theme part or a copy from a file's path or a skin in text
 * form. An element ends up with a skin that copies share, or with the name of a theme part, and
 * only copies have offsets.
 */
#include "appearance/skin/skin_app.h"

#include <algorithm>
#include <vector>

#include "appearance/skin/skin_format.h"
#include "platform/bytes/streams.h"
#include "platform/com/variant_text.h"
#include "platform/dpi.h"
#include "platform/drawing/theme.h"

namespace APPEARANCE {
namespace {

constexpr std::wstring_view ThemePrefix = L"XP:";
constexpr std::wstring_view CopyPrefix = L"CP:";

// Two blanks have an empty word between them; one at the end has none behind it.
std::vector<std::wstring> WordsAfter(std::wstring_view prefix, std::wstring_view text) {
    text.remove_prefix(std::min(text.find_first_not_of(L' ', prefix.size()), text.size()));
    std::vector<std::wstring> words;
    while (!text.empty()) {
        const size_t end = std::min(text.find(L' '), text.size());
        words.emplace_back(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return words;
}

// The number ends at the first character that doesn't belong to it, so "3d" gives 3; a word
// without a number gives 0.
long NumberIn(const std::wstring& word) { return std::wcstol(word.c_str(), nullptr, 10); }

long OffsetIn(const std::wstring& word) {
    const bool isScaled = word.ends_with(L'd') || word.ends_with(L'D');
    return isScaled ? DPIScaleX(NumberIn(word)) : NumberIn(word);
}

ThemePart ThemePartIn(std::wstring_view text) {
    const auto words = WordsAfter(ThemePrefix, text);
    // With any other count the class name stays empty, which stands for no theme part, but Load
    // still returns the element.
    if (words.size() != 3) return {};
    return {words[0], static_cast<int>(NumberIn(words[1])), static_cast<int>(NumberIn(words[2]))};
}

bool CopyOther(std::wstring_view text, const CSkinApp::Lookup& others, CSkinApp& copy) {
    const auto words = WordsAfter(CopyPrefix, text);
    const CSkinApp* other = words.empty() ? nullptr : others(NumberIn(words.front()));
    if (!other) return false;
    // The skin is shared, and the copy keeps it even when the other element is replaced or removed
    // later.
    copy.skin = other->skin;
    copy.theme = other->theme;
    copy.offsets = other->offsets;
    LONG* const sides[] = {&copy.offsets.left, &copy.offsets.top, &copy.offsets.right, &copy.offsets.bottom};
    // The words add to the offsets that the other element has already: if those are 2, 0, 0, 0,
    // then "CP:4 1 1 -1 -1" makes 3, 1, -1, -1. Missing words add nothing, and words after the
    // fourth offset are ignored.
    for (size_t i = 1; i < words.size() && i <= std::size(sides); ++i) *sides[i - 1] += OffsetIn(words[i]);
    return true;
}

std::optional<COvSkinObjectRoot> ReadFileOrText(const std::wstring& text, TextOrigin origin) {
    if (MayOpen(text, origin)) {
        const auto file = ReadWholeFile(text, LargestFile);
        // A file that can't be read or holds no skin is not the end: the text itself is tried
        // next.
        if (auto skin = file ? ReadSkin(*file) : std::nullopt) return skin;
    }
    return ReadSkinText(text);
}

}  // namespace

std::optional<CSkinApp> CSkinApp::Load(const VARIANT& data, TextOrigin origin, const Lookup& others) {
    CSkinApp element;
    element.data = CVariant(data);
    std::optional<COvSkinObjectRoot> skin;
    if (element.data.Type() & VT_ARRAY) {
        if (const auto bytes = BytesOf(element.data)) skin = ReadSkin(*bytes);
    } else {
        const std::wstring text = VariantToText(element.data);
        if (text.starts_with(ThemePrefix) && IsXPThemeActive()) {
            element.theme = ThemePartIn(text);
            return element;
        }
        if (text.starts_with(CopyPrefix)) {
            return CopyOther(text, others, element) ? std::optional(std::move(element)) : std::nullopt;
        }
        skin = ReadFileOrText(text, origin);
    }
    if (!skin) return {};
    element.skin = std::make_shared<const COvSkinObjectRoot>(*std::move(skin));
    return element;
}

}  // namespace APPEARANCE
