// What the mouse does on the column header.
#include <memory>
#include <utility>
#include <vector>

#include "listwindow/header/column_drag.h"
#include "listwindow/header/column_resize.h"
#include "listwindow/header/header_bar.h"
#include "listwindow/header/header_press.h"
#include "listwindow/header/resize_line.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_look.h"
#include "model/columns.h"
#include "model/items.h"
#include "model/list_owner.h"
#include "platform/drawing/shared_images.h"
#include "platform/refresh.h"
#include "platform/window/mouse_loop.h"
#include "platform/window/window.h"

static bool IsKeyDown(int key) {
    return GetKeyState(key) < 0;
}

const HeaderPlace* CHeaderBar::EdgeAt(const CHeaderPlaces& places, POINT point) const {
    const RECT& band = m_list.layout.Areas().header;
    if (!PtInRect(&band, point) || settings.appearance == None2) return nullptr;
    return places.EdgeAt(point.x, m_list.look.Settings());
}

CWindowListColumnInfo* CHeaderBar::ColumnWithEdgeAt(POINT point) const {
    const CHeaderPlaces places = Places();
    const HeaderPlace* edge = EdgeAt(places, point);
    return edge ? edge->column : nullptr;
}

bool CHeaderBar::ShowCursor(POINT point) const {
    if (!PtInRect(&m_list.layout.Areas().header, point)) return false;  // most moves are over the rows
    const CHeaderPlaces places = Places();
    const HeaderPlace* edge = EdgeAt(places, point);
    if (!edge || edge->column->widthAutoResize) return false;
    SetCursor(GetSharedCursor(SharedCursor::SplitColumns));
    return true;
}

void CHeaderBar::OnMouseMove(std::optional<POINT> point) {
    const bool canBeHot = point && !IsKeyDown(VK_LBUTTON) && ShowsHotHeader(Style());
    const CWindowListColumnInfo* column = canBeHot ? ColumnAt(*point) : nullptr;
    const long hot = column && column->enabled ? column->GetIndex() : -1;
    if (std::exchange(m_hotColumn, hot) == hot) return;
    Repaint();
    TRACKMOUSEEVENT leave = {sizeof(leave), TME_LEAVE, m_list.window.GetWindow(), 0};
    if (hot >= 0) TrackMouseEvent(&leave);
}

void CHeaderBar::OnLButtonDown(POINT point, const RECT& band, const ColumnAreas& columns) {
    OnMouseMove({});
    const CHeaderPlaces places = Places(band, columns);
    const HeaderPlace* edge = EdgeAt(places, point);
    if (edge && !edge->column->widthAutoResize) return Resize(*edge, point.x);

    const HeaderPlace* place = places.At(point);
    if (!place || !place->column->enabled) return;
    RECT inView;
    IntersectRect(&inView, &place->rect, &place->area);
    const long column = place->column->GetIndex();
    const auto show = [&](bool isPressed) {
        m_pressedColumn = isPressed ? column : -1;
        Repaint();
    };
    const auto drag = [&] { DragColumn(m_list, *this, {column, inView, false}); };
    TrackHeader(m_list, {column, inView, show, drag, settings.sortBar.isVisible});
}

void CHeaderBar::Resize(const HeaderPlace& place, long start) {
    CWindowListColumnInfo& column = *place.column;
    const ListSettings& list = m_list.look.Settings();
    const ListAreas& areas = m_list.layout.Areas();
    const HWND handle = m_list.window.GetWindow();
    const CWindowWatch window(m_list.window);

    CColumnResize resize(column, list.columnAutoResize);
    std::optional<CResizeLine> line;
    if (!column.defaults.GetBool(ovColumnResizeContiguously)) {
        const RECT rows = {areas.list.left, areas.lockedTop.top, areas.list.right, areas.lockedBottom.bottom};
        line.emplace(handle, rows, place.foot.left);
        m_list.refresh.LockRefresh();  // the rows follow in the end
    }
    const long direction = CHeaderPlaces::PullsLeftEdge(place, list) ? -1 : 1;
    const auto pull = [&](POINT cursor) {
        ScreenToClient(handle, &cursor);
        resize.PullBy(direction * (cursor.x - start));
        if (!line) return false;
        Repaint();
        const CHeaderPlaces places = Places();
        if (const HeaderPlace* now = places.Find(column)) line->ShowEdge(now->foot.right);
        return false;
    };
    const MouseLoopResult loop = CaptureMouseLoop({.window = handle, .step = pull});
    if (window.IsDeleted()) return;
    if (!loop.completed) resize.Undo();
    if (line) m_list.refresh.UnlockRefresh(1);
}

// Ctrl fits the columns behind it too, and Shift all.
void CHeaderBar::OnDoubleClick(POINT point) {
    const CHeaderPlaces places = Places();
    const HeaderPlace* edge = EdgeAt(places, point);
    if (!edge) return OnLButtonDown(point, m_list.layout.Areas().header, m_list.layout.Columns());
    if (!edge->column->formatLevel.empty()) return;

    struct Fit {
        std::shared_ptr<CWindowListColumnInfo> column;
        long width;
    };
    std::vector<Fit> fits;
    const CWindowListItems& items = m_list.look.Items();
    const CWindowListColumns& columns = items.GetColumns();
    const bool fitsAll = IsKeyDown(VK_SHIFT);
    for (auto* column = fitsAll ? columns.NextSizable(nullptr) : edge->column; column;
         column = columns.NextSizable(column)) {
        fits.push_back({columns.Share(column->GetIndex()), 0});
        if (!fitsAll && !IsKeyDown(VK_CONTROL)) break;
    }

    // Computed cells ask the host.
    const CWindowWatch window(m_list.window);
    for (Fit& fit : fits) {
        fit.width = items.GetOwner().GetContentWidth(*fit.column);
        if (window.IsGone()) return;
    }
    const CRefreshScope refresh(m_list.refresh, 1);
    for (const Fit& fit : fits) {
        if (fit.column->GetColumns()) FitColumn(*fit.column, fit.width, m_list.look.Settings().columnAutoResize);
    }
}
