#include "platform/scrollbar/scroll_bar.h"

#include <gtest/gtest.h>

#include <string>

#include "platform/scrollbar/layout.h"
#include "platform/window/messages.h"
#include "platform/window/real_input.h"

namespace OVSCROLLBAR {
namespace {

struct Parent : CUnkWindowImpl {
    Parent() {
        static const CWindowClass kind({.name = L"Kimbaret.Trovel.TestScrollParent"});
        Create(kind, nullptr, {100, 100, 300, 340}, WS_POPUP | WS_VISIBLE, WS_EX_TOPMOST);
        bar.Create(GetWindow(), 1);
        MoveWindow(bar.GetWindow(), 0, 0, 20, 240, TRUE);
        SetForegroundWindow(GetWindow());
        SetFocus(GetWindow());
    }

    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override {
        if (message == WM_TIMER) {
            KillTimer(GetWindow(), wParam);
            return later(), 0;
        }
        if (message == WM_VSCROLL) {
            heard += "scroll" + std::to_string(LOWORD(wParam)) + " ";
            if (LOWORD(wParam) == SB_LINEDOWN && destroysBar) bar.DestroyWindow();
            SCROLLINFO info = {};
            info.fMask = SIF_TRACKPOS;
            SendMessageW(bar.GetWindow(), SBM_GETSCROLLINFO, 0, reinterpret_cast<LPARAM>(&info));
            if (LOWORD(wParam) == SB_THUMBTRACK) SendMessageW(bar.GetWindow(), SBM_SETPOS, info.nTrackPos, TRUE);
        } else if (message == message::ScrollClicking) {
            heard += "clicking ";
        } else if (message == message::ScrollClick) {
            heard += "click" + std::to_string(wParam);
        } else {
            return std::nullopt;
        }
        return 0;
    }

    // Presses the part for real; what follows happens while the bar runs its loop.
    std::string Press(unsigned part, std::function<void()> then) {
        heard.clear();
        later = std::move(then);
        const RECT rect = CScrollLayout(bar.Model()).RectOf(part);
        POINT point = {(rect.left + rect.right) / 2, (rect.top + rect.bottom) / 2};
        ClientToScreen(bar.GetWindow(), &point);
        SetCursorPos(point.x, point.y);
        SendMouse(MOUSEEVENTF_LEFTDOWN);
        SetTimer(GetWindow(), 1, 50, nullptr);
        DispatchFor(100);
        return heard;
    }

    std::string heard;
    bool destroysBar = false;
    std::function<void()> later;
    CWindowScrollBar bar{Kind::Vertical};
};

TEST(ScrollBar, TellsItsParentWhatTheMouseDoes) {
    Parent parent;
    const auto release = [] { SendMouse(MOUSEEVENTF_LEFTUP); };
    EXPECT_EQ(parent.Press(ovRightBPart, release), "scroll1 clicking scroll8 click64");

    parent.Press(ovThumbPart, [&] {
        POINT cursor;
        GetCursorPos(&cursor);
        SetCursorPos(cursor.x, cursor.y + 500);
        release();
    });
    EXPECT_TRUE(parent.heard.starts_with("scroll5 clicking scroll5 ")) << parent.heard;
    EXPECT_EQ(parent.bar.Model().range.Position(), 91);

    parent.Press(ovThumbPart, [] { SendKey(VK_ESCAPE); });
    release();
    EXPECT_TRUE(parent.heard.ends_with("scroll4 scroll8 ")) << parent.heard;
}

TEST(ScrollBar, ShowsItsToolTipWhileTheThumbIsDragged) {
    const auto isShown = [] { return IsWindowVisible(FindWindowW(L"Kimbaret.Trovel.CommentWindow", nullptr)) != 0; };
    Parent parent;
    parent.bar.Change().toolTip = L"Row 1";
    bool isShownWhileDown = false;
    parent.Press(ovThumbPart, [&] {
        isShownWhileDown = isShown();
        SendMouse(MOUSEEVENTF_LEFTUP);
    });
    EXPECT_TRUE(isShownWhileDown);
    EXPECT_FALSE(isShown());
}

TEST(ScrollBar, MayBeDestroyedByItsParentDuringAPress) {
    Parent parent;
    parent.destroysBar = true;
    EXPECT_EQ(parent.Press(ovRightBPart, [] { SendMouse(MOUSEEVENTF_LEFTUP); }), "scroll1 ");
    EXPECT_EQ(parent.bar.GetWindow(), nullptr);
}

}  // namespace
}  // namespace OVSCROLLBAR
