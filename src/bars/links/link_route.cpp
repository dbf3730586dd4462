/*
 * Turns the places where a link meets its two bars into the points to draw, a padded rectangle
 * around each line, the tip and the corners of the arrow. RouteLink finds an anchor on each bar,
 * makes a Stop of it and hands both to CRouter, the left one first, whichever way the link runs.
 * The router adds point after point to the route and notes in the Stops how an arrow would point
 * there. RouteLink refers to the same Stops, so it then reads from the link's last one how to turn
 * the arrow. A straight link needs only its two points.
 */
#include "bars/links/link_route.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/dpi.h"
#include "platform/drawing/gdi.h"

namespace {

// Unscoped, so that the values compare with the plain 0, 1 and 2 of LinkEnd::position.
enum Position : long { AtStart, InMiddle, AtEnd };
enum class Towards { Right, Left, Down, Up, Along };  // how an arrow points there; along the line where that is slanted

// Pixels at 96 DPI; the widths of lines are those of the screen.
constexpr int ArrowBase = 4, LinesBetween = 4;  // between lines that leave a bar together
constexpr int Above = 4, Below = 3;             // from a bar to a line that passes it
constexpr int Stub = 8;                         // before the arrow

// The width of the arrow at its base, which grows with the line: at 96 DPI a width of 1 gives 4 +
// 2 = 6, a width of 3 gives 10.
int ArrowSize(int width, int base = ArrowBase) { return DPIScaleX(base) + 2 * width; }

// One end of the way. The link may lead to it or away from it.
struct Stop {
    POINT at;
    long position;
    RECT bar;
    int stub;  // a line leaves the bar so far before it turns
    Towards towards = Towards::Right;
};

class CRouter {
public:
    // A line gets two pixels of room on either side, and an odd width one more at the right and
    // bottom, where a RECT excludes its edge. With a width of 3 an upright line at x = 10 reaches
    // from 7 to 14, which is 3 + 2 * 2 pixels.
    CRouter(const LinkForm& form, LinkRoute& route)
        : m_halfWidth(form.width / 2 + 2),
          m_oddPixel(form.width % 2),
          m_arrow(form.hasArrow ? ArrowSize(form.width) : 0),
          m_route(route) {}

    // Both want the left stop first.
    void GoUpright(Stop& from, Stop& to);
    void GoSlanted(Stop& from, Stop& to);
    void GoStraight(POINT from, POINT to) {
        Begin(from);
        LineTo(to.x, to.y);
    }

private:
    void Begin(POINT at) { m_route.points.push_back(at); }
    void LineTo(long x, long y);
    void GoFromEnd(Stop& from, Stop& to);
    void GoFromStart(Stop& from, Stop& to);

    const int m_halfWidth, m_oddPixel, m_arrow;
    const int m_above = DPIScaleY(Above), m_below = DPIScaleY(Below);
    LinkRoute& m_route;
};

// Goes on from the last point, so Begin must have come first. Among lines of equal length the
// first one stays the longest.
void CRouter::LineTo(long x, long y) {
    const POINT from = m_route.points.back();
    const RECT line = {std::min(x, from.x) - m_halfWidth, std::min(y, from.y) - m_halfWidth,
                       std::max(x, from.x) + m_halfWidth + m_oddPixel, std::max(y, from.y) + m_halfWidth + m_oddPixel};
    m_route.points.push_back({x, y});
    m_route.lines.push_back(line);
    const auto length = [](const RECT& rect) { return std::max(Width(rect), Height(rect)); };
    if (length(line) > length(m_route.longest)) m_route.longest = line;
}

void CRouter::GoUpright(Stop& from, Stop& to) {
    if (from.position == AtEnd) GoFromEnd(from, to);
    if (from.position == AtStart || from.position == InMiddle) GoFromStart(from, to);
}

// For a left stop at the end of its bar. An arrow there would point left, back into the bar, which
// matters when the link runs leftwards and ends here.
void CRouter::GoFromEnd(Stop& from, Stop& to) {
    const auto [x, y] = from.at;
    const auto [toX, toY] = to.at;
    const bool isSameRow = toY == y, isDown = toY > y;
    const long out = x + from.stub, beyond = toX + to.stub;
    from.towards = Towards::Left;
    Begin(from.at);
    switch (to.position) {
        case AtStart:
            to.towards = Towards::Right;
            // With stubs of 12 and a first bar that ends at 100, a second one at 120 is too near,
            // since 20 < 24: the line goes out to 112, passes the first bar, comes back to 88 and
            // then changes the row. From 124 on one upright line at 112 does.
            if (!isSameRow && toX - x < from.stub + to.stub) {  // no room between the bars: back past the first one
                const long passing = isDown ? from.bar.bottom + m_below : from.bar.top - m_above;
                LineTo(out, y);
                LineTo(out, passing);
                // This point lies on a line that goes straight on, but it makes seven points in
                // all: two Bezier curves that meet here.
                LineTo(x, passing);
                LineTo(x - to.stub, passing);
                LineTo(x - to.stub, toY);
            } else if (!isSameRow) {
                LineTo(out, y);
                LineTo(out, toY);
            }
            return LineTo(toX, toY);
        case InMiddle:
            to.towards = isSameRow || isDown ? Towards::Down : Towards::Up;
            if (isSameRow) {
                // In the same row the line climbs over the first bar and comes down on the second,
                // with room for the arrow in between.
                const long passing = from.bar.top - m_arrow - m_above;
                LineTo(out, y);
                LineTo(out, passing);
                LineTo(toX, passing);
                return LineTo(toX, to.bar.top - m_above);
            }
            // Needs a single bend, level to the anchor and then up or down to the near edge of the
            // bar.
            LineTo(toX, y);
            return LineTo(toX, isDown ? to.bar.top : to.bar.bottom);
        case AtEnd:
            to.towards = Towards::Left;
            if (isSameRow) {
                LineTo(out, y);
                LineTo(out, from.bar.top - m_above);
                LineTo(beyond, from.bar.top - m_above);
            } else {
                LineTo(beyond, y);
            }
            LineTo(beyond, toY);
            return LineTo(toX, toY);
    }
}

// For a left stop at the start or in the middle of its bar. From the start the line first backs
// off by the stub; from the middle it leaves through the edge that faces the other row, or through
// the top in the same row.
void CRouter::GoFromStart(Stop& from, Stop& to) {
    const bool isSameRow = to.at.y == from.at.y, isDown = to.at.y > from.at.y;
    const long toX = to.at.x, toY = to.at.y;
    long x = from.at.x;
    if (from.position == InMiddle) {
        from.towards = isDown ? Towards::Up : Towards::Down;
        Begin({x, isDown ? from.bar.bottom : from.bar.top});
    } else {
        from.towards = Towards::Right;
        Begin(from.at);
        LineTo(x -= from.stub, from.at.y);
    }

    const int arrow = (isSameRow ? from : to).position == InMiddle ? m_arrow : 0;
    // The level line runs on the side of the right bar that faces the left one: above it when it
    // is lower or in the same row, else below it.
    long y = isSameRow || isDown ? to.bar.top - m_above - arrow : to.bar.bottom + m_below + arrow;
    // The start of a bar in another row can be entered directly, so the level line runs at the
    // anchor's own height.
    if (to.position == AtStart && !isSameRow) y = toY;
    LineTo(x, y);
    if (to.position == AtStart && isSameRow) {
        LineTo(toX - to.stub, y);
        LineTo(toX - to.stub, toY);
        y = toY;
    }
    LineTo(toX, y);
    to.towards = to.position == AtStart ? Towards::Right : isSameRow || isDown ? Towards::Down : Towards::Up;
    if (to.position == InMiddle) LineTo(toX, isSameRow || isDown ? to.bar.top : to.bar.bottom - 1);
    if (to.position == AtEnd) {
        to.towards = Towards::Left;
        LineTo(toX + to.stub, y);
        LineTo(toX + to.stub, toY);
        LineTo(toX, toY);
    }
}

// A short line at each bar, and a slanted one between them.
void CRouter::GoSlanted(Stop& from, Stop& to) {
    // The line leaves the bar at `edge` and turns at `corner`.
    const auto place = [&](Stop& stop, bool isBelow, POINT& edge, POINT& corner) {
        edge = corner = stop.at;
        switch (stop.position) {
            case AtStart:
                stop.towards = Towards::Right;
                corner.x -= stop.stub;
                break;
            case InMiddle:
                stop.towards = isBelow ? Towards::Up : Towards::Down;
                edge.y = isBelow ? stop.bar.bottom : stop.bar.top;
                // A middle stop turns only beyond the arrow, so the slanted line doesn't cut
                // through it.
                corner.y = isBelow ? edge.y + m_arrow + m_below : edge.y - m_arrow - m_above;
                break;
            case AtEnd:
                stop.towards = Towards::Left;
                corner.x += stop.stub;
                break;
        }
    };
    POINT leaving, firstCorner, lastCorner, reaching;
    // The flag tells whether the other stop is lower. In the same row it is false for both, so
    // that two middle stops are joined above the bars.
    place(from, to.at.y > from.at.y, leaving, firstCorner);
    place(to, to.at.y < from.at.y, reaching, lastCorner);
    Begin(leaving);
    LineTo(firstCorner.x, firstCorner.y);
    LineTo(lastCorner.x, lastCorner.y);
    LineTo(reaching.x, reaching.y);
}

std::vector<POINT> ArrowAt(POINT tip, Towards towards, POINT from, int size) {
    // Half the base over the tangent of 22.5 degrees gives a tip of 45 degrees: a size of 6 makes
    // the arrow 7.24 long, cut to 7.
    const double length = size / (2 * std::tan(3.14159265 / 8));
    if (towards == Towards::Along) {
        const double x = tip.x - from.x, y = tip.y - from.y, way = std::hypot(x, y);
        if (way == 0) return {};
        if (x != 0 && y != 0) {
            // Steps back from the tip along the line, then to both sides at right angles. As x and
            // y still hold the whole length, half is divided by it. From (0, 0) to (30, 40) with a
            // size of 6 the base corners are (23, 36) and (28, 32).
            const double baseX = tip.x - x * length / way, baseY = tip.y - y * length / way, half = size / (2 * way);
            return {tip,
                    {static_cast<long>(baseX - half * y), static_cast<long>(baseY + half * x)},
                    {static_cast<long>(baseX + half * y), static_cast<long>(baseY - half * x)}};
        }
        // Level and upright lines take the whole-pixel corners below, which are even on both
        // sides.
        towards = y == 0 ? (x > 0 ? Towards::Right : Towards::Left) : (y > 0 ? Towards::Down : Towards::Up);
    }
    const long half = size / 2, back = static_cast<long>(length);
    switch (towards) {
        case Towards::Right:
            return {tip, {tip.x - back, tip.y - half}, {tip.x - back, tip.y + half}};
        case Towards::Left:
            return {tip, {tip.x + back, tip.y - half}, {tip.x + back, tip.y + half}};
        case Towards::Down:
            return {tip, {tip.x - half, tip.y - back}, {tip.x + half, tip.y - back}};
        default:
            return {tip, {tip.x - half, tip.y + back}, {tip.x + half, tip.y + back}};
    }
}

POINT AnchorOf(const LinkEnd& end, const RECT& bar) {
    const RECT& span = end.span;
    POINT anchor = {(span.left + span.right) / 2, (span.top + span.bottom) / 2};
    if (end.position == AtStart) anchor.x = span.left;
    if (end.position == AtEnd) anchor.x = span.right;
    // Shares the room evenly around the middle: two links at the side of a bar 20 high stand 5
    // above and 5 below it.
    if (end.count > 1) {
        const double room = end.position == InMiddle ? Width(span) : Height(bar);
        const long aside = static_cast<long>((end.place + 0.5) * room / end.count - room / 2);
        (end.position == InMiddle ? anchor.x : anchor.y) += aside;
    }
    return anchor;
}

// Lines from the same side turn at different distances, 0, 4 and 8 pixels further out at 96 DPI,
// so their upright parts don't cover each other. In the middle the anchors are apart already.
int SpreadOf(const LinkEnd& end) { return end.position == InMiddle ? 0 : DPIScaleX(LinesBetween) * end.place; }

// Curves take three more points each.
void MakeCurve(LinkRoute& route) {
    // Curves need 3n + 1 points, so the last one is repeated as required: 3 become 4, and 5 or 6
    // become 7, while 4 and 7 stay. Two points remain a straight line.
    if (route.points.size() <= 2) return;
    route.points.resize((route.points.size() + 1) / 3 * 3 + 1, route.points.back());
    route.isCurve = true;
}

}  // namespace

LinkRoute RouteLink(const LinkEnd& start, const LinkEnd& end, const LinkForm& form) {
    LinkRoute route;
    if (IsRectEmpty(&start.shape) || IsRectEmpty(&end.shape)) return route;

    // Wide lines stop before the tip, which they would cover.
    const int beforeTip = form.hasArrow ? 2 * form.width - 2 : 0;
    // The router gets a bar that is larger by this gap, 4 pixels for a width of 3 and none for 1,
    // so its lines end early. The tip is taken before the anchor moves aside and still touches the
    // real bar.
    RECT endBar = end.shape;
    InflateRect(&endBar, form.EndsUpright() ? 0 : beforeTip, beforeTip);
    POINT from = AnchorOf(start, start.shape), to = AnchorOf(end, endBar);
    route.tip = to;
    if (!form.EndsUpright() && end.position == AtStart) to.x -= beforeTip;
    if (!form.EndsUpright() && end.position == AtEnd) to.x += beforeTip;

    const bool isSamePoint = from.x == to.x && from.y == to.y;
    // A bar's end right above the other's anchor would leave the level line to the upright end
    // without length.
    const bool isStraightDown = from.x == to.x && form.EndsUpright() && !form.StartsUpright() &&
                                start.position == AtEnd && end.position == AtStart;
    if (isSamePoint || isStraightDown) {
        (start.position == AtEnd ? to : from).x += 2 * form.width;
        route.tip = to;
    }

    const int arrow = form.hasArrow ? ArrowSize(form.width) : 0;
    // A width of 1 with an arrow gives 3 + 1 + 8 = 12 at 96 DPI for shape 0, and 6 + 1 + 8 = 15
    // for the others.
    const int stub = (form.shape == 0 ? arrow / 2 : arrow) + form.width + DPIScaleX(Stub);
    const bool isUpright = form.IsRectangular();
    // An upright end is routed as a middle one, through the top or bottom, but its anchor keeps
    // the x of its real position.
    Stop first = {from, isUpright && form.StartsUpright() ? InMiddle : start.position, start.shape,
                  stub + SpreadOf(start)};
    Stop last = {to, isUpright && form.EndsUpright() ? InMiddle : end.position, endBar, stub + SpreadOf(end)};
    // At the same x the link's start counts as the left one.
    const bool isLeftwards = last.at.x < first.at.x;
    Stop &left = isLeftwards ? last : first, &right = isLeftwards ? first : last;

    CRouter router(form, route);
    if (form.shape == 2) {
        last.towards = Towards::Along;
        POINT until = route.tip;
        if (form.hasArrow && form.width > 1) {  // to the middle of the arrow
            const std::vector<POINT> corners = ArrowAt(until, Towards::Along, from, arrow);
            if (!corners.empty()) {
                until = {(corners[0].x + (corners[1].x + corners[2].x) / 2) / 2,
                         (corners[0].y + (corners[1].y + corners[2].y) / 2) / 2};
            }
        }
        router.GoStraight(from, until);
    } else if (form.shape == 1) {
        router.GoSlanted(left, right);
    } else {
        router.GoUpright(left, right);
        if (form.IsCurve()) MakeCurve(route);
    }

    // The lines may stop short of the bar, so the tip is put on its own edge; the last row of
    // pixels lies one above the bottom of a RECT.
    if (last.towards == Towards::Down) route.tip.y = end.shape.top;
    if (last.towards == Towards::Up) route.tip.y = end.shape.bottom - 1;
    if (!form.hasArrow) return route;
    // Arrows that share a side get smaller: the base is 3 for two links, 2 for four and 1 from six
    // on.
    const bool isCrowded = end.count > 1 && end.position != InMiddle;
    const int base = isCrowded ? ArrowBase - std::min(end.count / 2, ArrowBase - 1) : ArrowBase;
    route.arrow = ArrowAt(route.tip, last.towards, from, ArrowSize(form.width, base));
    return route;
}

std::vector<POINT> ArrowAlong(POINT from, POINT tip, int size) { return ArrowAt(tip, Towards::Along, from, size); }
