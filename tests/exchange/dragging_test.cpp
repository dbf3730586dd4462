/*
 * Feeds a drag data object with blocks of bytes, texts, file names and a bitmap, and reads them
 * back. The free functions read and write the object directly, while the last test reaches it
 * through the wrapper that takes variants. File lists are also built by hand as raw bytes, because
 * damaged ones could not come from WriteFiles.
 */
#include <gtest/gtest.h>

#include <cstring>

#include "exchange/dragging/data_blocks.h"
#include "exchange/dragging/data_object.h"
#include "exchange/dragging/drag_data.h"
#include "platform/com/bstr.h"
#include "platform/com/safe_array.h"

namespace {

using namespace std::string_literals;

// The first byte, 0x14, is 20: the names start right behind the 20 bytes of the DROPFILES header.
// The explicit length is needed because a plain literal would end at the first zero.
const std::string Header("\x14\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0", 20);

// The brackets show where each name ends, so an empty list gives an empty text and an empty name
// would give [].
std::wstring JoinedFiles(const std::string& block) {
    auto data = MakeObject<CDragData>();
    WriteBlock(*data.Get(), CF_HDROP, block);
    std::wstring joined;
    for (const std::wstring& name : ReadFiles(*data.Get())) joined += L"[" + name + L"]";
    return joined;
}

CVariant Bytes(std::initializer_list<ULONG> sizes) { return MakeArray(VT_UI1, sizes); }

}  // namespace

TEST(DraggedData, ReadsFilesThatOthersDescribeWrongly) {
    // The s suffix keeps the zeros inside the literals. Byte 16 is the flag for wide names, which
    // turns the same bytes into the two characters of "ab"; an offset of 99 points behind the 21
    // bytes of the block.
    std::string wide = Header + "a\0b\0\0\0"s, beyond = Header + "x"s;
    wide[16] = 1;
    beyond[0] = 99;
    const struct {
        std::string block;
        const wchar_t* files;
    } cases[] = {
        {Header + "a.txt\0b\0\0ignored\0"s, L"[a.txt][b]"},
        {Header + "a.txt\0no end"s, L"[a.txt][no end]"},
        {Header + std::string(5000, 'x'), nullptr},
        {wide, L"[ab]"},
        {wide + "c", L"[ab]"},
        {Header, L""},
        {Header.substr(1), L""},
        {beyond, L""},
    };
    for (const auto& [block, files] : cases) {
        // A null pointer stands for the 5000 letters, a name far longer than MAX_PATH.
        EXPECT_EQ(JoinedFiles(block), files ? files : L"[" + std::wstring(5000, L'x') + L"]") << block;
    }
}

TEST(DraggedData, GivesTextsAndFileNamesToProgramsOfAnyAge) {
    auto data = MakeObject<CDragData>();
    WriteText(*data.Get(), L"Plan \x4E2D");
    EXPECT_EQ(ReadText(*data.Get()), L"Plan \x4E2D");
    // Only five characters are compared, since what becomes of the sixth depends on the code page
    // of the system.
    EXPECT_EQ(ReadBlock(*data.Get(), CF_TEXT)->substr(0, 5), "Plan ");
    WriteFiles(*data.Get(), {L"a", L"bc"});
    EXPECT_EQ(ReadBlock(*data.Get(), CF_HDROP), Header + "a\0bc\0\0"s);
    WriteFiles(*data.Get(), {L"a", L"\x4E2D"});
    EXPECT_EQ(ReadFiles(*data.Get()), (std::vector<std::wstring>{L"a", L"\x4E2D"}));

    auto old = MakeObject<CDragData>();
    WriteBlock(*old.Get(), CF_TEXT, "no end");
    EXPECT_EQ(ReadText(*old.Get()), L"no end");
}

TEST(DraggedData, KeepsABitmapOfItsOwnForEachProgram) {
    auto data = MakeObject<CDragData>();
    FORMATETC format = {CF_BITMAP, nullptr, DVASPECT_CONTENT, -1, TYMED_GDI};
    STGMEDIUM given = {}, first = {}, second = {};
    given.tymed = TYMED_GDI;
    given.hBitmap = CreateBitmap(3, 2, 1, 1, nullptr);
    ASSERT_EQ(data->SetData(&format, &given, TRUE), S_OK);
    ASSERT_EQ(data->GetData(&format, &first), S_OK);
    // Had GetData handed out the stored handle itself, this release would delete it and the second
    // bitmap could not be measured.
    ReleaseStgMedium(&first);
    ASSERT_EQ(data->GetData(&format, &second), S_OK);
    BITMAP bitmap = {};
    EXPECT_TRUE(GetObjectW(second.hBitmap, sizeof(bitmap), &bitmap));
    EXPECT_EQ(bitmap.bmWidth, 3);
    ReleaseStgMedium(&second);
    EXPECT_FALSE(ReadBlock(*data.Get(), CF_BITMAP)) << "it is no block of bytes";
}

TEST(DraggedData, RefusesValuesThatDoNotFitTheirFormat) {
    constexpr HRESULT Invalid = 0x800A017C;
    auto data = MakeObject<CDragData>();
    auto object = MakeObject<COM::COvDataObject>(ComPtr<IDataObject>(data.Get()));
    CVariant fromOne = Bytes({2});
    ArrayOf(fromOne)->rgsabound[0].lLbound = 1;
    // Missing() stands for an argument left out, which is accepted as a value for ovCFFiles but
    // not for text. 70000 is refused because a clipboard format has 16 bits.
    const struct {
        const char* what;
        CVariant value, format;
        HRESULT result;
    } cases[] = {
        {"a text alone", CVariant(L"a"), CVariant::Missing(), S_OK},
        {"a number as text", CVariant(5), CVariant(ovCFText), S_OK},
        {"an empty cell", CVariant(), CVariant(ovCFText), S_OK},
        {"no text", CVariant::Missing(), CVariant(ovCFText), Invalid},
        {"bytes", Bytes({2}), CVariant(ovCFRTF), S_OK},
        {"a text for bytes", CVariant(L"a"), CVariant(ovCFRTF), Invalid},
        {"no bytes", Bytes({0}), CVariant(ovCFDIB), Invalid},
        {"two dimensions", Bytes({2, 2}), CVariant(ovCFDIB), Invalid},
        {"bytes counted from 1", fromOne, CVariant(ovCFDIB), Invalid},
        {"wide numbers", MakeArray(VT_I4, {2}), CVariant(ovCFDIB), Invalid},
        {"a word for the format", CVariant(L"a"), CVariant(L"text"), Invalid},
        {"a format that is too large", Bytes({2}), CVariant(70000), Invalid},
        {"files", CVariant::Missing(), CVariant(ovCFFiles), S_OK},
    };
    for (const auto& [what, value, format, result] : cases) EXPECT_EQ(object->SetData(value, format), result) << what;
    // The number of this format is given out at run time, so it is looked up by name. The refused
    // text came after the bytes and must not have removed them.
    EXPECT_TRUE(HasBlock(*data.Get(), static_cast<CLIPFORMAT>(RegisterClipboardFormatW(L"Rich Text Format"))));
}
