// The picture that follows the mouse while the system runs a drag that may end in another program.
#pragma once

#include <windows.h>

#include "platform/track/drag_widget.h"
#include "platform/window/input.h"

namespace track {

// The image's lower edge is at the mouse, moved a little to that side.
enum class DragImagePlace {
    OnPointer = -1,  // around the mouse instead
    Up = 0,
    Left = 1,
    Right = 2,
    Down = 4
};

struct DragImagePosition {
    DragImagePlace place = DragImagePlace::OnPointer;
    POINT offset = {};  // added to the mouse's place
};

RECT PlaceDragImage(POINT pointer, SIZE size, const DragImagePosition& position);

// Follows from its making to its end.
class CDragImage : public CDragWidget {
public:
    CDragImage(HWND owner, SIZE size, Painter painter, const DragImagePosition& position = {},
               const WidgetLook& look = {.alpha = 212}, IInput& input = SystemInput());

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    void Follow();

    SIZE m_size;
    DragImagePosition m_position;
    IInput& m_input;
    std::optional<POINT> m_last;
};

}  // namespace track
