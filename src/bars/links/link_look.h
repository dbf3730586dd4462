// How a link looks: as it was set, as the last scheduling run marked it, and as the selected bars make it stand out.
#pragma once

#include <windows.h>
#include <olectl.h>

#include <optional>

struct LinksSettings;
class CLinkBars;

// Those further down are drawn over the others.
enum class LinkEmphasis { None, Unrelated, Scheduled, Critical, Selected };

// What a scheduling run leaves on a link, until the next run.
struct LinkMark {
    LinkEmphasis emphasis = LinkEmphasis::Scheduled;
    std::optional<OLE_COLOR> colour;  // none leaves it as it is
};

struct SelectedBars {
    bool areAny = false;  // in the chart
    bool hasStart = false, hasEnd = false;  // of the link
};

struct LinkLook {
    OLE_COLOR colour = 0;
    OLE_COLOR arrowColour = 0;  // or the skin element that stands in its place
    int width = 1;
    long style = 0;                         // LinkStyleEnum
    std::optional<COLORREF> captionColour;  // none is that of other texts
    LinkEmphasis emphasis = LinkEmphasis::None;
    OLE_COLOR startBarColour = 0, endBarColour = 0;  // 0 leaves the bars as they are
};

LinkLook LookOf(const CLinkBars& link, const LinksSettings& settings, const SelectedBars& selected = {});
