#include "editors/user_editor.h"

#include "listwindow/hosting/ole_event.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_window.h"
#include "model/editor/editor_settings.h"
#include "platform/deferred_deletion.h"
#include "platform/drawing/gdi.h"
#include "platform/window/messages.h"

static const CWindowClass& HostClass() {
    static const CWindowClass host({.name = L"Kimbaret.Trovel.UserEditor"});
    return host;
}

CUserControl::CUserControl(const CEditorSettings& settings)
    : CWindowEventContainer(HostClass(), settings.controlID, settings.license) {}

std::shared_ptr<IHostedControl> CUserControl::Load(const CEditorSettings& settings) {
    if (settings.editType != UserEditorType || settings.controlID.empty()) return nullptr;
    std::shared_ptr<CUserControl> control(new CUserControl(settings), &End);
    return control->GetControl() ? control : nullptr;
}

void CUserControl::MakeWindow(HWND list) {
    if (GetWindow()) return;
    ShowIn(list, {});
    Hide(list);
}

void CUserControl::Paint(const VARIANT& value, HDC dc, RECT& room) const {
    const HWND control = GetControlWindow();
    if (!control) return;
    struct {
        HDC dc;
        RECT rect;
        CVariant value;
    } cell = {dc, room, CVariant(value)};
    const CSavedContext saved(dc);
    IntersectClipRect(dc, room.left, room.top, room.right, room.bottom);
    if (!SendMessageW(control, message::PaintUserEditor, 0, reinterpret_cast<LPARAM>(&cell))) return;
    if (RECT left; IntersectRect(&left, &room, &cell.rect)) {
        room = left;
    } else {
        room.right = room.left;
    }
}

void CUserControl::OnEvent(const CMethodInformation& event, DISPPARAMS& arguments) {
    if (!m_host) return;
    const ComPtr<IUnknown> holder = m_host->Keep();
    bool close = false;
    TellOleEvent(event, arguments,
                 [&](IDispatch* description) { close = m_host->TellOleEvent(GetControl().Get(), description); });
    if (close) CloseLater(Always);
}

// Not while the control is still in the middle of something.
void CUserControl::CloseLater(CloseWhen when) {
    if (m_host) PostMessageW(GetWindow(), message::EditClose, when, 0);
}

std::optional<LRESULT> CUserControl::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    if (message != message::EditClose) return CWindowEventContainer::ProcessWindowMessage(message, wParam, lParam);
    if (!m_host) return 0;
    if (wParam == Always) {
        m_host->End(false);
    } else if (const HWND focus = GetFocus(); GetAncestor(focus, GA_ROOT) == GetAncestor(GetWindow(), GA_ROOT)) {
        m_host->OnFocusLost(GetWindow(), focus);  // what the control drops down stands elsewhere
    }
    return 0;
}

bool CUserEditor::Open(HWND frame, const RECT& place, const VARIANT& value) {
    m_control = std::static_pointer_cast<CUserControl>(m_host.Settings().control);
    if (!m_control) return false;
    m_value = CVariant(value);
    m_control->SetEditor(&m_host);
    if (m_control->ShowIn(frame, place)) return true;
    Leave(frame);
    m_control.reset();
    return false;
}

bool CUserEditor::TakeKey(MSG& key) {
    if (m_control->TakeKey(key)) return true;
    const bool isTab = key.wParam == VK_TAB && m_host.List().Notifications().UsesTabKey();
    const bool endsEditing = key.wParam == VK_RETURN || key.wParam == VK_ESCAPE || isTab;
    if (key.message != WM_KEYDOWN || !endsEditing) return false;
    const ComPtr<IUnknown> holder = m_host.Keep();
    PROTECTDELETEDOBJECT protect;
    const WPARAM told = m_host.TellKey(key.message, key.wParam);
    if (told == VK_RETURN || told == VK_ESCAPE) {
        m_host.End(told == VK_ESCAPE);
    } else if (told) {
        m_host.PassToList(key.message, told, key.lParam);
    }
    return true;
}

// The host fills the control only when it has opened, and what is typed comes after that.
void CUserEditor::Insert(std::wstring_view text) {
    m_control->TakeFocus();
    const HWND focus = GetFocus();
    const HWND field = HasWindow(focus) ? focus : GetWindow();
    for (const wchar_t character : text) PostMessageW(field, WM_CHAR, character, 1);
}

void CUserEditor::Leave(HWND frame) {
    if (!m_control) return;
    m_control->SetEditor(nullptr);
    m_control->Hide(GetParent(frame));
}
