// Rows that the user drags to other programs (AutoDrag): as text, as a picture, as one of the whole control, or as all of
// them. What other modes drag stays inside the control.
#pragma once

#include "listwindow/input/row_dragging.h"

class CListWithChart;

class CCopyRows final : public IRowDragging {
public:
    explicit CCopyRows(CListWithChart& view) : m_view(view) {}

    bool Drag(CWindowListItem& row, const MousePress& press) override;
    bool DragChart(const MousePress& press) override;
    bool IsDragging() const { return m_isDragging; }

private:
    CListWithChart& m_view;
    bool m_isDragging = false;
};
