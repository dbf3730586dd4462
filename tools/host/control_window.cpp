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

static SIZE FrameSize(int width, int height) {
    RECT frame = {0, 0, width, height};
    AdjustWindowRect(&frame, kStyle, FALSE);
    return {frame.right - frame.left, frame.bottom - frame.top};
}

// Controls count their extent in hundredths of a millimetre.
static SIZEL ExtentOf(const RECT& client) {
    HDC screen = GetDC(nullptr);
    SIZEL extent = {MulDiv(client.right, 2540, GetDeviceCaps(screen, LOGPIXELSX)),
                    MulDiv(client.bottom, 2540, GetDeviceCaps(screen, LOGPIXELSY))};
    ReleaseDC(nullptr, screen);
    return extent;
}

CControlWindow::CControlWindow() : m_control(CreateControl()) {
    SIZE size = FrameSize(kWidth, kHeight);
    if (!Create(FormClass(), nullptr, {0, 0, size.cx, size.cy}, kStyle, 0, 0, L"Trovel")) {
        throw ComError(E_FAIL, L"Can't make a window");
    }
    m_site = MakeObject<CControlSite>(GetWindow());
    Check(m_control.As(&m_object));
    Check(m_object->SetClientSite(m_site.Get()));
    ComPtr<IPersistStreamInit> state;
    if (SUCCEEDED(m_control.As(&state))) Check(state->InitNew());
    OnSize();
    ShowWindow(GetWindow(), SW_SHOWNORMAL);
    Activate();
    TakeFocus();
}

CControlWindow::~CControlWindow() {
    if (m_object) {
        Deactivate();
        m_object->Close(OLECLOSE_NOSAVE);
        m_object->SetClientSite(nullptr);
    }
    DestroyWindow();
}

ComPtr<IDispatch> CControlWindow::Automation() const {
    ComPtr<IDispatch> automation;
    Check(m_control.As(&automation));
    return automation;
}

void CControlWindow::Activate() {
    RECT client;
    GetClientRect(GetWindow(), &client);
    Check(m_object->DoVerb(OLEIVERB_INPLACEACTIVATE, nullptr, m_site.Get(), 0, GetWindow(), &client));
}

void CControlWindow::Deactivate() {
    ComPtr<IOleInPlaceObject> inPlace;
    if (SUCCEEDED(m_control.As(&inPlace))) inPlace->InPlaceDeactivate();
    InvalidateRect(GetWindow(), nullptr, TRUE);
}

HWND CControlWindow::Inside() const {
    HWND control = ControlWindow();
    return control ? control : GetWindow();
}

void CControlWindow::Resize(int width, int height) {
    SIZE size = FrameSize(width, height);
    SetWindowPos(GetWindow(), nullptr, 0, 0, size.cx, size.cy, SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
}

HWND CControlWindow::ControlWindow() const {
    ComPtr<IOleWindow> window;
    HWND handle = nullptr;
    if (FAILED(m_control.As(&window)) || FAILED(window->GetWindow(&handle))) return nullptr;
    return handle;
}

// What drops down in the control may have the focus for a while.
static bool HasDropDownFocus() {
    const HWND front = GetForegroundWindow();
    return GetWindowThreadProcessId(front, nullptr) == GetCurrentThreadId() && IsChild(front, GetFocus()) &&
           GetWindowLongPtrW(front, GWL_EXSTYLE) & WS_EX_TOPMOST;
}

void CControlWindow::TakeFocus() {
    if (HasDropDownFocus()) return;
    // Not when it is there already: the system then takes held keys for released.
    if (GetForegroundWindow() != GetWindow()) {
        BringWindowToTop(GetWindow());
        SetForegroundWindow(GetWindow());
    }
    HWND control = ControlWindow();
    if (control && GetFocus() != control && !IsChild(control, GetFocus())) SetFocus(control);
}

bool CControlWindow::TakeKey(MSG& message) {
    IOleInPlaceActiveObject* active = m_site->Frame().ActiveObject();
    return active && message.message >= WM_KEYFIRST && message.message <= WM_KEYLAST &&
           IsChild(GetWindow(), message.hwnd) && active->TranslateAccelerator(&message) == S_OK;
}

std::optional<LRESULT> CControlWindow::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    switch (message) {
        case WM_SIZE:
            if (wParam != SIZE_MINIMIZED) OnSize();
            return 0;
        case WM_PAINT:
            return OnPaint();
        case WM_SETFOCUS:
            if (HWND control = ControlWindow()) SetFocus(control);
            return 0;
        case WM_CLOSE:
            ShowWindow(GetWindow(), SW_HIDE);
            PostQuitMessage(0);
            return 0;
    }
    return std::nullopt;
}

void CControlWindow::OnSize() {
    if (!m_object) return;
    RECT client;
    GetClientRect(GetWindow(), &client);
    SIZEL extent = ExtentOf(client);
    m_object->SetExtent(DVASPECT_CONTENT, &extent);
    ComPtr<IOleInPlaceObject> inPlace;
    if (ControlWindow() && SUCCEEDED(m_control.As(&inPlace))) inPlace->SetObjectRects(&client, &client);
}

// An inactive control has no window: the form draws its picture, as form designers do.
LRESULT CControlWindow::OnPaint() {
    PAINTSTRUCT paint;
    HDC dc = BeginPaint(GetWindow(), &paint);
    if (!ControlWindow()) {
        RECT client;
        GetClientRect(GetWindow(), &client);
        OleDraw(m_control.Get(), DVASPECT_CONTENT, dc, &client);
    }
    EndPaint(GetWindow(), &paint);
    return 0;
}
