// Texts drawn by GDI+: plain, or with gradient, outline and shadow.
#pragma once

#include <string_view>

#include "platform/drawing/gdiplus/graphics.h"
#include "platform/drawing/text_decoration.h"

namespace gdiplus {

// The font that is selected in a context and a layout that follows the flags of DrawText.
class DrawStringExt {
public:
    explicit DrawStringExt(HDC dc, UINT drawTextFlags = 0);

    // False for fonts that GDI+ can't draw, as the old bitmap fonts.
    explicit operator bool() const { return m_font.IsAvailable(); }
    const Gdiplus::Font& Font() const { return m_font; }
    const Gdiplus::StringFormat& Format() const { return m_format; }
    bool IsFromRight() const { return m_flags & DT_RTLREADING; }
    HFONT FontOfContext() const { return m_fontOfContext; }
    // Where a text of that size stands in the rectangle.
    RECT Place(SIZE text, const RECT& rect) const;

private:
    void SetFromDrawTextFlags(UINT flags);

    UINT m_flags;
    HFONT m_fontOfContext;
    Gdiplus::Font m_font;
    Gdiplus::StringFormat m_format;
};

// Lines wrap at the width when the layout wraps; 0 wraps nowhere.
SIZE MeasureText(CGraphics& graphics, const DrawStringExt& look, std::wstring_view text, int width = 0);
bool DrawDecoratedString(CGraphics& graphics, const DrawStringExt& look, const DrawStringDecoration& decoration,
                         std::wstring_view text, const RECT& rect);

}  // namespace gdiplus
