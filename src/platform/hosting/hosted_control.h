// A control of others that fills a window of ours.
#pragma once

#include <string>

#include "platform/hosting/control_site.h"

// Makes the class that a ProgID or a {CLSID} names, with its licence if it asks for one. Null when it can't be made.
ComPtr<IUnknown> CreateControl(const std::wstring& identifier, const std::wstring& license);
// A class of this very module, whatever version of it the system knows.
ComPtr<IUnknown> CreateOwnControl(REFCLSID id);

class CHostedControl {
public:
    CHostedControl(ComPtr<IUnknown> control, IControlHolder* holder = nullptr);
    ~CHostedControl();
    CHostedControl(const CHostedControl&) = delete;
    CHostedControl& operator=(const CHostedControl&) = delete;

    bool IsControl() const { return m_object != nullptr; }  // false for an object that can't be shown
    IUnknown* Get() const { return m_control.Get(); }
    ComPtr<IDispatch> Automation() const;

    HRESULT Activate(HWND window);
    void Deactivate();                   // it loses its window and stays as it is
    void FitWindow();                    // after the window got another size
    void Forget() { m_site->Forget(); }  // the holder, which ends first
    HWND GetWindow() const;              // the control's own; null while it isn't active
    void TakeFocus();

    // The active control sees keys before they become messages: true when it used this one.
    bool TakeKey(MSG& message);

private:
    ComPtr<IUnknown> m_control;
    ComPtr<IOleObject> m_object;
    ComPtr<CControlSite> m_site;
};
