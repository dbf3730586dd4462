/*
 * Wraps a markup caption in the plain ICaption interface. Measure chooses between wrapping and the
 * text's own lines, and that choice stays in force for a later Draw. Draw also records where the
 * links stand, so AnchorAt finds nothing before the first drawing and afterwards answers for the
 * place last drawn.
 */
#include "appearance/caption/caption_maker.h"

#include <vector>

#include "appearance/caption/html_caption.h"

namespace {

class CWindowCaption : public ICaption {
public:
    CWindowCaption(std::wstring_view text, IHTMLCaptionHost* host) : m_caption(host) { m_caption.SetText(text); }

    SIZE Measure(HDC dc, int width) override {
        if (width > 0) {
            m_caption.WrapWords(width);
        } else {
            m_caption.ShowLines();
        }
        return m_caption.GetSize(dc);
    }

    void Draw(HDC dc, const RECT& rect, UINT alignment) override {
        m_caption.SetFormat(alignment);
        RECT place = rect;
        const LONG height = m_caption.GetSize(dc).cy;
        // Bottom goes before centre, and top is the default. A centred caption keeps the whole
        // rectangle, since the layout itself puts it in the middle.
        if (alignment & DT_BOTTOM) {
            place.top = place.bottom - height;
        } else if (!(alignment & DT_VCENTER)) {
            place.bottom = place.top + height;
        }
        m_caption.Draw(dc, place);
        m_links = m_caption.GetLinks(dc, place);
    }

    std::wstring AnchorAt(POINT point) const override {
        for (const LinkPlace& link : m_links) {
            if (PtInRect(&link.rect, point)) return link.link->id;
        }
        return {};
    }

    std::wstring GetPlainText() const override { return m_caption.GetPlainText(); }

private:
    CHTMLCaption m_caption;
    std::vector<LinkPlace> m_links;  // as last drawn
};

}  // namespace

std::unique_ptr<ICaption> CCaptionMaker::MakeCaption(std::wstring_view text) {
    return std::make_unique<CWindowCaption>(text, m_host);
}
