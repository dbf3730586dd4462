/*
 * Draws the spots of a laid-out caption on a device context, choosing for each run between image
 * and text and then adding its line. A searched part is drawn a second time over the first,
 * clipped to its letters. The two entry functions set a transparent background mode and put the
 * old one back at the end, so text leaves its background alone unless a colour asks otherwise. The
 * painter keeps references to the device and the paint settings and lives only within one such
 * call.
 */
#include "appearance/caption/caption_painter.h"

#include <algorithm>

#include "appearance/caption/caption_host.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/drawing_scopes.h"

namespace {

constexpr COLORREF MarkTextColour = RGB(0, 0, 0);
constexpr COLORREF MarkBackColour = RGB(255, 255, 255);

void SetOpaqueBackground(HDC dc, COLORREF colour) {
    SetBkColor(dc, colour);
    SetBkMode(dc, OPAQUE);
}

class CCaptionPainter {
public:
    // The parser has already broken the lines and resolved the entities, so a run must be drawn as
    // a single line in which an ampersand is an ordinary character.
    CCaptionPainter(CCaptionDevice& device, IHTMLCaptionHost* host, UINT flags, const CaptionPaint& paint)
        : m_device(device),
          m_host(host),
          m_flags(flags | DT_SINGLELINE | DT_NOPREFIX | DT_EXPANDTABS),
          m_paint(paint) {}

    void Paint(const RunSpot& spot) {
        if (spot.run->width > 0) {
            if (spot.run->element->IsImage()) {
                PaintImage(spot);
            } else {
                PaintText(spot);
            }
        }
        // A run without width can still carry a line, as an empty line tag does, so this stands
        // outside the test.
        PaintLine(spot);
    }

    void PaintText(std::wstring_view text, const TextFontInfo& font, const RECT& place, UINT direction = 0) {
        // Most runs have no colours: to keep and restore the context's would take a tenth of the caption's time.
        if (!m_paint.ownColours || (!font.foreColour && !font.backColour)) return DrawRun(text, font, place, direction);
        const CTextColours before(m_device);
        if (font.foreColour) SetTextColor(m_device, ColourValue(*font.foreColour));
        // A colour that names an element of the skin is no background for letters.
        if (font.backColour && !ColourIdentifier(*font.backColour)) {
            SetOpaqueBackground(m_device, ColourValue(*font.backColour));
        }
        DrawRun(text, font, place, direction);
    }

private:
    void PaintImage(const RunSpot& spot) {
        if (!m_host) return;
        const PlacedRun& run = *spot.run;
        // Uses the full width even when the spot is cut; otherwise a picture would be squeezed
        // into the room that is left.
        RECT place = spot.Whole();
        place.top += run.top;
        place.bottom = place.top + run.height;
        const bool enabled = m_paint.state == TextState::Enabled;
        if (run.element->picture.empty()) {
            m_host->DrawIcon(m_device, place, run.element->icon, enabled);
        } else if (const SIZE size = m_host->GetPictureSize(run.element->picture); size.cx > 0) {
            // The height follows the picture's proportions: 64 by 32 shown 32 wide becomes 16
            // high. The test for a positive width above also keeps the division from failing.
            place.bottom = place.top + size.cy * run.width / size.cx;
            m_host->DrawPicture(m_device, place, run.element->picture, enabled);
        }
    }

    void PaintText(const RunSpot& spot) {
        const PlacedRun& run = *spot.run;
        RECT place = spot.rect;
        place.right = spot.textEnd;
        OffsetRect(&place, 0, run.top);
        PaintText(run.text, *run.font, place, DirectionOf(spot));
        PaintMark(spot, place);
    }

    void DrawRun(std::wstring_view text, const TextFontInfo& font, RECT place, UINT direction) {
        const UINT flags = m_flags | direction;
        m_device.Select(font);
        if (!font.vertical && !font.decoration.HasEffect()) {
            DrawTextExt(text, m_device, place, flags, nullptr, m_paint.state);
        } else if (m_paint.ownColours) {
            DrawTextExt(text, m_device, place, flags, &font, m_paint.state);
        } else {
            // Vertical and decorated text needs its font information passed along, and that would
            // bring its colours too. They are taken from a copy so that the text keeps to the
            // context's.
            TextFontInfo plain = font;
            plain.foreColour.reset();
            plain.backColour.reset();
            DrawTextExt(text, m_device, place, flags, &plain, m_paint.state);
        }
    }

    // Of what has no room, the beginning is shown.
    static UINT DirectionOf(const RunSpot& spot) {
        if (!spot.IsFromRight()) return 0;
        // Aligning a cut run to the right keeps its first letters in view and lets the end fall
        // off at the left.
        return DT_RTLREADING | (spot.run->width > Width(spot.rect) ? DT_RIGHT : 0);
    }

    void PaintMark(const RunSpot& spot, const RECT& place) {
        const PlacedRun& run = *spot.run;
        // The mark counts in the plain text, the run from its own start. A mark at 5 of length 4
        // and a run starting at 3 give 5 to 9, measured as the first 2 and the first 6 characters.
        // A length of 0 leaves nothing to draw.
        const size_t from = std::max(m_paint.markStart, run.start);
        const size_t to = std::min(m_paint.markStart + m_paint.markLength, run.start + run.text.size());
        if (from >= to) return;

        const auto widthUpTo = [&](size_t end) {
            return m_device.WidthOf(run.text.substr(0, end - run.start), *run.font);
        };
        const int start = widthUpTo(from), end = widthUpTo(to);
        RECT mark = spot.Whole();
        mark.top = place.top;
        mark.bottom = place.top + run.height;
        // Widths count from where the run begins. In a run from 100 to 200, 20 to 60 is marked at
        // 120 to 160, or at 140 to 180 when read from the right.
        mark.left = spot.IsFromRight() ? mark.right - end : mark.left + start;
        mark.right = mark.left + end - start;
        const CIntersectClipRect clipped(m_device, mark);
        const CTextColours before(m_device);
        SetTextColor(m_device, MarkTextColour);
        SetOpaqueBackground(m_device, MarkBackColour);
        // The whole run is drawn again, not just the marked letters, so that they land exactly on
        // those beneath.
        DrawRun(run.text, *run.font, place, DirectionOf(spot));
    }

    void PaintLine(const RunSpot& spot) {
        const CHTMLElement& element = *spot.run->element;
        if (element.line == RunLine::None) return;
        const int y = element.lineAbove ? spot.rect.top : spot.rect.bottom - 1;
        const COLORREF colour = GetTextColor(m_device);
        if (element.line == RunLine::Solid) {
            FillSolid(m_device, {spot.lineStart, y, spot.lineEnd, y + 1}, colour);
            return;
        }
        // Dots stand on even pixels, so that those of neighbours join.
        for (int x = spot.lineStart + (spot.lineStart & 1); x < spot.lineEnd; x += 2) {
            SetPixelV(m_device, x, y, colour);
        }
    }

    CCaptionDevice& m_device;
    IHTMLCaptionHost* m_host;
    UINT m_flags;
    const CaptionPaint& m_paint;
};

}  // namespace

void PaintPlainText(CCaptionDevice& device, std::wstring_view text, const RECT& rect, UINT flags,
                    const CaptionPaint& paint) {
    static const TextFontInfo unchanged;
    const int mode = SetBkMode(device, TRANSPARENT);
    CCaptionPainter(device, nullptr, flags, paint).PaintText(text, paint.baseFont ? *paint.baseFont : unchanged, rect);
    SetBkMode(device, mode);
}

void PaintCaption(CCaptionDevice& device, IHTMLCaptionHost* host, const std::vector<RunSpot>& spots, UINT flags,
                  const CaptionPaint& paint) {
    const int mode = SetBkMode(device, TRANSPARENT);
    CCaptionPainter painter(device, host, flags, paint);
    // The layout has measured the runs of other fonts last: one of these is still selected.
    for (const bool hasFontChange : {true, false}) {
        for (const RunSpot& spot : spots) {
            if (spot.run->font->HasFontChange() == hasFontChange) painter.Paint(spot);
        }
    }
    // Restored last, because the painter relies on the transparent mode throughout.
    SetBkMode(device, mode);
}
