#include "bars/row/row_arranger.h"

#include <algorithm>

#include "appearance/caption/html_caption.h"
#include "appearance/look.h"
#include "bars/chart_bars.h"
#include "bars/row/bar_captions.h"
#include "bars/row/overlaid_bars.h"
#include "platform/dpi.h"
#include "platform/drawing/gdi.h"

namespace {

// The smallest height that has as many pixels on the screen.
long Unscaled(int pixels) {
    const int dpi = ProcessDPI().CurrentY();
    return (pixels * CDPI::Base + dpi - 1) / dpi;
}

int CaptionWidth(const CItemBar& bar, ILook& look) {
    const std::wstring text = bar.Values().GetText(ovBarCaption);
    if (text.empty()) return 0;
    const CScreenContext screen;
    const CSelectObject font(screen, look.Font());
    CHTMLCaption caption(&look.CaptionHost());
    caption.SetText(text);
    const long align = bar.Values().GetLong(ovBarHAlignCaption);
    const bool isOutside = align & 0xF0 && (align & 0xF) != CenterAlignment;
    return caption.GetSize(screen).cx + (isOutside ? 4 : 0);
}

}  // namespace

CRowArranger::CRowArranger(CChartBars& chart, const CViewBars& types) : m_chart(chart), m_types(types) {
    m_chart.Observers().Add(*this);
    m_chart.Items().Observers().Add(*this);
}

CRowArranger::~CRowArranger() {
    m_chart.Items().Observers().Remove(*this);
    m_chart.Observers().Remove(*this);
}

void CRowArranger::ForgetItem(CWindowListItem& item) { m_heights.erase(item.GetHandle()); }
void CRowArranger::ForgetAllItems() { m_heights.clear(); }

void CRowArranger::Place(CItemBar& bar, long offset, std::optional<long> transparency) {
    const auto put = [&](long property, long value) {
        if (bar.Values().GetLong(property) != value) bar.EditValues().PutValue(property, CVariant(value));
    };
    put(ovBarOffset, offset);
    if (!transparency || (!bar.IsVisible() && !m_hidden.contains(&bar))) return;
    put(ovBarTransparent, *transparency);
    if (bar.IsVisible()) {
        m_hidden.erase(&bar);
    } else {
        m_hidden.insert(&bar);
    }
}

bool CRowArranger::GiveHeight(CWindowListItem& item, int height) {
    const CWindowListRowInfo& limits = item.Row();
    long needed = std::max(Unscaled(height), limits.minHeight);
    if (limits.maxHeight > 0) needed = std::min(needed, limits.maxHeight);
    long& given = m_heights[item.GetHandle()];
    if (given == needed) return false;
    given = needed;
    return std::exchange(item.height, needed) != needed;
}

ArrangedRow CRowArranger::Arrange(CItemBars& bars, const RECT& row, const CBarGeometry& places, ILook& look,
                                  const ArrangeSettings& settings) {
    CWindowListItem& item = bars.GetItem();
    const double daysPerPixel = places.DaysPerPixel();
    // Without overlaying types there is nothing to do, and next to nothing to pay.
    if (!daysPerPixel || !item.height || !m_types.HasOverlaying()) return {};
    const CItemBar* operated = settings.operated;
    if (operated && !m_types.overlaidOnMoving) return {};
    const IBarsOwner& owner = m_chart.GetOwner();
    const bool isSelectionDragged = operated && const_cast<IBarsOwner&>(owner).IsSelected(*operated);

    std::vector<CItemBar*> shown;
    std::vector<std::wstring> cascadeKeys;
    for (CItemBar* bar = bars.GetFirst(); bar; bar = bars.GetNext(*bar)) {
        shown.push_back(bar);
        cascadeKeys.push_back(bar->Values().GetText(ovBarOverlaidKey));
    }
    std::vector<OverlaidBar> overlaid;
    for (size_t i = 0; i < shown.size(); i++) {
        const CItemBar& bar = *shown[i];
        const bool isDragged = &bar == operated || (isSelectionDragged && m_chart.GetOwner().IsSelected(bar));
        overlaid.push_back({places.TypeOf(bar), bar.GetDates(), bar.GetKey(), cascadeKeys[i], isDragged});
    }

    OverlaidRow room;
    if (!settings.isForPaper) room.visible = places.VisibleDates();
    room.emptyBarSpan = m_chart.GetEmptyBarSpan();
    room.standardHeight = DPIScaleY(settings.standardHeight);
    room.maxHeight = item.Row().maxHeight > 0 ? DPIScaleY(item.Row().maxHeight) : 0;
    room.isDragging = operated && bars.Contains(*operated);
    room.withCaption = [&](size_t bar, const BarDates& dates) {
        return IncludeCaption(dates, CaptionWidth(*shown[bar], look) * daysPerPixel,
                              shown[bar]->Values().GetLong(ovBarHAlignCaption));
    };
    const OverlaidPlaces arranged = ArrangeBars(overlaid, room);

    for (size_t i = 0; i < shown.size(); i++) {
        if (const auto& place = arranged.places[i]) Place(*shown[i], place->offset, place->transparency);
    }
    ArrangedRow result;
    if (arranged.height && !settings.keepsHeight) result.hasNewHeight = GiveHeight(item, arranged.height);
    for (const BarIntersection& crossing : arranged.intersections) {
        const CViewBar* painted = crossing.type->GetIntersectType();
        const RECT one = places.RectOf(*shown[crossing.one], row), other = places.RectOf(*shown[crossing.other], row);
        const Overlaying& overlaying = crossing.type->overlaying;
        const bool hidesBars = overlaying.flags & ovOverlaidBarsTransparent && overlaying.transparency;
        RECT common;
        if (IntersectRect(&common, &one, &other)) result.crossings.push_back({common, painted->look, hidesBars});
    }
    return result;
}
