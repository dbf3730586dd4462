#include "chartpane/window_pane.h"

#include <algorithm>
#include <utility>

#include "appearance/scroll_strip.h"
#include "bars/chart_model.h"
#include "chartpane/body_painter.h"
#include "chartpane/chart_host.h"
#include "chartpane/time_painter.h"
#include "platform/com/com_ptr.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/pattern.h"
#include "platform/refresh.h"
#include "platform/window/messages.h"

bool CWindowPane::Open(HWND list) {
    static const CWindowClass kind({.name = L"Kimbaret.Trovel.Chart",
                                    .style = CS_HREDRAW | CS_VREDRAW | CS_DBLCLKS,
                                    .background = COLOR_WINDOW + 1});
    constexpr UINT_PTR Identifier = 0x8100;
    return Create(kind, list, {}, WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS | WS_CLIPCHILDREN, 0, Identifier) &&
           m_scroller.Create(GetWindow());
}

ChartAreas CWindowPane::Areas() {
    ChartAreas areas = PlaceChart(m_host.Surroundings());
    const std::optional<int> end = time.EndOfRange();
    if (end) areas.body.right = std::min(areas.body.right, areas.body.left + *end);
    return areas;
}

RECT CWindowPane::PlaceOfScrollBar() { return settings.hasScrollBar ? Areas().scrollBar : RECT{}; }

void CWindowPane::Draw(HDC dc, SIZE area) {
    CShownLinks::Picture links = m_links.picture;
    std::vector<DrawnNote> notes = m_notes.picture;
    Paint(dc, area);
    m_links.picture = std::move(links);
    m_notes.picture = std::move(notes);
    m_scroller.Draw(dc, PlaceOfScrollBar());
}

void CWindowPane::PaintGround(HDC dc, const RECT& rect) const {
    DrawColour(m_host.Look().Elements(), settings.backColor, dc, rect);
}

void CWindowPane::Paint(HDC dc, SIZE area) {
    const CSavedContext saved(dc);
    SelectObject(dc, m_host.Look().Font());
    SetBkMode(dc, TRANSPARENT);
    PaintGround(dc, {0, 0, area.cx, area.cy});

    const ChartAreas areas = Areas();
    PaintChartBody(dc, areas.body, *this);
    if (IChartDrag* drag = m_drags.Running()) drag->Paint(dc, areas.body);
    CTimePainter(time, settings, m_host.Look().Elements()).PaintHeader(dc, areas.header);
    if (!settings.hasScrollBar) PaintScrollStrip(dc, m_host.Look(), areas.scrollBar);
    m_splitter.Paint(dc, areas.splitter);
    m_notes.Paint(dc);
    m_dateTicker.Paint(dc, areas.body);
}

bool CWindowPane::ReachesBeyond(const CWindowListItem& item) const {
    return m_links.LeadTo(item) || !Model().notes.NotesOf(item).empty();
}

std::optional<LRESULT> CWindowPane::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    const ComPtr<IUnknown> holder = m_host.Holder();
    switch (message) {
        case WM_PAINT:
            Prepare();
            Show();
            return 0;
        case WM_ERASEBKGND:
            return 1;
        case WM_HSCROLL:
            m_scroller.OnScrollBar(LOWORD(wParam));
            UpdateWindow(GetWindow());
            return 0;
        case WM_DESTROY:
            m_isAllStale = false;
            m_zoomer.Close();
            m_picture.reset();
            return std::nullopt;
    }
    // The list hears of the parts of all scroll bars.
    if (message == message::ScrollClick) return SendMessageW(GetParent(GetWindow()), message, wParam, lParam);
    return GiveMouseToParent(GetWindow(), message, wParam, lParam);
}

void CWindowPane::Invalidate(const RECT* part) {
    if (!GetWindow()) return;
    if (!m_isAllStale) InvalidateRect(GetWindow(), part, FALSE);
    m_isAllStale = m_isAllStale || !part;
    m_host.RepaintOverview();  // it shows the same
}

// While the lock is held the window keeps its picture; the refresh that follows paints it all.
void CWindowPane::Prepare() {
    m_isAllStale = false;
    RECT part;
    if (!GetWindow() || !GetUpdateRect(GetWindow(), &part, FALSE)) return;
    ValidateRect(GetWindow(), nullptr);  // first: what drawing changes is painted again
    if (m_host.RefreshLock().IsRefreshLocked() || IsRectEmpty(&part)) return;

    m_scroller.Show(PlaceOfScrollBar());
    RECT client;
    GetClientRect(GetWindow(), &client);
    // Taken for the while: what the host does in an event may let the window paint again, or end.
    std::unique_ptr<CMemoryContext> picture = std::move(m_picture);
    if (!picture || picture->Width() != client.right || picture->Height() != client.bottom) {
        picture = std::make_unique<CMemoryContext>(client.right, client.bottom);
    }
    {
        const CFastPatterns fast(*picture);
        const CIntersectClipRect onlyPart(*picture, part);
        Paint(*picture, {client.right, client.bottom});
    }
    if (!GetWindow()) return;
    m_picture = std::move(picture);
    UnionRect(&m_prepared, &m_prepared, &part);
}

void CWindowPane::Show() {
    const RECT part = std::exchange(m_prepared, {});
    if (!m_picture || IsRectEmpty(&part)) return;
    const HDC dc = GetDC(GetWindow());
    BitBlt(dc, part.left, part.top, Width(part), Height(part), *m_picture, part.left, part.top, SRCCOPY);
    ReleaseDC(GetWindow(), dc);
}
