/*
 * Runs whole mouse gestures in a chart pane on scripted input and checks where bars, notes, links
 * and the splitter end up. Drag queues the steps in FakeInput by tick and then presses the button;
 * the gesture runs to its end within that press, so a test reads the results right after it. What
 * must happen midway, such as Escape or a look at the picture, goes into the script as a function.
 * The tests at the end check the arithmetic of grips and limits on plain values, without a window.
 */
#include <gtest/gtest.h>

#include <set>

#include "bars/chart_model.h"
#include "bars/notes/note.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_notifications.h"
#include "chartpane/chart_settings.h"
#include "chartpane/gestures/bar_grip.h"
#include "chartpane/gestures/pull_bars.h"
#include "chartpane/notes/shown_notes.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "model/list_model.h"
#include "platform/dpi.h"
#include "platform/drawing/gdi.h"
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
            const CRefreshScope refresh(list.RefreshLock(), Refresh::Layout);
            list.Model().columns.NewColumn(L"");
            CWindowListItem& item = *list.Model().items.InsertItem(nullptr);
            // The end is exclusive: from First + 2 to First + 5 are three days, so 60 pixels.
            bar = view.ChartModel().bars.BarsOf(item).AddBar(CVariant(L"a"), CVariant(L"Task"),
                                                             CVariant::Date(First + 2), CVariant::Date(First + 5), {});
            chart.settings.width = 400;
            chart.time.scale.settings.unitWidth = 20;
        }
        list.Open(parent, {0, 0, 600, 300});
        chart.time.SetFirstVisibleDate(First);
    }
    ~ChartDrag() override { DestroyWindow(parent); }

    // The bar reaches from 2 * 20 = 40 to 5 * 20 = 100, so the outer points lie 2 pixels inside
    // its ends.
    static constexpr int Start = 42, Middle = 70, End = 98;

    // The bar, by so many days; then the button goes up, or `last` happens.
    void Pull(int days, const std::function<void()>& last, int grip = Middle) {
        Drag({grip, 9}, {grip + days * 20, 9}, last);
    }

    // Counted from where the rows begin.
    void Drag(POINT from, POINT to, const std::function<void()>& last) {
        // Shifts both points in place to the pane's coordinates; the press takes them so, while
        // the cursor needs them on the screen.
        for (POINT* point : {&from, &to}) {
            point->x += chart.Areas().body.left;
            point->y += chart.Areas().body.top;
        }
        const auto at = [&](POINT point) {
            ClientToScreen(chart.GetWindow(), &point);
            return point;
        };
        input.buttons = {MouseButton::Primary};
        input.cursor = at(from);
        // Due 40 ticks before last, so the gesture can follow the cursor before it is cancelled or
        // released.
        input.script.emplace(input.ticks + 20, [=, this] { input.cursor = at(to); });
        input.script.emplace(input.ticks + 60, last);
        chart.Mouse()->AimAt({.point = from})->OnPress({.point = from});
    }
    const std::function<void()> release = [this] { input.buttons.clear(); };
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

    // A second pull shows that the cancelled one left nothing behind that blocks the next.
    Pull(3, release);
    EXPECT_EQ(bar->GetDates().start, First + 5);
}

TEST_F(ChartDrag, AQuickPullPastTheOtherEndLeavesTheShortestBar) {
    // The end would land on day 1, before the start on day 2, and stops one day after the start.
    Pull(-4, release, End);
    EXPECT_EQ(bar->GetDates(), (BarDates{First + 2, First + 3}));
    bar->SetProperty(ovBarEnd, CVariant::Date(First + 5));
    chart.Prepare();
    Pull(9, release, Start);
    EXPECT_EQ(bar->GetDates(), (BarDates{First + 4, First + 5}));
}

TEST_F(ChartDrag, ScrollsAMonthInThreeSecondsWhereTheScreenEndsWithTheChart) {
    const int screen = GetSystemMetrics(SM_CXSCREEN);
    // Brings the right edges of window and screen together, so the cursor has no room beyond the
    // chart and must cause scrolling from the last pixel.
    SetWindowPos(parent, nullptr, screen - 600, 0, 0, 0, SWP_NOSIZE | SWP_NOZORDER);
    Pull(3, [&] {
        input.cursor.x = screen - 1;
        input.script.emplace(input.ticks + 3000, release);
    });
    EXPECT_NEAR(chart.time.scale.GetFirstVisibleDate(), First + 31, 3);
}

TEST_F(ChartDrag, TheSplitterGoesWhereTheButtonWentUpEvenBeforeItWasAsked) {
    const POINT press = {chart.Areas().splitter.left + 3, 40};
    input.buttons.clear();
    // The button is up before the press is handled, and its message waits with a point 50 pixels
    // further right. The chart lies right of the splitter and loses them: 400 - 50 = 350.
    PostMessageW(chart.GetWindow(), WM_LBUTTONUP, 0, MAKELPARAM(press.x + 50, press.y));
    chart.Mouse()->AimAt({.point = press})->OnPress({.point = press});
    EXPECT_EQ(chart.settings.width, 350);
}

TEST_F(ChartDrag, FreeRowsAreAsHighAsThoseOfTheListOnEveryScreen) {
    ProcessDPI().SetDPI(144, 144);
    chart.settings.allowCreateBar = ovCreateBarAuto;
    // 27 is a row of 18 pixels at one and a half times the size. Row 0 is the item, so 81 + 13 =
    // 94 lies in the third free row, and filling up to there makes four rows.
    constexpr int Row = 27, ThirdFree = 3 * Row + Row / 2;
    Drag({100, ThirdFree}, {200, ThirdFree}, release);
    // The scale would otherwise stay in force for the tests that follow.
    ProcessDPI().SetDPI(CDPI::Base, CDPI::Base);
    EXPECT_EQ(list.Model().items.Rows().Count(), 4);
}

// The line comes from above, then.
TEST_F(ChartDrag, ALinkKeepsItsStartWhileThatIsScrolledOutOfView) {
    {
        const CRefreshScope refresh(list.RefreshLock(), Refresh::Layout);
        for (int i = 0; i < 40; i++) list.Model().items.InsertItem(nullptr);
    }
    MSG message;
    while (PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE)) DispatchMessageW(&message);  // the scroll bar appears
    std::set<int> marked;                                                                 // along the top of the rows
    // 400 lies below the window, which is 300 high, so the list scrolls during the 2000 ticks
    // before the picture is taken.
    Drag({Middle, 9}, {Middle + 10, 400}, [&] {
        input.script.emplace(input.ticks + 2000, [&] {
            const RECT body = chart.Areas().body;
            const CMemoryContext picture(body.right, body.bottom);
            chart.Drags().Running()->Paint(picture, body);
            // Looks for the highlight colour along the top edge. The link runs from x 70 to 80, so
            // where it crosses the edge must lie between them.
            for (int x = 0; x < 200; x++) {
                if (GetPixel(picture, body.left + x, body.top) == GetSysColor(COLOR_HIGHLIGHT)) marked.insert(x);
            }
            input.buttons.clear();
        });
    });
    EXPECT_GT(list.Layout().Position().Here().row, 2);
    ASSERT_FALSE(marked.empty());
    EXPECT_GE(*marked.begin(), Middle);
    EXPECT_LE(*marked.rbegin(), Middle + 10);
}

TEST_F(ChartDrag, EscapePutsANoteBackToo) {
    CNote& note = view.ChartModel().notes.TieToBar(CVariant(1), *bar, CVariant(L"a"));
    NotePart& box = note.settings.End();
    // The box covers the point that Pull presses, so the note moves instead of the bar, by 3 * 20
    // = 60 pixels.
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
        // The note goes while it is being dragged and the button stays down, so the drag has to
        // end by itself; box must not be used after this.
        view.ChartModel().notes.Clear();
        input.cursor.x++;
    });
}

}  // namespace

TEST(BarGrip, EndsAreTakenBesideAMiddleThatIsAlwaysLeft) {
    // An end takes 6 pixels, 100 to 105 and 154 to 159. The narrow bar has 9, of which the ends
    // leave the middle its share: 104 still moves it.
    const BarHandles all = {{100, 10, 160, 20}, {100, 5, 130, 25}, true, true, true, true};
    BarHandles narrow = all, fixed = all;
    narrow.bar = {100, 10, 109, 20};
    narrow.canPullPercent = false;
    fixed.canMove = fixed.canPullStart = false;
    const struct {
        const BarHandles& handles;
        LONG x;
        BarGrip grip;
    } cases[] = {{all, 100, BarGrip::Start},    {all, 105, BarGrip::Start},     {all, 106, BarGrip::Middle},
                 {all, 130, BarGrip::Percent},  {all, 153, BarGrip::Middle},    {all, 154, BarGrip::End},
                 {narrow, 102, BarGrip::Start}, {narrow, 104, BarGrip::Middle}, {narrow, 106, BarGrip::End},
                 {fixed, 101, BarGrip::None},   {fixed, 159, BarGrip::End}};
    for (const auto& [handles, x, grip] : cases) EXPECT_EQ(GripAt(handles, {x, 15}), grip) << x;
}

TEST(ClampMove, ABarStopsAtItsLimitsAndKeepsItsLength) {
    const BarDates bar = {10, 14};
    // A move by -5 would start the bar on 5; the limit of 8 leaves -2.
    EXPECT_EQ(ClampMove({.minStart = 8}, bar, -5), -2);
    EXPECT_EQ(ClampMove({.maxEnd = 15}, bar, 5), 1);
    EXPECT_EQ(ClampMove({}, bar, 5), 5);
}

TEST(BarLimits, StopTheEndThatAHandHoldsAndLeaveTheOtherOne) {
    const BarLimits limits = {.minStart = 7, .maxEnd = 15, .minDuration = 4, .maxDuration = 6};
    // With the end on 14, durations of 4 to 6 allow starts from 8 to 10, so 5 becomes 8 and 13
    // becomes 10.
    for (const auto& [pulled, start] : {std::pair(5, 8), {9, 9}, {13, 10}}) {
        EXPECT_EQ(limits.ClampStart({pulled * 1.0, 14}), (BarDates{start * 1.0, 14})) << pulled;
    }
    // The longest duration would allow 6, but minStart is stricter.
    EXPECT_EQ(limits.ClampStart({5, 12}), (BarDates{7, 12}));
    for (const auto& [pulled, end] : {std::pair(11, 12), {13, 13}, {20, 14}}) {
        EXPECT_EQ(limits.ClampEnd({8, pulled * 1.0}), (BarDates{8, end * 1.0})) << pulled;
    }
    // 10 + 6 would be 16, which maxEnd cuts to 15.
    EXPECT_EQ(limits.ClampEnd({10, 20}), (BarDates{10, 15}));
}
