/*
 * Paints a cell into a device context and returns where its parts stand. A split cell is painted
 * piece by piece, each with a painter of its own. The painter fills the background, lets an editor
 * draw its share, lays out the parts in the room that is left and draws them, the caption after
 * the images and the button. The context arrives with the text colour of the row, which the
 * painter changes on the way and puts back at the end.
 */
#include "cells/cell_painter.h"

#include <algorithm>

#include "appearance/skin/themed_parts.h"
#include "cells/glyphs.h"
#include "cells/list_look.h"
#include "cells/row_colours.h"
#include "cells/row_selection.h"
#include "cells/shown_cell.h"
#include "model/cell.h"
#include "model/check_states.h"
#include "model/item.h"
#include "model/split_layout.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/icon_list.h"
#include "platform/drawing/pattern_line.h"
#include "platform/drawing/picture.h"

namespace {

bool Contains(const RECT& outer, const RECT& inner) {
    // A part that the cell doesn't have is empty and must not cause clipping.
    return IsRectEmpty(&inner) || (inner.left >= outer.left && inner.top >= outer.top && inner.right <= outer.right &&
                                   inner.bottom <= outer.bottom);
}

class CCellPainter {
public:
    // A cell that looks open is painted without any selection: of the given paint it keeps the
    // grid alone.
    CCellPainter(CCellTexts& texts, HDC dc, CWindowListCell& cell, const RECT& rect, const CellPaint& paint)
        : m_list(texts.Look()),
          m_dc(dc),
          m_cell(cell),
          m_rect(rect),
          m_looksOpen(m_list.ClosedCells().LooksOpen(cell)),
          m_paint(m_looksOpen ? CellPaint{.grid = paint.grid} : paint),
          m_isEnabled(cell.IsEnabled()),
          m_shown(texts, dc, cell) {}

    CellLayout Paint() {
        // Leaves out the grid lines at the right and the bottom, whereas the background below
        // fills the whole rectangle.
        RECT room = m_rect;
        room.right -= m_paint.grid.cx;
        room.bottom -= m_paint.grid.cy;
        // The next cell of the row expects this colour in the same context.
        const COLORREF textOfRow = GetTextColor(m_dc);
        if (m_looksOpen) {
            // Covers what the row has painted here, such as its selection, with the plain colours
            // of the cell.
            FillSolid(m_dc, m_rect, PlainBackColour(m_list, m_cell, m_shown.BackColour()));
            SetTextColor(m_dc, PlainTextColour(m_list, m_cell, {}));
        }
        // In a selected row the colour of the selection stays visible instead of the cell's own.
        if (const auto colour = m_shown.BackColour(); colour && !m_paint.isRowSelected) {
            DrawColour(m_list.Elements(), *colour, m_dc, m_rect);
        }
        // Must precede the layout, which uses the room as this call leaves it.
        DrawEditor(room);
        CellLayout layout = m_shown.LayOut(room);

        std::optional<CIntersectClipRect> clipped;
        const bool fits = Contains(m_rect, layout.check) && Contains(m_rect, layout.icon) &&
                          Contains(m_rect, layout.icons) && Contains(m_rect, layout.picture) &&
                          m_shown.IsLineInside(m_rect, layout);
        // Clips just where a part or a line of text reaches beyond the cell. The optional keeps
        // the clip until the end of the method.
        if (!fits) clipped.emplace(m_dc, m_rect);
        // Where the value was drawn in its own form, the caller gets the place of that text as the
        // caption.
        if (const auto text = PaintParts(layout, room)) layout.caption = *text;
        SetTextColor(m_dc, textOfRow);
        return layout;
    }

private:
    // Asked for anew each time: what computes a caption may change the cell.
    const CellAttributes& Attributes() const { return m_cell.Attributes(); }

    // The place of the text where the value has a form of its own.
    std::optional<RECT> PaintParts(const CellLayout& layout, const RECT& room) {
        DrawCheck(layout.check);
        DrawImages(layout);
        DrawPicture(layout.picture);
        if (m_cell.IsControlHostCell(false)) return {};  // the control stands in place of the rest
        // Lies under the text, so it is filled before the caption is drawn.
        if (m_isEnabled && m_paint.captionBack) FillSelection(m_list, m_dc, layout.caption, *m_paint.captionBack);

        // A pressed button moves its caption and picture by a pixel, but the layout that is
        // returned stays unmoved.
        CellLayout pressed = layout;
        if (m_cell.HasButton()) {
            const bool hasOwnWidth = m_cell.IsButtonAutoWidth();
            DrawButton(hasOwnWidth ? layout.caption : room);
            if (Attributes().buttonPressed) {
                OffsetRect(&pressed.caption, 1, 1);
                OffsetRect(&pressed.picture, 1, 1);
            }
            // A button over the whole room has covered the picture that was drawn above, so it is
            // drawn again on top.
            if (!hasOwnWidth) DrawPicture(pressed.picture);
        }
        const std::optional<RECT> text = DrawCaption(pressed, room);
        if (m_list.Settings().markTooltipCells) MarkTooltip(layout, room);
        return text;
    }

    void DrawEditor(RECT& room) {
        IClosedCells& closed = m_list.ClosedCells();
        if (!closed.ShowsEditor(m_cell)) return;
        // The colours are lent to the editor's drawing and put back after it, since the caption is
        // drawn with the same context.
        const COLORREF text = GetTextColor(m_dc), back = GetBkColor(m_dc);
        SetTextColor(m_dc, CaptionColour().value_or(text));
        SetBkColor(m_dc, m_paint.isRowSelected ? ColourValue(m_list.Settings().selBackColor)
                                               : PlainBackColour(m_list, m_cell, m_shown.BackColour()));
        closed.DrawSurroundings(m_dc, m_cell, room);
        closed.DrawBeside(m_dc, m_cell, room);
        SetBkColor(m_dc, back);
        SetTextColor(m_dc, text);
    }

    void DrawCheck(const RECT& place) {
        if (IsRectEmpty(&place)) return;
        if (m_cell.HasCheckBox()) {
            DrawCheckGlyph(m_dc, place, GetCheckImage(m_cell), m_isEnabled, m_list);
        } else {
            DrawRadioGlyph(m_dc, place, GetCheckState(m_cell), m_isEnabled, m_list);
        }
    }

    void DrawImages(const CellLayout& layout) {
        // Image numbers count from 1 and the icon list from 0; 0 means no image.
        if (Attributes().image) m_list.Icons().DrawIcon(Attributes().image - 1, m_dc, layout.icon, m_isEnabled);
        if (IsRectEmpty(&layout.icons)) return;
        const long width = m_shown.Parts().image.cx;
        RECT place = layout.icons;
        for (const long image : ImageNumbers(Attributes().images)) {
            place.right = place.left + width;
            m_list.Icons().DrawIcon(image - 1, m_dc, place, m_isEnabled);
            // The step has to match the gap between parts in the layout. From 10, images of 16
            // stand at 10 to 26 and 28 to 44.
            place.left = place.right + 2;
        }
    }

    void DrawPicture(const RECT& place) {
        if (IsRectEmpty(&place)) return;
        ComPtr<IPicture> picture;
        const VARIANT& value = Attributes().picture;
        // An object that offers no IPicture leaves the place empty.
        if (SUCCEEDED(value.punkVal->QueryInterface(IID_PPV_ARGS(&picture)))) RenderPicture(m_dc, place, picture.Get());
    }

    void DrawButton(const RECT& place) {
        const bool isDown = Attributes().buttonPressed;
        // The host's colour comes first, then the visual theme, then the classic raised or sunken
        // edge. A colour of 0 counts as none.
        if (const OLE_COLOR colour = m_list.BackgroundOf(isDown ? ovCellButtonDown : ovCellButtonUp)) {
            DrawColour(m_list.Elements(), colour, m_dc, place);
            return;
        }
        const ThemedPart part = isDown ? ThemedPart::ButtonPressed : ThemedPart::Button;
        if (DrawThemedPart(m_list.VisualThemes(), part, m_dc, place)) return;
        FillRect(m_dc, &place, GetSysColorBrush(COLOR_BTNFACE));
        RECT edge = place;
        DrawEdge(m_dc, &edge, isDown ? EDGE_SUNKEN : EDGE_RAISED, BF_RECT);
    }

    std::optional<COLORREF> CaptionColour() const {  // none where it is that of the row
        if (m_isEnabled && m_paint.selectionText) {
            // A button covers the selection: its caption keeps the colour that is read on it.
            return m_cell.HasButton() ? ColourValue(m_shown.ForeColour().value_or(m_list.Settings().foreColor))
                                      : *m_paint.selectionText;
        }
        // Reached with a selection text only by disabled cells. Outside a selected row they go on
        // to their own colour.
        if (m_paint.selectionText && m_paint.isRowSelected) return m_paint.disabledText;
        if (const auto own = m_shown.ForeColour()) return ColourValue(*own);
        // An enabled cell needs no answer here, as the context has the colour of the row already.
        // For a disabled one, naming it keeps the caption from being greyed.
        const auto& ofItem = m_cell.GetItem().Row().textFont.foreColour;
        return ofItem && !m_isEnabled ? std::optional(ColourValue(*ofItem)) : std::nullopt;
    }

    std::optional<RECT> DrawCaption(const CellLayout& layout, RECT room) {
        const std::optional<COLORREF> colour = CaptionColour();
        if (colour) SetTextColor(m_dc, *colour);
        // A disabled cell with a colour of its own shows that in place of the usual grey.
        const TextState state = m_isEnabled || colour ? TextState::Enabled : TextState::Greyed;
        // A value with a form of its own begins to the right of the check box and the icons.
        for (const RECT& part : {layout.check, layout.icon, layout.icons}) room.left = std::max(room.left, part.right);
        const std::optional<RECT> text = m_list.ClosedCells().DrawValue(m_dc, m_cell, room);
        // Skipped when DrawValue has returned a place, as the value is drawn by then.
        if (!text) m_shown.DrawCaption(layout, state, !m_paint.selectionText);
        return text;
    }

    // A corner of dots, or the host's image, tells that resting there shows more.
    void MarkTooltip(const CellLayout& layout, const RECT& room) {
        const std::wstring& tip = Attributes().toolTip;
        // A tip of three dots stands for the caption itself, so it is marked only where the
        // caption is cut. Any other tip is marked unless it is empty.
        if (tip == L"..." ? !m_shown.IsCut(room, layout) : tip.empty()) return;
        RECT corner = m_rect;
        InflateRect(&corner, -1, -1);
        const ListSettings& settings = m_list.Settings();
        const SIZE image = m_shown.Parts().image;
        const RECT place = {corner.right - image.cx, corner.top, corner.right, corner.top + image.cy};
        // Dots are drawn where the list has no such image.
        if (m_list.Icons().DrawIcon(settings.markTooltipCellsImage - 1, m_dc, place)) return;
        // Makes a triangle in the upper right corner: three dots in the first row, two in the next
        // and one in the last.
        for (long y = 0; y <= 4; y += 2) {
            for (long x = 2; x <= 6 - y; x += 2) {
                SetPixelV(m_dc, corner.right - x, corner.top + y, ColourValue(settings.tooltipCellsColor));
            }
        }
    }

    const IListLook& m_list;
    HDC m_dc;
    CWindowListCell& m_cell;
    const RECT m_rect;
    // Has to be declared before m_paint, whose initialiser reads it.
    const bool m_looksOpen;
    const CellPaint m_paint;
    const bool m_isEnabled;
    CShownCell m_shown;
};

CellLayout PaintPieces(CCellTexts& texts, HDC dc, CWindowListCell& cell, const RECT& rect, const CellPaint& paint) {
    const ListSettings& settings = texts.Look().Settings();
    // For the pieces that the selection doesn't fall on. It still tells whether the row is
    // selected.
    CellPaint unselected = paint;
    unselected.selectionText.reset();
    unselected.captionBack.reset();

    std::optional<CellLayout> ofFirst;
    long depth = 0;
    for (const CellPiece& piece : LayoutSplit(cell, std::max(Width(rect), 0))) {
        const RECT place = {rect.left + piece.left, rect.top, rect.left + piece.left + piece.width, rect.bottom};
        // The setting is the index of the piece that shows the selection: 1 is the second, and a
        // negative value counts as 0. If it exceeds the last index, no piece shows it.
        const bool isSelected = depth++ == std::max(settings.selectColumnInner, 0L);
        const CellLayout layout = CCellPainter(texts, dc, *piece.cell, place, isSelected ? paint : unselected).Paint();
        if (!ofFirst) ofFirst = layout;
        // A line separates a piece from the one inside it, so the innermost has none.
        if (settings.HasColumnLines() && piece.cell->GetInner()) {
            DrawLineV(dc, place.right - 1, place.top, place.bottom, ColourValue(settings.gridLineColor),
                      PatternOfVLines(settings.gridLineStyle));
        }
    }
    // The caller gets the layout of the first piece, or an empty one if there was no piece.
    return ofFirst.value_or(CellLayout());
}

}  // namespace

CellLayout PaintCell(CCellTexts& texts, HDC dc, CWindowListCell& cell, const RECT& rect, const CellPaint& paint) {
    // Nothing is painted or measured without an area, and all parts are returned empty.
    if (IsRectEmpty(&rect)) return {};
    return cell.GetInner() ? PaintPieces(texts, dc, cell, rect, paint)
                           : CCellPainter(texts, dc, cell, rect, paint).Paint();
}
