// The sinks that hosts have connected to one outgoing interface of an object.
#pragma once

#include <vector>

#include "platform/com/object.h"

class CConnectionPoint final : public IConnectionPoint {
public:
    // The point lives in its container and keeps it alive: it counts there.
    CConnectionPoint(IConnectionPointContainer& container, REFIID outgoing)
        : m_container(container), m_outgoing(outgoing) {}

    // Calls each sink that is connected when its turn comes; a sink may disconnect itself, and others, meanwhile.
    // Sinks that connect while this runs are left to the next time.
    template <class Sink, class Call>
    void ForEach(Call&& call) {
        ComPtr<IConnectionPointContainer> alive(&m_container);
        size_t slots = m_sinks.size();
        for (size_t slot = 0; slot < slots; ++slot) {
            ComPtr<IUnknown> sink = m_sinks[slot];
            if (sink) call(*static_cast<Sink*>(sink.Get()));
        }
    }
    bool IsIdle() const { return m_sinks.empty(); }  // nobody has ever connected
    REFIID Outgoing() const { return m_outgoing; }

    STDMETHODIMP QueryInterface(REFIID iid, void** found) override;
    STDMETHODIMP_(ULONG) AddRef() override { return m_container.AddRef(); }
    STDMETHODIMP_(ULONG) Release() override { return m_container.Release(); }
    STDMETHODIMP GetConnectionInterface(IID* outgoing) override;
    STDMETHODIMP GetConnectionPointContainer(IConnectionPointContainer** container) override;
    STDMETHODIMP Advise(IUnknown* sink, DWORD* cookie) override;
    STDMETHODIMP Unadvise(DWORD cookie) override;
    STDMETHODIMP EnumConnections(IEnumConnections** connections) override;

private:
    IConnectionPointContainer& m_container;
    IID m_outgoing;
    // Each holds the outgoing interface; the cookie is the slot's number from 1, and a free slot is used again.
    std::vector<ComPtr<IUnknown>> m_sinks;
};
