/*
 * Tests the tooltip window together with its owner, mostly on a fake clock and mouse. The fixture
 * creates the owner first and then the tooltip on it; tests pass in content with Update, Hold or
 * ShowNow and let time pass with IsShownAfter, which sends the timer messages itself. One test
 * uses the real mouse and real timers instead, so it needs a desktop where it can move the cursor.
 */
#include "platform/tooltip/tooltip.h"

#include <gtest/gtest.h>

#include "platform/window/fake_input.h"
#include "platform/window/messages.h"
#include "platform/window/real_input.h"

namespace {

struct Owner : CUnkWindowImpl {
    Owner() {
        static const CWindowClass kind({.name = L"Kimbaret.Trovel.TestToolTipOwner"});
        CUnkWindowImpl::Create(kind, nullptr, {100, 100, 300, 200}, WS_POPUP | WS_VISIBLE);
    }
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM, LPARAM lParam) override {
        if (message == WM_LBUTTONDOWN) pressedAt = PointFromParam(lParam);
        return std::nullopt;
    }
    // In client coordinates; no press inside the window can give the initial -1.
    POINT pressedAt = {-1, -1};
};

struct ToolTipWindow : testing::Test {
    ToolTipWindow() {
        input.buttons.clear();
        // The owner's corner is at {100, 100}, so this is {10, 10} in its client area, inside the
        // cell's hotRect.
        input.cursor = {110, 110};
        toolTip.ShowOverInactiveOwner();
        toolTip.Create(owner.GetWindow(), [this] { return mayShow; });
    }
    // Lets the fake time pass for the tooltip's timer.
    bool IsShownAfter(ULONGLONG milliseconds) {
        // The clock stays past the end for the next call. From 0, a wait of 400 sends its last
        // timer at 390 and leaves 420; a further 200 goes on to 600, past the show delay of 500.
        for (const ULONGLONG end = input.ticks + milliseconds; input.ticks <= end; input.ticks += 30) {
            SendMessageW(toolTip.GetWindow(), WM_TIMER, 1, 0);
        }
        return IsWindowVisible(toolTip.GetWindow());
    }

    FakeInput input;
    Owner owner;
    CWindow_Comment toolTip{input};
    bool mayShow = true;
    // The hotRect is in the owner's client coordinates, the position in screen coordinates.
    const ToolTip cell = {
        .content = {.title = L"Cost", .caption = L"12 days"}, .hotRect = {0, 0, 50, 20}, .position = {150, 150}};
};

TEST_F(ToolTipWindow, AppearsWithItsContentAndGoesWithIt) {
    toolTip.Update(cell);
    EXPECT_FALSE(IsShownAfter(400));
    EXPECT_TRUE(IsShownAfter(200));
    RECT place;
    GetWindowRect(toolTip.GetWindow(), &place);
    const SIZE size = toolTip.Measure(cell.content);
    EXPECT_EQ(place.left, 150);
    EXPECT_EQ(place.right - place.left, size.cx);

    toolTip.Update({});
    EXPECT_FALSE(IsWindowVisible(toolTip.GetWindow()));
    EXPECT_FALSE(IsShownAfter(1000));
}

TEST_F(ToolTipWindow, ThatWentByItselfStaysAwayFromItsPlace) {
    toolTip.Update(cell);
    EXPECT_TRUE(IsShownAfter(600));
    EXPECT_FALSE(IsShownAfter(5000));
    // Moving within the same cell isn't enough after the tooltip's time ran out. The tooltip below
    // has the same hotRect but another caption, and that counts as a new one.
    input.cursor.x += 2;
    toolTip.Update(cell);
    EXPECT_FALSE(IsShownAfter(600));
    ToolTip other = cell;  // scrolled to where the cell was
    other.content.caption = L"3 days";
    toolTip.Update(other);
    EXPECT_TRUE(IsShownAfter(600));
}

TEST_F(ToolTipWindow, AppearsUnderTheRealMouse) {
    CWindow_Comment real;
    real.Create(owner.GetWindow());
    // This tooltip isn't told to show over an inactive owner, so the owner is brought to the
    // foreground first. It must still be there afterwards, as a tooltip may not take the
    // activation.
    real.SetDelays({.show = 50, .hide = 5000});
    SetForegroundWindow(owner.GetWindow());
    SetCursorPos(110, 110);
    real.Update(cell);
    DispatchFor(200);
    EXPECT_TRUE(IsWindowVisible(real.GetWindow()));
    EXPECT_EQ(GetForegroundWindow(), owner.GetWindow());
    SetCursorPos(500, 500);
    DispatchFor(100);
    EXPECT_FALSE(IsWindowVisible(real.GetWindow()));
}

TEST_F(ToolTipWindow, OfTheHostOutlastsTheOwnersUpdates) {
    bool isHeld = true;
    // A held tooltip skips the delay and ignores the owner's empty Update. Its callback is asked
    // again as time passes, and the first false takes the tooltip down.
    toolTip.Hold(cell, [&] { return isHeld; });
    EXPECT_TRUE(IsWindowVisible(toolTip.GetWindow())) << "at once";
    toolTip.Update({});
    EXPECT_TRUE(IsShownAfter(600));
    isHeld = false;
    EXPECT_FALSE(IsShownAfter(30));
    input.cursor.x += 1;
    toolTip.Update(cell);
    EXPECT_TRUE(IsShownAfter(600));
}

TEST_F(ToolTipWindow, LetsClicksThrough) {
    toolTip.ShowNow(cell);
    // The point {5, 6} in the tooltip at {150, 150} is {155, 156} on the screen, and so {55, 56}
    // in the owner at {100, 100}.
    SendMessageW(toolTip.GetWindow(), WM_LBUTTONDOWN, MK_LBUTTON, MAKELPARAM(5, 6));
    EXPECT_FALSE(IsWindowVisible(toolTip.GetWindow()));
    // The owner's queue is emptied before the check, so that a press posted to it is counted too.
    MSG message;
    while (PeekMessageW(&message, owner.GetWindow(), 0, 0, PM_REMOVE)) DispatchMessageW(&message);
    EXPECT_EQ(owner.pressedAt.x, 55);
    EXPECT_EQ(owner.pressedAt.y, 56);
}

}  // namespace
