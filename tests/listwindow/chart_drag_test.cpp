#include <gtest/gtest.h>

#include "chartpane/chart_areas.h"
#include "chartpane/chart_notifications.h"
#include "chartpane/gestures/bar_grip.h"
#include "chartpane/gestures/pull_bars.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_with_chart.h"
#include "model/list_model.h"
#include "platform/refresh.h"
#include "platform/window/fake_input.h"

namespace {

// A bar from the third to the fifth day that the chart shows; each has 20 pixels.
struct ChartDrag : testing::Test {
    HWND parent =
        CreateWindowExW(0, L"STATIC", L"", WS_POPUP | WS_VISIBLE, 0, 0, 600, 300, nullptr, nullptr, nullptr, nullptr);
    IListNotifications host;
    IChartNotifications ofChart;
    FakeInput input;
    CListWithChart view{host, ofChart, input};
    CWindowList& list = view.List();
    CWindowPane& chart = view.Chart();
    CItemBar* bar = nullptr;
    static constexpr DATE First = 46000;

    ChartDrag() {
        {
            const CRefreshScope refresh(list.RefreshLock(), 1);
            list.Model().columns.NewColumn(L"");
            CWindowListItem& item = *list.Model().items.InsertItem(nullptr);
            bar = view.ChartModel().bars.BarsOf(item).AddBar(CVariant(L"a"), CVariant(L"Task"),
                                                             CVariant::Date(First + 2), CVariant::Date(First + 5), {});
            chart.settings.width = 400;
            chart.time.scale.settings.unitWidth = 20;
        }
        list.Open(parent, {0, 0, 600, 300});
        chart.time.SetFirstVisibleDate(First);
    }
    ~ChartDrag() override { DestroyWindow(parent); }

    static constexpr int Start = 42, Middle = 70, End = 98;

    // The bar, by so many days; then the button goes up, or `last` happens.
    void Pull(int days, const std::function<void()>& last, int grip = Middle) {
        const RECT body = chart.Areas().body;
        const POINT from = {body.left + grip, body.top + 9};
        const auto at = [&](POINT point) {
            ClientToScreen(chart.GetWindow(), &point);
            return point;
        };
        input.cursor = at(from);
        input.script.emplace(input.ticks + 20, [=, this] { input.cursor = at({from.x + days * 20, from.y}); });
        input.script.emplace(input.ticks + 60, last);
        chart.Mouse()->OnPress({.point = from});
    }
};

TEST_F(ChartDrag, EscapePutsTheBarBackAndLeavesTheMouse) {
    DATE underway = 0;
    Pull(3, [&] {
        underway = bar->GetDates().start;
        PostMessageW(chart.GetWindow(), WM_KEYDOWN, VK_ESCAPE, 0);
    });
    EXPECT_EQ(underway, First + 5);
    EXPECT_EQ(bar->GetDates().start, First + 2);
    EXPECT_FALSE(GetCapture());
    EXPECT_FALSE(chart.pulled);

    Pull(3, [&] { input.buttons.clear(); });
    EXPECT_EQ(bar->GetDates().start, First + 5);
}

TEST_F(ChartDrag, AQuickPullPastTheOtherEndLeavesTheShortestBar) {
    const auto release = [&] { input.buttons.clear(); };
    Pull(-4, release, End);
    EXPECT_EQ(bar->GetDates(), (BarDates{First + 2, First + 3}));
    bar->SetProperty(ovBarEnd, CVariant::Date(First + 5));
    chart.Prepare();
    input.buttons = {MouseButton::Primary};
    Pull(9, release, Start);
    EXPECT_EQ(bar->GetDates(), (BarDates{First + 4, First + 5}));
}

TEST_F(ChartDrag, ScrollsAMonthInThreeSecondsWhereTheScreenEndsWithTheChart) {
    const int screen = GetSystemMetrics(SM_CXSCREEN);
    SetWindowPos(parent, nullptr, screen - 600, 0, 0, 0, SWP_NOSIZE | SWP_NOZORDER);
    Pull(3, [&] {
        input.cursor.x = screen - 1;
        input.script.emplace(input.ticks + 3000, [&] { input.buttons.clear(); });
    });
    EXPECT_NEAR(chart.time.scale.GetFirstVisibleDate(), First + 31, 3);
}

TEST_F(ChartDrag, EscapePutsANoteBackToo) {
    CNote& note = view.ChartModel().notes.TieToBar(CVariant(1), *bar, CVariant(L"a"));
    NotePart& box = note.settings.End();
    box = {.canMove = true, .width = 60, .height = 60, .offset = {0, -30}};
    chart.Prepare();
    POINT underway = {};
    Pull(3, [&] {
        underway = box.offset;
        PostMessageW(chart.GetWindow(), WM_KEYDOWN, VK_ESCAPE, 0);
    });
    EXPECT_EQ(underway.x, 60);
    EXPECT_EQ(box.offset.x, 0);
    EXPECT_EQ(bar->GetDates().start, First + 2);

    chart.Prepare();
    Pull(3, [&] {  // the drag ends with its note
        view.ChartModel().notes.Clear();
        input.cursor.x++;
    });
}

}  // namespace

TEST(BarGrip, EndsAreTakenBesideAMiddleThatIsAlwaysLeft) {
    const BarHandles all = {{100, 10, 160, 20}, {100, 5, 130, 25}, true, true, true, true};
    BarHandles narrow = all, fixed = all;
    narrow.bar = {100, 10, 109, 20};
    narrow.canPullPercent = false;
    fixed.canMove = fixed.canPullStart = false;
    const struct {
        const BarHandles& handles;
        LONG x;
        BarGrip grip;
    } cases[] = {{all, 100, BarGrip::Start},    {all, 105, BarGrip::Start},   {all, 106, BarGrip::Middle},
                 {all, 130, BarGrip::Percent},  {all, 153, BarGrip::Middle},  {all, 154, BarGrip::End},
                 {narrow, 102, BarGrip::Start}, {narrow, 104, BarGrip::Middle}, {narrow, 106, BarGrip::End},
                 {fixed, 101, BarGrip::None},   {fixed, 159, BarGrip::End}};
    for (const auto& [handles, x, grip] : cases) EXPECT_EQ(GripAt(handles, {x, 15}), grip) << x;
}

TEST(ClampMove, ABarStopsAtItsLimitsAndKeepsItsLength) {
    const BarDates bar = {10, 14};
    EXPECT_EQ(ClampMove({.minStart = 8}, bar, -5), -2);
    EXPECT_EQ(ClampMove({.maxEnd = 15}, bar, 5), 1);
    EXPECT_EQ(ClampMove({}, bar, 5), 5);
}
