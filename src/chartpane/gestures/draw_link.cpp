/*
 * Draws a link from one bar to the bar under the mouse. When Step comes to another bar, MayLink
 * checks it and asks the host; the answer and the key stay in m_isAllowed and m_key for what
 * follows. Finish adds the link under that key, while Paint shows a line from the start to the
 * mouse and a frame around an end that is allowed.
 */
#include "chartpane/gestures/draw_link.h"

#include <algorithm>

#include "bars/chart_model.h"
#include "bars/links/links_bars.h"
#include "bars/row/bar_geometry.h"
#include "chartpane/bar_types_of_pane.h"
#include "chartpane/chart_notifications.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "model/list_model.h"
#include "platform/com/variant_text.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/shared_images.h"

CDrawLink::CDrawLink(CWindowPane& chart, const CChartHits::Bar& start)
    : m_chart(chart), m_changing(chart.Model(), ovAddLink), m_start(start) {}

bool CDrawLink::Step(POINT point) {
    // False ends the pull as cancelled, so Finish isn't called.
    if (m_start.bar->IsRemoved()) return false;
    m_point = point;
    CChartHits hits(m_chart);
    const std::vector<CItemBar*> bars = hits.BarsAt(point);
    const CChartHits::Bar end = {bars.empty() ? nullptr : bars.front(), hits.RowAt(point)};
    if (end.bar != m_end.bar) {
        m_end = end;
        // The start bar itself is ruled out before the host is asked.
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
    // Refused without asking the host. Only a link in the same direction counts as a duplicate;
    // one from the end bar back to the start doesn't.
    if (!end.CanEndLink() || std::ranges::any_of(links.LinksOf(start), leadsThere)) return false;

    // The handler may put another key into this bare VARIANT, so it has to be cleared by hand once
    // m_key is made from it.
    VARIANT key = CVariant(links.NewKey()).Detach();
    bool cancel = false;
    m_chart.Host().Notifications().OnAllowLink(start.GetItem().GetHandle(), start.GetKeyValue(),
                                               end.GetItem().GetHandle(), end.GetKeyValue(), key, cancel);
    m_key = CVariant(key);
    VariantClear(&key);
    const std::wstring name = VariantToKey(m_key);
    // A key from the host that is empty or already taken refuses the link, too.
    return !cancel && !name.empty() && !links.FindLink(name);
}

void CDrawLink::Finish() {
    // m_isAllowed has to come first: it is true only with an end bar, which may be null otherwise.
    if (!m_isAllowed || m_start.bar->IsRemoved() || m_end.bar->IsRemoved()) return;
    CLinksBars& links = m_chart.Model().links;
    const CChange step(m_chart.Model().bars.Steps());
    // The key was free when the host was asked, but a link may have taken it since.
    if (!links.FindLink(VariantToKey(m_key))) links.AddLink(m_key, *m_start.bar, *m_end.bar);
}

// It may be scrolled out of view: then the line comes from about where it would stand.
std::optional<RowSpan> CDrawLink::RowOfStart(const CShownRows& rows) const {
    if (m_start.bar->IsRemoved()) return std::nullopt;
    if (const RowSpan* row = rows.Of(*m_start.row.item)) return *row;
    CListModel& model = m_chart.Host().Model();
    const std::vector<RowSpan>& shown = rows.Of(RowBand::Scrolled).Rows();
    const long place = model.items.Rows().RowOf(*m_start.row.item);
    if (place < 0 || shown.empty()) return std::nullopt;
    const long height = m_chart.Host().Surroundings().rowHeight;
    const long away = place - model.items.Rows().RowOf(*shown.front().item);
    // With the first shown row at place 10 and top 40, and a pitch of 20, a start at place 7 gets
    // the top 40 - 3 * 20 = -20.
    return SpanOf(*m_start.row.item, shown.front().top + away * RowPitch(model.items, height), height);
}

void CDrawLink::Paint(HDC dc, const RECT& body) {
    const CShownRows rows(m_chart.Host());
    const CBarGeometry places(m_chart.time.scale.Layout(), *m_chart.barTypes);
    const auto areaOf = [&](const RowSpan& row) { return RECT{body.left, row.top, body.right, row.top + row.height}; };
    const CIntersectClipRect clipped(dc, body);
    const COLORREF colour = GetSysColor(COLOR_HIGHLIGHT);
    if (const std::optional<RowSpan> row = RowOfStart(rows)) {
        constexpr int Far = 8000;
        const RECT area = OwnRow(*m_start.bar, areaOf(*row));
        // A bar without ends on the scale has its line drawn straight up or down from the mouse.
        const auto [left, right] = places.EndsOf(*m_start.bar, area).value_or(std::pair(m_point.x, m_point.x));
        const CGdiPen pen(CreatePen(PS_SOLID, 1, colour));
        const CSelectObject selected(dc, pen.Get());
        // Clamped because the bar may lie far outside the visible time, which would give the line
        // a huge coordinate.
        MoveToEx(dc, std::clamp((left + right) / 2, -Far, Far), (area.top + area.bottom) / 2, nullptr);
        LineTo(dc, m_point.x, m_point.y);
    }
    const RowSpan* row = m_isAllowed && !m_end.bar->IsRemoved() ? rows.Of(*m_end.row.item) : nullptr;
    if (RECT end = row ? places.RectOf(*m_end.bar, areaOf(*row)) : RECT(); !IsRectEmpty(&end)) {
        InflateRect(&end, 2, 2);
        const CGdiBrush edge(CreateSolidBrush(colour));
        FrameRect(dc, &end, edge);
    }
}

HCURSOR CDrawLink::GetCursor() {
    // Free space under the mouse is no refusal: the cursor for a link stays until a bar is reached
    // that can't be its end.
    const bool isRefused = m_end.bar && !m_isAllowed;
    return isRefused ? LoadCursorW(nullptr, IDC_NO) : GetSharedCursor(SharedCursor::CreateLink);
}
