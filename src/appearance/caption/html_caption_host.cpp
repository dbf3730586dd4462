#include "appearance/caption/html_caption_host.h"

#include "appearance/caption/html_caption.h"
#include "platform/drawing/icon_list.h"
#include "platform/drawing/picture.h"

namespace {

void DrawPlaceholder(HDC dc, RECT rect, const std::wstring& text, bool enabled) {
    if (IsRectEmpty(&rect)) return;
    InflateRect(&rect, -1, -1);
    FrameRect(dc, &rect, static_cast<HBRUSH>(GetStockObject(enabled ? BLACK_BRUSH : GRAY_BRUSH)));
    CaptionPaint paint;
    if (!enabled) paint.state = TextState::Disabled;
    CHTMLCaption caption;
    caption.SetText(text);
    caption.SetFormat(DT_CENTER);
    caption.Draw(dc, rect, paint);
}

}  // namespace

SIZE CHTMLCaptionHost::GetPictureSize(const std::wstring& key) {
    constexpr SIZE Unknown = {32, 32};
    IPictureDisp* picture = m_pictures.FindPicture(key);
    return picture ? PictureSize(picture) : Unknown;
}

void CHTMLCaptionHost::DrawPicture(HDC dc, const RECT& rect, const std::wstring& key, bool enabled) {
    ComPtr<IPicture> picture;
    if (IPictureDisp* found = m_pictures.FindPicture(key)) found->QueryInterface(IID_PPV_ARGS(&picture));
    if (picture) {
        RenderPicture(dc, rect, picture.Get());
    } else {
        DrawPlaceholder(dc, rect, key, enabled);
    }
}

void CHTMLCaptionHost::DrawIcon(HDC dc, const RECT& rect, int number, bool enabled) {
    if (!m_icons.DrawIcon(number - 1, dc, rect, enabled)) DrawPlaceholder(dc, rect, std::to_wstring(number), enabled);
}
