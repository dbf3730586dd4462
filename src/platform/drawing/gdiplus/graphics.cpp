/*
 * Converts GDI colours, points and rectangles to those of GDI+ and draws lines and filled curves
 * with them. Both drawing methods work on the points as given; the curve also needs a clip,
 * because a spline swings out beyond the points it passes through. The clip is set between saving
 * and restoring the graphics state, so later drawing isn't affected by it.
 */
#include "platform/drawing/gdiplus/graphics.h"

#include <algorithm>

namespace gdiplus {

namespace {

// Needs at least one point, since the first one starts the bounds.
RECT BoundsOf(std::span<const POINT> points) {
    RECT bounds = {points[0].x, points[0].y, points[0].x, points[0].y};
    for (const POINT& point : points) {
        bounds.left = std::min(bounds.left, point.x);
        bounds.top = std::min(bounds.top, point.y);
        bounds.right = std::max(bounds.right, point.x);
        bounds.bottom = std::max(bounds.bottom, point.y);
    }
    return bounds;
}

}  // namespace

Gdiplus::Color ToARGB(COLORREF colour, BYTE alpha) {
    return {alpha, GetRValue(colour), GetGValue(colour), GetBValue(colour)};
}

// GDI+ wants a size instead of the far corner: {10, 20, 110, 50} becomes 10, 20, 100, 30.
Gdiplus::Rect ToRect(const RECT& rect) { return {rect.left, rect.top, rect.right - rect.left, rect.bottom - rect.top}; }

std::vector<Gdiplus::Point> ToPoints(std::span<const POINT> points) {
    std::vector<Gdiplus::Point> converted;
    converted.reserve(points.size());
    for (const POINT& point : points) converted.emplace_back(point.x, point.y);
    return converted;
}

CGraphics::CGraphics(HDC dc, Gdiplus::SmoothingMode smoothing) : Graphics(dc) { SetSmoothingMode(smoothing); }

void CGraphics::DrawPolyline(const Gdiplus::Pen& pen, std::span<const POINT> points) {
    // One line after the other: joined lines would show the pen's miters at sharp turns.
    for (size_t i = 1; i < points.size(); ++i) {
        DrawLine(&pen, static_cast<INT>(points[i - 1].x), static_cast<INT>(points[i - 1].y),
                 static_cast<INT>(points[i].x), static_cast<INT>(points[i].y));
    }
}

bool CGraphics::FillCurve(const Gdiplus::Pen* pen, const Gdiplus::Brush& brush, std::span<const POINT> points,
                          const RECT* clip) {
    if (points.size() < 2) return false;
    // The doubled ends make corners of them, so that the closing line is straight.
    std::vector<Gdiplus::Point> curve = ToPoints(points);
    // Three points become five: A A B C C.
    curve.insert(curve.begin(), curve.front());
    curve.push_back(curve.back());

    const Gdiplus::GraphicsState before = Save();
    SetClip(ToRect(clip ? *clip : BoundsOf(points)), Gdiplus::CombineModeIntersect);
    const int count = static_cast<int>(curve.size());
    const bool filled = FillClosedCurve(&brush, curve.data(), count) == Gdiplus::Ok;
    // The pen follows the open curve, so the straight closing line is filled up to but not
    // stroked.
    if (pen) DrawCurve(pen, curve.data(), count);
    Restore(before);
    return filled;
}

}  // namespace gdiplus
