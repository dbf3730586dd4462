// The control's life in a window of its container: placed, shown, given the keyboard, and taken away again.
#pragma once

#include "control/ole/control_core.h"
#include "platform/com/object.h"

class CInPlaceObject final : public CComPart<IOleInPlaceObjectWindowless, IOleInPlaceActiveObject> {
public:
    CInPlaceObject(CComIdentity& control, CControlCore& core) : CComPart(control), m_core(core) {}

    // With the user interface, the control also gets the keyboard and the container's menus and bars.
    HRESULT Activate(bool withUserInterface);
    // From the window's messages.
    void FocusChanged(bool hasFocus);

    STDMETHODIMP GetWindow(HWND* window) override;
    STDMETHODIMP ContextSensitiveHelp(BOOL) override { return E_NOTIMPL; }

    STDMETHODIMP InPlaceDeactivate() override;
    STDMETHODIMP UIDeactivate() override;
    STDMETHODIMP SetObjectRects(LPCRECT place, LPCRECT clip) override;
    STDMETHODIMP ReactivateAndUndo() override { return E_NOTIMPL; }
    STDMETHODIMP OnWindowMessage(UINT message, WPARAM wParam, LPARAM lParam, LRESULT* result) override;
    STDMETHODIMP GetDropTarget(IDropTarget**) override { return E_NOTIMPL; }

    STDMETHODIMP TranslateAccelerator(LPMSG message) override;
    STDMETHODIMP OnFrameWindowActivate(BOOL) override { return S_OK; }
    STDMETHODIMP OnDocWindowActivate(BOOL activate) override;
    STDMETHODIMP ResizeBorder(LPCRECT, IOleInPlaceUIWindow*, BOOL) override { return S_OK; }
    STDMETHODIMP EnableModeless(BOOL) override { return S_OK; }

private:
    HRESULT ActivateUserInterface();
    void TellFrames(IOleInPlaceActiveObject* active);

    CControlCore& m_core;
    bool m_isActive = false;
    bool m_hasUserInterface = false;
    bool m_hasFocus = false;         // as the container knows
    ComPtr<IOleInPlaceSite> m_site;  // while active
    ComPtr<IOleInPlaceFrame> m_frame;
    ComPtr<IOleInPlaceUIWindow> m_document;  // null where the frame is the only window
};
