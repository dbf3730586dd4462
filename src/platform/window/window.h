// The base of every window of the control: it owns the system's window and gets its messages.
//
//     std::optional<LRESULT> CPanel::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
//         switch (message) {
//             case WM_PAINT: return OnPaint();
//             case WM_LBUTTONDOWN: return OnPress(PointFromParam(lParam));
//         }
//         if (message == message::Refresh) return OnRefresh(wParam);
//         return std::nullopt;  // the system's own handling
//     }
//
// A handler may destroy the window, and even delete its object, as long as it touches neither afterwards.
#pragma once

#include <windows.h>

#include <memory>
#include <optional>

#include "platform/window/frame.h"
#include "platform/window/window_class.h"

// Answers "OBN_COUNT", "OBN_ITEM" and "OBN_PAINT" for the windows that show its skins.
struct ISkinMessages {
    virtual ~ISkinMessages() = default;
    virtual LRESULT HandleMessage(UINT message, WPARAM wParam, LPARAM lParam) = 0;
};

class CUnkWindowImpl {
public:
    CUnkWindowImpl() = default;
    CUnkWindowImpl(const CUnkWindowImpl&) = delete;
    CUnkWindowImpl& operator=(const CUnkWindowImpl&) = delete;
    // Destroys the window. A class that answers WM_DESTROY calls DestroyWindow in its own destructor.
    virtual ~CUnkWindowImpl();

    // For a child window the identifier is its number among its parent's children.
    bool Create(const CWindowClass& kind, HWND parent, const RECT& rect, DWORD style, DWORD exStyle = 0,
                UINT_PTR identifier = 0, const wchar_t* title = L"");
    void DestroyWindow();
    HWND GetWindow() const { return m_window; }  // null before Create and once destroyed
    void SetSkinMessages(ISkinMessages* skins) { m_skins = skins; }
    CNewFrameImpl& Frame() { return m_frame; }
    const CNewFrameImpl& Frame() const { return m_frame; }

protected:
    // The answer to a message, or nothing to leave it to the system.
    virtual std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam);
    // For a handler that adds to what the system does.
    LRESULT DefaultProcessing(UINT message, WPARAM wParam, LPARAM lParam);

private:
    friend class CWindowClass;
    friend class CWindowWatch;

    static LRESULT CALLBACK Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
    std::optional<LRESULT> Answer(UINT message, WPARAM wParam, LPARAM lParam);
    bool IsRepeatedMove();

    HWND m_window = nullptr;
    WNDPROC m_default = DefWindowProcW;
    ISkinMessages* m_skins = nullptr;
    CNewFrameImpl m_frame{*this};
    std::optional<DWORD> m_lastMove;  // the message position of the last WM_MOUSEMOVE
    std::shared_ptr<const void> m_life = std::make_shared<char>();
};

// Made before a call to strangers (an event, a notification), asked after it: is the window gone?
class CWindowWatch {
public:
    explicit CWindowWatch(const CUnkWindowImpl& window)
        : m_object(window), m_window(window.m_window), m_life(window.m_life) {}

    bool IsGone() const { return m_life.expired() || m_object.m_window != m_window; }
    bool IsDeleted() const { return m_life.expired(); }  // its object too

private:
    const CUnkWindowImpl& m_object;
    HWND m_window;
    std::weak_ptr<const void> m_life;
};
