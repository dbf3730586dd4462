/*
 * Recognises tags and entities at the start of a text and turns tag arguments into properties of a
 * run. The finders only report what they matched and how long it is; the parser consumes it and
 * later calls the tag's apply function for each run it covers. Arguments are views into the
 * caption, so its text must remain while tags are open. Malformed arguments raise no error but
 * fall back to defaults, limits or zero.
 */
#include "appearance/caption/caption_tags.h"

#include <algorithm>
#include <climits>

#include "platform/characters.h"
#include "platform/com/variant_text.h"
#include "platform/drawing/font_object.h"
#include "platform/text_case.h"

namespace {

constexpr OLE_COLOR DefaultDecorationColour = 0x808080;

bool IsLetterOrDigit(wchar_t c) { return IsDigit(c) || (LowerCase(c) >= L'a' && LowerCase(c) <= L'z'); }

// Takes the part before the next semicolon off an argument.
std::wstring_view NextPart(std::wstring_view& argument) {
    // "Arial;12" yields "Arial" and leaves "12"; the next call yields "12" and leaves nothing.
    // Further calls return empty parts, which is how omitted arguments reach their defaults.
    const size_t end = std::min(argument.find(L';'), argument.size());
    const std::wstring_view part = TrimBlanks(argument.substr(0, end));
    argument.remove_prefix(std::min(end + 1, argument.size()));
    return part;
}

// The number that a text begins with, 0 when it begins with none.
int Number(std::wstring_view text) {
    const bool negative = !text.empty() && text[0] == L'-';
    if (negative || (!text.empty() && text[0] == L'+')) text.remove_prefix(1);
    int value = 0;
    // Stops at the first character that is no digit, so "-12px" is -12. The limit applies at every
    // digit, which keeps the next multiplication within an int however long the text is.
    for (size_t i = 0; i < text.size() && IsDigit(text[i]); ++i)
        value = std::min(value * 10 + (text[i] - L'0'), SHRT_MAX);
    return negative ? -value : value;
}

// Empty and unreadable differ: an empty part gives the default, while "abc" counts as 0 and is
// then brought into the range.
int NumberWithin(std::wstring_view text, int least, int most, int whenEmpty) {
    return text.empty() ? whenEmpty : std::clamp(Number(text), least, most);
}

// RRGGBB, with two digits more in front for an element of the skin. Anything else is black.
OLE_COLOR Colour(std::wstring_view text) {
    OLE_COLOR value = 0;
    for (wchar_t c : text) {
        const wchar_t digit = LowerCase(c);
        const bool isLetter = digit >= L'a' && digit <= L'f';
        if (!isLetter && !IsDigit(digit)) return 0;
        value = value << 4 | static_cast<OLE_COLOR>(isLetter ? digit - L'a' + 10 : digit - L'0');
    }
    // Windows colours have red in the lowest byte, so red and blue change places while green and
    // the top byte stay: FF8000 becomes 0x000080FF.
    return (value & 0xFF00FF00) | (value & 0xFF) << 16 | (value >> 16 & 0xFF);
}

OLE_COLOR DecorationColour(std::wstring_view text) { return text.empty() ? DefaultDecorationColour : Colour(text); }

// "=RRGGBB"; whatever stands in the place of the equals sign is passed over.
void SetColour(std::optional<OLE_COLOR>& colour, std::wstring_view argument) {
    // An argument with nothing after its first character leaves the colour from an outer tag,
    // whereas an unreadable one sets black.
    if (!argument.empty()) argument = TrimBlanks(argument.substr(1));
    if (!argument.empty()) colour = Colour(argument);
}

void ApplyFont(CHTMLElement& run, std::wstring_view argument) {
    constexpr int UsualPoints = 10, MostPoints = 999;  // larger letters only cost time
    // Name and size are independent: with an empty name, or one for which no font object results,
    // the outer font stays and the size can still change.
    if (const std::wstring_view name = NextPart(argument); !name.empty()) {
        if (const ComPtr<IFont> font = CreateFontObject(std::wstring(name), UsualPoints)) font.As(&run.font.font);
    }
    if (const std::wstring_view size = NextPart(argument); !size.empty()) {
        run.font.pointSize = std::min(Number(size), MostPoints);
    }
}

void ApplyLink(CHTMLElement& run, std::wstring_view argument) {
    const std::wstring_view id = NextPart(argument);
    // The second part is all that remains, further semicolons included. Since tags are applied run
    // by run, each run gets a link object of its own, and equal pointers can't be used to tell
    // that two runs share a link.
    run.link = std::make_shared<CaptionLink>(CaptionLink{std::wstring(id), std::wstring(TrimBlanks(argument))});
}

void ApplyGradient(CHTMLElement& run, std::wstring_view argument) {
    gdiplus::DrawStringDecoration& decoration = run.font.decoration;
    decoration.gradientColour = DecorationColour(NextPart(argument));
    // Negative numbers are raised to 0 first, so the remainder stays between 0 and 3: 5 becomes 1,
    // and an omitted mode is 1 as well.
    const int mode = NumberWithin(NextPart(argument), 0, SHRT_MAX, 1);
    decoration.gradientMode = static_cast<gdiplus::GradientMode>(mode % 4);
    decoration.gradientBlend = Number(NextPart(argument)) != 0;
}

void ApplyOutline(CHTMLElement& run, std::wstring_view argument) {
    run.font.decoration.outlineColour = DecorationColour(NextPart(argument));
    run.font.decoration.outlineWidth = NumberWithin(NextPart(argument), 0, 8, 1);
}

void ApplyShadow(CHTMLElement& run, std::wstring_view argument) {
    run.font.decoration.shadowColour = DecorationColour(NextPart(argument));
    run.font.decoration.shadowWidth = NumberWithin(NextPart(argument), 0, 8, 4);
    // The offset may be negative, unlike the width: -20 becomes -16, and an omitted one is 2.
    run.font.decoration.shadowOffset = NumberWithin(NextPart(argument), -16, 15, 2);
}

// "key:width": a number is an icon, anything else the name of a picture.
void ApplyImage(CHTMLElement& run, std::wstring_view content) {
    constexpr int LargestWidth = 2000;
    const size_t colon = std::min(content.find(L':'), content.size());
    const std::wstring key(content.substr(0, colon));
    if (colon < content.size())
        run.imageWidth = std::clamp(Number(TrimBlanks(content.substr(colon + 1))), 0, LargestWidth);
    run.icon = Number(key);
    // Only a key that reads back exactly as its number is an icon. "3" is icon 3, but "03" and
    // "3d" are pictures, as is a number above the limit in Number. The painter looks at the
    // picture first, so the icon number left beside it does no harm.
    if (std::to_wstring(run.icon) != key) run.picture = key;
}

using Run = CHTMLElement;
using Text = std::wstring_view;

// In the order in which they are tried: any tag that begins with "a" is a link.
constexpr CaptionTag Tags[] = {
    {L"<b>", L"</b>", TagKind::Format, [](Run& run, Text) { run.font.bold = true; }},
    {L"<i>", L"</i>", TagKind::Format, [](Run& run, Text) { run.font.italic = true; }},
    {L"<u>", L"</u>", TagKind::Format, [](Run& run, Text) { run.font.underline = true; }},
    {L"<s>", L"</s>", TagKind::Format, [](Run& run, Text) { run.font.strikeout = true; }},
    {L"<fgcolor", L"</fgcolor>", TagKind::Format, [](Run& run, Text text) { SetColour(run.font.foreColour, text); },
     true},
    {L"<bgcolor", L"</bgcolor>", TagKind::Format, [](Run& run, Text text) { SetColour(run.font.backColour, text); },
     true},
    {L"<br>", L"", TagKind::LineBreak},
    {L"\r\n", L"", TagKind::LineBreak},
    {L"\n\r", L"", TagKind::LineBreak},
    {L"<solidline>", L"</solidline>", TagKind::Line, [](Run& run, Text) { run.line = RunLine::Solid; }},
    {L"<dotline>", L"</dotline>", TagKind::Line, [](Run& run, Text) { run.line = RunLine::Dotted; }},
    {L"<r>", L"", TagKind::Alignment, [](Run& run, Text) { run.align = RunAlign::Right; }},
    {L"<upline>", L"</upline>", TagKind::Format, [](Run& run, Text) { run.lineAbove = true; }},
    {L"<img>", L"</img>", TagKind::Image, ApplyImage},
    {L"<font", L"</font>", TagKind::Format, ApplyFont, true},
    {L"<a", L"</a>", TagKind::Format, ApplyLink, true},
    {L"<c>", L"", TagKind::Alignment, [](Run& run, Text) { run.align = std::max(run.align, RunAlign::Centre); }},
    {L"<gra", L"</gra>", TagKind::Format, ApplyGradient, true},
    {L"<out", L"</out>", TagKind::Format, ApplyOutline, true},
    {L"<sha", L"</sha>", TagKind::Format, ApplyShadow, true},
    {L"<off", L"</off>", TagKind::Format, [](Run& run, Text text) { run.offset += Number(TrimBlanks(text)); }, true},
};

struct NamedEntity {
    std::wstring_view name;
    std::wstring_view text;
};
constexpr NamedEntity Entities[] = {{L"amp", L"&"}, {L"lt", L"<"}, {L"gt", L">"}, {L"quot", L"\""}};

// Returns an empty text for 0 and for codes beyond Unicode, so that such an entity vanishes from
// the caption.
std::wstring CharacterOf(unsigned code) {
    // Authors write 150 for a dash and 128 for the euro sign, as the Western code page has them.
    if (code >= 0x80 && code < 0xA0) {
        const char narrow = static_cast<char>(code);
        wchar_t wide = 0;
        return MultiByteToWideChar(1252, 0, &narrow, 1, &wide, 1) ? std::wstring(1, wide) : std::wstring();
    }
    if (code == 0 || code > 0x10FFFF) return {};
    if (code <= 0xFFFF) return std::wstring(1, static_cast<wchar_t>(code));
    // Codes above 0xFFFF need two UTF-16 units. For 0x1F600 the rest is 0xF600, which gives 0xD83D
    // and 0xDE00.
    const unsigned rest = code - 0x10000;
    return {static_cast<wchar_t>(0xD800 + (rest >> 10)), static_cast<wchar_t>(0xDC00 + (rest & 0x3FF))};
}

std::optional<Entity> FindNumericEntity(std::wstring_view text) {
    size_t length = 2;  // "&#"
    unsigned code = 0;
    for (; length < text.size() && IsDigit(text[length]); ++length) {
        // The limit is one more than the largest valid code, so a number too long stays invalid
        // instead of wrapping round to some other character.
        code = std::min(code * 10 + static_cast<unsigned>(text[length] - L'0'), 0x110000u);
    }
    // No digits followed, as in "&#x41;", so this is no entity and stays text. Only decimal codes
    // are read.
    if (length == 2) return {};
    return Entity{CharacterOf(code), length};
}

std::optional<Entity> FindNamedEntity(std::wstring_view text) {
    for (const NamedEntity& entity : Entities) {
        const size_t length = 1 + entity.name.size();
        if (!StartsWithNoCase(text.substr(1), entity.name)) continue;
        // The name must end here: "&lt" counts even without a semicolon, but "&ltd" stays as
        // written.
        if (length == text.size() || !IsLetterOrDigit(text[length])) return Entity{std::wstring(entity.text), length};
    }
    return {};
}

}  // namespace

// Only the text is folded to lower case, so a prefix with a capital letter would never match.
bool StartsWithNoCase(std::wstring_view text, std::wstring_view lowerCasePrefix) {
    return text.size() >= lowerCasePrefix.size() &&
           std::equal(lowerCasePrefix.begin(), lowerCasePrefix.end(), text.begin(),
                      [](wchar_t expected, wchar_t c) { return expected == LowerCase(c); });
}

std::optional<OpeningTag> FindOpeningTag(std::wstring_view text) {
    for (const CaptionTag& tag : Tags) {
        if (!StartsWithNoCase(text, tag.opening)) continue;
        if (!tag.hasArgument) return OpeningTag{&tag, {}, tag.opening.size()};

        const size_t end = text.find(L'>', tag.opening.size());
        // Without a closing bracket the tag isn't complete, and the search goes on through the
        // table. If nothing else fits, the parser shows it as text.
        if (end == text.npos) continue;
        // For "<font Arial;12>" the argument is " Arial;12" with its blank, and the length is 15,
        // brackets included.
        return OpeningTag{&tag, text.substr(tag.opening.size(), end - tag.opening.size()), end + 1};
    }
    return {};
}

const CaptionTag* FindClosingTag(std::wstring_view text) {
    for (const CaptionTag& tag : Tags) {
        // Tags without a closing form hold an empty text, which is a prefix of everything and
        // would match at once.
        if (!tag.closing.empty() && StartsWithNoCase(text, tag.closing)) return &tag;
    }
    return nullptr;
}

std::optional<Entity> FindEntity(std::wstring_view text) {
    if (text.empty() || text[0] != L'&') return {};
    std::optional<Entity> entity = text.substr(1).starts_with(L'#') ? FindNumericEntity(text) : FindNamedEntity(text);
    // The semicolon is optional but belongs to the entity when present: "&lt;" has length 4, "&lt"
    // has 3.
    if (entity && entity->length < text.size() && text[entity->length] == L';') ++entity->length;
    return entity;
}
