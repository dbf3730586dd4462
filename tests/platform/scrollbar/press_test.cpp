#include "platform/scrollbar/press.h"

#include <gtest/gtest.h>

#include <string>

#include "platform/scrollbar/layout.h"
#include "platform/window/fake_input.h"

namespace OVSCROLLBAR {
namespace {

// A parent that scrolls as it is told, and notes what it heard.
struct Parent : IScrollListener {
    explicit Parent(ScrollBarModel& model) : bar(model) {}

    void OnScroll(WORD code) override {
        static const char* const names[] = {"up ",    "down ", "pageup ", "pagedown ", "position ",
                                            "track ", "",      "",        "end "};
        heard += names[code];
        CScrollRange& range = bar.range;
        const int steps[] = {-range.Line(), range.Line(), -range.Page(), range.Page()};
        if (code <= SB_PAGEDOWN) range.SetPosition(range.Position() + steps[code]);
        if (code == SB_THUMBTRACK) range.SetPosition(*bar.press.trackingPosition);
    }
    void OnClicking(unsigned) override { heard += "clicking "; }
    void OnClick(unsigned part) override { heard += part == ovThumbPart ? "thumb" : "click"; }
    void OnLookChanged() override {}

    ScrollBarModel& bar;
    std::string heard;
};

// A vertical bar: buttons at 0 and 210, a track of 200 between them, a thumb of 20 for the range 0 to 100,000.
struct ScrollPress : testing::Test {
    ScrollPress() {
        model->area = {0, 0, 16, 220};
        model->buttonHeight = 10;
        model->thumbSize = 20;
        model->range.SetRange(0, 100'000);
        model->range.SetPage(1'000);
        model->range.SetPosition(50'001);
    }
    bool Press(LONG y, MouseButton button = MouseButton::Primary) { return press.Begin({8, y}, button); }
    bool StepAt(LONG y, int after = 0) {
        input.ticks += after;
        return press.Step({8, y});
    }
    int Position() const { return model->range.Position(); }

    std::shared_ptr<ScrollBarModel> model = std::make_shared<ScrollBarModel>();
    Parent parent{*model};
    FakeInput input;
    CScrollPress press{model, parent, input};
};

TEST_F(ScrollPress, AHeldButtonRepeatsAfterItsDelayWhileTheMouseIsOnIt) {
    ASSERT_TRUE(Press(5));
    StepAt(5);
    StepAt(5, 400);
    EXPECT_EQ(parent.heard, "up clicking ");
    StepAt(5, 200);
    StepAt(30, 10);
    EXPECT_EQ(model->press.pressedPart, 0u) << "the button stays down without the mouse";
    StepAt(5, 10);
    press.End(true);
    EXPECT_EQ(parent.heard, "up clicking up clicking up clicking end click");
    EXPECT_EQ(Position(), 49'998);
}

TEST_F(ScrollPress, PagingStopsWhenTheThumbReachesTheMouse) {
    ASSERT_TRUE(Press(150));
    StepAt(150);
    for (int i = 0; i < 100; ++i) StepAt(150, 300);
    const RECT thumb = CScrollLayout(*model).Thumb();
    EXPECT_GE(thumb.bottom, 150);
    EXPECT_LE(thumb.top, 150);
}

TEST_F(ScrollPress, AClickOnTheThumbLeavesThePosition) {
    for (int click = 0; click < 2; ++click) {
        parent.heard.clear();
        CScrollPress again(model, parent, input);
        ASSERT_TRUE(again.Begin({8, 105}, MouseButton::Primary));
        again.Step({8, 105});
        again.End(true);
        EXPECT_EQ(Position(), 50'001);
        EXPECT_EQ(parent.heard, "track clicking position end thumb");
    }
}

TEST_F(ScrollPress, TheThumbFollowsTheMouseWithinTheTrack) {
    ASSERT_TRUE(Press(105));
    StepAt(105);
    StepAt(500);
    EXPECT_EQ(Position(), model->range.MaxPosition());
    StepAt(150);
    EXPECT_EQ(CScrollLayout(*model).Thumb().top, 145);
    StepAt(105);
    EXPECT_EQ(Position(), 50'001) << "back where it was taken";
    StepAt(-50);
    EXPECT_EQ(Position(), 0);
    press.End(false);
    EXPECT_EQ(Position(), 50'001) << "cancelled";
    EXPECT_TRUE(parent.heard.ends_with("track clicking position end "));
}

TEST_F(ScrollPress, TheSecondaryButtonCentresTheThumbOnTheMouse) {
    ASSERT_TRUE(Press(60, MouseButton::Secondary));
    StepAt(60);
    EXPECT_EQ(CScrollLayout(*model).Thumb().top, 50);
    press.End(true);
    EXPECT_EQ(parent.heard, "track clicking position end thumb");
    model->ShowPart(UsualParts, false);
    EXPECT_FALSE(Press(60, MouseButton::Secondary)) << "there is nothing to grab";
}

TEST_F(ScrollPress, AFilledTrackJumpsToTheMouseAndFollowsIt) {
    model->isFilled = true;
    ASSERT_TRUE(Press(60));
    StepAt(60);
    EXPECT_EQ(Position(), 24'750);
    StepAt(110);
    EXPECT_EQ(Position(), 49'501);
}

TEST_F(ScrollPress, AnExtraButtonScrollsNothing) {
    model->ShowPart(ovRightB1Part, true);
    ASSERT_TRUE(Press(215));
    StepAt(215);
    press.End(true);
    EXPECT_EQ(parent.heard, "clicking click");
}

TEST_F(ScrollPress, EndsAtTheLimitWhereTheButtonGreysOut) {
    model->disablesAtLimits = true;
    model->range.SetPosition(1);
    ASSERT_TRUE(Press(5));
    EXPECT_TRUE(StepAt(5));
    press.End(true);
    EXPECT_FALSE(Press(5)) << "a disabled button answered";
}

}  // namespace
}  // namespace OVSCROLLBAR
