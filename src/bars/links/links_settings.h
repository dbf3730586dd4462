// How the chart draws links that have no look of their own.
#pragma once

#include <windows.h>
#include <olectl.h>

#include <array>

#include "typelib/ovtrovel.h"

// How links look that stand in a relation to the selected bars: those that start from one, end on one, or do neither.
struct RelatedLinks {
    OLE_COLOR color = 0;  // 0 is none
    bool isForBarsToo = false;
    long width = 0;   // 0 is none
    long style = -1;  // -1 is none

    bool HasLook() const { return color || width || style != -1; }
};

struct LinksSettings {
    long show = ovShowLinks;  // ShowExtendedLinksEnum
    OLE_COLOR color = 0;
    long style = ovLinkTDot;
    long width = 1;
    bool areSmooth = false;  // the control's AntiAliasing

    // The last four bits tell the relation; what is none of them counts as the links that start from a selected bar.
    static size_t IndexOf(long relation) {
        const long bits = relation & 0xF;
        return bits == ovShowLinksEndTo ? 1 : bits == ovShowUnselectedLinks ? 2 : 0;
    }
    RelatedLinks& Related(long relation) { return related[IndexOf(relation)]; }
    std::array<RelatedLinks, 3> related;

    bool AreShown() const { return (show & 0xF) != 0; }
    bool AreExtended() const { return (show & 0xF) == ovShowExtendedLinks; }
    bool AreBehindBars() const { return !(show & ovShowLinksFront) || ColourBars(); }
    bool ColourBars() const {  // of a relation, as its links
        for (const RelatedLinks& links : related) {
            if (links.color && links.isForBarsToo) return true;
        }
        return false;
    }
};
