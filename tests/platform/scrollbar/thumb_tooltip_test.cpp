#include "platform/scrollbar/thumb_tooltip.h"

#include <gtest/gtest.h>

namespace OVSCROLLBAR {
namespace {

TEST(ThumbToolTip, StandsBesideTheThumb) {
    constexpr RECT Thumb = {100, 100, 120, 160};
    const struct {
        const char* name;
        bool isHorizontal;
        bool isFilled;
        SIZE workArea;
        POINT place;
    } cases[] = {
        {"vertical", false, false, {800, 600}, {124, 120}},
        {"vertical, filled", false, true, {800, 600}, {124, 140}},
        {"at the right edge", false, false, {150, 600}, {50, 120}},
        {"horizontal", true, false, {800, 600}, {85, 164}},
        {"horizontal, filled", true, true, {800, 600}, {70, 164}},
        {"at the bottom", true, false, {800, 180}, {85, 80}},
    };
    for (const auto& now : cases) {
        SCOPED_TRACE(now.name);
        const RECT screen = {0, 0, now.workArea.cx, now.workArea.cy};
        const POINT place = PlaceBesideThumb(Thumb, {50, 20}, now.isHorizontal, now.isFilled, screen);
        EXPECT_EQ(place.x, now.place.x);
        EXPECT_EQ(place.y, now.place.y);
    }
}

}  // namespace
}  // namespace OVSCROLLBAR
