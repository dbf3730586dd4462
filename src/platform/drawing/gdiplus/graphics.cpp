#include "platform/drawing/gdiplus/graphics.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace gdiplus {

namespace {

Gdiplus::PointF OnDial(const RECT& dial, float angle, float beyondRim) {
    const double radians = angle * std::numbers::pi / 180;
    const double radiusX = (dial.right - dial.left) / 2.0 + beyondRim;
    const double radiusY = (dial.bottom - dial.top) / 2.0 + beyondRim;
    return {static_cast<float>((dial.left + dial.right) / 2.0 + radiusX * std::cos(radians)),
            static_cast<float>((dial.top + dial.bottom) / 2.0 + radiusY * std::sin(radians))};
}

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

Gdiplus::Rect ToRect(const RECT& rect) {
    return {rect.left, rect.top, rect.right - rect.left, rect.bottom - rect.top};
}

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
    curve.insert(curve.begin(), curve.front());
    curve.push_back(curve.back());

    const Gdiplus::GraphicsState before = Save();
    SetClip(ToRect(clip ? *clip : BoundsOf(points)), Gdiplus::CombineModeIntersect);
    const int count = static_cast<int>(curve.size());
    const bool filled = FillClosedCurve(&brush, curve.data(), count) == Gdiplus::Ok;
    if (pen) DrawCurve(pen, curve.data(), count);
    Restore(before);
    return filled;
}

void CGraphics::FillDrawRectangle(const Gdiplus::Pen& pen, const Gdiplus::Brush& brush, const RECT& rect) {
    FillRectangle(&brush, ToRect(rect));
    DrawRectangle(&pen, ToRect(rect));
}

void CGraphics::FillDrawEllipse(const Gdiplus::Pen& pen, const Gdiplus::Brush& brush, const RECT& rect) {
    FillEllipse(&brush, ToRect(rect));
    DrawEllipse(&pen, ToRect(rect));
}

void CGraphics::FillDrawPie(const Gdiplus::Pen& pen, const Gdiplus::Brush& brush, const RECT& rect, float start,
                            float sweep) {
    FillPie(&brush, ToRect(rect), start, sweep);
    DrawPie(&pen, ToRect(rect), start, sweep);
}

void CGraphics::FillDrawPolygon(const Gdiplus::Pen& pen, const Gdiplus::Brush& brush, std::span<const POINT> points) {
    const std::vector<Gdiplus::Point> corners = ToPoints(points);
    FillPolygon(&brush, corners.data(), static_cast<int>(corners.size()));
    DrawPolygon(&pen, corners.data(), static_cast<int>(corners.size()));
}

void CGraphics::DrawFadingArc(COLORREF colour, BYTE alpha, int width, const RECT& rect, float start, float sweep,
                              Fade fade) {
    constexpr int FaintestAlpha = 16;
    const int whole = static_cast<int>(sweep);
    for (int i = 0; i < sweep; ++i) {
        const int strength = fade == Fade::In ? i : whole - i;
        const int faded = std::min<int>(alpha, alpha * strength / std::max(whole, 1) + FaintestAlpha);
        const CPen pen(colour, static_cast<float>(width), static_cast<BYTE>(faded));
        const float last = sweep - i <= 1 ? sweep - whole : 0;
        DrawArc(&pen, ToRect(rect), start + i, 1 + last);
    }
}

bool CGraphics::DrawRadius(const Gdiplus::Pen& pen, const RECT& dial, float angle) {
    const Gdiplus::PointF centre((dial.left + dial.right) / 2.0f, (dial.top + dial.bottom) / 2.0f);
    return DrawLine(&pen, centre, OnDial(dial, angle, 0)) == Gdiplus::Ok;
}

bool CGraphics::DrawRadialTick(const Gdiplus::Pen& pen, const RECT& dial, float angle, float inner, float length) {
    return DrawLine(&pen, OnDial(dial, angle, inner), OnDial(dial, angle, inner + length)) == Gdiplus::Ok;
}

}  // namespace gdiplus
