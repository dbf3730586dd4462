/*
 * Measures and paints the band that describes the filter, on the screen and on paper, and handles
 * its close button. GetHeight and Paint both wrap the words to the room that TakeButton leaves, so
 * a change to one has to be made in the other. Painting and AimAt share GetCloseRect, so the
 * button is pressed where it is seen. A finished click empties the prompt and then clears the
 * filter.
 */
#include "listwindow/filter/filter_bar.h"

#include <algorithm>

#include "appearance/caption/html_caption.h"
#include "appearance/skin/themed_parts.h"
#include "listwindow/filter/filtering.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/list_model.h"
#include "platform/dpi.h"
#include "platform/drawing/pattern_line.h"
#include "platform/drawing/system_colour.h"
#include "platform/drawing/text_alignment.h"
#include "platform/track/push_button.h"

namespace {

// Pixels at 96 DPI
constexpr int ButtonWidth = 21;
constexpr int GlyphSize = 14;
constexpr int TextEdges = 6;  // above and below the words, together
constexpr int Overlap = 3;    // of the words and the prompt above them

}  // namespace

std::wstring CFilterBar::GetDescription() const {
    return settings.caption.empty() ? m_list.Model().filter.Describe() : settings.caption;
}

CHTMLCaption CFilterBar::MakeCaption(int width) const {
    const UINT format = BeginningFlags(m_list.Look().settings.rightToLeft);
    CHTMLCaption caption = CaptionOf(m_list.Look(), GetDescription(), format);
    caption.WrapWords(width);
    return caption;
}

int CFilterBar::GetHeight() {
    if (!m_list.Model().filter.IsShown()) return 0;
    if (settings.height >= 0) return DPIScaleY(settings.height);
    RECT room = m_list.Layout().Areas().list;
    // Only the width of this room matters further on; the height just sets the limit of half the
    // list.
    const int most = Height(room) / 2;
    TakeButton(room);
    int height = 0;
    if (CHTMLCaption caption = MakeCaption(Width(room)); !caption.GetText().empty()) {
        const CScreenContext dc;
        const CSelectObject font(dc, FontHandle(settings.font.Get()));
        height = std::max<int>(caption.GetSize(dc).cy, m_prompt.GetTextHeight()) + DPIScaleY(TextEdges);
    }
    const int prompt = m_prompt.GetHeight();
    // At 96 DPI, words 14 pixels high make 20 with their edges, and a prompt of 22 brings that to
    // 20 + 22 - 3 = 39. Without words the sum would be 19, less than the prompt itself, so the
    // maximum below gives 22.
    if (prompt) height += prompt - DPIScaleY(Overlap);
    return std::min(std::max(height, prompt), most);
}

void CFilterBar::PaintBackground(HDC dc, const RECT& band) const {
    const CWindowLook& look = m_list.Look();
    const bool isUsual = settings.backColor == SystemColour(COLOR_BTNFACE);
    // The theme is used only while the colour is the default one; any other choice of the user
    // wins over it.
    if (isUsual && DrawThemedPart(look.VisualThemes(), ThemedPart::FilterBar, dc, band)) return;
    DrawGround(look.elements, settings.backColor, look.settings.backColor, dc, band);
    if (ColourIdentifier(settings.backColor)) return;
    // The solid line lies under the dotted one, so that the list's background shows between the
    // dots.
    DrawLineH(dc, band.left, band.right, band.top, ColourValue(look.settings.backColor));
    DrawLineH(dc, band.left, band.right, band.top, ColourValue(look.settings.gridLineColor), LinePattern::Dots);
}

void CFilterBar::Paint(HDC dc, const RECT& band, const ColumnAreas&) {
    PaintBackground(dc, band);
    RECT room = band;
    // In a band lower than the prompt the room becomes empty instead of turning upside down.
    room.top = std::min(room.top + m_prompt.GetHeight(), room.bottom);
    TakeButton(room);
    {
        const CSelectObject font(dc, FontHandle(settings.font.Get()));
        const COLORREF before = SetTextColor(dc, ColourValue(settings.foreColor));
        // MakeCaption is given the same width as in GetHeight, so that the lines break alike.
        MakeCaption(Width(room)).Draw(dc, room);
        SetTextColor(dc, before);
    }
    PaintCloseButton(dc, GetCloseRect(band), false);
}

int CFilterBar::GetPaperHeight() {
    if (!m_list.Model().filter.IsShown() || settings.height == 0) return 0;
    constexpr int Edges = 4;
    const CScreenContext dc;
    const CSelectObject font(dc, FontHandle(settings.font.Get()));
    TEXTMETRICW line;
    GetTextMetricsW(dc, &line);
    // On paper there is one line, whatever height is set for the screen; only a height of 0 leaves
    // the band out. PaintOnPaper therefore doesn't wrap the words.
    return line.tmHeight + Edges;
}

void CFilterBar::PaintOnPaper(HDC dc, const RECT& band, const ColumnAreas&) {
    const CSelectObject font(dc, FontHandle(settings.font.Get()));
    // Black on paper, not the colour set for the screen.
    const COLORREF before = SetTextColor(dc, RGB(0, 0, 0));
    CaptionOf(m_list.Look(), GetDescription(), BeginningFlags(m_list.Look().settings.rightToLeft)).Draw(dc, band);
    SetTextColor(dc, before);
}

RECT CFilterBar::TakeButton(RECT& band) const {
    RECT button = band;
    // A band from 0 to 500 gives a button of 21 pixels from 0 to 21 and keeps 21 to 500; from
    // right to left the button is 479 to 500. A band narrower than the button is used up, but its
    // width doesn't fall below 0.
    const LONG width = std::min(DPIScaleX(ButtonWidth), Width(band));
    if (m_list.Look().settings.rightToLeft) {
        button.left = band.right -= width;
    } else {
        button.right = band.left += width;
    }
    return button;
}

RECT CFilterBar::GetCloseRect(RECT band) const {
    if (IsRectEmpty(&band)) return {};
    band.top++;  // below the line
    const RECT box = TakeButton(band);
    const SIZE size = DPIScaleSize(GlyphSize, GlyphSize);
    // For a band of (0, 400, 500, 420) at 96 DPI the box is 21 by 19 pixels from 401 down, and the
    // glyph comes to (3, 403, 17, 417).
    const LONG left = box.left + (Width(box) - size.cx) / 2, top = box.top + (Height(box) - size.cy) / 2;
    return {left, top, left + size.cx, top + size.cy};
}

void CFilterBar::PaintCloseButton(HDC dc, const RECT& rect, bool isPressed) const {
    const CWindowLook& look = m_list.Look();
    // The first that applies wins: a colour set for this part, the theme, then the classic caption
    // button.
    if (const OLE_COLOR own = look.BackgroundOf(ovFooterFilterBarButton)) {
        return DrawColour(look.elements, own, dc, rect);
    }
    if (DrawThemedPart(look.VisualThemes(), ThemedPart::FilterBarClose, dc, rect)) return;
    RECT glyph = rect;
    DrawFrameControl(dc, &glyph, DFC_CAPTION, DFCS_CAPTIONCLOSE | DFCS_FLAT | (isPressed ? DFCS_PUSHED : 0));
}

std::unique_ptr<IPressAim> CFilterBar::AimAt(const MousePress& press) {
    // Without a filter bar this rectangle is empty and no point lies in it.
    const RECT rect = GetCloseRect(m_list.Layout().Areas().filterBar);
    if (press.button != MouseButton::Primary || !PtInRect(&rect, press.point)) return nullptr;
    return MakeAim([this, rect](const MousePress&) { PressCloseButton(rect); });
}

void CFilterBar::PressCloseButton(const RECT& rect) {
    // Messages run while the button is tracked and may end the list, and this bar with it. No
    // member may be used afterwards until the watch has been asked.
    const CWindowWatch window(m_list);
    const HWND handle = m_list.GetWindow();
    const auto show = [&](bool isPressed) {
        const HDC dc = GetDC(handle);
        PaintCloseButton(dc, rect, isPressed);
        ReleaseDC(handle, dc);
    };
    const track::PushResult result =
        track::TrackPushButton({.window = handle, .rect = rect, .show = show}, m_list.MouseAndKeys());
    if (window.IsGone() || result != track::PushResult::Clicked) return;
    m_prompt.SetText({});
    ClearFilter(m_list);
}
