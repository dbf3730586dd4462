// Hears every event of a control and passes it on with what the control tells of it.
#pragma once

#include <functional>

#include "platform/com/object.h"
#include "platform/hosting/interface_information.h"

class CControlSinkImpl final : public CComObject<IDispatch> {
public:
    // The arguments stand in the system's order, the last one first.
    using Handler = std::function<HRESULT(const CMethodInformation& event, DISPPARAMS& arguments)>;

    // Listens until the returned object's Disconnect; a control without events gives null.
    static ComPtr<CControlSinkImpl> Connect(IUnknown* control, Handler handler);
    void Disconnect();
    bool IsBusy() const { return m_calls > 0; }  // inside of an event

    CControlSinkImpl(CInterfaceInformation events, Handler handler)
        : m_events(std::move(events)), m_handler(std::move(handler)) {}

    STDMETHODIMP GetTypeInfoCount(UINT* count) override;
    STDMETHODIMP GetTypeInfo(UINT, LCID, ITypeInfo**) override { return E_NOTIMPL; }
    STDMETHODIMP GetIDsOfNames(REFIID, LPOLESTR*, UINT, LCID, DISPID*) override { return DISP_E_UNKNOWNNAME; }
    STDMETHODIMP Invoke(DISPID event, REFIID, LCID, WORD, DISPPARAMS* arguments, VARIANT*, EXCEPINFO*, UINT*) override;

protected:
    void* FindInterface(REFIID iid) override;

private:
    CInterfaceInformation m_events;
    Handler m_handler;
    int m_calls = 0;
    ComPtr<IConnectionPoint> m_point;
    DWORD m_cookie = 0;
};
