// Hears every event of a control and passes it on by name, with its arguments.
#pragma once

#include <functional>
#include <map>
#include <string>

#include "platform/com/object.h"

class CControlEvents final : public CComObject<IDispatch> {
public:
    // Gets an event's name and its arguments; those that the control wants answered are references to a VARIANT.
    using Handler = std::function<HRESULT(const std::wstring& name, DISPPARAMS& arguments)>;

    // Listens until the returned object's Disconnect; a control without events gives null.
    static ComPtr<CControlEvents> Connect(IUnknown* control, Handler handler);
    void Disconnect();

    CControlEvents(ComPtr<ITypeInfo> events, REFIID iid, Handler handler)
        : m_events(std::move(events)), m_iid(iid), m_handler(std::move(handler)) {}

    STDMETHODIMP GetTypeInfoCount(UINT* count) override;
    STDMETHODIMP GetTypeInfo(UINT, LCID, ITypeInfo**) override { return E_NOTIMPL; }
    STDMETHODIMP GetIDsOfNames(REFIID, LPOLESTR*, UINT, LCID, DISPID*) override { return DISP_E_UNKNOWNNAME; }
    STDMETHODIMP Invoke(DISPID event, REFIID, LCID, WORD, DISPPARAMS* arguments, VARIANT*, EXCEPINFO*, UINT*) override;

protected:
    void* FindInterface(REFIID iid) override;

private:
    const std::wstring& NameOf(DISPID event);

    ComPtr<ITypeInfo> m_events;
    std::map<DISPID, std::wstring> m_names;  // asking for each event would take longer than the event
    IID m_iid;
    Handler m_handler;
    ComPtr<IConnectionPoint> m_point;
    DWORD m_cookie = 0;
};
