/*
 * Settles the look of a link in layers, where later ones win: the chart's settings, the link's own
 * values, the colour of the scheduling mark, and last the look for links related to the selected
 * bars. Width and arrow colour are finished after all layers.
 */
#include "bars/links/link_look.h"

#include <algorithm>

#include "bars/links/link_bars.h"
#include "bars/links/links_settings.h"
#include "platform/drawing/colour.h"

namespace {

long OwnOr(const CLinkBars& link, long property, long ofChart) {
    const long own = link.GetLong(property);
    return own == -1 ? ofChart : own;
}

// Colour 0, width 0 and style -1 each leave what the look has already.
void Apply(const RelatedLinks& related, LinkLook& look) {
    if (related.color) {
        look.colour = related.color;
        look.captionColour = ColourValue(related.color);
    }
    if (related.width) look.width = related.width;
    if (related.style != -1) look.style = related.style;
}

}  // namespace

LinkLook LookOf(const CLinkBars& link, const LinksSettings& settings, const LinkMark& mark,
                const SelectedBars& selected) {
    enum { Unrelated = 128, Selected = 255 };
    LinkLook look;
    look.colour = mark.colour ? mark.colour : OwnOr(link, ovLinkColor, settings.color);
    look.width = OwnOr(link, ovLinkWidth, settings.width);
    look.style = OwnOr(link, ovLinkStyle, settings.style);
    look.emphasis = mark.emphasis;

    const RelatedLinks &fromBar = settings.related[0], &toBar = settings.related[1], &others = settings.related[2];
    const auto colourOf = [](const RelatedLinks& related) { return related.isForBarsToo ? related.color : 0; };
    const bool startsThere = selected.hasStart && fromBar.HasLook(), endsThere = selected.hasEnd && toBar.HasLook();
    if (startsThere || endsThere) {
        // With both ends selected, the look for links from the bar wins.
        Apply(startsThere ? fromBar : toBar, look);
        look.emphasis = Selected;
        // The colour goes to the bar at the other end: a selected start colours the end bar, and
        // the reverse.
        if (startsThere) look.endBarColour = colourOf(fromBar);
        if (endsThere) look.startBarColour = colourOf(toBar);
    } else if (selected.areAny && !selected.hasStart && !selected.hasEnd && others.HasLook()) {
        // Reached only when bars are selected but neither is an end of this link. Its emphasis of
        // 128 keeps it below the related ones with 255.
        Apply(others, look);
        look.emphasis = Unrelated;
        look.startBarColour = look.endBarColour = colourOf(others);
    }
    constexpr int Widest = 100;
    // A width of 0 becomes 1, one of 250 becomes 100.
    look.width = std::clamp(look.width, 1, Widest);
    // Must come last: an arrow without a colour of its own follows the line, whose colour may have
    // changed above.
    look.arrowColour = OwnOr(link, ovLinkArrowColor, look.colour);
    return look;
}
