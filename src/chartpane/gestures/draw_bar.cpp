/*
 * Draws a new bar from the date at the press to the one under the mouse, shown through
 * m_chart.pulled meanwhile. If it has any length, Finish adds it itself under ovCreateBarAuto,
 * with new rows where needed, and notifies the host in either case.
 */
#include "chartpane/gestures/draw_bar.h"

#include <algorithm>

#include "bars/chart_bars.h"
#include "bars/chart_model.h"
#include "chartpane/chart_host.h"
#include "chartpane/chart_notifications.h"
#include "chartpane/chart_settings.h"
#include "chartpane/window_pane.h"
#include "model/list_model.h"
#include "model/row_geometry.h"
#include "platform/drawing/shared_images.h"

namespace {

constexpr const wchar_t* NewType = L"Task";
constexpr const wchar_t* NewKey = L"newbar";

}  // namespace

HITEM PlaceBelowRows(CWindowPane& chart, POINT point) {
    const CRowGeometry rows = chart.Host().Rows(RowBand::Scrolled);
    if (rows.Rows().empty()) return -1;
    const long pitch = RowPitch(chart.Host().Model().items, chart.Host().Surroundings().rowHeight);
    // With the rows ending at 100 and a pitch of 20, a point at 105 gives -1 and one at 145 gives
    // -3.
    return -((point.y - rows.Bottom()) / std::max(pitch, 1L) + 1);
}

CDrawBar::CDrawBar(CWindowPane& chart, HITEM row, POINT press)
    : m_chart(chart),
      m_pulledDate(chart, press),
      m_item(row),
      m_dates{m_pulledDate.AtPress(), m_pulledDate.AtPress()} {}

CDrawBar::~CDrawBar() { m_chart.pulled.reset(); }

bool CDrawBar::Step(POINT point) {
    m_dates = InOrder(m_pulledDate.AtPress(), m_pulledDate.At(point));
    m_chart.pulled = PulledBar{m_item, m_dates};
    m_chart.Invalidate();
    return true;
}

void CDrawBar::Finish() {
    m_chart.pulled.reset();
    if (m_dates.Length() <= 0) return;
    if (m_chart.settings.allowCreateBar == ovCreateBarAuto) {
        const CChange step(m_chart.Model().bars.Steps());
        if (CWindowListItem* item = NeedItem()) AddBar(*item);
    }
    // The handle of the new row if NeedItem made one; otherwise a place below the rows is still
    // negative here.
    m_chart.Host().Notifications().OnCreateBar(m_item, m_dates.start, m_dates.end);
}

// Below the last row there are as many new ones as it takes.
CWindowListItem* CDrawBar::NeedItem() {
    CWindowListItems& items = m_chart.Host().Model().items;
    if (m_item >= 0) return items.FindItem(m_item);
    CWindowListItem* last = nullptr;
    // A place of -3 inserts three rows, and the bar goes into the last.
    for (long missing = -m_item; missing > 0; missing--) last = items.InsertItem(nullptr);
    if (!last || !last->GetHandle()) return nullptr;
    m_item = last->GetHandle();
    m_chart.Host().ShowItem(*last);
    if (items.FindItem(m_item)) m_chart.Host().SelectRow(*last);  // whoever types now means the new one
    // Looked up again, as showing and selecting the row may have removed it.
    return items.FindItem(m_item);
}

void CDrawBar::AddBar(CWindowListItem& item) {
    CItemBars& bars = m_chart.Model().bars.BarsOf(item);
    std::wstring key = NewKey;
    // Tries newbar, then newbar1, newbar2 and so on until a key is free among the bars of this
    // item.
    for (long number = 1; bars.FindBar(key); number++) key = NewKey + std::to_wstring(number);
    bars.AddBar(CVariant(key), CVariant(NewType), CVariant::Date(m_dates.start), CVariant::Date(m_dates.end), {});
}

HCURSOR CDrawBar::GetCursor() { return GetSharedCursor(SharedCursor::CreateBar); }
