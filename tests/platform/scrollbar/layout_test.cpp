/*
 * Checks how a scroll bar's length is shared among buttons, background and thumb, and how a point
 * is turned back into a part and a position. Each test fills a ScrollBarModel and asks a
 * CScrollLayout made from it. The bars are vertical, so Place keeps just top and bottom.
 */
#include "platform/scrollbar/layout.h"

#include <gtest/gtest.h>

#include <ostream>

namespace OVSCROLLBAR {
namespace {

struct Place {
    int start, end;
    bool operator==(const Place&) const = default;
};
std::ostream& operator<<(std::ostream& out, const Place& place) {
    return out << place.start << " to " << place.end;
}

// A vertical bar with buttons of 10 pixels.
ScrollBarModel Bar(int length) {
    ScrollBarModel model;
    model.area = {0, 0, 16, length};
    model.buttonWidth = model.buttonHeight = 10;
    return model;
}

Place PlaceOf(const ScrollBarModel& model, unsigned part) {
    const RECT rect = CScrollLayout(model).RectOf(part);
    return {static_cast<int>(rect.top), static_cast<int>(rect.bottom)};
}

TEST(ScrollLayout, PlacesEachPartAlongTheBar) {
    constexpr unsigned someExtras = ovLeftB1Part | ovLeftB5Part | ovRightB1Part | ovRightB6Part;
    // At 120 pixels six buttons of 10 leave 60 for the thumb's track. Two buttons on 16 pixels get
    // 8 each, and the thumb vanishes. The background above the thumb's end starts at 14, in the
    // middle of the thumb from 10 to 19. Names in the order may be in capitals.
    const struct {
        int length;
        unsigned extras;
        const wchar_t* order;
        unsigned part;
        Place place;
    } cases[] = {
        {120, 0, L"", ovLeftBPart, {0, 10}},
        {120, 0, L"", ovBackgroundPart, {10, 110}},
        {120, 0, L"", ovThumbPart, {10, 19}},
        {120, 0, L"", ovUpperBackPart, {14, 110}},
        {16, 0, L"", ovRightBPart, {8, 16}},
        {16, 0, L"", ovThumbPart, {0, 0}},
        {120, someExtras, L"", ovLeftB1Part, {0, 10}},
        {120, someExtras, L"", ovLeftB5Part, {10, 20}},
        {120, someExtras, L"", ovLeftBPart, {20, 30}},
        {120, someExtras, L"", ovRightB1Part, {100, 110}},
        {120, someExtras, L"", ovRightB6Part, {110, 120}},
        // The leading extra buttons give way first.
        {60, someExtras, L"", ovLeftB1Part, {0, 0}},
        {60, someExtras, L"", ovLeftBPart, {0, 10}},
        {60, someExtras, L"", ovRightB6Part, {50, 60}},
        {45, someExtras, L"", ovRightB6Part, {0, 0}},
        // Named parts come first, and an unknown name is skipped.
        {120, 0, L"t,l,r", ovLeftBPart, {100, 110}},
        {120, 0, L"t,l,r", ovRightBPart, {110, 120}},
        {120, 0, L"x,L", ovLeftBPart, {0, 10}},
        {120, ovRightB2Part, L"r2,l", ovLeftBPart, {10, 20}},
    };
    for (const auto& now : cases) {
        ScrollBarModel model = Bar(now.length);
        model.ShowPart(now.extras, true);
        model.order.SetText(now.order);
        EXPECT_EQ(PlaceOf(model, now.part), now.place)
            << "length " << now.length << ", extras " << now.extras << ", part " << now.part;
    }
}

TEST(ScrollLayout, TheThumbTellsPositionAndPage) {
    // The track runs from 10 to 210. A page of 50 out of 100 values makes a thumb of 100 pixels,
    // and the last position, 50, puts it at the end. Small pages still give 6 pixels. A filled bar
    // reaches from the start to the position: 10 + 200 * 25 / 100 = 60. In the last case position
    // times pixels is too large for 32 bits.
    const struct {
        int maximum, page, position, thumbSize;
        bool isFilled;
        Place place;
    } cases[] = {
        {99, 50, 50, -1, false, {110, 210}},
        {1000, 1, 0, -1, false, {10, 16}},
        {1000, 1, 1000, -1, false, {204, 210}},
        {99, 10, 90, 30, false, {180, 210}},
        {9, 50, 0, -1, false, {10, 210}},
        {100, 1, 25, -1, true, {10, 60}},
        {2'000'000'000, 100, 1'000'000'000, 20, false, {100, 120}},
    };
    for (const auto& now : cases) {
        ScrollBarModel model = Bar(220);
        model.isFilled = now.isFilled;
        model.thumbSize = now.thumbSize;
        model.range.SetMaximum(now.maximum);
        model.range.SetPage(now.page);
        model.range.SetPosition(now.position);
        EXPECT_EQ(PlaceOf(model, ovThumbPart), now.place) << "position " << now.position;
    }
}

TEST(ScrollLayout, FindsPartAndPositionUnderAPoint) {
    ScrollBarModel model = Bar(220);
    model.range.SetPage(50);
    model.range.SetPosition(25);
    // The last position is 51, as a page of 50 then ends at 100. A point gives (y - 10) * 51 /
    // 200, rounded down: 200 gives 48. Points before or after the track give the nearest limit,
    // even outside the bar, where no part is found.
    const struct {
        LONG y;
        unsigned part;
        int position;
    } cases[] = {
        {5, ovLeftBPart, 0},        {20, ovLowerBackPart, 2}, {110, ovThumbPart, 25},
        {200, ovUpperBackPart, 48}, {215, ovRightBPart, 51},  {230, ovPartNone, 51},
    };
    for (const auto& now : cases) {
        EXPECT_EQ(CScrollLayout(model).PartAt({8, now.y}), now.part) << now.y;
        EXPECT_EQ(CScrollLayout(model).PositionAt({8, now.y}), now.position) << now.y;
    }
}

TEST(ScrollLayout, ButtonsGreyOutWhereTheyLeadNoFurther) {
    ScrollBarModel model = Bar(220);
    model.disablesAtLimits = true;
    // The position is still 0, so there is nothing further back to go to.
    EXPECT_FALSE(model.IsPartEnabled(ovLeftBPart));
    EXPECT_TRUE(model.IsPartEnabled(ovRightBPart));
    EXPECT_TRUE(model.IsPartVisible(ovThumbPart));
    // The values 0 to 100 are 101 in number, so this page leaves no position but 0.
    model.range.SetPage(101);  // everything is in view
    EXPECT_FALSE(model.IsPartEnabled(ovRightBPart));
    EXPECT_FALSE(model.IsPartVisible(ovThumbPart));
}

}  // namespace
}  // namespace OVSCROLLBAR
