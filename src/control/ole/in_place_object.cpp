/*
 * Takes the control through the states of an OLE object that is active in place: active with a
 * window, then with the user interface as well, and back. Activate asks the site, opens the window
 * where the container wants it and may go on to the user interface, which gaining the focus also
 * brings about. Leaving runs the other way, user interface first. Calls to the container can lead
 * back into this object, so flags change before many of them and local references keep alive what
 * they use.
 */
#include "control/ole/in_place_object.h"

#include <olectl.h>

#include <utility>

#include "control/key_state.h"

HRESULT CInPlaceObject::Activate(bool withUserInterface) {
    // The container may end all this, and the control, in any of the calls below.
    ComPtr<IOleInPlaceActiveObject> alive(this);
    if (!m_isActive) {
        auto site = m_core.SiteAs<IOleInPlaceSite>();
        // A refusal is S_FALSE, which counts as success for SUCCEEDED, hence the comparison with
        // S_OK.
        if (!site || site->CanInPlaceActivate() != S_OK) return OLE_E_NOT_INPLACEACTIVE;
        HRESULT result = site->OnInPlaceActivate();
        if (FAILED(result)) return result;
        m_isActive = true;
        m_site = site;
    }

    // A reference of its own, since a deactivation during the calls below empties m_site.
    auto site = m_site;
    HWND parent = nullptr;
    RECT place = {}, clip = {};
    OLEINPLACEFRAMEINFO keys = {};
    keys.cb = sizeof(keys);
    HRESULT result = site->GetWindow(&parent);
    if (SUCCEEDED(result)) result = site->GetWindowContext(&m_frame, &m_document, &place, &clip, &keys);
    // The container may have deactivated the control in the calls above; then no window is opened.
    if (SUCCEEDED(result) && m_isActive && !m_core.Window().Handle() && !m_core.Window().Open(parent, place))
        result = E_FAIL;
    if (FAILED(result)) {
        // The container has already heard OnInPlaceActivate, and this gives it the matching
        // OnInPlaceDeactivate.
        InPlaceDeactivate();
        return result;
    }
    SetObjectRects(&place, &clip);
    ShowWindow(m_core.Window().Handle(), SW_SHOW);
    if (m_core.Site()) m_core.Site()->ShowObject();
    return withUserInterface ? ActivateUserInterface() : S_OK;
}

HRESULT CInPlaceObject::ActivateUserInterface() {
    if (m_hasUserInterface || !m_isActive) return S_OK;
    // Set before the call, because taking the focus below can come back here through FocusChanged,
    // which then returns at once. A refusal takes it back.
    m_hasUserInterface = true;
    HRESULT result = m_site->OnUIActivate();
    if (FAILED(result)) {
        m_hasUserInterface = false;
        return result;
    }
    HWND window = m_core.Window().Handle(), focus = GetFocus();
    // A focus already on a child of the window stays there.
    if (window && focus != window && !IsChild(window, focus)) SetFocus(window);
    TellFrames(this);
    return S_OK;
}

void CInPlaceObject::TellFrames(IOleInPlaceActiveObject* active) {
    const wchar_t* name = active ? L"Trovel" : nullptr;
    // Copies, since a deactivation during the calls below resets the members.
    ComPtr<IOleInPlaceFrame> frame = m_frame;
    ComPtr<IOleInPlaceUIWindow> document = m_document;
    for (IOleInPlaceUIWindow* window : {static_cast<IOleInPlaceUIWindow*>(frame.Get()), document.Get()}) {
        if (!window) continue;
        window->SetActiveObject(active, name);
        // Null says that the control needs no room for tools, so the container can keep its own in
        // place.
        if (active) window->SetBorderSpace(nullptr);
    }
}

void CInPlaceObject::FocusChanged(bool hasFocus) {
    ComPtr<IOleInPlaceActiveObject> alive(this);
    // The site hears of real changes only, but each report of a focus gained tries to activate the
    // user interface.
    const bool isNew = std::exchange(m_hasFocus, hasFocus) != hasFocus;
    if (auto site = m_core.SiteAs<IOleControlSite>(); site && isNew) site->OnFocus(hasFocus);
    if (hasFocus) ActivateUserInterface();
}

HRESULT CInPlaceObject::GetWindow(HWND* window) {
    if (!window) return E_POINTER;
    *window = m_core.Window().Handle();
    return *window ? S_OK : E_UNEXPECTED;
}

HRESULT CInPlaceObject::InPlaceDeactivate() {
    if (!m_isActive) return S_OK;
    ComPtr<IOleInPlaceActiveObject> alive(this);
    // This comes first, as it still needs the frame, the document and the site that are let go
    // below.
    UIDeactivate();
    // Off before the window closes, so that a call back into this method during that returns at
    // once.
    m_isActive = false;
    m_core.Window().Close();
    m_frame.Reset();
    m_document.Reset();
    if (auto site = std::exchange(m_site, nullptr)) site->OnInPlaceDeactivate();
    return S_OK;
}

HRESULT CInPlaceObject::UIDeactivate() {
    if (!std::exchange(m_hasUserInterface, false)) return S_OK;
    ComPtr<IOleInPlaceActiveObject> alive(this);
    TellFrames(nullptr);
    if (auto site = m_site) site->OnUIDeactivate(FALSE);
    return S_OK;
}

HRESULT CInPlaceObject::SetObjectRects(LPCRECT place, LPCRECT clip) {
    if (!place || !clip) return E_POINTER;
    HWND window = m_core.Window().Handle();
    if (!window) return S_OK;
    RECT visible;
    IntersectRect(&visible, place, clip);
    HRGN region = nullptr;  // the whole window
    if (!EqualRect(&visible, place)) {
        // A region counts from the window's own corner. A place from (10, 10) to (110, 60) with a
        // clip from (0, 0) to (60, 100) leaves (10, 10) to (60, 60), which becomes (0, 0) to (50,
        // 50).
        OffsetRect(&visible, -place->left, -place->top);
        region = CreateRectRgnIndirect(&visible);
    }
    // The system owns the region from here on, so it isn't deleted. A null region removes an
    // earlier clip.
    SetWindowRgn(window, region, TRUE);
    SetWindowPos(window, nullptr, place->left, place->top, place->right - place->left, place->bottom - place->top,
                 SWP_NOZORDER | SWP_NOACTIVATE);
    return S_OK;
}

HRESULT CInPlaceObject::OnWindowMessage(UINT message, WPARAM wParam, LPARAM lParam, LRESULT* result) {
    if (!result) return E_POINTER;
    HWND window = m_core.Window().Handle();
    if (!window) return S_FALSE;
    *result = SendMessageW(window, message, wParam, lParam);
    return S_OK;
}

// The key is offered in turn to a control within the window, to the window itself by normal
// dispatch, and to the container's site. S_FALSE leaves it to the caller.
HRESULT CInPlaceObject::TranslateAccelerator(LPMSG message) {
    if (!message) return E_POINTER;
    ComPtr<IOleInPlaceActiveObject> alive(this);
    if (m_core.Window().TakeKey(*message)) return S_OK;
    if (m_core.Window().WantsKey(*message)) {
        TranslateMessage(message);
        DispatchMessageW(message);
        return S_OK;
    }
    auto site = m_core.SiteAs<IOleControlSite>();
    return site && site->TranslateAccelerator(message, ShiftState()) == S_OK ? S_OK : S_FALSE;
}

// Losing the document window ends the user interface only; the control stays active in place with
// its window open.
HRESULT CInPlaceObject::OnDocWindowActivate(BOOL activate) { return activate ? S_OK : UIDeactivate(); }
