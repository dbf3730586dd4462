/*
 * Shares the room of an open editor between its buttons, then finds and paints them by index. The
 * constructor cuts each rectangle from the caller's room, so what is left of it stays for the rest
 * of the editor. Indexes follow the order of the settings, with the editor's own button last; hit
 * testing and drawing rely on that. The settings are kept by reference and must outlive the strip.
 */
#include "editors/button_strip.h"

#include <algorithm>

#include "appearance/caption/caption_host.h"
#include "appearance/skin/themed_parts.h"
#include "cells/list_look.h"
#include "editors/editor_types.h"
#include "model/editor/editor_settings.h"
#include "platform/com/bstr.h"
#include "platform/drawing/aligned.h"
#include "platform/drawing/icon_list.h"
#include "platform/drawing/picture.h"

namespace {

// Takes a strip off one side and shrinks the room by it: from 0 to 50, a width of 17 at the right
// gives 33 to 50 and leaves 0 to 33. A width beyond the room is cut down to it, so later buttons
// may end up empty.
RECT Cut(RECT& room, long width, bool isAtRight) {
    RECT place = room;
    width = std::min<long>(width, Width(room));
    if (isAtRight) {
        place.left = room.right -= width;
    } else {
        place.right = room.left += width;
    }
    return place;
}

// In the middle, and made smaller where the button has no room for it.
RECT PlaceOf(SIZE picture, RECT button) {
    InflateRect(&button, -1, -1);
    const SIZE room = {std::max(Width(button), 0), std::max(Height(button), 0)};
    // Both sides shrink by the same factor, and the second test sees what the first has left: 32 x
    // 16 in a room of 16 x 16 becomes 16 x 8.
    if (picture.cx > room.cx) picture = {room.cx, MulDiv(picture.cy, room.cx, picture.cx)};
    if (picture.cy > room.cy) picture = {MulDiv(picture.cx, room.cy, picture.cy), room.cy};
    return CentredIn(button, picture);
}

// An object, the name of one of the control's pictures, or the number of an icon.
void DrawImage(const EditorButton& button, HDC dc, const RECT& place, IListLook& look) {
    const VARIANT& given = button.picture;
    ComPtr<IPicture> picture;
    if ((given.vt == VT_DISPATCH || given.vt == VT_UNKNOWN) && given.punkVal) {
        given.punkVal->QueryInterface(IID_PPV_ARGS(&picture));
    }
    if (picture) return RenderPicture(dc, PlaceOf(PictureSize(picture.Get()), place), picture.Get());
    // A number wins over a name. It counts from 1, and is passed on as an index from 0.
    if (button.image || given.vt != VT_BSTR || !SysStringLen(given.bstrVal)) {
        look.Icons().DrawIcon(button.image - 1, dc, place);
        return;
    }
    const std::wstring name(ViewOf(given.bstrVal));
    IHTMLCaptionHost& pictures = look.CaptionHost();
    pictures.DrawPicture(dc, PlaceOf(pictures.GetPictureSize(name), place), name, true);
}

}  // namespace

CButtonStrip::CButtonStrip(const CEditorSettings& settings, RECT& room) : m_settings(settings) {
    const EditorType* type = FindEditorType(settings.editType);
    m_hasOwn =
        type && type->button != OwnButton::None && (type->button != OwnButton::DropDown || settings.dropDownVisible);
    // Its own button is cut first to get the outermost place at the right, but stored last so that
    // the others keep their indexes from the settings.
    const RECT own = m_hasOwn ? Cut(room, GetSystemMetrics(SM_CXVSCROLL), true) : RECT();
    for (const EditorButton& button : settings.buttons.All()) {
        m_places.push_back(Cut(room, settings.buttonWidth, button.isAtRight));
    }
    if (m_hasOwn) m_places.push_back(own);
}

// A button that got no room has an empty rectangle, which contains no point, so it can't be hit.
int CButtonStrip::At(POINT point) const {
    const auto found = std::ranges::find_if(m_places, [&](const RECT& place) { return PtInRect(&place, point); });
    return found == m_places.end() ? None : static_cast<int>(found - m_places.begin());
}

bool CButtonStrip::IsDropDown(int button) const {
    // The type needs no null check: m_hasOwn is set just where one was found.
    return IsOwn(button) && FindEditorType(m_settings.editType)->button == OwnButton::DropDown;
}

void CButtonStrip::Draw(HDC dc, IListLook& look, int pressed) const {
    for (int i = 0; i < static_cast<int>(m_places.size()); i++) {
        RECT place = m_places[i];
        if (IsRectEmpty(&place)) continue;
        const bool isPressed = i == pressed;
        const bool isDropDown = IsDropDown(i);
        const ThemedPart part = isDropDown  ? isPressed ? ThemedPart::DropDownButtonPressed : ThemedPart::DropDownButton
                                : isPressed ? ThemedPart::EditorButtonPressed
                                            : ThemedPart::EditorButton;
        if (!DrawThemedPart(look.VisualThemes(), part, dc, place)) {
            const UINT kind = isDropDown ? DFC_SCROLL : DFC_BUTTON;
            DrawFrameControl(dc, &place, kind,
                             (isDropDown ? DFCS_SCROLLDOWN : DFCS_BUTTONPUSH) | (isPressed ? DFCS_PUSHED : 0));
        }
        if (isDropDown) continue;
        if (isPressed) OffsetRect(&place, 1, 1);
        if (!IsOwn(i)) {
            DrawImage(m_settings.buttons.All()[i], dc, place, look);
            continue;
        }
        const int before = SetBkMode(dc, TRANSPARENT);
        const COLORREF colour = SetTextColor(dc, GetSysColor(COLOR_BTNTEXT));
        DrawTextW(dc, L"...", 3, &place, DT_SINGLELINE | DT_CENTER | DT_VCENTER);
        SetTextColor(dc, colour);
        SetBkMode(dc, before);
    }
}
