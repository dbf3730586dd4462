/*
 * Checks that a host can change the rectangle and cancel the drawing when a part begins, and that
 * the part's destructor reports the rectangle as it was before the change.
 */
#include "bars/draw_part.h"

#include <gtest/gtest.h>

TEST(DrawPart, HostMovesAndCancelsItAndHearsOfTheFirstRectangle) {
    struct Host : IDrawPartProvider {
        RECT after = {};
        bool BeforeDrawPart(DrawPartEnum, HDC, RECT& rect) override {
            rect.right = 5;
            return true;
        }
        void AfterDrawPart(DrawPartEnum, HDC, const RECT& rect) override { after = rect; }
    } host;
    RECT rect = {0, 0, 10, 10};
    {
        const CDrawPart part(&host, ovOwnerDrawBar, nullptr, rect);
        EXPECT_TRUE(part.IsCancelled());
        EXPECT_EQ(rect.right, 5);
    }
    EXPECT_EQ(host.after.right, 10);
}
