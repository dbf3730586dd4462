// What dragging does on the rows: the host chooses it for each kind of press, with no more code than a property.
#pragma once

#include "listwindow/dragging/drag_start.h"
#include "listwindow/input/row_dragging.h"
#include "typelib/ovtrovel.h"

class CListWithChart;

// The part of the setting that counts for the press, as one of the values for the primary button. A finger that has
// none of its own does what the button does.
AutoDragEnum ModeOf(AutoDragEnum setting, PressKind press);

class CAutoDrag final : public IRowDragging {
public:
    explicit CAutoDrag(CListWithChart& view) : m_view(view) {}

    AutoDragEnum setting = ovAutoDragNone;

    bool BeginsOnRow(const MousePress& press);  // or is it a click, or selects rows?
    bool Drag(CWindowListItem& row, const MousePress& press) override;
    bool DragChart(const MousePress& press, bool restsFirst) override;

private:
    bool Begins(const MousePress& press, bool restsFirst);
    void Pull(const MousePress& press);

    CListWithChart& m_view;
};
