/*
 * Ties a framed top-level window to the one control that it hosts. The constructor makes the
 * control, then the window, and only then activates the one in the other; the destructor goes the
 * opposite way. Sizes are meant for the client area and grow by the frame before they reach the
 * system. Messages about size and focus go on to the control, and while it has no window the form
 * paints it.
 */
#include "host/control_window.h"

#include <olectl.h>

#include "host/control_library.h"
#include "platform/com/error.h"

static constexpr int kWidth = 800;
static constexpr int kHeight = 600;
static constexpr DWORD kStyle = WS_OVERLAPPEDWINDOW;

static const CWindowClass& FormClass() {
    static const CWindowClass form({.name = L"TrovelHost", .background = COLOR_BTNFACE + 1});
    return form;
}

// The system moves the left and top edges below zero, so the differences count: with borders of 8
// and 31 on top, 800 by 600 becomes 816 by 639.
static SIZE FrameSize(int width, int height) {
    RECT frame = {0, 0, width, height};
    AdjustWindowRect(&frame, kStyle, FALSE);
    return {frame.right - frame.left, frame.bottom - frame.top};
}

CControlWindow::CControlWindow() : m_control(CreateControl()) {
    SIZE size = FrameSize(kWidth, kHeight);
    if (!Create(FormClass(), nullptr, {0, 0, size.cx, size.cy}, kStyle, 0, 0, L"Trovel")) {
        throw ComError(E_FAIL, L"Can't make a window");
    }
    ShowWindow(GetWindow(), SW_SHOWNORMAL);
    Activate();
    TakeFocus();
}

CControlWindow::~CControlWindow() {
    // The control leaves while the window that holds it still exists.
    Deactivate();
    DestroyWindow();
}

void CControlWindow::Activate() { Check(m_control.Activate(GetWindow())); }

void CControlWindow::Deactivate() {
    m_control.Deactivate();
    // Erases what the control left behind and brings the WM_PAINT that draws its picture.
    InvalidateRect(GetWindow(), nullptr, TRUE);
}

HWND CControlWindow::Inside() const {
    HWND control = m_control.GetWindow();
    return control ? control : GetWindow();
}

void CControlWindow::Resize(int width, int height) {
    SIZE size = FrameSize(width, height);
    SetWindowPos(GetWindow(), nullptr, 0, 0, size.cx, size.cy, SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
}

// Moves the frame by as much as the inside is off: frame at (100, 100), inside at (108, 131),
// wanted at (50, 60), gives a frame at (42, 29).
void CControlWindow::MoveTo(POINT inside) {
    POINT present = {};
    ClientToScreen(Inside(), &present);
    RECT place;
    GetWindowRect(GetWindow(), &place);
    SetWindowPos(GetWindow(), nullptr, place.left + inside.x - present.x, place.top + inside.y - present.y, 0, 0,
                 SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
}

// What drops down in the control may have the focus for a while.
static bool HasDropDownFocus() {
    const HWND front = GetForegroundWindow();
    return GetWindowThreadProcessId(front, nullptr) == GetCurrentThreadId() && IsChild(front, GetFocus()) &&
           GetWindowLongPtrW(front, GWL_EXSTYLE) & WS_EX_TOPMOST;
}

void CControlWindow::TakeFocus() {
    // A modal dialog disables its owner, and the focus has to stay with the dialog.
    const bool isBehindDialog = !IsWindowEnabled(GetWindow());
    if (isBehindDialog || HasDropDownFocus()) return;
    // Not when it is there already: the system then takes held keys for released.
    if (GetForegroundWindow() != GetWindow()) {
        BringWindowToTop(GetWindow());
        SetForegroundWindow(GetWindow());
    }
    m_control.TakeFocus();
}

std::optional<LRESULT> CControlWindow::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    switch (message) {
        case WM_SIZE:
            if (wParam != SIZE_MINIMIZED) m_control.FitWindow();
            return 0;
        case WM_PAINT:
            return OnPaint();
        case WM_SETFOCUS:
            m_control.TakeFocus();
            return 0;
        case WM_SYSCOMMAND: {
            // Letting go of Alt would open the menu of the window's frame, which waits for the user.
            const bool isKeyAlone = (wParam & 0xFFF0) == SC_KEYMENU && !lParam;
            // With SC_KEYMENU, lParam holds the key pressed along with Alt, and is zero for Alt
            // alone.
            return isKeyAlone ? std::optional<LRESULT>(0) : std::nullopt;
        }
        case WM_CLOSE:
            // Hides only: this object still owns the window, and its destructor destroys it.
            ShowWindow(GetWindow(), SW_HIDE);
            PostQuitMessage(0);
            return 0;
    }
    return std::nullopt;
}

// An inactive control has no window: the form draws its picture, as form designers do.
LRESULT CControlWindow::OnPaint() {
    PAINTSTRUCT paint;
    // Needed even when there is nothing to draw: without it the area stays invalid and WM_PAINT
    // keeps coming.
    HDC dc = BeginPaint(GetWindow(), &paint);
    if (!m_control.GetWindow()) {
        RECT client;
        GetClientRect(GetWindow(), &client);
        OleDraw(m_control.Get(), DVASPECT_CONTENT, dc, &client);
    }
    EndPaint(GetWindow(), &paint);
    return 0;
}
