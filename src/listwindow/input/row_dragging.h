// Rows and charts that can be dragged: asked at each press on them, before it does anything else.
#pragma once

#include <string>

#include "platform/window/mouse_target.h"

class CWindowListItem;

struct IRowDragging {
    virtual ~IRowDragging() = default;

    // True when the press was a drag, which is over by then. Handlers may have done anything meanwhile.
    virtual bool Drag(CWindowListItem& row, const MousePress& press) = 0;
    // In client pixels of the list. Where the press may begin something else too, only one that rests first drags.
    virtual bool DragChart(const MousePress& press, bool restsFirst) = 0;
    // A description of what lies there, whatever that is: with Ctrl, Shift and the secondary button. It is made before
    // anybody hears of the press.
    virtual std::wstring DescribeObjectAt(POINT point) { return {}; }
    virtual bool DragObject(const MousePress& press, const std::wstring& description) { return false; }
};
