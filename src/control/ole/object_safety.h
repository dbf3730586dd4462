// What scripts of strangers may do with the control: a browser switches the restrictions on.
#pragma once

#include <objsafe.h>

#include "platform/com/object.h"

// The system's header forgets to say it.
__CRT_UUID_DECL(IObjectSafety, 0xCB5BDC81, 0x93C1, 0x11CF, 0x8F, 0x20, 0x00, 0x80, 0x5F, 0x2C, 0xD0, 0x64)

class CObjectSafety final : public CComPart<IObjectSafety> {
public:
    explicit CObjectSafety(CComIdentity& control) : CComPart(control), m_control(control) {}

    // While they are on, members that create objects or open files fail with E_ACCESSDENIED.
    bool IsRestricted() const { return m_options != 0; }

    STDMETHODIMP GetInterfaceSafetyOptions(REFIID iid, DWORD* supported, DWORD* enabled) override;
    STDMETHODIMP SetInterfaceSafetyOptions(REFIID iid, DWORD mask, DWORD enabled) override;

private:
    bool IsOffered(REFIID iid);

    CComIdentity& m_control;
    DWORD m_options = 0;
};
