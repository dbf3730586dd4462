// Rows that can be dragged: asked at each press on one of them.
#pragma once

#include "platform/window/mouse_target.h"

class CWindowListItem;

struct IRowDragging {
    virtual ~IRowDragging() = default;

    // True when the press was a drag, which is over by then. Handlers may have done anything meanwhile.
    virtual bool Drag(CWindowListItem& row, const MousePress& press) = 0;
};
