// Painting, scrolling and zooming the chart beside the list, and pulling its bars, with few and with very many rows.
#include <windows.h>

#include <cstdio>
#include <memory>
#include <string>
#include <vector>

#include "bars/chart_model.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_notifications.h"
#include "chartpane/chart_scroller.h"
#include "chartpane/chart_settings.h"
#include "chartpane/gestures/pull_bars.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "listwindow/sheet.h"
#include "model/list_model.h"
#include "platform/drawing/gdi.h"
#include "platform/refresh.h"
#include "rounds.h"
#include "timescale/scale/time_scale.h"

namespace {

constexpr RECT Place = {0, 0, 1280, 800};
// TimesARound has to be even: the runners that go there and back then leave the plan as they found
// it, and the next round starts from the same state.
constexpr int ChartWidth = 640, Columns = 5, Rounds = 30, TimesARound = 6;
constexpr DATE Start = 46174;  // 1 June 2026

struct Plan {
    // Both notification objects stand before the view because it is constructed with them, and
    // members are made in the order of their declaration.
    IListNotifications nobody;
    IChartNotifications nothing;
    CListWithChart view{nobody, nothing};
    // Refers into this plan's own view.
    CWindowList& window = view.List();
    double fill = 0, firstPicture = 0;

    // Beyond `bars` rows there are items only.
    Plan(HWND parent, long count, long bars) {
        window.Open(parent, Place);
        view.Chart().settings.width = ChartWidth;
        view.Chart().time.scale.SetUnitScale(ovDay);
        view.Chart().time.SetFirstVisibleDate(Start);
        // Filling and the first picture happen once in the life of a plan, so they are timed here,
        // in a single round, and not among the runners of main.
        fill = BestTimes(1, {Repeat([&] { Fill(count, bars); })})[0];
        firstPicture = BestTimes(1, {Repeat([&] { Show(); })})[0];
        // All plans lie in the same place of one parent. OnScreen shows a plan for as long as it
        // is measured.
        ShowWindow(window.GetWindow(), SW_HIDE);
    }

    void Fill(long count, long bars) {
        // One scope around all columns, rows and bars. It closes when Fill returns, so what its
        // end sets off still counts as filling.
        const CRefreshScope refresh(window.RefreshLock(), Refresh::Layout);
        CListModel& model = window.Model();
        for (long column = 0; column < Columns; column++) model.columns.NewColumn(L"Column");
        const CVariant type(L"Task"), none = CVariant::Missing();
        for (long row = 0; row < count; row++) {
            CWindowListItem* item = model.items.InsertItem(nullptr);
            const CVariant text(L"Task " + std::to_wstring(row));
            for (long column = 0; column < Columns; column++) item->GetCell(column)->PutValue(text);
            // The cells are already set: the plan of 1,000,000 rows has text in all of them but
            // bars in the first 1,000 only.
            if (row >= bars) continue;
            // The starts repeat every 25 rows, so the bars stay close to the first visible date:
            // row 27 starts on Start + 2 and ends on Start + 11.
            const DATE start = Start + row % 25;
            view.ChartModel().bars.BarsOf(*item).AddBar(none, type, CVariant::Date(start), CVariant::Date(start + 9),
                                                        text);
        }
    }

    // Each bar to the next.
    void LinkBars() {
        const CRefreshScope refresh(window.RefreshLock(), Refresh::Layout);
        CItemBar* last = nullptr;
        view.ChartModel().bars.ForEachBar([&](CItemBar& bar) {
            // The number of links so far serves as key: 0, 1, 2 and so on. The first bar has no
            // predecessor, so 5,000 bars get 4,999 links.
            if (last) view.ChartModel().links.AddLink(CVariant(view.ChartModel().links.GetCount()), *last, bar);
            last = &bar;
        });
    }

    // The first bar takes all others along.
    void TieBars() {
        const CRefreshScope refresh(window.RefreshLock(), Refresh::Layout);
        CItemBar& first = FirstBar();
        view.ChartModel().bars.ForEachBar([&](CItemBar& bar) {
            // The first bar is the leader of every tie and cannot be tied to itself: 100 bars make
            // 99 ties, all directly to it, not in a chain.
            if (&bar == &first) return;
            view.ChartModel().bars.Groups().GroupBars(first, true, bar, true, ovPreserveBarLength, CVariant::Missing());
        });
    }
    // Ten in view, the others on the last rows.
    void AddNotes(long count) {
        const CRefreshScope refresh(window.RefreshLock(), Refresh::Layout);
        CNotes& notes = view.ChartModel().notes;
        long row = 0;
        const long rows = window.Model().items.Storage().Count();
        view.ChartModel().bars.ForEachBar([&](CItemBar& bar) {
            // The second test sees row already increased. With 2,000 rows and a count of 1,000,
            // the first ten bars pass, then those with row from 1011 to 2000, which are 990 more.
            // The sum is right only if each row has one bar, because rows counts items and row
            // counts bars.
            if (row++ < 10 || row > rows - count + 10) {
                notes.TieToBar(CVariant(row), bar, CVariant(bar.GetKey())).settings.End().text =
                    L"<b>Note</b> of a task";
            }
        });
    }
    // Needs a bar on the first item; there is no test for a plan without bars, such as the one
    // that shows the list alone.
    CItemBar& FirstBar() { return *CChartBars::FindBars(**window.Model().items.Storage().begin())->GetFirst(); }

    // UpdateWindow paints before it returns, and only what is invalid. List and chart are separate
    // windows, so each needs its own call.
    void Show() {
        HandleMessages();
        UpdateWindow(window.GetWindow());
        UpdateWindow(view.Chart().GetWindow());
    }
    void Repaint() {
        // Without erasing the background first. Show then paints both windows in full.
        InvalidateRect(window.GetWindow(), nullptr, FALSE);
        view.Chart().Invalidate();
        Show();
    }
};

// Plans take turns in the same place.
Runner OnScreen(Plan& plan, std::function<void()> work) {
    struct Shown {
        explicit Shown(Plan& plan) : window(plan.window.GetWindow()) {
            ShowWindow(window, SW_SHOWNA);
            // A full picture comes before the first step, so that the steps don't pay for a window
            // that has just appeared.
            plan.Repaint();
        }
        ~Shown() { ShowWindow(window, SW_HIDE); }
        HWND window;
    };
    // The window is shown when the step is made and hidden when the last copy of the step goes.
    // Each step also gets a fresh copy of the work, so counters inside it start again from their
    // first value.
    return {[=, &plan]() -> Step { return [shown = std::make_shared<Shown>(plan), work](int) { work(); }; }, TimesARound};
}

Runner Repainting(Plan& plan) {
    return OnScreen(plan, [&] { plan.Repaint(); });
}

// There and back.
Runner Scrolling(Plan& plan) {
    return OnScreen(plan, [&plan, units = 1]() mutable {
        // Goes by -1, then by 1: after six steps the chart is back where it was.
        plan.view.Chart().Scroller().ScrollBy(units = -units);
        plan.Show();
    });
}

Runner Zooming(Plan& plan) {
    return OnScreen(plan, [&plan, width = 18L]() mutable {
        CViewTimeScaleLevels& scale = plan.view.Chart().time.scale;
        // The same as 38 - width, so the unit is 20 pixels wide, then 18, then 20 again. The sixth
        // step ends on 18.
        scale.settings.unitWidth = width = 36 - width + 2;
        // The width was written straight into the settings, so the scale has to be told before
        // Show paints.
        scale.Changed();
        plan.Show();
    });
}

// The first bar, to the next day and back.
Runner Pulling(Plan& plan) {
    CWindowPane& chart = plan.view.Chart();
    const RECT body = chart.Areas().body;
    const POINT press = {body.left + 2, body.top + 2};
    // One drag serves all rounds. It is begun when the runner is made, from where the bar is then,
    // and its steps give places relative to that press.
    const auto drag = std::make_shared<CMoveBars>(chart, plan.FirstBar(), CPulledDate(chart, press), press);
    return OnScreen(plan, [=, &plan, &chart, days = 0]() mutable {
        // Alternates between 1 and 0, so the last of six steps puts the bar back on its first day.
        days = 1 - days;
        // The scale counts in days, so the width of one unit is the way of one day. It is read at
        // each step because zooming the same plan changes it.
        drag->Step({press.x + days * static_cast<LONG>(chart.time.scale.settings.unitWidth), press.y});
        plan.Show();
    });
}

Runner RepaintingFirstRow(Plan& plan) {
    return OnScreen(plan, [&plan] {
        // Asks for this one row only, which makes it the measure for a step of pulling a single
        // bar.
        plan.window.Model().items.RowRefresh().RefreshItem(plan.FirstBar().GetItem());
        plan.Show();
    });
}

// As many pixels as the window has, from the middle of the plan.
Runner PaintingPage(Plan& plan) {
    // Sheet and page are made once and shared by the copies of the work, so a step measures
    // painting alone. The sheet covers a year from Start.
    const auto sheet = std::make_shared<CSheet>(plan.view, SheetContent{.dates = BarDates{Start, Start + 365}});
    const auto page = std::make_shared<CMemoryContext>(Width(Place), Height(Place));
    return OnScreen(plan, [=] {
        // From half the height downwards: a sheet 180,000 high is painted from 90,000 to 90,800.
        const long top = sheet->Size().cy / 2;
        sheet->Paint(*page, {0, top, Width(Place), top + Height(Place)});
    });
}

void Print(const char* what, double time, const char* against, double other, double most) {
    printf("%-44s %8.2f ms   %-34s %8.2f ms   %6.2f", what, time, against, other, time / other);
    // Zero stands for no limit. The limit is only printed beside the ratio; nothing is compared
    // with it.
    most ? printf("   at most %.1f\n", most) : printf("\n");
}

}  // namespace

int main() {
    static const wchar_t Name[] = L"Bench";
    WNDCLASSW kind = {};
    kind.lpfnWndProc = DefWindowProcW;
    kind.lpszClassName = Name;
    RegisterClassW(&kind);
    const HWND parent = CreateWindowExW(0, Name, L"", WS_POPUP | WS_VISIBLE, 0, 0, Place.right, Place.bottom, nullptr,
                                        nullptr, nullptr, nullptr);

    Plan list(parent, 100, 0), few(parent, 100, 100), tenThousand(parent, 10000, 10000), many(parent, 100000, 100000);
    // These two are filled alike and differ only in the links added next, so their ratio shows
    // what the links cost.
    Plan million(parent, 1000000, 1000), unlinked(parent, 5000, 5000), linked(parent, 5000, 5000);
    linked.LinkBars();
    Plan tied(parent, 100, 100);
    tied.TieBars();
    Plan noted(parent, 2000, 2000);
    noted.AddNotes(1000);
    // With no width left for the chart, this plan gives the time of the list alone.
    list.view.Chart().settings.width = 0;
    // The reports below pick their times by position in this list. A runner put in anywhere but at
    // the end shifts the indices of those after it.
    std::vector<double> times =
        BestTimes(Rounds, {Repainting(list), Repainting(few), Repainting(million), Scrolling(few), Zooming(few),
                           Scrolling(tenThousand), Zooming(tenThousand), Repainting(linked), Repainting(unlinked),
                           Pulling(tenThousand), RepaintingFirstRow(tenThousand), Pulling(tied), Repainting(tied),
                           PaintingPage(tenThousand), PaintingPage(linked), Scrolling(noted)});
    // From a whole turn to a single step: 12 ms for six steps become 2 ms. The fill and
    // firstPicture of a plan are not in this list and stay as they are.
    for (double& time : times) time /= TimesARound;

    Print("list and chart, 100 rows with bars", times[0 + 1], "the list alone", times[0], 1.5);
    Print("the same with 1,000,000 rows", times[2], "100 rows", times[1], 1.1);
    Print("a step of scrolling through time", times[3], "a full repaint", times[1], 1);
    Print("a step of zooming", times[4], "a full repaint", times[1], 1);
    Print("5,000 linked bars", times[7], "without their links", times[8], 2);
    // Both were taken while the plan was constructed.
    Print("first picture of 100,000 bars", many.firstPicture, "filling", many.fill, 1);
    Print("a step of pulling one of 10,000 bars", times[9], "a repaint of its row", times[10], 1.5);
    Print("a step of pulling 100 grouped bars", times[11], "a full repaint", times[12], 1);
    Print("a page of a plan of 10,000 rows", times[13], "a full repaint", times[1], 3);
    Print("a page of 5,000 linked bars", times[14], "a full repaint of them", times[7], 3);
    Print("a step of scrolling with 1,000 notes", times[15], "without notes", times[3], 1.5);
    // An open chart library draws into a native window of the same size.
    Print("10,000 bars filled and shown", tenThousand.fill + tenThousand.firstPicture, "the best known open chart", 340, 0);
    Print("a step of scrolling there", times[5], "the best known open chart", 5.6, 0);
    Print("a step of zooming there", times[6], "the best known open chart", 2.7, 0);
    DestroyWindow(parent);
}
