/*
 * Runs the chart's child window: creates it, answers its messages and paints it by way of a
 * picture kept in memory. Invalidate gathers what is out of date in one rectangle, Prepare
 * arranges the rows and draws that part into the picture, and Show copies the finished part to the
 * screen. The gestures, painters and strips live in Parts and work on the settings and the time of
 * the shared setup. Calls to the host may run its event code, which can repaint or end the window,
 * so state is taken out before such calls and the window is checked after them.
 */
#include "chartpane/window_pane.h"

#include <algorithm>
#include <utility>

#include "appearance/scroll_strip.h"
#include "bars/chart_model.h"
#include "chartpane/accessibility/chart_tree.h"
#include "chartpane/body_painter.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_hits.h"
#include "chartpane/chart_mouse.h"
#include "chartpane/chart_scroller.h"
#include "chartpane/chart_setup.h"
#include "chartpane/date_ticker.h"
#include "chartpane/gestures/body_press.h"
#include "chartpane/gestures/chart_drag.h"
#include "chartpane/gestures/columns_press.h"
#include "chartpane/gestures/header_press.h"
#include "chartpane/gestures/pull_note.h"
#include "chartpane/histogram/histogram.h"
#include "chartpane/histogram/histogram_press.h"
#include "chartpane/notes/shown_notes.h"
#include "chartpane/overview/overview.h"
#include "chartpane/plan_dates.h"
#include "chartpane/row_bars.h"
#include "chartpane/shown_links.h"
#include "chartpane/splitter.h"
#include "chartpane/time_painter.h"
#include "chartpane/zoomer/window_pane_zoomer.h"
#include "platform/accessibility/accessible.h"
#include "platform/com/com_ptr.h"
#include "platform/deferred_deletion.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/drawing_scopes.h"
#include "platform/drawing/pattern.h"
#include "platform/refresh.h"
#include "platform/window/messages.h"

// What the window works with, hidden from its header. Members are built in the order in which they
// stand, and some take earlier ones: histogramPress takes headerPress, mouse points to the
// presses, rowBars takes links and the loads of the histogram. Moving one above what it takes
// would hand over an object that isn't built yet.
struct CWindowPane::Parts {
    explicit Parts(CWindowPane& chart) : chart(chart) {}

    CWindowPane& chart;
    CChartScroller scroller{chart.m_host, chart.time, chart.settings};
    CDateTicker dateTicker{chart};
    CNotePress notePress{chart};
    CSplitter splitter{chart};
    CRowEdgePress rowEdgePress{chart};
    CColumnsPress columnsPress{chart};
    CChartDrags drags{chart};
    CPlanDates planDates{chart};
    COverview overview{chart};
    CWindowPaneZoomer zoomer{chart};
    CBodyPress bodyPress{chart};
    CHeaderPress headerPress{chart};
    CHistogram histogram{chart};
    CHistogramPress histogramPress{chart, headerPress};
    CChartMouse mouse{chart,
                      {&notePress, &splitter, &histogramPress, &rowEdgePress, &columnsPress, &headerPress, &bodyPress}};
    CShownLinks links{chart.m_host, chart.barTypes, chart.settings};
    CShownNotes notes{chart.m_host, *chart.m_setup};
    CRowBars rowBars{chart.m_host, chart.barTypes, chart.settings, links, histogram.loads};
    std::unique_ptr<CMemoryContext> picture;  // kept, since new memory costs as much time as the drawing
    RECT stale = {};                          // the part of it that is to be painted, which the system knows too
    RECT prepared = {};                       // and that waits for being shown
};

// The public references lead into the setup, which must therefore exist first and live as long as
// the pane. The parts come last, since their constructors already read the host, the setup and
// these references.
CWindowPane::CWindowPane(IChartHost& host)
    : m_setup(std::make_unique<ChartSetup>(host)),
      settings(m_setup->settings),
      time(m_setup->time),
      barTypes(m_setup->barTypes),
      selectedDates(m_setup->selectedDates),
      markedZones(m_setup->markedZones),
      daysOff(m_setup->daysOff),
      rowColours(m_setup->rowColours),
      m_host(host),
      m_parts(std::make_unique<Parts>(*this)) {}

// While the parts are still there: WM_DESTROY closes the zoomer and frees the picture.
CWindowPane::~CWindowPane() { DestroyWindow(); }

CChartModel& CWindowPane::Model() const { return m_host.ChartModel(); }
CChartScroller& CWindowPane::Scroller() { return m_parts->scroller; }
CRowBars& CWindowPane::RowBars() { return m_parts->rowBars; }
CShownLinks& CWindowPane::Links() { return m_parts->links; }
CShownNotes& CWindowPane::Notes() { return m_parts->notes; }
CHistogram& CWindowPane::Histogram() { return m_parts->histogram; }
CDateTicker& CWindowPane::DateTicker() { return m_parts->dateTicker; }
CChartDrags& CWindowPane::Drags() { return m_parts->drags; }
CPlanDates& CWindowPane::PlanDates() { return m_parts->planDates; }
CWindowPaneZoomer& CWindowPane::Zoomer() { return m_parts->zoomer; }
IChartStrip* CWindowPane::Overview() { return &m_parts->overview; }
IChartStrip* CWindowPane::ScalesBelowList() { return &m_parts->histogram; }
IMouseTarget* CWindowPane::Mouse() { return &m_parts->mouse; }

bool CWindowPane::Open(HWND list) {
    static const CWindowClass kind({.name = L"Kimbaret.Trovel.Chart",
                                    .style = CS_HREDRAW | CS_VREDRAW | CS_DBLCLKS,
                                    .background = COLOR_WINDOW + 1});
    constexpr UINT_PTR Identifier = 0x8100;
    // The scroll bar needs this window as its parent, so it comes second; the result is false as
    // well when only the bar fails.
    return Create(kind, list, {}, WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS | WS_CLIPCHILDREN, 0, Identifier) &&
           Scroller().Create(GetWindow());
}

void CWindowPane::Place(const RECT& rect) {
    MoveWindow(GetWindow(), rect.left, rect.top, Width(rect), Height(rect), TRUE);
    Invalidate();
}

ChartExtent CWindowPane::Extent() {
    return {.width = settings.ShownWidth(), .hasScrollBar = settings.hasScrollBar && settings.width > 0};
}

RowNeed CWindowPane::TakeNeedOf(const CWindowListItem& item) { return RowBars().TakeNeedOf(item); }

bool CWindowPane::Widen(long before, long now) {
    constexpr int Parts = 127;  // of the setting: the others are about the splitters
    // The first layout, with no width before it, doesn't count as growth. After it a control that
    // goes from 800 to 900 takes a chart of 300 to 400.
    const bool growsWithControl = before && (settings.onResizeControl & Parts) == ovResizeChart;
    // A negative width takes part in the change whatever the setting says.
    if (!growsWithControl && settings.width >= 0) return false;
    settings.width += now - before;
    return true;
}

void CWindowPane::SetSkins(ISkinMessages& skins) {
    SetSkinMessages(&skins);
    Scroller().Bar().SetSkinMessages(&skins);
}

void CWindowPane::LaidOut() {
    // TellGone may reach the host, which can close the window there; the histogram is then left
    // alone.
    const CWindowWatch window(*this);
    Model().selection.TellGone();
    if (!window.IsGone()) Histogram().TellBounds();
}

// Selected rows go on looking like the others.
void CWindowPane::SetBackColour(OLE_COLOR colour) {
    settings.backColor = settings.histogram.backColor = colour;
    picture.Update();
    Scroller().Bar().Change().backColour = colour;
}

void CWindowPane::SkinsChanged() { Scroller().Bar().Change(); }

void CWindowPane::RowChanged(const CWindowListItem& item) {
    PlanDates().RowChanged(item);
    Histogram().loads.RowChanged(item);
}

// A summary bar may colour the rows of its children.
static bool ColoursOtherRows(const CWindowListItem& item) {
    CItemBars* bars = CChartBars::FindBars(item);
    return bars && std::ranges::any_of(bars->AllRelated(), [](const CItemBar* bar) {
               return bar->IsSummary() && bar->Values().Has(ovSummaryBarBackColor);
           });
}

void CWindowPane::RepaintRow(const CWindowListItem& item) {
    m_host.RepaintStrips();  // whether the row is in view or not, the plan may reach further now
    // The loads are drawn for the chart as a whole, not in the row, so a change in one item makes
    // that entire area stale.
    if (Histogram().Height()) {
        const RECT loads = Areas().histogram;
        Invalidate(&loads);
    }
    // Links, notes and the colours of a summary bar reach beyond the row, so its own strip
    // wouldn't be enough.
    if (Links().LeadTo(item) || !Model().notes.NotesOf(item).empty() || ColoursOtherRows(item)) return Invalidate();
    const CShownRows rows(m_host);
    // Bars of an item in a collapsed branch may be shown in another row, and that one is
    // repainted. Without a row in view nothing is left to do.
    const RowSpan* row = rows.Of(ItemShowing(item, settings.showCollapsedBars));
    if (!row) return;
    const RECT part = {0, row->top, m_host.Surroundings().chart.cx, row->Bottom()};
    Invalidate(&part);
}

bool CWindowPane::ShowsCellsOf(const CWindowListItem& item) {
    // The histogram and the columns count as showing cells of any item, so its bars needn't be
    // looked at.
    if (Histogram().Height() || !settings.columns.format.empty()) return true;
    const CItemBars* bars = CChartBars::FindBars(item);
    return bars && bars->GetCount() && (bars->showsCells || m_host.Model().formats.HasBarFormats());
}

std::shared_ptr<const CaptionLink> CWindowPane::LinkAt(POINT point) { return CChartHits(*this).LinkAt(point); }
HWND CWindowPane::ScrollBar() const { return m_parts->scroller.Bar().GetWindow(); }
void CWindowPane::OnKey(bool isDown) { isDown ? Zoomer().HoverAtCursor() : Zoomer().Close(); }
CChartUndoRedoManager* CWindowPane::UndoQueue() {
    CChartUndoRedoManager& undo = Model().undoRedo;
    // Null while undo is switched off, so callers must test it.
    return undo.GetAllowUndoRedo() ? &undo : nullptr;
}

ChartAreas CWindowPane::Areas() { return PlaceChart(m_host, *m_setup); }

RECT CWindowPane::PlaceOfScrollBar() { return settings.hasScrollBar ? Areas().scrollBar : RECT{}; }

void CWindowPane::PaintGround(HDC dc, const RECT& rect) const {
    DrawColour(m_host.Look().Elements(), settings.backColor, dc, rect);
}

void CWindowPane::Paint(HDC dc, SIZE area) {
    const CTextContext texts(dc, m_host.Look().Font());
    PaintGround(dc, {0, 0, area.cx, area.cy});

    PROTECTDELETEDOBJECT protect;
    // Places, surroundings and rows are taken once, so that the layers drawn below agree with each
    // other.
    const ChartAreas areas = Areas();
    const ChartSurroundings list = m_host.Surroundings();
    const CShownRows rows(m_host);
    const ChartPicture chart = {m_host, *m_setup,  time.scale, list,     areas.body,
                                rows,   RowBars(), Links(),    &picture, pulled};
    // The order is that of the layers: a running drag lies over the body, the header covers what
    // the drag draws into it, and notes and the date ticker come on top.
    PaintChartBody(dc, chart);
    Histogram().PaintBelowRows(dc, areas.histogram);
    if (IChartDrag* drag = Drags().Running()) drag->Paint(dc, areas.body);
    CTimePainter(time, time.scale, settings, m_host.Look().Elements()).PaintHeader(dc, areas.header, areas.header);
    if (!settings.hasScrollBar) PaintScrollStrip(dc, m_host.Look(), areas.scrollBar);
    m_parts->splitter.Paint(dc, areas.splitter);
    Notes().Paint(dc, chart);
    DateTicker().Paint(dc, areas.body);
}

std::optional<LRESULT> CWindowPane::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    // Events raised from here may release the control; this keeps it alive until the message is
    // answered.
    const ComPtr<IUnknown> holder = m_host.Holder();
    switch (message) {
        case WM_PAINT:
            // Parts that the system uncovered are joined to those that the chart knows of, so that
            // both are drawn and copied together.
            if (RECT uncovered; GetUpdateRect(GetWindow(), &uncovered, FALSE)) {
                UnionRect(&m_parts->stale, &m_parts->stale, &uncovered);
            }
            // There is no BeginPaint: Prepare validates the part itself and Show fetches its own
            // device context. Without that validation WM_PAINT would come again and again.
            Prepare();
            Show();
            return 0;
        case WM_ERASEBKGND:
            // Says that the ground is erased. The picture brings its own, and erasing first would
            // flicker.
            return 1;
        case WM_SETFOCUS:  // the list has the keys for both
            SetFocus(GetParent(GetWindow()));
            return 0;
        case WM_GETOBJECT:
            return AnswerScreenReader(wParam, lParam, [this] { return MakeChartTree(*this); });
        case WM_HSCROLL:
            Scroller().OnScrollBar(LOWORD(wParam));
            // Paints at once, so that the chart keeps up while the thumb is dragged.
            UpdateWindow(GetWindow());
            return 0;
        case WM_DESTROY:
            // Nothing may be drawn any more. The empty result lets the usual handling of the
            // message go on.
            m_parts->stale = {};
            Zoomer().Close();
            m_parts->picture.reset();
            return std::nullopt;
    }
    // The list hears of the parts of all scroll bars.
    if (message == message::ScrollClick) return SendMessageW(GetParent(GetWindow()), message, wParam, lParam);
    return GiveMouseToParent(GetWindow(), message, wParam, lParam);
}

void CWindowPane::Invalidate(const RECT* part) {
    // Without a window nothing gathers; a stale part kept from then would have nowhere to be
    // painted.
    if (!GetWindow()) return;
    Histogram().loads.Repainted();
    RECT more;
    GetClientRect(GetWindow(), &more);
    if (part) IntersectRect(&more, &more, part);
    RECT all;
    // One rectangle holds it all, so two distant parts make what lies between them stale too. A
    // part inside the present one, say rows 20 to 50 within 0 to 100, changes nothing and spares
    // the system call.
    UnionRect(&all, &m_parts->stale, &more);
    if (!EqualRect(&all, &m_parts->stale)) InvalidateRect(GetWindow(), &more, FALSE);  // which takes its time
    m_parts->stale = all;
    m_host.RepaintStrips();  // they show the same
}

void CWindowPane::RowsScrolled() {
    const CNotes& notes = Model().notes;
    if (notes.areShown && notes.GetCount()) return Invalidate();  // they may reach over the dates
    // Scrolling rows leaves the dates as they are, so the header keeps its picture.
    const RECT part = {0, Areas().header.bottom, m_host.Surroundings().chart.cx, m_host.Surroundings().chart.cy};
    Invalidate(&part);
}

// A higher row may bring others out of view, and a wider one in.
void CWindowPane::ArrangeRows() {
    // Arranging costs time and may lay out the list, so it is done only when something waits to be
    // painted and no refresh is held back.
    if (IsRectEmpty(&m_parts->stale) || m_host.RefreshLock().IsRefreshLocked()) return;
    constexpr int MostRounds = 4;
    // Each round arranges the rows that the last one brought into view and stops when nothing
    // changed. The limit ends it should heights keep bringing rows in and out.
    for (int round = 0; round < MostRounds; round++) {
        const RECT body = Areas().body;
        if (!RowBars().Arrange(CShownRows(m_host), body, time.scale.Layout(), pulled)) return;
        // Lives to the end of the round, so the rows are laid out anew before the next one looks
        // at them.
        const CRefreshScope laidOut(m_host.RefreshLock(), Refresh::Rows);
    }
}

// While the lock is held the window keeps its picture; the refresh that follows paints it all.
void CWindowPane::Prepare() {
    ArrangeRows();
    // Emptied before drawing, so that an Invalidate from within gathers a new part instead of
    // being lost with this one.
    const RECT part = std::exchange(m_parts->stale, {});
    if (IsRectEmpty(&part)) return;
    ValidateRect(GetWindow(), &part);  // first: what drawing changes is painted again
    if (m_host.RefreshLock().IsRefreshLocked()) return;

    Scroller().Show(PlaceOfScrollBar());
    RECT client;
    GetClientRect(GetWindow(), &client);
    // Taken for the while: what the host does in an event may let the window paint again, or end.
    std::unique_ptr<CMemoryContext> picture = std::move(m_parts->picture);
    // A new picture holds only what is drawn now. That is enough on a change of size, since
    // CS_HREDRAW, CS_VREDRAW and Place make the whole window stale.
    if (!picture || picture->Width() != client.right || picture->Height() != client.bottom) {
        picture = std::make_unique<CMemoryContext>(client.right, client.bottom);
    }
    UseFont(*picture, m_host.Look().Font());  // it stays
    {
        const CFastPatterns fast(*picture);
        // Keeps the rest of the picture, which is still valid, although Paint goes through the
        // whole chart.
        const CIntersectClipRect onlyPart(*picture, part);
        Paint(*picture, {client.right, client.bottom});
    }
    // An event during drawing may have ended the window; the picture is then dropped with this
    // call.
    if (!GetWindow()) return;
    m_parts->picture = std::move(picture);
    // Joined, not replaced: Prepare may run more than once before Show copies the result.
    UnionRect(&m_parts->prepared, &m_parts->prepared, &part);
}

void CWindowPane::Show() {
    const RECT part = std::exchange(m_parts->prepared, {});
    // The picture is missing after WM_DESTROY, or while an outer Prepare has it in hand.
    if (!m_parts->picture || IsRectEmpty(&part)) return;
    const HDC dc = GetDC(GetWindow());
    BitBlt(dc, part.left, part.top, Width(part), Height(part), *m_parts->picture, part.left, part.top, SRCCOPY);
    ReleaseDC(GetWindow(), dc);
}
