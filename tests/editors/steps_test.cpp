// Sliders, and the buttons that step a value.
#include <gtest/gtest.h>

#include "../platform/window/fake_input.h"
#include "appearance/look.h"
#include "editors/steps/slider.h"
#include "editors/steps/spin_window.h"
#include "model/editor/editor_options.h"
#include "platform/drawing/gdi.h"

namespace {

CSlider MakeSlider(long width, double minimum, double maximum, double step, long cellWidth = 200) {
    CEditorOptions options;
    options.Set(ovSliderWidth, CVariant(width));
    options.Set(ovSliderMin, CVariant(minimum));
    options.Set(ovSliderMax, CVariant(maximum));
    options.Set(ovSliderStep, CVariant(step));
    // So fine that 0 to 100 would ask for 1e11 marks, which the test of the marks relies on.
    options.Set(ovSliderTickFrequency, CVariant(1e-9));
    return CSlider(options, {0, 0, cellWidth, 18});
}

TEST(Slider, TakesTheWidthThatItIsGivenAsFarAsItFits) {
    constexpr struct {
        // A negative width is a percentage of the cell: -50 of 200 gives 100. The bar stays 4
        // short of the cell, so -150 ends at 196 instead of 300, and a cell of 3 gives 0, not -1.
        long wanted, cell, width;
    } cases[] = {{64, 200, 64}, {-50, 200, 100}, {-150, 200, 196}, {64, 40, 36}, {0, 200, 0}, {64, 3, 0}};
    for (const auto& [wanted, cell, width] : cases) {
        EXPECT_EQ(Width(MakeSlider(wanted, 0, 100, 1, cell).Bar()), width) << wanted << " in " << cell;
    }
}

TEST(Slider, KnowsTheValueOfAPlaceAndThePlaceOfAValue) {
    const CSlider slider = MakeSlider(104, 0, 100, 5);  // a pixel for each value
    // The place of the minimum: 2 pixels at either end of the bar hold no value, which leaves 100
    // of the 104.
    const long left = slider.Bar().left + 2;
    constexpr struct {
        long x;
        // Between steps the value goes down, not to the nearest: 29 gives 25. Places outside the
        // bar give its ends.
        double value;
    } cases[] = {{30, 30}, {29, 25}, {-9, 0}, {500, 100}};
    for (const auto& [x, value] : cases) EXPECT_EQ(slider.ValueAt(left + x), value) << x;
    EXPECT_EQ(slider.Thumb(30).left, left + 28);
    // The thumb is 5 wide with its value in the middle. 1000 is held to 100, so it runs from left
    // + 98 to left + 103, one past the bar.
    EXPECT_EQ(slider.Thumb(1000).right, slider.Bar().right + 1);

    // Limits in the wrong order are swapped, so values still grow to the right: 33 of 100 pixels
    // on 0 to 10 is 3.3. A step of 0 allows values in between.
    const CSlider reversed = MakeSlider(104, 10, 0, 0);
    EXPECT_EQ(reversed.Limit(11), 10);
    EXPECT_EQ(reversed.ValueAt(left + 33), 3.3);
    EXPECT_EQ(MakeSlider(104, 1, 2, 0).ValueAt(left + 1), 1.01);
    // This bar is a pixel narrower and starts one further right than the one that left was taken
    // from, so the place is 33 of 99.
    EXPECT_EQ(MakeSlider(103, 0, 1, 0).ValueAt(left + 34), 0.333333) << "six digits";
    EXPECT_EQ(MakeSlider(104, 5, 5, 1).Thumb(5).left, left - 2) << "nothing to choose from";
}

TEST(Slider, HasNoMoreMarksThanPixels) {
    const std::vector<long> marks = MakeSlider(104, 0, 100, 1).Marks();
    EXPECT_EQ(marks.size(), 101u);
    EXPECT_TRUE(MakeSlider(104, 5, 5, 1).Marks().empty());
}

// What has no null to return aborts, so a spin window that asked for icons or the caption host
// would end the test run.
struct FakeLook : ILook {
    HFONT Font() const override { return nullptr; }
    const CIconList& Icons() const override { std::abort(); }
    IColourElements* Elements() const override { return nullptr; }
    OLE_COLOR BackgroundOf(BackgroundPartEnum) const override { return 0; }
    long VisualThemes() const override { return 0; }
    IHTMLCaptionHost& CaptionHost() override { std::abort(); }
};

TEST(SpinWindow, RepeatsWhileAButtonIsHeld) {
    FakeLook look;
    FakeInput input;
    std::vector<std::pair<int, ULONGLONG>> told;
    const ULONGLONG start = input.ticks;
    // The callback refers to told and input, which are declared earlier and so outlive the window.
    CSpinWindow spin(look, [&](int step) { told.emplace_back(step, input.ticks - start); }, input);
    ASSERT_TRUE(spin.Open(GetDesktopWindow()));
    MoveWindow(spin.GetWindow(), 0, 0, 17, 21, FALSE);
    const auto moveTo = [&](long y) {
        // The cursor is kept in screen coordinates, as Windows reports it, hence the conversion
        // from the window's own.
        input.cursor = {8, y};
        ClientToScreen(spin.GetWindow(), &input.cursor);
    };
    moveTo(15);
    input.script.emplace(start + 650, [&] { moveTo(5); });
    input.script.emplace(start + 850, [&] { moveTo(15); });
    input.script.emplace(start + 1000, [&] { input.buttons.clear(); });
    SendMessageW(spin.GetWindow(), WM_LBUTTONDOWN, MK_LBUTTON, MAKELPARAM(8, 15));
    // The press steps at once, then after 500 and every 100 from there. From 650 the cursor is
    // over the other button and nothing is told; its return at 850 steps at once and starts a new
    // interval, so 950 follows, and the release at 1000 comes before 1050.
    const std::vector<std::pair<int, ULONGLONG>> expected = {{-1, 0}, {-1, 500}, {-1, 600}, {-1, 850}, {-1, 950}};
    EXPECT_EQ(told, expected);
    told.clear();
    // Row 10 is the middle one of the 21 and belongs to neither button.
    SendMessageW(spin.GetWindow(), WM_LBUTTONDOWN, MK_LBUTTON, MAKELPARAM(8, 10));
    EXPECT_TRUE(told.empty()) << "between the buttons";
}

}  // namespace
