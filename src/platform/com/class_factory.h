// Makes the objects of one class for CoCreateInstance; it stands as long as the module does.
#pragma once

#include <new>

#include "platform/com/error.h"
#include "platform/com/object.h"

using CreateFunction = HRESULT (*)(IUnknown* outer, REFIID iid, void** made);

// `own` stands for the object itself, even inside an outer one. QueryInterface takes the caller's
// reference, then Release gives up the one from creation, so an object that lacks the interface
// goes away here.
template <class Object>
HRESULT CreateInstanceOf(IUnknown* outer, REFIID iid, void** made) {
    return Guarded([&] {
        auto* object = new Object;
        IUnknown* own = object->Own();
        // Must come before QueryInterface, so that the interface handed out already belongs to the
        // outer object.
        if (outer) object->PlaceInside(outer);
        HRESULT result = own->QueryInterface(iid, made);
        own->Release();
        return result;
    });
}

class CClassFactory final : public IClassFactory {
public:
    // Being constexpr, it lets a static factory be ready before any code of the module runs.
    explicit constexpr CClassFactory(CreateFunction create) : m_create(create) {}

    STDMETHODIMP QueryInterface(REFIID iid, void** found) override;
    STDMETHODIMP_(ULONG) AddRef() override;
    STDMETHODIMP_(ULONG) Release() override;
    STDMETHODIMP CreateInstance(IUnknown* outer, REFIID iid, void** made) override;
    STDMETHODIMP LockServer(BOOL lock) override;

private:
    CreateFunction m_create;
};
