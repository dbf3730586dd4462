#include "platform/hosting/window_container.h"

#include "platform/accessibility/accessible.h"
#include "platform/drawing/gdi.h"
#include "platform/window/map_rect.h"

CWindowEventContainer::CWindowEventContainer(const CWindowClass& kind, const std::wstring& identifier,
                                             const std::wstring& license)
    : m_kind(kind),
      m_control(
          std::make_unique<CHostedControl>(CreateControl(identifier, license), static_cast<IControlHolder*>(this))) {
    if (!m_control->IsControl()) return;
    m_sink = CControlSinkImpl::Connect(m_control->Get(), [this](const auto& event, DISPPARAMS& arguments) {
        OnEvent(event, arguments);
        return S_OK;
    });
}

CWindowEventContainer::~CWindowEventContainer() {
    if (m_sink) m_sink->Disconnect();
    m_control.reset();
    DestroyWindow();
}

void CWindowEventContainer::End(CWindowEventContainer* container) {
    container->ReturnFocus();
    if (!container->m_sink || !container->m_sink->IsBusy()) return delete container;
    container->m_sink->Disconnect();
    container->m_control->Forget();
    ShowWindow(container->GetWindow(), SW_HIDE);
    container->m_ending.Start(0);
}

ComPtr<IDispatch> CWindowEventContainer::GetControl() const {
    return m_control->IsControl() ? m_control->Automation() : nullptr;
}

bool CWindowEventContainer::ShowIn(HWND parent, const RECT& place, DWORD style) {
    if (!m_control->IsControl() || (!GetWindow() && !Create(m_kind, parent, place, style))) return false;
    if (GetParent(GetWindow()) != parent) SetParent(GetWindow(), parent);
    Move(place);
    if (!m_control->GetWindow() && FAILED(m_control->Activate(GetWindow()))) return false;
    ShowWindow(GetWindow(), SW_SHOWNA);
    return m_control->GetWindow() != nullptr;
}

void CWindowEventContainer::Move(const RECT& place) {
    const RECT now = PlaceInParent(GetWindow());
    if (!EqualRect(&now, &place)) MoveWindow(GetWindow(), place.left, place.top, Width(place), Height(place), TRUE);
}

void CWindowEventContainer::Hide(HWND parent) {
    if (!GetWindow()) return;
    ShowWindow(GetWindow(), SW_HIDE);
    SetParent(GetWindow(), parent);
}

void CWindowEventContainer::ReturnFocus() {
    const HWND window = GetWindow();
    if (window && IsChild(window, GetFocus())) SetFocus(GetParent(window));
}

std::optional<LRESULT> CWindowEventContainer::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    switch (message) {
        case WM_ERASEBKGND:
            return 1;
        case WM_SIZE:
            if (m_control) m_control->FitWindow();
            return 0;
        case WM_SETFOCUS:
            if (m_control) TakeFocus();
            return 0;
        case WM_GETOBJECT:
            return AnswerScreenReader(wParam, lParam, [this] { return MakeFrameElement(*this); });
        case WM_DESTROY:
            if (m_control) m_control->Deactivate();
            return 0;
    }
    return std::nullopt;
}
