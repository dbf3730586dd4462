// A page of paper beside a repaint of as many pixels on the screen, and what long plans cost as PDF.
#include <windows.h>

#include <algorithm>
#include <cstdio>
#include <functional>
#include <memory>
#include <string>

#include "bars/chart_model.h"
#include "chartpane/chart_notifications.h"
#include "chartpane/chart_settings.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "exchange/pdf/page_layout.h"
#include "exchange/pictures/save_view.h"
#include "exchange/pictures/view_picture.h"
#include "exchange/print/paper_view.h"
#include "exchange/print/view_on_paper.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "memory.h"
#include "model/list_model.h"
#include "platform/refresh.h"
#include "rounds.h"

namespace {

constexpr RECT Screen = {0, 0, 1024, 700};
constexpr DATE Start = 46023;  // 1 January 2026
constexpr int Rounds = 300;

// A year of days, with linked bars in every row.
struct Plan {
    // The view is built on references to both listeners, so they are declared before it and
    // outlive it when the members are destroyed in reverse order.
    IListNotifications nobody;
    IChartNotifications nothing;
    CListWithChart view{nobody, nothing};

    Plan(HWND parent, long rows) {
        CWindowList& list = view.List();
        list.Open(parent, Screen);
        // The scope lasts to the end of the constructor and so spans the filling with columns,
        // rows, bars and links.
        const CRefreshScope refresh(list.RefreshLock(), Refresh::Layout);
        view.Chart().settings.width = 700;
        view.Chart().time.scale.SetUnitScale(ovDay);
        view.Chart().time.SetFirstVisibleDate(Start);
        for (int column = 0; column < 3; ++column) list.Model().columns.NewColumn(L"Column");
        CItemBar* before = nullptr;
        for (long row = 0; row < rows; ++row) {
            CWindowListItem* item = list.Model().items.InsertItem(nullptr);
            const CVariant text(L"Task " + std::to_wstring(row));
            for (int column = 0; column < 3; ++column) item->GetCell(column)->PutValue(text);
            // Spreads the starts over 350 days whatever the number of rows. Of 1,000 rows the last
            // starts 349.65 days in and ends at 358.65, still inside the year.
            const DATE start = Start + row * 350.0 / rows;
            CItemBar* bar = view.ChartModel().bars.BarsOf(*item).AddBar(
                CVariant(L"bar"), CVariant(L"Task"), CVariant::Date(start), CVariant::Date(start + 9), text);
            // The first row has nothing to link from, so there is one link fewer than rows, and
            // the row number serves as a key that no other link has.
            if (before) view.ChartModel().links.AddLink(CVariant(row), *before, *bar);
            before = bar;
        }
    }
};

// Looks at the memory that the process takes while it is painted.
class CWatched : public IViewPicture {
public:
    explicit CWatched(IViewPicture& view) : m_view(view) {}

    SIZE Size() const override { return m_view.Size(); }
    bool Paint(HDC dc, const RECT& part) override {
        // Adding up memory walks the whole address space, so it's done before the 1st, 65th, 129th
        // part and so on. What is kept is the largest of these samples.
        if (++m_parts % 64 == 1) most = std::max(most, PrivateBytes());
        return m_view.Paint(dc, part);
    }

    size_t most = 0;

private:
    IViewPicture& m_view;
    int m_parts = 0;
};

// UpdateWindow paints at once what is marked as invalid. Without it, the requests of several
// rounds would merge into one paint and the loop would time next to nothing.
void Repaint(CListWithChart& view) {
    InvalidateRect(view.List().GetWindow(), nullptr, FALSE);
    view.Chart().Invalidate();
    UpdateWindow(view.List().GetWindow());
    UpdateWindow(view.Chart().GetWindow());
}

}  // namespace

int main() {
    OleInitialize(nullptr);
    const HWND parent = CreateWindowExW(0, L"Static", L"", WS_POPUP | WS_VISIBLE, 0, 0, Screen.right, Screen.bottom,
                                        nullptr, nullptr, nullptr, nullptr);
    printf("%-8s %8s %10s %12s %12s %24s\n", "rows", "pages", "seconds", "ms a page", "memory, MB",
           "screen repaints, at most 3");
    for (const long rows : {1000L, 10'000L, 100'000L}) {
        Plan plan(parent, rows);
        // One repaint goes ahead untimed, to keep the work of a first paint out of the average.
        Repaint(plan.view);
        const double repaints = ProcessorTimeOf([&] {
            for (int i = 0; i < Rounds; ++i) Repaint(plan.view);
        });
        // With 2,150.4 ms for 300 rounds, a repaint takes 7.168 ms, which over 1024 x 700 pixels
        // is 0.00001 ms each.
        const double screen = repaints / Rounds / Screen.right / Screen.bottom;  // for each pixel
        wchar_t folder[MAX_PATH];
        GetTempPathW(MAX_PATH, folder);
        const std::wstring file = std::wstring(folder) + L"measured.pdf";
        // Taken when the plan already stands, so that its own rows and bars don't count as memory
        // for saving.
        const size_t before = PrivateBytes();
        size_t most = 0;
        SIZE size;
        bool isSaved = false;
        // Laying the view out on paper is timed together with saving it. Size, result and memory
        // are copied out because the paper and its watcher end with the lambda.
        const double time = ProcessorTimeOf([&] {
            const auto paper = ViewOnPaper(plan.view);
            CWatched watched(*paper);
            size = paper->Size();
            isSaved = SaveView(watched, file);
            most = watched.most;
        });
        const int pages = PDF::CPageLayout(size, {}, PDF::Pages::Tiled).Count();
        // Converted before multiplying, since the product of two 32-bit sides can pass 2^31 for a
        // long plan.
        const double pixels = static_cast<double>(size.cx) * size.cy;
        printf("%-8ld %8d %10.1f %12.2f %12.1f %24.2f %s\n", rows, pages, time / 1000, time / pages,
               static_cast<double>(most - before) / (1 << 20), time / pixels / screen, isSaved ? "" : "FAILED");
        DeleteFileW(file.c_str());
    }
}
