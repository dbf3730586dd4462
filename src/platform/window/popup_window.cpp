#include "platform/window/popup_window.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "platform/deferred_deletion.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/inplace_border.h"
#include "platform/float_settings.h"
#include "platform/module.h"
#include "platform/window/messages.h"

bool MouseMoment::IsNow() const { return time && time == GetMessageTime() && place == GetMessagePos(); }

// On the screen. A press that a screen reader sends needn't be where the cursor is.
static POINT PlaceOf(const MSG& mouse) {
    POINT place = PointFromParam(mouse.lParam);
    if (mouse.message >= WM_MOUSEFIRST) ClientToScreen(mouse.hwnd, &place);
    return place;
}

// The pop-up that is open on this thread, and the hooks that tell when to close it.
// Nothing with a destructor: that would keep the module loaded as long as the thread lives.
struct PopupWatch {
    CHostPopupWindow* popup;
    HHOOK input;
    HHOOK activation;
    MouseMoment click;  // the last one in the pop-up
    POINT clicked;
    bool isAfterPick;   // the click has closed it, and may be the first half of a double click
    bool dropsRelease;  // of the other half

    void Begin(CHostPopupWindow& opened) {
        EndInput();
        popup = &opened;
        click = {};
        input = SetWindowsHookExW(WH_GETMESSAGE, &OnInput, nullptr, GetCurrentThreadId());
        activation = SetWindowsHookExW(WH_CALLWNDPROC, &OnSent, nullptr, GetCurrentThreadId());
    }
    void End() {
        popup = nullptr;
        UnhookWindowsHookEx(std::exchange(activation, nullptr));
        if (!click.IsNow()) return EndInput();
        isAfterPick = true;
        LockModule();
    }
    void EndInput() {
        if (input) UnhookWindowsHookEx(std::exchange(input, nullptr));
        dropsRelease = false;
        if (std::exchange(isAfterPick, false)) UnlockModule();
    }

    // What stands behind the pop-up doesn't get the second half of a double click on it.
    void DropSecondPress(MSG& message) {
        const bool isPress = message.message == WM_LBUTTONDOWN || message.message == WM_LBUTTONDBLCLK ||
                             message.message == WM_NCLBUTTONDOWN;
        const bool isRelease = message.message == WM_LBUTTONUP || message.message == WM_NCLBUTTONUP;
        const POINT place = PlaceOf(message);
        const bool isNear = 2 * std::abs(place.x - clicked.x) <= GetSystemMetrics(SM_CXDOUBLECLK) &&
                            2 * std::abs(place.y - clicked.y) <= GetSystemMetrics(SM_CYDOUBLECLK);
        const bool isInTime = message.time - static_cast<DWORD>(click.time) <= GetDoubleClickTime();
        if (isPress && isInTime && !dropsRelease && isNear) {
            dropsRelease = true;
        } else if (isRelease && dropsRelease) {
            EndInput();
        } else {
            if (isPress || (!isInTime && !dropsRelease)) EndInput();
            return;
        }
        message.message = WM_NULL;
    }

    static LRESULT CALLBACK OnInput(int code, WPARAM removal, LPARAM data);
    static LRESULT CALLBACK OnSent(int code, WPARAM sender, LPARAM data);
};
static thread_local PopupWatch watch;

LRESULT CALLBACK PopupWatch::OnInput(int code, WPARAM removal, LPARAM data) {
    const LRESULT result = CallNextHookEx(nullptr, code, removal, data);
    if (code != HC_ACTION || removal != PM_REMOVE) return result;
    auto& message = *reinterpret_cast<MSG*>(data);
    if (watch.popup) {
        watch.popup->OnInput(message);
    } else if (watch.isAfterPick) {
        watch.DropSecondPress(message);
    }
    return result;
}

LRESULT CALLBACK PopupWatch::OnSent(int code, WPARAM sender, LPARAM data) {
    const LRESULT result = CallNextHookEx(nullptr, code, sender, data);
    const auto& sent = *reinterpret_cast<const CWPSTRUCT*>(data);
    if (code == HC_ACTION && sent.message == WM_ACTIVATE && watch.popup) {
        const bool isLeaving = LOWORD(sent.wParam) == WA_INACTIVE;
        watch.popup->OnActivated(isLeaving ? reinterpret_cast<HWND>(sent.lParam) : sent.hwnd);
    }
    return result;
}

bool CHostPopupWindow::Open(InplaceAppearanceEnum appearance) {
    static const CWindowClass popup({.name = L"Kimbaret.Trovel.PopupWindow"});
    Close();
    if (watch.popup) return false;
    const bool hasShadow = appearance == ShadowApp;
    m_appearance = hasShadow ? NoApp : appearance;
    Frame().SetBorders(hasShadow ? FrameBorders{LTGRAY_BRUSH, WHITE_BRUSH, true} : FrameBorders());
    if (!Create(popup, nullptr, {}, WS_POPUP | WS_CLIPCHILDREN, WS_EX_TOOLWINDOW | WS_EX_TOPMOST)) return false;
    watch.Begin(*this);
    return true;
}

RECT CHostPopupWindow::Inside(const RECT& windowRect) const {
    return DrawInplaceBorder(nullptr, Frame().GetContentRect(windowRect), m_appearance);
}

int CHostPopupWindow::GetBorderWidth() const { return 2 * Inside({0, 0, 100, 100}).left; }

void CHostPopupWindow::Show(HWND content, const RECT& place, AlignmentEnum alignment) {
    if (!IsOpen()) return;
    RECT size;
    GetWindowRect(content, &size);
    int width = Width(size), height = Height(size);
    constexpr int Any = 100;
    const RECT inside = Inside({0, 0, Any, Any});
    const int seenWidth = width + 2 * inside.left;  // the shadow lies beyond
    const SIZE around = {Any - Width(inside), Any - Height(inside)};

    POINT corner = {place.left, place.bottom};
    if (alignment == CenterAlignment) corner.x = (place.left + place.right - seenWidth) / 2;
    if (alignment == RightAlignment) corner.x = place.right - seenWidth;
    MONITORINFO monitor = {};
    monitor.cbSize = sizeof(monitor);
    if (GetMonitorInfoW(MonitorFromPoint({corner.x + width, corner.y}, MONITOR_DEFAULTTONEAREST), &monitor)) {
        const RECT& screen = monitor.rcMonitor;
        width = std::min(width, Width(screen));
        height = std::min(height, Height(screen));
        const LONG wholeWidth = width + around.cx, wholeHeight = height + around.cy;
        const bool isCut = corner.y + wholeHeight > screen.bottom;
        if (isCut && place.top - wholeHeight >= screen.top) corner.y = place.top - wholeHeight;
        corner.x = std::max(screen.left, std::min(corner.x, screen.right - wholeWidth));
        corner.y = std::max(screen.top, std::min(corner.y, screen.bottom - wholeHeight));
    }
    const RECT client = Frame().GetContentRect({0, 0, Any, Any});
    MoveWindow(content, inside.left - client.left, inside.top - client.top, width, height, FALSE);
    SetWindowPos(GetWindow(), HWND_TOPMOST, corner.x, corner.y, width + around.cx, height + around.cy,
                 SWP_NOACTIVATE | SWP_FRAMECHANGED | SWP_SHOWWINDOW);
}

void CHostPopupWindow::Close() {
    if (watch.popup != this) return;
    const CQuietFloats quiet;  // the system's hooks lead here too
    watch.End();
    m_owner.OnPopupClose();  // before it is hidden: the system would give the focus in it to any window
    DestroyWindow();
}

bool CHostPopupWindow::IsOwn(const MSG& mouse) const {
    RECT rect;
    GetWindowRect(GetWindow(), &rect);
    const bool isOwned = GetAncestor(mouse.hwnd, GA_ROOTOWNER) == GetWindow();  // another pop-up from here
    return PtInRect(&rect, mouse.pt) || isOwned;
}

void CHostPopupWindow::OnInput(MSG& message) {
    if (HasMessage()) return;
    const bool isKey = message.message == WM_KEYDOWN || message.message == WM_KEYUP || message.message == WM_CHAR;
    const HWND taker = isKey ? m_owner.GetWindowForKeys() : nullptr;
    if (taker) message.hwnd = taker;
    const bool isClick =
        message.message == WM_LBUTTONDOWN || message.message == WM_LBUTTONDBLCLK || message.message == WM_LBUTTONUP;
    if (isClick && IsOwn(message)) {
        watch.click = MouseMoment::Of(message);
        watch.clicked = PlaceOf(message);
    }
    switch (message.message) {
        case WM_SYSKEYDOWN:
            if (message.wParam == VK_MENU) Close();
            return;
        case WM_LBUTTONDOWN:
        case WM_LBUTTONDBLCLK:
        case WM_RBUTTONDOWN:
        case WM_NCLBUTTONDOWN:
        case WM_NCRBUTTONDOWN: {
            GUITHREADINFO thread = {};
            thread.cbSize = sizeof(thread);
            if (GetGUIThreadInfo(GetCurrentThreadId(), &thread) && thread.flags & GUI_INMENUMODE) return;
            if (IsOwn(message)) return;
            m_closingPress = MouseMoment::Of(message);
            Close();
            return;
        }
    }
}

// Where something in it has the focus, that hears of the other window by itself.
void CHostPopupWindow::OnActivated(HWND window) {
    if (window != GetWindow() && !IsChild(GetWindow(), GetFocus()) && !HasMessage()) Close();
}

std::optional<LRESULT> CHostPopupWindow::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    PROTECTDELETEDOBJECT protect;
    switch (message) {
        case WM_MOUSEACTIVATE:
            return MA_NOACTIVATE;
        case WM_ERASEBKGND:
            return 1;
        case WM_PAINT: {
            PAINTSTRUCT paint;
            const HDC dc = BeginPaint(GetWindow(), &paint);
            RECT client;
            GetClientRect(GetWindow(), &client);
            FillRect(dc, &client, GetSysColorBrush(COLOR_3DFACE));
            DrawInplaceBorder(dc, client, m_appearance);
            EndPaint(GetWindow(), &paint);
            return 0;
        }
        case WM_DESTROY:
            Close();
            return std::nullopt;
    }
    return m_owner.OnPopupMessage(message, wParam, lParam);
}
