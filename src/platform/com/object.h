// Counted COM objects: a class names the interfaces it offers; counting, identity and aggregation come with them.
//
//     class CClock : public CComObject<IClock, IPersist> { … };
//     ComPtr<CClock> clock = MakeObject<CClock>(arguments…);
#pragma once

#include <windows.h>
#include <ocidl.h>
#include <oleidl.h>

#include <type_traits>
#include <utility>

#include "platform/com/com_ptr.h"

// The identity and the count of one object, alone or inside an outer object.
class CComIdentity {
public:
    CComIdentity(const CComIdentity&) = delete;
    CComIdentity& operator=(const CComIdentity&) = delete;

    // What the object itself is, whatever surrounds it.
    IUnknown* Own() { return &m_own; }
    // What a host takes it for: the outer object, or itself.
    IUnknown* Controlling() { return m_controlling; }
    // Only before anybody else holds a reference: a constructor hands out none.
    void PlaceInside(IUnknown* outer) { m_controlling = outer; }

protected:
    CComIdentity();
    virtual ~CComIdentity();

    // The interface with that identifier, not counted; null when the object doesn't offer it.
    virtual void* FindInterface(REFIID iid) = 0;

private:
    class OwnUnknown final : public IUnknown {
    public:
        explicit OwnUnknown(CComIdentity& object) : m_object(object) {}
        STDMETHODIMP QueryInterface(REFIID iid, void** found) override;
        STDMETHODIMP_(ULONG) AddRef() override;
        STDMETHODIMP_(ULONG) Release() override;

    private:
        CComIdentity& m_object;
        LONG m_references = 1;
    };

    OwnUnknown m_own{*this};
    IUnknown* m_controlling = &m_own;
};

namespace interfaces {

// A base that serves an interface names it in `Interface`; any other base is the interface.
template <class Base, class = void>
struct ServedBy {
    using Type = Base;
};
template <class Base>
struct ServedBy<Base, std::void_t<typename Base::Interface>> {
    using Type = typename Base::Interface;
};

template <class Shorter, class Served>
bool Extends(REFIID iid) {
    if constexpr (std::is_base_of_v<Shorter, Served>) return iid == __uuidof(Shorter);
    return false;
}

// Whoever offers an interface also answers to the shorter ones that it extends.
template <class Base>
void* FindIn(Base* base, REFIID iid) {
    using Served = typename ServedBy<Base>::Type;
    bool answers = iid == __uuidof(Served) || Extends<IDispatch, Served>(iid) || Extends<IPersist, Served>(iid) ||
                   Extends<IOleWindow, Served>(iid) || Extends<IOleInPlaceObject, Served>(iid) ||
                   Extends<IViewObject, Served>(iid) || Extends<IViewObject2, Served>(iid) ||
                   Extends<IProvideClassInfo, Served>(iid);
    return answers ? static_cast<Served*>(base) : nullptr;
}

template <class... Bases, class Object>
void* FindAmong(Object* object, REFIID iid) {
    void* found = nullptr;
    ((found = FindIn<Bases>(object, iid)) || ...);
    return found;
}

}  // namespace interfaces

template <class... Bases>
class CComObject : public CComIdentity, public Bases... {
public:
    STDMETHODIMP QueryInterface(REFIID iid, void** found) final { return Controlling()->QueryInterface(iid, found); }
    STDMETHODIMP_(ULONG) AddRef() final { return Controlling()->AddRef(); }
    STDMETHODIMP_(ULONG) Release() final { return Controlling()->Release(); }

protected:
    void* FindInterface(REFIID iid) override { return interfaces::FindAmong<Bases...>(this, iid); }
};

// Interfaces that an object offers through a member of its own; the member has no identity but its owner's.
template <class... Bases>
class CComPart : public Bases... {
public:
    explicit CComPart(CComIdentity& owner) : m_owner(owner) {}
    CComPart(const CComPart&) = delete;

    STDMETHODIMP QueryInterface(REFIID iid, void** found) final {
        return m_owner.Controlling()->QueryInterface(iid, found);
    }
    STDMETHODIMP_(ULONG) AddRef() final { return m_owner.Controlling()->AddRef(); }
    STDMETHODIMP_(ULONG) Release() final { return m_owner.Controlling()->Release(); }

    // For the owner's FindInterface.
    void* FindInterface(REFIID iid) { return interfaces::FindAmong<Bases...>(this, iid); }

private:
    CComIdentity& m_owner;
};

template <class Object, class... Arguments>
ComPtr<Object> MakeObject(Arguments&&... arguments) {
    return Adopt(new Object(std::forward<Arguments>(arguments)...));
}
