/*
 * Writes small pictures as PDF documents and reads the bytes back, without a PDF library: images
 * are found by searching the text and unpacked with zlib. Paper sizes, the cutting into pages and
 * the pixel packer are also tested by themselves. The tests that write documents share one file in
 * the temporary folder, which the last of them deletes.
 */
#include <gtest/gtest.h>
#include <zlib.h>

#include "exchange/colourful_picture.h"
#include "exchange/pdf/document.h"
#include "exchange/pdf/pixel_packer.h"
#include "exchange/pictures/part_painter.h"
#include "platform/bytes/new_file.h"
#include "platform/bytes/streams.h"
#include "platform/com/error.h"

using namespace PDF;

namespace {

// GetTempPathW ends the folder with a backslash, so the name can follow directly.
const std::wstring Path = [] {
    wchar_t folder[MAX_PATH];
    GetTempPathW(MAX_PATH, folder);
    return std::wstring(folder) + L"pdf_test.pdf";
}();

// The new file replaces the one at Path only in TakePlace. If WriteDocument throws, that call is
// not reached and the earlier document stays.
std::string Write(CColourfulPicture& picture, const CPDFPaper& paper, Pages pages) {
    CNewFile file(Path);
    WriteDocument(file, picture, {picture.Size(), paper, pages});
    EXPECT_TRUE(file.TakePlace());
    const auto bytes = ReadWholeFile(Path).value_or(std::vector<BYTE>());
    return {bytes.begin(), bytes.end()};
}

// The word must occur at or after the given place. stoi skips blanks before the number and stops
// at the first character that is no digit.
int NumberAfter(const std::string& file, const std::string& word, size_t from = 0) {
    return std::stoi(file.substr(file.find(word, from) + word.size()));
}

// Width, height and the pixels of each image, in the order of the pages.
std::vector<std::string> Images(const std::string& file) {
    std::vector<std::string> images;
    for (size_t at = 0; (at = file.find("/Subtype /Image", at)) != file.npos; ++at) {
        // The search starts at the subtype, so both entries have to stand behind it in the
        // dictionary of the image.
        const int width = NumberAfter(file, "/Width ", at), height = NumberAfter(file, "/Height ", at);
        // The 7 is the length of the searched word with its line break; the packed bytes begin
        // right behind it.
        const size_t packed = file.find("stream\n", at) + 7;
        std::vector<BYTE> pixels(static_cast<size_t>(width) * height * 3);
        uLongf size = static_cast<uLongf>(pixels.size());
        EXPECT_EQ(uncompress(pixels.data(), &size, reinterpret_cast<const BYTE*>(file.data()) + packed,
                             static_cast<uLong>(NumberAfter(file, "/Length ", at))),
                  Z_OK);
        std::string text = std::to_string(width) + "x" + std::to_string(height);
        // Only red and green are listed. Zlib has set size to the number of bytes it wrote, so an
        // image with too few pixels gives a shorter text.
        for (size_t i = 0; i < size; i += 3)
            text += " " + std::to_string(pixels[i]) + "," + std::to_string(pixels[i + 1]);
        images.push_back(text);
    }
    return images;
}

}  // namespace

TEST(PdfPaper, ReadsSizesAndMargins) {
    // A number without a unit is in points, and a second number counts only behind a separator, so
    // "210mm 297mm" has no height. The minus in "-5 mm" is such a separator, which leaves the
    // width at 0 and makes 5 mm the height.
    const struct {
        const wchar_t* text;
        double width, height;  // in points
    } cases[] = {{L"210 mm \xD7 297 mm", 595.28, 841.89},
                 {L"210mm x 297mm", 595.28, 841.89},
                 {L"210mm-297mm", 595.28, 841.89},
                 {L"8.5 in x 11 in", 612, 792},
                 {L"595x842", 595, 842},
                 {L".5 cm;5. cm", 14.17, 141.73},
                 {L"210mm 297mm", 595.28, 0},
                 {L"10 MM", 10, 0},
                 {L"-5 mm", 0, 5 * 2.83},
                 {L"A4", 0, 0},
                 {L"", 0, 0}};
    for (const auto& [text, width, height] : cases) {
        const CPDFSize size = ParseSize(text);
        EXPECT_NEAR(size.width.Points(), width, 0.03) << text;
        EXPECT_NEAR(size.height.Points(), height, 0.03) << text;
    }
    const CPDFMargins margins = ParseMargins(L"1 cm 2cm 3 mm");
    // Lengths are rounded to hundredths of a point: 1 cm is 28.3465 points and becomes 28.35.
    // Margins, unlike sizes, need only a blank between them, and one left out is 0.
    EXPECT_DOUBLE_EQ(margins.left.Points(), 28.35);
    EXPECT_DOUBLE_EQ(margins.top.Points(), 56.69);
    EXPECT_DOUBLE_EQ(margins.right.Points(), 8.5);
    EXPECT_DOUBLE_EQ(margins.bottom.Points(), 0);
}

TEST(PdfPages, AreAsManyAsThePictureTakes) {
    const CPDFPaper paper;
    const LONG wide = static_cast<LONG>(paper.GetPrintableSize().width.Pixels());
    const LONG high = static_cast<LONG>(paper.GetPrintableSize().height.Pixels());
    // Twice the width and two and a half times the height need 2 by 3 pages, the last of them cut
    // at the edge of the picture. No pages result from an empty picture, a paper without a size,
    // margins that use up a paper of 20 mm, or a picture that would take far too many pages.
    const struct {
        SIZE picture;
        CPDFPaper paper;
        int count;
        RECT last;
    } cases[] = {{{wide, high}, paper, 1, {0, 0, wide, high}},
                 {{wide * 2, high * 5 / 2}, paper, 6, {wide, high * 2, wide * 2, high * 5 / 2}},
                 {{high, wide}, paper, 1, {0, 0, high, wide}},  // on its side
                 {{0, 10}, paper, 0, {}},
                 {{9, 10}, {ParseSize(L"A4"), {}}, 0, {}},
                 {{9, 10}, {{{20, Unit::Millimetre}, {20, Unit::Millimetre}}, paper.margins}, 0, {}},
                 {{2'000'000'000, 2'000'000'000}, paper, 0, {}}};
    for (const auto& each : cases) {
        const CPageLayout pages(each.picture, each.paper, Pages::Tiled);
        EXPECT_EQ(pages.Count(), each.count) << each.picture.cx;
        if (pages.Count()) {
            // EqualRect wants a pointer, and the array keeps the returned rectangle alive until
            // the call is over.
            EXPECT_TRUE(EqualRect(&each.last, std::array{pages.PartOn(each.count - 1)}.data()));
        }
    }
}

TEST(PdfPages, AWholePictureFillsOnePage) {
    const CPageLayout pages({5000, 2500}, {}, Pages::Fitted);
    ASSERT_EQ(pages.Count(), 1);
    const ImagePlace place = pages.PlaceOn(0);
    // The picture is twice as wide as high; half of 769 is 384.5, which is cut to 384.
    EXPECT_EQ((std::array{place.width, place.height, place.x, place.y}), (std::array{769, 384, 36, 174}));
}

TEST(PdfDocument, HoldsEveryPixelOnItsPage) {
    CColourfulPicture picture(2, 3);
    const CPDFPaper paper = {{{1, Unit::Pixel}, {2, Unit::Pixel}}, {}};
    const std::string file = Write(picture, paper, Pages::Tiled);
    // Red is 100 times the column and green 100 times the row. A page holds 1 by 2 pixels, so the
    // picture takes four, which run down the first column before the second begins.
    EXPECT_EQ(Images(file),
              (std::vector<std::string>{"1x2 0,0 0,100", "1x1 0,200", "1x2 100,0 100,100", "1x1 100,200"}));
    // The page is smaller than the picture, yet the image keeps all 2 by 3 pixels: it is scaled by
    // its place on the page, not by dropping pixels.
    EXPECT_EQ(Images(Write(picture, paper, Pages::Fitted)),
              std::vector<std::string>{"2x3 0,0 100,0 0,100 100,100 0,200 100,200"});

    // Each line of the table leads to its object.
    const size_t table = static_cast<size_t>(NumberAfter(file, "startxref\n"));
    const int count = NumberAfter(file, "xref\n0 ", table);
    // The line of object 0 is the free one, marked f, and is skipped. Every line of the table has
    // exactly 20 bytes, of which the first ten are the offset.
    size_t line = file.find(" f \n", table) + 4;
    for (int number = 1; number < count; ++number, line += 20) {
        const size_t offset = static_cast<size_t>(std::stoi(file.substr(line, 10)));
        // The search begins at the offset, so a result equal to it means that the object starts
        // right there.
        EXPECT_EQ(file.find(std::to_string(number) + " 0 obj\n", offset), offset);
    }
    EXPECT_EQ(file.substr(line, 7), "trailer");
}

TEST(PixelPacker, PacksWhatZlibUnpacks) {
    // The cases differ in how much they repeat. A row of 12,000 pixels has 36,000 bytes, more than
    // the 32,768 that deflate can look back, so the last one cannot refer to the row above. The
    // functions capture nothing, as they must to become plain pointers.
    const struct {
        const char* name;
        size_t width, rows;
        DWORD (*colour)(size_t x, size_t y);
    } cases[] = {{"one pixel", 1, 1, [](size_t, size_t) { return DWORD{0x102030}; }},
                 {"white", 700, 20, [](size_t, size_t) { return DWORD{0xFFFFFF}; }},
                 {"noise", 300, 20, [](size_t x, size_t y) { return static_cast<DWORD>((x + y * 300) * 2654435761u); }},
                 {"rows in pairs", 90, 40, [](size_t x, size_t y) { return static_cast<DWORD>(x * x * (y / 2)); }},
                 {"words", 500, 9, [](size_t x, size_t y) { return static_cast<DWORD>(x % 37 * x % 11 * y); }},
                 {"a row beyond reach", 12'000, 3, [](size_t x, size_t) { return static_cast<DWORD>(x * 7919); }}};
    for (const auto& [name, width, rows, colour] : cases) {
        std::vector<DWORD> pixels;
        for (size_t y = 0; y < rows; ++y) {
            for (size_t x = 0; x < width; ++x) pixels.push_back(colour(x, y));
        }
        CPixelPacker packer(static_cast<LONG>(width));
        packer.Add(std::span(pixels).first(width));
        // The rows arrive in two portions, and for the single pixel the second is empty, which Add
        // has to accept.
        packer.Add(std::span(pixels).subspan(width));
        const std::vector<BYTE> packed = packer.Finish();
        // The spare byte lets one byte too many show up as a wrong size; more than that makes
        // uncompress fail.
        std::vector<BYTE> bytes(pixels.size() * 3 + 1);
        uLongf size = static_cast<uLongf>(bytes.size());
        ASSERT_EQ(uncompress(bytes.data(), &size, packed.data(), static_cast<uLong>(packed.size())), Z_OK) << name;
        bytes.resize(size);
        EXPECT_TRUE(bytes == PixelBytes(pixels, ByteOrder::RedFirst)) << name;
    }
}

TEST(PdfDocument, AFailureLeavesTheOldFile) {
    CColourfulPicture picture(2, 3);
    const std::string before = Write(picture, {}, Pages::Tiled);
    // The picture now delivers only two of its three rows, so writing breaks off after part of the
    // document has been produced.
    picture.wholeRows = 2;
    EXPECT_THROW(Write(picture, {}, Pages::Tiled), ComError);
    EXPECT_EQ(ReadWholeFile(Path).value_or(std::vector<BYTE>()).size(), before.size());
    DeleteFileW(Path.c_str());
}
