/*
 * Checks the arithmetic behind a skin's layout: formulas for sizes, the docking of parts one after
 * another, and the search for a part by its identifier.
 */
#include <gtest/gtest.h>

#include "appearance/skin/docking.h"
#include "appearance/skin/skin_object.h"

using namespace APPEARANCE;

namespace {

// Percentages refer to the given whole, so "100%-4" of 30 is 26. Multiplication goes before
// addition, division drops the remainder, and letters after a number are ignored. A sign may lead
// the formula but not follow an operator. Anything invalid gives no value rather than 0.
TEST(SkinLayout, SizesAreSmallFormulas) {
    const struct {
        const wchar_t* text;
        long whole;
        std::optional<long> expected;
    } cases[] = {
        {L"25%", 200, 50}, {L"100%-4", 30, 26}, {L"2+3*4", 0, 14}, {L"10-4-3", 0, 3}, {L" 7 / 2 ", 0, 3},
        {L"-5+2", 0, -3},  {L"--5", 0, 5},      {L"3d", 0, 3},     {L"5+", 0, {}},    {L"* 3", 0, {}},
        {L"10*-5", 0, {}}, {L"(1+2)", 0, {}},   {L"abc", 0, {}},   {L"", 0, {}},      {L"1/0", 0, {}},
        {L"5 5", 0, {}},   {L"-", 0, {}},
    };
    for (const auto& each : cases) {
        EXPECT_EQ(CExpression(each.text).Evaluate(each.whole), each.expected) << testing::PrintToString(each.text);
    }
}

// Order matters, since each docked side shrinks what the next one gets. Dock::None is measured
// against the whole rectangle instead: 25% of its height of 50 is rounded to 13, so the top is 23.
// An unknown dock acts like Client.
TEST(SkinLayout, DockedPartsTakeTheirSideOfWhatIsFree) {
    CDocking docking({10, 10, 110, 60});
    const struct {
        Dock dock;
        COvSkinClient client;
        RECT expected;
    } children[] = {
        {Dock::Client, {}, {10, 10, 110, 60}},  // takes no space
        {Dock::Left, {L"", L"", L"10%", L""}, {10, 10, 20, 60}},
        {Dock::Left, {L"", L"", L"5", L""}, {20, 10, 25, 60}},
        {Dock::Top, {L"", L"", L"", L"50%"}, {25, 10, 110, 35}},
        {Dock::Right, {L"", L"", L"15", L""}, {95, 35, 110, 60}},
        {Dock::Bottom, {L"", L"", L"", L"5"}, {25, 55, 95, 60}},
        {Dock::None, {L"25%", L"25%", L"50%", L"50%"}, {35, 23, 85, 48}},
        {Dock::Client, {}, {25, 35, 95, 55}},
        {static_cast<Dock>(9), {L"1", L"1", L"1", L"1"}, {25, 35, 95, 55}},
    };
    for (const auto& child : children) {
        const RECT place = docking.Place(child.dock, child.client);
        EXPECT_TRUE(EqualRect(&place, &child.expected))
            << "dock " << static_cast<int>(child.dock) << ": " << place.left << ' ' << place.top << ' ' << place.right
            << ' ' << place.bottom;
    }
}

// The top part leaves rows 20 to 100. The inner part has no size set and gets a quarter as margin:
// 25 on the left, and 20 + 20 = 40 at the top.
TEST(SkinLayout, FindsWhereTheContentOfAFrameGoes) {
    COvSkinObjectRoot frame;
    frame.children.resize(2);
    frame.children[0].dock = Dock::Top;
    frame.children[0].client.h = L"20";
    frame.children[1].dock = Dock::Client;
    frame.children[1].children.resize(1);
    frame.children[1].children[0].identity = COvSkinObject::ClientPart | COvSkinObject::KeepsColours;
    const auto place = PlaceOf(COvSkinObject::ClientPart, frame, {0, 0, 100, 100});
    ASSERT_TRUE(place);
    EXPECT_EQ(place->left, 25);
    EXPECT_EQ(place->top, 40);
    EXPECT_EQ(place->bottom, 80);
    EXPECT_FALSE(PlaceOf(3, frame, {0, 0, 100, 100}));
}

}  // namespace
