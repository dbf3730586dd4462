// A page of paper beside a repaint of as many pixels on the screen, and what long plans cost as PDF.
#include <windows.h>

#include <algorithm>
#include <cstdio>
#include <functional>
#include <memory>
#include <string>

#include "chartpane/chart_notifications.h"
#include "exchange/pdf/page_layout.h"
#include "exchange/pictures/part_painter.h"
#include "exchange/pictures/save_view.h"
#include "exchange/print/paper_view.h"
#include "exchange/print/view_on_paper.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_with_chart.h"
#include "memory.h"
#include "model/list_model.h"
#include "platform/refresh.h"

namespace {

constexpr RECT Screen = {0, 0, 1024, 700};
constexpr DATE Start = 46023;  // 1 January 2026
constexpr int Rounds = 50;

// A year of days, with linked bars in every row.
struct Plan {
    IListNotifications nobody;
    IChartNotifications nothing;
    CListWithChart view{nobody, nothing};

    Plan(HWND parent, long rows) {
        CWindowList& list = view.List();
        list.Open(parent, Screen);
        const CRefreshScope refresh(list.RefreshLock(), 1);
        view.Chart().settings.width = 700;
        view.Chart().time.scale.SetUnitScale(ovDay);
        view.Chart().time.SetFirstVisibleDate(Start);
        for (int column = 0; column < 3; ++column) list.Model().columns.NewColumn(L"Column");
        CItemBar* before = nullptr;
        for (long row = 0; row < rows; ++row) {
            CWindowListItem* item = list.Model().items.InsertItem(nullptr);
            const CVariant text(L"Task " + std::to_wstring(row));
            for (int column = 0; column < 3; ++column) item->GetCell(column)->PutValue(text);
            const DATE start = Start + row * 350.0 / rows;
            CItemBar* bar = view.ChartModel().bars.BarsOf(*item).AddBar(CVariant(L"bar"), CVariant(L"Task"),
                                                                        CVariant::Date(start),
                                                                        CVariant::Date(start + 9), text);
            if (before) view.ChartModel().links.AddLink(CVariant(row), *before, *bar);
            before = bar;
        }
    }
};

// Of the processor, in milliseconds: other programs don't count.
double TimeOf(const std::function<void()>& work) {
    const auto now = [] {
        FILETIME created, ended, kernel, user;
        GetProcessTimes(GetCurrentProcess(), &created, &ended, &kernel, &user);
        const auto part = [](const FILETIME& time) { return ULONGLONG{time.dwHighDateTime} << 32 | time.dwLowDateTime; };
        return part(kernel) + part(user);
    };
    const ULONGLONG before = now();
    work();
    return static_cast<double>(now() - before) / 10'000;
}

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
    {
        Plan plan(parent, 1000);
        Repaint(plan.view);
        const double screen = TimeOf([&] {
            for (int i = 0; i < Rounds; ++i) Repaint(plan.view);
        });
        const auto paper = ViewOnPaper(plan.view);
        CPartPainter painter(*paper);
        const double page = TimeOf([&] {
            for (int i = 0; i < Rounds; ++i) painter.Paint({0, 300, Screen.right, 300 + Screen.bottom});
        });
        printf("a page of paper %.2f ms, a repaint of the screen %.2f ms: %.2f, at most 3\n", page / Rounds,
               screen / Rounds, page / screen);
    }
    printf("%-8s %12s %12s %12s %14s\n", "rows", "pages", "seconds", "ms a page", "memory, MB");
    for (const long rows : {1000L, 10'000L}) {
        Plan plan(parent, rows);
        wchar_t path[MAX_PATH];
        GetTempPathW(MAX_PATH, path);
        const std::wstring file = std::wstring(path) + L"measured.pdf";
        const size_t before = PrivateBytes();
        size_t most = before;
        const double time = TimeOf([&] {
            const auto paper = ViewOnPaper(plan.view);
            SaveView(*paper, file);
            most = std::max(most, PrivateBytes());
        });
        const SIZE size = ViewOnPaper(plan.view)->Size();
        const PDF::CPageLayout pages(size, {}, PDF::Pages::Tiled);
        printf("%-8ld %12d %12.1f %12.2f %14.1f\n", rows, pages.Count(), time / 1000, time / pages.Count(),
               static_cast<double>(most - before) / (1 << 20));
        DeleteFileW(file.c_str());
    }
}
