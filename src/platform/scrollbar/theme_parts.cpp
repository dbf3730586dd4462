/*
 * Draws one part of a scroll bar through the system's visual style. The table pairs masks of part
 * flags with theme parts for the two directions, and DrawThemedPart takes the first row whose mask
 * matches, adding an offset for the state. False tells the caller that nothing was painted here:
 * no theme is active, no row matches, or the theme call failed.
 */
#include "platform/scrollbar/theme_parts.h"

#include <vsstyle.h>

#include "platform/drawing/gdi.h"
#include "platform/drawing/theme.h"

namespace OVSCROLLBAR {
namespace {

constexpr wchar_t ScrollBarTheme[] = L"SCROLLBAR";
constexpr int ShortestThumbWithGripper = 17;

struct ThemedPart {
    int part;
    int firstState;  // normal; then hot, pressed and disabled follow
};

struct ThemedParts {
    unsigned parts;
    ThemedPart vertical;
    ThemedPart horizontal;
};

constexpr ThemedParts Parts[] = {
    {ovLeftBPart, {SBP_ARROWBTN, ABS_UPNORMAL}, {SBP_ARROWBTN, ABS_LEFTNORMAL}},
    {ovRightBPart, {SBP_ARROWBTN, ABS_DOWNNORMAL}, {SBP_ARROWBTN, ABS_RIGHTNORMAL}},
    {LeftExtraButtons | RightExtraButtons | ovThumbPart,
     {SBP_THUMBBTNVERT, SCRBS_NORMAL},
     {SBP_THUMBBTNHORZ, SCRBS_NORMAL}},
    {ovLowerBackPart, {SBP_LOWERTRACKVERT, SCRBS_NORMAL}, {SBP_LOWERTRACKHORZ, SCRBS_NORMAL}},
    {ovUpperBackPart, {SBP_UPPERTRACKVERT, SCRBS_NORMAL}, {SBP_UPPERTRACKHORZ, SCRBS_NORMAL}},
};

// Relies on the four states of each theme part being numbered in a row: a pushed down arrow is
// ABS_DOWNNORMAL + 2, which is ABS_DOWNPRESSED. Other states count as normal.
int StepsFromNormal(unsigned state) {
    switch (state) {
        case DFCS_HOT:
            return 1;
        case DFCS_PUSHED:
            return 2;
        case DFCS_INACTIVE:
            return 3;
    }
    return 0;
}

}  // namespace

bool DrawThemedPart(Kind kind, unsigned part, unsigned state, HDC dc, const RECT& rect) {
    if (!IsXPThemeActive()) return false;
    const bool isHorizontal = kind == Kind::Horizontal;
    for (const ThemedParts& known : Parts) {
        if (!Contains(known.parts, part)) continue;
        const ThemedPart& themed = isHorizontal ? known.horizontal : known.vertical;
        if (!Themes().DrawThemePart(dc, rect, ScrollBarTheme, themed.part,
                                    themed.firstState + StepsFromNormal(state))) {
            return false;
        }
        // The length counts along the direction of scrolling, so a thumb of 16 pixels stays plain.
        // The gripper goes over the thumb just drawn, and its failure doesn't change the result.
        if (part == ovThumbPart && (isHorizontal ? Width(rect) : Height(rect)) >= ShortestThumbWithGripper) {
            Themes().DrawThemePart(dc, rect, ScrollBarTheme, isHorizontal ? SBP_GRIPPERHORZ : SBP_GRIPPERVERT, 0);
        }
        return true;
    }
    return false;
}

}  // namespace OVSCROLLBAR
