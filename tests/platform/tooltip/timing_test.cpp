/*
 * Drives the tooltip's timing without a window or a real clock. The fixture holds a moment (time,
 * cursor, permission) that the tests alter by hand; MoveTo requests a tooltip for a rectangle, and
 * Wait advances the time and steps the timing until it asks for an action. What a test does to the
 * moment takes effect only with the next Request or Step.
 */
#include "platform/tooltip/timing.h"

#include <gtest/gtest.h>

namespace {

constexpr RECT Here = {0, 0, 50, 20};
constexpr RECT Beside = {50, 0, 100, 20};

struct ToolTipTiming : testing::Test {
    // The time until the tooltip shows or goes, in steps of ten milliseconds; -1 when nothing happens for long.
    int Wait(ToolTipAction expected) {
        // The time stands still on return, so a second Wait counts from the action that ended the
        // first: Hide after 5000 is measured from Show.
        for (int waited = 0; waited <= 20000; waited += 10, moment.now += 10) {
            const ToolTipAction action = timing.Step(moment, delays);
            if (action == ToolTipAction::None) continue;
            EXPECT_EQ(action, expected);
            return waited;
        }
        return -1;
    }
    void MoveTo(POINT cursor, const RECT& hotRect) {
        moment.cursor = cursor;
        timing.Request(hotRect, moment);
    }

    CToolTipTiming timing;
    ToolTipDelays delays;
    ToolTipMoment moment = {.now = 1000, .cursor = {}, .isAllowed = true, .isHeldOpen = false};
};

TEST_F(ToolTipTiming, ShowsWhenTheMouseRestsAndPopsDownUntilItIsElsewhere) {
    MoveTo({5, 5}, Here);
    moment.now += 300;
    // The mouse is seen at rest here at 1300 and one pixel further in the next step, so the 500
    // start anew. Counted from the request at 1000, Wait would give 200.
    timing.Step(moment, delays);
    moment.cursor = {6, 5};
    EXPECT_EQ(Wait(ToolTipAction::Show), 500);
    EXPECT_EQ(Wait(ToolTipAction::Hide), 5000);

    MoveTo({7, 5}, Here);
    EXPECT_EQ(Wait(ToolTipAction::Show), -1);
    MoveTo({60, 5}, Beside);
    EXPECT_EQ(Wait(ToolTipAction::Show), 500);
}

TEST_F(ToolTipTiming, HidesForSeveralReasons) {
    const struct {
        const char* name;
        void (*happens)(ToolTipTiming&);
    } cases[] = {
        {"the mouse leaves",
         [](ToolTipTiming& test) {
             test.moment.cursor = {70, 5};
         }},
        {"the owner refuses", [](ToolTipTiming& test) { test.moment.isAllowed = false; }},
        {"tooltips are switched off", [](ToolTipTiming& test) { test.delays.hide = 0; }},
    };
    for (const auto& now : cases) {
        SCOPED_TRACE(now.name);
        MoveTo({5, 5}, Here);
        EXPECT_EQ(Wait(ToolTipAction::Show), 500);
        now.happens(*this);
        EXPECT_EQ(Wait(ToolTipAction::Hide), 0);
        EXPECT_TRUE(timing.IsIdle());
        MoveTo({5, 5}, Here);
        if (!moment.isAllowed || !delays.AreOn()) {
            EXPECT_EQ(Wait(ToolTipAction::Show), -1);
        }
        moment.isAllowed = true;
        // The time runs on from case to case, but permission, delays and the timing itself must be
        // fresh, or a refusal would reach into the next case.
        delays = {};
        timing = {};
    }
}

TEST_F(ToolTipTiming, StaysWhileItIsHeldOpen) {
    MoveTo({5, 5}, Here);
    Wait(ToolTipAction::Show);
    moment.isHeldOpen = true;
    // Wait looks for 20 seconds, four times the delay after which the tooltip would otherwise go.
    EXPECT_EQ(Wait(ToolTipAction::Hide), -1);
}

TEST_F(ToolTipTiming, DoesNotComeBackWhereItWasDismissed) {
    MoveTo({5, 5}, Here);
    // Dismissing counts for the cursor's position, not for the rectangle: one pixel further in the
    // same rectangle is enough to start the delay again.
    timing.Dismiss({5, 5});
    MoveTo({5, 5}, Here);
    EXPECT_EQ(Wait(ToolTipAction::Show), -1);
    MoveTo({6, 5}, Here);
    EXPECT_EQ(Wait(ToolTipAction::Show), 500);
}

}  // namespace
