#include "platform/drawing/shared_images.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <thread>

#include "platform/drawing/gdi.h"

TEST(SharedImages, AreAllThere) {
    using enum SharedIcon;
    for (SharedIcon icon : {DropArrowUp, DropArrowDown, MonthNext, MonthPrevious, CheckOn, CheckOff, RadioOff, RadioOn,
                            SortDescending, CheckPartial, SortAscending, ListDefault})
        EXPECT_NE(GetSharedIcon(icon), nullptr) << static_cast<int>(icon);
    using enum SharedCursor;
    for (SharedCursor cursor : {Hand, CreateBar, CreateLink, BarPercent, DragMove, SplitColumns, SplitRows})
        EXPECT_NE(GetSharedCursor(cursor), nullptr) << static_cast<int>(cursor);
}

TEST(SharedImages, OutliveTheThreadThatDrewThemFirst) {
    const auto hasInk = [] {
        CMemoryContext canvas(16, 16);
        DrawSharedIcon(canvas, {0, 0, 16, 16}, SharedIcon::RadioOn);
        return std::ranges::any_of(canvas.Pixels(), [](DWORD pixel) { return pixel != 0; });
    };
    bool first = false;
    std::thread([&] { first = hasInk(); }).join();
    EXPECT_TRUE(first);
    EXPECT_TRUE(hasInk());
}
