/*
 * Adds, replaces, removes and renumbers the skins of a control in the designer. Colours and copies
 * refer to a skin by its identifier, so a move rewrites both, and a removal first takes back the
 * colours that use the skin. A copy is stored as a text with the identifier of its original and
 * four numbers for the sides. Where an identifier is returned by the methods that add, 0 means
 * that nothing was added.
 */
#include "template/design/skin_commands.h"

#include <algorithm>
#include <vector>

#include "appearance/skin/skin_apps.h"
#include "platform/com/variant_text.h"
#include "platform/split_text.h"
#include "platform/text_case.h"
#include "template/design/design_format.h"

namespace {

constexpr std::wstring_view CopyPrefix = L"CP:";

}  // namespace

std::optional<SkinCopy> ReadSkinCopy(const VARIANT& skin) {
    if (skin.vt != VT_BSTR) return {};
    const std::wstring text = VariantToText(skin);
    if (!text.starts_with(CopyPrefix)) return {};
    std::vector<long> numbers;
    for (const std::wstring_view word :
         SplitText(TrimBlanks(std::wstring_view(text).substr(CopyPrefix.size())), L" ")) {
        numbers.push_back(std::wcstol(std::wstring(word).c_str(), nullptr, 10));
    }
    // Fills up with zeros or cuts off, so exactly five numbers can be read below: "CP:3 1 2" gives
    // original 3 and sides 1, 2, 0, 0. A word that is no number has already become 0.
    numbers.resize(5);
    return SkinCopy{numbers[0], {numbers[1], numbers[2], numbers[3], numbers[4]}};
}

// Original 3 with sides 1, 0, 0, 2 becomes "CP:3 1 0 0 2", which ReadSkinCopy reads back
// unchanged.
std::wstring WriteSkinCopy(const SkinCopy& copy) {
    std::wstring text = std::wstring(CopyPrefix) + std::to_wstring(copy.original);
    for (const long side : copy.sides) text += L' ' + std::to_wstring(side);
    return text;
}

std::wstring NameOfSkin(long identifier) {
    // Room for the eight hexadecimal digits of a 32-bit long and the closing zero. 10 becomes
    // "0A".
    wchar_t name[9];
    swprintf(name, std::size(name), L"%02lX", identifier);
    return name;
}

bool CSkinCommands::Has(long identifier) const { return m_target.Skins().All().contains(identifier); }

// Gaps are filled first: with 1, 2 and 4 taken the answer is 3. It is 0 when all 127 are taken.
long CSkinCommands::FirstFree() const {
    for (long identifier = 1; identifier <= Design::LastSkin; identifier++) {
        if (!Has(identifier)) return identifier;
    }
    return 0;
}

long CSkinCommands::Add(const std::wstring& source) {
    for (const auto& [identifier, skin] : m_target.Skins().All()) {
        // The same source isn't added twice, whatever its letter case; the skin that is there
        // already is the answer.
        if (EqualsIgnoringCase(VariantToText(skin.data), source)) return identifier;
    }
    const long identifier = FirstFree();
    return identifier && m_target.Skins().Add(identifier, CVariant(source)) ? identifier : 0;
}

long CSkinCommands::AddCopy(long original) {
    const long identifier = FirstFree();
    // Begins with all sides at 0. Unlike Add, this looks for no equal entry, so an original can
    // have several copies.
    const CVariant source(WriteSkinCopy({original, {}}));
    return identifier && m_target.Skins().Add(identifier, source) ? identifier : 0;
}

bool CSkinCommands::Replace(long identifier, const std::wstring& file) {
    return m_target.Skins().Replace(identifier, CVariant(file));
}

void CSkinCommands::TakeBackColours(long identifier) {
    // A copy of the map, for ResetColour erases entries from the one that Colours refers to.
    const auto colours = m_target.Colours();
    for (const auto& [part, colour] : colours) {
        if (ColourIdentifier(colour) == identifier) m_target.ResetColour(part);
    }
}

void CSkinCommands::Remove(long identifier) {
    TakeBackColours(identifier);
    m_target.Skins().Remove(identifier);
}

void CSkinCommands::RemoveAll() {
    while (!m_target.Skins().All().empty()) Remove(m_target.Skins().All().begin()->first);
}

void CSkinCommands::MoveOne(long from, long to) {
    APPEARANCE::CSkinApps& skins = m_target.Skins();
    skins.Move(from, to);
    // Gathered first and replaced afterwards, so that the skins don't change while they are walked
    // through.
    std::vector<std::pair<long, SkinCopy>> copies;
    for (const auto& [identifier, skin] : skins.All()) {
        if (const auto copy = ReadSkinCopy(skin.data); copy && copy->original == from)
            copies.emplace_back(identifier, *copy);
    }
    for (auto& [identifier, copy] : copies) {
        copy.original = to;
        skins.Replace(identifier, CVariant(WriteSkinCopy(copy)));
    }
    const auto colours = m_target.Colours();
    for (const auto& [part, colour] : colours) {
        // Changes the control and the design together, so neither goes on naming the old
        // identifier.
        if (ColourIdentifier(colour) == from) m_target.SetColour(part, MakeColour(to, colour));
    }
}

long CSkinCommands::Move(long identifier, int by) {
    std::vector<long> moving;
    for (const auto& [other, skin] : m_target.Skins().All()) {
        // The skins above the chosen one move along with it.
        if (other >= identifier) moving.push_back(other);
    }
    // Upwards the highest goes first: to move 3 and 4 by 1, 4 goes to 5 and then 3 to 4. The other
    // way round 3 would find 4 taken, and nothing would move.
    if (by > 0) std::ranges::reverse(moving);
    long selected = identifier;
    for (const long from : moving) {
        const long to = from + by;
        // A skin at the edge stays without ending the loop. With by at 1, 127 stays; 126 then
        // finds its place taken and ends it, while 125 with no 126 above still moves.
        if (to < 1 || to > Design::LastSkin) continue;
        if (Has(to)) break;
        MoveOne(from, to);
        if (from == identifier) selected = to;
    }
    return selected;
}

void CSkinCommands::MoveSide(long identifier, int side, int by) {
    const auto found = m_target.Skins().All().find(identifier);
    auto copy = found == m_target.Skins().All().end() ? std::nullopt : ReadSkinCopy(found->second.data);
    // A missing skin and one that is no copy have no sides to move.
    if (!copy) return;
    // The index counts from 0 to 3, in the order in which the text lists the sides.
    copy->sides[side] += by;
    m_target.Skins().Replace(identifier, CVariant(WriteSkinCopy(*copy)));
}
