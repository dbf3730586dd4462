#include "platform/drawing/draw_text.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "platform/drawing/colour.h"
#include "platform/drawing/gdiplus/decorated_text.h"
#include "platform/drawing/shorten_text.h"
#include "platform/drawing/text_font_info.h"
#include "platform/drawing/vertical_text.h"

namespace {

thread_local CTextProbe* activeProbe = nullptr;

void DrawPlain(std::wstring_view text, HDC dc, RECT& rect, UINT flags, bool vertical) {
    if (vertical) return DrawVerticalText(text, dc, rect, flags);
    constexpr UINT Ellipses = DT_WORD_ELLIPSIS | DT_END_ELLIPSIS;
    const bool isShortened = flags & DT_SINGLELINE && flags & Ellipses && !(flags & DT_CALCRECT);
    // The rest is cut off, and measuring it would take long.
    if (isShortened) text = text.substr(0, 2 * std::max(Width(rect), 1));
    DrawTextW(dc, text.data(), static_cast<int>(text.size()), &rect, flags);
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

gdiplus::DrawStringDecoration ColouredDecoration(HDC dc, const TextFontInfo& info, TextState state) {
    constexpr COLORREF DisabledColour = RGB(0x80, 0x80, 0x80);
    gdiplus::DrawStringDecoration decoration = info.decoration;
    decoration.textColour = info.foreColour ? ColourValue(*info.foreColour) : GetTextColor(dc);
    if (state != TextState::Enabled) {
        decoration.textColour = DisabledColour;
        decoration.gradientColour.reset();
        if (decoration.outlineColour) decoration.outlineColour = DisabledColour;
    }
    // A skin element behind the text is drawn by whoever knows the skins.
    if (info.backColour && !ColourIdentifier(*info.backColour)) decoration.backColour = ColourValue(*info.backColour);
    return decoration;
}

// Shadows and outlines reach that far beyond their text.
constexpr int Adornment = 32;

bool IsSeen(HDC dc, RECT rect) {
    InflateRect(&rect, Adornment, Adornment);
    return RectVisible(dc, &rect);
}

// Leaves of a text on one line what may be seen, and moves its place to where that begins. GDI+ takes long for letters
// far outside, and ends the process where its numbers become too coarse for them.
std::wstring_view SeenPart(HDC dc, std::wstring_view text, RECT& place) {
    constexpr int FarOutside = 300;  // nearer ones stay, so that a text looks the same wherever it is scrolled to
    constexpr size_t ShortText = 200;
    RECT clip;
    if (GetClipBox(dc, &clip) == ERROR) return text;
    const int from = clip.left - FarOutside - place.left, to = clip.right + FarOutside - place.left;
    if (from <= 0 && text.size() <= ShortText) return text;
    std::vector<int> ends(text.size());
    SIZE size;
    if (!GetTextExtentExPointW(dc, text.data(), static_cast<int>(text.size()), 0, nullptr, ends.data(), &size))
        return {};
    const size_t first = std::ranges::upper_bound(ends, from) - ends.begin();
    const size_t last = std::max<size_t>(first, std::ranges::lower_bound(ends, to) - ends.begin());
    if (first) place.left += ends[first - 1];
    return text.substr(first, last - first);
}

// False when GDI+ can't draw it, because it is missing or doesn't know the font.
bool DrawDecorated(std::wstring_view text, HDC dc, RECT& rect, UINT flags, const TextFontInfo& info, TextState state) {
    if (!gdiplus::CGDIPlus::IsLoaded()) return false;
    const gdiplus::DrawStringExt look(dc, flags);
    if (!look) return false;

    const bool isMeasured = flags & DT_CALCRECT;
    if (!isMeasured && !IsSeen(dc, rect)) return true;
    gdiplus::CGraphics graphics(dc);
    RECT place = info.vertical ? RECT{0, 0, Height(rect), Width(rect)} : rect;
    if (isMeasured) {
        SIZE size = MeasureText(graphics, look, text, flags & DT_WORDBREAK ? Width(place) : 0);
        if (info.vertical) std::swap(size.cx, size.cy);
        rect.right = rect.left + size.cx;
        rect.bottom = rect.top + size.cy;
        return true;
    }
    constexpr UINT NotFromTheLeft = DT_WORDBREAK | DT_CENTER | DT_RIGHT | DT_RTLREADING;
    if (!info.vertical && !(flags & NotFromTheLeft)) text = SeenPart(dc, text, place);
    if (info.vertical) {
        graphics.TranslateTransform(static_cast<float>(rect.left), static_cast<float>(rect.bottom));
        graphics.RotateTransform(-90);
    }
    const std::wstring shown = flags & DT_WORDBREAK ? std::wstring(text) : ShortenText(dc, text, Width(place), flags);
    return DrawDecoratedString(graphics, look, ColouredDecoration(dc, info, state), shown, place);
}

void DrawNonEmpty(std::wstring_view text, HDC dc, RECT& rect, UINT flags, const TextFontInfo& info, TextState state) {
    const SelectTextFont font(dc, info);
    if (info.decoration.HasEffect() && DrawDecorated(text, dc, rect, flags, info, state)) return;
    if (state == TextState::Enabled || flags & DT_CALCRECT) {
        DrawPlain(text, dc, rect, flags, info.vertical);
    } else {
        DrawEmbossed(text, dc, rect, flags, info.vertical, state);
    }
}

}  // namespace

std::wstring OnOneLine(std::wstring_view text) {
    std::wstring joined;
    for (size_t i = 0; i < text.size(); i++) {
        const bool isPair = text[i] == L'\r' && text.substr(i + 1).starts_with(L'\n');
        if (!isPair) joined += text[i] == L'\r' || text[i] == L'\n' ? L' ' : text[i];
    }
    return joined;
}

void DrawTextExt(std::wstring_view text, HDC dc, RECT& rect, UINT flags, const TextFontInfo* info, TextState state) {
    static const TextFontInfo unchanged;
    std::wstring joined;
    if (flags & DT_SINGLELINE && text.find_first_of(L"\r\n") != text.npos) text = joined = OnOneLine(text);
    if (!text.empty()) {
        DrawNonEmpty(text, dc, rect, flags, info ? *info : unchanged, state);
    } else if (flags & DT_CALCRECT) {
        rect = {rect.left, rect.top, rect.left, rect.top};
    }
    const bool isShown = !(flags & DT_CALCRECT);
    if (isShown && activeProbe && PtInRect(&rect, activeProbe->Point())) activeProbe->OnText(text, dc, rect, flags);
}

CTextProbe::CTextProbe(POINT point) : m_point(point), m_before(activeProbe) { activeProbe = this; }
CTextProbe::~CTextProbe() { activeProbe = m_before; }
