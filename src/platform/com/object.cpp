#include "platform/com/object.h"

#include "platform/module.h"

CComIdentity::CComIdentity() { LockModule(); }

CComIdentity::~CComIdentity() { UnlockModule(); }

HRESULT CComIdentity::OwnUnknown::QueryInterface(REFIID iid, void** found) {
    if (!found) return E_POINTER;
    if (iid == IID_IUnknown) {
        *found = this;
        AddRef();
        return S_OK;
    }
    *found = m_object.FindInterface(iid);
    if (!*found) return E_NOINTERFACE;
    static_cast<IUnknown*>(*found)->AddRef();
    return S_OK;
}

ULONG CComIdentity::OwnUnknown::AddRef() { return InterlockedIncrement(&m_references); }

ULONG CComIdentity::OwnUnknown::Release() {
    ULONG left = InterlockedDecrement(&m_references);
    if (left == 0) {
        // References taken and given back while the object goes must not destroy it again.
        m_references = 1;
        delete &m_object;
        return 0;
    }
    return left;
}
