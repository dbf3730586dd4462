#include "template/design/design_format.h"

#include <gtest/gtest.h>

#include "platform/bytes/base64.h"
#include "platform/bytes/lzw.h"
#include "platform/bytes/streams.h"
#include "platform/com/variant_text.h"

namespace {

const std::vector<BYTE> Bytes = {1, 0, 255};

Design Sample() {
    return {{{-4, 255}, {4, 0x5000000}, {1280, 0xFFFFFFFF}},
            {{5, ArrayOfBytes(Bytes)}, {127, CVariant(L"XP:Button 1 5")}}};
}

// The same design with one byte of its file changed.
std::wstring Damaged(size_t at, BYTE value) {
    std::vector<BYTE> file = DecodeLzw(*DecodeBase64(WriteDesign(Sample())));
    file[at] = value;
    return EncodeCompressedText(file);
}

}  // namespace

TEST(Design, ComesBackFromItsText) {
    const std::wstring text = WriteDesign(Sample());
    for (const wchar_t* behind : {L"", L"x", L"abc"}) {
        const auto read = ReadDesign(text + behind);
        ASSERT_TRUE(read) << behind;
        EXPECT_EQ(read->colours, Sample().colours);
        ASSERT_EQ(read->skins.size(), 2u);
        EXPECT_EQ(BytesOf(read->skins.at(5)), Bytes);
        EXPECT_EQ(VariantToText(read->skins.at(127)), L"XP:Button 1 5");
    }
    EXPECT_EQ(WriteDesign({}), L"");
}

TEST(Design, IsReadWholeOrNotAtAll) {
    const std::wstring text = WriteDesign(Sample());
    const std::pair<const char*, std::wstring> cases[] = {
        {"no text", L""},
        {"too short", L"abc"},
        {"other words", L"a design that never was one"},
        {"cut off", text.substr(0, text.size() - 8)},
        {"another beginning", Damaged(0, 'X')},
        {"another length", Damaged(20, 0xFF)},
        {"another colour", Damaged(40, 1)},
    };
    for (const auto& [name, damaged] : cases) EXPECT_FALSE(ReadDesign(damaged)) << name;
}
