/*
 * Carries out the container's requests to the control as an embedded object: takes its site, runs
 * verbs, keeps its size and closes it. Activation and deactivation go to the in-place object,
 * while site, extent, window and dirty state lie in the core that the parts of the control share.
 * The holder of the listeners is made at the first Advise, so the other methods check it for null.
 */
#include "control/ole/ole_object.h"

#include <olectl.h>

HRESULT COleObject::SetClientSite(IOleClientSite* site) {
    // Holds a reference of its own, since the container may drop its last one during the calls
    // below.
    ComPtr<IOleObject> alive(this);
    // A container may forget to deactivate the control, which must not come back in that one's window.
    if (site != m_core.Site()) m_inPlace.InPlaceDeactivate();
    // Comes after the deactivation, which thus still runs with the old site in the core.
    m_core.SetSite(site);
    if (!site) m_core.Window().Close();
    return S_OK;
}

HRESULT COleObject::GetClientSite(IOleClientSite** site) {
    if (!site) return E_POINTER;
    *site = m_core.Site();
    // The caller gets a reference that it has to release; without a site it gets null and S_OK.
    if (*site) (*site)->AddRef();
    return S_OK;
}

HRESULT COleObject::Close(DWORD save) {
    ComPtr<IOleObject> alive(this);
    m_inPlace.InPlaceDeactivate();
    m_core.Window().Close();
    // OLECLOSE_PROMPTSAVE is handled like OLECLOSE_SAVEIFDIRTY: a changed control is saved with no
    // question.
    if (save != OLECLOSE_NOSAVE && m_core.IsDirty()) {
        if (m_core.Site()) m_core.Site()->SaveObject();
        if (m_listeners) m_listeners->SendOnSave();
    }
    if (m_listeners) m_listeners->SendOnClose();
    m_core.viewer = {};
    return S_OK;
}

HRESULT COleObject::DoVerb(LONG verb, LPMSG, IOleClientSite*, LONG, HWND parent, LPCRECT place) {
    switch (verb) {
        case OLEIVERB_PRIMARY:
            if (m_core.IsDesignMode()) return ShowProperties(parent, place);
            return m_inPlace.Activate(true);
        case OLEIVERB_UIACTIVATE:
            return m_inPlace.Activate(true);
        case OLEIVERB_SHOW:
        case OLEIVERB_INPLACEACTIVATE:
            return m_inPlace.Activate(false);
        case OLEIVERB_HIDE:
            m_inPlace.UIDeactivate();
            ShowWindow(m_core.Window().Handle(), SW_HIDE);
            return S_OK;
        case OLEIVERB_PROPERTIES:
            return ShowProperties(parent, place);
        case OLEIVERB_OPEN:  // in a window apart from the container, which it has none of
        case OLEIVERB_DISCARDUNDOSTATE:
            return S_OK;
        default:
            return E_NOTIMPL;
    }
}

HRESULT COleObject::ShowProperties(HWND parent, LPCRECT place) {
    // The container's own property frame comes first. Only S_OK counts as shown: with another
    // code, or with no such site, the control opens a frame itself.
    auto site = m_core.SiteAs<IOleControlSite>();
    if (site && site->ShowPropertyFrame() == S_OK) return S_OK;

    ComPtr<ISpecifyPropertyPages> pageSource;
    HRESULT result = m_control.Controlling()->QueryInterface(IID_PPV_ARGS(pageSource.GetAddressOf()));
    CAUUID pages = {};
    if (SUCCEEDED(result)) result = pageSource->GetPages(&pages);
    if (FAILED(result)) return result;
    IUnknown* control = m_control.Controlling();
    result = OleCreatePropertyFrame(parent, place ? place->left : 0, place ? place->top : 0, L"Trovel", 1, &control,
                                    pages.cElems, pages.pElems, LOCALE_USER_DEFAULT, 0, nullptr);
    // GetPages took the array from the COM task allocator and leaves it to its caller, so it is
    // freed whether or not the frame opened.
    CoTaskMemFree(pages.pElems);
    return result;
}

// The verbs come from the registry entries of the class, not from DoVerb, so the two have to be
// kept in step.
HRESULT COleObject::EnumVerbs(IEnumOLEVERB** verbs) { return verbs ? OleRegEnumVerbs(m_id, verbs) : E_POINTER; }

HRESULT COleObject::GetUserClassID(CLSID* id) {
    if (!id) return E_POINTER;
    *id = m_id;
    return S_OK;
}

HRESULT COleObject::GetUserType(DWORD form, LPOLESTR* type) {
    return type ? OleRegGetUserType(m_id, form, type) : E_POINTER;
}

HRESULT COleObject::SetExtent(DWORD aspect, SIZEL* extent) {
    if (aspect != DVASPECT_CONTENT) return E_FAIL;
    if (!extent) return E_POINTER;
    m_core.SetExtent(*extent);
    return S_OK;
}

HRESULT COleObject::GetExtent(DWORD aspect, SIZEL* extent) {
    if (aspect != DVASPECT_CONTENT) return E_FAIL;
    if (!extent) return E_POINTER;
    *extent = m_core.Extent();
    return S_OK;
}

HRESULT COleObject::Advise(IAdviseSink* sink, DWORD* cookie) {
    // A failure here leaves the holder null, and the next Advise tries again.
    HRESULT result = m_listeners ? S_OK : CreateOleAdviseHolder(&m_listeners);
    return SUCCEEDED(result) ? m_listeners->Advise(sink, cookie) : result;
}

HRESULT COleObject::Unadvise(DWORD cookie) { return m_listeners ? m_listeners->Unadvise(cookie) : OLE_E_NOCONNECTION; }

HRESULT COleObject::EnumAdvise(IEnumSTATDATA** listeners) {
    if (!listeners) return E_POINTER;
    *listeners = nullptr;
    return m_listeners ? m_listeners->EnumAdvise(listeners) : E_FAIL;
}

HRESULT COleObject::GetMiscStatus(DWORD, DWORD* status) {
    if (!status) return E_POINTER;
    *status = ControlMiscStatus;
    return S_OK;
}
