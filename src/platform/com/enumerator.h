// Enumerators of COM: each goes through a snapshot of its own, whatever happens to the list meanwhile.
#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "platform/com/error.h"
#include "platform/com/object.h"
#include "platform/com/variant.h"

// How a held value leaves the snapshot: the caller owns what it gets.
inline HRESULT HandOut(const CVariant& held, VARIANT* out) {
    // The caller's memory may hold anything, and VariantCopy clears its target first, so it has to
    // be made a valid empty value.
    VariantInit(out);
    return VariantCopy(out, const_cast<VARIANT*>(&held.Get()));
}
template <class Interface>
HRESULT HandOut(const ComPtr<Interface>& held, Interface** out) {
    return held.CopyTo(out);
}

// The snapshot is never changed, so clones share it and differ only in their position. For another
// type of held value, a HandOut overload beside that type is enough.
template <class Enumerator, class Held, class Out>
class CEnumerator final : public CComObject<Enumerator> {
public:
    using Snapshot = std::shared_ptr<const std::vector<Held>>;

    explicit CEnumerator(Snapshot values, size_t next = 0) : m_values(std::move(values)), m_next(next) {}

    STDMETHODIMP Next(ULONG count, Out* out, ULONG* fetched) override {
        if (fetched) *fetched = 0;
        // COM lets the caller leave out `fetched` only when asking for a single value.
        if (!out || (count != 1 && !fetched)) return E_POINTER;
        ULONG given = 0;
        for (; given < count && m_next < m_values->size(); ++given, ++m_next) {
            HRESULT result = HandOut((*m_values)[m_next], out + given);
            // The values before this one are already the caller's and are counted in `fetched`;
            // the position stays at the one that failed.
            if (FAILED(result)) return result;
            if (fetched) *fetched = given + 1;
        }
        // With three values held, Next(2) gives two and S_OK; the next Next(2) gives one and
        // S_FALSE.
        return given == count ? S_OK : S_FALSE;
    }

    STDMETHODIMP Skip(ULONG count) override {
        // The position never passes the end, so this can't wrap. Skipping more than is left stops
        // at the end and answers S_FALSE.
        size_t left = m_values->size() - m_next;
        m_next += std::min<size_t>(count, left);
        return count <= left ? S_OK : S_FALSE;
    }

    STDMETHODIMP Reset() override {
        m_next = 0;
        return S_OK;
    }

    STDMETHODIMP Clone(Enumerator** clone) override {
        if (!clone) return E_POINTER;
        // The clone goes on from where this one stands, not from the start.
        return Guarded([&] { *clone = MakeObject<CEnumerator>(m_values, m_next).Detach(); });
    }

private:
    Snapshot m_values;
    size_t m_next;
};

// Held comes last because it is deduced from the argument; callers name just the interface and the
// type handed out.
template <class Enumerator, class Out, class Held>
ComPtr<Enumerator> Enumerate(std::vector<Held> values) {
    return MakeObject<CEnumerator<Enumerator, Held, Out>>(std::make_shared<const std::vector<Held>>(std::move(values)));
}

// What a collection's _NewEnum answers.
inline ComPtr<IUnknown> EnumerateVariants(std::vector<CVariant> values) {
    return Enumerate<IEnumVARIANT, VARIANT>(std::move(values));
}
