// The device context that a caption is shown on: measures its runs and holds the font of the one at hand selected.
#pragma once

#include "appearance/caption/caption_layout.h"
#include "platform/drawing/gdi.h"

class CCaptionDevice : public ICaptionMeasure {
public:
    CCaptionDevice(HDC dc, IHTMLCaptionHost* host) : m_dc(dc), m_host(host), m_contextFont(CurrentFont(dc)) {}
    ~CCaptionDevice() override { SelectContextFont(); }
    CCaptionDevice(const CCaptionDevice&) = delete;
    CCaptionDevice& operator=(const CCaptionDevice&) = delete;

    operator HDC() const { return m_dc; }
    void Select(const TextFontInfo& font);

    TextHeight HeightOf(const TextFontInfo& font) override;
    int WidthOf(std::wstring_view text, const TextFontInfo& font) override;
    size_t CountWithin(int width, std::wstring_view text, const TextFontInfo& font) override;
    SIZE SizeOf(const CHTMLElement& image) override;

private:
    void SelectContextFont();

    HDC m_dc;
    IHTMLCaptionHost* m_host;
    HFONT m_contextFont;
    CGdiFont m_font;          // null while the context's own font is selected
    TextFontInfo m_selected;  // what made it
};
