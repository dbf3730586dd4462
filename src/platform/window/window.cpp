#include "platform/window/window.h"

#include "platform/dpi.h"
#include "platform/drawing/theme.h"
#include "platform/float_settings.h"
#include "platform/module.h"
#include "platform/window/messages.h"

CUnkWindowImpl::~CUnkWindowImpl() {
    DestroyWindow();
    // The system refuses to destroy a window twice, as when its object is deleted while it answers WM_DESTROY.
    if (m_window) CWindowClass::SetObject(m_window, nullptr);
}

bool CUnkWindowImpl::Create(const CWindowClass& kind, HWND parent, const RECT& rect, DWORD style, DWORD exStyle,
                            UINT_PTR identifier, const wchar_t* title) {
    DestroyWindow();  // what it would leave behind leads to this object
    m_default = kind.DefaultProcedure();
    return CreateWindowExW(exStyle, MAKEINTATOM(kind.Atom()), title, style, rect.left, rect.top, rect.right - rect.left,
                           rect.bottom - rect.top, parent, reinterpret_cast<HMENU>(identifier), ModuleInstance(),
                           this) != nullptr;
}

void CUnkWindowImpl::DestroyWindow() {
    if (m_window) ::DestroyWindow(m_window);
}

std::optional<LRESULT> CUnkWindowImpl::ProcessWindowMessage(UINT, WPARAM, LPARAM) { return std::nullopt; }

LRESULT CUnkWindowImpl::DefaultProcessing(UINT message, WPARAM wParam, LPARAM lParam) {
    return CallWindowProcW(m_default, m_window, message, wParam, lParam);
}

LRESULT CALLBACK CUnkWindowImpl::Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    auto* self = static_cast<CUnkWindowImpl*>(CWindowClass::ObjectOf(window));
    if (message == WM_NCCREATE) {
        self = static_cast<CUnkWindowImpl*>(reinterpret_cast<const CREATESTRUCTW*>(lParam)->lpCreateParams);
        self->m_window = window;
        CWindowClass::SetObject(window, self);
    }
    if (!self) return DefWindowProcW(window, message, wParam, lParam);

    const WNDPROC byDefault = self->m_default;
    if (message == WM_NCDESTROY) {  // detached first, so that the handler may delete the object
        CWindowClass::SetObject(window, nullptr);
        self->m_window = nullptr;
    }
    std::optional<LRESULT> answer;
    const CQuietFloats quiet;
    try {
        answer = self->Answer(message, wParam, lParam);
    } catch (...) {
        // The system can't carry an exception. Its own handling at least ends the message, a paint for one.
    }
    return answer ? *answer : CallWindowProcW(byDefault, window, message, wParam, lParam);
}

std::optional<LRESULT> CUnkWindowImpl::Answer(UINT message, WPARAM wParam, LPARAM lParam) {
    switch (message) {
        case WM_DPICHANGED:
            ApplyDPIChange(m_window, wParam, lParam);
            break;
        case WM_THEMECHANGED:
            Themes().OnThemeChanged();
            break;
        case WM_MOUSEMOVE:
            if (IsRepeatedMove()) return 0;
            break;
        case WM_CREATE:
            RegisterTouchWindow(m_window, 0);
            NotifyWinEvent(EVENT_OBJECT_CREATE, m_window, OBJID_WINDOW, CHILDID_SELF);
            break;
        case WM_DESTROY:
            UnregisterTouchWindow(m_window);
            NotifyWinEvent(EVENT_OBJECT_DESTROY, m_window, OBJID_WINDOW, CHILDID_SELF);
            break;
    }
    if (message == message::SkinCount || message == message::SkinItem || message == message::SkinPaint) {
        return m_skins ? m_skins->HandleMessage(message, wParam, lParam) : 0;
    }
    if (const auto answer = m_frame.Answer(message, wParam, lParam)) return answer;
    return ProcessWindowMessage(message, wParam, lParam);
}

// The system repeats a move when windows appear or vanish under a resting mouse.
bool CUnkWindowImpl::IsRepeatedMove() {
    const DWORD position = GetMessagePos();
    const bool isRepeated = m_lastMove == position;
    m_lastMove = position;
    return isRepeated;
}
