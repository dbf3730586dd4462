/*
 * Draws the built-in icons by geometry instead of from stored pictures. A shape becomes one
 * outline or two, these become layers of black and white, and the pixels are found by measuring
 * how far their centres lie from the edges, which gives smooth borders at every size. Shapes that
 * point down, left or right have no outline of their own: the pixel's position is turned before
 * the upward drawing is measured. Frame bits in the shape's number add a white layer inside the
 * black one and are taken off before the shape is looked up.
 */
#include "bars/types/corner_art.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <numbers>

#include "typelib/ovtrovel.h"

namespace {

constexpr long FrameBits = 0xF000;

struct Point {
    double x, y;
};
using Outline = std::vector<Point>;

struct Box {
    double left, top, size;

    double Middle() const { return left + size / 2; }
    Box Inner(double margin) const { return {left + margin, top + margin, size - 2 * margin}; }
};

// The nearest whole number of pixels that leaves as much on one side of the middle as on the other.
double Centred(double length, double within) {
    // Keeps the edges on whole pixels. For 2.97 within 11 the parity is 1 and the result 3, which
    // reaches from 4 to 7; within 12, a length of 3.24 becomes 4 and reaches from 4 to 8.
    const double parity = std::fmod(within, 2);
    return std::max(1.0, std::round((length - parity) / 2) * 2 + parity);
}

// Outlines are given by their right half, from the top to the bottom: both halves are the same by that.
Outline Mirrored(const Box& box, std::initializer_list<Point> rightHalf) {
    // Goes down the right side and back up the left one, which closes the ring. A point on the
    // middle line comes twice and makes an edge without length, which DistanceTo skips.
    Outline outline;
    for (const Point& point : rightHalf) outline.push_back({box.Middle() + point.x, box.top + point.y});
    for (auto point = std::rbegin(rightHalf); point != std::rend(rightHalf); ++point) {
        outline.push_back({box.Middle() - point->x, box.top + point->y});
    }
    return outline;
}

Outline Triangle(const Box& box, double top, double height) {
    return Mirrored(box, {{0, top}, {box.size / 2, top + height}});
}

Outline House(const Box& box) {
    // At size 11 the wall stands 5.5 - 1 = 4.5 from the middle, which leaves one pixel free on
    // both sides. The roof is as high as it is wide to one side, so it slants by 45 degrees.
    const double wall = box.size / 2 - std::round(box.size / 11);
    return Mirrored(box, {{0, 0}, {wall, wall}, {wall, box.size}});
}

Outline Arrow(const Box& box) {
    // At size 11 the head is 6 pixels high and the stem 3 wide, so half of it is 1.5.
    const double head = std::ceil(box.size / 2), stem = Centred(box.size * 0.27, box.size) / 2;
    return Mirrored(box, {{0, 0}, {box.size / 2, head}, {stem, head}, {stem, box.size}});
}

Outline Rhombus(const Box& box) { return Mirrored(box, {{0, 0}, {box.size / 2, box.size / 2}, {0, box.size}}); }

Outline Rectangle(const Box& box, double width, double height) {
    const double top = (box.size - height) / 2;
    return Mirrored(box, {{width / 2, top}, {width / 2, top + height}});
}

// Every second corner stands at `inner` of the radius.
Outline Rays(Point middle, double radius, int corners, double inner) {
    // Begins at the top and goes clockwise, as y grows downwards.
    Outline outline;
    for (int i = 0; i < corners; i++) {
        const double angle = 2 * std::numbers::pi * i / corners, r = i % 2 ? radius * inner : radius;
        outline.push_back({middle.x + r * std::sin(angle), middle.y - r * std::cos(angle)});
    }
    return outline;
}

Outline Circle(const Box& box) { return Rays({box.Middle(), box.top + box.size / 2}, box.size / 2, 64, 1); }
// A little lower than the box's middle, since it has one ray up and two down.
Outline Star(const Box& box) { return Rays({box.Middle(), box.top + box.size * 0.55}, box.size * 0.53, 10, 0.45); }

struct Distance {
    double length;     // below 0 inside
    double slant = 0;  // what a slanting line needs more to look as strong as a level one
};

// How far a point lies outside of an outline.
Distance DistanceTo(const Outline& outline, Point point) {
    Distance nearest = {HUGE_VAL};
    bool isInside = false;
    // Starting with the last point as the one before includes the closing edge. An outline without
    // points skips the loop and is infinitely far away.
    for (size_t i = 0, before = outline.size() - 1; i < outline.size(); before = i++) {
        const Point a = outline[before], b = outline[i];
        const double x = b.x - a.x, y = b.y - a.y, length = std::hypot(x, y);
        if (!length) continue;
        // The nearest point of the edge: the clamp stops at its ends instead of following the line
        // beyond them.
        const double along = std::clamp(((point.x - a.x) * x + (point.y - a.y) * y) / (length * length), 0.0, 1.0);
        const double distance = std::hypot(a.x + along * x - point.x, a.y + along * y - point.y);
        // The slant is 0 for level and upright edges and about 0.41 at 45 degrees.
        if (distance < nearest.length) nearest = {distance, (std::abs(x) + std::abs(y)) / length - 1};
        // Counts the edges to the right of the point; an odd number means inside. An edge counts
        // only with one end above and the other not, so level ones drop out before the division by
        // y, and a corner shared by two edges is not counted twice on the way through.
        if ((a.y > point.y) != (b.y > point.y) && point.x < a.x + (point.y - a.y) * x / y) isInside = !isInside;
    }
    if (isInside) nearest.length = -nearest.length;
    return nearest;
}

// One outline over the other, black or white.
struct Layer {
    Outline outline;
    bool isInk = true;
    double inset = 0;

    double CoverageOf(Point pixel) const {
        // A pixel whose centre lies on the edge is half covered, and half a pixel further in
        // fully. With an inset of 1 and a level edge, the centre 0.5 inside gets 0 and the one 1.5
        // inside gets 1, which leaves a frame of exactly one pixel.
        const Distance distance = DistanceTo(outline, pixel);
        return std::clamp(0.5 - distance.length - (inset ? inset + distance.slant : 0), 0.0, 1.0);
    }
};

// In a circle stands a smaller sign; every other icon is one outline.
struct Drawing {
    Outline outline;
    Outline sign;
};

Drawing Draw(long shape, const Box& box) {
    const double line = std::round(box.size / 11), half = std::ceil(box.size / 2);
    // The sign's box: at size 11 the margin is 2 and the box 7, so a triangle in it starts 1 below
    // its top and is 4 high.
    const Box inner = box.Inner(std::round(box.size * 0.2));
    switch (shape) {
        case ovShapeIconUp1:
        case ovShapeIconDown1:
            return {House(box), {}};
        case ovShapeIconRhombus:
            return {Rhombus(box), {}};
        case ovShapeIconCircleDot:
            return {Circle(box), Circle(box.Inner(std::round(box.size * 0.36)))};
        case ovShapeIconUp2:
        case ovShapeIconDown2:
        case ovShapeIconLeft:
        case ovShapeIconRight:
            return {Triangle(box, 0, box.size), {}};
        case ovShapeIconCircleUp1:
        case ovShapeIconCircleDown1:
            return {Circle(box), Triangle(inner, std::floor(inner.size / 5), std::ceil(inner.size / 2))};
        case ovShapeIconUp3:
        case ovShapeIconDown3:
            return {Arrow(box), {}};
        case ovShapeIconCircleUp2:
        case ovShapeIconCircleDown2:
            return {Circle(box), Arrow(inner)};
        case ovShapeIconUp4:
        case ovShapeIconDown4:
            return {Triangle(box, box.size - half, half), {}};
        case ovShapeIconVBar:
            return {Rectangle(box, Centred(box.size * 0.27, box.size), box.size), {}};
        case ovShapeIconSquare:
            return {Rectangle(box, box.size - 2 * line, box.size - 2 * line), {}};
        case ovShapeIconCircle:
            return {Circle(box), {}};
        default:
            return {Star(box), {}};
    }
}

std::vector<Layer> LayersOf(long shape, bool isFramed, const Box& box) {
    // At least 1, unlike the line in Draw: below size 6 it would round to 0, and the white layer
    // would cover the black one completely.
    const double line = std::max(1.0, std::round(box.size / 11));
    const auto [outline, sign] = Draw(shape, box);
    std::vector<Layer> layers = {{outline}};
    if (isFramed) layers.push_back({outline, false, line});
    // The sign is black on the white of a framed icon and white on the black of a plain one.
    if (!sign.empty()) layers.push_back({sign, isFramed});
    return layers;
}

// Icons that point elsewhere are the ones that point up, turned.
Point Turned(long shape, Point point, double size) {
    // Goes from the finished icon back to the upward drawing. For an arrow to the left of size 11,
    // the pixel at (0.5, 5.5) reads the drawing at (5.5, 0.5), just under its tip.
    switch (shape) {
        case ovShapeIconDown1:
        case ovShapeIconDown2:
        case ovShapeIconDown3:
        case ovShapeIconDown4:
        case ovShapeIconCircleDown1:
        case ovShapeIconCircleDown2:
            return {point.x, size - point.y};
        case ovShapeIconLeft:
            return {point.y, point.x};
        case ovShapeIconRight:
            return {point.y, size - point.x};
        default:
            return point;
    }
}

}  // namespace

bool HasCornerArt(long shape) {
    // The frame bits count only all together or not at all. The range relies on the plain shapes
    // being numbered without gaps from ovShapeIconUp1 to ovShapeIconStar.
    const long plain = shape & ~FrameBits, frame = shape & FrameBits;
    return (frame == 0 || frame == FrameBits) && plain >= ovShapeIconUp1 && plain <= ovShapeIconStar;
}

bool StandsOnEnd(long shape) {
    const long plain = shape & ~FrameBits;
    return plain != ovShapeIconLeft && plain != ovShapeIconRight;
}

CornerPixels DrawCornerArt(long shape, int size) {
    const long plain = shape & ~FrameBits;
    const std::vector<Layer> layers = LayersOf(plain, shape & FrameBits, {0, 0, static_cast<double>(size)});
    CornerPixels pixels;
    pixels.reserve(static_cast<size_t>(size) * size);
    for (int y = 0; y < size; y++) {
        for (int x = 0; x < size; x++) {
            Point centre = Turned(plain, {x + 0.5, y + 0.5}, size);
            centre.x = std::min(centre.x, size - centre.x);  // both halves are the same, to the last bit
            double alpha = 0, white = 0;
            for (const Layer& layer : layers) {
                const double covered = layer.CoverageOf(centre);
                // Lays the layer over those before it. White is kept multiplied with alpha and so
                // cannot exceed it. Where black covers a pixel fully and white half of it, alpha
                // is 1 and white 0.5, which gives 0xFF808080.
                alpha += covered * (1 - alpha);
                white += covered * ((layer.isInk ? 0 : 1) - white);
            }
            const auto level = static_cast<DWORD>(std::lround(white * 255));
            pixels.push_back(static_cast<DWORD>(std::lround(alpha * 255)) << 24 | level * 0x010101);
        }
    }
    return pixels;
}
