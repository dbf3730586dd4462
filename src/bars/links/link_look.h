// How a link looks: as it was set, as the last scheduling run marked it, and as the selected bars make it stand out.
#pragma once

#include <windows.h>
#include <olectl.h>

#include <optional>

struct LinksSettings;
class CLinkBars;

// How the last scheduling run marked the link.
struct LinkMark {
    OLE_COLOR colour = 0;  // 0 is none
    int emphasis = 0;
};

struct SelectedBars {
    bool areAny = false;                    // in the chart
    bool hasStart = false, hasEnd = false;  // of the link
};

struct LinkLook {
    OLE_COLOR colour = 0;
    OLE_COLOR arrowColour = 0;  // or the skin element that stands in its place
    int width = 1;
    long style = 0;                                  // LinkStyleEnum
    std::optional<COLORREF> captionColour;           // none is that of other texts
    int emphasis = 0;                                // links are drawn over those with a lower one
    OLE_COLOR startBarColour = 0, endBarColour = 0;  // 0 leaves the bars as they are
};

LinkLook LookOf(const CLinkBars& link, const LinksSettings& settings, const LinkMark& mark = {},
                const SelectedBars& selected = {});
