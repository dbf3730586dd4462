/*
 * Tests what happens between pressing a mouse button and letting it go: tracking a drag, scrolling
 * at the edges, push buttons, telling drags from clicks, and the image and targets of a drag. Most
 * tests first write a script of moves, releases and keys into the fake input, then make one
 * blocking call that plays it while it waits. The call returns when the script brings it to an
 * end, so each script needs an event that does so. Keys go through the panel's real message queue,
 * and the panel writes down the scroll messages it receives.
 */
#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "platform/track/drag_detection.h"
#include "platform/track/drag_image.h"
#include "platform/track/mouse_track.h"
#include "platform/track/push_button.h"
#include "platform/track/targets.h"
#include "platform/window/fake_input.h"
#include "platform/window/real_input.h"
#include "platform/window/window.h"

namespace track {
namespace {

// The panel covers 200 to 400 by 200 to 300 on the screen, so the fixture's cursor at {250, 250}
// is {50, 50} in its client area.
struct Panel : CUnkWindowImpl {
    Panel() {
        static const CWindowClass kind({.name = L"Kimbaret.Trovel.TestTrack"});
        Create(kind, nullptr, {200, 200, 400, 300}, WS_POPUP | WS_VISIBLE);
    }
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM) override {
        if (message != WM_HSCROLL && message != WM_VSCROLL) return std::nullopt;
        // The letter is the direction and the number the scroll code, so "v3 " is SB_PAGEDOWN and
        // "h0 " is SB_LINELEFT.
        heard += (message == WM_HSCROLL ? "h" : "v") + std::to_string(LOWORD(wParam)) + " ";
        if (goesWhenScrolled) DestroyWindow();
        return 0;
    }
    std::string heard;
    // Destroys the window inside its own scroll message, while the tracking that sent it is still
    // running.
    bool goesWhenScrolled = false;
};

struct TrackTest : testing::Test {
    TrackTest() { input.cursor = {250, 250}; }

    // Times count from the moment of this call, not from the start of the test, so a script can be
    // written again after the clock has moved on. Events for the same time are all kept, in the
    // order they were added.
    void At(ULONGLONG milliseconds, std::function<void()> happens) {
        input.script.emplace(input.ticks + milliseconds, std::move(happens));
    }
    void MoveAt(ULONGLONG milliseconds, POINT cursor) {
        At(milliseconds, [=, this] { input.cursor = cursor; });
    }
    void ReleaseAt(ULONGLONG milliseconds) {
        At(milliseconds, [this] { input.buttons.clear(); });
    }
    void PressKeyAt(ULONGLONG milliseconds, WPARAM key) {
        // Posted rather than sent, since tracking has to find the key in the queue.
        At(milliseconds, [=, this] { PostMessageW(panel.GetWindow(), WM_KEYDOWN, key, 0); });
    }

    Panel panel;
    FakeInput input;
};

using MouseTrackTest = TrackTest;

TEST_F(MouseTrackTest, DropsAtTheLastPlaceThatWasNotRefused) {
    MoveAt(50, {270, 260});
    MoveAt(100, {300, 260});
    ReleaseAt(150);
    const TrackResult result = TrackMouse({.window = panel.GetWindow(),
                                           .move =
                                               [](POINT& point, ULONGLONG) {
                                                   // The callback may alter the point, and the altered
                                                   // point is what the result holds: y is 5 although
                                                   // the mouse was at 260. The refused place at 300
                                                   // doesn't stop the drop, it only leaves the result
                                                   // at 270.
                                                   point.y = 5;
                                                   return Place{.isRefused = point.x == 300};
                                               }},
                                          input);
    EXPECT_TRUE(result.isDropped);
    EXPECT_EQ(result.point.x, 270);
    EXPECT_EQ(result.point.y, 5);
}

// A rest lasts until the last look before the move. The mouse is seen at 250 from 0 to 290, and at
// 270 from 300 to 340, which gives 290 and 40. The 400 ms in which nobody looked belong to no
// rest: the last one runs from 750 to 990, which is 240.
TEST_F(MouseTrackTest, TellsHowLongTheMouseWasSeenAtRest) {
    MoveAt(300, {270, 250});
    At(350, [&] { input.cursor = {280, 250}, input.ticks += 400; });  // the program is held up
    ReleaseAt(1000);
    std::vector<ULONGLONG> rests;
    const auto move = [&](POINT&, ULONGLONG rested) {
        rests.push_back(rested);
        return Place{};
    };
    EXPECT_EQ(TrackMouse({.window = panel.GetWindow(), .move = move}, input).rested, 240);
    EXPECT_EQ(rests, (std::vector<ULONGLONG>{0, 290, 40}));
}

TEST_F(MouseTrackTest, EndsWithoutADrop) {
    const struct {
        const char* name;
        std::function<void()> happens;
        DWORD delay;
    } cases[] = {
        {"Escape", [&] { PressKeyAt(50, VK_ESCAPE); }, 0},
        {"a release where nothing can be dropped",
         [&] {
             MoveAt(50, {999, 250}), ReleaseAt(80);
         },
         0},
        {"moved before the delay",
         [&] {
             MoveAt(50, {270, 250});
         },
         100},
        {"released before the delay", [&] { ReleaseAt(50); }, 100},
    };
    for (const auto& now : cases) {
        SCOPED_TRACE(now.name);
        input.cursor = {250, 250};
        // The release in an earlier case empties the buttons, so each case has to press again.
        input.buttons = {MouseButton::Primary};
        now.happens();
        const HCURSOR no = LoadCursorW(nullptr, IDC_NO);
        const TrackResult result = TrackMouse({.window = panel.GetWindow(),
                                               .move = [](POINT& point, ULONGLONG) { return Place{.cancels = point.x == 999}; },
                                               .pointers = {{Operation::Cancel, no}},
                                               .delay = now.delay},
                                              input);
        EXPECT_FALSE(result.isDropped);
        EXPECT_EQ(result.operation, Operation::Cancel);
    }
}

TEST_F(MouseTrackTest, ScrollsWithKeysAndBeyondTheEdges) {
    PressKeyAt(20, VK_NEXT);
    PressKeyAt(20, VK_LEFT);
    // A key that doesn't scroll is passed over and doesn't end the tracking.
    PressKeyAt(20, 'A');
    MoveAt(50, {450, 250});
    // The scrolling at 50 and at 370 is heard; the next would be due at 690, and the mouse is back
    // inside by then.
    MoveAt(500, {250, 250});
    ReleaseAt(600);
    const MouseTrack scrolling = {.window = panel.GetWindow(), .scroll = {.vertical = true}};
    EXPECT_TRUE(TrackMouse(scrolling, input).isDropped);
    EXPECT_EQ(panel.heard, "v3 h0 h1 h1 ");  // 50 pixels away: at once, and again after 320 ms

    // There is no release in this script, so tracking ends only by noticing that the window is
    // gone.
    panel.goesWhenScrolled = true;
    input.buttons = {MouseButton::Primary};
    MoveAt(50, {450, 250});
    EXPECT_TRUE(TrackMouse(scrolling, input).windowGone);
}

TEST_F(MouseTrackTest, FollowsTheRealMouse) {
    SetCursorPos(250, 250);
    SendMouse(MOUSEEVENTF_LEFTDOWN);
    // The callback works the mouse itself: the first call, at the start, moves it, and the call
    // for the new place lets the button go. Without that second call the button would stay down.
    const auto move = [&](POINT& point, ULONGLONG) {
        if (point.x == 250) {
            SetCursorPos(280, 260);
        } else {
            SendMouse(MOUSEEVENTF_LEFTUP);
        }
        return Place{};
    };
    const TrackResult result = TrackMouse(
        {.window = panel.GetWindow(), .move = move, .imageSize = {20, 10}, .drawImage = SolidColour(RGB(0, 0, 255))});
    EXPECT_TRUE(result.isDropped);
    EXPECT_EQ(result.point.x, 280);
    EXPECT_EQ(result.point.y, 260);
}

TEST(AutoScroll, GetsFasterWithTheDistance) {
    constexpr RECT Zone = {100, 100, 200, 200};
    // Ten pixels outside the zone the pause is 320, twenty pixels 256 and forty 192. At a hundred
    // no pause is left, and at 700 it is still 0 instead of wrapping round below zero.
    const struct {
        POINT point;
        DWORD delay;
    } cases[] = {{{90, 150}, 320}, {{60, 150}, 192}, {{150, 220}, 256}, {{0, 150}, 0}, {{150, 900}, 0}};
    for (const auto& now : cases) EXPECT_EQ(GetScrollDelay(now.point, Zone, {}), now.delay) << now.point.x;

    // The window touches the monitor's left edge, where the mouse can't get beyond it, so the zone
    // begins 96 pixels further in. Above the window there is room, and the top stays at 300.
    const RECT zone = GetScrollZone({0, 300, 500, 900}, {0, 0, 1600, 1200}, {});
    EXPECT_EQ(zone.left, 96);
    EXPECT_EQ(zone.top, 300);
}

// A mouse that rests where nothing scrolls any more rests: dragged rows take another level by that.
TEST(AutoScroll, TellsOnlyOfScrollingThatThereWas) {
    Panel panel;
    bool isMore = true;
    CAutoScroll scroll(panel.GetWindow(),
                       {.horizontal = false, .vertical = true, .mayScroll = [&](bool) { return isMore; }});
    constexpr POINT Below = {300, 700};
    EXPECT_TRUE(scroll.Step(Below, 1000));
    // A whole second lies between the two steps, so the second one is refused because nothing is
    // left to scroll and not because it comes too early.
    isMore = false;
    EXPECT_FALSE(scroll.Step(Below, 2000));
    EXPECT_EQ(panel.heard, "v1 ");
}

TEST(DragOperation, FollowsKeysScrollingAndThePointersThereAre) {
    const MousePointers all = {{Operation::Cancel, {}},
                               {Operation::WithCtrl, {}},
                               {Operation::WithShift, {}},
                               {Operation::ScrollSideways, {}},
                               {Operation::ScrollUpDown, {}}};
    // Lacks pointers for Cancel and Shift, to show what is chosen in their place.
    const MousePointers some = {{Operation::WithCtrl, {}}, {Operation::Scroll, {}}};
    // Cancel goes before the keys, Shift before Ctrl, and the keys before scrolling. An operation
    // without a pointer is passed over: Shift falls back to WithCtrl in "some", and scrolling to
    // two sides at once gives Default in "all", which has no pointer for Scroll.
    const struct {
        const MousePointers& pointers;
        OperationChoice choice;
        Operation expected;
    } cases[] = {
        {all, {}, Operation::Default},
        {all, {.isCancelled = true, .isCtrlDown = true}, Operation::Cancel},
        {all, {.isShiftDown = true, .isCtrlDown = true}, Operation::WithShift},
        {all, {.isCtrlDown = true, .scrollSides = OutLeft}, Operation::WithCtrl},
        {all, {.scrollSides = OutRight}, Operation::ScrollSideways},
        {all, {.scrollSides = OutBelow}, Operation::ScrollUpDown},
        {all, {.scrollSides = OutBelow | OutRight}, Operation::Default},
        {some, {.isShiftDown = true}, Operation::WithCtrl},
        {some, {.isCancelled = true, .scrollSides = OutAbove}, Operation::Scroll},
        {{}, {.isShiftDown = true, .scrollSides = OutAbove}, Operation::Default},
    };
    for (const auto& now : cases) {
        // The difference of the pointers is the index of the case, which has no name to print.
        EXPECT_EQ(ChooseOperation(now.pointers, now.choice), now.expected) << &now - cases;
    }
}

using PushButtonTest = TrackTest;

TEST_F(PushButtonTest, IsClickedDraggedOrCancelled) {
    // The button covers 220 to 300 by 220 to 280 on the screen, so 390 is beside it, though still
    // in the panel. The expected "shown" has a 0 after each 1: however the press ends, the button
    // isn't left looking pressed. The detour gives "1010", since the button comes up while the
    // mouse is away.
    const struct {
        const char* name;
        std::function<void()> happens;
        PushResult result;
        const char* shown;
        bool canBeDragged = false;
    } cases[] = {
        {"pressed and released", [&] { ReleaseAt(50); }, PushResult::Clicked, "10"},
        {"a trembling hand",
         [&] {
             MoveAt(30, {251, 250}), ReleaseAt(50);
         },
         PushResult::Clicked, "10"},
        {"held, then moved",
         [&] {
             MoveAt(600, {251, 250});
         },
         PushResult::Dragged, "10", true},
        {"moved on",
         [&] {
             MoveAt(30, {251, 250}), MoveAt(60, {252, 250});
         },
         PushResult::Dragged, "10", true},
        {"moved on a button that stays",
         [&] {
             MoveAt(30, {251, 250}), MoveAt(600, {252, 250}), ReleaseAt(650);
         },
         PushResult::Clicked, "10"},
        {"released outside",
         [&] {
             MoveAt(30, {390, 250}), ReleaseAt(50);
         },
         PushResult::Cancelled, "10"},
        {"released after a detour",
         [&] {
             MoveAt(30, {390, 250}), MoveAt(60, {250, 250}), ReleaseAt(90);
         },
         PushResult::Clicked, "1010"},
        {"a quick click, heard when the mouse has gone on",
         [&] {
             // The messages tell of a release at {51, 50}, which is on the button, while the
             // cursor is already at 390. The place in the message decides; going by the cursor
             // would turn a quick click into a cancelled one or a drag.
             PostMessageW(panel.GetWindow(), WM_MOUSEMOVE, MK_LBUTTON, MAKELPARAM(51, 50));
             PostMessageW(panel.GetWindow(), WM_LBUTTONUP, 0, MAKELPARAM(51, 50));
             input.cursor.x = 390;
         },
         PushResult::Clicked, "10", true},
        {"Escape", [&] { PressKeyAt(30, VK_ESCAPE); }, PushResult::Cancelled, "10"},
        {"not on the button", [&] { input.cursor.x = 390; }, PushResult::Cancelled, ""},
    };
    for (const auto& now : cases) {
        SCOPED_TRACE(now.name);
        input.cursor = {250, 250};
        input.buttons = {MouseButton::Primary};
        now.happens();
        std::string shown;
        const PushButton button = {.window = panel.GetWindow(),
                                   .rect = {20, 20, 100, 80},
                                   .show = [&](bool isPressed) { shown += isPressed ? "1" : "0"; },
                                   .canBeDragged = now.canBeDragged};
        EXPECT_EQ(TrackPushButton(button, input), now.result);
        EXPECT_EQ(shown, now.shown);
    }
}

TEST_F(PushButtonTest, CanBeDraggedOut) {
    // The same move cancels a button that can't be dragged once the mouse is released there.
    MoveAt(30, {390, 250});
    const PushButton button = {
        .window = panel.GetWindow(), .rect = {20, 20, 100, 80}, .show = [](bool) {}, .canBeDragged = true};
    EXPECT_EQ(TrackPushButton(button, input), PushResult::Dragged);
}

using DragDetectionTest = TrackTest;

TEST_F(DragDetectionTest, TellsDragsFromClicks) {
    constexpr DWORD Rest = 256;
    // Four pixels in one direction make a drag, three in both don't. Another button or a key ends
    // the waiting without one.
    const struct {
        const char* name;
        std::function<void()> happens;
        bool isDrag;
        bool isDragAfterRest;
    } cases[] = {
        {"moved soon", [&] { MoveAt(50, {254, 250}); }, true, false},
        {"moved after a rest", [&] { MoveAt(400, {250, 254}); }, true, true},
        {"moved soon, seen late",
         [&] {
             At(50, [&] { input.cursor = {254, 250}, input.ticks += 400; });
         },
         true, false},
        {"a trembling hand",
         [&] {
             MoveAt(50, {253, 247}), ReleaseAt(400);
         },
         false, false},
        {"another button", [&] { At(50, [&] { input.buttons.insert(MouseButton::Secondary); }); }, false, false},
        {"a key", [&] { PressKeyAt(50, VK_ESCAPE); }, false, false},
    };
    for (const auto& now : cases) {
        SCOPED_TRACE(now.name);
        // Both functions use up the script and the press, so everything is set up again before
        // each of them, and a key left by the run before is taken out of the queue.
        const auto start = [&] {
            MSG key;
            PeekMessageW(&key, nullptr, WM_KEYDOWN, WM_KEYDOWN, PM_REMOVE);  // it stays for whoever handles the press
            input.cursor = {250, 250};
            input.buttons = {MouseButton::Primary};
            input.script.clear();
            now.happens();
        };
        start();
        EXPECT_EQ(DetectDrag(panel.GetWindow(), {250, 250}, input), now.isDrag);
        start();
        const auto rested = AwaitDrag({.window = panel.GetWindow(), .press = {250, 250}}, input);
        EXPECT_EQ(rested.has_value(), now.isDrag);
        // An empty optional is less than any value, so the cases without a drag give false here
        // without a check of their own.
        EXPECT_EQ(rested >= Rest, now.isDragAfterRest);
    }
}

TEST_F(DragDetectionTest, LeavesTheReleaseToTheClick) {
    PostMessageW(panel.GetWindow(), WM_LBUTTONUP, 0, 0);
    input.buttons.clear();
    // The press is at the panel's corner {200, 200} and the cursor at {250, 250}, far enough for a
    // drag. The release that is already waiting decides against it, and it must stay in the queue
    // or the click would be lost.
    POINT press = {};
    ClientToScreen(panel.GetWindow(), &press);
    EXPECT_FALSE(AwaitDrag({.window = panel.GetWindow(), .press = press}, input));
    MSG release;
    EXPECT_TRUE(PeekMessageW(&release, panel.GetWindow(), WM_LBUTTONUP, WM_LBUTTONUP, PM_REMOVE));
}

TEST(DragImage, StandsBesideTheMouse) {
    // The four sides lie four pixels around {95, 103}: Up and Down change only the top to 99 and
    // 107, Left and Right only the left edge to 91 and 99.
    const struct {
        DragImagePlace place;
        POINT corner;
    } cases[] = {
        {DragImagePlace::OnPointer, {95, 113}}, {DragImagePlace::Up, {95, 99}},    {DragImagePlace::Left, {91, 103}},
        {DragImagePlace::Right, {99, 103}},     {DragImagePlace::Down, {95, 107}},
    };
    for (const auto& now : cases) {
        const RECT rect = PlaceDragImage({100, 110}, {20, 20}, {.place = now.place, .offset = {5, 13}});
        EXPECT_EQ(rect.left, now.corner.x) << static_cast<int>(now.place);
        EXPECT_EQ(rect.top, now.corner.y) << static_cast<int>(now.place);
    }
}

TEST(DragWidget, LetsTheMouseThrough) {
    Panel panel;
    CDragWidget widget(panel.GetWindow(), SolidColour(0));
    // The widget covers the point asked for below, yet the panel has to be found there, or a drag
    // image under the mouse would hide the windows it is dragged over.
    widget.ShowAt({210, 210, 290, 290});
    EXPECT_TRUE(widget.IsShown());
    EXPECT_EQ(WindowFromPoint({250, 250}), panel.GetWindow());
    // An empty rectangle hides the widget.
    widget.ShowAt({});
    EXPECT_FALSE(widget.IsShown());
}

// Gives the same marker for every point and records what it is asked to draw and where something
// is dropped.
struct Target : ITrackTarget {
    Target(const RECT& area, std::optional<RECT> marker) : area(area), marker(marker) {}
    RECT Area() const override { return area; }
    std::optional<RECT> MarkerAt(POINT) const override { return marker; }
    void DrawMarker(HDC, const RECT&) override { ++drawn; }
    void Drop(POINT point) override { dropped = point; }

    RECT area;
    std::optional<RECT> marker;
    int drawn = 0;
    POINT dropped = {};
};

TEST(TrackTargets, TakeTheDropUnderTheMouse) {
    Panel panel;
    Target header({200, 200, 400, 220}, RECT{210, 200, 212, 220});
    // Without a marker a target takes no drop, so MoveTo is false over it, just as it is outside
    // all targets.
    Target full({200, 220, 400, 240}, std::nullopt);
    CTrackTargets targets(panel.GetWindow());
    targets.Add(header);
    targets.Add(full);
    EXPECT_TRUE(targets.MoveTo({250, 210}));
    EXPECT_GT(header.drawn, 0);
    EXPECT_FALSE(targets.MoveTo({250, 230}));
    EXPECT_FALSE(targets.MoveTo({10, 10}));
    // The last move was outside all targets; the drop goes by its own point and still finds the
    // header.
    targets.Drop({250, 210});
    EXPECT_EQ(header.dropped.x, 250);
}

}  // namespace
}  // namespace track
