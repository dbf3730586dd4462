/*
 * Checks the geometry of links: RouteLink takes two bar ends and a form, and returns the points of
 * the line, the arrow, the rectangles that are hit and the longest of them. The bars come from a
 * small grid of rows, so that expected points can be worked out by hand. Points are compared as
 * text, which shows a whole route at once when a case fails.
 */
#include "bars/links/link_route.h"

#include <gtest/gtest.h>

#include <ostream>
#include <string>

namespace {

constexpr int RowHeight = 20, BarHeight = 10;

// A bar in one of the rows.
LinkEnd Bar(int row, long left, long right, long position) {
    const long top = row * RowHeight, margin = (RowHeight - BarHeight) / 2;
    return {.span = {left, top, right, top + RowHeight},
            .shape = {left, top + margin, right, top + RowHeight - margin},
            .position = position};
}

std::string Text(const std::vector<POINT>& points) {
    std::string text;
    for (const POINT& point : points) text += std::to_string(point.x) + "," + std::to_string(point.y) + " ";
    return text;
}

struct RouteCase {
    const char* name;
    LinkEnd start, end;
    LinkForm form;
    const char* points;
    const char* arrow;
};

}  // namespace

TEST(LinkRoute, LeadsFromOneBarToTheOtherAsItsEndsAndItsShapeSay) {
    const LinkEnd fromEnd = Bar(0, 10, 50, 2);
    // Lines leave and enter a bar 12 pixels beside it: 50 + 12 = 62. From 50 to 55 there is no
    // room for that on both sides, so the line turns back at 18, just above the row's border at
    // 20, and comes in from 38. An arrow of width 1 reaches 7 pixels back and 3 to either side;
    // width 2 makes that 9 and 4, and the straight line then ends at 95, inside the arrow.
    const RouteCase cases[] = {
        {"in the same row", fromEnd, Bar(0, 100, 140, 0), {}, "50,10 100,10 ", "100,10 93,7 93,13 "},
        {"to a later bar below", fromEnd, Bar(1, 100, 140, 0), {}, "50,10 62,10 62,30 100,30 ", "100,30 93,27 93,33 "},
        {"without room between them", fromEnd, Bar(1, 55, 90, 0), {}, "50,10 62,10 62,18 50,18 38,18 38,30 55,30 ",
         "55,30 48,27 48,33 "},
        {"back to an earlier bar", Bar(1, 100, 140, 2), fromEnd, {}, "50,10 152,10 152,30 140,30 ", "50,10 57,7 57,13 "},
        {"from start to start", Bar(0, 10, 50, 0), Bar(1, 100, 140, 0), {}, "10,10 -2,10 -2,30 100,30 ",
         "100,30 93,27 93,33 "},
        {"down into the bar", fromEnd, Bar(1, 100, 140, 0), {.shape = 3}, "50,10 100,10 100,25 ",
         "100,25 97,18 103,18 "},
        {"up into the bar", Bar(1, 10, 50, 2), Bar(0, 100, 140, 0), {.shape = 3}, "50,30 100,30 100,15 ",
         "100,14 97,21 103,21 "},
        {"slanted", fromEnd, Bar(1, 100, 140, 0), {.shape = 1}, "50,10 65,10 85,30 100,30 ", "100,30 93,27 93,33 "},
        {"straight, to the middle of a wide arrow", fromEnd, Bar(0, 100, 140, 0), {.shape = 2, .width = 2},
         "50,10 95,10 ", "100,10 91,6 91,14 "},
        {"as a curve", fromEnd, Bar(1, 55, 90, 0), {.shape = -1, .hasArrow = false},
         "50,10 59,10 59,18 50,18 41,18 41,30 55,30 ", ""},
    };
    for (const RouteCase& each : cases) {
        const LinkRoute route = RouteLink(each.start, each.end, each.form);
        EXPECT_EQ(Text(route.points), each.points) << each.name;
        EXPECT_EQ(Text(route.arrow), each.arrow) << each.name;
    }
}

TEST(LinkRoute, IsHitTwoPixelsBesideItsLinesAndHasItsCaptionOnTheLongest) {
    const LinkRoute route = RouteLink(Bar(0, 10, 50, 2), Bar(1, 100, 140, 0), {});
    ASSERT_EQ(route.lines.size(), 3u);
    // The first line runs from 50,10 to 62,10. Two pixels more on each side give 48,8 to 64,12,
    // and the right and bottom of a RECT lie one beyond that. The lines are 12, 20 and 38 long, so
    // the third is the longest.
    EXPECT_EQ(Text({{route.lines[0].left, route.lines[0].top}, {route.lines[0].right, route.lines[0].bottom}}),
              "48,8 65,13 ");
    EXPECT_TRUE(EqualRect(&route.longest, &route.lines[2]));
}

TEST(LinkRoute, SeveralLinksEnterABarBelowEachOther) {
    std::string tips;
    // Three links share the 10 pixels of the bar: their tips lie 3 apart at 7, 10 and 13, in the
    // order of their places, and the arrows shrink to 6 back and 2 to the side.
    for (int place = 0; place < 3; place++) {
        LinkEnd end = Bar(0, 100, 140, 0);
        end.place = place;
        end.count = 3;
        const LinkRoute route = RouteLink(Bar(2, 10, 50, 2), end, {});
        tips += Text({route.arrow[0], route.arrow[1]});
    }
    EXPECT_EQ(tips, "100,7 94,5 100,10 94,8 100,13 94,11 ");
}

TEST(LinkRoute, ThereIsNoneToABarThatIsNotSeen) {
    // Equal left and right edges make a bar without width, and the route to it has no points.
    EXPECT_TRUE(RouteLink(Bar(0, 10, 50, 2), Bar(1, 100, 100, 0), {}).points.empty());
}
