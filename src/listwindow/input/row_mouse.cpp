#include "listwindow/input/row_mouse.h"

#include "listwindow/input/row_press.h"
#include "listwindow/list_window.h"

void CRowMouse::OnPress(const MousePress& press) {
    if (press.button != MouseButton::Primary || press.isSecond) return;
    const HitInfo hit = m_list.HitTest(press.point);
    if (hit.item) PressRow(m_list.Model().items, hit, press.keys);
}
