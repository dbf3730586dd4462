/*
 * Paints the headers across a band, and answers which column lies at a point, where its header is
 * and which tip it gets. Both start from Places, which puts the band, the column areas, the levels
 * and the formats together anew for each call, so no places are stored here. Paint goes from the
 * ground of the band to the headers in view and then to the free room, while PaintColumn picks
 * between a single cell and a format with several parts. The pressed column, the hot one and the
 * paper flag are shared state that StateOf turns into a look.
 */
#include "listwindow/header/header_bar.h"

#include <algorithm>

#include "cells/cell_texts.h"
#include "cells/column_area.h"
#include "cells/format_levels/format_levels.h"
#include "cells/list_look.h"
#include "listwindow/header/header_levels.h"
#include "listwindow/header/header_press.h"
#include "listwindow/list_layout.h"
#include "model/columns.h"
#include "model/items.h"
#include "platform/dpi.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/pattern_line.h"
#include "platform/flag_scope.h"

// levelPicture is declared before m_list and so is set up first; the callback reads m_list through
// this and must not run before the constructor is done.
CHeaderBar::CHeaderBar(const HeaderSurroundings& list)
    : levelPicture([this](HDC dc, const RECT& rect) {
          DrawGround(m_list.look.Elements(), settings.levelBackColor, m_list.look.Settings().backColor, dc, rect);
      }),
      m_list(list) {}

CHeaderLevels CHeaderBar::Levels() const {
    return {m_list.look.Items().GetColumns(), m_list.look.FormatLevels(), m_list.look.Settings().rightToLeft,
            settings.levelCount};
}

CHeaderPlaces CHeaderBar::Places(const RECT& band, const ColumnAreas& columns) const {
    return {band, columns, Levels(), m_list.look.FormatLevels(), m_list.look.Settings().rightToLeft};
}

CHeaderPlaces CHeaderBar::Places() const { return Places(m_list.layout.Areas().header, m_list.layout.Columns()); }

int CHeaderBar::GetHeight() {
    if (!settings.isVisible) return 0;
    const long levels = Levels().Count();
    const long most = DPIScaleY(std::max(settings.height, 0L));
    // Only a single level with wrapped captions fits its height to them; otherwise each level gets
    // the full set height, so 20 with 3 levels gives 60 before scaling.
    if (settings.isSingleLine || levels > 1) return most * levels;

    const CScreenContext dc;
    const CSelectObject font(dc, m_list.look.Font());
    constexpr long Edges = 4;
    TEXTMETRICW line;
    GetTextMetricsW(dc, &line);
    long height = line.tmHeight + Edges;
    const CWindowListColumns& columns = m_list.look.Items().GetColumns();
    // The set height is the limit, so measuring stops once a column reaches it: with 50 set, a
    // line of 13 starts at 17, a header measured at 30 raises that to 30, and one of 60 ends at
    // 50.
    for (auto* column = columns.NextVisible(nullptr); column && height < most; column = columns.NextVisible(column)) {
        height = std::max(height, MeasureHeaderHeight(dc, Style(), *column, column->width));
    }
    return std::min(height, most);
}

void CHeaderBar::PaintOnPaper(HDC dc, const RECT& band, const ColumnAreas& columns) {
    // While the flag is set no header is hot or pressed, and no filter or expand buttons are
    // drawn.
    const CFlagScope onPaper(m_isOnPaper);
    Paint(dc, band, columns);
}

void CHeaderBar::Paint(HDC dc, const RECT& band, const ColumnAreas& columns) {
    const CHeaderPlaces places = Places(band, columns);
    const ListSettings& list = m_list.look.Settings();
    levelPicture.SetSize(Width(band), Height(band));
    levelPicture.PaintAt(dc, band, band.left, band.top);
    // The line parts header and rows only where both have the same ground; with different colours
    // the edge shows by itself.
    if (list.drawGridLines != ovNoLines && ColourValue(settings.levelBackColor) == ColourValue(list.backColor)) {
        DrawLineH(dc, band.left, band.right, band.bottom - 1, ColourValue(list.gridLineColor),
                  PatternOfHLines(list.gridLineStyle));
    }

    // Cells take their caption colour from the context, so it is set before them and put back
    // after the free room.
    const COLORREF before = SetTextColor(dc, ColourValue(settings.foreColor));
    for (const HeaderPlace& place : places.InView()) {
        const CIntersectClipRect onlyArea(dc, place.area);
        PaintColumn(dc, place, band.bottom);
    }
    const RECT& free = places.FreeRoom();
    if (!IsRectEmpty(&free)) {
        PaintFreeHeaderRoom(dc, Style(), free);
        PaintTopOfFlat(dc, free);
    }
    SetTextColor(dc, before);
}

HeaderState CHeaderBar::StateOf(const CWindowListColumnInfo& column) const {
    if (m_isOnPaper) return HeaderState::Normal;
    if (&column == m_pressed) return HeaderState::Pressed;
    return column.GetIndex() == m_hotColumn ? HeaderState::Hot : HeaderState::Normal;
}

// Captions and colours of the level stand on the ground of a header.
void CHeaderBar::PaintParts(HDC dc, const PlacedFormat& format, const RECT& rect,
                            const std::function<PartLook(const CWindowListColumnInfo& part)>& lookOf) const {
    PaintFreeHeaderRoom(dc, Style(), rect);
    CCellTexts texts(m_list.look);
    const CWindowListColumns& columns = m_list.look.Items().GetColumns();
    PaintFormat(texts, dc, format, [&](const FormatPart& part) {
        const CWindowListColumnInfo* column = columns.GetColumn(part.unit->field);
        // A part whose field has no column is skipped and keeps the plain ground painted above.
        if (!column) return;
        const OLE_COLOR back = part.unit->backColour.value_or(0);
        const auto [state, isExpanded] = lookOf(*column);
        PaintHeaderCell(dc, Style(), {*column, format.RoomOf(part), state, !m_isOnPaper, isExpanded, back});
    });
}

void CHeaderBar::PaintColumn(HDC dc, const HeaderPlace& place, long bottom) {
    const CWindowListColumnInfo& column = *place.column;
    const std::optional<bool> isExpanded = m_isOnPaper ? std::nullopt : place.isExpanded;
    if (place.format.layout) {
        // The expand button belongs to the column of the place alone; the other parts of its
        // format get none.
        PaintParts(dc, place.format, place.rect, [&](const auto& part) {
            return PartLook{StateOf(part), &part == &column ? isExpanded : std::nullopt};
        });
    } else {
        PaintHeaderCell(dc, Style(), {column, place.rect, StateOf(column), !m_isOnPaper, isExpanded});
    }

    if (!place.IsRaised()) return PaintTopOfFlat(dc, place.foot);
    if (const long colour = column.defaults.GetLong(ovCellBackColor)) {
        // The room under a raised header takes the column's cell colour. It covers the foot too
        // where headers and level share one colour, and else stops at the foot's top.
        const RECT below = {place.foot.left, place.rect.bottom, place.foot.right,
                            HasOneGround() ? place.foot.bottom : place.foot.top};
        DrawColour(m_list.look.Elements(), colour, dc, below);
    }
    const ListSettings& list = m_list.look.Settings();
    if (settings.appearance != None2 && list.HasColumnLines()) {
        DrawLineV(dc, place.rect.left - 1, place.rect.bottom, bottom, ColourValue(list.gridLineColor),
                  PatternOfVLines(list.gridLineStyle));
    }
}

bool CHeaderBar::HasOneGround() const {
    return ColourValue(settings.backColor) == ColourValue(settings.levelBackColor);
}

// Flat headers have a line everywhere but above them.
void CHeaderBar::PaintTopOfFlat(HDC dc, const RECT& rect) {
    if (settings.appearance != Flat || ColourIdentifier(settings.backColor) || !HasOneGround()) return;
    FillSolid(dc, {rect.left, rect.top, rect.right, rect.top + 1}, GetSysColor(COLOR_BTNSHADOW));
}

void CHeaderBar::PaintAlone(HDC dc, const RECT& rect, const CWindowListColumnInfo& column, bool isPressed) const {
    // Nothing is expected of the context: font, mode and colour are set here and undone when the
    // saved state goes out of scope.
    const CSavedContext saved(dc);
    SelectObject(dc, m_list.look.Font());
    SetBkMode(dc, TRANSPARENT);
    SetTextColor(dc, ColourValue(settings.foreColor));
    const HeaderState state = isPressed ? HeaderState::Pressed : HeaderState::Normal;
    const PlacedFormat format = {m_list.look.FormatLevels().LayOut(column.formatLevel, {Width(rect), Height(rect)}),
                                 {rect.left, rect.top}};
    if (format.layout) return PaintParts(dc, format, rect, [state](const auto&) { return PartLook{state}; });
    PaintHeaderCell(dc, Style(), {column, rect, state});
}

void CHeaderBar::Repaint() { RepaintBand(m_list, *this, m_list.layout.Areas().header); }

CWindowListColumnInfo* CHeaderBar::ColumnAt(POINT point) const {
    const CHeaderPlaces places = Places();
    const HeaderPlace* place = places.At(point);
    return place ? place->column : nullptr;
}

RECT CHeaderBar::RectOf(const CWindowListColumnInfo& column) const {
    const CHeaderPlaces places = Places();
    const HeaderPlace* place = places.Find(column);
    return place ? place->rect : RECT{};
}

std::optional<bool> CHeaderBar::IsExpanded(const CWindowListColumnInfo& column) const {
    const CHeaderPlaces places = Places();
    const HeaderPlace* place = places.Find(column);
    return place ? place->isExpanded : std::nullopt;
}

std::wstring CHeaderBar::ToolTipAt(POINT point) const {
    const CHeaderPlaces places = Places();
    const HeaderPlace* place = places.At(point);
    if (!place) return {};
    const CWindowListColumnInfo& column = *place->column;
    // Three dots ask for the caption, and only where it is cut; any other text, even an empty one,
    // is the tip as it stands.
    if (column.toolTip != L"...") return column.toolTip;
    const CScreenContext dc;
    // IsCaptionCut measures in this context, so it needs the font that the list paints with.
    const CSelectObject font(dc, m_list.look.Font());
    if (!IsCaptionCut(dc, Style(), {column, place->rect})) return {};
    return column.htmlCaption.empty() ? column.caption : column.htmlCaption;
}
