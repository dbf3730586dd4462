/*
 * Draws one link in separate steps for line, arrow and caption, through GDI or, when smooth, GDI+.
 * PlaceLinkCaption has to come first, since it sets the rectangle that the line leaves out, the
 * caption is drawn in and FindCaptionLink searches. The route gives the points and the look gives
 * colours, width and style.
 */
#include "bars/links/link_painter.h"

#include <algorithm>

#include "appearance/caption/html_caption.h"
#include "appearance/look.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/gdiplus/graphics.h"
#include "platform/drawing/hatch.h"
#include "platform/drawing/pattern_line.h"

namespace {

void DrawSmooth(HDC dc, const DrawnLink& link, COLORREF colour) {
    const bool isSlanted = !link.form.IsRectangular();
    // Thin rectangular lines go without smoothing, which would only blur them.
    const auto smoothing =
        isSlanted || link.look.width > 1 ? Gdiplus::SmoothingModeAntiAlias : Gdiplus::SmoothingModeNone;
    gdiplus::CGraphics graphics(dc, smoothing);
    gdiplus::CPen pen(colour, static_cast<float>(link.look.width));
    // GDI+ has no dash style for ovLinkTDot, so it is drawn as ovLinkDot. Others are held to 0 to
    // 4, the range from solid to dash-dot-dot, so 7 is drawn as 4.
    const long style = link.look.style == ovLinkTDot ? long{ovLinkDot} : std::clamp(link.look.style, 0L, 4L);
    pen.SetDashStyle(static_cast<Gdiplus::DashStyle>(style));
    if (!link.route.isCurve) return graphics.DrawPolyline(pen, link.route.points);
    const std::vector<Gdiplus::Point> points = gdiplus::ToPoints(link.route.points);
    graphics.DrawBeziers(&pen, points.data(), static_cast<INT>(points.size()));
}

// Each line is horizontal or vertical.
void DrawDots(HDC dc, const std::vector<POINT>& points, COLORREF colour) {
    for (size_t i = 1; i < points.size(); i++) {
        const auto [left, right] = std::minmax(points[i - 1].x, points[i].x);
        const auto [top, bottom] = std::minmax(points[i - 1].y, points[i].y);
        if (left != right) {
            // The end is passed one further: points at x 10 and 20 give 10 and 21.
            DrawLineH(dc, left, right + 1, points[i].y, colour, LinePattern::Dots);
        } else {
            // Two equal points come here too, with an extent of one pixel.
            DrawLineV(dc, left, top, bottom + 1, colour, LinePattern::Dots);
        }
    }
}

void DrawLine(HDC dc, const DrawnLink& link, bool isSmooth) {
    const std::vector<POINT>& points = link.route.points;
    if (points.size() < 2) return;
    const COLORREF colour = ColourValue(link.look.colour);
    if (isSmooth) return DrawSmooth(dc, link, colour);

    const bool isThin = link.look.width == 1;
    const bool isDotted = isThin && link.look.style == ovLinkTDot;
    // Only for rectangular forms, as DrawDots can't follow a slant. Other dotted lines get the
    // PS_ALTERNATE pen below.
    if (isDotted && link.form.IsRectangular()) return DrawDots(dc, points, colour);
    // CreatePen has dashes only for a width of 1, so a wider line is solid whatever its style.
    const bool hasStyle = isThin && link.look.style >= PS_SOLID && link.look.style <= PS_DASHDOTDOT;
    const LOGBRUSH ink = {BS_SOLID, colour, 0};
    const CGdiPen pen(isDotted ? ExtCreatePen(PS_COSMETIC | PS_ALTERNATE, 1, &ink, 0, nullptr)
                               : CreatePen(hasStyle ? link.look.style : PS_SOLID, link.look.width, colour));
    // Declared after the pen so that it ends before it: GDI doesn't delete a pen properly while it
    // is selected.
    const CSelectObject selected(dc, pen);
    if (link.route.isCurve) {
        PolyBezier(dc, points.data(), static_cast<DWORD>(points.size()));
    } else {
        Polyline(dc, points.data(), static_cast<int>(points.size()));
    }
}

// As one of a selected bar.
void PaintSelection(HDC dc, RECT line) {
    InflateRect(&line, 1, 1);
    const CSavedContext saved(dc);
    // DrawFocusRect inverts what lies beneath, so a white frame is drawn first to make its dots
    // show on any ground.
    DrawFrame(dc, line, RGB(255, 255, 255));
    SetTextColor(dc, RGB(0, 0, 0));
    SetBkColor(dc, RGB(255, 255, 255));
    DrawFocusRect(dc, &line);
}

}  // namespace

void PlaceLinkCaption(HDC dc, DrawnLink& link, ILook& look, const RECT& area) {
    const RECT& line = link.route.longest;
    RECT seen;
    // The caption rectangle is left as it was, which is empty for a new link, and the later steps
    // then treat the link as one without caption. IntersectRect also fails for a line rectangle
    // without width or height.
    if (link.text.empty() || !IntersectRect(&seen, &line, &area)) return;
    const SIZE size = CaptionOf(look, link.text).GetSize(dc);
    // The middle of the whole line, not of the part in the area, so the caption doesn't wander
    // while the chart scrolls.
    const POINT centre = {(line.left + line.right) / 2, (line.top + line.bottom) / 2};
    // A text 40 wide around x 100 reaches from 80 to 120, and with the rim from 78 to 122.
    link.caption = {centre.x - size.cx / 2, centre.y - size.cy / 2, centre.x + size.cx / 2, centre.y + size.cy / 2};
    constexpr int Rim = 2;
    InflateRect(&link.caption, Rim, Rim);
}

void PaintLinkLine(HDC dc, const DrawnLink& link, bool isSmooth) {
    if (IsRectEmpty(&link.caption)) {
        DrawLine(dc, link, isSmooth);
    } else {
        const CSavedContext saved(dc);
        // Clipping instead of cutting the route keeps this the same for lines, curves and dots.
        // The saved context ends with the block, so the caption's place can be drawn on again.
        ExcludeClipRect(dc, link.caption.left, link.caption.top, link.caption.right, link.caption.bottom);
        DrawLine(dc, link, isSmooth);
    }
    // Drawn after the clipping has ended, so the frame also runs through the caption's place.
    if (link.isSelected && link.form.shape == 0) PaintSelection(dc, link.route.longest);
}

void PaintLinkArrow(HDC dc, const DrawnLink& link, ILook& look, bool isSmooth) {
    const std::vector<POINT>& arrow = link.route.arrow;
    if (arrow.empty()) return;
    if (look.Elements() && look.Elements()->HasElement(link.look.arrowColour)) {
        // The element fills a square around the tip that grows with the line: a width of 1 gives a
        // side of 3, so 6 pixels across.
        const int side = link.look.width + 2;
        const POINT tip = link.route.tip;
        return look.Elements()->DrawByColour(link.look.arrowColour, dc,
                                             {tip.x - side, tip.y - side, tip.x + side, tip.y + side});
    }
    const COLORREF colour = ColourValue(link.look.arrowColour);
    if (isSmooth) {
        gdiplus::CGraphics graphics(dc);
        const std::vector<Gdiplus::Point> corners = gdiplus::ToPoints(arrow);
        const gdiplus::CSolidBrush brush(colour);
        graphics.FillPolygon(&brush, corners.data(), static_cast<INT>(corners.size()));
        return;
    }
    // Polygon draws its outline with the pen and fills with the brush, so both have the arrow's
    // colour.
    const CGdiPen pen(CreatePen(PS_SOLID, 1, colour));
    const CGdiBrush brush(CreateSolidBrush(colour));
    const CSelectObject selectedPen(dc, pen), selectedBrush(dc, brush);
    Polygon(dc, arrow.data(), static_cast<int>(arrow.size()));
}

void PaintLinkCaption(HDC dc, const DrawnLink& link, ILook& look) {
    if (IsRectEmpty(&link.caption)) return;
    const COLORREF colourBefore = GetTextColor(dc);
    // Without a caption colour the text keeps the one that the context has.
    if (link.look.captionColour) SetTextColor(dc, *link.look.captionColour);
    CaptionOf(look, link.text, DT_CENTER).Draw(dc, link.caption);
    SetTextColor(dc, colourBefore);
}

std::shared_ptr<const CaptionLink> FindCaptionLink(const DrawnLink& link, ILook& look, POINT point) {
    // No painting is going on here, so a screen context with the look's font stands in. Font and
    // DT_CENTER must match those used for drawing, or the point would hit other words than those
    // seen.
    const CScreenContext dc;
    const CSelectObject font(dc, look.Font());
    return CaptionOf(look, link.text, DT_CENTER).AnchorFromPoint(dc, link.caption, point);
}
