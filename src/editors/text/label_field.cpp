#include "editors/text/label_field.h"

#include <algorithm>

#include "appearance/caption/as_markup.h"
#include "appearance/caption/html_caption.h"
#include "editors/text/field_keys.h"
#include "listwindow/window_look.h"
#include "model/editor/editor_settings.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"
#include "platform/drawing/draw_text.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/text_alignment.h"

bool CLabelField::Open(HWND frame, const RECT& place, const VARIANT& value) {
    static const CWindowClass label({.name = L"Kimbaret.Trovel.LabelField"});
    m_value = CVariant(value);
    return Create(label, frame, place, WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS, 0, 0, ShownText().c_str());
}

std::wstring CLabelField::ShownText() const {
    return m_message.empty() ? VariantToText(m_host.Settings().GetCaption(m_value)) : m_message;
}

void CLabelField::Refresh() {
    SetWindowTextW(GetWindow(), ShownText().c_str());
    InvalidateRect(GetWindow(), nullptr, FALSE);
}

void CLabelField::Move(const RECT& place) {
    // Its colour fills the margins too.
    MoveWindow(GetWindow(), place.left - TextMargin, place.top, std::max(Width(place) + 2 * TextMargin, 0L),
               std::max(Height(place), 0), TRUE);
}

void CLabelField::SetValue(const VARIANT& value) {
    m_value = CVariant(value);
    m_message.clear();
    Refresh();
    // As the system's text fields tell it.
    SendMessageW(GetParent(GetWindow()), WM_COMMAND, MAKEWPARAM(0, EN_CHANGE), reinterpret_cast<LPARAM>(GetWindow()));
}

void CLabelField::Tell(std::wstring_view message) {
    m_message = message;
    Refresh();
}

void CLabelField::Insert(std::wstring_view text) {
    for (const wchar_t character : text) m_host.GiveKey(WM_CHAR, character, 1);
}

void CLabelField::OnPaint() {
    PAINTSTRUCT paint;
    const HDC dc = BeginPaint(GetWindow(), &paint);
    RECT rect;
    GetClientRect(GetWindow(), &rect);
    CWindowLook& look = m_host.LookOfList();
    const bool isSelected = LooksSelected();
    FillSolid(dc, rect, m_host.Look().back);
    if (isSelected) DrawColour(look.elements, look.settings.selBackColor, dc, rect);
    InflateRect(&rect, -TextMargin, 0);

    const CSelectObject font(dc, m_host.Look().font);
    SetBkMode(dc, TRANSPARENT);
    SetTextColor(dc, isSelected ? ColourValue(look.settings.selForeColor) : m_host.Look().text);
    const std::wstring text = ShownText();
    CHTMLCaption caption =
        CaptionOf(look, m_host.Look().hasMarkup && m_message.empty() ? text : AsMarkup(OnOneLine(text)),
                  AlignmentFlag(m_host.Look().alignment) | DT_END_ELLIPSIS);
    caption.ShowOnOneLine();
    const long height = caption.GetSize(dc).cy;
    rect.top = m_host.Look().FindTop(rect, height);
    rect.bottom = rect.top + height;
    caption.Draw(dc, rect);
    EndPaint(GetWindow(), &paint);
}

void CLabelField::OnKeyDown(WPARAM key, LPARAM data) {
    const CWindowWatch window(*this);
    key = m_host.TellKey(WM_KEYDOWN, key);
    if (!key || window.IsGone()) return;
    const bool isTyped =
        key != VK_TAB && MapVirtualKeyW(static_cast<UINT>(key), MAPVK_VK_TO_CHAR);  // comes as a character
    if (!isTyped && !m_host.IsWanted(key) && LeavesLabel(key, m_host.Settings().options)) {
        return m_host.PassToList(WM_KEYDOWN, key, data);
    }
    if (m_host.GiveKey(WM_KEYDOWN, key, data) || window.IsGone()) return;
    if (key == VK_RETURN || key == VK_ESCAPE) m_host.End(key == VK_ESCAPE);
}

std::optional<LRESULT> CLabelField::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    const ComPtr<IUnknown> holder = m_host.Keep();
    PROTECTDELETEDOBJECT protect;
    switch (message) {
        case WM_PAINT:
            OnPaint();
            return 0;
        case WM_ERASEBKGND:
            return 1;
        case WM_GETDLGCODE:
            return DLGC_WANTALLKEYS | DLGC_WANTARROWS | DLGC_WANTCHARS;
        case WM_KEYDOWN:
            OnKeyDown(wParam, lParam);
            return 0;
        case WM_CHAR: {
            const CWindowWatch window(*this);
            const WPARAM character = m_host.TellKey(message, wParam);
            const bool wasKey = character == VK_RETURN || character == VK_ESCAPE || character == VK_TAB;
            if (character && !wasKey && !window.IsGone()) m_host.GiveKey(message, character, lParam);
            return 0;
        }
        case WM_MOUSEWHEEL:
            if (m_host.GiveKey(message, wParam, lParam)) return 0;
            return std::nullopt;
        case WM_KEYUP:
        case WM_SYSKEYDOWN:
        case WM_SYSKEYUP:
            m_host.TellKey(message, wParam);
            return std::nullopt;
        case WM_LBUTTONDOWN:
        case WM_LBUTTONDBLCLK:
            SetFocus(GetWindow());
            return 0;
        case WM_SETFOCUS:
            RedrawWindow(GetParent(GetWindow()), nullptr, nullptr, RDW_INVALIDATE | RDW_ALLCHILDREN);
            return 0;
        case WM_KILLFOCUS:
            RedrawWindow(GetParent(GetWindow()), nullptr, nullptr, RDW_INVALIDATE | RDW_ALLCHILDREN);
            m_host.OnFocusLost(GetWindow(), reinterpret_cast<HWND>(wParam));
            return 0;
    }
    return std::nullopt;
}
