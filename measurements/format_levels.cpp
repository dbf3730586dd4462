// Rows whose one wide cell shows four others, beside rows that have these four side by side: painted, turned by the
// wheel and walked through with a key.
#include <windows.h>

#include <cstdio>
#include <string>

#include "listwindow/list_notifications.h"
#include "listwindow/list_scroller.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/list_model.h"
#include "platform/refresh.h"
#include "rounds.h"

namespace {

// Opens three lists with the same rows under one parent window: one with four visible columns, two
// with a single visible column whose format arranges the four cells. Each list gets a runner for
// repainting, for the wheel and for the down key, and InFront raises its window before the work
// starts. The runners are kept in the order of the printed names, so an index means the same list
// throughout. Times are for six repetitions and are not divided.
constexpr int Columns = 4;

struct List {
    IListNotifications nobody;
    CWindowList window{nobody};

    List(HWND parent, const wchar_t* format) {
        window.Open(parent, {0, 0, 1280, 800});
        CListModel& model = window.Model();
        const CRefreshScope refresh(window.RefreshLock(), Refresh::Layout);
        window.Look().settings.defaultItemHeight = 36;
        for (int column = 0; column < Columns; column++) {
            // With an empty format all four columns are visible. With any other only the first is,
            // but the hidden ones are filled too, since the format shows their cells.
            model.columns.NewColumn(L"Column")->visible = column == 0 || !*format;
        }
        model.columns.GetColumn(0)->defaults.Set(ovCellFormatLevel, CVariant(format));
        for (long row = 0; row < 10'000; row++) {
            CWindowListItem* item = model.items.InsertItem(nullptr);
            for (int column = 0; column < Columns; column++) {
                // 7919 shares no factor with 10,000, so each number comes once and neighbours
                // differ: 0, 7919, 5838. The four cells of a row hold the same text.
                item->GetCell(column)->PutValue(CVariant(L"Task " + std::to_wstring(row * 7919 % 10'000)));
            }
        }
    }

    // UpdateWindow paints at once instead of when the queue is empty, so the painting falls into
    // the time of the work that caused it. Waiting messages go first, as they may change what has
    // to be painted.
    void Show() {
        HandleMessages();
        UpdateWindow(window.GetWindow());
    }
    void Send(UINT message, WPARAM wParam) {
        SendMessageW(window.GetWindow(), message, wParam, 0);
        Show();
    }
};

Runner InFront(List& list, std::function<void()> work) {
    return {[&list, work]() -> Step {
                // Raised before the step is handed out, so that the work finds its window
                // uncovered and painted. The flags make the zeros for place and size meaningless.
                SetWindowPos(list.window.GetWindow(), HWND_TOP, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE);
                list.Show();
                return [work](int) { work(); };
            },
            6};
}

}  // namespace

int main() {
    const HWND parent =
        CreateWindowExW(0, L"STATIC", L"", WS_POPUP | WS_VISIBLE, 0, 0, 1280, 800, nullptr, nullptr, nullptr, nullptr);
    List plain(parent, L""), parts(parent, L"0,1/2,3"), framed(parent, L"[dgl=1]0,1/2,3");
    std::vector<Runner> repaint, wheel, key;
    for (List* list : {&plain, &parts, &framed}) {
        list->window.Scroller().SetPosition(ovVScroll, 5000);
        repaint.push_back(InFront(*list, [list] {
            InvalidateRect(list->window.GetWindow(), nullptr, FALSE);
            list->Show();
        }));
        wheel.push_back(InFront(*list, [list, notches = 1]() mutable {
            // The sign flips before each turn: -1, 1, -1 and so on. Six turns therefore end where
            // they began.
            notches = -notches;
            list->Send(WM_MOUSEWHEEL, MAKEWPARAM(0, WHEEL_DELTA * notches));
        }));
        // Nothing takes these steps back, so each round goes on from the row the last one reached.
        key.push_back(InFront(*list, [list] { list->Send(WM_KEYDOWN, VK_DOWN); }));
    }
    constexpr int Rounds = 30;
    const std::vector<double> repaints = BestTimes(Rounds, repaint), wheels = BestTimes(Rounds, wheel),
                              keys = BestTimes(Rounds, key);
    printf("%-26s %10s %10s %10s\n", "six times, in ms", "repaint", "wheel", "down");
    const char* names[] = {"four columns", "one cell of four parts", "the same with borders"};
    for (int i = 0; i < 3; i++) printf("%-26s %10.2f %10.2f %10.2f\n", names[i], repaints[i], wheels[i], keys[i]);
    DestroyWindow(parent);
}
