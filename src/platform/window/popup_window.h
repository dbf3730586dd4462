// The frame of what drops down below a cell or a header. It stands above all windows and takes no focus; a click
// elsewhere, another window or the Alt key closes it. One is open at a time.
//
//     CHostPopupWindow m_popup{*this};                 // an IPopupOwner, who hears when it closes
//     …
//     if (!m_popup.Open(ShadowApp)) return;            // another one is open
//     const HWND list = …;                             // a child of m_popup.GetWindow(), as large as it wants to be
//     m_popup.Show(list, cellOnScreen, LeftAlignment);
#pragma once

#include "platform/window/window.h"
#include "typelib/ovtrovel.h"

struct IPopupOwner {
    virtual ~IPopupOwner() = default;
    virtual void OnPopupClose() {}  // the windows in it go once this returns
    // Who gets the keys, whichever window has the focus; null to leave them to that.
    virtual HWND GetWindowForKeys() const { return nullptr; }
    // What the windows in it tell their parent, such as "WM_COMMAND"; nothing to leave it to the system.
    virtual std::optional<LRESULT> OnPopupMessage(UINT message, WPARAM wParam, LPARAM lParam) { return std::nullopt; }
};

// When and where a message of the mouse came.
struct MouseMoment {
    static MouseMoment Of(const MSG& message) {
        return {static_cast<LONG>(message.time), static_cast<DWORD>(MAKELONG(message.pt.x, message.pt.y))};
    }
    bool IsNow() const;  // it is being handled

    LONG time = 0;
    DWORD place = 0;
};

class CHostPopupWindow final : public CUnkWindowImpl {
public:
    explicit CHostPopupWindow(IPopupOwner& owner) : m_owner(owner) {}
    ~CHostPopupWindow() override { Close(); }

    bool Open(InplaceAppearanceEnum appearance);  // still hidden; false while another one is open
    // Fits itself around the content, and stands below the place: at its left, in its middle or at its right. At the
    // end of the screen it stands above.
    void Show(HWND content, const RECT& place, AlignmentEnum alignment);
    void Close();

    bool IsOpen() const { return GetWindow(); }  // though perhaps hidden
    bool IsShown() const { return IsOpen() && IsWindowVisible(GetWindow()); }
    // By the press that is being handled: on the button that opened it, the press means nothing more.
    bool WasClosedByThisPress() const { return m_closingPress.IsNow(); }
    int GetBorderWidth() const;  // left and right, without the shadow

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    friend struct PopupWatch;
    bool IsOwn(const MSG& mouse) const;
    void OnInput(MSG& message);
    void OnActivated(HWND window);
    bool HasMessage() const { return !IsWindowEnabled(GetWindow()); }  // whose answer it waits for: both would go
    RECT Inside(const RECT& windowRect) const;

    IPopupOwner& m_owner;
    InplaceAppearanceEnum m_appearance = NoApp;
    MouseMoment m_closingPress;
};
