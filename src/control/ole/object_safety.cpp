/*
 * Answers a host that asks which safety restrictions the control supports and that switches them
 * on or off, with one set of options kept for the whole object, whichever offered interface is
 * named.
 */
#include "control/ole/object_safety.h"

static constexpr DWORD supportedOptions = INTERFACESAFE_FOR_UNTRUSTED_CALLER | INTERFACESAFE_FOR_UNTRUSTED_DATA;

bool CObjectSafety::IsOffered(REFIID iid) {
    ComPtr<IUnknown> found;
    return SUCCEEDED(m_control.Controlling()->QueryInterface(iid, reinterpret_cast<void**>(found.GetAddressOf())));
}

HRESULT CObjectSafety::GetInterfaceSafetyOptions(REFIID iid, DWORD* supported, DWORD* enabled) {
    if (!supported || !enabled) return E_POINTER;
    const bool isOffered = IsOffered(iid);
    *supported = isOffered ? supportedOptions : 0;
    *enabled = isOffered ? m_options : 0;
    return isOffered ? S_OK : E_NOINTERFACE;
}

HRESULT CObjectSafety::SetInterfaceSafetyOptions(REFIID iid, DWORD mask, DWORD enabled) {
    if (!IsOffered(iid)) return E_NOINTERFACE;
    if (mask & ~supportedOptions) return E_FAIL;
    // Bits outside the mask keep their state: with options 1, mask 2 and enabled 2 the result is
    // 3.
    m_options = (m_options & ~mask) | (enabled & mask);
    return S_OK;
}
