#include <gtest/gtest.h>

#include <algorithm>

#include "platform/dpi.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/draw_text.h"
#include "platform/drawing/gdiplus/session.h"
#include "platform/drawing/text_font_info.h"

namespace {

LOGFONTW Described(HFONT font) {
    LOGFONTW description = {};
    GetObjectW(font, sizeof(description), &description);
    return description;
}

// The smallest rectangle around everything that isn't white.
RECT Inked(const CMemoryContext& canvas) {
    RECT ink = {canvas.Width(), canvas.Height(), 0, 0};
    for (int y = 0; y < canvas.Height(); ++y) {
        for (int x = 0; x < canvas.Width(); ++x) {
            if (canvas.PixelAt(x, y) == RGB(255, 255, 255)) continue;
            ink = {std::min<LONG>(ink.left, x), std::min<LONG>(ink.top, y), std::max<LONG>(ink.right, x + 1),
                   std::max<LONG>(ink.bottom, y + 1)};
        }
    }
    return ink;
}

struct TextDrawing : testing::Test {
    CMemoryContext canvas{200, 200};
    CGdiFont font{CreateFontW(-13, 0, 0, 0, FW_NORMAL, 0, 0, 0, 0, 0, 0, 0, 0, L"Arial")};
    CSelectObject selected{canvas, font};
    RECT all = {0, 0, 200, 200};

    void SetUp() override {
        FillSolid(canvas, all, RGB(255, 255, 255));
        SetBkMode(canvas, TRANSPARENT);
    }
};

}  // namespace

TEST(Dpi, ScalesDesignedPixelsOnEachAxis) {
    CDPI dpi;
    EXPECT_EQ(dpi.ScaleX(7), 7);
    EXPECT_FALSE(dpi.IsScaled());
    dpi.SetDPI(144, 96);
    EXPECT_EQ(dpi.ScaleX(10), 15);
    EXPECT_EQ(dpi.ScaleX(3), 5);
    EXPECT_EQ(dpi.ScaleY(3), 3);
    EXPECT_TRUE(dpi.IsScaled());
    EXPECT_EQ(dpi.FactorX(), 1.5);
}

TEST_F(TextDrawing, AttributesChangeOnlyWhatTheySet) {
    const LOGFONTW base = Described(CurrentFont(canvas));
    TextFontInfo info;
    EXPECT_FALSE(CreateTextFont(info, CurrentFont(canvas)).Get());

    info.bold = true;
    CGdiFont bold = CreateTextFont(info, CurrentFont(canvas));
    EXPECT_EQ(Described(bold).lfWeight, FW_BOLD);
    EXPECT_EQ(Described(bold).lfHeight, base.lfHeight);

    TextFontInfo large;
    large.pointSize = 12;
    large.decoration.shadowColour = RGB(1, 2, 3);
    large.foreColour = 5;
    MergeTextFontInfo(info, large);
    EXPECT_TRUE(info.bold);
    EXPECT_EQ(info.decoration.shadowColour, RGB(1, 2, 3));
    EXPECT_FALSE(info.foreColour);
    EXPECT_EQ(Described(CreateTextFont(info, CurrentFont(canvas))).lfHeight,
              -MulDiv(12, GetDeviceCaps(canvas, LOGPIXELSY), 72));
}

TEST_F(TextDrawing, FontObjectReplacesTheFontOfTheContext) {
    FONTDESC description = {};
    description.cbSizeofstruct = sizeof(description);
    description.lpstrName = const_cast<wchar_t*>(L"Courier New");
    description.cySize.int64 = 20 * 10000;
    TextFontInfo info;
    ASSERT_HRESULT_SUCCEEDED(OleCreateFontIndirect(&description, IID_PPV_ARGS(&info.font)));
    info.italic = true;
    LOGFONTW made = Described(CreateTextFont(info, CurrentFont(canvas)));
    EXPECT_STREQ(made.lfFaceName, L"Courier New");
    EXPECT_TRUE(made.lfItalic);
}

TEST_F(TextDrawing, VerticalTextClimbsFromTheBottomLeftCorner) {
    TextFontInfo info;
    info.vertical = true;
    RECT measured = {50, 20, 150, 180};
    DrawTextExt(L"MMMMMMMM", canvas, measured, DT_CALCRECT | DT_SINGLELINE, &info);
    EXPECT_GT(Height(measured), 2 * Width(measured));

    RECT place = {50, 20, 150, 180};
    DrawTextExt(L"MMMMMMMM", canvas, place, DT_SINGLELINE, &info);
    const RECT ink = Inked(canvas);
    EXPECT_GE(ink.left, 50);
    EXPECT_LE(ink.right, 50 + Width(measured));
    EXPECT_NEAR(ink.bottom, 180, 3);
    EXPECT_NEAR(ink.top, 180 - Height(measured), 3);
}

TEST_F(TextDrawing, VerticalLinesNeedNoRoomForTheBlankBehindThem) {
    TextFontInfo info;
    info.vertical = true;
    const auto inkOf = [&](const wchar_t* text, int length) {
        FillSolid(canvas, all, RGB(255, 255, 255));
        RECT place = {50, 20, 150, 20 + length};
        DrawTextExt(text, canvas, place, DefaultTextFlags | DT_WORDBREAK, &info);
        return Inked(canvas);
    };
    RECT line = {};
    DrawTextExt(L"MM M", canvas, line, DT_CALCRECT | DT_SINGLELINE, &info);
    EXPECT_EQ(inkOf(L"MM M MMM", Height(line)).top, inkOf(L"MM M", Height(line)).top);
}

TEST_F(TextDrawing, DisabledTextIsGreyOverALightCopy) {
    SetTextColor(canvas, RGB(255, 0, 0));
    FillSolid(canvas, all, RGB(10, 20, 30));
    RECT place = {10, 10, 190, 50};
    DrawTextExt(L"HHHH", canvas, place, DefaultTextFlags, nullptr, TextState::Disabled);
    int light = 0, dark = 0;
    for (int y = 0; y < 50; ++y) {
        for (int x = 0; x < 200; ++x) {
            light += canvas.PixelAt(x, y) == GetSysColor(COLOR_3DHILIGHT);
            dark += canvas.PixelAt(x, y) == GetSysColor(COLOR_BTNSHADOW);
        }
    }
    EXPECT_GT(light, 0);
    EXPECT_GT(dark, 0);
    EXPECT_EQ(GetTextColor(canvas), RGB(255, 0, 0));
}

TEST_F(TextDrawing, TextsInRoomsOfTheirSizeAreWholeHoweverAligned) {
    const CGdiFont small(CreateFontW(-11, 0, 0, 0, FW_NORMAL, 0, 0, 0, 0, 0, 0, 0, 0, L"Arial"));
    const CSelectObject smaller(canvas, small);
    SIZE size = {};
    GetTextExtentPoint32W(canvas, L"hangs down", 10, &size);
    std::vector<DWORD> first;
    for (const UINT alignment : {DT_LEFT, DT_CENTER, DT_RIGHT}) {
        FillSolid(canvas, all, RGB(255, 255, 255));
        RECT place = {10, 10, 10 + size.cx, 10 + size.cy};
        DrawTextExt(L"hangs down", canvas, place, DT_SINGLELINE | DT_NOPREFIX | alignment);
        const std::vector<DWORD> pixels(canvas.Pixels().begin(), canvas.Pixels().end());
        if (first.empty()) first = pixels;
        EXPECT_TRUE(pixels == first) << alignment;
    }
}

TEST_F(TextDrawing, ProbeHearsOfTheTextOverItsPoint) {
    struct Probe : CTextProbe {
        using CTextProbe::CTextProbe;
        std::wstring found;
        void OnText(std::wstring_view text, HDC, const RECT&, UINT) override { found += text; }
    } probe({15, 35});
    RECT first = {0, 0, 200, 30}, second = {0, 30, 200, 60};
    DrawTextExt(L"first", canvas, first, DefaultTextFlags);
    DrawTextExt(L"second", canvas, second, DefaultTextFlags);
    EXPECT_EQ(probe.found, L"second");
}

TEST_F(TextDrawing, DecorationIsDrawnWhereGdiPlusRuns) {
    TextFontInfo info;
    info.foreColour = RGB(255, 0, 0);
    info.decoration.gradientColour = RGB(0, 0, 255);
    info.decoration.gradientMode = gdiplus::GradientMode::Horizontal;
    RECT place = {10, 60, 190, 100};
    DrawTextExt(L"HHHHHHHHHHHH", canvas, place, DT_SINGLELINE | DT_VCENTER, &info);
    const RECT plain = Inked(canvas);

    gdiplus::CGDIPlus session;
    FillSolid(canvas, all, RGB(255, 255, 255));
    DrawTextExt(L"HHHHHHHHHHHH", canvas, place, DT_SINGLELINE | DT_VCENTER, &info);
    const RECT decorated = Inked(canvas);
    EXPECT_NEAR(decorated.top, plain.top, 2);
    const int middle = (decorated.top + decorated.bottom) / 2;
    EXPECT_GT(GetRValue(canvas.PixelAt(decorated.left, middle)), 200);
    EXPECT_LT(GetRValue(canvas.PixelAt(decorated.right - 1, middle)), 160);

    FillSolid(canvas, all, RGB(255, 255, 255));
    DrawTextExt(L"HHHHHHHHHHHH", canvas, place, DT_SINGLELINE | DT_VCENTER, &info, TextState::Greyed);
    for (int x = decorated.left; x < decorated.right; x++) {
        const COLORREF pixel = canvas.PixelAt(x, middle);
        EXPECT_EQ(GetRValue(pixel), GetBValue(pixel)) << "disabled ones are grey, at " << x;
    }
}

// GDI+ ended the process where the letters begin far outside.
TEST_F(TextDrawing, ShowsOfLongDecoratedTextsWhatIsSeen) {
    const gdiplus::CGDIPlus session;
    TextFontInfo shadowed;
    shadowed.decoration.shadowColour = RGB(128, 128, 128);
    const std::wstring text(20000, L'm');
    for (const int left : {-100000, -70000, 0}) {
        FillSolid(canvas, all, RGB(255, 255, 255));
        RECT place = {left, 0, left + 400000, 30};
        DrawTextExt(text, canvas, place, DT_SINGLELINE, &shadowed);
        EXPECT_GT(Width(Inked(canvas)), 190) << left;
    }
}
