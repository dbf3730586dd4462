// Drags over the rows without a hand: the cursor moves as time goes on.
#include <gtest/gtest.h>

#include "chartpane/chart_notifications.h"
#include "listwindow/list_window.h"
#include "platform/window/fake_input.h"

namespace {

// A hundred rows of 18 pixels, ten of them in view.
struct Drags : testing::Test {
    // The parent has no border and lies at the origin of the screen, as the list does in the
    // parent, so points in the window and cursor positions on the screen are the same numbers.
    HWND parent =
        CreateWindowExW(0, L"STATIC", L"", WS_POPUP | WS_VISIBLE, 0, 0, 300, 300, nullptr, nullptr, nullptr, nullptr);
    IListNotifications nobody;
    IChartNotifications noChart;
    FakeInput input;
    CWindowList list{nobody, noChart, input};
    CWindowListItems& items = list.Model().items;

    Drags() {
        const CRefreshScope refresh(list.RefreshLock(), 1);
        // Without a header, row n begins at y = 18 * n.
        list.Header().settings.isVisible = false;
        items.Selection().SetSingleSel(false);
        list.Model().columns.NewColumn(L"");
        for (int row = 0; row < 100; row++) items.InsertItem(nullptr);
        list.Open(parent, {0, 0, 200, 180});
    }
    ~Drags() override { DestroyWindow(parent); }

    // Moves have to be planned before Press, as the drag runs inside its SendMessage.
    void MoveAt(ULONGLONG after, POINT point) {
        input.script.emplace(input.ticks + after, [this, point] { input.cursor = point; });
    }
    void Press(POINT point, ULONGLONG releaseAfter) {
        input.cursor = point;
        input.buttons = {MouseButton::Primary};
        // Only the state of the button changes here; no WM_LBUTTONUP reaches the window.
        input.script.emplace(input.ticks + releaseAfter, [this] { input.buttons.clear(); });
        SendMessageW(list.GetWindow(), WM_LBUTTONDOWN, 0, MAKELPARAM(point.x, point.y));
    }
    std::string Selected() {
        std::string rows;
        for (int row = 0; row < 100; row++) {
            if (items.Selection().IsSelected(*items.GetItemAt(row))) rows += std::to_string(row) + " ";
        }
        return rows;
    }
};

TEST_F(Drags, SelectTheRowsThatTheyPass) {
    MoveAt(20, {60, 100});
    MoveAt(40, {60, 65});
    Press({50, 45}, 60);
    // The drag goes from row 2 to row 5 and back to row 3, so rows 4 and 5 lose their selection
    // again.
    EXPECT_EQ(Selected(), "2 3 ");
    input.keys = {VK_CONTROL};
    MoveAt(20, {60, 80});
    SendMessageW(list.GetWindow(), WM_LBUTTONUP, 0, 0);
    input.cursor = {50, 60};
    input.buttons = {MouseButton::Primary};
    input.script.emplace(input.ticks + 40, [this] { input.buttons.clear(); });
    SendMessageW(list.GetWindow(), WM_LBUTTONDOWN, MK_CONTROL, MAKELPARAM(50, 60));
    // The drag from row 3 to row 4 turns both around: 3 was selected and no longer is, 4 now is.
    EXPECT_EQ(Selected(), "2 4 ") << "with Ctrl they turn around what was";
}

TEST_F(Drags, ScrollFasterAndFasterWhileTheMouseIsBelowTheList) {
    MoveAt(10, {50, 200});
    Press({50, 170}, 700);
    EXPECT_EQ(list.GetTopItem(), items.GetItemAt(2)) << "one row at once, the next after half a second";
    MoveAt(10, {50, 200});
    Press({50, 170}, 1200);
    // Starting from row 2, this drag gains six rows in 1200 ms, where 700 ms gave two.
    EXPECT_EQ(list.GetTopItem(), items.GetItemAt(8));
}

TEST_F(Drags, MakeRowsHigherUntilTheyAreCancelled) {
    list.Change(Refresh::Layout).itemsAllowSizing = ovResizeAllItems;
    MoveAt(10, {50, 28});
    // Row 0 ends at 18, where the press takes hold of its edge; ten pixels down make it 28.
    Press({50, 18}, 30);
    EXPECT_EQ(items.GetItemAt(0)->height, 28);
    EXPECT_EQ(items.GetItemAt(99)->height, 28);
    EXPECT_EQ(list.Look().settings.defaultItemHeight, 28);

    MoveAt(10, {50, 60});
    // Escape is posted, so it waits in the queue until the drag takes it, after the move to 60 and
    // before the release.
    input.script.emplace(input.ticks + 20, [this] { PostMessageW(list.GetWindow(), WM_KEYDOWN, VK_ESCAPE, 0); });
    Press({50, 28}, 60);
    EXPECT_EQ(items.GetItemAt(0)->height, 28);
}

}  // namespace
