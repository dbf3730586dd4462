#include "platform/hosting/hosted_control.h"

#include "platform/com/bstr.h"
#include "platform/drawing/himetric.h"
#include "platform/module.h"

ComPtr<IUnknown> CreateControl(const std::wstring& identifier, const std::wstring& license) {
    CLSID id;
    const auto read = identifier.starts_with(L'{') ? &CLSIDFromString : &CLSIDFromProgID;
    ComPtr<IClassFactory> factory;
    ComPtr<IUnknown> control;
    if (FAILED(read(identifier.c_str(), &id)) ||
        FAILED(CoGetClassObject(id, CLSCTX_INPROC_SERVER, nullptr, IID_PPV_ARGS(&factory)))) {
        return nullptr;
    }
    ComPtr<IClassFactory2> licensed;
    if (!license.empty() && SUCCEEDED(factory.As(&licensed))) {
        licensed->CreateInstanceLic(nullptr, nullptr, __uuidof(IUnknown), CBstr(license).Get(),
                                    reinterpret_cast<void**>(control.GetAddressOf()));
    } else {
        factory->CreateInstance(nullptr, IID_PPV_ARGS(&control));
    }
    return control;
}

ComPtr<IUnknown> CreateOwnControl(REFCLSID id) {
    const auto getClassObject = reinterpret_cast<HRESULT(WINAPI*)(REFCLSID, REFIID, void**)>(
        GetProcAddress(ModuleInstance(), "DllGetClassObject"));
    ComPtr<IClassFactory> factory;
    ComPtr<IUnknown> control;
    if (getClassObject && SUCCEEDED(getClassObject(id, IID_PPV_ARGS(&factory)))) {
        factory->CreateInstance(nullptr, IID_PPV_ARGS(&control));
    }
    return control;
}

CHostedControl::CHostedControl(ComPtr<IUnknown> control, IControlHolder* holder)
    : m_control(std::move(control)), m_site(MakeObject<CControlSite>(holder)) {
    if (!m_control || FAILED(m_control.As(&m_object))) return;
    m_object->SetClientSite(m_site.Get());
    ComPtr<IPersistStreamInit> state;
    if (SUCCEEDED(m_control.As(&state))) state->InitNew();
}

CHostedControl::~CHostedControl() {
    Forget();
    if (!m_object) return;
    Deactivate();
    m_object->Close(OLECLOSE_NOSAVE);
    m_object->SetClientSite(nullptr);
}

ComPtr<IDispatch> CHostedControl::Automation() const {
    ComPtr<IDispatch> automation;
    if (m_control) m_control.As(&automation);
    return automation;
}

HRESULT CHostedControl::Activate(HWND window) {
    if (!m_object) return E_NOINTERFACE;
    m_site->SetWindow(window);
    FitWindow();
    RECT client;
    GetClientRect(window, &client);
    return m_object->DoVerb(OLEIVERB_INPLACEACTIVATE, nullptr, m_site.Get(), 0, window, &client);
}

void CHostedControl::Deactivate() {
    ComPtr<IOleInPlaceObject> inPlace;
    if (m_control && SUCCEEDED(m_control.As(&inPlace))) inPlace->InPlaceDeactivate();
}

void CHostedControl::FitWindow() {
    if (!m_object || !m_site->Window()) return;
    RECT client;
    GetClientRect(m_site->Window(), &client);
    SIZEL extent = PixelsToHimetric({client.right, client.bottom});
    m_object->SetExtent(DVASPECT_CONTENT, &extent);
    ComPtr<IOleInPlaceObject> inPlace;
    if (GetWindow() && SUCCEEDED(m_control.As(&inPlace))) inPlace->SetObjectRects(&client, &client);
}

HWND CHostedControl::GetWindow() const {
    ComPtr<IOleWindow> window;
    HWND handle = nullptr;
    if (!m_control || FAILED(m_control.As(&window)) || FAILED(window->GetWindow(&handle))) return nullptr;
    return handle;
}

void CHostedControl::TakeFocus() {
    const HWND control = GetWindow();
    if (control && GetFocus() != control && !IsChild(control, GetFocus())) SetFocus(control);
}

bool CHostedControl::TakeKey(MSG& message) {
    const ComPtr<IOleInPlaceActiveObject> active = m_site->Frame().ActiveObject();
    return active && message.message >= WM_KEYFIRST && message.message <= WM_KEYLAST &&
           IsChild(m_site->Window(), message.hwnd) && active->TranslateAccelerator(&message) == S_OK;
}
