/*
 * Checks that skins survive being written and read, as bytes and as text, and that damaged, cut
 * off or deeply nested data is handled. One test fixes the byte layout with a file made by hand;
 * others take Sample() through WriteSkin and ReadSkin and compare the bytes. The last covers the
 * identifiers of pictures, by which skin objects refer to them.
 */
#include "appearance/skin/skin_format.h"

#include <gtest/gtest.h>

#include <string>

#include "appearance/skin_samples.h"

using namespace APPEARANCE;

namespace {

std::vector<BYTE> Bytes(std::string_view text) {
    return {text.begin(), text.end()};
}

// Has a picture, a child, a size formula and a tint range, so a round trip covers each of these.
COvSkinObjectRoot Sample() {
    COvSkinObjectRoot skin;
    skins::AddPicture(skin);
    skin.children.push_back(skins::Filled(skins::Blue, Dock::Left, L"50%-1"));
    skin.children[0].tinted = {0x102030, 0x405060};
    return skin;
}

TEST(SkinFormat, IsExactToTheByte) {
    using namespace std::string_literals;
    // The s suffix keeps the zero bytes: as a plain literal, the text would end at the first one.
    const std::string header = "OVBN\1\0\0\0\0\0\0\0\0\0\0\0\4\0\0\0\0"s;  // the last byte: not compressed
    const std::string root =
        "\1\0\0\0x\0\0\0\0\0\0\0\0\0\0\0\0"s                  // x, y, w, h
        "\3\0\0\0"s                                           // dock
        "\1\0\0\0\x30\x20\x10\0"s                             // fill
        "\1\1\0\0"s                                           // identity
        "\7\0\0\0\1\0\0\0\2\0\0\0\3\0\0\0\xFF\xFF\xFF\xFF"s   // picture and what it shows of it
        "\2\0\0\0\1\0\0\0\xFF\0\xFF\0\xFE\0\xFE\0\0\0\0\0"s;  // modes, colours, children
    const std::string pictures = "\x0A\0\0\0\1\0\0\0\1\0\0\0p\7\0\0\0\2\0\0\0ab"s;
    const std::string extension = "\xEB\3\0\0\1\0\0\0\0\0\0\0\1\0\0\0\2\0\0\0"s;
    const std::vector<BYTE> file = Bytes(header + root + pictures + extension);

    const auto skin = ReadSkin(file);
    ASSERT_TRUE(skin);
    EXPECT_EQ(skin->client.x.Text(), L"x");
    EXPECT_EQ(skin->dock, Dock::Client);
    EXPECT_EQ(skin->fill, 0x102030u);
    // The identity is stored as 0x101: the lower byte is the identifier, and the bit above it
    // makes the object keep its colours.
    EXPECT_EQ(skin->Identifier(), 1u);
    EXPECT_FALSE(skin->IsColourable());
    EXPECT_EQ(skin->source.bottom, -1);
    EXPECT_EQ(skin->drawMode, DrawMode::StretchAcrossTileDown);
    EXPECT_EQ(skin->regionMode, RegionMode::Children);
    EXPECT_EQ(skin->transparent.to, 0xFE00FEu);
    EXPECT_EQ(skin->tinted.to, 2u);
    ASSERT_TRUE(skin->pictures.Find(7));
    EXPECT_EQ(skin->pictures.Find(7)->Name(), L"p");
    EXPECT_FALSE(skin->pictures.Find(7)->Pixels());  // what is no picture is kept all the same
    EXPECT_EQ(WriteSkin(*skin), file);

    std::vector<BYTE> older = file;
    older[16] = 2;  // a version without the extension
    EXPECT_FALSE(ReadSkin(older)->HasColourFillRange());
}

// Writing the packed skin again must give the same bytes, so the flag has to come back from
// reading.
TEST(SkinFormat, KeepsWhetherASkinIsCompressed) {
    COvSkinObjectRoot skin = Sample();
    const size_t plain = WriteSkin(skin).size();
    skin.isCompressed = true;
    const std::vector<BYTE> packed = WriteSkin(skin);
    EXPECT_LT(packed.size(), plain);
    const auto again = ReadSkin(packed);
    ASSERT_TRUE(again && again->isCompressed);
    EXPECT_EQ(WriteSkin(*again), packed);
    EXPECT_EQ(again->children.at(0).tinted.from, 0x102030u);
}

TEST(SkinFormat, ReadsItsTextForm) {
    const std::wstring text = WriteSkinText(Sample());
    const auto skin = ReadSkinText(text);
    ASSERT_TRUE(skin);
    EXPECT_EQ(WriteSkin(*skin), WriteSkin(Sample()));
    EXPECT_TRUE(ReadSkinText(text + L"AB"));  // a group that isn't complete doesn't count
    EXPECT_FALSE(ReadSkinText(text.substr(0, 4) + L"\r\n" + text.substr(4)));
    EXPECT_FALSE(ReadSkinText(L""));
}

// A skin cut off anywhere after its first 4 bytes can still be read.
TEST(SkinFormat, EndsWhereTheDataEnds) {
    const std::vector<BYTE> file = WriteSkin(Sample());
    for (size_t length = 0; length < file.size(); ++length) {
        EXPECT_EQ(ReadSkin(std::span(file).first(length)).has_value(), length >= 4) << length << " bytes";
    }
    // The first 20 bytes stay intact, so the reader gets past them to the oversized values. Its
    // result doesn't matter, only that it returns.
    std::vector<BYTE> greedy = file;
    for (size_t i = 20; i < greedy.size(); ++i) greedy[i] = 0xFF;  // every count and length is enormous
    ReadSkin(greedy);
}

TEST(SkinFormat, RefusesEndlessNesting) {
    const auto levels = [](int count) {
        COvSkinObjectRoot skin;
        COvSkinObject* deepest = &skin;
        // Each object gets just one child, so no vector grows again and moves the object that the
        // pointer refers to. The root counts as the first level.
        for (int i = 1; i < count; ++i) deepest = &deepest->children.emplace_back();
        return ReadSkin(WriteSkin(skin)).has_value();
    };
    EXPECT_TRUE(levels(256));
    EXPECT_FALSE(levels(257));
}

// A new identifier is one above the highest in use, not the first gap: with 2 and 7 left, the next
// is 8, although 1 is free again.
TEST(SkinFormat, GivesNewPicturesFreeIdentifiers) {
    COvSkinObjectRoot skin;
    skins::AddPicture(skin);
    skins::AddPicture(skin);
    EXPECT_EQ(skin.picture, 2u);
    EXPECT_EQ(skin.pictures.All().back().Name(), L"Picture2");
    skin.pictures.Add({L"", 7, {}});
    EXPECT_TRUE(skin.pictures.Remove(1));
    EXPECT_FALSE(skin.pictures.Remove(1));
    skins::AddPicture(skin);
    EXPECT_EQ(skin.picture, 8u);
}

}  // namespace
