#include "listwindow/dragging/hover_scroll.h"

#include "listwindow/list_layout.h"
#include "listwindow/list_scroller.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "platform/dpi.h"

void CHoverScroll::Follow(CWindowList& list, POINT point, DWORD now) {
    if (point.x != m_point.x || point.y != m_point.y) {
        m_point = point;
        m_delay = Slowest;
        m_halved = m_scrolled = now;
        return;
    }
    if (now - m_halved > Slowest) {
        m_halved = now;
        m_delay /= 2;
    }
    const RECT rows = list.Layout().Areas().rows;
    if (now - m_scrolled < m_delay || !PtInRect(&rows, point)) return;
    m_scrolled = now;
    const int edge = DPIScaleY(list.Look().settings.defaultItemHeight);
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
