#include "platform/hosting/control_site.h"

#include <olectl.h>

#include <iterator>

#include "platform/com/variant.h"

static HRESULT Nothing(void* out, HRESULT code) {
    if (!out) return E_POINTER;
    *static_cast<void**>(out) = nullptr;
    return code;
}

static HRESULT GiveWindow(HWND window, HWND* out) {
    if (!out) return E_POINTER;
    *out = window;
    return window ? S_OK : E_FAIL;
}

void* CControlFrame::FindInterface(REFIID iid) {
    if (iid == __uuidof(IOleInPlaceUIWindow)) return static_cast<IOleInPlaceUIWindow*>(this);
    return CComObject::FindInterface(iid);
}

STDMETHODIMP CControlFrame::GetWindow(HWND* window) { return GiveWindow(m_window, window); }

STDMETHODIMP CControlFrame::SetActiveObject(IOleInPlaceActiveObject* active, LPCOLESTR) {
    m_active = active;
    return S_OK;
}

void CControlSite::SetWindow(HWND window) {
    m_window = window;
    m_frame->SetWindow(window);
}

STDMETHODIMP CControlSite::OnInPlaceDeactivate() {
    if (m_holder) m_holder->OnDeactivated();
    return S_OK;
}

STDMETHODIMP CControlSite::OnFocus(BOOL hasFocus) {
    if (m_holder) hasFocus ? m_holder->OnFocusGained() : m_holder->OnFocusLost();
    return S_OK;
}

STDMETHODIMP CControlSite::GetMoniker(DWORD, DWORD, IMoniker** moniker) { return Nothing(moniker, E_NOTIMPL); }

STDMETHODIMP CControlSite::GetContainer(IOleContainer** container) { return Nothing(container, E_NOINTERFACE); }

STDMETHODIMP CControlSite::GetExtendedControl(IDispatch** extended) { return Nothing(extended, E_NOTIMPL); }

STDMETHODIMP CControlSite::GetWindow(HWND* window) { return GiveWindow(m_window, window); }

STDMETHODIMP CControlSite::GetWindowContext(IOleInPlaceFrame** frame, IOleInPlaceUIWindow** document, LPRECT position,
                                            LPRECT clip, LPOLEINPLACEFRAMEINFO information) {
    if (!frame || !document || !position || !clip || !information) return E_POINTER;
    m_frame.CopyTo(frame);
    *document = nullptr;
    GetClientRect(m_window, position);
    *clip = *position;
    information->fMDIApp = FALSE;
    information->hwndFrame = m_window;
    information->haccel = nullptr;
    information->cAccelEntries = 0;
    return S_OK;
}

STDMETHODIMP CControlSite::GetTypeInfoCount(UINT* count) {
    if (!count) return E_POINTER;
    *count = 0;
    return S_OK;
}

STDMETHODIMP CControlSite::Invoke(DISPID member, REFIID, LCID, WORD flags, DISPPARAMS*, VARIANT* result, EXCEPINFO*,
                                  UINT*) {
    if (!(flags & DISPATCH_PROPERTYGET)) return DISP_E_MEMBERNOTFOUND;
    if (!result) return E_POINTER;
    const struct {
        DISPID member;
        CVariant value;
    } ambients[] = {
        {DISPID_AMBIENT_USERMODE, CVariant(true)},
        {DISPID_AMBIENT_UIDEAD, CVariant(false)},
        {DISPID_AMBIENT_BACKCOLOR, CVariant(static_cast<long>(GetSysColor(COLOR_WINDOW)))},
        {DISPID_AMBIENT_FORECOLOR, CVariant(static_cast<long>(GetSysColor(COLOR_WINDOWTEXT)))},
        {DISPID_AMBIENT_LOCALEID, CVariant(static_cast<long>(GetUserDefaultLCID()))},
        {DISPID_AMBIENT_DISPLAYNAME, CVariant(L"Trovel")},
    };
    for (const auto& ambient : ambients) {
        if (ambient.member != member) continue;
        *result = CVariant(ambient.value).Detach();
        return S_OK;
    }
    return DISP_E_MEMBERNOTFOUND;
}

STDMETHODIMP CControlSite::QueryService(REFGUID, REFIID, void** found) { return Nothing(found, E_NOINTERFACE); }
