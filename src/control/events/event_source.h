// Raises the events of the control: `m_events.Raise(event::MouseDown, button, shift, x, y);`
#pragma once

#include <array>
#include <span>
#include <tuple>
#include <utility>

#include "control/events/event_arguments.h"
#include "control/events/event_params.h"
#include "control/events/event_table.h"
#include "platform/com/connection_point.h"
#include "platform/com/object.h"

class CEventSource final : public CComPart<IConnectionPointContainer, IProvideClassInfo2> {
public:
    explicit CEventSource(CComIdentity& control) : CComPart(control) {}

    // Every sink hears `Event` first, then the event itself. What one of them changes, the next finds.
    // The control may be gone afterwards, unless the caller holds a reference.
    template <class... Parameters>
    void Raise(const Event<Parameters...>& event, std::type_identity_t<Parameters>... values) {
        if (m_events.IsIdle()) return;
        std::tuple<CEventArgument<Parameters>...> arguments(values...);
        std::apply([&](const auto&... each) { Deliver(event.id, {each.Get()...}); }, arguments);
    }

    // Null outside events.
    const CEventParams* Current() const { return m_current; }

    // Whether each listener allows that the property changes; and that it has.
    bool MayPropertyChange(DISPID property);
    void PropertyChanged(DISPID property);

    STDMETHODIMP EnumConnectionPoints(IEnumConnectionPoints** points) override;
    STDMETHODIMP FindConnectionPoint(REFIID outgoing, IConnectionPoint** point) override;
    STDMETHODIMP GetClassInfo(ITypeInfo** information) override;
    STDMETHODIMP GetGUID(DWORD kind, GUID* id) override;

private:
    void Deliver(DISPID event, std::vector<VARIANT> arguments);

    CConnectionPoint m_propertyChanges{*this, IID_IPropertyNotifySink};
    CConnectionPoint m_events{*this, DIID__ITrovelEvents};
    CEventParams* m_current = nullptr;
};
