/*
 * Fills a CSkinApps with numbered skins and checks how they are found, drawn, tinted, copied,
 * announced, saved and offered to other programs. The drawing tests build a skin in memory, turn
 * it into text with DataOf, add it and draw it through DrawColour, so they pass through the skin
 * format as well. The highest byte of a colour names the skin, and the three lower bytes are the
 * colour to tint with, or to draw plainly where there is no such skin. Results are read back from
 * a small white canvas, usually as rows of letters.
 */
#include "appearance/skin/skin_apps.h"

#include <gtest/gtest.h>

#include "appearance/automation/appearance.h"
#include "appearance/skin/skin_format.h"
#include "appearance/skin_samples.h"
#include "platform/bytes/streams.h"
#include "platform/drawing/theme.h"
#include "platform/window/messages.h"

using namespace APPEARANCE;
using namespace skins;

namespace {

constexpr RECT Everything = {0, 0, 40, 20};

CVariant DataOf(const COvSkinObjectRoot& skin) {
    return CVariant(WriteSkinText(skin));
}

// A skin that is one colour.
CVariant Plain(COLORREF colour) {
    COvSkinObjectRoot skin;
    skin.fill = colour;
    return DataOf(skin);
}

// Starts out white, so a "w" in a row stands for a pixel that nothing was drawn on, as long as no
// skin draws white itself.
struct Canvas : CMemoryContext {
    Canvas() : CMemoryContext(Everything.right, Everything.bottom) { FillSolid(*this, Everything, White); }

    // The pixels of a row, a letter each: red, green, blue, white or another colour.
    std::string Letters(int y, int from, int to) const {
        std::string row;
        for (int x = from; x < to; ++x) {
            const COLORREF pixel = PixelAt(x, y);
            // The comparison is exact: a pixel that is blended or slightly off becomes "?" and
            // fails the test.
            row += pixel == Red ? 'r' : pixel == Green ? 'g' : pixel == Blue ? 'b' : pixel == White ? 'w' : '?';
        }
        return row;
    }
};

// Uses a fresh collection for each call, with the skin under identifier 1. The defaults, colour 0
// and render type 0, leave the skin's own colours as they are.
void Draw(Canvas& canvas, const COvSkinObjectRoot& skin, const RECT& rect, COLORREF colour = 0, long renderType = 0) {
    CSkinApps skins;
    skins.SetRenderType(renderType);
    EXPECT_TRUE(skins.Add(1, DataOf(skin)));
    DrawColour(&skins, MakeColour(1, colour), canvas, rect);
}

TEST(Skins, DrawOnlyTheirSidesWhereThereIsNoRoomBetween) {
    COvSkinObjectRoot skin;
    AddPicture(skin);
    COvSkinObject middle;
    middle.dock = Dock::Client;
    // The swap moves the picture's identifier to the middle child, so the root doesn't show the
    // picture itself. The picture stays in the root's collection, where the child's identifier
    // finds it.
    std::swap(middle.picture, skin.picture);
    middle.source = skin.source;
    skin.children = {Filled(Red, Dock::Left, L"2"), Filled(Blue, Dock::Right, L"2"), middle};
    Canvas canvas;
    // Both sides take 2 of the 4 pixels, which leaves a width of 0 for the middle. It must draw
    // nothing then, and nothing may reach the fifth column.
    Draw(canvas, skin, {0, 0, 4, 10});
    EXPECT_EQ(canvas.Letters(5, 0, 5), "rrbbw");
}

TEST(Skins, ShowAPictureStretchedOrTiled) {
    const struct {
        DrawMode mode;
        const char* across;
        const char* down;  // the second half of the picture's height is blue
    } cases[] = {
        {DrawMode::Stretch, "ggggrrrr", "gggggbbbbb"},
        {DrawMode::Tile, "ggrrggrr", "ggbbggbbgg"},
        {DrawMode::StretchAcrossTileDown, "ggggrrrr", "ggbbggbbgg"},
        {DrawMode::TileAcrossStretchDown, "ggrrggrr", "gggggbbbbb"},
    };
    CMemoryContext pixels(4, 4);
    FillSolid(pixels, {0, 0, 4, 4}, Blue);
    FillSolid(pixels, {0, 0, 2, 2}, Green);
    FillSolid(pixels, {2, 0, 4, 2}, Red);
    ComPtr<IPicture> picture;
    PictureFromBitmap(pixels.DetachBitmap()).As(&picture);
    for (const auto& each : cases) {
        COvSkinObjectRoot skin;
        skin.picture = *skin.pictures.AddPicture(picture.Get());
        skin.source = {0, 0, 4, 4};
        skin.drawMode = each.mode;
        Canvas canvas;
        // The target is 8 by 10 pixels, the picture 4 by 4. Stretched, its upper half covers 5 of
        // the 10 rows; tiled, the rows repeat as 4, 4 and 2, which gives "ggbbggbbgg". The letters
        // across start one pixel before the rectangle and end one after it, so a drawing that
        // spills over shows too.
        Draw(canvas, skin, {10, 5, 18, 15});
        EXPECT_EQ(canvas.Letters(5, 9, 19), "w" + std::string(each.across) + "w") << static_cast<int>(each.mode);
        std::string down;
        for (int y = 5; y < 15; ++y) down += canvas.Letters(y, 10, 11);
        EXPECT_EQ(down, each.down) << static_cast<int>(each.mode);
    }
}

// The picture is tiled across 8 pixels, and its red half is left out of the shape. The blue child
// takes the lowest 5 rows, but shows only in the columns where its parent is green.
TEST(Skins, LetShowThroughWhatTheyDontCover) {
    COvSkinObjectRoot skin;
    AddPicture(skin);
    skin.regionMode = RegionMode::Pixels;
    skin.transparent = {Red, Red};
    skin.children.push_back(Filled(Blue, Dock::Bottom, L"5"));
    Canvas canvas;
    Draw(canvas, skin, {10, 5, 18, 15});
    EXPECT_EQ(canvas.Letters(6, 9, 19), "wggwwggwww");
    EXPECT_EQ(canvas.Letters(14, 9, 19), "wbbwwbbwww");  // a child stays within the shape of its parent

    CSkinApps skins;
    skins.Add(1, DataOf(skin));
    // The region keeps the coordinates of the rectangle instead of starting at 0: columns 10 and
    // 11 are green and belong to it, 12 and 13 are red and don't.
    const CGdiRegion region(skins.RegionOf(0x1000000, {10, 5, 18, 15}));
    ASSERT_TRUE(region);
    EXPECT_TRUE(PtInRegion(region, 11, 6));
    EXPECT_FALSE(PtInRegion(region, 12, 6));
}

// With render type 0 the tint is averaged with the skin, so 200 and 0 give 100, but black and
// white change nothing. Type -1 combines the bits of both colours with AND, -2 with OR, and -3
// ignores the tint. In other types the highest byte is the weight: 0x80 is about half. The lower
// bytes are the colour to mix in; where they are 0, the colour given to DrawColour is used.
TEST(Skins, AreTintedAsTheRenderTypeSays) {
    const COLORREF below = RGB(0xF0, 0xF0, 0x0F);
    const struct {
        long renderType;
        COLORREF colour;
        COLORREF expected;
    } cases[] = {
        {0, 0, RGB(0, 200, 0)},
        {0, 0xFFFFFF, RGB(0, 200, 0)},
        {0, RGB(200, 0, 0), RGB(100, 100, 0)},
        {-1, RGB(0xFF, 0xF0, 0), RGB(0, 200 & 0xF0, 0)},
        {-2, RGB(200, 0, 0), RGB(200, 200, 0)},
        {-3, RGB(200, 0, 0), RGB(0, 200, 0)},
        {static_cast<long>(0x80FF0000), 0, RGB(0, 100, 127)},
        {static_cast<long>(0xFF000000), RGB(200, 0, 0), RGB(200, 0, 0)},
    };
    for (const auto& each : cases) {
        COvSkinObjectRoot skin;
        skin.fill = RGB(0, 200, 0);
        skin.children.push_back(Filled(Blue, Dock::Left, L"2"));
        skin.children[0].identity = COvSkinObject::KeepsColours;
        Canvas canvas;
        // With this background, a tint that mixed with the canvas instead of the skin's own colour
        // would give other values.
        FillSolid(canvas, Everything, below);
        Draw(canvas, skin, {10, 5, 18, 15}, each.colour, each.renderType);
        const COLORREF pixel = canvas.PixelAt(15, 10);
        // The tolerance of 2 allows for rounding, as with a half of 255 that may be 127 or 128.
        EXPECT_NEAR(GetRValue(pixel), GetRValue(each.expected), 2) << each.renderType;
        EXPECT_NEAR(GetGValue(pixel), GetGValue(each.expected), 2) << each.renderType;
        EXPECT_NEAR(GetBValue(pixel), GetBValue(each.expected), 2) << each.renderType;
        EXPECT_EQ(canvas.PixelAt(11, 10), Blue) << "keeps its colour, render type " << each.renderType;
    }
}

// The full tint turns red into blue, which is also the transparent colour. The blue pixels are
// drawn all the same, so transparency goes by the colours before tinting. Green lies outside the
// tinted range and stays.
TEST(Skins, TintOnlyTheColoursThatAreMeantToChange) {
    COvSkinObjectRoot skin;
    AddPicture(skin);
    skin.regionMode = RegionMode::Pixels;
    skin.transparent = {Blue, Blue};
    skin.tinted = {Red, Red};
    Canvas canvas;
    Draw(canvas, skin, {10, 5, 18, 15}, Blue, static_cast<long>(0xFF000000));
    EXPECT_EQ(canvas.Letters(6, 9, 19), "wggbbggbbw");
}

// Tiling a picture 4 pixels wide over 200 million pixels would take 50 million copies for a single
// row, so the work has to be limited to what the canvas shows. Where the pattern starts is left
// open: just green and red may appear.
TEST(Skins, DrawOnlyWhatIsSeenOfAnEndlessElement) {
    COvSkinObjectRoot skin;
    AddPicture(skin);
    COvSkinObject wide = Filled(Blue, Dock::Right, L"1000000000");
    wide.fill.reset();
    wide.picture = skin.picture;
    wide.source = {0, 0, 4, 4};
    skin.children.push_back(wide);
    Canvas canvas;
    Draw(canvas, skin, {-100'000'000, 5, 100'000'000, 15});
    EXPECT_EQ(canvas.Letters(10, 0, 8).find_first_not_of("gr"), std::string::npos);
}

// The lower bytes play no part in the lookup: 0x1FF0000 finds skin 1 despite its FF.
TEST(Skins, NameElementsInTheHighestByteOfAColour) {
    CSkinApps skins;
    ASSERT_TRUE(skins.Add(1, Plain(Green)));
    EXPECT_TRUE(skins.HasElement(0x1FF0000));
    EXPECT_FALSE(skins.HasElement(0x5000000));
    Canvas canvas;
    DrawColour(&skins, 0x1000000, canvas, {0, 0, 2, 20});
    DrawColour(&skins, MakeColour(5, Red), canvas, {2, 0, 4, 20});  // no such element: the colour itself
    DrawColour(&skins, Blue, canvas, {4, 0, 6, 20});
    EXPECT_EQ(canvas.Letters(0, 0, 7), "ggrrbbw");
}

// The offsets move the left, top, right and bottom edges of the rectangle. Columns 5 to 9 with -1
// and 1 become 4 to 10, six letters. Skin 3 copies skin 1 and adds -2 on the left, so it starts at
// column 2 and has eight letters. Missing offsets count as 0, and a skin can copy neither itself
// nor an identifier that doesn't exist.
TEST(Skins, CopyOtherElementsWithOffsetsThatAddUp) {
    CSkinApps skins;
    skins.Add(2, Plain(Green));
    const auto drawn = [&](int identifier) {
        Canvas canvas;
        DrawColour(&skins, MakeColour(identifier, 0), canvas, {5, 5, 9, 9});
        return canvas.Letters(6, 0, 14);
    };
    EXPECT_TRUE(skins.Add(1, CVariant(L"CP:2 -1 -1 1 1")));
    EXPECT_EQ(drawn(1), "wwwwggggggwwww");
    EXPECT_TRUE(skins.Add(1, CVariant(L"CP:2 -1 -1 1 1")));  // again: the offsets start afresh
    EXPECT_EQ(drawn(1), "wwwwggggggwwww");
    EXPECT_TRUE(skins.Add(3, CVariant(L"CP:1 -2 0 0d")));
    EXPECT_EQ(drawn(3), "wwggggggggwwww");
    EXPECT_TRUE(skins.Add(4, CVariant(L"CP: 2")));
    EXPECT_EQ(drawn(4), "wwwwwggggwwwww");
    EXPECT_FALSE(skins.Add(5, CVariant(L"CP:5")));
    EXPECT_FALSE(skins.Add(5, CVariant(L"CP:99 1")));
}

TEST(Skins, ShowPartsOfTheSystemsTheme) {
    if (!IsXPThemeActive()) GTEST_SKIP() << "the system has no theme";
    CSkinApps skins;
    EXPECT_TRUE(skins.Add(1, CVariant(L"XP:PROGRESS 3 1")));
    EXPECT_TRUE(skins.Add(2, CVariant(L"CP:1 -2")));
    Canvas canvas;
    DrawColour(&skins, 0x2000000, canvas, {5, 5, 25, 15});
    EXPECT_NE(canvas.PixelAt(4, 10), White);
    EXPECT_EQ(canvas.PixelAt(2, 10), White);
    EXPECT_TRUE(skins.Add(3, CVariant(L"XP:EDIT 1 1")));
    const auto content = skins.ClientRectOf(0x3000000, {0, 0, 40, 20});
    ASSERT_TRUE(content) << "themed parts frame windows too";
    EXPECT_LT(content->right - content->left, 40);

    AllowThemes(false);
    EXPECT_FALSE(skins.Add(1, CVariant(L"XP:PROGRESS 3 1")));
    DrawColour(&skins, MakeColour(2, Green), canvas, {5, 5, 25, 15});  // without the theme, the plain colour
    // Column 4 lies left of the rectangle, so the offset of -2 applies to the plain colour too.
    EXPECT_EQ(canvas.PixelAt(4, 10), Green);
    // The switch belongs to no object and would stay off for the tests that run after this one.
    AllowThemes(true);
}

// Data that can't be read doesn't leave the old skin in place: it is removed, and this counts as a
// change just like the successful Add before it.
TEST(Skins, AreGoneWhenTheirNewDataIsNone) {
    CSkinApps skins;
    int changes = 0;
    skins.OnChange([&] { ++changes; });
    EXPECT_TRUE(skins.Add(1, Plain(Green)));
    EXPECT_FALSE(skins.Add(1, CVariant(L"no skin")));
    EXPECT_FALSE(skins.HasElement(0x1000000));
    EXPECT_EQ(changes, 2);
}

// Both paths lead to the same temporary file, but the second begins with two backslashes. Add,
// called by the host, accepts that form; PutDesign leaves such an entry out and still loads the
// others.
TEST(Skins, OfADesignComeFromFilesOfThisMachineAlone) {
    wchar_t folder[MAX_PATH], path[MAX_PATH];
    GetTempPathW(MAX_PATH, folder);
    GetTempFileNameW(folder, L"skn", 0, path);
    COvSkinObjectRoot skin;
    skin.fill = Red;
    ASSERT_TRUE(WriteWholeFile(path, WriteSkin(skin)));
    const CVariant here(path), elsewhere(L"\\\\.\\" + std::wstring(path));
    CSkinApps skins;
    EXPECT_TRUE(skins.Add(3, elsewhere)) << "the host's own";
    skins.PutDesign({{1, here}, {2, elsewhere}});
    EXPECT_TRUE(skins.All().contains(1));
    EXPECT_FALSE(skins.All().contains(2));
    DeleteFileW(path);
}

// Skin 1 copies skin 2, so the array has to bring back a copy along with the skin it depends on
// and its offsets. A value that is no array, or an array without skins, leaves the collection as
// it was.
TEST(Skins, ComeBackFromTheArrayThatHoldsThemAll) {
    CSkinApps skins;
    skins.Add(2, Plain(Green));
    skins.Add(1, CVariant(L"CP:2 -1"));
    CSkinApps again;
    again.PutArray(skins.GetArray());
    ASSERT_EQ(again.All().size(), 2u);
    EXPECT_EQ(again.All().at(1).offsets.left, -1);
    again.PutArray(CVariant(1));
    again.PutArray(CSkinApps().GetArray());
    EXPECT_EQ(again.All().size(), 2u);
}

// In SkinItem the highest byte is a position counted from 1, and the answer is the identifier
// found there: position 2 holds skin 7. A position past the end gives 0. In SkinPaint the same
// byte is the identifier itself, so 3 draws the red skin.
TEST(Skins, AnswerTheMessagesOfOtherPrograms) {
    CSkinApps skins;
    skins.Add(3, Plain(Red));
    skins.Add(7, Plain(Green));
    Canvas canvas;
    const auto dc = reinterpret_cast<LPARAM>(static_cast<HDC>(canvas));
    EXPECT_EQ(skins.HandleMessage(message::SkinCount, 0, 0), 2);
    EXPECT_EQ(skins.HandleMessage(message::SkinCount, 1, 0), -1);
    EXPECT_EQ(skins.HandleMessage(message::SkinItem, 0x2000000, dc), 7);
    EXPECT_EQ(canvas.Letters(0, 0, 2), "gg");
    EXPECT_EQ(skins.HandleMessage(message::SkinItem, 0x3000000, 0), 0);
    EXPECT_EQ(skins.HandleMessage(message::SkinPaint, 0x3000000, dc), 0);
    EXPECT_EQ(canvas.Letters(0, 0, 2), "rr");
    EXPECT_EQ(skins.HandleMessage(WM_PAINT, 0, dc), 0);
}

// Data that gives no skin is no error of the call: Add still returns S_OK and reports the failure
// through isAdded. Such a skin isn't enumerated, so the second Next finds nothing and returns
// S_FALSE.
TEST(Skins, AreAddedByHosts) {
    const auto appearance = MakeObject<COM::CAppearance>();
    VARIANT_BOOL isAdded = VARIANT_FALSE;
    EXPECT_EQ(appearance->Add(1, Plain(Green), &isAdded), S_OK);
    EXPECT_EQ(isAdded, VARIANT_TRUE);
    EXPECT_EQ(appearance->Add(2, CVariant(L"missing.obn"), &isAdded), S_OK);
    EXPECT_EQ(isAdded, VARIANT_FALSE);

    ComPtr<IUnknown> unknown;
    ASSERT_EQ(appearance->get__NewEnum(&unknown), S_OK);
    ComPtr<IEnumVARIANT> skins;
    unknown.As(&skins);
    CVariant first;
    EXPECT_EQ(skins->Next(1, first.Out(), nullptr), S_OK);
    EXPECT_EQ(first.Type(), VT_BSTR);
    EXPECT_EQ(skins->Next(1, first.Out(), nullptr), S_FALSE);
}

}  // namespace
