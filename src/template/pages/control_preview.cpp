#include "template/pages/control_preview.h"

CControlPreview::~CControlPreview() {
    m_control = nullptr;
    m_host.reset();
    DestroyWindow();
}

ITrovel* CControlPreview::Open(HWND parent, const RECT& place, DWORD style) {
    static const CWindowClass preview({.name = L"Kimbaret.Trovel.Preview"});
    if (!Create(preview, parent, place, WS_CHILD | WS_CLIPSIBLINGS | WS_CLIPCHILDREN | style)) return nullptr;
    m_host = std::make_unique<CHostedControl>(CreateOwnControl(CLSID_Trovel));
    if (!m_host->IsControl() || FAILED(m_host->Activate(GetWindow()))) return nullptr;
    m_host->Get()->QueryInterface(IID_PPV_ARGS(&m_control));
    return m_control.Get();
}

std::optional<LRESULT> CControlPreview::ProcessWindowMessage(UINT message, WPARAM, LPARAM) {
    if (message == WM_ERASEBKGND) return 1;
    if (message == WM_SIZE && m_host) m_host->FitWindow();
    if (message == WM_DESTROY && m_host) m_host->Deactivate();
    return std::nullopt;
}
