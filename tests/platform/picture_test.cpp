/*
 * Checks loading, saving, drawing and blending of pictures. Helpers make image files in memory,
 * green above and red below where orientation matters, and the tests send them through the loaders
 * and read single pixels back from a canvas. ExpectTwoColours is the common check for a loaded
 * picture. Tests on GDI+ images use the Pictures fixture, whose session must be running before
 * such an image is made; those on metafile recording do without it.
 */
#include "platform/drawing/picture.h"

#include <gtest/gtest.h>

#include "platform/bytes/base64.h"
#include "platform/bytes/lzw.h"
#include "platform/bytes/streams.h"
#include "platform/com/variant.h"
#include "platform/drawing/blend.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdiplus/picture_object.h"
#include "platform/drawing/picture_display.h"

namespace {

constexpr COLORREF Green = RGB(0, 200, 0);
constexpr COLORREF Red = RGB(250, 0, 0);

// Green above, red below.
CGdiBitmap TwoColours(int width, int height) {
    CMemoryContext canvas(width, height);
    // Red covers the whole first, so an odd height leaves no row unpainted when height / 2 rounds
    // down.
    FillSolid(canvas, {0, 0, width, height}, Red);
    FillSolid(canvas, {0, 0, width, height / 2}, Green);
    return canvas.DetachBitmap();
}

std::vector<BYTE> ImageFile(std::wstring_view extension) {
    gdiplus::CImage image;
    CGdiBitmap bitmap = TwoColours(20, 10);
    image.LoadFromBitmap(bitmap);
    ComPtr<IStream> stream = StreamOf();
    EXPECT_TRUE(image.SaveToStreamAs(stream.Get(), extension));
    // Saving leaves the position at the end of the stream, so it goes back to the start before
    // reading.
    stream->Seek({}, STREAM_SEEK_SET, nullptr);
    return ReadStream(stream.Get()).value_or(std::vector<BYTE>());
}

// Creates the file and leaves its deletion to the caller. The system names it .tmp, so the
// extension says nothing about the format.
std::wstring TemporaryFile(std::span<const BYTE> bytes) {
    wchar_t folder[MAX_PATH], path[MAX_PATH];
    GetTempPathW(MAX_PATH, folder);
    GetTempFileNameW(folder, L"pic", 0, path);
    EXPECT_TRUE(WriteWholeFile(path, bytes));
    return path;
}

// Takes over the metafile and deletes it, so the caller must not use the handle afterwards. The
// first call without a buffer asks for the size, the second copies.
std::vector<BYTE> FileOf(HENHMETAFILE metafile) {
    std::vector<BYTE> bytes(GetEnhMetaFileBits(metafile, 0, nullptr));
    GetEnhMetaFileBits(metafile, static_cast<UINT>(bytes.size()), bytes.data());
    DeleteEnhMetaFile(metafile);
    return bytes;
}

std::vector<BYTE> EnhancedMetafile() {
    HDC dc = CreateEnhMetaFileW(nullptr, nullptr, nullptr, nullptr);
    // The pair puts a restore record with -1 into the file, which
    // AMetafileThatRestoresAStateFromNowhereIsDrawn looks for and alters.
    SaveDC(dc);
    RestoreDC(dc, -1);
    const CMemoryContext canvas(8, 8);
    BITMAPINFO info = {};
    // 8 by 8 pixels of 4 bytes make the 256 bytes of the image.
    info.bmiHeader = {sizeof(info.bmiHeader), 8, 8, 1, 32, BI_RGB, 256, 0, 0, 0, 0};
    StretchDIBits(dc, 0, 0, 20, 10, 0, 0, 8, 8, canvas.Pixels().data(), &info, DIB_RGB_COLORS, SRCCOPY);
    const POINT corners[] = {{1, 1}, {10, 2}, {8, 15}};
    Polygon(dc, corners, 3);
    ExtTextOutW(dc, 2, 2, 0, nullptr, L"abc", 3, nullptr);
    return FileOf(CloseEnhMetaFile(dc));
}

// Plays the recording into its own bounds instead of at the origin, so that tests can read pixels
// at the coordinates they drew to. Deletes the metafile.
void PlayAtItsPlace(HDC dc, HENHMETAFILE metafile) {
    ENHMETAHEADER header = {};
    GetEnhMetaFileHeader(metafile, sizeof(header), &header);
    const RECTL& bounds = header.rclBounds;
    const RECT place = {bounds.left, bounds.top, bounds.right, bounds.bottom};
    PlayEnhMetaFile(dc, metafile, &place);
    DeleteEnhMetaFile(metafile);
}

// As bars have them.
std::vector<BYTE> PatternInAMetafile() {
    // CreateBitmap expects each row to fill whole 16-bit words, hence WORD for rows of 8 pixels.
    const WORD rows[8] = {0xAA, 0x55, 0xAA, 0x55, 0xAA, 0x55, 0xAA, 0x55};
    const CGdiBitmap dots(CreateBitmap(8, 8, 1, 1, rows));
    const CGdiBrush brush(CreatePatternBrush(dots));
    HDC dc = CreateEnhMetaFileW(nullptr, nullptr, nullptr, nullptr);
    const RECT bar = {0, 0, 20, 10};
    FillRect(dc, &bar, brush);
    return FileOf(CloseEnhMetaFile(dc));
}

// 4 by 2 pixels in two runs.
std::vector<BYTE> PackedBitmap() {
    const std::vector<BYTE> packed = {4, 0, 0, 0, 4, 1, 0, 1};
    // The pixels start after both headers and two colours, at 14 + 40 + 2 * 4 = 62. The size field
    // stays 0, and the file is still expected to load.
    BITMAPFILEHEADER file = {0x4D42, 0, 0, 0, sizeof(file) + sizeof(BITMAPINFOHEADER) + 2 * sizeof(RGBQUAD)};
    BITMAPINFOHEADER head = {sizeof(head), 4, 2, 1, 8, BI_RLE8, static_cast<DWORD>(packed.size()), 0, 0, 2, 0};
    // Colours are stored as blue, green, red, so these are the Red and Green from above.
    const RGBQUAD colours[] = {{0, 0, 250, 0}, {0, 200, 0, 0}};
    std::vector<BYTE> bytes;
    const auto append = [&](const void* data, size_t size) {
        bytes.insert(bytes.end(), static_cast<const BYTE*>(data), static_cast<const BYTE*>(data) + size);
    };
    append(&file, sizeof(file));
    append(&head, sizeof(head));
    append(colours, sizeof(colours));
    append(packed.data(), packed.size());
    return bytes;
}

// One pixel wide and four high; what isn't given is transparent.
ComPtr<IPictureDisp> PngStrip(std::initializer_list<Gdiplus::Color> colours) {
    Gdiplus::Bitmap strip(1, 4, PixelFormat32bppARGB);
    int y = 0;
    // The strip has four rows, so more than four colours would run past its end.
    for (const Gdiplus::Color& colour : colours) strip.SetPixel(0, y++, colour);
    ComPtr<IStream> stream = StreamOf();
    const CLSID png = gdiplus::FindEncoder(L"png").value();
    EXPECT_EQ(strip.Save(stream.Get(), &png, nullptr), Gdiplus::Ok);
    stream->Seek({}, STREAM_SEEK_SET, nullptr);
    return LoadPictureFromBytes(ReadStream(stream.Get()).value());
}

struct Pictures : testing::Test {
    gdiplus::CGDIPlus session;
    CMemoryContext canvas{60, 60};

    void ExpectTwoColours(IPictureDisp* picture) {
        ASSERT_TRUE(picture);
        EXPECT_EQ(PictureSize(picture).cx, 20);
        EXPECT_EQ(PictureSize(picture).cy, 10);
        ComPtr<IPicture> drawable;
        picture->QueryInterface(IID_PPV_ARGS(&drawable));
        // The 20 by 10 picture is doubled to 40 by 20, so the colours meet at y = 20. Row 13 lies
        // above that, 27 below, and 35 is outside the target and must stay black.
        RenderPicture(canvas, {10, 10, 50, 30}, drawable.Get());
        EXPECT_EQ(canvas.PixelAt(30, 13), Green);
        EXPECT_EQ(canvas.PixelAt(30, 27), Red);
        EXPECT_EQ(canvas.PixelAt(30, 35), RGB(0, 0, 0));
    }
};

}  // namespace

TEST_F(Pictures, LoadFromEveryFormAndDrawUpright) {
    // The extension is given with and without its dot, and in either case of letters.
    const std::vector<BYTE> png = ImageFile(L"png"), bmp = ImageFile(L".BMP");
    ExpectTwoColours(LoadPictureFromBytes(png).Get());
    ExpectTwoColours(LoadPictureFromBytes(bmp).Get());
    ExpectTwoColours(LoadPictureFromText(EncodeBase64(png)).Get());
    ExpectTwoColours(LoadPictureFromText(EncodeCompressedText(bmp)).Get());
    const CVariant variable(EncodeBase64(png));
    VARIANT reference = {};
    reference.vt = VT_BYREF | VT_BSTR;
    // The reference points at the string inside variable, which therefore has to outlive it.
    reference.pbstrVal = const_cast<BSTR*>(&variable.Get().bstrVal);
    ExpectTwoColours(PictureFromValue(reference, TextOrigin::Data).Get());
    EXPECT_FALSE(LoadPictureFromText(L"no picture at all"));
    EXPECT_FALSE(LoadPictureFromBytes(std::vector<BYTE>{1, 2, 3}));
}

// The system's readers trust what a file says about itself: a wrong byte used to end the process.
TEST_F(Pictures, DamagedFilesLoadOrDont) {
    const std::vector<BYTE> gif = {'G', 'I',  'F', '8', '9', 'a', 1, 0, 1, 0, 0x80, 0, 0, 255,  0, 0, 0,   0,
                                   0,   0x2C, 0,   0,   0,   0,   1, 0, 1, 0, 0,    2, 2, 0x44, 1, 0, 0x3B};
    const std::pair<const char*, std::vector<BYTE>> files[] = {{"png", ImageFile(L"png")},
                                                               {"bmp", ImageFile(L"bmp")},
                                                               {"gif", gif},
                                                               {"jpg", ImageFile(L"jpg")},
                                                               {"tif", ImageFile(L"tif")},
                                                               {"emf", EnhancedMetafile()},
                                                               {"packed bmp", PackedBitmap()},
                                                               {"emf with a pattern", PatternInAMetafile()}};
    for (const auto& [name, file] : files) {
        EXPECT_TRUE(LoadPictureFromBytes(file)) << name;
        // Half a file must be refused in each format, not shown in part.
        EXPECT_FALSE(LoadPictureFromBytes(std::span(file).first(file.size() / 2))) << name;
        for (size_t at = 0; at < std::min<size_t>(file.size(), 200); ++at) {
            for (const BYTE wrong : {0x00, 0x7F, 0xFF}) {
                std::vector<BYTE> damaged = file;
                damaged[at] = wrong;
                ComPtr<IPicture> picture;
                // Damaged files may load or not; what doesn't load goes to RenderPicture as null.
                // Drawing belongs to the test because the records of a metafile are played only
                // then.
                if (const auto loaded = LoadPictureFromBytes(damaged)) loaded.As(&picture);
                RenderPicture(canvas, {0, 0, 60, 60}, picture.Get());
            }
        }
    }
}

TEST_F(Pictures, AMetafileThatRestoresAStateFromNowhereIsDrawn) {
    std::vector<BYTE> file = EnhancedMetafile();
    const EMRRESTOREDC last = {{EMR_RESTOREDC, sizeof(last)}, -1};
    const auto* const bytes = reinterpret_cast<const BYTE*>(&last);
    const auto found = std::ranges::search(file, std::span(bytes, sizeof(last)));
    ASSERT_FALSE(found.empty());
    // Turns the record's -1 into 0x80000000, the lowest 32-bit number, whose bytes are stored from
    // low to high. No such state was ever saved.
    found.end()[-1] = 0x80;
    std::fill(found.end() - 4, found.end() - 1, BYTE(0));
    ComPtr<IPicture> picture;
    LoadPictureFromBytes(file).As(&picture);
    RenderPicture(canvas, {0, 0, 60, 60}, picture.Get());
    // The white is the default brush of the polygon, recorded after the restore, so playing has to
    // go on past the altered record.
    EXPECT_EQ(canvas.PixelAt(20, 20), RGB(255, 255, 255));
}

TEST_F(Pictures, OnlyAHostsTextReachesTheDisk) {
    const CVariant path(std::wstring_view(TemporaryFile(ImageFile(L"png"))));
    ExpectTwoColours(PictureFromValue(path, TextOrigin::Host).Get());
    // The file still exists at this point, so the refusal is due to the origin of the text.
    EXPECT_FALSE(PictureFromValue(path, TextOrigin::Data));
    DeleteFileW(path.Get().bstrVal);
}

TEST_F(Pictures, MadeFromABitmapCanBeSavedAndLoadedAgain) {
    ComPtr<IPictureDisp> made = PictureFromBitmap(TwoColours(20, 10));
    ExpectTwoColours(made.Get());
    ExpectTwoColours(LoadPictureFromBytes(SavePicture(made.Get()).value()).Get());

    const std::vector<BYTE> file = ImageFile(L"jpg");
    // The bytes must come back unchanged; encoding a JPEG anew could alter them.
    EXPECT_EQ(SavePicture(LoadPictureFromBytes(file).Get()), file);
}

TEST_F(Pictures, EncoderFollowsTheExtensionAndIsPngOtherwise) {
    const std::vector<BYTE> png = {0x89, 'P', 'N', 'G'}, jpeg = {0xFF, 0xD8};
    auto startOf = [](std::wstring_view extension, size_t length) {
        std::vector<BYTE> file = ImageFile(extension);
        file.resize(length);
        return file;
    };
    EXPECT_EQ(startOf(L"JPEG", 2), jpeg);
    // Only the first bytes are compared, as they identify the format.
    EXPECT_EQ(startOf(L"nonsense", 4), png);
}

TEST_F(Pictures, GdiPlusImagesAreOlePictures) {
    ComPtr<IPicture> picture;
    ASSERT_HRESULT_SUCCEEDED(
        gdiplus::CreatePictureFromStream(StreamOf(ImageFile(L"png")).Get(), IID_PPV_ARGS(&picture)));
    SHORT type = 0;
    picture->get_Type(&type);
    EXPECT_EQ(type, PICTYPE_BITMAP);
    ComPtr<IPictureDisp> dispatch;
    ASSERT_HRESULT_SUCCEEDED(picture.As(&dispatch));
    ExpectTwoColours(dispatch.Get());
    ComPtr<IDispatch> any;
    EXPECT_HRESULT_SUCCEEDED(picture.As(&any));
    // Unreadable bytes are reported as E_OUTOFMEMORY, not as an error of format.
    EXPECT_EQ(gdiplus::CreatePictureFromStream(StreamOf(std::vector<BYTE>{1, 2}).Get(), IID_PPV_ARGS(&picture)),
              E_OUTOFMEMORY);
}

TEST_F(Pictures, BackgroundPicturesStandWhereTheirModeSays) {
    struct Case {
        PictureDisplayEnum mode;
        POINT green;
        std::optional<POINT> background;
    };
    constexpr COLORREF Behind = RGB(1, 2, 3);
    // The picture is 20 by 8 in an area of 60 by 52. Centred, it starts at (60 - 20) / 2 = 20 and
    // (52 - 8) / 2 = 22. At the lower right it starts at 40, 44, so row 46 is still green. For
    // tiles, row 41 is row 1 of its tile.
    const Case cases[] = {{UpperLeft, {0, 0}, POINT{20, 0}},
                          {MiddleCenter, {20, 22}, POINT{19, 22}},
                          {LowerRight, {40, 46}, POINT{39, 46}},
                          {Tile, {59, 41}, {}},
                          {Stretch, {59, 20}, {}}};
    CPictureDisplay display([](HDC dc, const RECT& rect) { FillSolid(dc, rect, Behind); });
    display.SetPicture(PictureFromBitmap(TwoColours(20, 8)));
    display.SetSize(60, 52);
    for (const Case& each : cases) {
        display.SetDisplay(each.mode);
        display.Paint(canvas, {0, 0, 60, 52});
        EXPECT_EQ(canvas.PixelAt(each.green.x, each.green.y), Green) << each.mode;
        if (each.background) {
            EXPECT_EQ(canvas.PixelAt(each.background->x, each.background->y), Behind) << each.mode;
        }
    }
    display.SetDisplay(UpperLeft);
    // 5 and 9 say where on the canvas the picture's corner stands: it covers columns 5 to 24, so
    // 25 is background.
    display.PaintAt(canvas, {10, 10, 30, 30}, 5, 9);
    EXPECT_EQ(canvas.PixelAt(24, 10), Green);
    EXPECT_EQ(canvas.PixelAt(25, 10), Behind);

    // With a negative width the background is still painted: the pixel at 0, 0 was green from the
    // stretched picture.
    display.SetSize(-5, 10);
    display.Paint(canvas, {0, 0, 60, 52});
    EXPECT_EQ(canvas.PixelAt(0, 0), Behind);
}

TEST_F(Pictures, TilesStayTransparent) {
    CPictureDisplay display([](HDC dc, const RECT& rect) { FillSolid(dc, rect, RGB(100, 0, 0)); });
    display.SetPicture(PngStrip({{128, 255, 255, 255}}));
    display.SetSize(60, 60);
    display.Paint(canvas, {0, 0, 60, 60});
    // Row 8 is row 0 of the third tile, half transparent white over red 100: 100 + 155 * 128 / 255
    // is about 178. Row 9 falls on a transparent pixel and shows the background unchanged.
    EXPECT_NEAR(GetRValue(canvas.PixelAt(33, 8)), 178, 2);
    EXPECT_NEAR(GetGValue(canvas.PixelAt(33, 8)), 128, 2);
    EXPECT_EQ(canvas.PixelAt(33, 9), RGB(100, 0, 0));
}

TEST_F(Pictures, StretchedOnesFillTheirAreaToTheEdges) {
    const Gdiplus::Color green(255, 0, 200, 0);
    CPictureDisplay display([](HDC dc, const RECT& rect) { FillSolid(dc, rect, Red); });
    display.SetPicture(PngStrip({green, green, green, green}));
    display.SetDisplay(Stretch);
    display.SetSize(60, 60);
    display.Paint(canvas, {0, 0, 60, 60});
    for (const POINT& corner : {POINT{0, 0}, {59, 0}, {0, 59}, {59, 59}}) {
        // Scaling that mixed in what lies beyond the picture's edge would let the red background
        // through in the corners.
        EXPECT_EQ(canvas.PixelAt(corner.x, corner.y), Green) << corner.x << " " << corner.y;
    }
}

TEST_F(Pictures, BlendsByPercent) {
    CMemoryContext white(60, 60);
    FillSolid(white, {0, 0, 60, 60}, RGB(255, 255, 255));
    const RECT all = {0, 0, 60, 60};
    // The percentage is how much of the ground remains: 0 gives the white source, 100 leaves the
    // black. Values outside 0 to 100 act as the nearer limit.
    const std::pair<int, int> cases[] = {{0, 255}, {50, 127}, {100, 0}, {140, 0}, {-7, 255}};
    for (const auto& [percent, grey] : cases) {
        FillSolid(canvas, all, 0);
        Blend(canvas, all, white, all, percent);
        EXPECT_NEAR(GetRValue(canvas.PixelAt(5, 5)), grey, 1) << percent;
    }
    FillSolid(canvas, all, 0);
    {
        // The drawing reaches the canvas when this object goes, hence the inner block. 200 * 128 /
        // 255 gives about 100. The pixel at 20, 20 is already outside, since right and bottom are
        // exclusive.
        CAlphaBlend half(canvas, {10, 10, 20, 20}, 128);
        FillSolid(half.Context(), half.Rect(), RGB(200, 0, 0));
    }
    EXPECT_NEAR(GetRValue(canvas.PixelAt(15, 15)), 100, 1);
    EXPECT_EQ(canvas.PixelAt(20, 20), 0u);
}

TEST(BlendTest, AMetafileKeepsOnlyWhatWasDrawn) {
    const HDC metafile = CreateEnhMetaFileW(nullptr, nullptr, nullptr, nullptr);
    DrawThrough(metafile, {0, 0, 5000, 200}, 128, [](HDC dc) { FillSolid(dc, {100, 100, 110, 110}, Red); });
    const HENHMETAFILE picture = CloseEnhMetaFile(metafile);
    // The whole area at 4 bytes a pixel would take 4,000,000 bytes, the 10 by 10 square 400.
    EXPECT_LT(GetEnhMetaFileBits(picture, 0, nullptr), 10'000u);
    DeleteEnhMetaFile(picture);
}

TEST(BlendTest, BetweenHalfTransparentPartsOfAMetafileTheGroundStays) {
    const HDC metafile = CreateEnhMetaFileW(nullptr, nullptr, nullptr, nullptr);
    DrawThrough(metafile, {0, 0, 60, 60}, 128, [](HDC dc) {
        FillSolid(dc, {0, 0, 20, 60}, RGB(200, 0, 0));
        FillSolid(dc, {40, 0, 60, 60}, RGB(200, 0, 0));
    });
    const CMemoryContext canvas(60, 60);
    FillSolid(canvas, {0, 0, 60, 60}, Green);
    PlayAtItsPlace(canvas, CloseEnhMetaFile(metafile));
    // Columns 20 to 39 were never drawn to, so the ground there has to stay exactly as it was, not
    // merely close.
    EXPECT_EQ(canvas.PixelAt(30, 30), Green);
    EXPECT_NEAR(GetRValue(canvas.PixelAt(50, 30)), 100, 2);
}

TEST_F(Pictures, ShownSmallerStayAsBrightAsTheyAre) {
    CMemoryContext large(60, 60);
    FillSolid(large, {0, 0, 60, 60}, RGB(255, 255, 255));
    // One column in four is black, so each pixel at a quarter of the size covers one. Averaging
    // gives about 191, while combining the columns with AND, as GDI does by default, would give
    // black.
    for (int x = 1; x < 60; x += 4) FillSolid(large, {x, 0, x + 1, 60}, RGB(0, 0, 0));
    ComPtr<IPicture> picture;
    PictureFromBitmap(large.DetachBitmap()).As(&picture);
    RenderPicture(canvas, {0, 0, 15, 15}, picture.Get());
    EXPECT_GT(GetRValue(canvas.PixelAt(7, 7)), 128);
}

TEST(Clipping, ToNothingHoldsInAMetafile) {
    const HDC recorded = CreateEnhMetaFileW(nullptr, nullptr, nullptr, nullptr);
    {
        // The inner clip ends before the fill, and its end must bring back the empty clip, not
        // lift clipping. Hence the red square may not appear, while the green one, drawn after the
        // outer clip, must.
        const CIntersectClipRect nothing(recorded, {0, 0, 0, 0});
        { const CIntersectClipRect within(recorded, {0, 0, 10, 10}); }
        FillSolid(recorded, {0, 0, 10, 10}, Red);
    }
    FillSolid(recorded, {20, 0, 60, 60}, Green);
    const CMemoryContext canvas(60, 60);
    PlayAtItsPlace(canvas, CloseEnhMetaFile(recorded));
    EXPECT_EQ(canvas.PixelAt(5, 5), RGB(0, 0, 0));
    EXPECT_EQ(canvas.PixelAt(40, 5), Green);
}
