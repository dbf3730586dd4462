#include "platform/hosting/control_events.h"

#include "platform/com/error.h"

ComPtr<CControlSinkImpl> CControlSinkImpl::Connect(IUnknown* control, Handler handler) {
    std::optional<CInterfaceInformation> events = CInterfaceInformation::Load(control);
    ComPtr<IConnectionPointContainer> points;
    if (!events || FAILED(control->QueryInterface(IID_PPV_ARGS(&points)))) return nullptr;
    auto sink = MakeObject<CControlSinkImpl>(std::move(*events), std::move(handler));
    if (FAILED(points->FindConnectionPoint(sink->m_events.GetIdentifier(), &sink->m_point)) ||
        FAILED(sink->m_point->Advise(static_cast<IDispatch*>(sink.Get()), &sink->m_cookie))) {
        return nullptr;
    }
    return sink;
}

void CControlSinkImpl::Disconnect() {
    if (m_point) m_point->Unadvise(m_cookie);
    m_point.Reset();
    if (!IsBusy()) m_handler = nullptr;
}

void* CControlSinkImpl::FindInterface(REFIID iid) {
    return iid == m_events.GetIdentifier() ? static_cast<IDispatch*>(this) : CComObject::FindInterface(iid);
}

STDMETHODIMP CControlSinkImpl::GetTypeInfoCount(UINT* count) {
    if (!count) return E_POINTER;
    *count = 0;
    return S_OK;
}

STDMETHODIMP CControlSinkImpl::Invoke(DISPID event, REFIID, LCID, WORD, DISPPARAMS* arguments, VARIANT*, EXCEPINFO*,
                                      UINT*) {
    if (!arguments) return E_POINTER;
    const ComPtr<IDispatch> alive(this);
    m_calls++;
    const HRESULT result = Guarded([&]() -> HRESULT {
        const CMethodInformation* method = m_point ? m_events.FindMethod(event) : nullptr;
        return method ? m_handler(*method, *arguments) : S_OK;
    });
    m_calls--;
    return result;
}
