/*
 * Finds out by a hit test what the mouse means on the rows: the target of a press, the hot row and
 * link, the tooltip and the cursor. A column edge goes before all else, for the press as for the
 * cursor, so that the cursor shows what a press would do. The hot row and link are kept in the
 * window look, and a row is refreshed when it gains or loses one; OnLeave takes both back.
 */
#include "listwindow/input/row_mouse.h"

#include <algorithm>
#include <utility>

#include "cells/hit_test.h"
#include "cells/hover.h"
#include "listwindow/header/header_bar.h"
#include "listwindow/input/row_aim.h"
#include "listwindow/input/row_resize.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_tooltip.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/list_model.h"
#include "platform/drawing/shared_images.h"

// Not inside of a cell that spans it.
bool CRowMouse::IsOnColumnEdge(const HitInfo& hit, POINT point) const {
    constexpr long Reach = 3;
    // In a cell from 100 to 200, the points 104 to 196 are inside; only up to 103 and from 197 on
    // can an edge be meant.
    if (hit.cell && point.x > hit.rect.left + Reach && point.x < hit.rect.right - Reach) return false;
    return m_list.Header().ColumnWithEdgeAt(point);
}

std::unique_ptr<IPressAim> CRowMouse::AimAt(const MousePress& press) {
    const HitInfo hit = m_list.HitTest(press.point);
    const bool isPrimary = press.button == MouseButton::Primary;
    if (isPrimary && IsOnColumnEdge(hit, press.point)) return m_list.Header().AimAt(press);
    return std::make_unique<CRowAim>(m_list, m_editor, hit, press.point);
}

void CRowMouse::OnHover(POINT point) {
    const ListSettings& settings = m_list.Look().settings;
    const HitInfo hit = m_list.HitTest(point);
    const bool showsHot = settings.hotBackColor || settings.hotForeColor;
    // With the primary button down no row becomes hot, but a link still does.
    ShowHot(showsHot && !m_list.MouseAndKeys().IsButtonDown(MouseButton::Primary) ? hit.item : nullptr,
            IsHyperLink(hit) ? hit.cell : nullptr);
    ShowToolTip(hit, point);
}

void CRowMouse::ShowHot(const CWindowListItem* item, CWindowListCell* link) {
    CWindowLook& look = m_list.Look();
    CWindowListItems& items = m_list.Model().items;
    const auto refresh = [&](HITEM handle) {
        if (CWindowListItem* found = handle ? items.FindItem(handle) : nullptr) items.RowRefresh().RefreshItem(*found);
    };
    if (const CWindowListItem* before = std::exchange(look.hotItem, item); before != item) {
        if (before) refresh(before->GetHandle());
        if (item) refresh(item->GetHandle());
    }
    if (std::exchange(look.hotLink, link) != link) {
        // The row of the former link is remembered by handle, so its cell needn't exist any more.
        // This line stores the new handle and refreshes the old row, the next one refreshes the
        // new row; a handle of 0 refreshes nothing.
        refresh(std::exchange(m_linkItem, link ? link->GetItem().GetHandle() : 0));
        refresh(m_linkItem);
    }
}

void CRowMouse::ShowToolTip(const HitInfo& hit, POINT point) {
    if (!hit.cell) return m_list.ToolTip().Leave();
    // What a closed editor has to show at this point goes before the tooltip of the cell.
    if (m_list.Look().ClosedCells().ShowToolTip(*hit.cell, point)) return;
    constexpr long Distance = 4;
    // Text may run on beyond the list: if it ends at 250 and the list at 200, the tooltip starts
    // at 204.
    const long right = std::min(hit.text.right, m_list.Layout().Areas().list.right);
    m_list.ToolTip().Show(ToolTipOf(hit), {NameOf(*hit.cell), hit.rect, {right + Distance, hit.rect.top}});
}

void CRowMouse::OnLeave() {
    ShowHot(nullptr, nullptr);
    m_list.ToolTip().Leave();
}

HCURSOR CRowMouse::CursorAt(POINT point) {
    const HitInfo hit = m_list.HitTest(point);
    if (IsOnColumnEdge(hit, point)) return m_list.Header().CursorAt(point);
    if (FindRowEdge(m_list, point)) return GetSharedCursor(SharedCursor::SplitRows);
    return IsLink(hit) ? GetSharedCursor(SharedCursor::Hand) : nullptr;
}
