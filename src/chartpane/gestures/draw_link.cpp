#include "chartpane/gestures/draw_link.h"

#include <algorithm>

#include "bars/chart_model.h"
#include "bars/links/links_bars.h"
#include "bars/row/bar_geometry.h"
#include "chartpane/chart_notifications.h"
#include "chartpane/window_pane.h"
#include "platform/com/variant_text.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/shared_images.h"

CDrawLink::CDrawLink(CWindowPane& chart, const CChartHits::Bar& start)
    : m_chart(chart), m_changing(chart.Model().bars.GetOwner(), ovAddLink), m_start(start) {}

bool CDrawLink::Step(POINT point) {
    if (m_start.bar->IsRemoved()) return false;
    m_point = point;
    CChartHits hits(m_chart);
    const std::vector<CItemBar*> bars = hits.BarsAt(point);
    const CChartHits::Bar end = {bars.empty() ? nullptr : bars.front(), hits.RowAt(point)};
    if (end.bar != m_end.bar) {
        m_end = end;
        m_isAllowed = end.bar && end.bar != m_start.bar && MayLink(*end.bar);
    }
    m_chart.Invalidate();
    return true;
}

// The host is asked once for each bar that the mouse comes to, and may give the link another key.
bool CDrawLink::MayLink(CItemBar& end) {
    const CItemBar& start = *m_start.bar;
    CLinksBars& links = m_chart.Model().links;
    const auto leadsThere = [&](const CLinkBars* link) {
        return link->GetStartBar() == &start && link->GetEndBar() == &end;
    };
    if (!end.CanEndLink() || std::ranges::any_of(links.LinksOf(start), leadsThere)) return false;

    VARIANT key = CVariant(links.NewKey()).Detach();
    bool cancel = false;
    m_chart.Host().Notifications().OnAllowLink(start.GetItem().GetHandle(), start.GetKeyValue(),
                                               end.GetItem().GetHandle(), end.GetKeyValue(), key, cancel);
    m_key = CVariant(key);
    VariantClear(&key);
    const std::wstring name = VariantToKey(m_key);
    return !cancel && !name.empty() && !links.FindLink(name);
}

void CDrawLink::Finish() {
    if (!m_isAllowed || m_start.bar->IsRemoved() || m_end.bar->IsRemoved()) return;
    CLinksBars& links = m_chart.Model().links;
    const CChange step(m_chart.Model().bars.Steps());
    if (!links.FindLink(VariantToKey(m_key))) links.AddLink(m_key, *m_start.bar, *m_end.bar);
}

void CDrawLink::Paint(HDC dc, const RECT& body) {
    const CShownRows rows(m_chart.Host());
    const CBarGeometry places(m_chart.time.scale.Layout(), *m_chart.barTypes);
    const auto placeOf = [&](const CChartHits::Bar& hit) {
        const RowSpan* row = !hit.bar || hit.bar->IsRemoved() ? nullptr : rows.Of(*hit.row.item);
        return row ? places.RectOf(*hit.bar, {body.left, row->top, body.right, row->top + row->height}) : RECT{};
    };
    const CIntersectClipRect clipped(dc, body);
    const COLORREF colour = GetSysColor(COLOR_HIGHLIGHT);
    if (const RECT start = placeOf(m_start); !IsRectEmpty(&start)) {
        const CGdiPen pen(CreatePen(PS_SOLID, 1, colour));
        const CSelectObject selected(dc, pen.Get());
        MoveToEx(dc, (start.left + start.right) / 2, (start.top + start.bottom) / 2, nullptr);
        LineTo(dc, m_point.x, m_point.y);
    }
    if (RECT end = placeOf(m_end); m_isAllowed && !IsRectEmpty(&end)) {
        InflateRect(&end, 2, 2);
        const CGdiBrush edge(CreateSolidBrush(colour));
        FrameRect(dc, &end, edge);
    }
}

HCURSOR CDrawLink::GetCursor() {
    const bool isRefused = m_end.bar && !m_isAllowed;
    return isRefused ? LoadCursorW(nullptr, IDC_NO) : GetSharedCursor(SharedCursor::CreateLink);
}
