/*
 * Saves a small picture of coloured blocks under various names, then checks the kind of file, the
 * colours and what remains after a failure. Bitmaps are loaded again and sampled block by block;
 * metafiles and PDF documents are recognised by their first bytes only. Each test starts and ends
 * OLE on its own thread, and files go to the temporary folder and are deleted at the end of each
 * round.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "exchange/colourful_picture.h"
#include "exchange/pictures/metafile.h"
#include "exchange/pictures/save_view.h"
#include "platform/bytes/streams.h"
#include "platform/drawing/gdiplus/image.h"

namespace {

std::wstring InTemporaryFolder(const std::wstring& name) {
    wchar_t folder[MAX_PATH];
    GetTempPathW(MAX_PATH, folder);
    return folder + name;
}

// Each channel may differ by at most 11: 200 matches 211 but not 212.
bool IsNear(COLORREF a, COLORREF b) {
    constexpr int Packed = 12;  // JPEG changes colours a little
    return std::abs(GetRValue(a) - GetRValue(b)) < Packed && std::abs(GetGValue(a) - GetGValue(b)) < Packed &&
           std::abs(GetBValue(a) - GetBValue(b)) < Packed;
}

class Pictures : public testing::Test {
protected:
    // S_FALSE, given when OLE was already started, also counts as success and needs its
    // OleUninitialize just the same.
    void SetUp() override { ASSERT_TRUE(SUCCEEDED(OleInitialize(nullptr))); }
    void TearDown() override { OleUninitialize(); }
};

}  // namespace

TEST_F(Pictures, AreSavedInTheFormatOfTheirName) {
    // The case of the ending does not matter. An unknown one such as .txt begins with the same
    // byte as .emf.
    const struct {
        const wchar_t* name;
        std::string beginning;
    } cases[] = {{L"view.bmp", "BM"},       {L"view.JPG", "\xFF\xD8"}, {L"view.jfif", "\xFF\xD8"},
                 {L"view.Gif", "GIF89a"},   {L"view.tiff", "II"},      {L"view.png", "\x89PNG"},
                 {L"view.pdf", "%PDF-1.3"}, {L"view.emf", "\x01"},     {L"view.txt", "\x01"}};
    constexpr int Block = 16;
    CColourfulPicture picture(2, 3, Block);
    for (const auto& [name, beginning] : cases) {
        const std::wstring path = InTemporaryFolder(name);
        ASSERT_TRUE(SaveView(picture, path)) << name;
        const auto bytes = ReadWholeFile(path).value_or(std::vector<BYTE>());
        EXPECT_EQ(std::string(bytes.begin(), bytes.end()).substr(0, beginning.size()), beginning) << name;
        gdiplus::CImage image;
        // An EMF file may load as well, but its type is not a bitmap. The check also makes the
        // cast below valid.
        if (image.LoadFromStream(StreamOf(bytes).Get()) && image.Get()->GetType() == Gdiplus::ImageTypeBitmap) {
            EXPECT_EQ(image.Size().cy, 3 * Block) << name;
            for (int i = 0; i < 6; ++i) {
                // Index 5 is column 1 and row 2, sampled at 24, 40: the middle of its block, away
                // from the edges that JPEG blurs.
                const int column = i % 2, row = i / 2;
                Gdiplus::Color colour;
                static_cast<Gdiplus::Bitmap*>(image.Get())
                    ->GetPixel(column * Block + Block / 2, row * Block + Block / 2, &colour);
                EXPECT_TRUE(IsNear(colour.ToCOLORREF(), picture.ColourOf(column, row))) << name << " " << i;
            }
        } else {
            EXPECT_TRUE(beginning == "\x01" || beginning[0] == '%') << name;
        }
        DeleteFileW(path.c_str());
    }
}

TEST_F(Pictures, AFailureLeavesTheOldFile) {
    for (const wchar_t* name : {L"kept.png", L"kept.emf", L"kept.pdf", L"kept.pdf|A4", L"kept.pdf||900 mm"}) {
        // Behind the first bar stand options for the PDF. Without a bar find returns npos, and the
        // path is the whole name.
        const std::wstring target = InTemporaryFolder(name), path = target.substr(0, target.find(L'|'));
        CColourfulPicture picture(2, 3);
        ASSERT_TRUE(SaveView(picture, path));
        const auto before = ReadWholeFile(path);
        // Names with options must fail because of these alone, through a paper that is no size or
        // margins larger than the page, so their picture stays whole.
        if (path == target) picture.wholeRows = 2;
        EXPECT_FALSE(SaveView(picture, target)) << name;
        EXPECT_EQ(ReadWholeFile(path), before) << name;
        DeleteFileW(path.c_str());
    }
    CColourfulPicture picture(2, 3);
    EXPECT_FALSE(SaveView(picture, InTemporaryFolder(L"no such folder\\view.png")));
    CColourfulPicture nothing(0, 0);
    EXPECT_FALSE(SaveView(nothing, InTemporaryFolder(L"nothing.bmp")));
}

TEST_F(Pictures, AMetafileGoesToTheClipboard) {
    CColourfulPicture picture(2, 3, 10);
    // The clipboard owns the metafile from here on, so the test does not delete it.
    EXPECT_TRUE(CMetafile(picture).MoveToClipboard(nullptr));
    ASSERT_TRUE(OpenClipboard(nullptr));
    ENHMETAHEADER header = {};
    GetEnhMetaFileHeader(static_cast<HENHMETAFILE>(GetClipboardData(CF_ENHMETAFILE)), sizeof(header), &header);
    // The bounds include their last pixel: two blocks of 10 end at 19 and three at 29.
    EXPECT_EQ(header.rclBounds.right, 19);
    EXPECT_EQ(header.rclBounds.bottom, 29);
    CloseClipboard();
}
