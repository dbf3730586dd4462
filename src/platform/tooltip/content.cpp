/*
 * Measures and paints what stands inside a tooltip: bold title lines on top, and below them either
 * a caption or a picture. The constructor decides between the two, and from then on an empty
 * m_caption means that the picture is shown. Measure and Draw break the title through the same
 * TitleLines and add up the same line heights, so that what is painted fits the size that was
 * reported.
 */
#include "platform/tooltip/content.h"

#include <ole2.h>

#include <algorithm>

#include "platform/dpi.h"
#include "platform/drawing/font_object.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/picture.h"
#include "platform/drawing/text_alignment.h"
#include "platform/drawing/text_font_info.h"
#include "platform/tooltip/title.h"
#include "typelib/ovtrovel.h"

namespace {

// Stands in for the host's caption maker when there is none: the text is wrapped and tabs are
// expanded, but markup shows as it is written and there are no anchors.
class CPlainCaption : public ICaption {
public:
    explicit CPlainCaption(std::wstring text) : m_text(std::move(text)) {}

    SIZE Measure(HDC dc, int width) override {
        RECT rect = {0, 0, width, 0};
        // DT_CALCRECT changes the rectangle instead of drawing. An empty text would leave it at
        // the full width and no height, which is why CToolTipPicture::Measure doesn't ask for one.
        if (!m_text.empty()) DrawTextW(dc, m_text.data(), Length(), &rect, Flags | DT_CALCRECT);
        return {Width(rect), Height(rect)};
    }
    void Draw(HDC dc, const RECT& rect, UINT alignment) override {
        RECT place = rect;
        DrawTextW(dc, m_text.data(), Length(), &place, Flags | alignment);
    }
    std::wstring AnchorAt(POINT) const override { return {}; }
    std::wstring GetPlainText() const override { return m_text; }

private:
    static constexpr UINT Flags = DT_WORDBREAK | DT_NOPREFIX | DT_EXPANDTABS;
    int Length() const { return static_cast<int>(m_text.size()); }

    std::wstring m_text;
};

TextFontInfo Bold() {
    TextFontInfo info;
    info.bold = true;
    return info;
}

SIZE SizeOf(HDC dc, std::wstring_view text) {
    SIZE size = {};
    GetTextExtentPoint32W(dc, text.data(), static_cast<int>(text.size()), &size);
    return size;
}

}  // namespace

CToolTipPicture::CToolTipPicture(const ToolTipContent& content, const ToolTipLook& look)
    : m_content(content), m_look(look), m_maxSize(DPIScaleSize(look.maxWidth, look.maxHeight)) {
    if (content.picture) return;
    if (look.captionMaker) {
        m_caption = look.captionMaker->MakeCaption(content.caption);
    } else {
        m_caption = std::make_unique<CPlainCaption>(content.caption);
    }
}

// Breaks the title by measuring with whatever font is selected into the context, so callers select
// the bold one first.
std::vector<std::wstring> CToolTipPicture::TitleLines(HDC dc) const {
    return WrapTitle(m_content.title, [&](std::wstring_view text) {
        // No line holds more letters than pixels: a long title costs by its length.
        const int most = static_cast<int>(std::min<size_t>(text.size(), std::max(m_maxSize.cx, 1L)));
        int fitting = 0;
        SIZE size;
        GetTextExtentExPointW(dc, text.data(), most, m_maxSize.cx, &fitting, nullptr, &size);
        return static_cast<size_t>(fitting);
    });
}

SIZE CToolTipPicture::Measure() const {
    const CScreenContext dc;
    const CSelectObject font(dc, FontHandle(m_look.font.Get()));
    SIZE size = m_maxSize;
    // A picture claims the whole maximum size, and the title's height comes on top of that. The
    // caption is measured before the bold font is selected, since it is drawn without it.
    if (m_caption) size = m_content.caption.empty() ? SIZE{} : m_caption->Measure(dc, m_maxSize.cx);
    const SelectTextFont bold(dc, Bold());
    for (const std::wstring& line : TitleLines(dc)) {
        const SIZE lineSize = SizeOf(dc, line);
        size.cx = std::max(size.cx, lineSize.cx);
        size.cy += lineSize.cy;
    }
    return size;
}

void CToolTipPicture::Draw(HDC dc, RECT rect) {
    const CSavedContext saved(dc);
    SetBkMode(dc, TRANSPARENT);
    const CSelectObject font(dc, FontHandle(m_look.font.Get()));
    const UINT side = BeginningFlags(m_look.captionMaker && m_look.captionMaker->ReadsFromRight());
    {
        // The scope ends the bold selection before the caption is drawn. Each line moves the top
        // of the rectangle down, so what is left afterwards is the space for the caption or
        // picture.
        const SelectTextFont bold(dc, Bold());
        SetTextColor(dc, RGB(0, 0, 0));
        for (const std::wstring& line : TitleLines(dc)) {
            DrawTextW(dc, line.data(), static_cast<int>(line.size()), &rect,
                      side | DT_SINGLELINE | DT_NOPREFIX | DT_NOCLIP);
            rect.top += SizeOf(dc, line).cy;
        }
    }
    if (m_caption) {
        // A colour of 0 counts as not set and gives the system's tooltip text colour.
        const OLE_COLOR colour = m_look.BackgroundOf(ovToolTipForeColor);
        SetTextColor(dc, colour ? ColourValue(colour) : GetSysColor(COLOR_INFOTEXT));
        if (m_content.caption.empty()) return;
        m_caption->Measure(dc, m_maxSize.cx);  // lets it wrap
        m_caption->Draw(dc, rect, side);
    } else {
        DrawPictureOrObject(dc, rect);
    }
}

void CToolTipPicture::DrawPictureOrObject(HDC dc, const RECT& rect) const {
    ComPtr<IPicture> picture;
    // What doesn't offer IPicture is drawn as an OLE object, stretched over the rectangle. A
    // picture keeps its own size: one 100 wide in a space from 0 to 196 runs from 48 to 148, and a
    // larger one is clipped evenly on both sides.
    if (FAILED(m_content.picture.As(&picture))) {
        OleDraw(m_content.picture.Get(), DVASPECT_CONTENT, dc, &rect);
        return;
    }
    const SIZE size = PictureSize(picture.Get());
    const LONG left = (rect.left + rect.right - size.cx) / 2;
    const LONG top = (rect.top + rect.bottom - size.cy) / 2;
    const CIntersectClipRect clip(dc, rect);
    RenderPicture(dc, {left, top, left + size.cx, top + size.cy}, picture.Get());
}

std::wstring CToolTipPicture::PlainText() const {
    const std::wstring caption = m_caption ? m_caption->GetPlainText() : L"";
    // The comma appears only between two texts: "Total" and "5 rows" give "Total, 5 rows", while
    // either alone stays as it is.
    return m_content.title.empty() || caption.empty() ? m_content.title + caption : m_content.title + L", " + caption;
}

std::wstring CToolTipPicture::AnchorAt(POINT point) const {
    return m_caption ? m_caption->AnchorAt(point) : std::wstring();
}
