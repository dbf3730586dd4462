#include "chartpane/row_bars.h"

#include "appearance/look.h"
#include "bars/chart_bars.h"
#include "chartpane/bar_types_of_pane.h"
#include "chartpane/chart_host.h"
#include "chartpane/chart_notifications.h"
#include "chartpane/chart_settings.h"
#include "model/list_model.h"
#include "platform/deferred_deletion.h"
#include "platform/drawing/gdi.h"
#include "platform/refresh.h"

ILook& CRowBars::Look() { return m_host.Look(); }
const CCacheConditionals* CRowBars::Formats() { return &m_host.Model().formats; }
IDrawPartProvider* CRowBars::DrawPartsOf(CItemBar&) { return &m_host.Notifications(); }

RowNeed CRowBars::TakeNeedOf(const CWindowListItem& item) {
    CItemBars* bars = CChartBars::FindBars(item);
    return bars ? RowNeed{bars->neededHeight, std::exchange(bars->needsNewHeight, false)} : RowNeed();
}

// The bars, their row, and the area of all rows that are scrolled together.
template <class Action>
void CRowBars::ForEachRow(const RECT& body, Action action) {
    for (const RowBand band : {RowBand::Top, RowBand::Scrolled, RowBand::Bottom}) {
        const CRowGeometry rows = m_host.Rows(band);
        for (const RowSpan& row : rows.Rows()) {
            CItemBars* bars = CChartBars::FindBars(*row.item);
            if (bars && bars->GetCount()) {
                action(*bars, RECT{body.left, row.top, body.right, row.top + row.height}, rows.Area());
            }
        }
    }
}

void CRowBars::Paint(HDC dc, const RECT& body, const ScaleLayout& scale) {
    PROTECTDELETEDOBJECT protect;
    const CBarGeometry places(scale, *m_types);
    bool hasNewHeights = false;
    // The list answers with new places from now on, and paints itself again later.
    const auto layOut = [&] {
        if (std::exchange(hasNewHeights, false)) const CRefreshScope laidOut(m_host.RefreshLock(), 1);
    };
    ForEachRow(body, [&](CItemBars& bars, const RECT& row, const RECT&) {
        hasNewHeights |= ArrangeRow(bars, row, places, Look()).hasNewHeight;
    });
    layOut();

    const BarRowSettings settings = {.backColour = m_settings.backColor,
                                     .unitWidth = scale.HasUnits() ? scale.Base()->narrowest : 0};
    ForEachRow(body, [&](CItemBars& bars, const RECT& row, const RECT& area) {
        const CIntersectClipRect inArea(dc, {body.left, area.top, body.right, area.bottom});
        const ArrangedRow arranged = ArrangeRow(bars, row, places, Look());
        hasNewHeights |= arranged.hasNewHeight;  // of rows that only now came into view
        PaintBarRow(dc, bars, row, arranged.crossings, places, *this, settings);
    });
    layOut();
}
