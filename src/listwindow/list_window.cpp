/*
 * Joins the parts of the tree-grid and passes window messages on to them: scrolling, focus, the
 * filter prompt, editing and the rest of the input. Changes are recorded in one refresh object,
 * and OnRefresh then either repaints single rows or lays out everything and places the windows
 * anew. Painting goes into a kept picture that is copied to the screen. Handlers of the host run
 * in the middle of this and may end the window, so the longer sequences hold a CWindowWatch and
 * stop once it has gone.
 */
#include "listwindow/list_window.h"

#include <algorithm>
#include <utility>

#include "appearance/caption/html_element.h"
#include "appearance/skin/skin_apps.h"
#include "cells/cell_texts.h"
#include "cells/hit_test.h"
#include "cells/row_parts.h"
#include "chartpane/chart_room.h"
#include "listwindow/accessibility/list_tree.h"
#include "listwindow/chart_strip_band.h"
#include "listwindow/direction.h"
#include "listwindow/filter/filter_bar.h"
#include "listwindow/filter/show_filter.h"
#include "listwindow/header/header_bar.h"
#include "listwindow/hosting/item_hosts.h"
#include "listwindow/input/list_input.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_model_events.h"
#include "listwindow/list_painter.h"
#include "listwindow/list_refresh.h"
#include "listwindow/list_scroller.h"
#include "listwindow/list_tooltip.h"
#include "listwindow/rows_in_view.h"
#include "listwindow/window_look.h"
#include "model/list_model.h"
#include "model/sort_by_column.h"
#include "platform/accessibility/accessible.h"
#include "platform/accessibility/announce.h"
#include "platform/deferred_deletion.h"
#include "platform/drawing/drawing_scopes.h"
#include "platform/drawing/gdiplus/session.h"
#include "platform/drawing/pattern.h"
#include "platform/drawing/theme.h"
#include "platform/track/auto_scroll.h"
#include "platform/window/border.h"
#include "platform/window/messages.h"

// What a host may want to store and bring back.
struct CWindowList::Arrangement {
    bool hasColumns = false;                    // they may all be hidden
    std::vector<std::pair<long, long>> widths;  // by the column's index, in the order that they are shown
    std::vector<long> keys;                     // of the sort bar
    bool operator==(const Arrangement&) const = default;
};

// Members are built in the order below and end in reverse. Some get references to members declared
// further down, as look does to model and header to layout: their constructors may keep these, but
// must not use them yet. Moving a member changes what is alive when another begins or ends.
struct CWindowList::Parts {
    explicit Parts(CWindowList& list);

    CWindowList& list;
    // Declared ahead of the parts that draw, so GDI+ ends only after their pictures and fonts.
    gdiplus::CGDIPlus gdiPlus;  // pictures and decorated texts are drawn with it
    // Null until SetSkins has been called.
    APPEARANCE::CSkinApps* skins = nullptr;
    CListRefresh refresh;
    CListModelEvents modelEvents{list, list.m_notifications};
    CWindowLook look{list, model};
    CCellTexts texts{look};
    CListToolTip toolTip{list.m_notifications, look, list.m_mouseAndKeys};
    CHeaderBar header{{list, look, layout, refresh, list.m_notifications, list.m_mouseAndKeys, toolTip,
                       [this](CWindowListColumnInfo& column, const RECT& rect) { ShowFilterAt(list, column, rect); },
                       [this] { return model.filter.captions[ovColumnsFloatBar]; }}};
    CFilterBar filterBar{list};
    CChartStripBand overview{list.m_chart, &IChartRoom::Overview};
    CChartStripBand scales{list.m_chart, &IChartRoom::ScalesBelowList};
    CListLayout layout;
    CListScroller scroller{list, list.m_chart, look, layout, refresh, list.m_notifications};
    CListInput input{list};
    CItemHosts itemHosts{list};
    // What OnPaint draws into. It is kept, since new memory costs as much time as the drawing.
    std::unique_ptr<CMemoryContext> picture;
    Arrangement arrangement;        // as the host knows it
    // This mark and the next are handed to TakeChanges separately, so announcing rows and reading
    // formats each keep their own count of what is new.
    uint64_t told = 0;              // when screen readers heard of other rows last
    uint64_t formatted = 0;         // when conditional formats were read anew
    CListModel model{modelEvents};  // ends before the others, which it tells
};

// The bands are declared before layout, so they exist when it gets them. Each comes with the
// members of BandSizes and ListAreas that belong to it.
CWindowList::Parts::Parts(CWindowList& list)
    : list(list),
      layout(texts, refresh,
             {{overview, &BandSizes::overview, &ListAreas::overview},
              {header.SortBar(), &BandSizes::sortBar, &ListAreas::sortBar},
              {header, &BandSizes::header, &ListAreas::header},
              {filterBar, &BandSizes::filterBar, &ListAreas::filterBar},
              {scales, &BandSizes::histogram, &ListAreas::histogram}},
             list.m_chart) {
    look.chart = &list.m_chart;
    look.icons.SetChangeCallback([this] { refresh.Changed(Refresh::Paint); });
    look.search = &input.Search();
    for (OVSCROLLBAR::CWindowScrollBar* bar : scroller.Bars().All()) {
        // The bars get a pointer to the tooltip's font, not a copy. It stays valid because
        // scroller is declared after toolTip and so ends before it. std::addressof gets the
        // address even if the font's class has an operator& of its own.
        bar->Change().toolTipFont = std::addressof(toolTip.Window().Look().font);
    }
}

CWindowList::CWindowList(IListNotifications& notifications, IInput& input)
    : CWindowList(notifications, input, IChartRoom::Nobody()) {}

CWindowList::CWindowList(IListNotifications& notifications, IInput& input, IChartRoom& chart)
    : m_notifications(notifications), m_mouseAndKeys(input), m_chart(chart), m_parts(std::make_unique<Parts>(*this)) {}

// The window has to end here, not in the base class: WM_DESTROY is handled with m_parts, which is
// gone once this body and the members are done, and during this body messages still reach this
// class's ProcessWindowMessage.
CWindowList::~CWindowList() { DestroyWindow(); }

CListRefresh& CWindowList::RefreshState() { return m_parts->refresh; }
CWindowLook& CWindowList::Look() { return m_parts->look; }
CListLayout& CWindowList::Layout() { return m_parts->layout; }
CListScroller& CWindowList::Scroller() { return m_parts->scroller; }
CListInput& CWindowList::Input() { return m_parts->input; }
CHeaderBar& CWindowList::Header() { return m_parts->header; }
CFilterBar& CWindowList::FilterBar() { return m_parts->filterBar; }
CListToolTip& CWindowList::ToolTip() { return m_parts->toolTip; }
CCellTexts& CWindowList::Texts() { return m_parts->texts; }

CListModel& CWindowList::Model() { return m_parts->model; }
// The lock that hosts hold is the same object that records the changes, so OnPaint can ask it
// whether it is locked.
CLockRefresh& CWindowList::RefreshLock() { return m_parts->refresh; }
TextOrigin CWindowList::OriginOfTexts() const { return m_notifications.OriginOfTexts(); }
OLE_COLOR CWindowList::GetBackColor() const { return m_parts->look.settings.backColor; }
OLE_COLOR CWindowList::GetForeColor() const { return m_parts->look.settings.foreColor; }
bool CWindowList::AllowsSizingItems() const { return m_parts->look.settings.itemsAllowSizing != ovNoSizing; }
bool CWindowList::AutoResizesColumns() const { return m_parts->look.settings.columnAutoResize; }
bool CWindowList::DoColumnsFillWindow() const { return m_parts->layout.DoColumnsFillList(); }
CWindowListItem* CWindowList::GetTopItem() {
    if (!GetWindow()) return Model().items.Rows().At(0);  // hosts read all rows from here on
    Scroller().ShowOpened();
    return Layout().Position().TopItem();
}
bool CWindowList::IsFilterOn() const { return m_parts->model.filter.IsOn(); }
void CWindowList::ShowFilter(CWindowListColumnInfo& column, const VARIANT& options) {
    ::ShowFilter(*this, column, options);
}
void CWindowList::EnsureVisible(CWindowListItem& item) { Scroller().ShowItem(item); }
void CWindowList::ScrollToTop() { Scroller().ShowFromTop(false); }
void CWindowList::ScrollAfterSort() { Scroller().ShowFromTop(Look().settings.ensureOnSort); }
bool CWindowList::AreEditorsLocked() const { return m_parts->look.settings.readOnly == ovLocked; }

ICellEditing& CWindowList::Editing() { return Input().Editor().Editing(); }
bool CWindowList::FinishEdit() { return Input().Editor().MoveOn(); }
// Ends the edit only in a column bound to a field, that is with a boundFieldIndex of 0 or more.
// With no cell being edited, or in an unbound column, nothing happens and an open editor stays
// open.
void CWindowList::FinishRecord() {
    const CWindowListCell* cell = Editing().GetCell();
    const CWindowListColumnInfo* column = cell ? cell->GetColumn() : nullptr;
    if (column && column->boundFieldIndex >= 0) Input().Editor().Finish();
}
void CWindowList::LoadControl(CWindowListItem& item, const std::wstring& license) {
    m_parts->itemHosts.Load(item, license);
}
HWND CWindowList::GetControlHost(const CWindowListItem& item) { return CItemHosts::GetHost(item); }

bool CWindowList::Open(HWND parent, const RECT& place) {
    static const CWindowClass list({.name = L"Kimbaret.Trovel.WindowList", .style = CS_DBLCLKS});
    constexpr DWORD Child = WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS | WS_CLIPCHILDREN;
    PROTECTDELETEDOBJECT protect;  // it is laid out at once, and handlers that are asked may remove what is measured
    if (!Create(list, parent, place, Child)) return false;
    // The bars and the chart need the window as their parent. If either fails the window is
    // destroyed again, so a false result never leaves a half-built list behind.
    if (!m_parts->scroller.CreateBars(GetWindow()) || !m_chart.Open(GetWindow())) {
        DestroyWindow();
        return false;
    }
    // From here until WM_DESTROY, which sets it back to null, the refresh object knows the window.
    m_parts->refresh.SetWindow(GetWindow());
    m_parts->toolTip.Create(*this);
    // The border comes before OnSize, since it takes its room from the client area that OnSize
    // measures.
    ShowBorder();
    OnSize();
    m_parts->scroller.WindowOpened();
    return true;
}

// The caller writes the setting only after this has returned, so kind must already cover what is
// about to change: Layout where sizes or places may differ, Paint where only colours do.
ListSettings& CWindowList::Change(Refresh kind) {
    m_parts->refresh.Changed(kind);
    return m_parts->look.settings;
}

void CWindowList::FontChanged() {
    // Kept fonts have to go before the next layout, or it would measure with the old ones.
    m_parts->texts.ForgetFonts();
    m_parts->refresh.Changed(Refresh::Layout);
}

void CWindowList::SetSkins(APPEARANCE::CSkinApps& skins) {
    m_parts->skins = &skins;
    m_parts->look.elements = &skins;
    SetSkinMessages(&skins);
    // The scroll bars are windows with a look of their own, so each one needs the skins as well.
    for (OVSCROLLBAR::CWindowScrollBar* bar : m_parts->scroller.Bars().All()) {
        bar->SetSkinMessages(&skins);
        bar->Change().elements = &skins;
    }
}

void CWindowList::SkinsChanged() {
    m_parts->look.picture.Update();
    // Only an appearance that names an element of the skin depends on the skins; the system's own
    // borders can stay as they are.
    if (ColourIdentifier(m_parts->look.settings.appearance)) ShowBorder();
    for (OVSCROLLBAR::CWindowScrollBar* bar : m_parts->scroller.Bars().All()) bar->Change();
    m_chart.SkinsChanged();
    m_parts->refresh.Changed(Refresh::Layout);
}

void CWindowList::SetRightToLeft(bool rightToLeft) {
    // Without this return, setting the same direction twice would turn the columns again and lose
    // the place scrolled to.
    if (m_parts->look.settings.rightToLeft == rightToLeft) return;
    const CRefreshScope refresh(m_parts->refresh, Refresh::Layout);
    ListSettings& settings = Change(Refresh::Layout);
    // The chart changes sides with the direction, whatever chartOnLeft was before.
    settings.rightToLeft = settings.chartOnLeft = rightToLeft;
    TurnColumns(m_parts->model.columns, rightToLeft);
    ScrollPlace place = m_parts->layout.Position().Here();
    // A list read from the right begins at its right end, which is the greatest position of the
    // horizontal bar; read from the left it begins at 0. The row scrolled to is kept, since only
    // the column of the place is replaced.
    place.column = rightToLeft ? m_parts->layout.Bar(ovHScroll).maxPosition : 0;
    m_parts->scroller.SetPlace(place);
}

void CWindowList::SetAppearance(long appearance) {
    m_parts->look.settings.appearance = appearance;
    ShowBorder();
}

void CWindowList::SetBorderStyle(long style) {
    m_parts->look.settings.borderStyle = style;
    ShowBorder();
}

// The system draws the usual borders, an element of the skin all others.
void CWindowList::ShowBorder() {
    const HWND window = GetWindow();
    if (!window) return;
    // The border style counts only when the appearance is None2: any style but 0 then gives the
    // flat border. With another appearance the style is ignored. Without a window nothing is done
    // here, and Open calls this again.
    const long appearance = m_parts->look.settings.appearance;
    Frame().SetFrame(m_parts->look.elements, appearance);
    ::ShowBorder(window, appearance == None2 && m_parts->look.settings.borderStyle ? long{Flat} : appearance);
}

std::shared_ptr<const CaptionLink> CWindowList::AnchorFromPoint(POINT point) {
    if (!IsWindowEnabled(GetWindow())) return nullptr;
    // The chart counts from its own corner. With its left at 400 and its top at 30, the point
    // (500, 40) is passed on as (100, 10).
    if (const RECT& chart = m_parts->layout.Areas().chart; PtInRect(&chart, point)) {
        return m_chart.LinkAt({point.x - chart.left, point.y - chart.top});
    }
    const HitInfo hit = HitTest(point);
    // A link in a disabled cell counts as none, so it can't be clicked.
    return hit.cell && hit.cell->IsEnabled() ? hit.link : nullptr;
}

void CWindowList::ClickAnchor(const CaptionLink& link) {
    m_parts->look.captions.Anchors().MarkVisited(link.id);
    m_parts->refresh.Changed(Refresh::Rows);
    m_notifications.OnAnchorClick(link.id, link.options);
}

HitInfo CWindowList::HitTest(POINT point) {
    // The top and bottom bands are tried before the scrolled rows, and the locked columns before
    // the scrolled ones. The first crossing of band and columns that holds the point gives the
    // answer, even if no item is found there.
    for (const RowBand band : {RowBand::Top, RowBand::Bottom, RowBand::Scrolled}) {
        const CRowGeometry rows = m_parts->layout.Rows(band);
        if (!PtInRect(&rows.Area(), point)) continue;
        // area is a copy, so its rect may be changed: it keeps the left and right of the columns
        // and takes the top and bottom of the band.
        for (ColumnArea area : {m_parts->layout.Columns().locked, m_parts->layout.Columns().scrolled}) {
            area.rect.top = rows.Area().top;
            area.rect.bottom = rows.Area().bottom;
            if (!PtInRect(&area.rect, point)) continue;
            const HitInfo hit = HitTestRows(m_parts->texts, rows, area, point);
            const bool isGone = hit.item && !hit.item->GetHandle();  // a handler asked for its caption removed it
            return isGone ? HitInfo() : hit;
        }
    }
    return {};
}

RECT CWindowList::GetItemRect(const CWindowListItem& item) {
    const std::optional<CRowGeometry> rows = FindRowsWith(m_parts->layout, item);
    if (!rows) return {};
    // Of can be dereferenced without a check, because FindRowsWith returned the very band that has
    // this item.
    const RowSpan& row = *rows->Of(item);
    return {rows->Area().left, row.top, rows->Area().right, row.Bottom()};
}

RowPlace CWindowList::GetRowPlace(const CWindowListItem& item) {
    const std::optional<CRowGeometry> rows = FindRowsWith(m_parts->layout, item);
    if (!rows) return RowPlace::Outside;
    return rows->IsWhole(*rows->Of(item)) ? RowPlace::Inside : RowPlace::PartlyInside;
}

std::vector<CWindowListItem*> CWindowList::GetRowsInView(RowPlace least) {
    // Rows in the top and bottom bands are not part of the answer.
    const CRowGeometry rows = m_parts->layout.Rows(RowBand::Scrolled);
    std::vector<CWindowListItem*> inView;
    for (const RowSpan& row : rows.Rows()) {
        // With PartlyInside, a row cut off at the edge counts too; with Inside it must be seen
        // whole.
        if (least < RowPlace::Inside || rows.IsWhole(row)) inView.push_back(row.item);
    }
    return inView;
}

std::optional<LRESULT> CWindowList::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    const long appearance = m_parts->look.settings.appearance;
    // The border goes first; only messages it has no answer for reach the list itself.
    if (const auto answer = AnswerForBorder(GetWindow(), appearance, message, wParam, lParam)) return answer;
    // This reference keeps the holder alive until the message is done, even when a handler
    // releases the last other one.
    const ComPtr<IUnknown> holder = m_notifications.Holder();
    PROTECTDELETEDOBJECT protect;  // measuring and painting may fire events too
    switch (message) {
        case WM_PAINT:
            OnPaint();
            return 0;
        case WM_PRINTCLIENT: {
            RECT client;
            GetClientRect(GetWindow(), &client);
            m_notifications.OnPrint(reinterpret_cast<HDC>(wParam), client);
            return 0;
        }
        case WM_ERASEBKGND:
            // Says that the background is done. OnPaint copies a finished picture over it, so
            // erasing first would only flicker.
            return 1;
        case WM_SIZE:
            OnSize();
            return 0;
        case WM_HSCROLL:
        case WM_VSCROLL:
            // If the editor doesn't let itself be interrupted, the list stays where it is.
            if (!m_parts->input.Editor().Interrupt()) return 0;
            m_parts->scroller.OnScrollBar(message == WM_HSCROLL ? ovHScroll : ovVScroll, LOWORD(wParam));
            return 0;
        case WM_COMMAND:
        case WM_CTLCOLOREDIT:
        case WM_CTLCOLORSTATIC:
            // Controls send these to their parent window, so the filter prompt gets its own back
            // from here.
            return m_parts->filterBar.Prompt().OnParentMessage(message, wParam, lParam);
        case WM_GETOBJECT:
            return AnswerScreenReader(wParam, lParam, [this] { return MakeListTree(*this); });
        case WM_MOUSEACTIVATE:  // what has dropped down keeps the focus until the press has found its aim
            if (!Editing().HasWindow(GetFocus()) || IsChild(GetWindow(), GetFocus())) return std::nullopt;
            return MA_NOACTIVATE;
        case WM_GETFONT:
            return reinterpret_cast<LRESULT>(m_parts->look.Font());
        case WM_GETDLGCODE:
            // Asks a dialog to leave arrow keys and characters to the list instead of moving
            // between controls with them.
            return DLGC_WANTARROWS | DLGC_WANTCHARS;
        case WM_SETFOCUS:
            // wParam is the window that loses the focus. If the prompt takes the focus back, the
            // list acts as if it had never got it: no repaint, no announcement.
            if (m_parts->filterBar.Prompt().TakeFocusBack(reinterpret_cast<HWND>(wParam))) return 0;
            [[fallthrough]];
        case WM_KILLFOCUS:
            m_parts->refresh.Changed(Refresh::Paint);  // the selection looks different
            if (message == WM_SETFOCUS) AnnounceFocus(*this);
            // With WM_KILLFOCUS, wParam is the window that gets the focus, so in both cases the
            // input hears which window has it afterwards.
            m_parts->input.TellFocus(message == WM_SETFOCUS ? GetWindow() : reinterpret_cast<HWND>(wParam));
            return 0;
        case WM_SETTINGCHANGE:
            WatchCountry();
            return 0;
        case WM_SYSCOLORCHANGE:
        case WM_THEMECHANGED:
        case WM_DPICHANGED_AFTERPARENT:
            // Themes and caches are cleared before SkinsChanged, which asks for a new layout that
            // must not use the old ones.
            Themes().OnThemeChanged();
            if (m_parts->skins) m_parts->skins->ClearCaches();
            SkinsChanged();
            return 0;
        case WM_DESTROY:
            // Finish may fail or leave the editor open. The window ends regardless, so what is
            // still open then is discarded.
            if (!m_parts->input.Editor().Finish() || Editing().IsOpen()) Editing().Discard();
            m_parts->input.TypedAhead().Forget();
            m_parts->refresh.SetWindow(nullptr);
            m_parts->header.FloatBar().DestroyWindow();
            m_parts->picture.reset();
            // With no answer given, the usual handling of WM_DESTROY still takes place.
            return std::nullopt;
        case message::ApplyShowChildren:
            m_parts->refresh.ApplyShowChildren();
            return 0;
        case message::ApplyMoveChildren:
            m_parts->refresh.ApplyMoveChildren();
            return 0;
    }
    if (message == message::Refresh) {
        OnRefresh();
        return 0;
    }
    if (message == message::ScrollClick) {
        const HWND sender = reinterpret_cast<HWND>(lParam);
        // The chart may have no scroll bar, and two nulls would be equal, so a null sender is
        // ruled out first.
        const bool isOfChart = sender && sender == m_chart.ScrollBar();
        const auto bar = isOfChart ? std::optional(ovHChartScroll) : m_parts->scroller.Bars().Find(sender);
        if (bar) m_notifications.OnScrollButtonClick(*bar, static_cast<ScrollPartEnum>(wParam));
        return 0;
    }
    if (message == message::EditOpen) {
        m_parts->input.Editor().OnOpen(wParam);
        return 0;
    }
    if (message == message::EditClose) {
        m_parts->input.Editor().Finish();
        return 0;
    }
    if (message == message::RefreshItem) {
        // The message carries a handle and not a pointer, as the item may have been removed in the
        // meantime; it is then not found and nothing is done.
        if (CWindowListItem* item = m_parts->model.items.FindItem(lParam)) m_parts->modelEvents.RefreshItem(*item);
        return 0;
    }
    return m_parts->input.OnMessage(message, wParam, lParam);
}

void CWindowList::OnSize() {
    RECT client;
    GetClientRect(GetWindow(), &client);
    // Called once before and once after SetClient, to compare the widths. A list of 300 and a
    // chart of 200 make 500; if the window grows by 60, the chart is told Widen(500, 560). If only
    // the height changes, it isn't asked.
    const auto widthOfBoth = [&] { return Width(m_parts->layout.Areas().list) + Width(m_parts->layout.Areas().chart); };
    const long before = widthOfBoth();
    m_parts->layout.SetClient({client.right, client.bottom});
    const long now = widthOfBoth();
    if (now != before && m_chart.Widen(before, now)) m_parts->refresh.Changed(Refresh::Rows);
    PlaceWindows();
}

void CWindowList::PlaceWindows() {
    m_chart.Place(m_parts->layout.Areas().chart);
    InvalidateRect(GetWindow(), nullptr, FALSE);
    // Steps below may run handlers of the host that end the window. Nothing that belongs to it may
    // be placed after that, hence the repeated checks.
    const CWindowWatch window(*this);
    StayInShownColumns();  // the layout has settled which they are
    if (window.IsGone()) return;
    m_parts->filterBar.Prompt().Place();
    if (window.IsGone()) return;
    m_parts->scroller.ShowBars();
    if (window.IsGone()) return;
    m_parts->header.FloatBar().Update();
    m_parts->itemHosts.Place();
    if (window.IsGone()) return;
    Editing().OnLayout();
    if (!window.IsGone()) m_chart.LaidOut();
    // The host hears of a new arrangement last, when the windows already stand in their places.
    if (!window.IsGone()) TellArrangement();
}

void CWindowList::StayInShownColumns() {
    const CWindowListColumns& columns = m_parts->model.columns;
    // Gives the column to use in place of a hidden one: the next visible, or else the first
    // visible. With columns 0, 1 and 2 shown in that order, a hidden 1 leads to 2 and a hidden 2
    // leads round to 0. An index without a column, or with none visible at all, is returned
    // unchanged.
    const auto findShown = [&](long index) {
        const CWindowListColumnInfo* column = columns.GetColumn(index);
        if (!column || FindShownColumn(m_parts->look, *column).visible) return index;
        const CWindowListColumnInfo* next = columns.NextVisible(column);
        return next || (next = columns.NextVisible(nullptr)) ? next->GetIndex() : index;
    };
    CWindowListItems& items = m_parts->model.items;
    const long searched = items.settings.searchColumn, shown = findShown(searched);
    if (shown != searched) items.settings.searchColumn = shown;
    items.Focus().PassToColumn(findShown(items.Focus().GetColumn()));
}

CWindowList::Arrangement CWindowList::GetArrangement() {
    Arrangement arrangement = {.hasColumns = m_parts->model.columns.GetCount() > 0};
    // Locked columns come first, then the scrolled ones, each in the order shown. A moved column
    // therefore makes a difference even at the same widths: (0, 80), (1, 50) becomes (1, 50), (0,
    // 80).
    for (const ColumnArea* area : {&m_parts->layout.Columns().locked, &m_parts->layout.Columns().scrolled}) {
        for (const ShownColumn& column : area->all) arrangement.widths.push_back({column.index, column.width});
    }
    for (const SortKey& key : m_parts->model.items.SortKeys().Keys()) arrangement.keys.push_back(key.column);
    return arrangement;
}

// Whoever moved or sized the columns, or chose others to sort by.
void CWindowList::TellArrangement() {
    Arrangement arrangement = GetArrangement();
    // Read before the arrangement is replaced. The first one that has columns is noted without
    // telling the host, as there was nothing before it that could have changed.
    const bool isFirst = !m_parts->arrangement.hasColumns;
    // While a header is being resized nothing is noted, so the difference remains and is told once
    // by a later layout, not at each step of the mouse.
    if (arrangement == m_parts->arrangement || m_parts->header.IsResizing()) return;
    m_parts->arrangement = std::move(arrangement);
    if (!isFirst) m_notifications.OnLayoutChanged();
}

void CWindowList::TellRearranged() {
    // Noting the arrangement first keeps the next PlaceWindows from telling the same change a
    // second time.
    m_parts->arrangement = GetArrangement();
    m_notifications.OnLayoutChanged();
}

// The system tells top-level windows alone, and not every host passes it on: it is seen before anything is painted.
void CWindowList::WatchCountry() { m_parts->model.filter.FollowCountry(); }

void CWindowList::OnRefresh() {
    const CWindowWatch window(*this);
    WatchCountry();
    m_parts->modelEvents.TellFocus();
    // Sorting comes before the changed rows are taken, so that what it changes is dealt with in
    // this same refresh.
    SortByChangedKeys(m_parts->model.items);
    if (window.IsGone()) return;
    const std::vector<ChangedRow> rows = m_parts->refresh.TakeRows();
    if (m_parts->refresh.TakeChart()) m_chart.Invalidate();
    // Rows are listed here when they alone have changed; the full layout below is then skipped.
    // RepaintRows asks for another refresh itself if it finds that this isn't enough.
    if (!rows.empty()) {
        RepaintRows(rows);
        return m_notifications.OnLaidOut();
    }
    // Smaller changes keep the conditional formats that were read. From Layout upwards all are
    // dropped, before the steps below measure rows with them.
    if (m_parts->refresh.TakeChanges(m_parts->formatted) >= Refresh::Layout) m_parts->model.formats.ClearAll();
    m_parts->scroller.ShowOpened();
    if (!window.IsGone()) PlaceWindows();
    if (window.IsGone()) return;
    // Screen readers are told after the layout, so that they find the new rows if they ask at
    // once.
    if (m_parts->refresh.TakeChanges(m_parts->told) >= Refresh::Rows) Announce(GetWindow(), EVENT_OBJECT_REORDER);
    m_notifications.OnLaidOut();
}

// A row that needs another height now moves all below it, and a text that makes its column wider the columns beside it.
void CWindowList::RepaintRows(const std::vector<ChangedRow>& rows) {
    // Widths or order that no longer match what was noted mean that more than these rows must be
    // drawn, so a full refresh is asked for instead.
    if (GetArrangement() != m_parts->arrangement) return m_parts->refresh.Changed(Refresh::Rows);
    for (const auto& [handle, height, isInList, isInChart] : rows) {
        CWindowListItem* item = m_parts->model.items.FindItem(handle);
        // The row may have been removed since it was recorded.
        if (!item) continue;
        m_parts->layout.FitRow(*item);
        // height is the one recorded with the change, and FitRow has just brought item->height up
        // to date. If a row of 20 now needs 36, all rows below it move by 16 and repainting it
        // alone would leave them wrong.
        if (item->height != height) return m_parts->refresh.Changed(Refresh::Rows);
        if (isInChart) m_chart.RepaintRow(*item);
        const RECT rect = GetItemRect(*item);
        // The rectangle is empty for a row out of view, and InvalidateRect is then not needed.
        if (isInList && !IsRectEmpty(&rect)) InvalidateRect(GetWindow(), &rect, FALSE);
    }
    Editing().OnLayout();  // the cell may look different
}

// While the lock is held the window keeps its picture; the refresh that follows paints it all.
void CWindowList::OnPaint() {
    WatchCountry();
    PAINTSTRUCT paint;
    const HDC dc = BeginPaint(GetWindow(), &paint);
    const RECT& part = paint.rcPaint;
    m_chart.ArrangeRows();
    if (dc && !m_parts->refresh.IsRefreshLocked() && !IsRectEmpty(&part)) {
        // Taken for the while: what computes a caption may let the window paint again, or end.
        std::unique_ptr<CMemoryContext> picture = std::move(m_parts->picture);
        const SIZE client = m_parts->layout.GetClient();
        // There is no picture at the first paint, after the window has ended, or while an outer
        // paint has taken it; a new one is made then, as after a change of size.
        if (!picture || picture->Width() != client.cx || picture->Height() != client.cy) {
            picture = std::make_unique<CMemoryContext>(client.cx, client.cy);
        }
        UseFont(*picture, m_parts->look.Font());  // it stays
        {
            // These scopes end at the closing brace, before the picture is copied: the clipping to
            // the part being painted must not stay on a picture that is kept for the next time.
            const CFastPatterns fast(*picture);
            const CListScroller::CPainting painting(m_parts->scroller);
            const CIntersectClipRect onlyPart(*picture, part);
            PaintList(*picture, m_parts->layout, m_parts->look, m_parts->texts, m_parts->scroller.PatternShift());
            PaintAboveChart(*picture, m_parts->layout.Areas(), m_parts->look, m_parts->header.settings);
        }
        // The chart gets ready before the list is copied and is shown right after, so that the
        // rows of both change on the screen together.
        m_chart.Prepare();
        BitBlt(dc, part.left, part.top, Width(part), Height(part), *picture, part.left, part.top, SRCCOPY);
        m_chart.Show();
        // If a handler has ended the window during the painting, WM_DESTROY has already dropped
        // the kept picture, and this one must not take its place.
        if (GetWindow()) m_parts->picture = std::move(picture);
    }
    EndPaint(GetWindow(), &paint);
    m_parts->itemHosts.Place();  // their rows may have been scrolled
}
