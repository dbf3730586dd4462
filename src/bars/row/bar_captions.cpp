/*
 * Evaluates the captions of bars, finds a rectangle for each and draws it, or looks up the link
 * under a point in it. A text goes through EvaluateForBar and is measured as HTML; PlaceCaption
 * then puts that size into a CaptionRoom, first across, then up or down. Drawing and the search
 * for links share these steps and must go on agreeing, or links would answer beside their text.
 * Evaluating may fire an event that removes the bar, so its removal is asked for between captions.
 */
#include "bars/row/bar_captions.h"

#include <algorithm>

#include "appearance/caption/caption_formulas.h"
#include "appearance/caption/html_caption.h"
#include "appearance/look.h"
#include "bars/row/bar_geometry.h"
#include "model/row_variables.h"
#include "platform/dpi.h"
#include "platform/drawing/gdi.h"

namespace {

class CBarVariables final : public EXPR::IVariables {
public:
    explicit CBarVariables(CItemBar& bar) : m_bar(bar), m_row(bar.GetItem()) {}

    bool Read(long id, EXPR::CComVariantExpression& value) override {
        if (m_bar.IsRemoved()) return false;  // by the event of a cell that was read before
        if (id < 0) {
            // Negative numbers are read from the item's row, and the item's bars are marked as
            // showing cells. From 0 on, the number is a property of this bar.
            m_bar.GetBars().showsCells = true;
            return m_row.Read(id, value);
        }
        value = EXPR::CComVariantExpression(m_bar.GetProperty(id).Get());
        return true;
    }
    EXPR::CBudget* SharedBudget() override { return m_row.SharedBudget(); }

private:
    CItemBar& m_bar;
    CRowVariables m_row;
};

// The bits of a horizontal alignment.
struct HAlignment {
    enum Side { Left, Centre, Right };

    // The low four bits hold the side, the next four ask for a place beside the bar: 0x12 is side
    // 2 with isOutside set, while 0x11 stays inside, as there is no centre beside a bar. Because
    // isOutside is computed from side, side must stay declared before it.
    explicit HAlignment(long alignment) : side(alignment & 0xF), isOutside(alignment & 0xF0 && side != Centre) {}

    long side;  // from 3 on with a wish for captions that don't fit
    bool isOutside;

    bool MovesOutside() const { return side >= 12 && side <= 14; }
    bool HidesInNarrow() const { return side >= 6 && side <= 8; }
    bool Hides() const { return side >= 9 && side <= 11; }
};

std::optional<CaptionPlace> PlaceAcross(const CaptionRoom& room, int width, HAlignment align) {
    const RECT& bar = room.span;
    const int free = Width(bar) - width;
    // Sides 12 to 14 become 0 to 2, and only a caption too wide for the bar leaves it: side 14
    // with 60 pixels of text on a bar of 40 becomes side 2 and goes beside the right end.
    if (align.MovesOutside()) {
        align.side -= 12;
        if (free < 0 && align.side != HAlignment::Centre) align.isOutside = true;
    }
    // Begins as the whole span. That is also the result for the sides from 3 on whose caption is
    // too wide but not hidden: fits is false then, and DrawBarCaption clips the text at the bar.
    CaptionPlace place = {bar, align.isOutside || free >= 0};
    const auto putAt = [&](long left) {
        place.rect.left = left;
        place.rect.right = left + width;
    };
    // With a span from 100 to 200, a shape from 92 to 208 and a distance of 4, a caption 50 wide
    // stands at 212 to 262 on the right, or at 38 to 88 on the left.
    if (align.isOutside) {
        // Beside its icons too: a milestone consists of nothing else.
        const int distance = DPIScaleX(4);
        const RECT shape = room.shape.value_or(bar);
        putAt(align.side == HAlignment::Left ? std::min(bar.left, shape.left) - distance - width
                                             : std::max(bar.right, shape.right) + distance);
        return place;
    }
    constexpr int NarrowBar = 16;
    if (free < 0) {
        const bool isNarrow = Width(bar) <= DPIScaleX(NarrowBar);
        if (align.Hides() || (align.HidesInNarrow() && isNarrow)) return std::nullopt;
        // Sides 0 to 2 go on and get a rectangle as wide as the caption, past the ends of the bar:
        // 60 pixels centred on 100 to 140 stand at 90 to 150.
        if (align.side > HAlignment::Right) return place;
    }
    // The remainder drops the wish and keeps the side: 8 is Right, as are 2, 5 and 11.
    switch (align.side % 3) {
        case HAlignment::Left:
            putAt(bar.left);
            break;
        case HAlignment::Centre:
            putAt((bar.left + bar.right - width) / 2);
            break;
        case HAlignment::Right:
            putAt(bar.right - width);
            break;
    }
    return place;
}

// Among themselves, lines are aligned as the caption is.
UINT FormatOf(long hAlign) {
    constexpr UINT Formats[] = {DT_LEFT, DT_CENTER, DT_RIGHT};
    return Formats[(hAlign & 0xF) % 3];
}

// Wherever the bar ends, paper shows all of the caption, in several lines where the row is too narrow for it.
void MoveIntoRow(RECT& rect, const RECT& row, int width, CHTMLCaption& caption, HDC dc) {
    // In a row from 0 to 300, a caption 100 wide at 250 moves to 200 to 300. One 400 wide at 100
    // gets the whole row, is wrapped at 300 and takes its new height from the wrapped text; its
    // top stays.
    if (rect.right > row.right) {
        rect.right = row.right;
        rect.left = std::max(row.left, row.right - width);
    }
    if (rect.left < row.left) {
        rect.left = row.left;
        rect.right = std::min(rect.left + width, row.right);
    }
    if (Width(rect) >= width) return;
    caption.WrapWords(Width(rect));
    rect.bottom = rect.top + caption.GetSize(dc).cy;
}

}  // namespace

CaptionRoom CaptionRoom::MovedBy(long right, long down) const {
    // The row isn't moved along, so a shifted caption is still measured against the bar's own row.
    CaptionRoom moved = *this;
    OffsetRect(&moved.span, right, down);
    if (moved.shape) OffsetRect(&*moved.shape, right, down);
    return moved;
}

CaptionRoom RoomOf(const CItemBar& bar, const CBarGeometry& places, const RECT& ownRow) {
    CaptionRoom room = {places.SpanOf(bar, ownRow), ownRow, {}};
    if (const CViewBar* type = places.TypeOf(bar)) {
        room.shape = BoundsOf(type->look, room.span).value_or(BandOf(type->look, room.span));
    }
    return room;
}

std::wstring EvaluateForBar(std::wstring_view text, CItemBar& bar) {
    CBarVariables variables(bar);
    return EvaluateCaption(text, &variables);
}

std::wstring GetToolTipText(CItemBar& bar) { return EvaluateForBar(bar.Values().GetText(ovBarToolTip), bar); }

std::optional<CaptionPlace> PlaceCaption(const CaptionRoom& room, SIZE size, long hAlign, long vAlign) {
    std::optional<CaptionPlace> place = PlaceAcross(room, size.cx, HAlignment(hAlign));
    const long side = vAlign & 0xF;
    if (!place || side == ovMiddle) return place;
    RECT& rect = place->rect;
    const RECT shape = room.shape.value_or(room.span);
    // Above or below the shape, but not out of the row: with a row from 0 to 30, a shape from 10
    // to 20 and a caption 12 high, it stands at 0 to 12 or at 18 to 30, overlapping the shape by
    // 2.
    if (vAlign & 0xF0 && room.shape) {
        rect.top = side == ovTop ? std::max(shape.top - size.cy, room.row.top)
                                 : std::min(shape.bottom, room.row.bottom - size.cy);
    } else {
        rect.top = side == ovTop ? shape.top : shape.bottom - size.cy;
    }
    rect.bottom = rect.top + size.cy;
    return place;
}

// For dates 10 to 12 and a caption of 6 days, the inner sides give 10 to 16 for left, 8 to 14 for
// centre and 6 to 12 for right. Beside the bar the caption is added in full: 4 to 12, or 10 to 18.
BarDates IncludeCaption(BarDates dates, double captionDays, long hAlign) {
    const HAlignment align(hAlign);
    if (captionDays <= 0) return dates;
    if (align.isOutside && align.side == HAlignment::Left) {
        dates.start -= captionDays;
    } else if (align.isOutside) {
        dates.end += captionDays;
    } else if (dates.Length() < captionDays) {
        switch (align.side) {
            case HAlignment::Left:
                dates.end = dates.start + captionDays;
                break;
            case HAlignment::Centre:
                dates.start = (dates.start + dates.end - captionDays) / 2;
                dates.end = dates.start + captionDays;
                break;
            case HAlignment::Right:
                dates.start = dates.end - captionDays;
                break;
        }
    }
    return dates;
}

// The result includes the gap: a span that ends at 200 with a caption at 204 to 254 gives 54. A
// caption that begins over the bar gives 0, even where it runs past the end.
int CaptionWidthBeside(HDC dc, ILook& look, const CaptionRoom& room, CItemBar& bar) {
    const CViewItemBar& values = bar.Values();
    const long hAlign = values.GetLong(ovBarHAlignCaption), vAlign = values.GetLong(ovBarVAlignCaption);
    const std::wstring text = values.GetText(ovBarCaption);
    if (text.empty()) return 0;
    CHTMLCaption caption = CaptionOf(look, EvaluateForBar(text, bar));
    const auto place = PlaceCaption(room, caption.GetSize(dc), hAlign, vAlign);
    const long end = room.span.right;
    return place && place->rect.left >= end ? place->rect.right - end : 0;
}

void DrawBarCaption(HDC dc, ILook& look, const CaptionRoom& room, std::wstring_view text, long hAlign, long vAlign,
                    bool isForPaper) {
    if (text.empty()) return;
    CHTMLCaption caption = CaptionOf(look, text, FormatOf(hAlign));
    const SIZE size = caption.GetSize(dc);
    std::optional<CaptionPlace> place = PlaceCaption(room, size, hAlign, vAlign);
    if (!place) return;
    if (isForPaper && place->fits) {
        // A bar that ends where the row begins has nothing in it, but a milestone there has half of its shape.
        const bool isPoint = room.span.left == room.span.right;
        // IsInView also accepts spans that merely touch the row: with a row from 0 to 500, a bar
        // from 500 to 600 passes here and is stopped by the next line.
        if (!IsInView(room.span, room.row)) return;
        if (!isPoint && (room.span.right == room.row.left || room.span.left == room.row.right)) return;
        MoveIntoRow(place->rect, room.row, size.cx, caption, dc);
    }
    if (place->fits) return caption.Draw(dc, place->rect);
    const CIntersectClipRect clipped(dc, place->rect);
    caption.Draw(dc, place->rect);
}

// Searches from the top down: CItemBarPainter draws the extra captions in their order and the
// bar's own last, so its own is asked first here and the extra ones from the back. A caption
// without a link at the point lets those beneath it answer.
std::shared_ptr<const CaptionLink> FindCaptionLink(HDC dc, ILook& look, const CBarGeometry& places, CItemBar& bar,
                                                   const RECT& row, POINT point) {
    const CaptionRoom room = RoomOf(bar, places, OwnRow(bar, row));
    if (!IsInView(room.span, room.row) || !PtInRect(&room.row, point)) return nullptr;
    const auto find = [&](std::wstring_view text, const CaptionRoom& within, long hAlign,
                          long vAlign) -> std::shared_ptr<const CaptionLink> {
        if (text.find(L'<') == text.npos) return nullptr;  // no markup, no link
        CHTMLCaption caption = CaptionOf(look, EvaluateForBar(text, bar), FormatOf(hAlign));
        const auto place = PlaceCaption(within, caption.GetSize(dc), hAlign, vAlign);
        if (!place || !PtInRect(&place->rect, point)) return nullptr;
        return caption.AnchorFromPoint(dc, place->rect, point);
    };
    const CViewItemBar& values = bar.Values();
    auto link = find(values.GetText(ovBarCaption), room, values.GetLong(ovBarHAlignCaption),
                     values.GetLong(ovBarVAlignCaption));
    const std::vector<ExtraCaption> extra = bar.ExtraCaptions().All();  // a copy: a formula may fire an event
    for (auto caption = extra.rbegin(); caption != extra.rend() && !link && !bar.IsRemoved(); ++caption) {
        link = find(caption->text, room.MovedBy(caption->hOffset, caption->vOffset), caption->hAlign, caption->vAlign);
    }
    return link;
}
