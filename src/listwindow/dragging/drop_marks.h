// Where dragged data would come down: on the row under the mouse, at a line beside it, or at a date of the chart. Each
// mark is there when the host has set its colour.
#pragma once

#include <memory>

#include "platform/track/drag_widget.h"
#include "typelib/ovtrovel.h"

class CListWithChart;
class CWindowListItem;

// What a drop at that height of the row is near to: ovHTBottomHalf, with ovHTBetween where another row comes next.
long ZoneOfRow(const CWindowListItem& item, const RECT& rect, long y);

class CDropMarks {
public:
    // Where no drop is allowed, the line stays at the last place that allowed one.
    void Show(CListWithChart& view, POINT point, bool isAllowed);
    void Hide();

private:
    struct Mark {
        BackgroundPartEnum part = {};  // none: nothing to see
        RECT rect = {};                // client pixels of the list
        bool showsBeneath = false;     // through a plain colour too
    };
    struct Shown {
        Mark mark = {};
        std::unique_ptr<track::CDragWidget> widget = {};

        void Show(CListWithChart& view, const Mark& other);
    };
    static Mark MarkOnRow(CListWithChart& view, POINT point);
    static Mark LineAt(CListWithChart& view, POINT point);

    Shown m_row, m_line;
};
