/*
 * Paints one bar with all that belongs to it. Paint draws from the back to the front: the range it
 * may move in, a background behind it, the body with its captions, and the selection mark. The
 * host may take over a bar of the type OwnerDraw or give it another place, and the body then
 * follows. Host events and formulas can remove the bar or change types, so after them removal is
 * checked and the type is looked up anew.
 */
#include "bars/row/item_bar_painter.h"

#include <algorithm>
#include <cmath>

#include "appearance/backgrounds/background.h"
#include "appearance/caption/html_caption.h"
#include "appearance/look.h"
#include "bars/chart_model.h"
#include "model/formats/cache_conditionals.h"
#include "platform/com/variant_text.h"
#include "platform/drawing/blend.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/hatch.h"
#include "platform/text_case.h"

namespace {

constexpr long AsHighAsSpan = -1;  // of a look

// In the order of the sides: left, top, right, bottom. A single number grows every side by it.
RECT Inflated(RECT rect, const VARIANT& by) {
    if (by.vt != VT_BSTR) {
        const long pixels = VariantToLong(by);
        InflateRect(&rect, pixels, pixels);
        return rect;
    }
    // Each number is added to its edge as it is, so growing needs negative ones on the left and at
    // the top: \"-4,-2,4,2\" makes 6 to 54 of 10 to 50 across.
    const std::wstring text = VariantToText(by);
    LONG* const sides[] = {&rect.left, &rect.top, &rect.right, &rect.bottom};
    size_t from = 0;
    for (LONG* side : sides) {
        // Sides without a number stay as they are: a text with one number moves just the left
        // edge.
        if (from > text.size()) break;
        const size_t to = std::min(text.find(L',', from), text.size());
        *side += VariantToLong(CVariant(std::wstring_view(text).substr(from, to - from)));
        from = to + 1;
    }
    return rect;
}

// The host draws at another place than was offered to it, and so does the bar.
CaptionRoom MovedTo(CaptionRoom room, const RECT& offered, const RECT& given) {
    // The span follows the edges of the part: if 100 to 200 was offered and 110 to 220 given, a
    // span of 98 to 202 becomes 108 to 222. With its height unchanged the part only shifts the
    // span up or down; otherwise the span takes the given top and bottom, which PaintTyped
    // recognises by the height. The row stays, and still clips the bar.
    if (EqualRect(&offered, &given)) return room;
    const bool isAsHigh = Height(given) == Height(offered);
    const long down = given.top - offered.top;
    room.span = {room.span.left + given.left - offered.left, isAsHigh ? room.span.top + down : given.top,
                 room.span.right + given.right - offered.right, isAsHigh ? room.span.bottom + down : given.bottom};
    if (room.shape) room.shape = given;
    return room;
}

}  // namespace

IColourElements* CItemBarPainter::Elements() const { return m_host.Look().Elements(); }

bool CItemBarPainter::IsSelected(const CItemBar& bar) const {
    return !m_settings.isForPaper && bar.GetChart().GetModel().selection.ShowsSelected(bar);
}

// The first colour that isn't 0 wins: selection, the bar's own, links, histogram, conditional
// formats; 0 leaves the type's. A selection colour with an identifier is passed over here, as
// PaintSelection draws it as an element. The bar must have a type.
OLE_COLOR CItemBarPainter::ColourOf(const CItemBar& bar) const {
    const OLE_COLOR selected = m_settings.selectedColour;
    if (selected && !ColourIdentifier(selected) && IsSelected(bar)) return selected;
    if (const OLE_COLOR own = bar.Values().GetLong(ovBarColor)) return own;
    if (const OLE_COLOR linked = m_host.ColourByLinks(bar)) return linked;
    if (m_places.TypeOf(bar)->histogram.cumulativeOriginalColours == ovChangeColor) {
        if (const OLE_COLOR share = m_host.ColourByHistogram(bar)) return share;
    }
    const CCacheConditionals* formats = m_host.Formats();
    return formats && formats->HasBarFormats() ? formats->GetBarColor(bar.GetType(), bar.GetItem()).value_or(0) : 0;
}

// The row is the bar's own, already moved by its offset; PaintBody takes the offset off again for
// the back colour.
void CItemBarPainter::Paint(CItemBar& bar, const RECT& row) const {
    const CViewBar* type = m_places.TypeOf(bar);
    if (!type && bar.GetType().empty() && bar.Values().GetText(ovBarCaption).empty()) return;
    // Comes before the check of the view, because the range may be seen while the bar itself is
    // beside the row.
    PaintRange(bar, type, row);
    const RECT span = m_places.SpanOf(bar, row);
    PaintBackground(bar, span, true);
    if (!IsInView(span, row)) return;

    bool isOwnerDrawn = false;
    {
        const bool isOwnerDraw = EqualsIgnoringCase(bar.GetType(), L"OwnerDraw");
        RECT part = type ? BoundsOf(type->look, span).value_or(span) : span;
        const RECT offered = part;
        // The host may change the part or cancel the drawing. The braces end this object before
        // the selection is painted.
        const CDrawPart owner(isOwnerDraw ? m_host.DrawPartsOf(bar) : nullptr, ovOwnerDrawBar, m_dc, part);
        isOwnerDrawn = owner.IsCancelled();
        if (bar.IsRemoved()) return;
        // A part left as offered counts even when it is empty, as for a bar without width; one
        // that the host made empty means that nothing is to be drawn.
        const bool hasPlace = EqualRect(&part, &offered) || !IsRectEmpty(&part);
        if (!isOwnerDrawn && hasPlace) PaintBody(bar, MovedTo(RoomOf(bar, m_places, row), offered, part));
    }
    // Looks the type up again instead of using the pointer from above, which an event may have
    // outdated.
    if (!bar.IsRemoved() && IsSelected(bar)) PaintSelection(m_places.TypeOf(bar), span, isOwnerDrawn);
}

// The dates that the bar may move within.
void CItemBarPainter::PaintRange(const CItemBar& bar, const CViewBar* type, const RECT& row) const {
    const BarLimits limits = bar.GetLimits();
    const OLE_COLOR range = bar.Values().GetLong(ovBarShowRange);
    // A limit of 0 is no limit. With one of the two missing, that side of the range runs out of
    // the row.
    if (!range || m_settings.isForPaper || (!limits.minStart && !limits.maxEnd)) return;

    RECT rect = row;
    if (type) {
        rect = BandOf(type->look, row);
        InflateRect(&rect, 0, 1);
    }
    constexpr int Beside = 32;
    rect.left = limits.minStart ? m_places.XOf(limits.minStart, row) : row.left - Beside;
    // The end goes through SpanOf as a stretch without length, so that the chart adjusts it as it
    // does the dates of bars.
    rect.right =
        limits.maxEnd ? m_places.SpanOf({limits.maxEnd, limits.maxEnd}, bar.GetChart(), row).right : row.right + Beside;
    if (IsRectEmpty(&rect)) return;
    DrawThrough(m_dc, rect, AlphaOf(bar.Values().GetLong(ovBarShowRangeTransparent)), [&](HDC dc) {
        if (Elements() && Elements()->HasElement(range)) return Elements()->DrawByColour(range, dc, rect);
        // A value of 0xFF05 is pattern 5 in the colour 0xFF, which is red.
        FillHatch(dc, rect, range & 0xFF, range >> 8);  // the pattern stands below the colour
    });
}

void CItemBarPainter::PaintBackground(CItemBar& bar, const RECT& span, bool isBehind) const {
    const APPEARANCE::CClientSkinObjectExt* background = bar.GetBackground();
    if (!background) return;
    const CViewItemBar& values = bar.Values();
    enum { Behind = 1, WholeSpan = 2 };
    const long flags = values.GetLong(ovBarBackgroundExtFlags);
    // Called once before the body and once after the bar; the flag lets just one of the calls
    // draw. Flags of 3 mean behind the bar and over its whole span.
    if (((flags & Behind) != 0) != isBehind) return;
    const CViewBar* type = m_places.TypeOf(bar);
    const RECT rect = type && !(flags & WholeSpan) ? BoundsOf(type->look, span).value_or(span) : span;
    background->Draw(m_dc, Inflated(rect, values.Get(ovBarBackgroundExtInflate)), m_host.Look());
}

void CItemBarPainter::PaintBody(CItemBar& bar, const CaptionRoom& room) const {
    const CViewItemBar& values = bar.Values();
    // Must be drawn before the clip below is set: a bar with an offset has a row of its own, and
    // the clip would cut off part of the item's.
    if (const OLE_COLOR back = values.GetLong(ovBarBackColor)) {
        RECT rect = room.span;  // of the item's own row, wherever the bar stands
        OffsetRect(&rect, 0, -bar.GetOffset());
        DrawColour(Elements(), back, m_dc, rect);
    }
    const CIntersectClipRect clipped(m_dc, room.row);
    if (m_places.TypeOf(bar)) {
        PaintTyped(bar, room);
    } else if (!bar.GetType().empty() && !IsRectEmpty(&room.span)) {
        // A type name that isn't known still shows its dates, as a grey hatch; the look serves
        // only to find the band.
        BarLook unknown;
        unknown.shape = ovShapeSolidFrameless;
        FillHatch(m_dc, BandOf(unknown, room.span), ovPatternBDiagonal, RGB(218, 218, 218));
    }
    if (bar.IsRemoved()) return;
    PaintBackground(bar, room.span, false);

    const COLORREF colourBefore = GetTextColor(m_dc);
    if (const OLE_COLOR text = values.GetLong(ovBarForeColor)) SetTextColor(m_dc, ColourValue(text));
    const auto paintCaption = [&](std::wstring_view text, const CaptionRoom& in, long hAlign, long vAlign) {
        if (text.empty() || bar.IsRemoved()) return;
        const std::wstring evaluated = EvaluateForBar(text, bar);
        DrawBarCaption(m_dc, m_host.Look(), in, evaluated, hAlign, vAlign, m_settings.isForPaper);
    };
    const std::vector<ExtraCaption> extra = bar.ExtraCaptions().All();  // a copy: the formula of one may fire an event
    // The bar's own caption follows these and so lies on top; FindCaptionLink relies on this
    // order.
    for (const ExtraCaption& caption : extra) {
        paintCaption(caption.text, room.MovedBy(caption.hOffset, caption.vOffset), caption.hAlign, caption.vAlign);
    }
    paintCaption(values.GetText(ovBarCaption), room, values.GetLong(ovBarHAlignCaption),
                 values.GetLong(ovBarVAlignCaption));
    SetTextColor(m_dc, colourBefore);
}

void CItemBarPainter::PaintTyped(CItemBar& bar, const CaptionRoom& room) const {
    // Asked for before the type is looked up and the looks are made, so that neither can be
    // outdated by that event.
    const OLE_COLOR colour = ColourOf(bar);  // the formula of a format may fire an event
    const CViewBar* type = m_places.TypeOf(bar);
    if (!type || bar.IsRemoved()) return;
    BarLooks looks = LooksOf(*type, bar, colour);
    const RECT& span = room.span;
    if (Height(span) != Height(room.row)) looks.bar.height = AsHighAsSpan;  // the host's
    const BarSurface surface = {m_dc, Elements(), ColourValue(m_settings.backColour)};
    if (looks.nonWorking) {
        PaintBarInPieces(surface, span, looks, DaysOffOf(bar, room));
    } else {
        PaintBar(surface, span, looks.bar);
    }
    // Limited to the span, which the host may have made narrower than the bar's dates. At 40
    // percent a span from 100 to 200 is finished up to 140.
    const long done = std::min(m_places.XOfShare(bar, bar.GetPercent(), room.row), span.right);
    const RECT finished = FinishedPart(looks, span, done, bar.Values().GetLong(ovBarVAlignPercent));
    if (looks.progress) PaintBar(surface, finished, *looks.progress);
    // When the finished part ends to the left of the row, its percentage isn't shown either.
    const bool isDoneBefore = looks.progress && finished.right < room.row.left;
    if (bar.Values().GetBool(ovBarShowPercentCaption) && !isDoneBefore) {
        PaintPercentCaption(bar, looks, span, finished);
    }
    // The frame comes last, over progress and percentage, unless the formula of the percentage
    // removed the bar.
    if (!looks.frame || bar.IsRemoved()) return;
    if (const auto whole = BoundsOf(looks.bar, span)) DrawColour(Elements(), looks.frame, m_dc, *whole);
}

// Those that are seen, and wide enough to be seen.
Stretches CItemBarPainter::DaysOffOf(const CItemBar& bar, const CaptionRoom& room) const {
    const BarDates shown = bar.GetChart().GetShownDates(bar.GetDates()), visible = m_places.VisibleDates();
    // Cut to the dates in view, so that a bar of many years doesn't ask for days off that nobody
    // sees.
    const BarDates seen = {std::max(shown.start, visible.start), std::min(shown.end, visible.end)};
    Stretches stretches;
    if (seen.Length() <= 0) return stretches;
    for (const DateSpan& off : bar.GetChart().GetOwner().WorkingTime().NonworkingSpans(bar.GetItem(), seen)) {
        const long left = std::max(m_places.XOf(off.start, room.row), room.span.left);
        const long right = std::min(m_places.XOf(off.end, room.row), room.span.right);
        // Stretches narrower than a pixel are dropped. Those that touch are joined: 100 to 110 and
        // 110 to 120 become 100 to 120. PaintBarInPieces needs them in order and without overlap.
        if (left >= right) continue;
        if (!stretches.empty() && stretches.back().second >= left) {
            stretches.back().second = std::max(stretches.back().second, right);
        } else {
            stretches.emplace_back(left, right);
        }
    }
    return stretches;
}

// In the finished part's colour, with a white rim that makes it legible on any hatch.
void CItemBarPainter::PaintPercentCaption(CItemBar& bar, const BarLooks& looks, const RECT& span,
                                          const RECT& finished) const {
    std::wstring text = bar.Values().GetText(ovBarPercentCaptionFormat);
    const std::wstring percent = std::to_wstring(std::lround(bar.GetPercent() * 100));
    // Replaced before the formulas are evaluated, and the search goes on behind the inserted
    // number: for 0.456, \"%p done\" becomes \"46 done\".
    for (size_t at = 0; (at = text.find(L"%p", at)) != text.npos; at += percent.size()) text.replace(at, 2, percent);
    CHTMLCaption caption = CaptionOf(m_host.Look(), EvaluateForBar(text, bar));
    if (caption.GetText().empty() || bar.IsRemoved()) return;

    const int width = caption.GetSize(m_dc).cx + 4;
    RECT rect = looks.progress ? finished : span;
    switch (bar.Values().GetLong(ovBarAlignPercentCaption)) {
        case LeftAlignment:
            break;
        case CenterAlignment:
            // In a finished part from 100 to 140, a width of 30 starts at 105. A width of 60 would
            // start at 90, so it is held at 100 and runs out on the right.
            rect.left = std::max(rect.left, (rect.left + rect.right - width) / 2);
            break;
        default:
            // With progress the text begins 2 pixels behind the finished part; without, it ends
            // with the bar, but doesn't begin before it.
            rect.left = looks.progress ? rect.right + 2 : std::max(rect.left, rect.right - width);
            break;
    }
    rect.right = rect.left + width;

    const COLORREF colourBefore = GetTextColor(m_dc);
    const auto draw = [&](int right, int down, COLORREF colour) {
        RECT moved = rect;
        OffsetRect(&moved, right, down);
        SetTextColor(m_dc, colour);
        caption.Draw(m_dc, moved);
    };
    // The four white copies must come first, as the coloured text is drawn over their middle.
    for (const auto& [right, down] : {std::pair(-1, 0), {1, 0}, {0, -1}, {0, 1}}) draw(right, down, RGB(255, 255, 255));
    draw(0, 0, ColourValue(looks.progress ? looks.progress->colour : looks.bar.colour));
    SetTextColor(m_dc, colourBefore);
}

void CItemBarPainter::PaintSelection(const CViewBar* type, const RECT& span, bool isOwnerDrawn) const {
    RECT mark = type ? BoundsOf(type->look, span).value_or(BandOf(type->look, span)) : span;
    // Narrow marks grow to about 8 pixels, or to the width of a unit if that is less: a mark of 3
    // lacks 5 and gets 2 on each side, which makes 7.
    if (const int missing = std::min(8, m_settings.unitWidth) - Width(mark); type && missing > 0) {
        InflateRect(&mark, missing / 2, 0);
    }
    // Around a shape the mark stands one pixel outside; without a type it marks the span as high
    // as the row, and stays one pixel inside.
    InflateRect(&mark, type ? 1 : -1, type ? 1 : -1);
    const OLE_COLOR element = m_settings.selectedColour;
    if (type && !isOwnerDrawn && Elements() && Elements()->HasElement(element)) {
        return Elements()->DrawByColour(element, m_dc, mark);
    }
    const CSavedContext saved(m_dc);
    RECT rim = mark;
    InflateRect(&rim, 1, 1);
    DrawFrame(m_dc, rim, RGB(255, 255, 255));
    // DrawFocusRect combines a dotted pattern with what is there by XOR, and the context's colours
    // take part in it, so both are set first. The saved context brings the old ones back.
    SetTextColor(m_dc, RGB(0, 0, 0));
    SetBkColor(m_dc, RGB(255, 255, 255));
    DrawFocusRect(m_dc, &mark);
}
