#include "platform/window/mouse_loop.h"

#include <gtest/gtest.h>

#include <functional>
#include <vector>

#include "platform/window/fake_input.h"
#include "platform/window/window.h"

namespace {

struct MouseLoopTest : testing::Test {
    MouseLoopTest() {
        static const CWindowClass kind({.name = L"Kimbaret.Trovel.TestMouse"});
        window.Create(kind, nullptr, {0, 0, 100, 80}, WS_POPUP | WS_VISIBLE);
    }
    MouseLoopResult Run() {
        return CaptureMouseLoop({.window = window.GetWindow(),
                                 .step =
                                     [&](POINT cursor) {
                                         steps.push_back(cursor.x);
                                         return stopAt == cursor.x;
                                     }},
                                input);
    }
    void Press(WPARAM key) { PostMessageW(window.GetWindow(), WM_KEYDOWN, key, 0); }

    CUnkWindowImpl window;
    FakeInput input;
    std::vector<LONG> steps;
    LONG stopAt = -1;
};

TEST_F(MouseLoopTest, StepsWhileTheButtonIsDownAndEndsWithItsRelease) {
    input.script.emplace(1025, [&] { input.cursor.x = 5; });
    input.script.emplace(1045, [&] { input.buttons.clear(); });
    const MouseLoopResult result = Run();
    EXPECT_TRUE(result.completed);
    EXPECT_EQ(steps, (std::vector<LONG>{0, 0, 0, 5, 5, 5}));
    EXPECT_NE(GetCapture(), window.GetWindow());
}

TEST_F(MouseLoopTest, EndsInManyWays) {
    const struct {
        const char* name;
        std::function<void()> happens;
        bool completed;
        bool windowGone;
    } cases[] = {
        {"Escape", [&] { Press(VK_ESCAPE); }, false, false},
        {"another key", [&] { Press('A'); }, true, false},
        {"the step says so", [&] { input.cursor.x = stopAt = 3; }, true, false},
        {"the mouse goes to another window", [&] { ReleaseCapture(); }, false, false},
        {"the program quits", [&] { PostQuitMessage(9); }, false, false},
        {"the window is destroyed", [&] { window.DestroyWindow(); }, false, true},
    };
    for (const auto& now : cases) {
        SCOPED_TRACE(now.name);
        stopAt = -1;
        input.script.emplace(input.ticks + 50, now.happens);
        const MouseLoopResult result = Run();
        EXPECT_EQ(result.completed, now.completed);
        EXPECT_EQ(result.windowGone, now.windowGone);
        MSG quit;
        if (PeekMessageW(&quit, nullptr, WM_QUIT, WM_QUIT, PM_REMOVE)) {
            EXPECT_EQ(quit.wParam, 9u);
            EXPECT_STREQ(now.name, "the program quits");
        }
    }
}

TEST_F(MouseLoopTest, DoesNothingWhenTheButtonIsUp) {
    input.buttons.clear();
    EXPECT_FALSE(Run().completed);
    EXPECT_TRUE(steps.empty());
}

}  // namespace
