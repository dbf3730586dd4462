/*
 * Turns the time that dragged data stays at one point into opening a parent and scrolling. It has
 * no timer of its own: Follow must be called again and again, also while the mouse is still, and
 * each call compares the times. A move by a single pixel starts the wait afresh. Expanding and
 * scrolling may end the window, so it is checked between the steps.
 */
#include "listwindow/dragging/hover_scroll.h"

#include "cells/hit_test.h"
#include "cells/tree_layout.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_scroller.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_scroller.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "listwindow/window_look.h"
#include "model/list_model.h"
#include "platform/dpi.h"

void CHoverScroll::Follow(CListWithChart& view, POINT point, DWORD now) {
    constexpr DWORD Opens = 32;
    if (point.x != m_point.x || point.y != m_point.y) {
        m_point = point;
        m_delay = Slowest;
        m_halved = m_scrolled = now;
        m_opened = 0;
        return;
    }
    // The delay halves about every 256 ms: 256, 128, 64, 32, 16. After nine halvings it is 0, and
    // every call then scrolls three steps. Unsigned subtraction stays right when the tick count
    // wraps around.
    if (now - m_halved > Slowest) {
        m_halved = now;
        m_delay /= 2;
    }
    CWindowList& list = view.List();
    const CWindowWatch window(list);
    if (m_delay < Opens) Open(list, point);
    if (window.IsGone() || now - m_scrolled < m_delay) return;
    m_scrolled = now;
    const int steps = m_delay ? 1 : 3;
    for (int i = 0; i < steps && !window.IsGone(); i++) {
        ScrollList(list, point);
        if (!window.IsGone()) ScrollChart(view, point);
    }
}

void CHoverScroll::Open(CWindowList& list, POINT point) {
    CWindowListItem* item = list.HitTest(point).item;
    if (!item || item->IsExpanded() || !HasChildrenToShow(*item)) return;
    // The handle is noted before asking, so a row that stays closed isn't asked again until the
    // mouse moves.
    const HITEM before = std::exchange(m_opened, item->GetHandle());
    if (before != m_opened) list.Model().items.Expand(*item, true);
}

void CHoverScroll::ScrollList(CWindowList& list, POINT point) {
    const RECT rows = list.Layout().Areas().rows;
    if (!PtInRect(&rows, point)) return;
    const int edge = DPIScaleY(list.Look().settings.defaultItemHeight);
    // In a corner both directions scroll, so the window is checked after the vertical step.
    const CWindowWatch window(list);
    if (point.y >= rows.bottom - edge) {
        list.Scroller().Scroll(ovScrollDown, 0);
    } else if (point.y < rows.top + edge) {
        list.Scroller().Scroll(ovScrollUp, 0);
    }
    if (window.IsGone()) return;
    if (point.x >= rows.right - edge) {
        list.Scroller().Scroll(ovScrollRight, 0);
    } else if (point.x < rows.left + edge) {
        list.Scroller().Scroll(ovScrollLeft, 0);
    }
}

void CHoverScroll::ScrollChart(CListWithChart& view, POINT point) {
    CWindowPane& chart = view.Chart();
    const RECT area = view.List().Layout().Areas().chart, body = chart.Areas().body;
    const POINT inChart = {point.x - area.left, point.y - area.top};
    if (!PtInRect(&area, point) || !PtInRect(&body, inChart)) return;
    // The sensitive edge is one time unit wide, the same distance that a step scrolls.
    const int edge = DPIScaleX(static_cast<int>(chart.time.scale.settings.unitWidth));
    if (inChart.x >= body.right - edge) {
        chart.Scroller().ScrollBy(1);
    } else if (inChart.x < body.left + edge) {
        chart.Scroller().ScrollBy(-1);
    }
}
