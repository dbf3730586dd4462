/*
 * Checks what happens while something is dragged over a list with a chart, and how far a flick
 * carries on. Most tests share a window with a hundred rows and feed positions and times by hand,
 * either straight to the hover scrolling or through a script of cursor moves that runs while a
 * drag is going on. The tests of drag modes and flicks need no window and go through tables of
 * cases.
 */
#include <gtest/gtest.h>

#include "chartpane/chart_notifications.h"
#include "chartpane/chart_settings.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "listwindow/dragging/auto_drag.h"
#include "listwindow/dragging/hover_scroll.h"
#include "listwindow/dragging/pull_view.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_scroller.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "model/list_model.h"
#include "platform/window/fake_input.h"
#include "platform/window/mouse_target.h"

namespace {

// A hundred rows beside a chart. Data that is dragged over them tells where it is every 50 ms.
struct DragOverList : testing::Test {
    HWND parent =
        CreateWindowExW(0, L"STATIC", L"", WS_POPUP | WS_VISIBLE, 0, 0, 400, 300, nullptr, nullptr, nullptr, nullptr);
    IListNotifications ofList;
    IChartNotifications ofChart;
    FakeInput input;
    CListWithChart view{ofList, ofChart, input};
    CWindowList& list = view.List();
    CWindowListItems& items = list.Model().items;
    CHoverScroll hover;
    // It is 256 ms before a DWORD tick count wraps, so the sixth step of 50 ms passes zero.
    // Waiting times then come out right only as unsigned differences.
    DWORD now = 0xFFFFFF00;  // the clock starts anew meanwhile

    DragOverList() {
        view.Chart().settings.width = 200;
        list.Model().columns.NewColumn(L"Task");
        for (int row = 0; row < 100; row++) items.InsertItem(nullptr);
        // The first row gets a child and stays closed, which gives the test of opening a parent
        // its group.
        items.InsertItem(items.GetFirstItem());
        list.Open(parent, {0, 0, 400, 300});
    }
    ~DragOverList() override { DestroyWindow(parent); }

    void WaitAt(POINT point, int seconds) {
        // Twenty calls make a second. The time is kept between calls, so a second WaitAt at the
        // same point continues the wait that the first one began.
        for (int i = 0; i < 20 * seconds; i++) hover.Follow(view, point, now += 50);
    }
};

}  // namespace

TEST_F(DragOverList, ScrollsFasterTheLongerItWaitsAtTheEdge) {
    const RECT rows = list.Layout().Areas().rows;
    const auto rowsInASecond = [&](long y) {
        const long before = list.Scroller().GetPosition(ovVScroll);
        WaitAt({50, y}, 1);
        return list.Scroller().GetPosition(ovVScroll) - before;
    };
    const long first = rowsInASecond(rows.bottom - 2);
    EXPECT_GT(first, 0);
    // The second wait at the same spot must bring more than twice the rows of the first, which
    // shows that speed grows within one stay.
    EXPECT_GT(rowsInASecond(rows.bottom - 2), 2 * first);
    EXPECT_EQ(rowsInASecond((rows.top + rows.bottom) / 2), 0);
    // The stop in the middle ended the speed gained before, so the way up begins at the pace of
    // the first second down.
    EXPECT_EQ(rowsInASecond(rows.top + 2), -first);
}

TEST_F(DragOverList, ScrollsThroughTimeAtTheEdgesOfTheChart) {
    CTimeAxis& time = view.Chart().time;
    const RECT chart = list.Layout().Areas().chart;
    const DATE first = time.scale.GetFirstVisibleDate();
    WaitAt({chart.right - 2, 150}, 1);
    const DATE later = time.scale.GetFirstVisibleDate();
    EXPECT_GT(later, first);
    WaitAt({(chart.left + chart.right) / 2, 150}, 1);
    EXPECT_EQ(time.scale.GetFirstVisibleDate(), later);
    WaitAt({chart.left + 8, 150}, 1);
    // One second at each edge moves the chart equally far, so the way back ends on exactly the
    // date it started from.
    EXPECT_EQ(time.scale.GetFirstVisibleDate(), first);
}

TEST_F(DragOverList, OpensAClosedParentAfterAWhile) {
    const CWindowListItem& group = *items.GetFirstItem();
    const RECT row = list.GetItemRect(group);
    const POINT point = {50, row.bottom - 2};
    WaitAt(point, 1);
    EXPECT_FALSE(group.IsExpanded());
    // Neither second is enough alone: the row is still closed after one and open after two, so the
    // wait must add up over both calls.
    WaitAt(point, 1);
    EXPECT_TRUE(group.IsExpanded());
}

TEST_F(DragOverList, RowsScrollItNoFurtherThanTheyMayGo) {
    // Row 30 can't be sorted, so row 2 can't be moved past it, and scrolling has to stop about
    // there although seventy rows follow.
    items.Rows().At(30)->sortable = false;
    view.AutoDrag().setting = ovAutoDragPositionAny;
    CWindowListItem& item = *items.Rows().At(2);
    const RECT row = list.GetItemRect(item), rows = list.Layout().Areas().rows;
    // The fake cursor is in screen coordinates, while the rows and the start of the drag are in
    // those of the list's window.
    const auto onScreen = [&](POINT point) {
        ClientToScreen(list.GetWindow(), &point);
        return point;
    };
    input.cursor = onScreen({50, row.top + 5});
    long lastInView = 0;
    input.script.emplace(input.ticks + 50, [&] { input.cursor = onScreen({50, rows.bottom + 200}); });
    // The last row in view is noted before the button is let go, because the list around the gap
    // is of interest only while the drag lasts. The script has to be filled before Drag, which
    // handles it on the way.
    input.script.emplace(input.ticks + 1500, [&] {
        lastInView = items.Rows().RowOf(*list.Layout().AroundGap().rows.back().item);
        input.buttons.clear();
    });
    view.AutoDrag().Drag(item, {.point = {50, row.top + 5}, .button = MouseButton::Primary});
    EXPECT_GE(lastInView, 29);
    EXPECT_LE(lastInView, 31);
}

TEST(AutoDrag, HasAModeForEachKindOfPress) {
    constexpr auto Position = ovAutoDragPosition, Copy = ovAutoDragCopy, Scroll = ovAutoDragScroll;
    // One setting holds four modes, eight bits apart, with that of the primary button lowest. A
    // touch without a mode takes the primary one and a long touch the secondary one: Copy << 16
    // gives Copy for both secondary and long touch.
    constexpr unsigned OnTouch = 8, OnRight = 16, OnLongTouch = 24;
    const struct {
        unsigned setting;
        AutoDragEnum primary, touch, secondary, longTouch;
    } cases[] = {
        {0, ovAutoDragNone, ovAutoDragNone, ovAutoDragNone, ovAutoDragNone},
        {Position, Position, Position, ovAutoDragNone, ovAutoDragNone},
        {Position | Scroll << OnTouch, Position, Scroll, ovAutoDragNone, ovAutoDragNone},
        {Copy << OnRight, ovAutoDragNone, ovAutoDragNone, Copy, Copy},
        {Position | Scroll << OnTouch | Copy << OnRight | Position << OnLongTouch, Position, Scroll, Copy, Position},
    };
    for (const auto& [setting, primary, touch, secondary, longTouch] : cases) {
        const auto mode = [value = static_cast<AutoDragEnum>(setting)](PressKind press) {
            return ModeOf(value, press);
        };
        EXPECT_EQ(mode(PressKind::Primary), primary) << setting;
        EXPECT_EQ(mode(PressKind::Touch), touch) << setting;
        EXPECT_EQ(mode(PressKind::Secondary), secondary) << setting;
        EXPECT_EQ(mode(PressKind::LongTouch), longTouch) << setting;
    }
}

TEST(Flick, GoesAsFarAgainAsTheHandCameLately) {
    struct Move {
        long y;
        ULONGLONG time;
        ULONGLONG rested = 0;  // before
    };
    // The way since the last rest is added once more. In "rested on the way" the hand lay still at
    // 50 and came to 80, so it goes on by 30 to 110. Of the long way only the last 200 pixels
    // count, 700 + 200 = 900. A single move heard after 400 ms still counts in full, as no rest
    // was reported.
    const struct {
        const char* what;
        std::vector<Move> moves;
        ULONGLONG rested;  // before the release
        std::optional<long> target;
    } cases[] = {
        {"a quick pull", {{20, 50}, {50, 100}}, 0, 100},
        {"hardly moved", {{4, 50}}, 0, std::nullopt},
        {"rested before the release", {{50, 100}}, 200, std::nullopt},
        {"rested on the way", {{50, 100}, {60, 300, 190}, {80, 350}}, 0, 110},
        {"a long way counts from its last part",
         {{100, 100}, {200, 200}, {300, 300}, {400, 400}, {500, 500}, {600, 600}, {700, 700}},
         0,
         900},
        {"heard late", {{50, 400}}, 0, 100},
        {"no move", {}, 0, std::nullopt},
    };
    for (const auto& [what, moves, rested, target] : cases) {
        CFlick flick({0, 0}, 0);
        for (const Move& move : moves) flick.Move({0, move.y}, move.time, move.rested);
        const std::optional<POINT> found = flick.Target(rested);
        EXPECT_EQ(found.has_value(), target.has_value()) << what;
        // A missing target is already reported above; reading it here would be undefined.
        if (found && target) {
            EXPECT_EQ(found->y, *target) << what;
        }
    }
}
