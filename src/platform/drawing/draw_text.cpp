#include "platform/drawing/draw_text.h"

#include <optional>

#include "platform/drawing/text_font_info.h"
#include "platform/drawing/vertical_text.h"

namespace {

thread_local CTextProbe* activeProbe = nullptr;

void DrawPlain(std::wstring_view text, HDC dc, RECT& rect, UINT flags, bool vertical) {
    if (vertical) {
        DrawVerticalText(text, dc, rect, flags);
    } else {
        DrawTextW(dc, text.data(), static_cast<int>(text.size()), &rect, flags);
    }
}

// Disabled texts look pressed into the surface: a light copy one pixel right and below, the text in grey above it.
void DrawEmbossed(std::wstring_view text, HDC dc, const RECT& rect, UINT flags, bool vertical, TextState state) {
    const COLORREF before = SetTextColor(dc, GetSysColor(COLOR_3DHILIGHT));
    RECT light = rect;
    OffsetRect(&light, 1, 1);
    DrawPlain(text, dc, light, flags, vertical);
    SetTextColor(dc, GetSysColor(state == TextState::Disabled ? COLOR_BTNSHADOW : COLOR_GRAYTEXT));
    RECT dark = rect;
    DrawPlain(text, dc, dark, flags, vertical);
    SetTextColor(dc, before);
}

}  // namespace

void DrawTextExt(std::wstring_view text, HDC dc, RECT& rect, UINT flags, const TextFontInfo* info, TextState state) {
    if (text.empty()) {
        if (flags & DT_CALCRECT) rect = {rect.left, rect.top, rect.left, rect.top};
    } else {
        std::optional<SelectTextFont> font;
        if (info) font.emplace(dc, *info);
        const bool vertical = info && info->vertical;
        if (state == TextState::Enabled || flags & DT_CALCRECT) {
            DrawPlain(text, dc, rect, flags, vertical);
        } else {
            DrawEmbossed(text, dc, rect, flags, vertical, state);
        }
    }
    if (activeProbe && PtInRect(&rect, activeProbe->Point())) activeProbe->OnText(text, dc, rect, flags);
}

CTextProbe::CTextProbe(POINT point) : m_point(point), m_before(activeProbe) { activeProbe = this; }
CTextProbe::~CTextProbe() { activeProbe = m_before; }
