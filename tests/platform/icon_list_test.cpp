/*
 * Checks the icon list through what hosts, stored texts and the designer's dialog do to it. Icons
 * are single-coloured squares, so ColourOf can tell by one pixel which icon stands at an index.
 * The fixture begins with red at 0 and green at 1 and counts the calls of the change callback.
 */
#include "platform/drawing/icon_list.h"

#include <gtest/gtest.h>

#include "platform/bytes/base64.h"
#include "platform/bytes/lzw.h"
#include "platform/bytes/streams.h"
#include "platform/com/variant.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/gdiplus/picture_object.h"
#include "platform/drawing/icon_list_dialog.h"

namespace {

CIcon SolidIcon(COLORREF colour) {
    CMemoryContext canvas(16, 16);
    FillSolid(canvas, {0, 0, 16, 16}, colour);
    // CreateIconIndirect copies both bitmaps, so they may go when the function ends.
    CGdiBitmap image = canvas.DetachBitmap(), mask(CreateBitmap(16, 16, 1, 1, nullptr));
    ICONINFO info = {TRUE, 0, 0, mask, image};
    return CIcon(CreateIconIndirect(&info));
}

COLORREF ColourOf(const CIconList& icons, int index) {
    CMemoryContext canvas(32, 32);
    icons.DrawIcon(index, canvas, {0, 0, 32, 32});
    // The middle of the drawn square, away from its edges.
    return canvas.PixelAt(16, 16);
}

constexpr COLORREF Red = RGB(255, 0, 0), Green = RGB(0, 255, 0), Blue = RGB(0, 0, 255);

struct IconList : testing::Test {
    CIconList icons;
    int changes = 0;

    void SetUp() override {
        icons.AddIcon(SolidIcon(Red));
        icons.AddIcon(SolidIcon(Green));
        // Set after the two icons are added, so their adding isn't counted.
        icons.SetChangeCallback([this] { ++changes; });
    }
};

}  // namespace

TEST_F(IconList, HostsReplaceAddAndRemoveByIndex) {
    const CIcon blue = SolidIcon(Blue);
    // Handles of icons have 32 significant bits even in 64-bit programs, so a long can carry one.
    const CVariant handle(static_cast<long>(HandleToLong(static_cast<HICON>(blue)))), none = CVariant::Missing();
    EXPECT_EQ(icons.PutIcon(handle, CVariant(0)), 0);
    EXPECT_EQ(ColourOf(icons, 0), Blue);
    EXPECT_EQ(icons.PutIcon(handle, none), 2);
    // An index beyond the end is refused with -1 and adds nothing, unlike a missing index, which
    // appends.
    EXPECT_EQ(icons.PutIcon(handle, CVariant(9)), -1);
    // A picture object into which nothing was loaded.
    const CVariant noIcon(static_cast<IDispatch*>(MakeObject<gdiplus::CPictureDispEx>().Get()));
    EXPECT_EQ(icons.PutIcon(noIcon, none), -1);
    EXPECT_EQ(icons.Count(), 3);
    // Zero in place of an icon removes the one at the index: blue, green, blue becomes green,
    // blue. With both arguments missing the whole list is emptied.
    icons.PutIcon(CVariant(0), CVariant(0));
    EXPECT_EQ(icons.Count(), 2);
    EXPECT_EQ(ColourOf(icons, 0), Green);
    icons.PutIcon(none, none);
    EXPECT_EQ(icons.Count(), 0);
    EXPECT_EQ(changes, 3);
    EXPECT_FALSE(icons.DrawIcon(0, CScreenContext(), {}));
}

TEST_F(IconList, TextHoldsTheWholeList) {
    const std::wstring text = icons.SaveToText();
    CIconList copy;
    // Even text from data is taken here, as the images are in the text itself and no file is
    // opened.
    copy.PutImages(CVariant(text), TextOrigin::Data);
    ASSERT_EQ(copy.Count(), 2);
    EXPECT_EQ(ColourOf(copy, 0), Red);
    EXPECT_EQ(ColourOf(copy, 1), Green);

    CIconList fromPacked;
    EXPECT_TRUE(fromPacked.LoadFromText(EncodeCompressedText(DecodeBase64(text).value())));
    EXPECT_EQ(fromPacked.Count(), 2);
}

TEST_F(IconList, WhatCannotBeReadChangesNothing) {
    for (const wchar_t* text : {L"", L"missing.ico", L"AAAA", L"SUwBAQ=="}) {
        // The origin is Host, so a refusal can't come from the ban on opening files.
        icons.PutImages(CVariant(text), TextOrigin::Host);
        EXPECT_EQ(icons.Count(), 2);
    }
    EXPECT_EQ(changes, 0);
}

// The result of reading is left open; the test passes by getting through 90 places with three
// wrong values each. Drawing follows because a damaged list may load and fail only in use.
TEST_F(IconList, DamagedOnesLoadOrDont) {
    const std::vector<BYTE> stored = DecodeBase64(icons.SaveToText()).value();
    for (size_t at = 0; at < 90; ++at) {
        for (const BYTE wrong : {0x00, 0x7F, 0xFF}) {
            std::vector<BYTE> damaged = stored;
            damaged[at] = wrong;
            CIconList read;
            read.ReadStream(StreamOf(damaged).Get());
            read.DrawIcon(0, CMemoryContext(16, 16), {0, 0, 16, 16});
        }
    }
}

TEST_F(IconList, TakesImageListsByHandleAndSurvivesInventedOnes) {
    CIconList other;
    other.AddIcon(SolidIcon(Blue));
    VARIANT handle;
    // An image list handle is as wide as a pointer, so it travels as a 64-bit integer.
    handle.vt = VT_I8;
    handle.llVal = reinterpret_cast<LONG_PTR>(other.GetHandle());
    icons.PutImages(handle, TextOrigin::Host);
    ASSERT_EQ(icons.Count(), 1);
    EXPECT_EQ(ColourOf(icons, 0), Blue);

    icons.PutImages(CVariant(12345), TextOrigin::Host);
    // A number that is no image list leaves the list empty, whereas unreadable text leaves it as
    // it was.
    EXPECT_EQ(icons.Count(), 0);
}

TEST_F(IconList, BorrowedListOutlivesItsUser) {
    HIMAGELIST shared = ImageList_Create(16, 16, ILC_COLOR32 | ILC_MASK, 0, 0);
    {
        CIconList user;
        user.Borrow(shared);
        user.AddIcon(SolidIcon(Red));
    }
    // The borrower's end neither destroys the list nor takes back the icon added to it, so the
    // test has to destroy it.
    EXPECT_EQ(ImageList_GetImageCount(shared), 1);
    ImageList_Destroy(shared);
}

TEST_F(IconList, DesignerRemovesTheSelectedIconByKey) {
    CIconListDialog dialog(icons);
    ASSERT_TRUE(dialog.Show(L"Icons"));
    // The list box has to stay the first child of the dialog for this to find it.
    HWND rows = GetWindow(dialog.GetWindow(), GW_CHILD);
    EXPECT_EQ(SendMessageW(rows, LB_GETCOUNT, 0, 0), 2);
    SendMessageW(rows, LB_SETCURSEL, 0, 0);
    SendMessageW(rows, WM_KEYDOWN, VK_DELETE, 0);
    EXPECT_EQ(SendMessageW(rows, LB_GETCOUNT, 0, 0), 1);
    EXPECT_EQ(ColourOf(icons, 0), Green);
}
