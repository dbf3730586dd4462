/*
 * Turns one cell into what a paint, measurement or hit test needs: its text, font, colours, parts
 * and, where it has markup, a caption object. The constructor settles these and selects the font
 * into the context; LayOut then hands the object itself to LayOutCell as the caption to be
 * measured. Measuring keeps the text's size and may shorten the text, and drawing, alignment and
 * IsCut rely on that size. So a layout has to come before drawing, with the same font still
 * selected, and making a second cell on the context may change that font.
 */
#include "cells/shown_cell.h"

#include <algorithm>
#include <utility>

#include "appearance/caption/as_markup.h"
#include "cells/list_look.h"
#include "cells/tree_layout.h"
#include "cells/typed_text.h"
#include "model/cell_caption.h"
#include "model/columns.h"
#include "model/editor/password.h"
#include "model/formats/cache_conditionals.h"
#include "model/items.h"
#include "platform/com/variant_text.h"
#include "platform/dpi.h"
#include "platform/drawing/icon.h"
#include "platform/drawing/picture.h"
#include "platform/drawing/text_alignment.h"

namespace {

// Even an empty text reports this width: MeasureText gives 0 for it and Measure raises that to 8.
constexpr long LeastTextWidth = 8;

// Conditional formats win over what the host set, and the cell over its item. The colours are the cell's alone: those
// of the item lie under all of its cells.
TextFontInfo LookOf(const IListLook& list, const CWindowListCell& cell) {
    const CWindowListItem& item = cell.GetItem();
    TextFontInfo look = item.Row().textFont;
    look.foreColour = cell.Attributes().textFont.foreColour;
    look.backColour = cell.Attributes().textFont.backColour;
    if (const TextFontInfo* format = list.FormatOf(item)) MergeTextFontInfo(look, *format);
    if (!cell.IsPlain()) MergeTextFontInfo(look, cell.Attributes().textFont);
    if (const TextFontInfo* format = list.FormatOf(cell)) MergeFormat(look, *format);
    return look;
}

std::optional<OLE_COLOR> DefaultColour(const CWindowListCell& cell, DefColumnEnum property) {
    const CWindowListColumnInfo* column = cell.GetColumn();
    // 0 stands for no default, so the plain value of black doesn't count as a colour here.
    const OLE_COLOR colour = column ? column->defaults.GetLong(property) : 0;
    return colour ? std::optional(colour) : std::nullopt;
}

// What stays to be told to those who draw with the font that was made of it.
TextFontInfo WithoutFont(const TextFontInfo& look) {
    TextFontInfo effects;
    effects.vertical = look.vertical;
    effects.decoration = look.decoration;
    return effects;
}

SIZE PictureSizeOf(const CWindowListCell& cell) {
    const CellAttributes& attributes = cell.Attributes();
    const VARIANT& picture = attributes.picture;
    // Other kinds of VARIANT give no size. Reading punkVal suits both kinds let through, as
    // IDispatch derives from IUnknown and shares its place in the union.
    if (picture.vt != VT_DISPATCH && picture.vt != VT_UNKNOWN) return {};
    const SIZE own = PictureSize(picture.punkVal);
    // Each side falls back alone: a set width of 32 with a height of 0 and a picture of 16 by 20
    // gives 32 by 20 before scaling.
    return DPIScaleSize(attributes.pictureWidth > 0 ? attributes.pictureWidth : own.cx,
                        attributes.pictureHeight > 0 ? attributes.pictureHeight : own.cy);
}

RECT PaddingOf(const CWindowListColumnInfo* column) {
    if (!column) return {};
    const CColumnDefaults& defaults = column->defaults;
    return {defaults.GetLong(ovCellPaddingLeft), defaults.GetLong(ovCellPaddingTop),
            defaults.GetLong(ovCellPaddingRight), defaults.GetLong(ovCellPaddingBottom)};
}

// Texts on one line that hold nothing that DrawText would treat on its own.
bool IsOneRun(const std::wstring& text) { return text.find_first_of(L"\t\r\n") == std::wstring::npos; }

bool IsAsNarrow(const RECT& cell, const RECT& caption) {
    return caption.left >= cell.left && caption.right <= cell.right;
}

}  // namespace

CShownCell::CShownCell(CCellTexts& texts, HDC dc, CWindowListCell& cell)
    : m_list(texts.Look()), m_dc(dc), m_cell(cell), m_isSingleLine(cell.IsSingleLine()) {
    // With a check value shown the text stays empty, which MeasureText and DrawCaption take as
    // nothing to do.
    if (!cell.ShowsCheckValue()) m_text = VariantToText(GetCaption(cell, true));
    // The mask replaces the text before it is measured, searched or made into markup, so these
    // steps work with the mask. Of the text itself its length remains.
    if (const wchar_t password = PasswordCharOf(cell)) {
        m_text.assign(m_text.size(), password);
        m_isSecret = true;
    }

    const TextFontInfo look = LookOf(m_list, cell);
    m_foreColour = look.foreColour ? look.foreColour : DefaultColour(cell, ovCellForeColor);
    // A hot link overrides both the merged look and the column's default.
    if (m_list.IsHotLink(cell)) m_foreColour = m_list.Settings().hyperLinkColor;
    m_backColour = look.backColour ? look.backColour : DefaultColour(cell, ovCellBackColor);
    // Left empty for ordinary text, since that opens the quicker ways of measuring and drawing,
    // which know nothing of such effects.
    if (look.vertical || look.decoration.HasEffect()) m_effects = WithoutFont(look);
    m_font = texts.FontOf(look);
    // The font selected before isn't put back: measuring and drawing count on this one staying in
    // the context.
    if (CurrentFont(dc) != m_font->handle) SelectObject(dc, m_font->handle);

    m_parts = PartsOf(m_list, cell);
    if (!m_parts.hasMarkup) return;
    m_markup = texts.CaptionOf(m_text);
    m_markup->FollowDirection(!IsDate());
}

CellParts PartsOf(const IListLook& look, const CWindowListCell& cell) {
    CellParts parts;
    const CellAttributes& attributes = cell.Attributes();
    const CWindowListItem& item = cell.GetItem();
    parts.order = cell.GetDrawPartsOrder();
    parts.image = DefaultIconSize();
    parts.hasCheck = cell.HasCheckBox() || cell.HasRadioButton();
    parts.hasMarkup = cell.GetValueFormat() == ovHTML;
    parts.hAlignment = cell.GetHAlignment();
    parts.vAlignment = cell.GetVAlignment();
    const CWindowListColumnInfo* column = cell.GetColumn();
    parts.padding = PaddingOf(column);
    parts.staysAtTree =
        column && column->GetIndex() == look.Items().settings.treeColumn && !IsTopLevel(item) && !item.IsDivider();
    // A plain cell ends here with the icons and picture that CellParts starts with, which saves
    // counting images and asking a picture for its size.
    if (cell.IsPlain()) return parts;
    parts.hasIcon = attributes.image != 0;
    if (!attributes.images.IsEmpty()) parts.iconCount = static_cast<long>(ImageNumbers(attributes.images).size());
    parts.picture = PictureSizeOf(cell);
    return parts;
}

SIZE CShownCell::MeasureText(long width) {
    SIZE size = {};
    if (m_text.empty()) return size;
    if (m_markup) {
        if (m_isSingleLine) {
            m_markup->ShowOnOneLine();
        } else {
            m_markup->WrapWords(std::max(width, 1L));
        }
        return m_markup->GetSize(m_dc, Effects());
    }
    // GetTextExtentPoint32W neither breaks lines nor expands tabs, so this short cut needs a
    // single run without effects.
    if (m_isSingleLine && IsOneRun(m_text) && !m_effects) {
        GetTextExtentPoint32W(m_dc, m_text.data(), static_cast<int>(m_text.size()), &size);
        return size;
    }
    const UINT lines = m_isSingleLine ? DT_SINGLELINE : DT_WORDBREAK;
    const auto measure = [&](std::wstring_view text) -> SIZE {
        RECT rect = {0, 0, width, 0};
        DrawTextExt(text, m_dc, rect, DT_CALCRECT | DT_NOPREFIX | DT_EXPANDTABS | lines, Effects());
        return {rect.right, rect.bottom};
    };
    // In the middle of a cell a very long text begins at the top, and only as much of it counts as fills the cell.
    const bool isInMiddle = m_parts.vAlignment != ovTop && m_parts.vAlignment != ovBottom;
    const bool isCutBelow = !m_isSingleLine && isInMiddle && !(m_effects && m_effects->vertical);
    constexpr size_t LongText = 4096;
    // Measures the first 4096 characters, then 8192 and so on, until a piece is more than two
    // lines higher than the cell. With a cell of 100 and lines of 16 it must exceed 132: if 4096
    // characters reach 120 and 8192 reach 240, the text is cut to 8192 for good. If no piece is
    // high enough, the whole text is measured below.
    for (size_t length = LongText; isCutBelow && length < m_text.size(); length *= 2) {
        size = measure(std::wstring_view(m_text).substr(0, length));
        if (size.cy <= m_height + 2 * m_font->lineHeight) continue;  // the last line may break otherwise
        m_text.resize(length);
        return size;
    }
    return measure(m_text);
}

// Leaves the markup in the mode of its written lines, and DrawCaption doesn't set it back. A
// layout must follow before the caption is drawn as the cell wants it.
long CShownCell::GetTextWidth() {
    if (m_markup) {
        m_markup->ShowLines();
        return m_markup->GetSize(m_dc, Effects()).cx;
    }
    if (!m_effects && IsOneRun(m_text)) {
        SIZE size = {};
        GetTextExtentPoint32W(m_dc, m_text.data(), static_cast<int>(m_text.size()), &size);
        return size.cx;
    }
    RECT rect = {};
    DrawTextExt(m_text, m_dc, rect, DT_CALCRECT | DT_NOPREFIX | DT_EXPANDTABS, Effects());
    return rect.right;
}

CaptionSize CShownCell::Measure(long width) {
    // A width that the margins would use up is left as it is, so the subtraction never makes it
    // zero or negative.
    if (width > 2 * TextMargin) width -= 2 * TextMargin;
    CaptionSize caption = {MeasureText(width), m_font->lineHeight};
    // Kept before the least width is applied, so that IsCut and the alignment work with the text's
    // real size.
    m_textSize = caption.size;
    if (!m_cell.ShowsCheckValue()) caption.size.cx = std::max(caption.size.cx, LeastTextWidth);
    return caption;
}

CellLayout CShownCell::LayOut(const RECT& rect) {
    // Set first because LayOutCell measures the caption through this object, and MeasureText needs
    // the height to decide where a long text may end.
    m_height = Height(rect);
    return LayOutCell(m_parts, rect, *this);
}

RECT CShownCell::TextRect(const CellLayout& layout) const {
    RECT rect = layout.caption;
    if (GetDeviceCaps(m_dc, TECHNOLOGY) == DT_RASPRINTER) return rect;
    // A line in the middle of the row may use the margins above and below it.
    InflateRect(&rect, -TextMargin, m_isSingleLine ? 0 : -TextMargin);
    return rect;
}

// Looks at widths only: a text too high for its cell doesn't count as cut. A masked text never
// does, nor does one in a cell that hosts a control.
bool CShownCell::IsCut(const RECT& rect, const CellLayout& layout) const {
    if (m_isSecret || m_cell.IsControlHostCell(false)) return false;
    return m_textSize.cx > Width(TextRect(layout)) || !IsAsNarrow(rect, layout.caption);
}

bool CShownCell::IsLineInside(const RECT& cell, const CellLayout& layout) const {
    const RECT& caption = layout.caption;
    // How far a line sticks out above and below a lower caption, rounded up: a line of 20 in a
    // caption of 15 gives (20 - 15 + 1) / 2 = 3. A caption higher than the line gives 0.
    const long beyond = std::max((m_font->lineHeight - Height(caption) + 1) / 2, 0L);
    return caption.top - beyond >= cell.top && caption.bottom + beyond <= cell.bottom && IsAsNarrow(cell, caption);
}

bool CShownCell::IsDate() const { return m_cell.GetValue().Type() == VT_DATE; }

UINT CShownCell::Reading() const { return IsDate() ? 0 : ReadingFlag(m_text, m_list.Settings().rightToLeft); }

void CShownCell::DrawCaption(const CellLayout& layout, TextState state, bool ownColours) {
    const RECT rect = TextRect(layout);
    if (m_text.empty() || rect.left >= rect.right) return;
    const UINT alignment = AlignmentFlag(m_parts.hAlignment) | Reading();
    // The last letter of a line may reach into the margin, but no line out of the cell.
    std::optional<CIntersectClipRect> clipped;
    // The optional keeps the clipping until the method returns. A plain single line is left out,
    // as the branches below settle its clipping themselves.
    if (m_textSize.cy > Height(rect) && (m_markup || !m_isSingleLine)) clipped.emplace(m_dc, layout.caption);
    if (m_markup) {
        DrawMarkup(*m_markup, rect, state, ownColours);
    } else if (m_isSingleLine && Reading() && FindTypedText(m_text) != std::wstring::npos) {
        // Widths measured from the start of the text don't place the typed letters when it is read
        // from right to left, so it becomes markup for this one drawing. The return skips
        // MarkTypedText, which would mark them again.
        CHTMLCaption caption = CaptionOf(m_list, AsMarkup(OnOneLine(m_text)));  // knows where its words stand
        caption.ShowOnOneLine();
        return DrawMarkup(caption, rect, state, ownColours);
    } else if (m_isSingleLine && !m_effects && m_textSize.cx <= Width(rect) && IsOneRun(m_text)) {
        DrawFittingText(rect, state);
    } else if (m_isSingleLine) {
        RECT place = rect;
        const UINT clipping = m_textSize.cx <= Width(rect) ? DT_NOCLIP : 0;
        DrawTextExt(m_text, m_dc, place, DefaultTextFlags | alignment | DT_SINGLELINE | DT_VCENTER | clipping,
                    Effects(), state);
    } else {
        RECT place = rect;
        DrawTextExt(m_text, m_dc, place, DefaultTextFlags | alignment | DT_WORDBREAK | DT_NOCLIP, Effects(), state);
    }
    if (!m_markup && m_isSingleLine) MarkTypedText(rect);
}

void CShownCell::DrawMarkup(CHTMLCaption& caption, const RECT& rect, TextState state, bool ownColours) {
    const bool isCut = m_textSize.cx > Width(rect);
    caption.SetFormat(AlignmentFlag(m_parts.hAlignment) | (isCut ? DT_WORD_ELLIPSIS : 0));
    const std::wstring_view typed = m_list.TypedText(m_cell);
    // Without typed letters the length passed on is 0, and the search through the plain text is
    // saved.
    const size_t start = typed.empty() ? 0 : FindTypedText(caption.GetPlainText());
    caption.Draw(m_dc, rect,
                 {.baseFont = Effects(),
                  .state = state,
                  .ownColours = ownColours,
                  .markStart = start,
                  .markLength = typed.size()});
}

long CShownCell::TextLeft(const RECT& rect) const {
    // A text wider than the place has no free room and starts at the left edge whatever its
    // alignment. In a place 100 wide that begins at 10, a text of 40 leaves 60 free: it starts at
    // 70 when aligned right and at 40 when centred.
    const long free = std::max(Width(rect) - m_textSize.cx, 0L);
    const UINT alignment = AlignmentFlag(m_parts.hAlignment);
    return rect.left + (alignment == DT_RIGHT ? free : alignment == DT_CENTER ? free / 2 : 0);
}

size_t CShownCell::FindTypedText(std::wstring_view caption) const {
    const CWindowListColumnInfo* column = m_cell.GetColumn();
    return FindTyped(caption, m_list.TypedText(m_cell), column && column->autoSearch == ovContains,
                     m_list.Settings().sameLetters);
}

// Captions with markup mark it themselves.
void CShownCell::MarkTypedText(const RECT& rect) {
    const size_t start = FindTypedText(m_text);
    if (start == std::wstring::npos) return;
    const size_t length = m_list.TypedText(m_cell).size();
    const auto widthOf = [&](size_t count) {
        SIZE size = {};
        GetTextExtentPoint32W(m_dc, m_text.data(), static_cast<int>(count), &size);
        return size.cx;
    };
    const CSavedContext saved(m_dc);
    // Both edges are measured from the beginning of the text: with the text at 12, a width of 20
    // before the letters and 50 up to their end, the box runs from 32 to 62.
    RECT place = {TextLeft(rect) + widthOf(start), rect.top, TextLeft(rect) + widthOf(start + length), rect.bottom};
    // The same middle as in DrawFittingText, so that the letters land on those already drawn.
    place.top += (Height(rect) - m_font->lineHeight) / 2;
    place.right = std::min(place.right, rect.right);
    SetTextColor(m_dc, RGB(0, 0, 0));
    SetBkColor(m_dc, RGB(255, 255, 255));
    SetBkMode(m_dc, OPAQUE);
    DrawTextW(m_dc, m_text.data() + start, static_cast<int>(length), &place, DT_SINGLELINE | DT_NOPREFIX | Reading());
}

// Its size is known: drawing need not measure it again.
void CShownCell::DrawFittingText(const RECT& rect, TextState state) {
    RECT place = rect;
    place.left = TextLeft(rect);
    place.top += (Height(rect) - m_font->lineHeight) / 2;
    // Unclipped: the last letter may lean over its width.
    DrawTextExt(m_text, m_dc, place, DT_SINGLELINE | DT_NOPREFIX | DT_NOCLIP | Reading(), nullptr, state);
}

const CHTMLElement* CShownCell::CaptionElementAt(const CellLayout& layout, POINT point) {
    if (!m_markup || m_cell.IsControlHostCell(false)) return nullptr;
    // DrawMarkup may have left an ellipsis flag in the format, so it is set anew before positions
    // are asked for.
    m_markup->SetFormat(AlignmentFlag(m_parts.hAlignment));
    return m_markup->ElementFromPoint(m_dc, TextRect(layout), point, Effects());
}

std::vector<LinkInCell> CShownCell::GetLinks(const CellLayout& layout) {
    std::vector<LinkInCell> links;
    if (!m_markup || m_cell.IsControlHostCell(false)) return links;
    m_markup->SetFormat(AlignmentFlag(m_parts.hAlignment));
    LinkPlace last = {};
    const CHTMLElement* lastPiece = nullptr;
    for (const LinkPlace& place : m_markup->GetLinks(m_dc, TextRect(layout), Effects())) {
        const RECT& rect = place.rect;
        const CHTMLElement* piece =
            CaptionElementAt(layout, {(rect.left + rect.right) / 2, (rect.top + rect.bottom) / 2});
        if (!piece) continue;
        const bool isBeside = last.rect.right == rect.left || last.rect.left == rect.right;
        // Places join when they belong to one link and touch at a side: 10 to 30 goes on in 30 to
        // 55, but not in 0 to 20 on the next line, which begins an entry of its own. As last.link
        // is set only after an entry was added, back() below has one to extend.
        const bool goesOn = last.link && last.link->id == place.link->id && isBeside;
        if (!goesOn) links.push_back({.rect = rect});
        last = place;
        // One that mixes both directions stands at several places.
        if (std::exchange(lastPiece, piece) != piece || !goesOn) links.back().text += piece->text;
    }
    return links;
}

// The font is selected into *m_dc, so m_dc has to be declared before m_font. Members are destroyed
// in reverse, which keeps the context until the selection is gone.
CListMeasure::CListMeasure(CCellTexts& texts) : m_dc(texts.ScreenContext()), m_font(*m_dc, texts.Look().Font()) {}
