/*
 * Sends values through a stream with WriteVariant and ReadVariant and checks that they come back
 * unchanged, including fonts and pictures, which are objects. Other tests give the reader bytes
 * written by hand: one shows that it stops exactly where a value ends, the other which error it
 * reports for bytes it can't accept.
 */
#include "platform/com/variant_stream.h"

#include <gtest/gtest.h>
#include <olectl.h>

#include "platform/bytes/streams.h"
#include "platform/com/bstr.h"
#include "platform/com/error.h"
#include "platform/drawing/gdiplus/image.h"
#include "platform/drawing/picture.h"

namespace {

// What the value is after it went through a stream.
CVariant Stored(const VARIANT& value) {
    auto stream = StreamOf();
    WriteVariant(*stream.Get(), value);
    // Writing leaves the position at the end, so without going back there would be nothing to
    // read.
    stream->Seek({}, STREAM_SEEK_SET, nullptr);
    return *ReadVariant(*stream.Get());
}

HRESULT CodeOfReading(std::initializer_list<BYTE> bytes) {
    // Guarded turns what the reader throws into the HRESULT that the tests compare.
    return Guarded([&] { ReadVariant(*StreamOf(std::vector<BYTE>(bytes)).Get()); });
}

}  // namespace

TEST(VariantStream, BringsValuesBack) {
    EXPECT_EQ(Stored(CVariant(-7)).Get().lVal, -7);
    EXPECT_EQ(Stored(CVariant::Date(2.5)).Type(), VT_DATE);
    // The length is given because the text has a null in the middle; without it the string would
    // end after "a", and the test wouldn't show that the rest is kept.
    const std::wstring text(L"a\0ü", 3);
    EXPECT_EQ(ViewOf(Stored(CVariant(text)).Get().bstrVal), text);
    EXPECT_TRUE(Stored(CVariant()).IsEmpty());

    FONTDESC description = {};
    description.cbSizeofstruct = sizeof(description);
    description.lpstrName = const_cast<LPOLESTR>(L"Arial");
    description.fItalic = TRUE;
    ComPtr<IDispatch> font;
    ASSERT_EQ(OleCreateFontIndirect(&description, IID_IDispatch, reinterpret_cast<void**>(font.GetAddressOf())), S_OK);
    const CVariant stored = Stored(CVariant(font.Get()));
    ComPtr<IFont> read;
    // The variant holds the font as IDispatch, so IFont has to be asked for before the style can
    // be read.
    ASSERT_EQ(stored.Get().pdispVal->QueryInterface(IID_PPV_ARGS(read.GetAddressOf())), S_OK);
    BOOL isItalic = FALSE;
    read->get_Italic(&isItalic);
    EXPECT_TRUE(isItalic);
}

TEST(VariantStream, KeepsPicturesOfEveryKind) {
    CMemoryContext canvas(20, 10);
    const CGdiBitmap bitmap = canvas.DetachBitmap();
    gdiplus::CImage image;
    image.LoadFromBitmap(bitmap);
    for (const wchar_t* extension : {L"png", L"jpg", L"bmp"}) {
        ComPtr<IStream> file = StreamOf();
        image.SaveToStreamAs(file.Get(), extension);
        file->Seek({}, STREAM_SEEK_SET, nullptr);
        const std::vector<BYTE> bytes = ReadStream(file.Get()).value();
        const CVariant stored = Stored(CVariant(static_cast<IDispatch*>(LoadPictureFromBytes(bytes).Get())));
        ASSERT_EQ(stored.Type(), VT_DISPATCH) << extension;
        EXPECT_EQ(PictureSize(stored.Get().pdispVal).cx, 20) << extension;
        // The bytes of the file itself must come back. Encoding the picture again wouldn't do,
        // least of all for jpg, which loses detail each time.
        EXPECT_EQ(SavePicture(stored.Get().pdispVal), bytes) << extension;
    }
}

TEST(VariantStream, ReadsOnBehindAnEmptyValue) {
    // Behind the type VT_EMPTY come a size of 2 in four bytes and then two more bytes. If the
    // reader left those six bytes, the next value would begin in the wrong place instead of at
    // VT_I2 with its 7.
    const std::vector<BYTE> bytes = {VT_EMPTY, 0, 2, 0, 0, 0, 0, 0, VT_I2, 0, 7, 0};
    const auto stream = StreamOf(bytes);
    EXPECT_TRUE(ReadVariant(*stream.Get())->IsEmpty());
    EXPECT_EQ(ReadVariant(*stream.Get())->Get().iVal, 7);
}

TEST(VariantStream, RefusesWhatAStrangerPutThere) {
    EXPECT_EQ(CodeOfReading({VT_BSTR, 0, 0xFF, 0xFF, 0xFF, 0xFF, 'a', 0}), STG_E_READFAULT) << "a size beyond the end";
    // The sixteen bytes behind the type are read as the class of the object, and the class decides
    // before any data of the object is needed.
    EXPECT_EQ(CodeOfReading({VT_DISPATCH, 0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16}), E_ACCESSDENIED)
        << "a class that is neither a font nor a picture";
    // The two bytes make the type 0x4040, which has the VT_BYREF flag; a pointer means nothing in
    // a stream.
    EXPECT_EQ(CodeOfReading({VT_BYREF >> 8, VT_BYREF >> 8}), DISP_E_BADVARTYPE);
}
