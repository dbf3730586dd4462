// The way that a link takes from one bar to another: lines, the arrow at their end, and where they can be clicked.
#pragma once

#include <windows.h>

#include <vector>

// Where a link meets a bar. Several that meet one end of it stand apart.
struct LinkEnd {
    RECT span;          // from side to side of the bar, as high as its row
    RECT shape;         // what is seen of the bar
    long position = 0;  // 0 is the bar's start, 1 its middle, 2 its end
    int place = 0;      // among the links that meet there
    int count = 1;      // of them
};

struct LinkForm {
    long shape = 0;  // as ovLinkShowRound says it
    int width = 1;
    bool hasArrow = true;

    bool IsRectangular() const { return shape < -1 || shape == 0 || shape > 2; }
    bool IsCurve() const { return shape == -1; }
    bool StartsUpright() const { return shape == 4 || shape == 5; }  // from the top or the bottom of the bar
    bool EndsUpright() const { return shape == 3 || shape == 5; }
};

struct LinkRoute {
    std::vector<POINT> points;  // none without a way
    bool isCurve = false;       // the points are those of Bezier curves
    std::vector<RECT> lines;    // each with the room around it that belongs to it
    RECT longest = {};          // of the lines: a caption stands in its middle
    POINT tip = {};             // where the link touches the second bar
    std::vector<POINT> arrow;   // its corners, the tip first; none without one
};

// Pixels of whoever shows the rows.
LinkRoute RouteLink(const LinkEnd& start, const LinkEnd& end, const LinkForm& form);

// The corners of an arrow at the end of a straight line, the tip first; none where the line has no length.
std::vector<POINT> ArrowAlong(POINT from, POINT tip, int size);
