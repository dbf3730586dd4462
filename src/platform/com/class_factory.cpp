/*
 * Answers COM's calls on a factory that its own Release doesn't free: references and server locks
 * count for the module instead, so AddRef and Release return fixed numbers. CreateInstance checks
 * its arguments and leaves the making to the function given at construction.
 */
#include "platform/com/class_factory.h"

#include "platform/module.h"

HRESULT CClassFactory::QueryInterface(REFIID iid, void** found) {
    if (!found) return E_POINTER;
    *found = iid == IID_IUnknown || iid == IID_IClassFactory ? this : nullptr;
    if (!*found) return E_NOINTERFACE;
    AddRef();
    return S_OK;
}

ULONG CClassFactory::AddRef() {
    LockModule();
    return 2;
}

ULONG CClassFactory::Release() {
    UnlockModule();
    return 1;
}

HRESULT CClassFactory::CreateInstance(IUnknown* outer, REFIID iid, void** made) {
    if (!made) return E_POINTER;
    *made = nullptr;
    // An outer object needs the inner one's own IUnknown to control it, so no other interface may
    // be asked for here.
    if (outer && iid != IID_IUnknown) return CLASS_E_NOAGGREGATION;
    return m_create(outer, iid, made);
}

HRESULT CClassFactory::LockServer(BOOL lock) {
    lock ? LockModule() : UnlockModule();
    return S_OK;
}
