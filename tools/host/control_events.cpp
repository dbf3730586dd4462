/*
 * Listens to a control's events and passes them on by name. Connect() finds the default event
 * interface in the control's type information and registers a sink for it; from then on the
 * control calls Invoke(), which looks up the name, calls the handler and stores its answers in the
 * caller's variables. Disconnect() ends this.
 */
#include "host/control_events.h"

#include "host/arguments.h"
#include "platform/com/bstr.h"
#include "platform/com/error.h"

// The interface that the class names as its default for events.
static ComPtr<ITypeInfo> EventsOf(ITypeInfo* control) {
    TYPEATTR* attributes = nullptr;
    Check(control->GetTypeAttr(&attributes));
    // The count is copied because the attributes are gone after their release.
    UINT count = attributes->cImplTypes;
    control->ReleaseTypeAttr(attributes);
    for (UINT i = 0; i < count; ++i) {
        // Both flags are needed, as the default interface for calls has the first without the
        // second.
        constexpr int wanted = IMPLTYPEFLAG_FDEFAULT | IMPLTYPEFLAG_FSOURCE;
        int flags = 0;
        HREFTYPE reference;
        ComPtr<ITypeInfo> events;
        if (SUCCEEDED(control->GetImplTypeFlags(i, &flags)) && (flags & wanted) == wanted &&
            SUCCEEDED(control->GetRefTypeOfImplType(i, &reference)) &&
            SUCCEEDED(control->GetRefTypeInfo(reference, &events))) {
            return events;
        }
    }
    return nullptr;
}

static IID IdentifierOf(ITypeInfo* type) {
    TYPEATTR* attributes = nullptr;
    Check(type->GetTypeAttr(&attributes));
    IID iid = attributes->guid;
    type->ReleaseTypeAttr(attributes);
    return iid;
}

ComPtr<CControlEvents> CControlEvents::Connect(IUnknown* control, Handler handler) {
    ComPtr<IProvideClassInfo> description;
    ComPtr<IConnectionPointContainer> points;
    // A control that doesn't describe itself or offers no events gives nullptr rather than an
    // error.
    if (FAILED(control->QueryInterface(IID_PPV_ARGS(&description))) ||
        FAILED(control->QueryInterface(IID_PPV_ARGS(&points)))) {
        return nullptr;
    }
    ComPtr<ITypeInfo> type;
    Check(description->GetClassInfo(&type));
    ComPtr<ITypeInfo> events = EventsOf(type.Get());
    if (!events) return nullptr;
    IID iid = IdentifierOf(events.Get());
    auto sink = MakeObject<CControlEvents>(events, iid, std::move(handler));
    Check(points->FindConnectionPoint(iid, &sink->m_point));
    Check(sink->m_point->Advise(static_cast<IDispatch*>(sink.Get()), &sink->m_cookie));
    return sink;
}

void CControlEvents::Disconnect() {
    // The control holds a reference to the sink until this call. Resetting the point makes a
    // second call do nothing.
    if (m_point) m_point->Unadvise(m_cookie);
    m_point.Reset();
}

void* CControlEvents::FindInterface(REFIID iid) {
    // The control asks for its own event interface, whose calls all arrive through IDispatch.
    return iid == m_iid ? static_cast<IDispatch*>(this) : CComObject::FindInterface(iid);
}

// Empty for an event that the control doesn't describe.
const std::wstring& CControlEvents::NameOf(DISPID event) {
    // A failed lookup leaves its empty name in the map, so the type information is asked once per
    // event.
    const auto [known, isNew] = m_names.try_emplace(event);
    CBstr name;
    UINT names = 0;
    if (isNew && SUCCEEDED(m_events->GetNames(event, name.Out(), 1, &names)) && names) known->second = name.Text();
    return known->second;
}

STDMETHODIMP CControlEvents::GetTypeInfoCount(UINT* count) {
    if (!count) return E_POINTER;
    *count = 0;
    return S_OK;
}

STDMETHODIMP CControlEvents::Invoke(DISPID event, REFIID, LCID, WORD, DISPPARAMS* arguments, VARIANT*, EXCEPINFO*,
                                    UINT*) {
    if (!arguments) return E_POINTER;
    return Guarded([&]() -> HRESULT {
        const std::wstring& name = NameOf(event);
        if (name.empty()) return DISP_E_MEMBERNOTFOUND;
        CReferencedArguments passed(*arguments);
        HRESULT result = m_handler(name, passed.Get());
        // Answers are stored only when the handler succeeded.
        return FAILED(result) ? result : passed.StoreBack();
    });
}
