/*
 * Checks how LookOf turns a link's settings, the mark of a scheduling run and the selection around
 * the link into a colour, a width, an emphasis and a colour for the end bar. One link passes
 * through a table of marks and selections, and each row is compared field by field.
 */
#include "bars/links/link_look.h"

#include <gtest/gtest.h>

#include "bars/links/link_bars.h"
#include "bars/links/links_settings.h"

TEST(LinkLook, SelectedBarsMakeTheirLinksStandOut) {
    enum : OLE_COLOR { OfChart = 1, Marked = 2, FromBar = 3, ToBar = 4, Other = 5 };
    const CLinkBars link(CVariant(L"link"), 1);
    LinksSettings settings;
    settings.color = OfChart;
    // It sets no width, so its cases expect 1, and isForBarsToo is what makes them expect a colour
    // for the end bar.
    settings.Related(ovShowLinksStartFrom) = {.color = FromBar, .isForBarsToo = true};
    settings.Related(ovShowLinksEndTo) = {.color = ToBar, .width = 3};
    settings.Related(ovShowUnselectedLinks) = {.color = Other};

    struct Case {
        const char* name;
        LinkMark mark;
        SelectedBars selected;
        OLE_COLOR colour;
        int width, emphasis;
        OLE_COLOR endBar;
    };
    // The flags of a selection stand for any bar, the link's first bar and its second. When both
    // of its bars are selected, the look of the first wins; a selected bar also overrides the
    // mark, so 196 becomes 255.
    const Case cases[] = {
        {"nothing is selected", {}, {}, OfChart, 1, 0, 0},
        {"marked by a scheduling run", {Marked, 196}, {}, Marked, 1, 196, 0},
        {"its first bar is selected", {Marked, 196}, {true, true, false}, FromBar, 1, 255, FromBar},
        {"its second bar is", {}, {true, false, true}, ToBar, 3, 255, 0},
        {"both are", {}, {true, true, true}, FromBar, 1, 255, FromBar},
        {"only others are", {}, {true, false, false}, Other, 1, 128, 0},
    };
    for (const Case& each : cases) {
        const LinkLook look = LookOf(link, settings, each.mark, each.selected);
        EXPECT_EQ(look.colour, each.colour) << each.name;
        EXPECT_EQ(look.width, each.width) << each.name;
        EXPECT_EQ(look.emphasis, each.emphasis) << each.name;
        EXPECT_EQ(look.endBarColour, each.endBar) << each.name;
    }
}
