/*
 * Chooses the colours of a filter, each from the part set for it or else from a fallback.
 */
#include "listwindow/filter/filter_colours.h"

#include "listwindow/window_look.h"

FilterColours ColoursOfFilter(const CWindowLook& look) {
    const auto choose = [&](BackgroundPartEnum part, OLE_COLOR other) {
        // 0 counts as not set.
        const OLE_COLOR own = look.BackgroundOf(part);
        return own ? own : other;
    };
    // Selection colours fall back to the defaults of ListSettings, not to this list's own.
    const ListSettings usual;
    return {.back = choose(ovBackColorFilter, look.settings.backColor),
            .fore = choose(ovForeColorFilter, look.settings.foreColor),
            .selBack = choose(ovSelBackColorFilter, usual.selBackColor),
            .selFore = choose(ovSelForeColorFilter, usual.selForeColor)};
}
