// What the user waits for at the keyboard: a step down, a search that finds nothing, all rows expanded; beside what the
// list does anyway, a repaint and a sort.
#include <windows.h>

#include <cstdio>
#include <string>

#include "listwindow/list_notifications.h"
#include "listwindow/list_scroller.h"
#include "listwindow/list_window.h"
#include "model/list_model.h"
#include "platform/refresh.h"
#include "rounds.h"

namespace {

// Opens a list of 1,000, then 10,000, then 100,000 items, sends it real key messages and prints a
// line of times for each size. The items form three levels: one top item, groups of ten below it,
// and the rest in the groups. Show ends each timed key press, so its painting is counted. The
// order in main matters: expanding comes first and once, and everything after it works on the
// expanded rows.
struct List {
    IListNotifications nobody;
    CWindowList window{nobody};

    List(HWND parent, long count) {
        window.Open(parent, {0, 0, 1280, 800});
        CListModel& model = window.Model();
        const CRefreshScope refresh(window.RefreshLock(), Refresh::Layout);
        for (int column = 0; column < 5; column++) model.columns.NewColumn(L"Column");
        CWindowListItem *top = nullptr, *group = nullptr;
        for (long row = 0; row < count; row++) {
            // Row 0 goes in while `top` is null and so becomes the root, and the first group as
            // well: rows 1 to 9 go below it. Row 10 is put under the root and takes rows 11 to 19.
            CWindowListItem* item = model.items.InsertItem(row % 10 ? group : top);
            if (!top) top = item;
            if (row % 10 == 0) group = item;
            for (int column = 0; column < 5; column++) {
                // The factor shares none with the three counts, so each number comes once, in
                // scattered order, and the sort has something to do.
                item->GetCell(column)->PutValue(CVariant(L"Task " + std::to_wstring(row * 7919 % count)));
            }
        }
    }
    void Show() {
        HandleMessages();
        UpdateWindow(window.GetWindow());
    }
    void Press(WPARAM key) {
        SendMessageW(window.GetWindow(), WM_KEYDOWN, key, 0);
        Show();
    }
    // A single runner, so the only time in the result is the best of its five rounds.
    double Time(const std::function<void()>& work) { return BestTimes(5, {Repeat(work)})[0]; }
};

}  // namespace

int main() {
    const HWND parent =
        CreateWindowExW(0, L"STATIC", L"", WS_POPUP | WS_VISIBLE, 0, 0, 1280, 800, nullptr, nullptr, nullptr, nullptr);
    printf("%-10s %10s %10s %10s %10s %10s %10s\n", "items", "repaint", "down", "up, down", "search", "sort",
           "expand all");
    for (const long count : {1000L, 10000L, 100000L}) {
        List list(parent, count);
        list.Show();
        CListModel& model = list.window.Model();
        // One round only: a second key press would find everything expanded already.
        const double expand = BestTimes(1, {Repeat([&] { list.Press(VK_MULTIPLY); })})[0];
        list.window.Scroller().SetPosition(ovVScroll, count / 2);
        const double repaint = list.Time([&] {
            InvalidateRect(list.window.GetWindow(), nullptr, FALSE);
            list.Show();
        });
        // These steps are not timed, so that `down` leaves out the first ones after the jump of
        // the scroll position.
        for (int i = 0; i < 60; i++) list.Press(VK_DOWN);
        const double down = list.Time([&] { list.Press(VK_DOWN); });
        // Two key presses together, not halved when printed.
        const double upDown = list.Time([&] {
            list.Press(VK_UP);
            list.Press(VK_DOWN);
        });
        const double search = list.Time([&] {
            // No text contains this character, so the search cannot stop early at a match.
            SendMessageW(list.window.GetWindow(), WM_CHAR, L'#', 0);
            list.Show();
        });
        // Turned round each time, as otherwise all sorts after the first would find the rows in
        // order. Show is not called, so this time has no painting in it.
        bool ascending = false;
        const double sort = list.Time([&] {
            ascending = !ascending;
            SortTree(model.items, {SortKey{0, ascending}});
        });
        printf("%-10ld %10.3f %10.3f %10.3f %10.3f %10.3f %10.3f\n", count, repaint, down, upDown, search, sort,
               expand);
    }
    DestroyWindow(parent);
}
