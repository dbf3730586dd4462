#include "platform/window/window.h"

#include <gtest/gtest.h>

#include <functional>
#include <stdexcept>
#include <vector>

#include "platform/window/messages.h"
#include "platform/window/window_refresh.h"

namespace {

const CWindowClass& TestClass() {
    static const CWindowClass kind({.name = L"Kimbaret.Trovel.Test"});
    return kind;
}

struct Window : CUnkWindowImpl {
    explicit Window(HWND parent = nullptr) {
        Create(TestClass(), parent, {0, 0, 100, 80}, parent ? WS_CHILD | WS_VISIBLE : WS_POPUP);
    }
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override {
        if (message != WM_APP && message != message::Refresh) return std::nullopt;
        return handler ? handler(wParam) : std::optional<LRESULT>();
    }
    std::function<std::optional<LRESULT>(WPARAM)> handler;
};

void Dispatch() {
    MSG message;
    while (PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE)) DispatchMessageW(&message);
}

TEST(Window, MayBeDestroyedInsideItsOwnHandler) {
    Window window;
    const CWindowWatch watch(window);
    window.handler = [&](WPARAM) { return window.DestroyWindow(), 7; };
    EXPECT_FALSE(watch.IsGone());
    EXPECT_EQ(SendMessageW(window.GetWindow(), WM_APP, 0, 0), 7);
    EXPECT_EQ(window.GetWindow(), nullptr);
    EXPECT_TRUE(watch.IsGone());
}

TEST(Window, MayBeDeletedInsideItsOwnHandler) {
    auto* window = new Window;
    const HWND handle = window->GetWindow();
    const CWindowWatch watch(*window);
    window->handler = [window](WPARAM) {
        delete window;
        return std::nullopt;
    };
    SendMessageW(handle, WM_APP, 0, 0);
    EXPECT_FALSE(IsWindow(handle));
    EXPECT_TRUE(watch.IsGone());
}

TEST(Window, EndsTheOneBeforeItWhenItIsCreatedAgain) {
    Window window;
    const HWND before = window.GetWindow();
    window.Create(TestClass(), nullptr, {}, WS_POPUP);
    EXPECT_FALSE(IsWindow(before));
    EXPECT_TRUE(IsWindow(window.GetWindow()));
}

TEST(Window, LeavesAMessageToTheSystemWhenItsHandlerThrows) {
    Window window;
    window.handler = [](WPARAM) -> std::optional<LRESULT> { throw std::runtime_error("out of luck"); };
    EXPECT_EQ(SendMessageW(window.GetWindow(), WM_APP, 0, 0), 0);
}

TEST(Window, BasedOnASystemClassKeepsWhatThatClassDoes) {
    static const CWindowClass kind({.name = L"Kimbaret.Trovel.TestEdit", .basedOn = L"EDIT"});
    CUnkWindowImpl edit;
    ASSERT_TRUE(edit.Create(kind, nullptr, {0, 0, 100, 20}, WS_POPUP, 0, 0, L"typed"));
    EXPECT_EQ(SendMessageW(edit.GetWindow(), EM_LINELENGTH, 0, 0), 5);
}

TEST(WindowRefresh, JoinsWaitingRefreshesAndKeepsThoseOfChildren) {
    Window parent;
    Window child(parent.GetWindow());
    std::vector<WPARAM> ofParent, ofChild;
    parent.handler = [&](WPARAM flags) { return ofParent.push_back(flags), 0; };
    child.handler = [&](WPARAM flags) { return ofChild.push_back(flags), 0; };
    CWindowLockRefresh refreshParent, refreshChild;
    refreshParent.SetWindow(parent.GetWindow());
    refreshChild.SetWindow(child.GetWindow());

    refreshChild.OnRefresh(Refresh::Paint);
    refreshParent.OnRefresh(Refresh::Layout);
    refreshParent.OnRefresh(Refresh::Rows);
    Dispatch();
    EXPECT_EQ(ofParent, std::vector{static_cast<WPARAM>(Refresh::Layout)});
    EXPECT_EQ(ofChild, std::vector{static_cast<WPARAM>(Refresh::Paint)});
}

TEST(WindowRefresh, AnswersForChildrenAsIfPendingChangesHadBeenMade) {
    Window parent;
    Window child(parent.GetWindow());
    CWindowLockRefresh refresh;
    refresh.SetWindow(parent.GetWindow());

    const RECT place = {10, 10, 30, 40};
    refresh.MoveChild(child.GetWindow(), place);
    refresh.ShowChild(child.GetWindow(), false);
    EXPECT_FALSE(refresh.IsChildVisible(child.GetWindow()));
    EXPECT_EQ(refresh.GetChildRect(child.GetWindow()).bottom, 40);
    RECT real;
    GetClientRect(child.GetWindow(), &real);
    EXPECT_EQ(real.bottom, 80) << "moved before its time";

    refresh.ApplyMoveChildren();
    refresh.ApplyShowChildren();
    GetClientRect(child.GetWindow(), &real);
    EXPECT_EQ(real.bottom, 30);
    EXPECT_FALSE(GetWindowLongPtrW(child.GetWindow(), GWL_STYLE) & WS_VISIBLE);
}

}  // namespace
