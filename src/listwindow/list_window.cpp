#include "listwindow/list_window.h"

#include <algorithm>
#include <utility>

#include "appearance/skin/skin_apps.h"
#include "cells/row_parts.h"
#include "chartpane/chart_hits.h"
#include "listwindow/direction.h"
#include "listwindow/list_painter.h"
#include "model/sort_by_column.h"
#include "platform/deferred_deletion.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/pattern.h"
#include "platform/drawing/theme.h"
#include "platform/track/auto_scroll.h"
#include "platform/window/border.h"
#include "platform/window/messages.h"

namespace {

constexpr RowBand AllBands[] = {RowBand::Top, RowBand::Bottom, RowBand::Scrolled};

}  // namespace

CWindowList::CWindowList(IListNotifications& notifications, IChartNotifications& ofChart, IInput& input)
    : m_notifications(notifications),
      m_mouseAndKeys(input),
      m_besideChart(*this, ofChart),
      m_layout(m_texts, m_refresh,
               {{m_overview, &BandSizes::overview, &ListAreas::overview},
                {m_header.SortBar(), &BandSizes::sortBar, &ListAreas::sortBar},
                {m_header, &BandSizes::header, &ListAreas::header},
                {m_filterBar, &BandSizes::filterBar, &ListAreas::filterBar}},
               m_chart),
      m_barsOfPane(ofChart, m_chart) {
    m_look.chart = &m_chart;
    m_look.icons.SetChangeCallback([this] { m_refresh.Changed(Refresh::Paint); });
    m_look.search = &m_input.Search();
}

bool CWindowList::Open(HWND parent, const RECT& place) {
    static const CWindowClass list({.name = L"Kimbaret.Trovel.WindowList", .style = CS_DBLCLKS});
    constexpr DWORD Child = WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS | WS_CLIPCHILDREN;
    PROTECTDELETEDOBJECT protect;  // it is laid out at once, and handlers that are asked may remove what is measured
    if (!Create(list, parent, place, Child)) return false;
    if (!m_scroller.CreateBars(GetWindow()) || !m_chart.Open(GetWindow())) {
        DestroyWindow();
        return false;
    }
    m_refresh.SetWindow(GetWindow());
    m_toolTip.Create(*this);
    ShowBorder();
    OnSize();
    return true;
}

ListSettings& CWindowList::Change(Refresh kind) {
    m_refresh.Changed(kind);
    return m_look.settings;
}

void CWindowList::FontChanged() {
    m_texts.ForgetFonts();
    m_refresh.Changed(Refresh::Layout);
}

void CWindowList::SetSkins(APPEARANCE::CSkinApps& skins) {
    m_skins = &skins;
    m_look.elements = &skins;
    SetSkinMessages(&skins);
    m_chart.SetSkinMessages(&skins);
    m_chart.Scroller().Bar().SetSkinMessages(&skins);
    for (OVSCROLLBAR::CWindowScrollBar* bar : m_scroller.Bars().All()) {
        bar->SetSkinMessages(&skins);
        bar->Change().elements = &skins;
    }
}

void CWindowList::SkinsChanged() {
    m_look.picture.Update();
    if (ColourIdentifier(m_look.settings.appearance)) ShowBorder();
    for (OVSCROLLBAR::CWindowScrollBar* bar : m_scroller.Bars().All()) bar->Change();
    m_chart.Scroller().Bar().Change();
    m_refresh.Changed(Refresh::Layout);
}

void CWindowList::SetRightToLeft(bool rightToLeft) {
    if (m_look.settings.rightToLeft == rightToLeft) return;
    const CRefreshScope refresh(m_refresh, 1);
    ListSettings& settings = Change(Refresh::Layout);
    settings.rightToLeft = settings.chartOnLeft = rightToLeft;
    TurnColumns(m_model.columns, rightToLeft);
    m_scroller.SetPosition(ovHScroll, rightToLeft ? m_layout.Bar(ovHScroll).maxPosition : 0);
}

void CWindowList::SetAppearance(long appearance) {
    m_look.settings.appearance = appearance;
    ShowBorder();
}

void CWindowList::SetBorderStyle(long style) {
    m_look.settings.borderStyle = style;
    ShowBorder();
}

// The system draws the usual borders, an element of the skin all others.
void CWindowList::ShowBorder() {
    const HWND window = GetWindow();
    if (!window) return;
    const long appearance = m_look.settings.appearance;
    Frame().SetFrame(m_look.elements, appearance);
    ::ShowBorder(window, appearance == None2 && m_look.settings.borderStyle ? Flat : appearance);
}

void CWindowList::SetChartWidth(long width) {
    m_chart.settings.width = std::max(width, 0L);
    m_refresh.Changed(Refresh::Layout);
}

// The chart begins below the sort bar, whose ground runs on there.
static void PaintAboveChart(HDC dc, const ListAreas& areas, const CWindowLook& look, const CHeaderBar& header) {
    const RECT rect = {areas.chart.left, areas.sortBar.top, areas.chart.right, areas.sortBar.bottom};
    if (IsRectEmpty(&rect)) return;
    DrawGround(look.elements, header.settings.sortBar.backColor, look.settings.backColor, dc, rect);
}

void CWindowList::Draw(HDC dc, const RECT& bounds) {
    PROTECTDELETEDOBJECT protect;  // handlers of events may remove what is being drawn
    const SIZE client = m_layout.GetClient();
    const ScrollPlace place = m_layout.Position().Here();
    {
        const CKeepColumnWidths keep(m_model.columns);
        m_layout.SetClient({Width(bounds), Height(bounds)});
        const CSavedContext saved(dc);
        OffsetWindowOrgEx(dc, -bounds.left, -bounds.top, nullptr);
        PaintList(dc, m_layout, m_look, m_texts);
        PaintAboveChart(dc, m_layout.Areas(), m_look, m_header);
        DrawChart(dc);
        m_scroller.DrawBars(dc);
    }
    m_layout.SetClient(client);
    m_layout.Scroll([&](CScrollPosition& position) { position.MoveTo(place); });
}

void CWindowList::DrawChart(HDC dc) {
    const RECT chart = m_layout.Areas().chart;
    if (IsRectEmpty(&chart)) return;
    const CSavedContext saved(dc);
    IntersectClipRect(dc, chart.left, chart.top, chart.right, chart.bottom);
    OffsetWindowOrgEx(dc, -chart.left, -chart.top, nullptr);
    m_chart.Draw(dc, {Width(chart), Height(chart)});
}

std::shared_ptr<const CaptionLink> CWindowList::AnchorFromPoint(POINT point) {
    if (!IsWindowEnabled(GetWindow())) return nullptr;
    if (const RECT& chart = m_layout.Areas().chart; PtInRect(&chart, point)) {
        const auto link = CChartHits(m_chart).LinkAt({point.x - chart.left, point.y - chart.top});
        return link ? std::make_shared<CaptionLink>(*link) : nullptr;
    }
    const HitInfo hit = HitTest(point);
    return hit.cell && hit.cell->IsEnabled() ? hit.link : nullptr;
}

HitInfo CWindowList::HitTest(POINT point) {
    for (const RowBand band : AllBands) {
        const CRowGeometry rows = m_layout.Rows(band);
        if (!PtInRect(&rows.Area(), point)) continue;
        for (ColumnArea area : {m_layout.Columns().locked, m_layout.Columns().scrolled}) {
            area.rect.top = rows.Area().top;
            area.rect.bottom = rows.Area().bottom;
            if (!PtInRect(&area.rect, point)) continue;
            const HitInfo hit = HitTestRows(m_texts, rows, area, point);
            const bool isGone = hit.item && !hit.item->GetHandle();  // a handler asked for its caption removed it
            return isGone ? HitInfo() : hit;
        }
    }
    return {};
}

RECT CWindowList::GetItemRect(const CWindowListItem& item) {
    for (const RowBand band : AllBands) {
        const CRowGeometry rows = m_layout.Rows(band);
        if (const RowSpan* row = rows.Of(item)) return {rows.Area().left, row->top, rows.Area().right, row->Bottom()};
    }
    return {};
}

void CWindowList::CloseEditor(CWindowListCell& cell) {
    if (Editing().IsOpenOn(cell)) Editing().Discard();
}

RowPlace CWindowList::GetRowPlace(const CWindowListItem& item) {
    for (const RowBand band : AllBands) {
        const CRowGeometry rows = m_layout.Rows(band);
        const RowSpan* row = rows.Of(item);
        if (row) return rows.IsWhole(*row) ? RowPlace::Inside : RowPlace::PartlyInside;
    }
    return RowPlace::Outside;
}

std::optional<LRESULT> CWindowList::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    const ComPtr<IUnknown> holder = m_notifications.Holder();
    PROTECTDELETEDOBJECT protect;  // measuring and painting may fire events too
    switch (message) {
        case WM_PAINT:
            OnPaint();
            return 0;
        case WM_ERASEBKGND:
            return 1;
        case WM_SIZE:
            m_input.Editor().Finish();
            OnSize();
            return 0;
        case WM_HSCROLL:
        case WM_VSCROLL:
            if (!m_input.Editor().Finish()) return 0;
            m_scroller.OnScrollBar(message == WM_HSCROLL ? ovHScroll : ovVScroll, LOWORD(wParam));
            return 0;
        case WM_COMMAND:
        case WM_CTLCOLOREDIT:
        case WM_CTLCOLORSTATIC:
            return m_filterBar.Prompt().OnParentMessage(message, wParam, lParam);
        case WM_GETFONT:
            return reinterpret_cast<LRESULT>(m_look.Font());
        case WM_GETDLGCODE:
            return DLGC_WANTARROWS | DLGC_WANTCHARS;
        case WM_SETFOCUS:
        case WM_KILLFOCUS:
            m_refresh.Changed(Refresh::Paint);  // the selection looks different
            m_notifications.OnFocus(message == WM_SETFOCUS);
            return 0;
        case WM_SYSCOLORCHANGE:
        case WM_THEMECHANGED:
        case WM_DPICHANGED_AFTERPARENT:
            Themes().OnThemeChanged();
            if (m_skins) m_skins->ClearCaches();
            SkinsChanged();
            return 0;
        case WM_DESTROY:
            if (!m_input.Editor().Finish()) Editing().Discard();
            m_refresh.SetWindow(nullptr);
            m_header.FloatBar().DestroyWindow();
            m_picture.reset();
            return std::nullopt;
        case message::ApplyShowChildren:
            m_refresh.ApplyShowChildren();
            return 0;
        case message::ApplyMoveChildren:
            m_refresh.ApplyMoveChildren();
            return 0;
    }
    if (message == message::Refresh) {
        OnRefresh();
        return 0;
    }
    if (message == message::ScrollClick) {
        const HWND sender = reinterpret_cast<HWND>(lParam);
        const bool isOfChart = sender == m_chart.Scroller().Bar().GetWindow();
        const auto bar = isOfChart ? std::optional(ovHChartScroll) : m_scroller.Bars().Find(sender);
        if (bar) m_notifications.OnScrollButtonClick(*bar, static_cast<ScrollPartEnum>(wParam));
        return 0;
    }
    if (message == message::EditOpen) {
        m_input.Editor().OnOpen(wParam);
        return 0;
    }
    if (message == message::EditClose) {
        m_input.Editor().Finish();
        return 0;
    }
    if (message == message::RefreshItem) {
        if (CWindowListItem* item = m_model.items.FindItem(lParam)) m_modelEvents.RefreshItem(*item);
        return 0;
    }
    return m_input.OnMessage(message, wParam, lParam);
}

void CWindowList::OnSize() {
    RECT client;
    GetClientRect(GetWindow(), &client);
    const long before = m_besideChart.GetWidthOfBoth();
    m_layout.SetClient({client.right, client.bottom});
    constexpr int Parts = 127;  // of the setting: the others are about the splitters
    const bool isChartResized = (m_chart.settings.onResizeControl & Parts) == ovResizeChart;
    if (const long more = m_besideChart.GetWidthOfBoth() - before; isChartResized && before && more) {
        SetChartWidth(m_chart.settings.width + more);
    }
    PlaceWindows();
}

void CWindowList::PlaceWindows() {
    KeepSearchColumnVisible();
    const RECT& chart = m_layout.Areas().chart;
    MoveWindow(m_chart.GetWindow(), chart.left, chart.top, Width(chart), Height(chart), TRUE);
    InvalidateRect(GetWindow(), nullptr, FALSE);
    m_chart.Invalidate();
    const CWindowWatch window(*this);
    m_filterBar.Prompt().Place();
    if (window.IsGone()) return;
    m_scroller.ShowBars();
    if (window.IsGone()) return;
    m_header.FloatBar().Update();
    m_itemHosts.Place();
    if (window.IsGone()) return;
    Editing().OnLayout();
    if (!window.IsGone()) TellArrangement();
}

void CWindowList::KeepSearchColumnVisible() {
    const CWindowListColumns& columns = m_model.columns;
    long& search = m_model.items.settings.searchColumn;
    const CWindowListColumnInfo* column = columns.GetColumn(search);
    if (!column || FindShownColumn(m_look, *column).visible) return;
    const CWindowListColumnInfo* next = columns.NextVisible(column);
    if (next || (next = columns.NextVisible(nullptr))) search = next->GetIndex();
}

CWindowList::Arrangement CWindowList::GetArrangement() {
    Arrangement arrangement;
    for (const ColumnArea* area : {&m_layout.Columns().locked, &m_layout.Columns().scrolled}) {
        for (const ShownColumn& column : area->all) arrangement.widths.push_back({column.index, column.width});
    }
    for (const SortKey& key : m_model.items.SortKeys().Keys()) arrangement.keys.push_back(key.column);
    return arrangement;
}

// Whoever moved or sized the columns, or chose others to sort by.
void CWindowList::TellArrangement() {
    Arrangement arrangement = GetArrangement();
    const bool isFirst = m_arrangement.widths.empty();
    if (arrangement == m_arrangement || m_header.IsResizing()) return;
    m_arrangement = std::move(arrangement);
    if (!isFirst) m_notifications.OnLayoutChanged();
}

void CWindowList::OnRefresh() {
    const CWindowWatch window(*this);
    SortByChangedKeys(m_model.items);
    if (window.IsGone()) return;
    const std::vector<CListRefresh::ChangedRow> rows = m_refresh.TakeRows();
    if (m_refresh.TakeChart()) m_chart.Invalidate();
    rows.empty() ? PlaceWindows() : RepaintRows(rows);
}

// The parent's where the chart shows there what it hides.
static const CWindowListItem& RowWithBarsOf(const CWindowListItem& item, const ChartSettings& settings) {
    const CWindowListItem* parent = item.GetParent();
    return settings.showCollapsedBars && parent && !parent->IsExpanded() ? *parent : item;
}

// A row that needs another height now moves all below it, and a text that makes its column wider the columns beside it.
void CWindowList::RepaintRows(const std::vector<CListRefresh::ChangedRow>& rows) {
    if (GetArrangement() != m_arrangement) return m_refresh.Changed(Refresh::Layout);
    for (const auto& [handle, height, isInList] : rows) {
        CWindowListItem* item = m_model.items.FindItem(handle);
        if (!item) continue;
        m_layout.FitRow(*item);
        if (item->height != height) return m_refresh.Changed(Refresh::Layout);
        if (m_chart.ReachesBeyond(*item)) m_chart.Invalidate();
        const RECT rect = GetItemRect(RowWithBarsOf(*item, m_chart.settings));
        if (rect.top == rect.bottom) continue;  // the chart may have all of the width
        if (isInList) InvalidateRect(GetWindow(), &rect, FALSE);
        const RECT& chart = m_layout.Areas().chart;
        const RECT beside = {0, rect.top - chart.top, Width(chart), rect.bottom - chart.top};
        m_chart.Invalidate(&beside);
    }
    Editing().OnLayout();  // the cell may look different
}

// While the lock is held the window keeps its picture; the refresh that follows paints it all.
void CWindowList::OnPaint() {
    PAINTSTRUCT paint;
    const HDC dc = BeginPaint(GetWindow(), &paint);
    const RECT& part = paint.rcPaint;
    if (dc && !m_refresh.IsRefreshLocked() && !IsRectEmpty(&part)) {
        // Taken for the while: what computes a caption may let the window paint again, or end.
        std::unique_ptr<CMemoryContext> picture = std::move(m_picture);
        const SIZE client = m_layout.GetClient();
        if (!picture || picture->Width() != client.cx || picture->Height() != client.cy) {
            picture = std::make_unique<CMemoryContext>(client.cx, client.cy);
        }
        {
            const CFastPatterns fast(*picture);
            const CIntersectClipRect onlyPart(*picture, part);
            PaintList(*picture, m_layout, m_look, m_texts, m_scroller.PatternShift());
            PaintAboveChart(*picture, m_layout.Areas(), m_look, m_header);
        }
        m_chart.Prepare();
        BitBlt(dc, part.left, part.top, Width(part), Height(part), *picture, part.left, part.top, SRCCOPY);
        m_chart.Show();
        if (GetWindow()) m_picture = std::move(picture);
    }
    EndPaint(GetWindow(), &paint);
    m_itemHosts.Place();  // their rows may have been scrolled
}
