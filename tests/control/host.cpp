/*
 * Plays the container that the tests put the control in. The DLL is loaded once, and objects are
 * made through its exported functions, as COM would do it. A CHost makes a window, a site that
 * answers for it and a control, and introduces the control to the site; Activate then opens the
 * control's window inside. The destructor takes the same steps back.
 */
#include "control/host.h"

#include <olectl.h>

#include "platform/module.h"

HMODULE ControlModule() {
    // Runs once, at the first use. OleInitialize holds for the calling thread alone, so hosts
    // belong on that thread.
    static const HMODULE module = [] {
        OleInitialize(nullptr);
        std::wstring folder = ModulePath();
        // Cuts off the file name. The DLL is expected one folder above that of the tests.
        folder.resize(folder.find_last_of(L'\\'));
        return LoadLibraryW((folder + L"\\..\\OvTrovel.DLL").c_str());
    }();
    return module;
}

ComPtr<IUnknown> CreateObject(REFCLSID id) {
    ComPtr<IClassFactory> factory;
    ComPtr<IUnknown> made;
    Check(Export<LPFNGETCLASSOBJECT>("DllGetClassObject")(id, IID_PPV_ARGS(factory.GetAddressOf())));
    Check(factory->CreateInstance(nullptr, IID_PPV_ARGS(made.GetAddressOf())));
    return made;
}

bool CanUnload() { return Export<LPFNCANUNLOADNOW>("DllCanUnloadNow")() == S_OK; }

HRESULT CSite::GetWindow(HWND* window) {
    *window = m_window;
    return S_OK;
}

// There is no frame to share menus or toolbars with, so the control gets the whole client area.
HRESULT CSite::GetWindowContext(IOleInPlaceFrame** frame, IOleInPlaceUIWindow** document, LPRECT place, LPRECT clip,
                                LPOLEINPLACEFRAMEINFO) {
    *frame = nullptr;
    *document = nullptr;
    GetClientRect(m_window, place);
    *clip = *place;
    return S_OK;
}

HRESULT CSite::Invoke(DISPID property, REFIID, LCID, WORD, DISPPARAMS*, VARIANT* result, EXCEPINFO*, UINT*) {
    CVariant value;
    // User mode means that the form is running, the opposite of being designed.
    if (property == DISPID_AMBIENT_USERMODE) value = CVariant(!isDesigner);
    if (property == DISPID_AMBIENT_DISPLAYNAME) value = CVariant(L"Plan1");
    if (property == DISPID_AMBIENT_FONT && font) value = CVariant(font.Get());
    *result = value.Detach();
    // An ambient property that isn't set counts as missing, which leaves the control to its own
    // default.
    return result->vt == VT_EMPTY ? DISP_E_MEMBERNOTFOUND : S_OK;
}

CHost::CHost()
    : window(CreateWindowExW(0, L"STATIC", L"", WS_OVERLAPPEDWINDOW | WS_VISIBLE, 0, 0, 500, 400, nullptr, nullptr,
                             nullptr, nullptr)),
      site(MakeObject<CSite>(window)) {
    Check(CreateObject(CLSID_Trovel).As(&control));
    As<IOleObject>()->SetClientSite(site.Get());
}

CHost::~CHost() {
    // A test may have let the control go already.
    if (control) {
        As<IOleObject>()->Close(OLECLOSE_NOSAVE);
        As<IOleObject>()->SetClientSite(nullptr);
    }
    DestroyWindow(window);
}

void CHost::Activate(LONG verb) {
    Check(As<IOleObject>()->DoVerb(verb, nullptr, site.Get(), 0, window, nullptr));
}

HWND CHost::ControlWindow() {
    HWND found = nullptr;
    As<IOleInPlaceObject>()->GetWindow(&found);
    return found;
}

ComPtr<CEventSink> CHost::Listen(std::function<void(DISPID event, DISPPARAMS& arguments)> handler) {
    auto sink = MakeObject<CEventSink>();
    // Set before Advise, so that no event can meet a sink without its handler.
    sink->handler = std::move(handler);
    ComPtr<IConnectionPoint> events;
    DWORD cookie = 0;
    Check(As<IConnectionPointContainer>()->FindConnectionPoint(DIID__ITrovelEvents, &events));
    Check(events->Advise(sink->Own(), &cookie));
    return sink;
}
