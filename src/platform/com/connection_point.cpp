/*
 * Keeps the sinks of one outgoing interface in numbered slots. Advise fills a slot and answers its
 * number as the cookie, Unadvise empties it, and EnumConnections copies the filled ones into a
 * snapshot. The list never shrinks, so a cookie stays good while others come and go.
 */
#include "platform/com/connection_point.h"

#include <olectl.h>

#include <algorithm>

#include "platform/com/enumerator.h"
#include "platform/com/error.h"

namespace {

// One entry of the snapshot; it holds the sink for as long as an enumerator needs it.
struct Connection {
    ComPtr<IUnknown> sink;
    DWORD cookie;
};

// Called by CEnumerator::Next for each entry. The caller must release pUnk.
HRESULT HandOut(const Connection& held, CONNECTDATA* out) {
    out->dwCookie = held.cookie;
    return held.sink.CopyTo(&out->pUnk);
}

}  // namespace

HRESULT CConnectionPoint::QueryInterface(REFIID iid, void** found) {
    if (!found) return E_POINTER;
    *found = iid == IID_IUnknown || iid == IID_IConnectionPoint ? this : nullptr;
    if (!*found) return E_NOINTERFACE;
    AddRef();
    return S_OK;
}

HRESULT CConnectionPoint::GetConnectionInterface(IID* outgoing) {
    if (!outgoing) return E_POINTER;
    *outgoing = m_outgoing;
    return S_OK;
}

HRESULT CConnectionPoint::GetConnectionPointContainer(IConnectionPointContainer** container) {
    if (!container) return E_POINTER;
    *container = &m_container;
    m_container.AddRef();
    return S_OK;
}

HRESULT CConnectionPoint::Advise(IUnknown* sink, DWORD* cookie) {
    if (!sink || !cookie) return E_POINTER;
    *cookie = 0;
    return Guarded([&]() -> HRESULT {
        ComPtr<IUnknown> outgoing;
        // What is stored is the outgoing interface itself, not the pointer that came in: ForEach
        // casts it to the sink's type without asking again.
        if (FAILED(sink->QueryInterface(m_outgoing, reinterpret_cast<void**>(outgoing.GetAddressOf()))))
            return CONNECT_E_CANNOTCONNECT;
        // A free slot is taken before the list grows. With cookies 1, 2 and 3 given out,
        // Unadvise(2) empties slot 1, and the next Advise answers 2 again.
        auto slot = std::find(m_sinks.begin(), m_sinks.end(), nullptr);
        if (slot == m_sinks.end()) slot = m_sinks.emplace(slot);
        *slot = std::move(outgoing);
        *cookie = static_cast<DWORD>(slot - m_sinks.begin()) + 1;
        return S_OK;
    });
}

HRESULT CConnectionPoint::Unadvise(DWORD cookie) {
    // Cookie 0 is never given out; it is what a failed Advise leaves. An empty slot counts as not
    // connected, so a second Unadvise with the same cookie fails.
    if (cookie == 0 || cookie > m_sinks.size() || !m_sinks[cookie - 1]) return CONNECT_E_NOCONNECTION;
    // Letting the sink go may call back into this point.
    ComPtr<IUnknown> sink = std::move(m_sinks[cookie - 1]);
    return S_OK;
}

HRESULT CConnectionPoint::EnumConnections(IEnumConnections** connections) {
    if (!connections) return E_POINTER;
    return Guarded([&] {
        std::vector<Connection> connected;
        for (size_t slot = 0; slot < m_sinks.size(); ++slot)
            if (m_sinks[slot]) connected.push_back({m_sinks[slot], static_cast<DWORD>(slot + 1)});
        *connections = Enumerate<IEnumConnections, CONNECTDATA>(std::move(connected)).Detach();
    });
}
