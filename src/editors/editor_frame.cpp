#include "editors/editor_frame.h"

#include <algorithm>
#include <utility>

#include "appearance/caption/plain_text.h"
#include "editors/editor_types.h"
#include "editors/faces/entry_image.h"
#include "listwindow/header/hidden_columns.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/editor/editor_settings.h"
#include "model/list_model.h"
#include "platform/accessibility/accessible.h"
#include "platform/deferred_deletion.h"
#include "platform/drawing/inplace_border.h"
#include "platform/track/push_button.h"
#include "platform/window/map_rect.h"
#include "platform/window/messages.h"

bool CEditorFrame::Open(const EditorPlace& place, ICellEditor& editor, const VARIANT& value) {
    static const CWindowClass frame({.name = L"Kimbaret.Trovel.EditorFrame"});
    m_place = place;
    m_back.Reset(CreateSolidBrush(place.look.back));
    if (!Create(frame, m_list.GetWindow(), place.rect, WS_CHILD | WS_CLIPSIBLINGS | WS_CLIPCHILDREN)) return false;
    m_value = CVariant(value);
    m_image = FindEntryImage(m_host.Settings(), value);
    m_editor = &editor;
    if (!editor.Open(GetWindow(), DrawSurroundings(nullptr), value)) return false;
    Move(place.rect);
    SetWindowPos(GetWindow(), HWND_TOP, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE | SWP_SHOWWINDOW);
    return true;
}

RECT CEditorFrame::Inside() const {
    RECT client;
    GetClientRect(GetWindow(), &client);
    return DrawInplaceBorder(nullptr, client, m_host.Settings().appearance);
}

void CEditorFrame::Move(const EditorPlace& place) {
    const EditorPlace before = std::exchange(m_place, place);  // the field still has its font
    const EditorLook& look = m_place.look;
    if (look.font != before.look.font) {
        SendMessageW(m_editor->GetWindow(), WM_SETFONT, reinterpret_cast<WPARAM>(look.font), FALSE);
    }
    SendMessageW(m_editor->GetWindow(), EM_SETREADONLY, m_host.IsLocked() || m_editor->IsReadOnly(), 0);
    if (look.back != before.look.back) m_back.Reset(CreateSolidBrush(look.back));
    Move(place.rect);
    RedrawWindow(GetWindow(), nullptr, nullptr, RDW_INVALIDATE | RDW_ALLCHILDREN);
}

void CEditorFrame::Move(RECT rect) {
    m_place.rect = rect;
    const long lowest = std::max(m_list.Layout().GetClient().cy, rect.bottom);
    rect.bottom = std::min(rect.top + m_editor->HeightFor(Height(rect)), lowest);
    MoveWindow(GetWindow(), rect.left, rect.top, Width(rect), Height(rect), TRUE);
    m_editor->Move(DrawSurroundings(nullptr));
}

RECT CEditorFrame::DrawSurroundings(HDC dc) const {
    RECT client;
    GetClientRect(GetWindow(), &client);
    RECT room = DrawInplaceBorder(dc, client, m_host.Settings().appearance);
    const CButtonStrip buttons(m_host.Settings(), room);
    const bool isDropped = m_editor && m_editor->IsDroppedDown();
    if (dc) buttons.Draw(dc, m_list.Look(), isDropped ? buttons.Own() : m_pressed);
    const EditorType& type = *FindEditorType(m_host.Settings().editType);
    if (type.hasSample) {
        type.drawBeside({.list = m_list.Look(),
                         .settings = m_host.Settings(),
                         .value = m_value,
                         .alignment = m_place.look.alignment,
                         .origin = m_host.OriginOfTexts()},
                        dc, room);
    }
    InflateRect(&room, -TextMargin, 0);
    DrawEntryImage(dc, m_list.Look().icons, m_image, m_place.look.alignment == RightAlignment, room);
    return room;
}

std::optional<LRESULT> CEditorFrame::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    const ComPtr<IUnknown> holder = m_host.Keep();
    PROTECTDELETEDOBJECT protect;
    switch (message) {
        case WM_ERASEBKGND:
            return 1;
        case WM_PAINT:
            OnPaint();
            return 0;
        case WM_CTLCOLOREDIT:
        case WM_CTLCOLORSTATIC: {
            const HDC dc = reinterpret_cast<HDC>(wParam);
            SetTextColor(dc, m_place.look.text);
            SetBkColor(dc, m_place.look.back);
            return reinterpret_cast<LRESULT>(m_back.Get());
        }
        case WM_COMMAND:
            if (HIWORD(wParam) != EN_CHANGE || !IsWindowVisible(GetWindow())) return std::nullopt;
            OnChange();
            return 0;
        case WM_MOUSEWHEEL:  // over a window beside the field
            if (m_editor->OnKey(message, wParam, lParam)) return 0;
            return std::nullopt;
        case WM_LBUTTONDOWN:
        case WM_LBUTTONDBLCLK:
            OnPress(PointFromParam(lParam));
            return 0;
        case WM_GETOBJECT:
            return AnswerScreenReader(wParam, lParam, [this] { return MakeElement(); });
        case WM_MOUSEMOVE:
            OnHover(PointFromParam(lParam));
            return 0;
        case WM_MOUSELEAVE:
            m_host.HoverButton(CButtonStrip::None, {});
            return 0;
    }
    return std::nullopt;
}

// Named as the column that is edited. The field in it is a window that answers for itself.
std::shared_ptr<CRootElement> CEditorFrame::MakeElement() {
    CListModel& model = m_list.Model();
    const CWindowListColumnInfo* column = model.columns.GetColumn(model.items.Focus().GetColumn());
    return MakeWindowElement(*this, column ? PlainCaption(*column) : L"", [this] {
        RECT room = Inside();
        const CButtonStrip buttons(m_host.Settings(), room);
        const std::vector<EditorButton>& own = m_host.Settings().buttons.All();
        std::vector<CElement::Ptr> parts;
        for (size_t button = 0; button < own.size(); button++) {
            const std::wstring& toolTip = own[button].toolTip;
            const std::wstring name = toolTip.empty() ? own[button].key : PlainTextOf(toolTip);
            parts.push_back(MakeButton(name, buttons.RectOf(static_cast<int>(button))));
        }
        if (buttons.Own() != CButtonStrip::None) parts.push_back(MakeButton(L"Open", buttons.RectOf(buttons.Own())));
        return parts;
    });
}

void CEditorFrame::OnChange() {
    m_value = m_editor->GetValue();
    const long before = std::exchange(m_image, FindEntryImage(m_host.Settings(), m_value));
    if (m_image != before || FindEditorType(m_host.Settings().editType)->hasSample) {
        InvalidateRect(GetWindow(), nullptr, FALSE);
    }
    Move(m_place.rect);  // its image, or the lines of its text, may need other room
    m_host.OnChanged();
    m_editor->OnTyped();
}

void CEditorFrame::OnPaint() {
    PAINTSTRUCT paint;
    const HDC dc = BeginPaint(GetWindow(), &paint);
    RECT client;
    GetClientRect(GetWindow(), &client);
    if (m_editor->LooksSelected()) {
        DrawColour(m_list.Look().elements, m_list.Look().settings.selBackColor, dc, client);
    } else {
        FillRect(dc, &client, m_back);
    }
    const CSelectObject font(dc, m_place.look.font);
    DrawSurroundings(dc);
    EndPaint(GetWindow(), &paint);
}

void CEditorFrame::OnPress(POINT point) {
    RECT room = Inside();
    const CButtonStrip buttons(m_host.Settings(), room);
    const int button = buttons.At(point);
    if (button == CButtonStrip::None) {
        SetFocus(m_editor->GetWindow());
        return;
    }
    if (buttons.IsDropDown(button)) return m_editor->DropDown();
    const CWindowWatch window(*this);
    const RECT place = buttons.RectOf(button);
    const auto show = [&](bool isPressed) {
        m_pressed = isPressed ? button : CButtonStrip::None;
        RedrawWindow(GetWindow(), &place, nullptr, RDW_INVALIDATE | RDW_UPDATENOW);
    };
    const auto result =
        track::TrackPushButton({.window = GetWindow(), .rect = place, .show = show}, m_list.MouseAndKeys());
    if (!window.IsGone() && result == track::PushResult::Clicked) m_host.ClickButton(button);
}

void CEditorFrame::OnHover(POINT point) {
    RECT room = Inside();
    const CButtonStrip buttons(m_host.Settings(), room);
    const int button = buttons.At(point);
    const RECT place = button == CButtonStrip::None ? RECT() : buttons.RectOf(button);
    TRACKMOUSEEVENT leave = {sizeof(leave), TME_LEAVE, GetWindow(), 0};
    TrackMouseEvent(&leave);
    m_host.HoverButton(button, MapRect(GetWindow(), m_list.GetWindow(), place));
}
