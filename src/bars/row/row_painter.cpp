#include "bars/row/row_painter.h"

#include <algorithm>
#include <functional>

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
            if (!colour) continue;
            const RECT rect = places.SpanOf(*summary, row);
            DrawThrough(dc, rect, AlphaOf(summary->Values().GetLong(ovSummaryBarBackColorTransparent)),
                        [&](HDC layer) { DrawColour(look.Elements(), colour, layer, rect); });
        }
    }
}

}  // namespace

void PaintBarRow(HDC dc, CItemBars& bars, const RECT& row, const std::vector<BarCrossing>& crossings,
                 const CBarGeometry& places, IBarRowHost& host, const BarRowSettings& settings) {
    PROTECTDELETEDOBJECT protect;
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
        DrawThrough(dc, layer, alpha, [&](HDC target) {
            CItemBarPainter(target, places, host, settings).Paint(bar, ownRow);
        });
    };
    std::vector<CItemBar*> drawn = BarsAsDrawn(bars, places.VisibleDates());
    LeaveOutCovered(drawn, {places, row, host}, std::identity());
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

void PaintOverviewBar(HDC dc, const CItemBar& bar, const CViewBars& types, const CCacheConditionals* formats,
                      const RECT& band, DATE origin, double pixelsPerDay) {
    const CViewBar* type = types.Find(bar.GetType());
    if (!type) return;
    OLE_COLOR colour = bar.Values().GetLong(ovBarOverviewColor);
    if (!colour && formats && formats->HasBarFormats()) {
        colour = formats->GetBarOverviewColor(bar.GetType(), bar.GetItem()).value_or(0);
    }
    if (!colour) colour = bar.Values().GetLong(ovBarColor);
    if (!colour) colour = type->look.colour;

    const BarDates shown = bar.GetChart().GetShownDates(bar.GetDates());
    const auto xOf = [&](DATE date) {
        const double x = band.left + (date - origin) * pixelsPerDay;
        return static_cast<long>(std::clamp<double>(x, band.left - 1, band.right + 1));
    };
    const long left = xOf(shown.start);
    FillSolid(dc, {left, band.top, std::max(left + 1, xOf(shown.end)), band.bottom - 1}, ColourValue(colour));
}
