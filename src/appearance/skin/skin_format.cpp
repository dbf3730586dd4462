/*
 * Turns a tree of skin objects and its pictures into bytes or Base64 text, and back. The fields
 * carry no names, so a reading function must take them in exactly the order in which its writing
 * partner puts them. ReadSkin checks the header, unpacks the body if need be and hands one reader
 * from the objects to the pictures to the tinted ranges, each going on where the last stopped.
 * WriteSkin builds the whole body first, because it may have to be compressed as one piece.
 */
#include "appearance/skin/skin_format.h"

#include <algorithm>
#include <array>
#include <cstring>

#include "platform/bytes/fields.h"
#include "platform/bytes/lzw.h"

// A header, then one block, compressed or not: the objects (each before its children), the pictures, and an extension
// that tells which colours of an object may be tinted.
namespace APPEARANCE {
namespace {

constexpr char Magic[4] = {'O', 'V', 'B', 'N'};
using Version = std::array<DWORD, 4>;
constexpr Version Current = {1, 0, 0, 4};
// Versions compare number by number from the left, so {1, 0, 1, 0} has the extension and {1, 0, 0,
// 2} does not.
constexpr Version FirstWithExtension = {1, 0, 0, 3};
constexpr DWORD TintedRanges = 1003;

// The root is level 1, so an object on level 257 makes the whole skin unreadable. This bounds the
// recursion and with it the stack.
constexpr int DeepestLevel = 256;
constexpr size_t LargestBody = size_t{64} << 20;

// False when the objects lie deeper within each other than any skin needs.
bool ReadObject(CFieldReader& in, COvSkinObject& object, int level) {
    if (level > DeepestLevel) return false;
    for (CExpression* side : {&object.client.x, &object.client.y, &object.client.w, &object.client.h}) {
        *side = in.Text();
    }
    object.dock = static_cast<Dock>(in.Number());
    // The colour follows only when the flag before it isn't zero; after a zero the next number is
    // already the identity.
    if (in.Number()) object.fill = in.Number();
    object.identity = in.Number();
    object.picture = in.Number();
    for (LONG* side : {&object.source.left, &object.source.top, &object.source.right, &object.source.bottom}) {
        *side = static_cast<LONG>(in.Number());
    }
    object.drawMode = static_cast<DrawMode>(in.Number());
    object.regionMode = static_cast<RegionMode>(in.Number());
    object.transparent.from = in.Number();
    object.transparent.to = in.Number();
    // The count comes from the file, so the loop also ends with the data; otherwise a huge count
    // in a short file would add empty objects without end.
    for (DWORD count = in.Number(); count && !in.AtEnd(); --count) {
        if (!ReadObject(in, object.children.emplace_back(), level + 1)) return false;
    }
    return true;
}

void WriteObject(CFieldWriter& out, const COvSkinObject& object) {
    for (const CExpression* side : {&object.client.x, &object.client.y, &object.client.w, &object.client.h}) {
        out.Text(side->Text());
    }
    out.Number(static_cast<DWORD>(object.dock));
    out.Number(object.fill.has_value());
    if (object.fill) out.Number(*object.fill);
    out.Number(object.identity);
    out.Number(object.picture);
    for (LONG side : {object.source.left, object.source.top, object.source.right, object.source.bottom}) {
        out.Number(static_cast<DWORD>(side));
    }
    out.Number(static_cast<DWORD>(object.drawMode));
    out.Number(static_cast<DWORD>(object.regionMode));
    out.Number(object.transparent.from);
    out.Number(object.transparent.to);
    out.Number(static_cast<DWORD>(object.children.size()));
    for (const COvSkinObject& child : object.children) WriteObject(out, child);
}

void ReadPictures(CFieldReader& in, COvSkinPicturesObject& pictures) {
    pictures.SetLastIdentifier(in.Number());
    for (DWORD count = in.Number(); count && !in.AtEnd(); --count) {
        std::wstring name = in.Text();
        const DWORD identifier = in.Number();
        const auto file = in.Blob();
        pictures.Add({std::move(name), identifier, {file.begin(), file.end()}});
    }
}

void WritePictures(CFieldWriter& out, const COvSkinPicturesObject& pictures) {
    out.Number(pictures.LastIdentifier());
    out.Number(static_cast<DWORD>(pictures.All().size()));
    for (const COvSkinPictureObject& picture : pictures.All()) {
        out.Text(picture.Name());
        out.Number(picture.Identifier());
        out.Blob(picture.File());
    }
}

// The extension names objects by their number in the file.
template <class Object>
void ListObjects(Object& object, std::vector<Object*>& list) {
    // A root with children A and B, where A holds C, gives root 0, A 1, C 2, B 3. Reading and
    // writing must both number this way. The pointers lead into the children vectors, so no object
    // may be added while the list is in use.
    list.push_back(&object);
    for (auto& child : object.children) ListObjects<Object>(child, list);
}

void ReadTintedRanges(CFieldReader& in, COvSkinObject& root) {
    // Without the marker the objects keep their default range, which is all colours.
    if (in.Number() != TintedRanges) return;
    std::vector<COvSkinObject*> objects;
    ListObjects(root, objects);
    for (DWORD count = in.Number(); count && !in.AtEnd(); --count) {
        const DWORD index = in.Number();
        const COLORREF from = in.Number();
        const COLORREF to = in.Number();
        // Both colours are read before an unknown index is dropped, so that the next entry starts
        // at the right place.
        if (index < objects.size()) objects[index]->tinted = {from, to};
    }
}

void WriteTintedRanges(CFieldWriter& out, const COvSkinObject& root) {
    std::vector<const COvSkinObject*> objects;
    ListObjects(root, objects);
    out.Number(TintedRanges);
    // Must count by the same test as the loop below, as the reader relies on the number.
    out.Number(static_cast<DWORD>(
        std::count_if(objects.begin(), objects.end(), [](auto* object) { return object->HasColourFillRange(); })));
    for (DWORD index = 0; index < objects.size(); ++index) {
        if (!objects[index]->HasColourFillRange()) continue;
        out.Number(index);
        out.Number(objects[index]->tinted.from);
        out.Number(objects[index]->tinted.to);
    }
}

}  // namespace

std::optional<COvSkinObjectRoot> ReadSkin(std::span<const BYTE> file) {
    CFieldReader in(file);
    const auto magic = in.Take(sizeof(Magic));
    if (magic.size() != sizeof(Magic) || std::memcmp(magic.data(), Magic, sizeof(Magic)) != 0) return {};
    Version version;
    for (DWORD& number : version) number = in.Number();

    std::optional<COvSkinObjectRoot> skin(std::in_place);
    // Declared out here because the reader made from it is still used after the branch ends.
    std::vector<BYTE> unpacked;
    skin->isCompressed = in.Byte() != 0;
    if (skin->isCompressed) {
        unpacked = DecodeLzw(in.Blob(), LargestBody);
        if (unpacked.size() >= LargestBody) return {};
        in = CFieldReader(unpacked);
    }
    if (!ReadObject(in, *skin, 1)) return {};
    ReadPictures(in, skin->pictures);
    if (version >= FirstWithExtension) ReadTintedRanges(in, *skin);
    return skin;
}

std::vector<BYTE> WriteSkin(const COvSkinObjectRoot& skin) {
    CFieldWriter body;
    WriteObject(body, skin);
    WritePictures(body, skin.pictures);
    WriteTintedRanges(body, skin);

    CFieldWriter out;
    out.Put({reinterpret_cast<const BYTE*>(Magic), sizeof(Magic)});
    for (DWORD number : Current) out.Number(number);
    out.Byte(skin.isCompressed);
    if (skin.isCompressed) {
        // Read back by in.Blob(); an uncompressed body follows the flag directly, and the reader
        // simply goes on.
        out.Blob(EncodeLzw(body.Finish()));
    } else {
        out.Put(body.Finish());
    }
    return out.Finish();
}

std::optional<COvSkinObjectRoot> ReadSkinText(std::wstring_view text) {
    // The limit holds for the file here and again in ReadSkin for its body, which may be
    // compressed a second time.
    const std::vector<BYTE> file = DecodeCompressedText(text, LargestBody);
    return file.size() < LargestBody ? ReadSkin(file) : std::nullopt;
}

std::wstring WriteSkinText(const COvSkinObjectRoot& skin) { return EncodeCompressedText(WriteSkin(skin)); }

}  // namespace APPEARANCE
