// What scripts of strangers may do with the control: a browser switches the restrictions on.
#pragma once

#include "platform/com/object.h"
#include "platform/com/object_safety.h"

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
