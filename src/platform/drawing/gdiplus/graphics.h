// Smooth lines, curves and shapes on a device context, with the colours, points and rectangles of GDI.
#pragma once

#include <span>
#include <vector>

#include "platform/drawing/gdiplus/session.h"

namespace gdiplus {

Gdiplus::Color ToARGB(COLORREF colour, BYTE alpha = 255);
Gdiplus::Rect ToRect(const RECT& rect);
std::vector<Gdiplus::Point> ToPoints(std::span<const POINT> points);

class CPen : public Gdiplus::Pen {
public:
    CPen(COLORREF colour, float width, BYTE alpha = 255) : Pen(ToARGB(colour, alpha), width) {}
};

class CSolidBrush : public Gdiplus::SolidBrush {
public:
    explicit CSolidBrush(COLORREF colour, BYTE alpha = 255) : SolidBrush(ToARGB(colour, alpha)) {}
};

class CLinearGradientBrush : public Gdiplus::LinearGradientBrush {
public:
    CLinearGradientBrush(const RECT& rect, COLORREF from, COLORREF to, Gdiplus::LinearGradientMode mode)
        : LinearGradientBrush(ToRect(rect), ToARGB(from), ToARGB(to), mode) {}
};

// Everything that GDI+ draws, and what the control adds to it. Without GDI+ each call fails and draws nothing.
class CGraphics : public Gdiplus::Graphics {
public:
    explicit CGraphics(HDC dc, Gdiplus::SmoothingMode smoothing = Gdiplus::SmoothingModeAntiAlias);

    void DrawPolyline(const Gdiplus::Pen& pen, std::span<const POINT> points);
    // A soft curve through the points that is closed by a straight line and stays within the clip rectangle, or else
    // within the points' own bounds.
    bool FillCurve(const Gdiplus::Pen* pen, const Gdiplus::Brush& brush, std::span<const POINT> points,
                   const RECT* clip = nullptr);
};

}  // namespace gdiplus
