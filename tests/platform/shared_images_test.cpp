#include "platform/drawing/shared_images.h"

#include <gtest/gtest.h>

TEST(SharedImages, AreAllThere) {
    using enum SharedIcon;
    for (SharedIcon icon : {DropArrowUp, DropArrowDown, MonthNext, MonthPrevious, CheckOn, CheckOff, RadioOff, RadioOn,
                            SortDescending, CheckPartial, SortAscending, ListDefault})
        EXPECT_NE(GetSharedIcon(icon), nullptr) << static_cast<int>(icon);
    using enum SharedCursor;
    for (SharedCursor cursor : {Hand, CreateBar, CreateLink, BarPercent, DragMove, SplitColumns, SplitRows})
        EXPECT_NE(GetSharedCursor(cursor), nullptr) << static_cast<int>(cursor);
}
