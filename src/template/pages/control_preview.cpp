#include "template/pages/control_preview.h"

#include "platform/com/object_safety.h"

static void CopyRestrictions(IUnknown* from, IUnknown* to) {
    ComPtr<IObjectSafety> source, target;
    DWORD supported = 0, enabled = 0;
    if (from && SUCCEEDED(from->QueryInterface(IID_PPV_ARGS(&source))) &&
        SUCCEEDED(to->QueryInterface(IID_PPV_ARGS(&target))) &&
        SUCCEEDED(source->GetInterfaceSafetyOptions(IID_IDispatch, &supported, &enabled))) {
        target->SetInterfaceSafetyOptions(IID_IDispatch, supported, enabled);
    }
}

CControlPreview::~CControlPreview() {
    m_control = nullptr;
    m_host.reset();
    DestroyWindow();
}

ITrovel* CControlPreview::Open(HWND parent, const RECT& place, IUnknown* edited, DWORD style) {
    static const CWindowClass preview({.name = L"Kimbaret.Trovel.Preview"});
    if (!Create(preview, parent, place, WS_CHILD | WS_CLIPSIBLINGS | WS_CLIPCHILDREN | style)) return nullptr;
    m_host = std::make_unique<CHostedControl>(CreateOwnControl(CLSID_Trovel));
    if (!m_host->IsControl()) return nullptr;
    CopyRestrictions(edited, m_host->Get());
    if (FAILED(m_host->Activate(GetWindow()))) return nullptr;
    m_host->Get()->QueryInterface(IID_PPV_ARGS(&m_control));
    return m_control.Get();
}

std::optional<LRESULT> CControlPreview::ProcessWindowMessage(UINT message, WPARAM, LPARAM) {
    if (message == WM_ERASEBKGND) return 1;
    if (message == WM_SIZE && m_host) m_host->FitWindow();
    if (message == WM_DESTROY && m_host) m_host->Deactivate();
    return std::nullopt;
}
