// Dragging rows: a step of the mouse beside a repaint of list and chart, and a block picked up and dropped.
#include <cstdio>

#include "chartpane/chart_notifications.h"
#include "chartpane/chart_settings.h"
#include "chartpane/window_pane.h"
#include "listwindow/dragging/auto_drag.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_refresh.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "model/list_model.h"
#include "platform/refresh.h"
#include "platform/window/mouse_target.h"
#include "rounds.h"

namespace {

constexpr RECT Place = {0, 0, 1280, 800};
// Steps has to be even, so that the drag in main comes back exactly to where it was picked up.
constexpr int Rounds = 15, Steps = 30;

// Rests as long as a press must that could select rows too, then goes down by a row whenever somebody waits. After as
// many steps as it shall do the button goes up.
struct Hand : IInput {
    bool IsKeyDown(int) const override { return false; }
    // Counting the steps is what ends a drag: once steps reaches last, the button reads as
    // released.
    bool IsButtonDown(MouseButton button) const override { return button == MouseButton::Primary && steps < last; }
    // Goes down 18 pixels a step as far as turn, then up again. With a turn of 16, step 16 is 288
    // pixels below the press, step 20 is 216 and step 32 is back on it.
    POINT Cursor() const override { return {press.x, press.y + 18 * (steps > turn ? 2 * turn - steps : steps)}; }
    ULONGLONG Ticks() const override { return ticks; }
    void WaitForMessage(DWORD milliseconds) override {
        // The clock only moves on by the time asked for and nobody sleeps, so the rest before a
        // drag costs no real time.
        ticks += milliseconds;
        if (ticks > rested) steps++;
    }

    // In screen coordinates, as Cursor has to answer in them.
    POINT press = {};
    ULONGLONG ticks = 1000, rested = 0;
    int steps = 0, last = 0, turn = 0;
};

struct Plan {
    // Declared before the view, which is constructed with it and asks it for buttons, cursor and
    // time.
    Hand hand;
    IListNotifications ofList;
    IChartNotifications ofChart;
    CListWithChart view{ofList, ofChart, hand};
    CWindowList& list = view.List();
    CWindowListItems& items = list.Model().items;

    Plan(HWND parent, long count, long selected) {
        view.Chart().settings.width = 640;
        view.AutoDrag().setting = ovAutoDragPositionAny;
        {
            const CRefreshScope refresh(list.RefreshLock(), Refresh::Layout);
            for (int column = 0; column < 3; column++) list.Model().columns.NewColumn(L"Column");
            for (long row = 0; row < count; row++) {
                CWindowListItem* item = items.InsertItem(nullptr);
                for (int column = 0; column < 3; column++) item->GetCell(column)->PutValue(CVariant(row));
            }
            // A block needs multiple selection; one row alone is dragged with single selection.
            items.Selection().SetSingleSel(selected < 2);
            items.Selection().Select(*items.GetFirstItem());
            // The first row, selected above, is the anchor: a count of 1,000 selects rows 0 to
            // 999.
            if (selected > 1) items.Selection().SelectFromAnchor(*items.Rows().At(selected - 1));
        }
        // Opened only after the scope above has closed, with rows and selection complete.
        list.Open(parent, Place);
        HandleMessages();
    }

    void Drag(int steps, int turn) {
        // Looked up for each drag, together with its rectangle, since an earlier drop may have
        // moved it.
        CWindowListItem& item = *items.Selection().At(0);
        const RECT row = list.GetItemRect(item);
        const POINT point = {30, row.top + 9};
        hand.press = point;
        // Only the hand's copy is converted; Drag gets the point in the coordinates of the list's
        // window.
        ClientToScreen(list.GetWindow(), &hand.press);
        // The clock runs on from one drag to the next, so the end of the rest is counted from now.
        hand.rested = hand.ticks + 300;
        hand.steps = 0;
        hand.last = steps;
        hand.turn = turn;
        view.AutoDrag().Drag(item, {.point = point, .button = MouseButton::Primary});
        // What the drop leaves in the queue is handled here, so it counts as part of the drag.
        HandleMessages();
    }
    void Repaint() {
        list.RefreshState().Changed(Refresh::Paint);
        HandleMessages();
    }
};

}  // namespace

int main() {
    OleInitialize(nullptr);
    const HWND parent = CreateWindowExW(0, L"STATIC", L"", WS_POPUP | WS_VISIBLE, 0, 0, Place.right, Place.bottom,
                                        nullptr, nullptr, nullptr, nullptr);
    constexpr long Rows = 100000;
    {
        Plan plan(parent, Rows, 1);
        double steps = 0, repaints = 0;
        for (int round = 0; round < Rounds; round++) {
            // 32 steps with the turn at 16: 16 down and 16 up, so the row is let go where it was
            // picked up.
            steps += ProcessorTimeOf([&] { plan.Drag(Steps + 2, Steps / 2 + 1); });
            // Two steps, one down and one up, cost the same picking up and putting down. Taking
            // them away leaves the time of 30 steps, the number that the output divides by.
            steps -= ProcessorTimeOf([&] { plan.Drag(2, 1); });  // picked up and put down
            repaints += ProcessorTimeOf([&] {
                for (int i = 0; i < Steps; i++) plan.Repaint();
            });
        }
        // Both sums cover the same rounds and as many steps as repaints, so they can be divided
        // directly.
        std::printf("one of %ld rows: a step %.2f ms, a repaint %.2f ms, ratio %.2f\n", Rows, steps / Rounds / Steps,
                    repaints / Rounds / Steps, steps / repaints);
    }
    for (const long count : {1000L, 10000L, 50000L}) {
        Plan plan(parent, Rows, count);
        const double time = ProcessorTimeOf([&] {
            // Here the turn is also the last step, so the hand never comes back: the button goes
            // up 4 * 18 = 72 pixels below the press.
            for (int round = 0; round < Rounds; round++) plan.Drag(4, 4);
        });
        std::printf("a block of %ld of them: %.1f ms to pick it up and drop it\n", count, time / Rounds);
    }
    DestroyWindow(parent);
}
