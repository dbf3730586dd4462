// A text with markup, as nearly every text of the control is: measured, drawn, and asked what lies under a point.
#pragma once

#include <windows.h>

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "appearance/caption/caption_layout.h"
#include "appearance/caption/caption_painter.h"

struct ICaptionFields;
struct IHTMLCaptionHost;
struct ILook;

struct LinkPlace {
    RECT rect;
    std::shared_ptr<const CaptionLink> link;
};

// Cheap to make and, for texts without markup, no larger than its text. Measuring and drawing use the font and text
// colour of the context; what is laid out once is kept while text, width and font stay.
class CHTMLCaption {
public:
    // Host and fields must outlive the caption. Without a host it shows no images.
    explicit CHTMLCaption(IHTMLCaptionHost* host = nullptr, ICaptionFields* fields = nullptr);
    ~CHTMLCaption();
    CHTMLCaption(CHTMLCaption&&) noexcept;
    CHTMLCaption& operator=(CHTMLCaption&&) noexcept;

    void SetText(std::wstring_view text);

    void ShowLines() { SetLines(Lines::AsWritten, 0); }  // one for each break, as every new text
    void ShowOnOneLine() { SetLines(Lines::One, 0); }    // drops the breaks
    void WrapWords(int width) { SetLines(Lines::Wrapped, width); }

    // DT_CENTER or DT_RIGHT, and what else DrawText shall heed for each run, such as DT_END_ELLIPSIS.
    void SetFormat(UINT drawTextFlags) { m_format = drawTextFlags; }
    // Sentences are read in the direction of the host. Dates and formulas aren't.
    void FollowDirection(bool follows) { m_followsDirection = follows; }

    const std::wstring& GetText() const { return m_text; }
    std::wstring GetPlainText() const;  // without markup, CR LF between lines

    SIZE GetSize(HDC dc, const TextFontInfo* baseFont = nullptr);
    // In the middle of the rectangle's height, or from its top when it doesn't fit.
    void Draw(HDC dc, const RECT& rect, const CaptionPaint& paint = {});

    // What a point of the rectangle that the caption is drawn in lies on; null for none. Valid until the next change.
    const CHTMLElement* ElementFromPoint(HDC dc, const RECT& rect, POINT point, const TextFontInfo* baseFont = nullptr);
    // Links outlive the caption.
    std::shared_ptr<const CaptionLink> AnchorFromPoint(HDC dc, const RECT& rect, POINT point,
                                                       const TextFontInfo* baseFont = nullptr);
    std::vector<LinkPlace> GetLinks(HDC dc, const RECT& rect, const TextFontInfo* baseFont = nullptr);

private:
    enum class Lines { AsWritten, One, Wrapped };
    struct Shown;

    void SetLines(Lines lines, int width);
    bool IsPlain() const;
    bool IsFromRight() const;
    const CaptionLayout& Layout(CCaptionDevice& device, const TextFontInfo* baseFont);

    std::wstring m_text;
    IHTMLCaptionHost* m_host;
    ICaptionFields* m_fields;
    std::unique_ptr<Shown> m_shown;  // none for texts without markup
    UINT m_format = DT_LEFT;
    bool m_followsDirection = true;
    Lines m_lines = Lines::AsWritten;
    int m_width = 0;
};

// A caption with the icons, pictures and links of the control. The format is that of SetFormat.
CHTMLCaption CaptionOf(ILook& look, std::wstring_view text, UINT format = DT_LEFT);
