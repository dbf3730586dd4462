/*
 * Delivers events and property notifications to the connected sinks, and answers the COM queries
 * by which a host finds the connection points and the type information. Deliver receives the
 * arguments that Raise has converted, reverses them and copies them afresh for each sink, so that
 * a value which one sink overwrites reaches the next only if it was passed by reference. While a
 * sink is called, m_current points to the arguments that it hears.
 */
#include "control/events/event_source.h"

#include <olectl.h>

#include <algorithm>

#include "platform/com/enumerator.h"
#include "platform/com/error.h"
#include "platform/com/host_call.h"
#include "platform/com/script_value.h"
#include "platform/com/type_library.h"

namespace {

// What one sink gets: its own copies of the values, and references to the variables of the control.
class CSinkArguments {
public:
    explicit CSinkArguments(std::span<const VARIANT> arguments) : m_copies(arguments.size()) {
        for (size_t i = 0; i < arguments.size(); ++i) {
            // The new elements are zeroed, which means VT_EMPTY; VariantCopy needs that because it
            // clears its target first. Of a VT_BYREF argument it copies just the pointer.
            VariantCopy(&m_copies[i], const_cast<VARIANT*>(&arguments[i]));
            MakeReadable(m_copies[i].vt == (VT_BYREF | VT_VARIANT) ? *m_copies[i].pvarVal : m_copies[i]);
        }
        m_parameters.rgvarg = m_copies.data();
        m_parameters.cArgs = static_cast<UINT>(m_copies.size());
    }
    ~CSinkArguments() {
        // Clearing a VT_BYREF copy leaves the variable behind it alone.
        for (VARIANT& copy : m_copies) VariantClear(&copy);
    }
    CSinkArguments(const CSinkArguments&) = delete;

    DISPPARAMS& Get() { return m_parameters; }

private:
    std::vector<VARIANT> m_copies;
    DISPPARAMS m_parameters = {};
};

void Call(IDispatch& sink, DISPID event, DISPPARAMS& arguments) {
    // A sink that fails keeps the event from nobody else.
    CallHost([&] {
        sink.Invoke(event, IID_NULL, LOCALE_USER_DEFAULT, DISPATCH_METHOD, &arguments, nullptr, nullptr, nullptr);
    });
}

}  // namespace

void CEventSource::Deliver(DISPID event, std::vector<VARIANT> arguments) {
    // The { key, shift } of KeyDown becomes { shift, key }, and Argument(0) finds the key at index
    // 2 - 1 - 0 = 1.
    std::reverse(arguments.begin(), arguments.end());  // automation passes the last parameter first
    const VARIANT number = CVariant(event).Get();
    m_events.ForEach<IDispatch>([&](IDispatch& sink) {
        // Both calls run while current describes own, so a handler of Any can already read and
        // change the arguments of the event that follows.
        CSinkArguments announced({&number, 1}), own(arguments);
        CEventParams current(m_current, event, own.Get());
        Call(sink, event::Any, announced.Get());
        Call(sink, event, own.Get());
    });
}

bool CEventSource::MayPropertyChange(DISPID property) {
    bool may = true;
    // After one S_FALSE the remaining sinks are not asked. Any other result, a failure too, counts
    // as consent.
    m_propertyChanges.ForEach<IPropertyNotifySink>(
        [&](IPropertyNotifySink& sink) { may = may && sink.OnRequestEdit(property) != S_FALSE; });
    return may;
}

void CEventSource::PropertyChanged(DISPID property) {
    m_propertyChanges.ForEach<IPropertyNotifySink>([&](IPropertyNotifySink& sink) { sink.OnChanged(property); });
}

HRESULT CEventSource::EnumConnectionPoints(IEnumConnectionPoints** points) {
    if (!points) return E_POINTER;
    return Guarded([&] {
        std::vector<ComPtr<IConnectionPoint>> both{&m_propertyChanges, &m_events};
        *points = Enumerate<IEnumConnectionPoints, IConnectionPoint*>(std::move(both)).Detach();
    });
}

HRESULT CEventSource::FindConnectionPoint(REFIID outgoing, IConnectionPoint** point) {
    if (!point) return E_POINTER;
    *point = nullptr;
    for (CConnectionPoint* candidate : {&m_propertyChanges, &m_events})
        if (candidate->Outgoing() == outgoing) *point = candidate;
    if (!*point) return CONNECT_E_NOCONNECTION;
    (*point)->AddRef();
    return S_OK;
}

HRESULT CEventSource::GetClassInfo(ITypeInfo** information) {
    if (!information) return E_POINTER;
    return Guarded([&] {
        *information = TypeInfoOf(CLSID_Trovel).Detach();
        return *information ? S_OK : TYPE_E_ELEMENTNOTFOUND;
    });
}

HRESULT CEventSource::GetGUID(DWORD kind, GUID* id) {
    if (!id) return E_POINTER;
    const bool isEvents = kind == GUIDKIND_DEFAULT_SOURCE_DISP_IID;
    *id = isEvents ? DIID__ITrovelEvents : GUID_NULL;
    return isEvents ? S_OK : E_FAIL;
}
