/*
 * Turns the text of a background into a tree of parts and back. ReadChildren walks the parts
 * between the commas, has ReadAttributes split what stands in square brackets, passes the result
 * to Apply and calls itself for the children in round brackets. WriteBackground puts the same
 * pieces together again. Both directions share the table Keywords, in which one entry reads and
 * writes an attribute.
 */
#include "appearance/backgrounds/background_text.h"

#include <algorithm>
#include <cwchar>

#include "appearance/backgrounds/quoted_parts.h"
#include "platform/com/variant_text.h"
#include "platform/text_case.h"

namespace APPEARANCE {
namespace {

// Bounds the recursion of ReadChildren; groups nested deeper are skipped.
constexpr int MostLevels = 64;
// The index is the value of Dock, both in Apply and in WriteBackground, so the order must follow
// that enumeration.
constexpr const wchar_t* DockNames[] = {L"none", L"left", L"right", L"client", L"top", L"bottom"};

// Only the beginning counts: "background" is taken for "back". A text shorter than the keyword
// doesn't match.
bool BeginsWith(std::wstring_view text, std::wstring_view keyword) {
    return EqualsIgnoringCase(text.substr(0, keyword.size()), keyword);
}

// Numbers and colours.

// Colours may come without a sign.
DWORD NumberOf(const std::wstring& text) {
    // Sixty-four bits hold both -1 and 0xFFFFFFFF, and the cast makes the same DWORD of them.
    // Reading stops at the first character that can't belong to the number, and a text without one
    // gives 0.
    return static_cast<DWORD>(std::wcstoll(text.c_str(), nullptr, text.starts_with(L"0x") ? 16 : 10));
}

OLE_COLOR ColourOf(const std::wstring& text) {
    if (!text.starts_with(L"RGB")) return NumberOf(text);
    const std::wstring group = text.substr(3);
    if (!group.starts_with(L'(')) return 0;
    const auto parts = SplitValues(Content(group));
    // RGB keeps one byte of each value, so 256 counts as 0. Any other count than three gives
    // black.
    return parts.size() == 3 ? RGB(NumberOf(parts[0]), NumberOf(parts[1]), NumberOf(parts[2])) : 0;
}

std::wstring Hex(DWORD number, int digits) {
    // Room for 0x, eight digits and the closing zero.
    wchar_t text[11];
    swprintf(text, std::size(text), L"0x%0*lX", digits, number);
    return text;
}

std::wstring Written(OLE_COLOR colour) {
    // This goes first, as -1 has bits in the highest byte too and would come out as 0xFFFFFFFF.
    if (colour == static_cast<OLE_COLOR>(-1)) return L"-1";
    if (colour >> 24) return Hex(colour, 8);
    return L"RGB(" + std::to_wstring(GetRValue(colour)) + L',' + std::to_wstring(GetGValue(colour)) + L',' +
           std::to_wstring(GetBValue(colour)) + L')';
}

// Attributes.

using Words = std::optional<std::wstring>;  // what follows the "="; empty for a keyword alone, none for what is usual

// read gets the value already without quotes or brackets, empty if there was none; write gives
// nothing when the attribute needn't be written.
struct Keyword {
    std::wstring_view name;
    void (*read)(CSkinObjectExt& node, const std::wstring& value);
    Words (*write)(const CSkinObjectExt& node);
};

// The value is made even when it isn't written, which is why the entry for back uses value_or(0).
Words If(bool isWritten, std::wstring value = {}) { return isWritten ? Words(std::move(value)) : std::nullopt; }

// In the order in which they are written.
constexpr Keyword Keywords[] = {
    {L"back", [](CSkinObjectExt& node, const std::wstring& value) { node.fill = ColourOf(value); },
     [](const CSkinObjectExt& node) { return If(node.fill.has_value(), Written(node.fill.value_or(0))); }},
    {L"transparent", [](CSkinObjectExt& node, const std::wstring&) { node.hidesFill = true; },
     [](const CSkinObjectExt& node) { return If(node.hidesFill); }},
    {L"text", [](CSkinObjectExt& node, const std::wstring& value) { node.text = value; },
     [](const CSkinObjectExt& node) { return If(!node.text.empty(), Quoted(node.text)); }},
    {L"wordwrap", [](CSkinObjectExt& node, const std::wstring&) { node.wrapsWords = true; },
     [](const CSkinObjectExt& node) { return If(node.wrapsWords); }},
    {L"align", [](CSkinObjectExt& node, const std::wstring& value) { node.align = NumberOf(value); },
     [](const CSkinObjectExt& node) {
         return If(node.align != CSkinObjectExt::LeftInMiddle, Hex(node.align & 0xFF, 2));
     }},
    {L"patterncolor", [](CSkinObjectExt& node, const std::wstring& value) { node.patternColour = ColourOf(value); },
     [](const CSkinObjectExt& node) { return If(node.patternColour, Written(node.patternColour)); }},
    {L"pattern",
     [](CSkinObjectExt& node, const std::wstring& value) { node.pattern |= NumberOf(value) & CSkinObjectExt::Hatch; },
     [](const CSkinObjectExt& node) { return If(node.pattern, Hex(node.pattern & CSkinObjectExt::Hatch, 3)); }},
    {L"framethick", [](CSkinObjectExt& node, const std::wstring&) { node.pattern |= CSkinObjectExt::ThickFrame; },
     [](const CSkinObjectExt& node) { return If(node.HasThickFrame()); }},
    {L"frame",
     [](CSkinObjectExt& node, const std::wstring& value) {
         // The bits are added, so frame, framethick and pattern may come in any order. A frame
         // without a colour gets 0.
         node.pattern |= CSkinObjectExt::Frame;
         node.frameColour = ColourOf(value);
     },
     [](const CSkinObjectExt& node) { return If(node.HasFrame(), Written(node.frameColour)); }},
    {L"data", [](CSkinObjectExt& node, const std::wstring& value) { node.data = CVariant(value); },
     [](const CSkinObjectExt& node) { return If(!node.data.IsEmpty(), Quoted(VariantToText(node.data))); }},
};

struct Attribute {
    std::wstring name;
    std::wstring value;
};

// From the opening bracket to behind the closing one. An attribute that the text ends in doesn't count.
std::vector<Attribute> ReadAttributes(std::wstring_view text, size_t& at) {
    std::vector<Attribute> attributes;
    size_t start = ++at, equals = text.npos;
    while (at < text.size()) {
        const wchar_t character = text[at];
        if (character != L',' && character != L']') {
            if (character == L'=' && equals == text.npos) equals = at;
            // NextPlace leaps over quotes and round brackets, so the commas in back=RGB(1,2,3)
            // don't end the attribute.
            at = NextPlace(text, at);
            continue;
        }
        const size_t nameEnd = std::min(equals, at);
        std::wstring name = Content(text.substr(start, nameEnd - start));
        std::wstring value = equals < at ? Content(text.substr(equals + 1, at - equals - 1)) : L"";
        if (!name.empty()) attributes.push_back({std::move(name), std::move(value)});
        start = ++at;
        equals = text.npos;
        if (character == L']') break;
    }
    return attributes;
}

// Building and writing the tree.

void Apply(CSkinObjectExt& node, std::wstring_view name, const std::vector<Attribute>& attributes, bool isRoot) {
    for (DWORD dock = 0; dock < std::size(DockNames); dock++) {
        if (!BeginsWith(name, DockNames[dock])) continue;
        node.dock = static_cast<Dock>(dock);
        break;
    }
    // A root that is described twice begins anew with what it says.
    node.text.clear();
    node.wrapsWords = false;
    node.align = CSkinObjectExt::LeftInMiddle;
    node.pattern = 0;
    node.data = {};

    // A first attribute without a value is the place, as the 4 in left[4,back=1]. The dock must be
    // set by now, because PutPlace reads it.
    const bool hasPlace = !isRoot && node.dock != Dock::Client && !attributes.empty() && attributes[0].value.empty();
    if (hasPlace) PutPlace(node, attributes[0].name);
    for (size_t i = hasPlace; i < attributes.size(); i++) {
        // The first entry that fits wins, so in Keywords framethick has to stand before frame and
        // patterncolor before pattern, or the shorter would catch the longer.
        const auto keyword = std::ranges::find_if(
            Keywords, [&](const Keyword& known) { return BeginsWith(attributes[i].name, known.name); });
        if (keyword != std::end(Keywords)) keyword->read(node, attributes[i].value);
    }
}

void ReadChildren(CSkinObjectExt& parent, std::wstring_view text, bool isRoot, int level) {
    const auto skipBlanks = [&](size_t at) { return std::min(text.find_first_not_of(L" \t", at), text.size()); };
    for (size_t at = 0; at < text.size(); at++) {
        // In left[4],client(top[2]) the first name ends at 4 and its attributes at 7, the comma;
        // the loop steps over it and the next name begins at 8.
        const size_t start = std::exchange(at, std::min(text.find_first_of(L",[(", at), text.size()));
        const std::wstring_view name = TrimBlanks(text.substr(start, at - start));
        std::vector<Attribute> attributes;
        if (at < text.size() && text[at] == L'[') attributes = ReadAttributes(text, at);

        // The name root means the tree itself only at the top or directly within another root.
        // What stands at the top without it becomes a child of the root.
        const bool isRootItself = isRoot && BeginsWith(name, L"root");
        CSkinObjectExt& node = isRootItself ? parent : parent.children.emplace_back();
        Apply(node, name, attributes, isRootItself);
        at = skipBlanks(at);
        if (at < text.size() && text[at] == L'(') {
            // The end is sought even when the level is too deep, so that reading goes on behind
            // the group. node stays valid meanwhile, since the call adds children to it and not
            // beside it.
            const size_t end = EndOfGroup(text, at);
            if (level < MostLevels)
                ReadChildren(node, TrimBlanks(InGroup(text.substr(at, end - at))), isRootItself, level + 1);
            at = skipBlanks(end);
        }
        // Anything but a comma behind a part ends this level; the parts read so far stay.
        if (at < text.size() && text[at] != L',') return;
    }
}

}  // namespace

std::wstring PlaceOf(const CSkinObjectExt& node) {
    const COvSkinClient& client = node.client;
    switch (node.dock) {
        case Dock::None:
            return client.x.Text() + L',' + client.y.Text() + L',' + client.w.Text() + L',' + client.h.Text();
        case Dock::Left:
        case Dock::Right:
            return client.w.Text();
        case Dock::Top:
        case Dock::Bottom:
            return client.h.Text();
        case Dock::Client:
            break;
    }
    return {};
}

void PutPlace(CSkinObjectExt& node, std::wstring_view place) {
    auto values = SplitValues(place);
    // Missing values become empty ones, so the indexes below hold for any text.
    values.resize(4);
    switch (node.dock) {
        case Dock::None:
            node.client = {values[0], values[1], values[2], values[3]};
            break;
        case Dock::Left:
        case Dock::Right:
            node.client = {L"", L"", values[0], L""};
            break;
        case Dock::Top:
        case Dock::Bottom:
            node.client = {L"", L"", L"", values[0]};
            break;
        case Dock::Client:
            break;
    }
}

CSkinObjectExt ReadBackground(std::wstring_view text) {
    CSkinObjectExt root;
    ReadChildren(root, text, true, 1);
    return root;
}

std::wstring WriteBackground(const CSkinObjectExt& node, bool isRoot) {
    std::wstring attributes = isRoot ? L"" : PlaceOf(node);
    // The brackets keep the four values together as one attribute; ReadAttributes takes them off
    // again.
    if (!isRoot && node.dock == Dock::None) attributes = L'(' + attributes + L')';
    for (const Keyword& keyword : Keywords) {
        const Words value = keyword.write(node);
        if (!value) continue;
        if (!attributes.empty()) attributes += L',';
        attributes.append(keyword.name);
        if (!value->empty()) attributes += L'=' + *value;
    }
    // Put refuses numbers beyond Bottom, which keeps this index within the table.
    std::wstring text = isRoot ? L"" : DockNames[static_cast<DWORD>(node.dock)];
    if (!attributes.empty()) text += (isRoot ? L"root[" : L"[") + attributes + L']';

    std::wstring children;
    for (const CSkinObjectExt& child : node.children) {
        if (!children.empty()) children += L',';
        children += WriteBackground(child, false);
    }
    // A root without attributes has no text of its own and writes only its children:
    // left[4],client. With a fill it becomes root[back=RGB(255,0,0)](left[4],client).
    return text.empty() || children.empty() ? text + children : text + L'(' + children + L')';
}

}  // namespace APPEARANCE
