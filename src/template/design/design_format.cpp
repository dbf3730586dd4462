/*
 * Turns a design into one line of text and back. WriteDesign builds the content first, puts it
 * behind a header of magic, version, length and checksum, and then compresses and encodes the
 * whole. ReadDesign undoes this in the opposite order, and gives a design only when magic, length
 * and checksum agree and the content doesn't end early. The fields carry no names, so both
 * directions must keep the same order.
 */
#include "template/design/design_format.h"

#include <numeric>

#include "platform/bytes/fields.h"
#include "platform/bytes/lzw.h"
#include "platform/bytes/streams.h"
#include "platform/com/variant_text.h"

namespace {

constexpr std::string_view Magic = "OVVD";
constexpr DWORD Version[] = {1, 0, 0, 1};
constexpr size_t LargestDesign = size_t{64} << 20;

// The sum starts at the length: {1, 2} gives 2 + 1 + 2 = 5, and a zero added at the end changes
// it, too. It wraps at 32 bits.
DWORD Checksum(std::span<const BYTE> bytes) {
    return std::accumulate(bytes.begin(), bytes.end(), static_cast<DWORD>(bytes.size()));
}

std::span<const BYTE> Bytes(std::string_view text) { return {reinterpret_cast<const BYTE*>(text.data()), text.size()}; }

void WriteSkin(CFieldWriter& out, const CVariant& skin) {
    if (const auto bytes = BytesOf(skin)) {
        out.Number(VT_ARRAY | VT_UI1);
        out.Blob(*bytes);
    } else {
        out.Number(VT_BSTR);
        out.Text(VariantToText(skin));
    }
}

CVariant ReadSkin(CFieldReader& in) { return in.Number() & VT_ARRAY ? ArrayOfBytes(in.Blob()) : CVariant(in.Text()); }

}  // namespace

std::wstring WriteDesign(const Design& design) {
    if (design.IsEmpty()) return {};
    CFieldWriter content;
    content.Number(static_cast<DWORD>(design.colours.size()));
    for (const auto& [part, colour] : design.colours) {
        content.Number(part);
        content.Number(colour);
    }
    content.Number(static_cast<DWORD>(design.skins.size()));
    for (const auto& [identifier, skin] : design.skins) {
        content.Number(identifier);
        WriteSkin(content, skin);
    }
    const std::vector<BYTE> bytes = content.Finish();

    CFieldWriter out;
    out.Put(Bytes(Magic));
    for (const DWORD number : Version) out.Number(number);
    out.Number(static_cast<DWORD>(bytes.size()));
    out.Number(Checksum(bytes));
    out.Put(bytes);
    return EncodeCompressedText(out.Finish());
}

std::optional<Design> ReadDesign(std::wstring_view text) {
    const std::vector<BYTE> unpacked = DecodeCompressedText(text, LargestDesign);
    CFieldReader file(unpacked);
    if (!std::ranges::equal(file.Take(Magic.size()), Bytes(Magic))) return {};
    // Stepped over without being compared, so the version has no say in how the rest is read.
    file.Take(sizeof(Version));
    const DWORD length = file.Number(), checksum = file.Number();
    const auto bytes = file.Take(length);
    if (!file.IsWhole() || Checksum(bytes) != checksum) return {};

    Design design;
    CFieldReader in(bytes);
    // The count comes from the text itself, so the loop also ends once the reader is no longer
    // whole.
    for (DWORD count = in.Number(); count && in.IsWhole(); count--) {
        const long part = in.Number();
        design.colours[part] = in.Number();
    }
    for (DWORD count = in.Number(); count && in.IsWhole(); count--) {
        const long identifier = in.Number();
        CVariant skin = ReadSkin(in);
        // An identifier outside 1 to 127 is dropped only after its skin has been read, which keeps
        // the reader in step with the next entry.
        if (identifier >= 1 && identifier <= Design::LastSkin) design.skins[identifier] = std::move(skin);
    }
    return in.IsWhole() ? std::optional(std::move(design)) : std::nullopt;
}
