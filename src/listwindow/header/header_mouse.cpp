// What the mouse does on the column header.
#include <algorithm>
#include <memory>
#include <utility>
#include <vector>

#include "cells/column_area.h"
#include "cells/list_look.h"
#include "listwindow/header/column_drag.h"
#include "listwindow/header/column_resize.h"
#include "listwindow/header/header_bar.h"
#include "listwindow/header/header_press.h"
#include "listwindow/header/resize_line.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_tooltip.h"
#include "model/column_tree.h"
#include "model/columns.h"
#include "model/items.h"
#include "model/list_owner.h"
#include "platform/drawing/shared_images.h"
#include "platform/refresh.h"
#include "platform/window/mouse_loop.h"
#include "platform/window/window.h"

// The result points into the given places, so these must outlive it.
const HeaderPlace* CHeaderBar::EdgeAt(const CHeaderPlaces& places, POINT point) const {
    const ListAreas& areas = m_list.layout.Areas();
    const bool isInHeader = PtInRect(&areas.header, point) && settings.appearance != None2;
    // The host may let the edges reach down through the rows.
    const bool isBelow =
        m_list.look.Settings().columnsAllowSizing && PtInRect(&areas.list, point) && point.y >= areas.header.bottom;
    return isInHeader || isBelow ? places.EdgeAt(point.x, m_list.look.Settings()) : nullptr;
}

// Hands out the column instead of its place, since the places end with this call.
CWindowListColumnInfo* CHeaderBar::ColumnWithEdgeAt(POINT point) const {
    const CHeaderPlaces places = Places();
    const HeaderPlace* edge = EdgeAt(places, point);
    return edge ? edge->column : nullptr;
}

// A column that sets its own width gets no sizing cursor, in line with AimAt, which does not let
// it be pulled either.
HCURSOR CHeaderBar::CursorAt(POINT point) {
    const CWindowListColumnInfo* column = ColumnWithEdgeAt(point);
    return column && !column->widthAutoResize ? GetSharedCursor(SharedCursor::SplitColumns) : nullptr;
}

void CHeaderBar::OnHover(POINT point) {
    const bool canBeHot = !m_list.input.IsButtonDown(MouseButton::Primary) && ShowsHotHeader(Style());
    const CWindowListColumnInfo* column = canBeHot ? ColumnAt(point) : nullptr;
    // An index of -1 stands for no hot header; disabled columns count as none.
    SetHotColumn(column && column->enabled ? column->GetIndex() : -1);
    ShowToolTip(point);
}

void CHeaderBar::OnLeave() {
    SetHotColumn(-1);
    m_list.toolTip.Leave();
}

void CHeaderBar::ShowToolTip(POINT point) {
    const CHeaderPlaces places = Places();
    const HeaderPlace* place = places.At(point);
    if (!place) return m_list.toolTip.Leave();
    // A header partly scrolled out has its tip at the edge of the view: with the header starting
    // at -40 and its area at 0, the tip starts at 0.
    const long left = std::max(place->rect.left, place->area.left);
    m_list.toolTip.Show({.caption = ToolTipAt(point)},
                        {{0, place->column->GetIndex()}, place->rect, {left, place->rect.bottom}});
}

void CHeaderBar::SetHotColumn(long column) {
    // The mouse moves often within one header, so only a change repaints.
    if (std::exchange(m_hotColumn, column) != column) Repaint();
}

// What a press would do is decided here but done later, when the aim is called. The places are
// gone by then, so the aim holds shared columns and no pointers into them. An edge goes before the
// header under it, except that a single press on the edge of a column that sets its own width
// falls through to the header.
std::unique_ptr<IPressAim> CHeaderBar::AimAt(const MousePress& press) {
    if (press.button != MouseButton::Primary) return nullptr;
    const CHeaderPlaces places = Places();
    const HeaderPlace* edge = EdgeAt(places, press.point);
    // With Ctrl the whole header is meant, even where a format divides it into the fields of
    // several columns.
    const HeaderPlace* header = press.keys.ctrl ? places.WholeAt(press.point) : places.At(press.point);
    const SharedColumn pulled = edge ? Share(m_list, *edge->column) : nullptr;
    const auto push = header ? FindPush(places, *header, press) : std::function<void()>();
    return MakeAim([this, pulled, push](const MousePress& press) {
        SetHotColumn(-1);
        if (pulled && press.isSecond) return FitToContent(*pulled, press.keys);
        if (pulled && !pulled->widthAutoResize) return Resize(*pulled, press.point.x);
        if (push) push();
    });
}

// Tries the expand button, then the filter button, then the header itself, and returns the action
// for later. Handlers may change the column before it runs, so the buttons' actions ask
// CanBePressed when they run, not here.
std::function<void()> CHeaderBar::FindPush(const CHeaderPlaces& places, const HeaderPlace& place,
                                           const MousePress& press) {
    const SharedColumn column = Share(m_list, *place.column);
    if (!column) return {};  // a handler removed it while the list was laid out
    const HeaderCell cell = {.column = *place.column, .rect = place.rect, .isExpanded = place.isExpanded};
    if (IsOnExpandButton(Style(), cell, press.point)) {
        return [this, column] {
            if (!CanBePressed(*column)) return;
            CWindowListColumns& columns = *column->GetColumns();
            const CRefreshScope refresh(m_list.refresh, Refresh::Order);
            // The state is read anew instead of taken from the place, which may be out of date by
            // now.
            ExpandColumn(columns, column->GetIndex(), !CColumnTree(columns).IsExpanded(column->GetIndex()));
        };
    }
    if (IsOnFilterButton(Style(), cell, press.point)) {
        return [this, column] {
            if (CanBePressed(*column)) m_list.showFilter(*column, RectOf(*column));
        };
    }
    RECT inView;
    IntersectRect(&inView, &place.rect, &place.area);
    const auto show = [this, column](bool isPressed) {
        m_pressed = isPressed ? column.get() : nullptr;
        Repaint();
    };
    // The addresses tell whether the place is a field within a format or a whole header, so it
    // must come from these very places and not from a copy.
    const GrabbedHeader grabbed = places.PartAt(press.point) == &place ? GrabbedHeader::Part : GrabbedHeader::Whole;
    const auto drag = [=, this] { DragColumn(m_list, *this, {column, inView, grabbed}); };
    const HeaderPress header = {column, inView, press.keys.shift, show, drag, settings.sortBar.isVisible};
    // A column that was already not visible when the header was found can still be pressed; only
    // one hidden since then is left alone.
    return [this, header, wasVisible = column->visible] {
        if (header.column->visible || !wasVisible) TrackHeader(m_list, header);  // no host has hidden it
    };
}

// Runs its own mouse loop until the pull ends. The start is the x of the press in client
// coordinates, and each step passes the whole distance from there, not the distance since the last
// step.
void CHeaderBar::Resize(CWindowListColumnInfo& column, long start) {
    const ListSettings& list = m_list.look.Settings();
    const ListAreas& areas = m_list.layout.Areas();
    const HWND handle = m_list.window.GetWindow();
    const CWindowWatch window(m_list.window);
    // Kept for the whole method, as the place found below points into it.
    const CHeaderPlaces standing = Places();
    const auto place = std::ranges::find(standing.InView(), &column, &HeaderPlace::column);
    if (place == standing.InView().end() || !column.GetColumns()) return;  // a handler hid or removed it

    const bool pullsLeft = CHeaderPlaces::PullsLeftEdge(list);
    CColumnResize resize(column, list.columnAutoResize);
    std::optional<CResizeLine> line;
    // Columns that do not resize contiguously show a line over the rows during the pull, while
    // refreshing stays locked. The others have no line, and their rows may follow at once.
    if (!column.defaults.GetBool(ovColumnResizeContiguously)) {
        const RECT rows = {areas.list.left, areas.lockedTop.top, areas.list.right, areas.lockedBottom.bottom};
        line.emplace(handle, rows, pullsLeft ? place->foot.right : place->foot.left);
        m_list.refresh.LockRefresh();  // the rows follow in the end
    }
    const auto pull = [&](POINT cursor) {
        ScreenToClient(handle, &cursor);
        // From a start at 200, a cursor at 230 widens by 30 when the right edge is pulled; with
        // the left edge a cursor at 170 does the same.
        resize.PullBy(pullsLeft ? start - cursor.x : cursor.x - start);
        if (!line) return false;
        Repaint();
        // The pull has moved the headers, so the edge is looked up again; the column may have none
        // any more.
        const CHeaderPlaces places = Places();
        if (const HeaderPlace* now = places.Find(column)) line->ShowEdge(pullsLeft ? now->foot.left : now->foot.right);
        return false;
    };
    m_isResizing = true;
    const MouseLoopResult loop = CaptureMouseLoop({.window = handle, .step = pull}, m_list.input);
    // Handlers can delete the window during the loop, and this object's members must not be
    // touched after that.
    if (window.IsDeleted()) return;
    m_isResizing = false;
    loop.completed ? KeepLockedEdges(column) : resize.Undo();
    // Without a line nothing was locked before the loop, so this gives the unlocking below its
    // counterpart.
    if (!line) m_list.refresh.LockRefresh();  // the host hears of the new layout in the end
    m_list.refresh.UnlockRefresh(Refresh::Rows);
}

// Ctrl fits the columns behind it too, and Shift all.
void CHeaderBar::FitToContent(CWindowListColumnInfo& edge, HeldKeys keys) {
    if (!edge.GetColumns() || !edge.formatLevel.empty()) return;

    struct Fit {
        std::shared_ptr<CWindowListColumnInfo> column;
        long width;
    };
    // All widths are measured before the first is set. Handlers may remove columns meanwhile, so
    // each is held by a shared pointer and those without a list are skipped afterwards.
    std::vector<Fit> fits;
    const CWindowListItems& items = m_list.look.Items();
    const CWindowListColumns& columns = items.GetColumns();
    // Shift starts at the first sizable column; otherwise the walk starts at the pulled one and,
    // without Ctrl, ends there.
    for (auto* column = keys.shift ? columns.NextSizable(nullptr) : &edge; column;
         column = columns.NextSizable(column)) {
        fits.push_back({columns.Share(column->GetIndex()), 0});
        if (!keys.shift && !keys.ctrl) break;
    }

    // Computed cells ask the host.
    const CWindowWatch window(m_list.window);
    for (Fit& fit : fits) {
        fit.width = m_list.layout.MeasureContentInView(*fit.column);
        if (window.IsGone()) return;
    }
    const CRefreshScope refresh(m_list.refresh, Refresh::Rows);
    for (const Fit& fit : fits) {
        if (!fit.column->GetColumns()) continue;
        FitColumn(*fit.column, fit.width, m_list.look.Settings().columnAutoResize);
        KeepLockedEdges(*fit.column);
    }
}

// Locked columns do not scroll, so one wider than the list would have its edge out of reach. This
// narrows a column until the last locked edge lies three pixels inside the list.
void CHeaderBar::KeepLockedEdges(CWindowListColumnInfo& changed) {
    constexpr long Reach = 3;
    const ColumnArea& locked = m_list.layout.Columns().locked;
    // Locked columns of 320 in a list of 300 exceed by 320 + 3 - 300 = 23, so a column of 120
    // shrinks to 97. One of 20 stops at 3, and some excess remains.
    const long excess = locked.TotalWidth() + Reach - Width(m_list.layout.Areas().list);
    if (m_list.look.Settings().columnAutoResize || locked.all.empty() || excess <= 0) return;
    const auto widest = std::ranges::max_element(locked.all, {}, &ShownColumn::width);
    // If the changed column is not locked itself, the widest locked one gives way. The test for an
    // empty area above makes sure there is one.
    CWindowListColumnInfo& column = locked.Find(changed.GetIndex()) ? changed : *widest->column;
    if (column.GetColumns()) column.GetColumns()->SetWidth(column, std::max(ShownWidth(column.width) - excess, Reach));
}
