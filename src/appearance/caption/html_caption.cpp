#include "appearance/caption/html_caption.h"

#include <algorithm>
#include <cstring>
#include <optional>

#include "appearance/caption/caption_host.h"
#include "appearance/caption/caption_parser.h"
#include "appearance/look.h"
#include "platform/drawing/text_alignment.h"

// What a layout depends on beside the text and its width.
struct LayoutKey {
    LOGFONTW contextFont = {};
    int resolution = 0;
    TextFontInfo baseFont;
    unsigned hostVersion = 0;
    bool isFromRight = false;

    bool operator==(const LayoutKey& other) const {
        return !std::memcmp(&contextFont, &other.contextFont, sizeof(contextFont)) && resolution == other.resolution &&
               hostVersion == other.hostVersion && isFromRight == other.isFromRight && baseFont == other.baseFont;
    }
};

namespace {

// Where the lines stand and how they are read is the caption's own business, not that of each run.
constexpr UINT AlignmentOfLines = DT_CENTER | DT_RIGHT;
constexpr UINT PlaceOfLines = DT_VCENTER | DT_BOTTOM | DT_WORDBREAK | DT_CALCRECT | DT_RTLREADING;

int TopInMiddle(const RECT& rect, int height) { return rect.top + std::max(0, (Height(rect) - height) / 2); }

const TextFontInfo& OrUnchanged(const TextFontInfo* font) {
    static const TextFontInfo unchanged;
    return font ? *font : unchanged;
}

CaptionAlign AlignOf(UINT format) {
    if (format & DT_RIGHT) return CaptionAlign::Right;
    return format & DT_CENTER ? CaptionAlign::Centre : CaptionAlign::Left;
}

void FillFields(std::vector<HTMLLine>& lines, ICaptionFields& fields) {
    for (HTMLLine& line : lines) {
        for (CHTMLElement& run : line) {
            if (!run.field.empty()) run.text = fields.TextOf(run.field).value_or(run.field);
        }
    }
}

LayoutKey KeyOf(HDC dc, const TextFontInfo* baseFont, const IHTMLCaptionHost* host) {
    LayoutKey key;
    GetObjectW(CurrentFont(dc), sizeof(key.contextFont), &key.contextFont);
    key.resolution = GetDeviceCaps(dc, LOGPIXELSY);
    if (baseFont) key.baseFont = *baseFont;
    if (host) key.hostVersion = host->GetVersion();
    return key;
}

}  // namespace

struct CHTMLCaption::Shown {
    std::vector<HTMLLine> lines;
    bool isLaidOut = false;
    LayoutKey key;
    CaptionLayout layout;
};

CHTMLCaption::CHTMLCaption(IHTMLCaptionHost* host, ICaptionFields* fields) : m_host(host), m_fields(fields) {}
CHTMLCaption::~CHTMLCaption() = default;
CHTMLCaption::CHTMLCaption(CHTMLCaption&&) noexcept = default;
CHTMLCaption& CHTMLCaption::operator=(CHTMLCaption&&) noexcept = default;

void CHTMLCaption::SetText(std::wstring_view text) {
    if (text == m_text) return;
    m_text = text;
    m_shown.reset();
    m_lines = Lines::AsWritten;
}

void CHTMLCaption::SetLines(Lines lines, int width) {
    if (lines == m_lines && width == m_width) return;
    m_lines = lines;
    m_width = width;
    m_shown.reset();
}

bool CHTMLCaption::IsPlain() const { return m_lines != Lines::Wrapped && IsPlainCaption(m_text); }

bool CHTMLCaption::IsFromRight() const { return m_followsDirection && m_host && m_host->ReadsFromRight(); }

std::wstring CHTMLCaption::GetPlainText() const {
    if (IsPlainCaption(m_text)) return m_text;
    std::vector<HTMLLine> lines = ParseCaption(m_text, {.fields = m_fields != nullptr});
    if (m_fields) FillFields(lines, *m_fields);
    std::wstring text;
    for (const HTMLLine& line : lines) {
        if (&line != &lines.front()) text += L"\r\n";
        for (const CHTMLElement& run : line) text += run.text;
    }
    return text;
}

const CaptionLayout& CHTMLCaption::Layout(CCaptionDevice& device, const TextFontInfo* baseFont) {
    if (!m_shown) {
        m_shown = std::make_unique<Shown>();
        m_shown->lines = ParseCaption(m_text, {.dropBreaks = m_lines == Lines::One, .fields = m_fields != nullptr});
    }
    LayoutKey key = KeyOf(device, baseFont, m_host);
    key.isFromRight = IsFromRight();
    if (m_shown->isLaidOut && m_shown->key == key && !m_fields) return m_shown->layout;

    if (m_fields) FillFields(m_shown->lines, *m_fields);
    CaptionLook look = {baseFont, m_host, {}, key.isFromRight};
    if (m_lines == Lines::Wrapped) look.wrapWidth = m_width;
    m_shown->layout = LayOutCaption(m_shown->lines, device, look);
    m_shown->key = std::move(key);
    m_shown->isLaidOut = true;
    return m_shown->layout;
}

SIZE CHTMLCaption::GetSize(HDC dc, const TextFontInfo* baseFont) {
    CCaptionDevice device(dc, m_host);
    if (!IsPlain()) return Layout(device, baseFont).size;
    if (m_text.empty()) return {};
    const TextFontInfo& font = OrUnchanged(baseFont);
    return {device.WidthOf(m_text, font), device.HeightOf(font).height};
}

void CHTMLCaption::Draw(HDC dc, const RECT& rect, const CaptionPaint& paint) {
    if (m_text.empty()) return;
    CCaptionDevice device(dc, m_host);
    if (IsPlain() && !paint.markLength) {
        RECT place = rect;
        place.top = TopInMiddle(rect, device.HeightOf(OrUnchanged(paint.baseFont)).height);
        PaintPlainText(device, m_text, place, (m_format & ~PlaceOfLines) | ReadingFlag(m_text, IsFromRight()), paint);
        return;
    }

    const CaptionLayout& layout = Layout(device, paint.baseFont);
    const CaptionAlign align = AlignOf(m_format);
    std::optional<CIntersectClipRect> clipped;
    if (align != CaptionAlign::Left && layout.size.cx > Width(rect)) {
        const LONG bottom = rect.top + std::max<LONG>(layout.size.cy, Height(rect));
        clipped.emplace(dc, RECT{rect.left, rect.top, rect.right, bottom});
    }
    PaintCaption(device, m_host, SpotRuns(layout, rect, align), m_format & ~(PlaceOfLines | AlignmentOfLines), paint);
}

const CHTMLElement* CHTMLCaption::ElementFromPoint(HDC dc, const RECT& rect, POINT point,
                                                   const TextFontInfo* baseFont) {
    CCaptionDevice device(dc, m_host);
    for (const RunSpot& spot : SpotRuns(Layout(device, baseFont), rect, AlignOf(m_format))) {
        if (PtInRect(&spot.rect, point)) return spot.run->element;
    }
    return nullptr;
}

std::vector<LinkPlace> CHTMLCaption::GetLinks(HDC dc, const RECT& rect, const TextFontInfo* baseFont) {
    if (IsPlain()) return {};
    CCaptionDevice device(dc, m_host);
    std::vector<LinkPlace> links;
    for (const RunSpot& spot : SpotRuns(Layout(device, baseFont), rect, AlignOf(m_format))) {
        if (spot.run->element->link) links.push_back({spot.rect, spot.run->element->link});
    }
    return links;
}

std::shared_ptr<const CaptionLink> CHTMLCaption::AnchorFromPoint(HDC dc, const RECT& rect, POINT point,
                                                                 const TextFontInfo* baseFont) {
    if (IsPlain()) return nullptr;
    const CHTMLElement* element = ElementFromPoint(dc, rect, point, baseFont);
    return element ? element->link : nullptr;
}

CHTMLCaption CaptionOf(ILook& look, std::wstring_view text, UINT format) {
    CHTMLCaption caption(&look.CaptionHost());
    caption.SetText(text);
    caption.SetFormat(format);
    return caption;
}
