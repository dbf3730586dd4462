// Saves the control with the form that holds it, and brings it back.
#pragma once

#include "control/ole/control_core.h"
#include "platform/com/object.h"
#include "platform/drawing/icon_list.h"

class CPersistence final : public CComPart<IPersistStreamInit, IPersistStorage> {
public:
    CPersistence(CComIdentity& control, REFCLSID id, CControlCore& core, CIconList& icons)
        : CComPart(control), m_control(control), m_id(id), m_core(core), m_icons(icons) {}

    // Some properties depend on others, and wait with that while all of them are read.
    bool IsLoading() const { return m_isLoading; }

    STDMETHODIMP GetClassID(CLSID* id) override;
    STDMETHODIMP IsDirty() override { return m_core.IsDirty() ? S_OK : S_FALSE; }

    STDMETHODIMP InitNew() override;
    STDMETHODIMP Load(IStream* stream) override;
    STDMETHODIMP Save(IStream* stream, BOOL clearDirty) override;
    STDMETHODIMP GetSizeMax(ULARGE_INTEGER* size) override;

    STDMETHODIMP InitNew(IStorage*) override { return InitNew(); }
    STDMETHODIMP Load(IStorage* storage) override;
    STDMETHODIMP Save(IStorage* storage, BOOL sameAsLoad) override;
    STDMETHODIMP SaveCompleted(IStorage*) override { return S_OK; }
    STDMETHODIMP HandsOffStorage() override { return S_OK; }

private:
    void ReadProperties(IStream& stream);
    void WriteProperties(IStream& stream);

    CComIdentity& m_control;
    const CLSID m_id;
    CControlCore& m_core;
    CIconList& m_icons;
    bool m_isLoading = false;
};
