#include "platform/track/drag_image.h"

namespace track {
namespace {

constexpr UINT_PTR Timer = 1;
constexpr UINT TimerPeriod = 10;

POINT CentreOf(POINT pointer, SIZE size, const DragImagePosition& position) {
    constexpr int Gap = 4;
    const LONG x = pointer.x + position.offset.x;
    const LONG y = pointer.y + position.offset.y;
    switch (position.place) {
        case DragImagePlace::Up:
            return {x, y - Gap - size.cy / 2};
        case DragImagePlace::Left:
            return {x - Gap, y - size.cy / 2};
        case DragImagePlace::Right:
            return {x + Gap, y - size.cy / 2};
        case DragImagePlace::Down:
            return {x, y + Gap - size.cy / 2};
        case DragImagePlace::OnPointer:
            break;
    }
    return {x, y};
}

}  // namespace

RECT PlaceDragImage(POINT pointer, SIZE size, const DragImagePosition& position) {
    const POINT centre = CentreOf(pointer, size, position);
    const LONG left = centre.x - size.cx / 2;
    const LONG top = centre.y - size.cy / 2;
    return {left, top, left + size.cx, top + size.cy};
}

CDragImage::CDragImage(HWND owner, SIZE size, Painter painter, const DragImagePosition& position,
                       const WidgetLook& look, IInput& input)
    : CDragWidget(owner, std::move(painter), look), m_size(size), m_position(position), m_input(input) {
    Follow();
    SetTimer(GetWindow(), Timer, TimerPeriod, nullptr);  // the drag's own loop keeps the mouse's messages
}

std::optional<LRESULT> CDragImage::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    if (message == WM_TIMER) return Follow(), 0;
    return CDragWidget::ProcessWindowMessage(message, wParam, lParam);
}

void CDragImage::Follow() {
    const POINT cursor = m_input.Cursor();
    if (m_last && m_last->x == cursor.x && m_last->y == cursor.y) return;
    m_last = cursor;
    ShowAt(PlaceDragImage(cursor, m_size, m_position));
}

}  // namespace track
