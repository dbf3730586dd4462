// The mouse and the keys on a list, without a hand: the cursor moves as time goes on.
#include <gtest/gtest.h>

#include "listwindow/header/header_bar.h"
#include "listwindow/input/list_input.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/list_model.h"
#include "platform/refresh.h"
#include "platform/window/fake_input.h"

namespace {

// A hundred rows of 18 pixels, ten of them in view.
struct ListInput : testing::Test {
    HWND parent =
        CreateWindowExW(0, L"STATIC", L"", WS_POPUP | WS_VISIBLE, 0, 0, 300, 300, nullptr, nullptr, nullptr, nullptr);
    IListNotifications nobody;
    FakeInput input;
    CWindowList list{nobody, input};
    CWindowListItems& items = list.Model().items;

    ListInput() {
        // The scope lasts until the constructor ends, so the insertions and the opening all happen
        // under one refresh lock.
        const CRefreshScope refresh(list.RefreshLock(), Refresh::Layout);
        list.Header().settings.isVisible = false;
        // Drags over several rows can select them all only if more than one row may be selected.
        items.Selection().SetSingleSel(false);
        list.Model().columns.NewColumn(L"");
        for (int row = 0; row < 100; row++) items.InsertItem(nullptr);
        list.Open(parent, {0, 0, 200, 180});
    }
    ~ListInput() override { DestroyWindow(parent); }

    // Times count from the present tick of the fake clock, so every drag plans its moves anew,
    // relative to its own start.
    void MoveAt(ULONGLONG after, POINT point) {
        input.script.emplace(input.ticks + after, [this, point] { input.cursor = point; });
    }
    void Press(POINT point, ULONGLONG releaseAfter) {
        input.cursor = point;
        input.buttons = {MouseButton::Primary};
        input.script.emplace(input.ticks + releaseAfter, [this] { input.buttons.clear(); });
        // SendMessageW returns after the window has handled the press with the whole drag, so
        // results can be checked right after Press.
        SendMessageW(list.GetWindow(), WM_LBUTTONDOWN, 0, MAKELPARAM(point.x, point.y));
    }
    std::string Selected() {
        std::string rows;
        for (int row = 0; row < 100; row++) {
            if (items.Selection().IsSelected(*items.GetItemAt(row))) rows += std::to_string(row) + " ";
        }
        return rows;
    }
};

TEST_F(ListInput, SelectsTheRowsThatADragPasses) {
    MoveAt(20, {60, 100});
    MoveAt(40, {60, 65});
    Press({50, 45}, 60);
    EXPECT_EQ(Selected(), "2 3 ");
    input.keys = {VK_CONTROL};
    MoveAt(20, {60, 80});
    // The first release only cleared the fake button; this message tells the window of it before
    // the next press.
    SendMessageW(list.GetWindow(), WM_LBUTTONUP, 0, 0);
    input.cursor = {50, 60};
    input.buttons = {MouseButton::Primary};
    input.script.emplace(input.ticks + 40, [this] { input.buttons.clear(); });
    SendMessageW(list.GetWindow(), WM_LBUTTONDOWN, MK_CONTROL, MAKELPARAM(50, 60));
    // This drag starts on row 3, which the first one selected, and ends on row 4, which it had
    // left out.
    EXPECT_EQ(Selected(), "2 4 ") << "with Ctrl they turn around what was";
}

TEST_F(ListInput, ScrollsFasterAndFasterWhileADragIsBelowTheList) {
    MoveAt(10, {50, 200});
    Press({50, 170}, 700);
    EXPECT_EQ(list.GetTopItem(), items.GetItemAt(2)) << "one row at once, the next after half a second";
    MoveAt(10, {50, 200});
    Press({50, 170}, 1200);
    // Six rows are added to the two from the drag before, as the list isn't scrolled back between
    // them.
    EXPECT_EQ(list.GetTopItem(), items.GetItemAt(8));
}

TEST_F(ListInput, MakesRowsHigherUnlessThatIsCancelled) {
    list.Change(Refresh::Layout).itemsAllowSizing = ovResizeAllItems;
    MoveAt(10, {50, 28});
    // With all items sized together, the change reaches row 99, far out of view, and the default
    // height for rows to come.
    Press({50, 18}, 30);
    EXPECT_EQ(items.GetItemAt(0)->height, 28);
    EXPECT_EQ(items.GetItemAt(99)->height, 28);
    EXPECT_EQ(list.Look().settings.defaultItemHeight, 28);

    MoveAt(10, {50, 60});
    input.script.emplace(input.ticks + 20, [this] { PostMessageW(list.GetWindow(), WM_KEYDOWN, VK_ESCAPE, 0); });
    // The edge now lies at 28, so the press has to take hold there. Had the pull to 60 counted,
    // the row would be 60 high.
    Press({50, 28}, 60);
    EXPECT_EQ(items.GetItemAt(0)->height, 28);
}

// Cells that can be edited, by an editor that keeps what the test wants it to.
struct FakeEditing : ICellEditing {
    std::string told;
    bool isOpen = false, accepts = true;

    bool CanOpen(CWindowListCell&) override { return true; }
    void Open(CWindowListCell& cell, std::wstring_view typed) override {
        CWindowListItems& items = cell.GetItem().GetItems();
        // Each opening leaves the row's index, the typed text and a space, so "4x " is row 4
        // opened by typing x. Copying the wide characters one by one is enough for the plain
        // letters used here.
        told += std::to_string(items.IndexOf(cell.GetItem())) + std::string(typed.begin(), typed.end()) + " ";
        isOpen = true;
    }
    bool IsOpen() const override { return isOpen; }
    bool Finish() override {
        // A refused value leaves the editor open and reports failure, which is what has to keep
        // the user in the cell.
        isOpen = !accepts;
        return accepts;
    }
};

TEST_F(ListInput, OpensTheEditorThatClicksAndKeysAskFor) {
    FakeEditing editing;
    list.Input().Editor().SetEditing(&editing);
    const auto send = [&](UINT message, WPARAM key) { SendMessageW(list.GetWindow(), message, key, 0); };
    // Handles what has been posted so far. An editor asked for by a press or key opens only then,
    // after the message that asked for it is done.
    const auto handleMessages = [] {
        MSG message;
        while (PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE)) DispatchMessageW(&message);
    };
    Press({50, 45}, 10);
    EXPECT_EQ(editing.told, "") << "the press is still being handled";
    handleMessages();
    // Two key presses without a release stand for a key held down: row 3 is passed, and the editor
    // opens for row 4 after WM_KEYUP.
    send(WM_KEYDOWN, VK_DOWN);
    send(WM_KEYDOWN, VK_DOWN);
    send(WM_KEYUP, VK_DOWN);
    handleMessages();
    EXPECT_EQ(editing.told, "2 4 ") << "a key held down opens none on its way";

    editing.accepts = false;
    // The press on row 0 and the key up both try to leave row 4 while its editor refuses to
    // finish, so the selection stays.
    Press({50, 10}, 10);
    send(WM_KEYDOWN, VK_UP);
    EXPECT_EQ(Selected(), "4 ") << "a refused value keeps the user in its cell";

    // Closed by hand, because Finish would still refuse. The typed character then opens the editor
    // in the same cell, at once and with the text it starts from.
    editing.isOpen = false;
    send(WM_CHAR, 'x');
    EXPECT_EQ(editing.told, "2 4 4x ");
    list.Input().Editor().SetEditing(nullptr);  // the list outlives it
}

}  // namespace
