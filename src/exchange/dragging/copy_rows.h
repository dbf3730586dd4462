// What the user drags to other programs without the host's help: rows (AutoDrag), as text, as a picture, as one of the
// whole control, or as all of them; and descriptions of objects. What other modes drag stays inside the control.
#pragma once

#include <functional>
#include <string>

#include "listwindow/input/row_dragging.h"

class CListWithChart;

class CCopyRows final : public IRowDragging {
public:
    // The description of what lies at a point, in client pixels of the list.
    using Describe = std::function<std::wstring(POINT point)>;
    CCopyRows(CListWithChart& view, Describe describe) : m_view(view), m_describe(std::move(describe)) {}

    bool Drag(CWindowListItem& row, const MousePress& press) override;
    bool DragChart(const MousePress& press, bool restsFirst) override;
    std::wstring DescribeObjectAt(POINT point) override { return m_describe ? m_describe(point) : std::wstring(); }
    bool DragObject(const MousePress& press, const std::wstring& description) override;
    bool IsDragging() const { return m_isDragging; }

private:
    CListWithChart& m_view;
    const Describe m_describe;
    bool m_isDragging = false;
};
