#include "platform/window/popup_window.h"

#include <gtest/gtest.h>

namespace {

struct Owner : IPopupOwner {
    int closed = 0;
    void OnPopupClose() override { closed++; }
};

TEST(PopupWindow, StandsBelowItsPlaceAndStaysOnTheScreen) {
    const long width = GetSystemMetrics(SM_CXSCREEN), height = GetSystemMetrics(SM_CYSCREEN);
    const struct {
        const char* name;
        RECT place;
        AlignmentEnum alignment;
        POINT corner;
    } cases[] = {
        {"left", {200, 100, 400, 120}, LeftAlignment, {200, 120}},
        {"centre", {200, 100, 400, 120}, CenterAlignment, {250, 120}},
        {"right", {200, 100, 400, 120}, RightAlignment, {300, 120}},
        {"at the right edge", {width - 50, 100, width, 120}, LeftAlignment, {width - 100, 120}},
        {"at the bottom", {200, height - 30, 400, height - 10}, LeftAlignment, {200, height - 80}},
        {"no room at all", {200, 20, 400, height - 20}, LeftAlignment, {200, height - 50}},
    };
    for (const auto& each : cases) {
        Owner owner;
        CHostPopupWindow popup(owner);
        ASSERT_TRUE(popup.Open(NoApp));
        const HWND content = CreateWindowExW(0, L"STATIC", L"", WS_CHILD | WS_VISIBLE, 0, 0, 100, 50, popup.GetWindow(),
                                             nullptr, nullptr, nullptr);
        popup.Show(content, each.place, each.alignment);
        RECT rect;
        GetWindowRect(popup.GetWindow(), &rect);
        EXPECT_EQ(rect.left, each.corner.x) << each.name;
        EXPECT_EQ(rect.top, each.corner.y) << each.name;
        EXPECT_EQ(rect.right - rect.left, 100) << each.name;
        EXPECT_EQ(rect.bottom - rect.top, 50) << each.name;
    }
}

// Its shadow neither lies over the cell that is edited nor beyond the screen, where there is nothing to shade.
TEST(PopupWindow, KeepsItsShadowOnTheScreenAndOffItsPlace) {
    const long width = GetSystemMetrics(SM_CXSCREEN), height = GetSystemMetrics(SM_CYSCREEN);
    Owner owner;
    CHostPopupWindow popup(owner);
    ASSERT_TRUE(popup.Open(ShadowApp));
    const HWND content = CreateWindowExW(0, L"STATIC", L"", WS_CHILD | WS_VISIBLE, 0, 0, 100, 50, popup.GetWindow(),
                                         nullptr, nullptr, nullptr);
    popup.Show(content, {width - 50, height - 30, width, height - 10}, LeftAlignment);
    RECT rect;
    GetWindowRect(popup.GetWindow(), &rect);
    EXPECT_EQ(rect.right, width);
    EXPECT_EQ(rect.bottom, height - 30);
}

TEST(PopupWindow, IsOpenAlone) {
    Owner first, second;
    CHostPopupWindow open(first), other(second);
    EXPECT_TRUE(open.Open(ShadowApp));
    EXPECT_FALSE(other.Open(ShadowApp));
    open.Close();
    EXPECT_EQ(first.closed, 1);
    EXPECT_TRUE(other.Open(ShadowApp));
}

}  // namespace
