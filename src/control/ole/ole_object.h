// The control as an object of its container: sited, sized, opened by verbs, closed, and told of the surroundings.
#pragma once

#include "control/ole/in_place_object.h"
#include "platform/com/object.h"

// How the container has to treat the control; the registry holds the same number.
constexpr DWORD ControlMiscStatus = OLEMISC_RECOMPOSEONRESIZE | OLEMISC_CANTLINKINSIDE | OLEMISC_INSIDEOUT |
                                    OLEMISC_ACTIVATEWHENVISIBLE | OLEMISC_SETCLIENTSITEFIRST;

// Serves two interfaces over state that mostly lies elsewhere: identity, core and in-place object
// are held by reference and must outlive it. A bare S_OK below accepts a call and does nothing,
// while E_NOTIMPL tells the container that the control takes no part.
class COleObject final : public CComPart<IOleObject, IOleControl> {
public:
    COleObject(CComIdentity& control, REFCLSID id, CControlCore& core, CInPlaceObject& inPlace)
        : CComPart(control), m_control(control), m_id(id), m_core(core), m_inPlace(inPlace) {}

    STDMETHODIMP SetClientSite(IOleClientSite* site) override;
    STDMETHODIMP GetClientSite(IOleClientSite** site) override;
    // The names are meant for the title of a separate window, which the control doesn't open, so
    // they are dropped.
    STDMETHODIMP SetHostNames(LPCOLESTR, LPCOLESTR) override { return S_OK; }
    STDMETHODIMP Close(DWORD save) override;
    STDMETHODIMP SetMoniker(DWORD, IMoniker*) override { return E_NOTIMPL; }
    STDMETHODIMP GetMoniker(DWORD, DWORD, IMoniker**) override { return E_NOTIMPL; }
    STDMETHODIMP InitFromData(IDataObject*, BOOL, DWORD) override { return E_NOTIMPL; }
    STDMETHODIMP GetClipboardData(DWORD, IDataObject**) override { return E_NOTIMPL; }
    STDMETHODIMP DoVerb(LONG verb, LPMSG, IOleClientSite*, LONG, HWND parent, LPCRECT place) override;
    STDMETHODIMP EnumVerbs(IEnumOLEVERB** verbs) override;
    // The control is no link to a source that could change behind it, so it counts as up to date
    // at any time.
    STDMETHODIMP Update() override { return S_OK; }
    STDMETHODIMP IsUpToDate() override { return S_OK; }
    STDMETHODIMP GetUserClassID(CLSID* id) override;
    STDMETHODIMP GetUserType(DWORD form, LPOLESTR* type) override;
    STDMETHODIMP SetExtent(DWORD aspect, SIZEL* extent) override;
    STDMETHODIMP GetExtent(DWORD aspect, SIZEL* extent) override;
    STDMETHODIMP Advise(IAdviseSink* sink, DWORD* cookie) override;
    STDMETHODIMP Unadvise(DWORD cookie) override;
    STDMETHODIMP EnumAdvise(IEnumSTATDATA** listeners) override;
    // The aspect is ignored: each one gets the same status.
    STDMETHODIMP GetMiscStatus(DWORD aspect, DWORD* status) override;
    STDMETHODIMP SetColorScheme(LOGPALETTE*) override { return E_NOTIMPL; }

    STDMETHODIMP GetControlInfo(CONTROLINFO*) override { return E_NOTIMPL; }
    STDMETHODIMP OnMnemonic(MSG*) override { return E_NOTIMPL; }
    // A later change of the container's font or colours is accepted but not taken over here.
    STDMETHODIMP OnAmbientPropertyChange(DISPID) override { return S_OK; }
    STDMETHODIMP FreezeEvents(BOOL) override { return S_OK; }  // the control raises its events all the same

private:
    HRESULT ShowProperties(HWND parent, LPCRECT place);

    CComIdentity& m_control;
    // Answer of GetUserClassID, and the key by which verbs and user type are looked up in the
    // registry.
    const CLSID m_id;
    CControlCore& m_core;
    CInPlaceObject& m_inPlace;
    ComPtr<IOleAdviseHolder> m_listeners;  // null until somebody listens
};
