/*
 * Lays out, measures and paints a single column header. PartsOf takes off the padding, gathers
 * through ContentOf what the column has to show and lets LayOutHeader hand out the room from both
 * sides inwards, so that the caption gets what is left. Painting, the hits on the buttons and the
 * question whether a caption is cut all go through PartsOf and so agree on where a part stands.
 * The context that is painted on must already hold the list's font and text colour, since captions
 * and sort arrows go by them.
 */
#include "listwindow/header/header_cell.h"

#include <algorithm>

#include "appearance/caption/html_caption.h"
#include "appearance/skin/themed_parts.h"
#include "cells/glyphs.h"
#include "cells/list_look.h"
#include "listwindow/header/header_settings.h"
#include "model/columns.h"
#include "model/items.h"
#include "platform/dpi.h"
#include "platform/drawing/aligned.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/draw_text.h"
#include "platform/drawing/icon.h"
#include "platform/drawing/icon_list.h"
#include "platform/drawing/icon_stamp.h"
#include "platform/drawing/shared_images.h"
#include "platform/drawing/system_colour.h"
#include "platform/drawing/theme.h"
#include "platform/drawing/vertical_text.h"

namespace {

constexpr int Margin = 2;  // beside images and captions
constexpr int FilterButtonRoom = 16, FilterButtonSize = 13;
constexpr int ExpandButtonRoom = 16;
constexpr int SmallestImage = 14;
constexpr int SortNumberRoom = 5;  // the arrow moves aside for it
constexpr long PressedShift = 1;

// Odd, so that its signs have a middle.
long HeaderExpandButtonSize() { return 2 * ((2 * DPIScaleX(2) + 5) / 2) + 1; }

// Smaller ones could not be told from each other.
RECT ImageIn(const RECT& box) {
    const long smallest = std::max(DPIScaleX(SmallestImage), DPIScaleY(SmallestImage));
    const long side = std::min(Width(box), Height(box));
    // A box of 16 by 20 holds a square of 16; below the smallest side the rectangle is empty,
    // which LayOutHeader takes as no image.
    return side < smallest ? RECT{} : CentredIn(box, {side, side});
}

bool IsElement(const IListLook& look, OLE_COLOR colour) {
    return ColourIdentifier(colour) && look.Elements() && look.Elements()->HasElement(colour);
}

// The system's style knows but one colour and one edge.
long ThemesOf(const HeaderStyle& style) {
    const bool isUsual = style.settings.backColor == SystemColour(COLOR_BTNFACE) && style.settings.appearance == Raised;
    return isUsual ? style.look.VisualThemes() : 0;
}

// The rectangle shrinks to the inside of the edge.
void DrawAppearanceEdge(HDC dc, RECT& rect, AppearanceEnum appearance, bool isPressed) {
    // Indexed by the value of the appearance, so the rows must keep the order of the enum; the
    // check below returns before values up to None2 or past Bump reach it.
    static constexpr struct {
        UINT normal, pressed;
    } Edges[] = {{0, 0},
                 {BDR_RAISEDINNER, BDR_SUNKENINNER},
                 {EDGE_SUNKEN, EDGE_SUNKEN},
                 {EDGE_RAISED, EDGE_SUNKEN},
                 {EDGE_ETCHED, BDR_SUNKENOUTER},
                 {EDGE_BUMP, BDR_SUNKENINNER}};
    if (appearance <= None2 || appearance > Bump) return;
    // BF_ADJUST moves the rectangle inside the edge, which keeps the own colour that DrawGround
    // lays on afterwards off it.
    DrawEdge(dc, &rect, isPressed ? Edges[appearance].pressed : Edges[appearance].normal, BF_RECT | BF_ADJUST);
}

// Newer styles have nothing between headers and rows, which are as white.
void DrawThemedBottom(HDC dc, const RECT& rect) {
    FillSolid(dc, {rect.left, rect.bottom - 1, rect.right, rect.bottom}, GetSysColor(COLOR_3DLIGHT));
}

// An element as own colour replaces everything else. Next comes the theme, given the own colour
// where there is one, and only where that draws nothing the set back colour with its edge. The
// rectangle is a copy, as the edge shrinks it.
void DrawGround(HDC dc, const HeaderStyle& style, RECT rect, HeaderState state, OLE_COLOR ownColour) {
    IColourElements* elements = style.look.Elements();
    if (IsElement(style.look, ownColour)) return DrawColour(elements, ownColour, dc, rect);
    // The state is the index, so the parts must stand in the order of HeaderState.
    constexpr ThemedPart Parts[] = {ThemedPart::Header, ThemedPart::HeaderHot, ThemedPart::HeaderPressed};
    const ThemedPart part = Parts[static_cast<int>(state)];
    const long themes = ThemesOf(style);
    if (ownColour ? DrawThemedPart(themes, part, dc, rect, ColourValue(ownColour))
                  : DrawThemedPart(themes, part, dc, rect)) {
        return DrawThemedBottom(dc, rect);
    }
    const bool isElement = IsElement(style.look, style.settings.backColor);
    if (isElement) DrawColour(elements, style.look.Settings().backColor, dc, rect);  // where the element is transparent
    DrawColour(elements, style.settings.backColor, dc, rect);
    if (!isElement) DrawAppearanceEdge(dc, rect, style.settings.appearance, state == HeaderState::Pressed);
    if (ownColour) DrawColour(elements, ownColour, dc, rect);
}

void DrawHot(HDC dc, const HeaderStyle& style, const RECT& rect) {
    const OLE_COLOR colour = style.look.BackgroundOf(ovCursorHoverColumn);
    if (colour) DrawColour(style.look.Elements(), colour, dc, rect);
}

void DrawFilterButton(HDC dc, const HeaderStyle& style, RECT rect, bool isEnabled) {
    if (const OLE_COLOR colour = style.look.BackgroundOf(ovHeaderFilterBarButton)) {
        return DrawColour(style.look.Elements(), colour, dc, rect);
    }
    if (DrawThemedPart(style.look.VisualThemes(), ThemedPart::DropDownButton, dc, rect)) return;
    DrawFrameControl(dc, &rect, DFC_SCROLL, DFCS_SCROLLDOWN | DFCS_FLAT | (isEnabled ? 0 : DFCS_INACTIVE));
}

// Which of several columns comes first; the sort bar shows that by their order.
bool HasSortNumbers(const HeaderStyle& style) {
    return !style.settings.sortBar.isVisible && style.look.Items().SortKeys().GetOrder().size() > 1;
}

// In the colour of the captions, so that it shows on dark headers too.
void DrawSortArrow(HDC dc, const RECT& rect, HICON arrow, bool isEnabled) {
    if (!CIconStamp::IsFor(dc)) return DrawIconIn(dc, rect, arrow, isEnabled);
    constexpr BYTE Soft = 150;
    CIconStamp stamp(arrow, DefaultIconSize());
    stamp.Colour(GetTextColor(dc), Soft);
    stamp.Draw(dc, rect, isEnabled);
}

void DrawSortMark(HDC dc, const HeaderStyle& style, RECT rect, const CWindowListColumnInfo& column) {
    const CSortKeys& keys = style.look.Items().SortKeys();
    const bool isAscending = keys.GetSortOrder(column.GetIndex()) == SortAscending;
    if (HasSortNumbers(style)) {
        RECT place = rect;
        OffsetRect(&place, -DPIScaleX(Margin), 0);
        InflateRect(&place, 0, -DPIScaleY(Margin));
        TextFontInfo small;
        small.pointSize = 7;
        // Positions count from 0, the numbers from 1. The number stands at the top for ascending
        // and at the bottom for descending order, right of the arrow, which moves left by the
        // SortNumberRoom that LayOutHeader took off the caption.
        const std::wstring number = std::to_wstring(keys.GetPosition(column.GetIndex()) + 1);
        DrawTextExt(number, dc, place, DT_SINGLELINE | DT_NOPREFIX | DT_RIGHT | (isAscending ? DT_TOP : DT_BOTTOM),
                    &small);
        OffsetRect(&rect, -DPIScaleX(SortNumberRoom), 0);
    }
    DrawSortArrow(dc, rect, GetSharedIcon(isAscending ? SharedIcon::SortAscending : SharedIcon::SortDescending),
                  column.enabled);
}

// The one caption of a header, plain or with markup, on one line or wrapped at a width.
class CHeaderCaption {
public:
    // m_isTurned reads m_column and m_font, which is why it is declared after both, and it keeps
    // the font's vertical flag, which the body then clears.
    CHeaderCaption(HDC dc, const HeaderStyle& style, const CWindowListColumnInfo& column, bool isWrapped)
        : m_dc(dc),
          m_column(column),
          m_isWrapped(isWrapped),
          m_font(column.headerFont),
          m_isTurned(HasMarkup() && m_font.vertical) {
        // The low two bits are the horizontal alignment, and 0, 1 and 2 equal DT_LEFT, DT_CENTER
        // and DT_RIGHT, so they go straight into the flags.
        m_flags = DefaultTextFlags | static_cast<UINT>(column.headerAlignment & 3);
        if (style.look.Settings().rightToLeft) m_flags |= DT_RTLREADING;
        m_caption = CaptionOf(style.look, column.htmlCaption, m_flags);
        if (m_isTurned) m_font.vertical = false;  // it is turned as a whole
    }

    // Vertical lines wrap at the height, where there is one yet.
    SIZE Measure(long width, long height = 0) {
        if (HasMarkup()) {
            // A turned caption is laid out lying and turned after that: its lines run along the
            // height, and a size of 80 by 15 is returned as 15 by 80.
            const long length = m_isTurned ? height : width;
            if (m_isWrapped && length) m_caption.WrapWords(length);
            const SIZE size = m_caption.GetSize(m_dc, &m_font);
            return m_isTurned ? SIZE{size.cy, size.cx} : size;
        }
        RECT rect = {0, 0, width, height};
        // DT_CALCRECT only measures, and without the ellipsis the size is that of the whole text,
        // which IsCaptionCut compares with the room.
        const UINT flags = (m_flags & ~DT_WORD_ELLIPSIS) | LineFlags() | DT_CALCRECT;  // all of it
        DrawTextExt(m_column.caption, m_dc, rect, flags, &m_font);
        return {Width(rect), Height(rect)};
    }

    void Draw(const RECT& rect) {
        const TextState state = m_column.enabled ? TextState::Enabled : TextState::Greyed;
        // Markup needs this call too, though not its result: Measure wraps the words at this room
        // before they are drawn.
        const SIZE size = Measure(Width(rect), Height(rect));
        if (HasMarkup()) {
            const auto draw = [&](HDC dc, const RECT& room) {
                m_caption.Draw(dc, room, {.baseFont = &m_font, .state = state});
            };
            return m_isTurned ? DrawClimbing(m_dc, rect, draw) : draw(m_dc, rect);
        }
        RECT lines = rect;
        // DT_VCENTER works for single lines only, so wrapped text is centred through its
        // rectangle. Text higher than the room starts at the top, so that its first lines are the
        // ones that show.
        if (m_isWrapped && m_font.vertical) {
            lines = CentredIn(rect, {std::min<long>(size.cx, Width(rect)), Height(rect)});
        } else if (m_isWrapped && size.cy < Height(rect)) {
            lines = CentredIn(rect, {Width(rect), size.cy});
        }
        DrawTextExt(m_column.caption, m_dc, lines, m_flags | LineFlags() | DT_NOCLIP, &m_font, state);
    }

private:
    bool HasMarkup() const { return !m_column.htmlCaption.empty(); }
    UINT LineFlags() const { return m_isWrapped ? DT_WORDBREAK : DT_SINGLELINE | DT_VCENTER; }

    HDC m_dc;
    const CWindowListColumnInfo& m_column;
    bool m_isWrapped;
    CHTMLCaption m_caption;
    TextFontInfo m_font;
    const bool m_isTurned;
    UINT m_flags;
};

HeaderContent ContentOf(const HeaderStyle& style, const HeaderCell& cell) {
    const CWindowListColumnInfo& column = cell.column;
    const bool isSorted = style.look.Items().SortKeys().GetSortOrder(column.GetIndex()) != SortNone;
    // isExpanded is tested for having a value, not for its value: a collapsed header has a button
    // as well. headerImage counts from 1, so 0 becomes index -1.
    return {.hasExpandButton = column.displayExpandButton && cell.isExpanded,
            .hasFilterButton = column.displayFilterButton && cell.showsFilterButton,
            .hasImage = style.look.Icons().IsValidIndex(column.headerImage - 1),
            .imageAlignment = static_cast<AlignmentEnum>(column.headerImageAlignment),
            .captionAlignment = static_cast<AlignmentEnum>(column.headerAlignment & 3),
            .hasSortMark = column.displaySortIcon && isSorted,
            .hasSortNumber = HasSortNumbers(style)};
}

RECT WithoutPadding(const CWindowListColumnInfo& column, RECT rect) {
    const CColumnDefaults& defaults = column.defaults;
    // Padding may exceed the width of the header; LayOutHeader then finds no room and leaves every
    // part empty.
    rect.left += defaults.GetLong(ovHeaderPaddingLeft);
    rect.top += defaults.GetLong(ovHeaderPaddingTop);
    rect.right -= defaults.GetLong(ovHeaderPaddingRight);
    rect.bottom -= defaults.GetLong(ovHeaderPaddingBottom);
    return rect;
}

// A caption that is aligned to a side ends at the image; one in the middle stands behind it, and both in the middle.
void MakeRoomBesideImage(RECT& image, RECT& rect, const HeaderContent& content) {
    if (content.captionAlignment == CenterAlignment) {
        // With a room from 0 to 100, an image of 16 and a caption of 42, both take 60 and start at
        // 20: the image ends at 36 and the caption gets 38 to 82. The Margin added at the right is
        // the one that LayOutHeader takes off at the end, which leaves just 42.
        const long both = Width(image) + Margin + content.captionWidth;
        const long left = rect.left + std::max((Width(rect) - both) / 2, 0L);
        OffsetRect(&image, left - image.left, 0);
        rect.right = std::min(rect.right, left + both + Margin);
    }
    (content.captionAlignment == LeftAlignment ? rect.right : rect.left) =
        content.captionAlignment == LeftAlignment ? image.left : image.right + Margin;
}

}  // namespace

HeaderParts LayOutHeader(RECT rect, const HeaderContent& content) {
    HeaderParts parts;
    const SIZE icon = DefaultIconSize();
    // A part that doesn't fit is left out whole, not squeezed, and its room goes to the next.
    if (content.hasExpandButton && Width(rect) > DPIScaleX(ExpandButtonRoom)) {
        RECT room = rect;
        rect.left = room.right = rect.left + HeaderExpandButtonSize() + 2 * Margin;
        parts.expandButton = CentredIn(room, {HeaderExpandButtonSize(), HeaderExpandButtonSize()});
    }
    if (content.hasFilterButton && Width(rect) > DPIScaleX(FilterButtonRoom)) {
        RECT room = rect;
        rect.right = room.left = rect.right - DPIScaleX(FilterButtonRoom);
        parts.filterButton = CentredIn(room, {DPIScaleX(FilterButtonSize), DPIScaleY(FilterButtonSize)});
    }
    rect.left += Margin;
    if (content.hasImage) {
        // The upper bound is kept from going below 0, since std::clamp needs its bounds in order.
        const long width = std::clamp<long>(icon.cx, 0, std::max(Width(rect), 0));
        // In a room of 100 an icon of 16 leaves 82 free: a centred one moves by 41 and one at the
        // right by 82, which keeps Margin beside it.
        const long free = Width(rect) - Margin - width;
        const long shift = content.imageAlignment == CenterAlignment  ? free / 2
                           : content.imageAlignment == RightAlignment ? free
                                                                      : 0;
        parts.image = ImageIn({rect.left + shift, rect.top, rect.left + shift + width, rect.bottom});
        // An image that came out empty takes no room. A centred one takes none yet either, as that
        // depends on the caption and the sort mark below.
        if (!IsRectEmpty(&parts.image)) {
            if (content.imageAlignment == LeftAlignment) rect.left += width + Margin;
            if (content.imageAlignment == RightAlignment) rect.right -= width + Margin;
        }
    }
    if (content.hasSortMark && Width(rect) > icon.cx) {
        RECT room = rect;
        rect.right = room.left = rect.right - icon.cx;
        parts.sortMark = CentredIn(room, icon);
        if (content.hasSortNumber) rect.right -= DPIScaleX(SortNumberRoom);
    }
    if (content.imageAlignment == CenterAlignment && !IsRectEmpty(&parts.image) && content.captionWidth) {
        MakeRoomBesideImage(parts.image, rect, content);
    }
    rect.right -= Margin;
    if (rect.right > rect.left && rect.bottom > rect.top) parts.caption = rect;
    return parts;
}

HeaderParts PartsOf(const HeaderStyle& style, const HeaderCell& cell) {
    RECT rect = WithoutPadding(cell.column, cell.rect);
    if (style.look.Settings().HasColumnLines()) rect.right--;  // captions end where those of the cells do
    HeaderContent content = ContentOf(style, cell);
    // The width is needed only to centre an image and its caption together, so other headers save
    // the measuring. It is taken on one line, even where captions wrap.
    if (content.hasImage && content.imageAlignment == CenterAlignment) {
        const CScreenContext dc;
        const CSelectObject font(dc, style.look.Font());
        content.captionWidth = CHeaderCaption(dc, style, cell.column, false).Measure(Width(rect)).cx;
    }
    return LayOutHeader(rect, content);
}

bool IsOnExpandButton(const HeaderStyle& style, const HeaderCell& cell, POINT point) {
    RECT button = PartsOf(style, cell).expandButton;
    // An empty rectangle must be sorted out before the inflating: at 0, 0 it would grow to 4 by 4
    // pixels and take hits near the corner.
    if (IsRectEmpty(&button)) return false;
    InflateRect(&button, Margin, Margin);
    return PtInRect(&button, point);
}

bool IsOnFilterButton(const HeaderStyle& style, const HeaderCell& cell, POINT point) {
    RECT button = PartsOf(style, cell).filterButton;
    if (IsRectEmpty(&button)) return false;
    InflateRect(&button, 1, 1);
    return PtInRect(&button, point);
}

void PaintFreeHeaderRoom(HDC dc, const HeaderStyle& style, RECT rect) {
    const OLE_COLOR colour = style.settings.backColor;
    if (IsElement(style.look, colour)) return DrawColour(style.look.Elements(), colour, dc, rect);
    if (DrawThemedPart(ThemesOf(style), ThemedPart::Header, dc, rect)) return DrawThemedBottom(dc, rect);
    FillSolid(dc, rect, ColourValue(colour));
    DrawAppearanceEdge(dc, rect, style.settings.appearance, false);
}

bool ShowsHotHeader(const HeaderStyle& style) {
    // The & binds before the &&: the header's bit in the themes counts only while a theme is
    // active.
    return (ThemesOf(style) & ovHeaderVisualTheme && IsXPThemeActive()) || style.look.BackgroundOf(ovCursorHoverColumn);
}

// The system's style draws a line at the right. From right to left it is that of the next column, and the first has
// none.
static RECT GroundOf(const HeaderStyle& style, const HeaderCell& cell) {
    constexpr int Line = 2;
    const CWindowListColumns* columns = cell.column.GetColumns();
    const bool isFirst = style.look.Settings().rightToLeft && columns && !columns->NextVisible(&cell.column);
    RECT ground = cell.rect;
    // With the ground widened to the right, its line lies outside the cell, where
    // PaintHeaderCell's clip cuts it away.
    if (isFirst && ThemesOf(style)) ground.right += DPIScaleX(Line);
    return ground;
}

void PaintHeaderCell(HDC dc, const HeaderStyle& style, const HeaderCell& cell) {
    const CWindowListColumnInfo& column = cell.column;
    const CIntersectClipRect onlyCell(dc, cell.rect);
    const OLE_COLOR own = column.defaults.GetLong(ovHeaderBackColor);
    // The column's own header colour goes before the one that the cell brings along; 0 in both
    // means none.
    DrawGround(dc, style, GroundOf(style, cell), cell.state, own ? own : cell.backColour);
    if (cell.state == HeaderState::Hot) DrawHot(dc, style, cell.rect);

    // Only this copy moves while the header is pressed; the ground stays in place.
    HeaderCell content = cell;
    if (cell.state == HeaderState::Pressed) OffsetRect(&content.rect, PressedShift, PressedShift);
    const HeaderParts parts = PartsOf(style, content);
    if (!IsRectEmpty(&parts.expandButton)) {
        const ButtonColours colours = {GetSysColor(COLOR_BTNSHADOW), GetSysColor(COLOR_WINDOW), GetTextColor(dc)};
        // isExpanded has a value here, as ContentOf asks for the button only then.
        DrawExpandButton(dc, parts.expandButton, ovPlus, *cell.isExpanded, false, colours);
    }
    if (!IsRectEmpty(&parts.filterButton)) DrawFilterButton(dc, style, parts.filterButton, column.enabled);
    if (!IsRectEmpty(&parts.image)) {
        style.look.Icons().DrawIcon(column.headerImage - 1, dc, parts.image, column.enabled);
    }

    const CVariant& ownColour = column.defaults.Get(ovHeaderForeColor);
    const COLORREF before = GetTextColor(dc);
    // Tested for empty and not for 0, which is black and may be set.
    if (!ownColour.IsEmpty()) SetTextColor(dc, ColourValue(VariantToLong(ownColour)));
    if (!IsRectEmpty(&parts.sortMark)) DrawSortMark(dc, style, parts.sortMark, column);
    if (!IsRectEmpty(&parts.caption)) {
        RECT room = parts.caption;
        InflateRect(&room, Margin, 0);  // letters may lean over the width of their text
        const CIntersectClipRect onlyCaption(dc, room);
        CHeaderCaption(dc, style, column, !style.settings.isSingleLine).Draw(parts.caption);
    }
    SetTextColor(dc, before);
}

bool IsCaptionCut(HDC dc, const HeaderStyle& style, const HeaderCell& cell) {
    const RECT room = PartsOf(style, cell).caption;
    const bool isWrapped = !style.settings.isSingleLine;
    const SIZE size = CHeaderCaption(dc, style, cell.column, isWrapped).Measure(Width(room), Height(room));
    // The height counts only where captions wrap or run vertically; one that lies on a single line
    // is cut by the width alone.
    return size.cx > Width(room) || ((isWrapped || cell.column.headerFont.vertical) && size.cy > Height(room));
}

long MeasureHeaderHeight(HDC dc, const HeaderStyle& style, const CWindowListColumnInfo& column, long width) {
    if (column.caption.empty() && column.htmlCaption.empty()) return 0;
    constexpr long Edges = 4;
    // The height only has to let an image of SmallestImage pass, 16 against 14 before scaling;
    // what counts is the width that is left for the caption.
    const RECT wide = {0, 0, width, DPIScaleY(FilterButtonRoom)};
    HeaderContent content = ContentOf(style, {column, wide});
    content.hasSortMark = column.displaySortIcon;  // sorting shall not change the height
    const RECT room = LayOutHeader(wide, content).caption;
    if (IsRectEmpty(&room)) return 0;
    return CHeaderCaption(dc, style, column, true).Measure(Width(room)).cy + Edges;
}
