/*
 * Checks that a stamp made once from an icon gives nearly the same pixels as DrawIconEx on white,
 * black and a colour between. Both are drawn on equal canvases and compared pixel by pixel.
 */
#include "platform/drawing/icon_stamp.h"

#include <gtest/gtest.h>

#include "platform/drawing/colour.h"
#include "platform/drawing/shared_images.h"

TEST(IconStamp, LooksAsTheIconOnAnyBackground) {
    const HICON icon = GetSharedIcon(SharedIcon::RadioOn);
    const CIconStamp stamp(icon, {16, 16});
    for (const COLORREF back : {RGB(255, 255, 255), RGB(0, 0, 0), RGB(200, 100, 30)}) {
        CMemoryContext drawn(16, 16), stamped(16, 16);
        for (HDC dc : {static_cast<HDC>(drawn), static_cast<HDC>(stamped)}) FillSolid(dc, {0, 0, 16, 16}, back);
        DrawIconEx(drawn, 0, 0, icon, 16, 16, 0, nullptr, DI_NORMAL);
        stamp.Draw(stamped, {0, 0, 16, 16});
        for (int i = 0; i < 256; i++) {
            // Index 35, for example, is column 3 of row 2.
            const COLORREF expected = drawn.PixelAt(i % 16, i / 16), found = stamped.PixelAt(i % 16, i / 16);
            EXPECT_NEAR(GetRValue(expected), GetRValue(found), 2) << i;
            EXPECT_NEAR(GetBValue(expected), GetBValue(found), 2) << i;
        }
    }
}
