// Colours as the texts of masks.
#include <gtest/gtest.h>

#include "model/editor/mask/color_convertor.h"

namespace {

// An OLE_COLOR holds red in its lowest byte and blue in its third, so 0x00563412 reads #123456.
// System colours such as 0x8000000F must keep their high byte.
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
        const CColorConvertor convertor(ParseMask(mask));
        EXPECT_EQ(convertor.ColorToText(colour), text) << mask;
        EXPECT_EQ(convertor.TextToColor(text), colour) << mask << " " << text;
    }
    // Missing digits count as zeros at the end: 00FF00 is read as 00FF0000.
    EXPECT_EQ(CColorConvertor(ParseMask(L"")).TextToColor(L"&H00FF00"), 0x00FF0000u) << "half typed";
    // A mask without any number field yields colour 0.
    EXPECT_EQ(CColorConvertor(ParseMask(L"LLL")).TextToColor(L"abc"), 0u);
    EXPECT_EQ(CColorConvertor(ParseMask(L"X")).ColorToText(0xFF), L"0") << "half a byte is none";
}

}  // namespace
