/*
 * Gathers an item's bars for ArrangeBars, stores the places it answers in the bars, and turns
 * crossing pairs into rectangles to paint. The vectors shown and overlaid run in parallel, so an
 * index in the answer finds its bar. Height requests are kept in the item's bars and reported when
 * they change. CKeepBarPlaces puts earlier places back after an arrangement that was meant to be
 * temporary.
 */
#include "bars/row/row_arranger.h"

#include <algorithm>
#include <deque>

#include "appearance/caption/html_caption.h"
#include "appearance/look.h"
#include "bars/chart_model.h"
#include "bars/row/bar_captions.h"
#include "bars/row/overlaid_bars.h"
#include "model/list_owner.h"
#include "platform/drawing/gdi.h"

namespace {

int CaptionWidth(const CItemBar& bar, ILook& look) {
    const std::wstring text = bar.Values().GetText(ovBarCaption);
    if (text.empty()) return 0;
    const CScreenContext screen;
    const CSelectObject font(screen, look.Font());
    const long align = bar.Values().GetLong(ovBarHAlignCaption);
    const bool isOutside = align & 0xF0 && (align & 0xF) != CenterAlignment;
    return CaptionOf(look, text).GetSize(screen).cx + (isOutside ? 4 : 0);
}

// Bars that the host hides stay hidden.
ArrangedPlace PlaceFor(const CItemBar& bar, const OverlaidPlace& place) {
    constexpr long Invisible = 100;
    const bool isHidden = place.transparency && bar.Values().GetLong(ovBarTransparent) >= Invisible;
    // Any percentage from the arrangement, even 0, would make a bar with 100 percent of its own
    // appear again.
    return {place.offset, isHidden ? std::nullopt : place.transparency};
}

long WithinLimits(const CWindowListRowInfo& limits, long height) {
    // 0 means no request and stays 0. With limits 20 and 40, 12 becomes 20 and 60 becomes 40; the
    // maximum wins over the minimum.
    if (height) height = std::max(height, limits.minHeight);
    return limits.maxHeight > 0 ? std::min(height, limits.maxHeight) : height;
}

// Whether that is news.
bool AskForHeight(CItemBars& bars, long height) {
    const long before = std::exchange(bars.neededHeight, height);
    if (before == height) return false;
    const long now = bars.GetItem().height;
    // The first request notes the height the row had before, here 18 for example.
    if (!before) bars.ownHeight = now;
    // When a request of 30 ends, the row needs a new height only if it still is 30. A row that was
    // set to 50 meanwhile is left alone.
    bars.needsNewHeight = height != 0 || now == before;
    return true;
}

}  // namespace

ArrangedRow ArrangeRow(CItemBars& bars, const RECT& row, const CBarGeometry& places, ILook& look,
                       const ArrangeSettings& settings) {
    const CWindowListItem& item = bars.GetItem();
    const double daysPerPixel = places.DaysPerPixel();
    // Without a time scale or a visible row, earlier places stay untouched.
    if (!daysPerPixel || !item.height) return {};
    // Most charts have nothing to arrange, and pay next to nothing.
    if (!places.Types().HasOverlaying()) {
        // The exchange clears old places once; later calls skip the loop.
        if (std::exchange(bars.isArranged, false)) {
            for (CItemBar& bar : bars.All()) bar.SetArranged({});
        }
        return {.hasNewHeight = !settings.keepsHeight && AskForHeight(bars, 0)};
    }
    const CItemBar* operated = settings.operated;
    if (operated && !places.Types().overlaidOnMoving) return {};
    const CChartSelection& selection = bars.GetChart().GetModel().selection;
    const bool isSelectionDragged = operated && selection.ShowsSelected(*operated);

    std::vector<CItemBar*> shown;
    std::vector<OverlaidBar> overlaid;
    // A deque doesn't move its strings as it grows. In a vector, the views on short strings would
    // dangle.
    std::deque<std::wstring> cascadeKeys;
    shown.reserve(bars.GetCount());
    overlaid.reserve(bars.GetCount());
    for (CItemBar& bar : bars.All()) {
        const bool isDragged = &bar == operated || (isSelectionDragged && selection.ShowsSelected(bar));
        const bool isOfSameType = !shown.empty() && shown.back()->GetType() == bar.GetType();
        const CViewBar* type = isOfSameType ? overlaid.back().type : places.TypeOf(bar);
        std::wstring_view cascadeKey;
        if (bar.Values().Has(ovBarOverlaidKey)) {
            cascadeKey = cascadeKeys.emplace_back(bar.Values().GetText(ovBarOverlaidKey));
        }
        shown.push_back(&bar);
        overlaid.push_back({type, bar.GetDates(), bar.GetKey(), cascadeKey, isDragged});
    }

    OverlaidRow room;
    if (!settings.isForPaper) room.visible = places.VisibleDates();
    room.emptyBarSpan = bars.GetChart().GetEmptyBarSpan();
    room.standardHeight = item.GetItems().GetOwner().DefaultItemHeight();
    room.maxHeight = std::max(item.Row().maxHeight, 0L);
    // Selected bars of other items may be dragged along, but only the row with the operated bar
    // lets the rest show through.
    room.isDragging = operated && bars.Contains(*operated);
    room.withCaption = [&](size_t bar, const BarDates& dates) {
        // The width is in pixels and the dates in days: 40 pixels at 0.5 days each add 20 days.
        return IncludeCaption(dates, CaptionWidth(*shown[bar], look) * daysPerPixel,
                              shown[bar]->Values().GetLong(ovBarHAlignCaption));
    };
    const OverlaidPlaces arranged = ArrangeBars(overlaid, room);

    for (size_t i = 0; i < shown.size(); i++) {
        const auto& place = arranged.places[i];
        // Bars without a place are reset, or they would keep the one from an earlier arrangement.
        shown[i]->SetArranged(place ? PlaceFor(*shown[i], *place) : ArrangedPlace());
    }
    ArrangedRow result;
    result.height = WithinLimits(item.Row(), arranged.height);
    if (!settings.keepsHeight) result.hasNewHeight = AskForHeight(bars, result.height);
    for (const BarIntersection& crossing : arranged.intersections) {
        const CViewBar* painted = crossing.type->GetIntersectType();
        const RECT one = places.RectOf(*shown[crossing.one], row), other = places.RectOf(*shown[crossing.other], row);
        const Overlaying& overlaying = crossing.type->overlaying;
        const bool hidesBars = overlaying.flags & ovOverlaidBarsTransparent && overlaying.transparency;
        RECT common;
        // Bars that share dates may still have no pixels in common; such crossings are left out.
        if (IntersectRect(&common, &one, &other)) result.crossings.push_back({common, painted->look, hidesBars});
    }
    return result;
}

CKeepBarPlaces::CKeepBarPlaces(CItemBars& bars) {
    for (CItemBar& bar : bars.All()) m_places.emplace_back(&bar, bar.Arranged());
}

CKeepBarPlaces::~CKeepBarPlaces() {
    for (const auto& [bar, place] : m_places) {
        // A removed bar is skipped, but its pointer must still be valid here to be asked.
        if (!bar->IsRemoved()) bar->SetArranged(place);
    }
}
