/*
 * Paints a row in layers: the backgrounds from summary bars, then the opaque bars, then the
 * crossings found by the arrangement, then the bars with a transparency of their own. In the
 * overview a row shrinks to plain rectangles, and the bars are thinned out from the topmost down,
 * so that only those that still find a free column are filled. Both painters hold off deletion
 * while they work and skip bars that were removed meanwhile, because painting can call back into
 * the host.
 */
#include "bars/row/row_painter.h"

#include <algorithm>
#include <functional>
#include <numeric>

#include "appearance/look.h"
#include "bars/chart_bars.h"
#include "bars/row/covered_bars.h"
#include "model/formats/cache_conditionals.h"
#include "platform/deferred_deletion.h"
#include "platform/drawing/blend.h"
#include "platform/drawing/gdi.h"

namespace {

// A summary bar colours the rows of its children as far as it reaches.
void PaintSummaryBacks(HDC dc, CItemBars& bars, const RECT& row, const CBarGeometry& places, ILook& look) {
    for (const CItemBar* bar : bars.AllRelated()) {
        for (const CItemBar* summary : bar->SummaryParents()) {
            const OLE_COLOR colour = summary->Values().GetLong(ovSummaryBarBackColor);
            // A colour of 0 counts as none, so black can't be had as a background.
            if (!colour) continue;
            const RECT rect = places.SpanOf(*summary, row);
            DrawThrough(dc, rect, AlphaOf(summary->Values().GetLong(ovSummaryBarBackColorTransparent)),
                        [&](HDC layer) { DrawColour(look.Elements(), colour, layer, rect); });
        }
    }
}

// The overview shows all the bars of a row, however many, in a few pixels.
template <class RectOf>
void LeaveOutHidden(std::vector<CItemBar*>& bars, const CViewBars& types, const RECT& band, RectOf rectOf) {
    // Dates are clamped to one pixel beside the band, so a bar ends before column Width(band) + 3
    // at the latest. That last column is never taken, which is where freeFrom comes to a stop.
    std::vector<long> nextFree(Width(band) + 4);  // of each column, from the one to the left of the band on
    std::iota(nextFree.begin(), nextFree.end(), 0);
    const auto freeFrom = [&](long column) {
        while (nextFree[column] != column) column = nextFree[column] = nextFree[nextFree[column]];
        return column;
    };
    // The bar drawn last lies on top, so it has to claim its columns first.
    std::ranges::reverse(bars);
    std::erase_if(bars, [&](const CItemBar* bar) {
        const RECT rect = rectOf(*bar);
        const long end = rect.right - band.left + 1;
        long column = freeFrom(rect.left - band.left + 1);
        if (column >= end || !types.Find(bar->GetType())) return true;
        // With columns 3 to 6 taken, a bar over 2 to 7 takes 2, jumps to 7, takes that too and
        // stays in the list.
        for (; column < end; column = freeFrom(column)) nextFree[column] = column + 1;
        return false;
    });
    std::ranges::reverse(bars);
}

}  // namespace

void PaintBarRow(HDC dc, CItemBars& bars, const RECT& row, const std::vector<BarCrossing>& crossings,
                 const CBarGeometry& places, IBarRowHost& host, const BarRowSettings& settings) {
    PROTECTDELETEDOBJECT protect;
    // Stands before the visibility test and the clip, so that neither of them cuts these
    // backgrounds to the row.
    PaintSummaryBacks(dc, bars, row, places, host.Look());
    if (!RectVisible(dc, &row)) return;

    const CIntersectClipRect clipped(dc, row);
    const auto paint = [&](CItemBar& bar) {
        if (bar.IsRemoved()) return;
        // A bar without a transparency of its own has that of all.
        const BYTE own = bar.GetAlpha(), alpha = own != 255 ? own : AlphaOf(places.Types().transparency);
        const RECT ownRow = OwnRow(bar, row);
        RECT layer;
        UnionRect(&layer, &row, &ownRow);
        DrawThrough(dc, layer, alpha,
                    [&](HDC target) { CItemBarPainter(target, places, host, settings).Paint(bar, ownRow); });
    };
    std::vector<CItemBar*> drawn = BarsAsDrawn(bars, places.VisibleDates());
    LeaveOutCovered(drawn, {places, row, host}, std::identity());
    // Needs the opaque bars in front of all others. Only a bar's own alpha counts here: one that
    // merely takes on the transparency of all is still painted below the crossings.
    const auto firstTransparent =
        std::partition_point(drawn.begin(), drawn.end(), [](const CItemBar* bar) { return bar->GetAlpha() == 255; });
    std::for_each(drawn.begin(), firstTransparent, [&](CItemBar* bar) { paint(*bar); });

    const BarSurface surface = {dc, host.Look().Elements(), ColourValue(settings.backColour)};
    for (const BarCrossing& crossing : crossings) {
        if (crossing.hidesBars) FillSolid(dc, crossing.rect, surface.background);
        PaintBar(surface, crossing.rect, crossing.look);
    }
    std::for_each(firstTransparent, drawn.end(), [&](CItemBar* bar) { paint(*bar); });
}

void PaintOverviewBars(HDC dc, std::vector<CItemBar*> bars, const CViewBars& types, const CCacheConditionals& formats,
                       const RECT& band, DATE origin, double pixelsPerDay) {
    PROTECTDELETEDOBJECT protect;  // formats may ask the host
    const auto rectOf = [&](const CItemBar& bar) {
        const BarDates shown = bar.GetChart().GetShownDates(bar.GetDates());
        const auto xOf = [&](DATE date) {
            const double x = band.left + (date - origin) * pixelsPerDay;
            // Clamped before the cast, as a date far away may not fit into a long. At 0.5 pixels a
            // day, days 10 and 11 after the origin both fall on pixel 5, so the right edge is
            // pushed to 6.
            return static_cast<long>(std::clamp<double>(x, band.left - 1, band.right + 1));
        };
        const long left = xOf(shown.start);
        return RECT{left, band.top, std::max(left + 1, xOf(shown.end)), band.bottom - 1};
    };
    LeaveOutHidden(bars, types, band, rectOf);
    for (const CItemBar* bar : bars) {
        if (bar->IsRemoved()) continue;
        const RECT rect = rectOf(*bar);
        OLE_COLOR colour = bar->Values().GetLong(ovBarOverviewColor);
        // The bar's own overview colour wins, then that of the formats, then the bar's normal
        // colour, and last that of its type.
        if (!colour && formats.HasBarFormats()) {
            colour = formats.GetBarOverviewColor(bar->GetType(), bar->GetItem()).value_or(0);
        }
        if (!colour) colour = bar->Values().GetLong(ovBarColor);
        const CViewBar* type = types.Find(bar->GetType());
        if (!colour && type) colour = type->look.colour;
        if (type) FillSolid(dc, rect, ColourValue(colour));
    }
}
