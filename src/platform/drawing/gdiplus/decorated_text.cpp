/*
 * Turns a text into a path of letter outlines and paints it in layers: background, shadow, fill,
 * outline, each over the one before. A DrawStringExt carries the font and layout taken from a
 * context; measuring with it gives the place of the text, and that place decides the rectangle in
 * which the path is laid out. Left-to-right text becomes a path through GDI+, right-to-left text
 * through a GDI path that is converted point by point. The shadow builds a path of its own at an
 * offset, while fill and outline share one.
 */
#include "platform/drawing/gdiplus/decorated_text.h"

#include <algorithm>
#include <cmath>
#include <memory>

#include "platform/drawing/aligned.h"

namespace gdiplus {

namespace {

constexpr float LargeFont = 32;  // pixels; shadows and outlines are twice as wide above
constexpr BYTE ShadowAlpha = 32;

// GDI+ of some systems writes such texts in the order of their letters, from left to right. GDI knows better, but
// counts in whole units.
bool AddTextFromRight(Gdiplus::GraphicsPath& path, const DrawStringExt& look, std::wstring_view text,
                      const RECT& place) {
    // GDI returns whole coordinates, so the font is made 16 times as large and the points are
    // divided again: a corner at 100 ends up at 6.25, where an unscaled font could only give 6.
    constexpr int Fineness = 16;
    LOGFONTW font = {};
    GetObjectW(look.FontOfContext(), sizeof(font), &font);
    font.lfHeight *= Fineness;
    font.lfWidth *= Fineness;
    // The order of these three matters at the end of the scope: the old font is selected again,
    // then the context is released, and the large font is deleted last, when nothing uses it any
    // more.
    const CGdiFont large(CreateFontIndirectW(&font));
    const CScreenContext dc;
    const CSelectObject selected(dc, large);
    // With an opaque background the path would take in the box around the letters too.
    SetBkMode(dc, TRANSPARENT);
    BeginPath(dc);
    ExtTextOutW(dc, 0, 0, ETO_RTLREADING, nullptr, text.data(), static_cast<UINT>(text.size()), nullptr);
    EndPath(dc);

    // A size of 0 asks only for the number of points. Text without outlines, such as blanks, gives
    // 0 and counts as success with nothing added; -1 is a failure.
    const int count = GetPath(dc, nullptr, nullptr, 0);
    if (count <= 0) return count == 0;
    std::vector<POINT> corners(count);
    std::vector<BYTE> types(count);
    GetPath(dc, corners.data(), types.data(), count);
    std::vector<Gdiplus::PointF> points;
    for (const POINT& corner : corners) {
        points.emplace_back(place.left + static_cast<float>(corner.x) / Fineness,
                            place.top + static_cast<float>(corner.y) / Fineness);
    }
    // GDI marks the end of a figure with a bit on its last point, GDI+ with another bit and other
    // type numbers. A closing line, PT_LINETO | PT_CLOSEFIGURE = 3, becomes 1 | 0x80 = 0x81. The
    // close bit has to be masked off before the kinds are compared.
    for (BYTE& type : types) {
        const BYTE kind = type & ~PT_CLOSEFIGURE;
        const int known = kind == PT_MOVETO     ? Gdiplus::PathPointTypeStart
                          : kind == PT_BEZIERTO ? Gdiplus::PathPointTypeBezier
                                                : Gdiplus::PathPointTypeLine;
        type = static_cast<BYTE>(known | (type & PT_CLOSEFIGURE ? Gdiplus::PathPointTypeCloseSubpath : 0));
    }
    const Gdiplus::GraphicsPath letters(points.data(), types.data(), count);
    return path.AddPath(&letters, FALSE) == Gdiplus::Ok;
}

bool AddText(Gdiplus::GraphicsPath& path, const DrawStringExt& look, std::wstring_view text, const RECT& rect) {
    // This way ignores the format: the text starts at the left top corner of the rectangle on a
    // single line, so the caller must have aligned it already.
    if (look.IsFromRight()) return AddTextFromRight(path, look, text, rect);
    Gdiplus::FontFamily family;
    look.Font().GetFamily(&family);
    return path.AddString(text.data(), static_cast<int>(text.size()), &family, look.Font().GetStyle(),
                          look.Font().GetSize(), ToRect(rect), &look.Format()) == Gdiplus::Ok;
}

void StrokeRound(CGraphics& graphics, const Gdiplus::GraphicsPath& path, CPen& pen) {
    pen.SetLineJoin(Gdiplus::LineJoinRound);
    graphics.DrawPath(&pen, &path);
}

// Faint strokes of growing width lie on each other, so that the shadow fades towards its edge.
void DrawShadow(CGraphics& graphics, const DrawStringExt& look, const DrawStringDecoration& decoration,
                std::wstring_view text, RECT rect, int widen) {
    OffsetRect(&rect, decoration.shadowOffset, decoration.shadowOffset);
    Gdiplus::GraphicsPath path;
    if (!AddText(path, look, text, rect)) return;
    // A shadow width of 4 gives strokes 1, 2 and 3 wide, or 1 to 7 for a large font. Where three
    // strokes overlap, about a third of the colour covers the ground (1 - (223/255)^3), and at the
    // outer edge, under the widest alone, an eighth. A width of 1 without widening draws nothing.
    for (int width = 1; width < decoration.shadowWidth * widen; ++width) {
        CPen pen(*decoration.shadowColour, static_cast<float>(width), ShadowAlpha);
        StrokeRound(graphics, path, pen);
    }
}

// Where the second colour of a gradient there and back is strongest: the middle of the letters, not of the line.
float BlendFocus(const Gdiplus::Font& font, GradientMode mode) {
    constexpr float Middle = 0.5f;
    if (mode != GradientMode::Vertical) return Middle;
    Gdiplus::FontFamily family;
    font.GetFamily(&family);
    const float ascent = family.GetCellAscent(font.GetStyle());
    const float descent = family.GetCellDescent(font.GetStyle());
    // A cell ascent of 1500 and a descent of 500 give (750 + 500) / 2000 = 0.625. Metrics of 0, as
    // after a failed family lookup, fall back to the middle instead of dividing by 0.
    return ascent + descent > 0 ? (ascent / 2 + descent) / (ascent + descent) : Middle;
}

std::unique_ptr<Gdiplus::Brush> MakeTextBrush(const DrawStringExt& look, const DrawStringDecoration& decoration,
                                              const RECT& rect) {
    // GDI+ can't make a gradient over an empty rectangle, so such a text is filled plainly.
    if (!decoration.gradientColour || IsRectEmpty(&rect)) return std::make_unique<CSolidBrush>(decoration.textColour);
    // The mode is cast as it is, so the values of GradientMode have to stay equal to those of
    // Gdiplus::LinearGradientMode.
    auto brush =
        std::make_unique<CLinearGradientBrush>(rect, decoration.textColour, *decoration.gradientColour,
                                               static_cast<Gdiplus::LinearGradientMode>(decoration.gradientMode));
    if (decoration.gradientBlend) brush->SetBlendTriangularShape(BlendFocus(look.Font(), decoration.gradientMode));
    return brush;
}

}  // namespace

// The font handle is only borrowed. Right-to-left text reads it again at drawing time, so it must
// outlive this object.
DrawStringExt::DrawStringExt(HDC dc, UINT drawTextFlags)
    : m_flags(drawTextFlags),
      m_fontOfContext(CurrentFont(dc)),
      m_font(dc),
      m_format(Gdiplus::StringFormat::GenericTypographic()) {
    SetFromDrawTextFlags(drawTextFlags);
}

void DrawStringExt::SetFromDrawTextFlags(UINT flags) {
    INT layout = Gdiplus::StringFormatFlagsMeasureTrailingSpaces;
    if (!(flags & DT_WORDBREAK)) layout |= Gdiplus::StringFormatFlagsNoWrap;
    if (flags & DT_NOCLIP) layout |= Gdiplus::StringFormatFlagsNoClip;
    // This replaces the flags that came with the typographic format instead of adding to them.
    m_format.SetFormatFlags(layout);

    // DT_RIGHT wins when DT_CENTER is set too; with neither, the text starts at the near edge.
    m_format.SetAlignment(flags & DT_RIGHT    ? Gdiplus::StringAlignmentFar
                          : flags & DT_CENTER ? Gdiplus::StringAlignmentCenter
                                              : Gdiplus::StringAlignmentNear);
    m_format.SetTrimming(flags & (DT_END_ELLIPSIS | DT_WORD_ELLIPSIS) ? Gdiplus::StringTrimmingEllipsisCharacter
                         : flags & DT_PATH_ELLIPSIS                   ? Gdiplus::StringTrimmingEllipsisPath
                                                                      : Gdiplus::StringTrimmingNone);
}

// What gets aligned is the free space: a text 40 wide in a rectangle 100 wide passes 60. For a
// text larger than the rectangle that number is negative.
RECT DrawStringExt::Place(SIZE text, const RECT& rect) const {
    const int left = rect.left + Aligned(rect.right - rect.left - text.cx, PlaceAcross(m_flags));
    const int top = rect.top + Aligned(rect.bottom - rect.top - text.cy, PlaceDown(m_flags));
    return {left, top, left + text.cx, top + text.cy};
}

SIZE MeasureText(CGraphics& graphics, const DrawStringExt& look, std::wstring_view text, int width) {
    const Gdiplus::RectF layout(0, 0, static_cast<float>(width), 0);
    Gdiplus::RectF bounds;
    if (graphics.MeasureString(text.data(), static_cast<int>(text.size()), &look.Font(), layout, &look.Format(),
                               &bounds) != Gdiplus::Ok) {
        return {};
    }
    // Rounded up, so that a text 40.2 wide gets 41 pixels and not a box that is too narrow for it.
    // A failed measurement counts as 0 by 0.
    return {static_cast<LONG>(std::ceil(bounds.Width)), static_cast<LONG>(std::ceil(bounds.Height))};
}

bool DrawDecoratedString(CGraphics& graphics, const DrawStringExt& look, const DrawStringDecoration& decoration,
                         std::wstring_view text, const RECT& rect) {
    const RECT place = look.Place(MeasureText(graphics, look, text, rect.right - rect.left), rect);
    RECT behind;
    if (decoration.backColour && IntersectRect(&behind, &place, &rect)) {
        const CSolidBrush brush(*decoration.backColour);
        graphics.FillRectangle(&brush, ToRect(behind));
    }

    // The layout aligns along the line only; not every system centres lines in low rectangles.
    RECT lines = {look.IsFromRight() ? place.left : rect.left, place.top, rect.right,
                  std::max(place.bottom, rect.bottom)};
    // Some systems write wider than they measure, and leave out letters that have no room.
    const bool fits = place.left == rect.left && place.right <= rect.right;
    // In a rectangle from 0 to 100, a text placed from 0 to 40 is laid out up to 140. Text that
    // stands away from the left edge gets no such room, because moving the right edge would shift
    // its alignment.
    if (fits) lines.right += Width(place);
    Gdiplus::GraphicsPath path;
    // By now the background may be filled already, even though false is returned.
    if (!AddText(path, look, text, lines)) return false;
    const int widen = look.Font().GetSize() > LargeFont ? 2 : 1;
    if (decoration.HasShadow()) DrawShadow(graphics, look, decoration, text, lines, widen);
    // The gradient spans the caller's rectangle and not the widened one, so the extra room for the
    // letters doesn't stretch its colours.
    const std::unique_ptr<Gdiplus::Brush> brush = MakeTextBrush(look, decoration, rect);
    graphics.FillPath(brush.get(), &path);
    if (decoration.HasOutline()) {
        CPen pen(*decoration.outlineColour, static_cast<float>(decoration.outlineWidth * widen));
        StrokeRound(graphics, path, pen);
    }
    return true;
}

}  // namespace gdiplus
