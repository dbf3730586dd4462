// Colours as the texts of masks, and the grid that offers them.
#include <gtest/gtest.h>

#include "editors/colour/color_convertor.h"
#include "editors/colour/colour_palette.h"

namespace {

TEST(ColorConvertor, WritesAndReadsAColourThroughItsMask) {
    constexpr struct {
        const wchar_t* mask;
        OLE_COLOR colour;
        const wchar_t* text;
    } cases[] = {
        {L"", 0x000000FF, L"&H000000FF&"},
        {L"", 0x8000000F, L"&H8000000F&"},
        {L"", 0x00ABCDEF, L"&H00ABCDEF&"},
        {L"{0,255}\\-{0,255}\\-{0,255}", 0x000000FF, L"255-0-0"},
        {L"{0,255}\\-{0,255}\\-{0,255}", 0x00008000, L"0-128-0"},
        {L"`#`xxxxxx", 0x00563412, L"#123456"},
    };
    for (const auto& [mask, colour, text] : cases) {
        const CColorConvertor convertor(mask);
        EXPECT_EQ(convertor.ColorToText(colour), text) << mask;
        EXPECT_EQ(convertor.TextToColor(text), colour) << mask << " " << text;
    }
    EXPECT_EQ(CColorConvertor(L"").TextToColor(L"&H00FF00"), 0x00FF0000u) << "half typed";
    EXPECT_EQ(CColorConvertor(L"LLL").TextToColor(L"abc"), 0u);
    EXPECT_EQ(CColorConvertor(L"X").ColorToText(0xFF), L"0") << "half a byte is none";
}

TEST(ColourPalette, IsWalkedWithArrowKeys) {
    using namespace palette;
    CustomColours custom;
    custom.fill(RGB(255, 255, 255));
    EXPECT_EQ(Find(RGB(0, 255, 0), custom), 20);
    EXPECT_EQ(Find(RGB(1, 2, 3), custom), None);
    EXPECT_EQ(CellBeside(63, VK_RIGHT), 0);
    EXPECT_EQ(CellBeside(0, VK_LEFT), 0);
    EXPECT_EQ(CellBeside(20, VK_UP), 12);
    EXPECT_EQ(CellBeside(None, VK_RIGHT), 0);
    EXPECT_EQ(CellBeside(None, VK_LEFT), None);
    EXPECT_EQ(At({1, 1}), 0);
    EXPECT_EQ(At({119, 119}), 63);
    EXPECT_EQ(At({0, 5}), None);
}

}  // namespace
