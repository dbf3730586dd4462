// A panel magnifies the chart around the mouse while the user holds the keys for it.
#include <gtest/gtest.h>

#include "bars/chart_model.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_notifications.h"
#include "chartpane/chart_settings.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "chartpane/zoomer/window_pane_zoomer.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "model/list_model.h"
#include "platform/window/fake_input.h"

namespace {

// A bar of four weeks, each 18 pixels wide; users move it by days.
struct ZoomOnFly : testing::Test {
    // Both hooks start as empty lambdas, since calling an unset std::function would throw before a
    // test has put in its own.
    struct Host : IListNotifications {
        std::function<void()> onKey = [] {};
        void OnKeyDown(short&) override { onKey(); }
        std::function<void()> onFormat = [] {};
        void OnFormatColumn(CellName, VARIANT&) override { onFormat(); }
    };

    const DATE start = 46174, end = start + 28;
    HWND parent =
        CreateWindowExW(0, L"STATIC", L"", WS_POPUP | WS_VISIBLE, 0, 0, 900, 300, nullptr, nullptr, nullptr, nullptr);
    // The view is built from the host, the notifications and the input, and the references below
    // are taken from the view, so the order of these members matters.
    Host host;
    IChartNotifications noChart;
    FakeInput input;
    CListWithChart view{host, noChart, input};
    CWindowList& list = view.List();
    CTimeAxis& time = view.Chart().time;
    long& allowed = view.Chart().settings.zoomOnFly.allowed;
    CItemBar* bar = nullptr;

    ZoomOnFly() {
        view.Chart().settings.width = 800;
        time.scale.SetUnitScale(ovWeek);
        // The scale shows weeks but a drag counts in days, so on the chart itself a day is only 18
        // / 7 pixels wide.
        time.SetDragUnit(ovDay);
        list.Model().columns.NewColumn(L"");
        CItemBars& bars = view.ChartModel().bars.BarsOf(*list.Model().items.InsertItem(nullptr));
        bar = bars.AddBar(CVariant(L"bar"), CVariant(L"Task"), CVariant::Date(start), CVariant::Date(end), {});
        list.Open(parent, {0, 0, 900, 200});
        // Ten weeks before the bar put its left edge about 180 pixels into the chart, which leaves
        // room to pull it by 180 to either side.
        time.SetFirstVisibleDate(start - 70);
    }
    ~ZoomOnFly() override { DestroyWindow(parent); }

    // In the row of the bar, in client pixels of the list.
    POINT PlaceOf(DATE date) {
        // The chart's place in the list, the body's place in the chart and the date's place on the
        // scale add up; nine pixels below the body's top is inside the first row.
        const RECT chart = list.Layout().Areas().chart, body = view.Chart().Areas().body;
        return {chart.left + body.left + time.scale.Layout().DateToX(date).x, chart.top + body.top + 9};
    }
    void MoveTo(POINT point) {
        ClientToScreen(list.GetWindow(), &point);
        input.cursor = point;
    }
    bool IsShown() { return view.Chart().Zoomer().IsShown(); }

    // From the middle of the bar: this happens meanwhile, one after the other.
    void Pull(const std::vector<std::function<void()>>& steps) {
        const POINT press = PlaceOf(start + 14);
        input.buttons = {MouseButton::Primary};
        MoveTo(press);
        // The script has to be complete before the button goes down, because SendMessageW returns
        // only when the list has handled the press. Steps lie 20 ticks apart: two of them run at
        // 20 and 40, and the button comes up at 60.
        ULONGLONG at = input.ticks;
        for (const auto& step : steps) input.script.emplace(at += 20, step);
        input.script.emplace(at + 20, [&] { input.buttons.clear(); });
        SendMessageW(list.GetWindow(), WM_LBUTTONDOWN, 0, MAKELPARAM(press.x, press.y));
        SendMessageW(list.GetWindow(), WM_LBUTTONUP, 0, MAKELPARAM(press.x, press.y));
    }
    std::function<void()> MoveBy(int pixels) {
        // The place is worked out when MoveBy is called, not when the step runs, so what happens
        // during the pull doesn't shift it.
        return [this, place = POINT{PlaceOf(start + 14).x + pixels, PlaceOf(start).y}] { MoveTo(place); };
    }
};

TEST_F(ZoomOnFly, ShowsAPanelUntilAKeyGoesUp) {
    const POINT onBar = PlaceOf(start + 14), beside = PlaceOf(end + 70);
    struct {
        const char* name;
        long allowed;
        std::set<int> keys;
        POINT place;
        bool isShown;
    } const cases[] = {
        {"nothing at first", ovNoZoomOnFly, {VK_SHIFT, VK_CONTROL}, onBar, false},
        {"both keys", ovZoomOnFly, {VK_SHIFT, VK_CONTROL}, onBar, true},
        {"only one of them", ovZoomOnFly, {VK_SHIFT}, onBar, false},
        {"Shift alone", ovZoomOnFlyShift | ovAllowInfoOnFly, {VK_SHIFT}, onBar, true},
        {"Ctrl alone", ovZoomOnFlyCtrl | ovAllowInfoOnFly, {VK_CONTROL}, beside, true},
        {"only for drags", ovZoomOnFlyShift | ovAllowRefineOnFly, {VK_SHIFT}, onBar, false},
        {"beside bars", ovZoomOnFlyShift | ovAllowInfoOnFly | ovZoomOnFlyBarsOnly, {VK_SHIFT}, beside, false},
    };
    for (const auto& each : cases) {
        allowed = each.allowed;
        input.keys = each.keys;
        MoveTo(each.place);
        // The message names Shift even in the case for Ctrl; which keys are held is told by
        // input.keys.
        SendMessageW(list.GetWindow(), WM_KEYDOWN, VK_SHIFT, 0);
        EXPECT_EQ(IsShown(), each.isShown) << each.name;
        SendMessageW(list.GetWindow(), WM_KEYUP, VK_SHIFT, 0);
        EXPECT_FALSE(IsShown()) << each.name;
    }
}

TEST_F(ZoomOnFly, LetsHandlersRemoveWhatItShows) {
    allowed = ovZoomOnFlyShift | ovAllowInfoOnFly | ovZoomOnFlyIncludeNeighborItems;
    input.keys = {VK_SHIFT};
    MoveTo(PlaceOf(start + 14));
    host.onKey = [&] { list.Model().items.RemoveAllItems(); };
    SendMessageW(list.GetWindow(), WM_KEYDOWN, VK_SHIFT, 0);
    EXPECT_TRUE(IsShown());
    const HWND panel = FindWindowW(L"Kimbaret.Trovel.Chart.Zoomer", nullptr);
    // Makes the panel paint before the call returns, when there is no item left for it to draw.
    EXPECT_TRUE(RedrawWindow(panel, nullptr, nullptr, RDW_INVALIDATE | RDW_UPDATENOW));
    SendMessageW(list.GetWindow(), WM_KEYDOWN, VK_SHIFT, 0);
    EXPECT_FALSE(IsShown());
}

TEST_F(ZoomOnFly, ShowsTheNearestRowThatIsSeen) {
    allowed = ovZoomOnFlyShift | ovAllowInfoOnFly | ovZoomOnFlyIncludeNeighborItems;
    input.keys = {VK_SHIFT};
    MoveTo(PlaceOf(start + 14));
    const auto heightOfPanel = [&] {
        SendMessageW(list.GetWindow(), WM_KEYDOWN, VK_SHIFT, 0);
        RECT panel = {};
        GetWindowRect(FindWindowW(L"Kimbaret.Trovel.Chart.Zoomer", nullptr), &panel);
        return Height(panel);
    };
    const long alone = heightOfPanel();
    // The row next to the bar has no height, so the neighbour to show is the one after it. Were
    // the hidden row taken, the panel would not grow by 30.
    list.Model().items.InsertItem(nullptr)->height = 0;
    list.Model().items.InsertItem(nullptr)->height = 30;
    EXPECT_EQ(heightOfPanel() - alone, 30);
}

TEST_F(ZoomOnFly, MovesBarsByTheScaleOfThePanel) {
    allowed = ovZoomOnFlyShift | ovAllowRefineOnFly;
    // Eighteen pixels are a week on the chart and a day on the panel: 90 pixels make 90 / 18 = 5
    // units, which is 35 days without the key and 5 with it.
    struct {
        const char* name;
        std::set<int> keys;
        int pixels;
        double days;
    } const cases[] = {
        {"by the chart, with a week in 18 pixels", {}, 90, 35},
        {"by the panel, with a day in as many", {VK_SHIFT}, 90, 5},
        {"it grows beyond its edge", {VK_SHIFT}, 180, 10},
        {"on the other side too", {VK_SHIFT}, -180, -10},
    };
    for (const auto& each : cases) {
        view.ChartModel().bars.Changes().SetDates(*bar, {start, end});
        input.keys = each.keys;
        // The distance counts from the press and not from the last step: 30 and then 90 pixels
        // must give 90, not 120.
        Pull({MoveBy(each.pixels / 3), MoveBy(each.pixels)});
        EXPECT_EQ(bar->GetDates().start - start, each.days) << each.name;
    }
}

TEST_F(ZoomOnFly, OpensWhereTheMouseRestsWithABar) {
    allowed = ovZoomOnFlyShift | ovAllowRefineOnFly;
    bool isShown = false;
    // Shift goes down while the mouse rests, with no move after it. The panel has to be looked at
    // within the script, because the button is up again when Pull returns.
    Pull({MoveBy(18), [&] { input.keys = {VK_SHIFT}; }, [&] { isShown = IsShown(); }});
    EXPECT_TRUE(isShown);
}

TEST_F(ZoomOnFly, LetsHandlersRemoveTheBarThatIsPulled) {
    allowed = ovZoomOnFlyShift | ovAllowRefineOnFly;
    list.Model().columns.GetColumn(0)->fireFormatColumn = true;  // the panel's caption shows it
    input.keys = {VK_SHIFT};
    // The handler is set only once the pull is under way, so the press still finds the bar.
    Pull({[&] {
        host.onFormat = [&] { view.ChartModel().bars.RemoveAllBars(); };
        MoveBy(18)();
    }});
    EXPECT_FALSE(CChartBars::FindBar(*list.Model().items.GetItemAt(0), L"bar"));
}

}  // namespace
