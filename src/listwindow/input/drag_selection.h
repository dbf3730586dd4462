// Selects rows by dragging the mouse over them. A frame shows how far it came, and the list scrolls where it leaves it.
#pragma once

#include <optional>
#include <unordered_set>
#include <vector>

#include "model/handle_table.h"
#include "platform/changes.h"
#include "platform/track/scroll_pace.h"
#include "platform/window/mouse_target.h"

class CWindowList;
class CWindowListItem;
struct HitInfo;

// Made where the button goes down, before anything is selected: with Ctrl the drag turns around what was. A press with
// Shift only clicks.
class CDragSelection {
public:
    CDragSelection(CWindowList& list, const HitInfo& pressed, const MousePress& press);

    // Follows the mouse until the button goes up. False for a press that stayed in place, which is a click, and where
    // the pressed row has left the mouse meanwhile.
    bool Run();

private:
    struct Corner {
        HITEM item = 0;   // 0 below the last row
        long offset = 0;  // from the top of the row
        long x = 0;       // as if nothing were scrolled
    };

    bool Step(POINT point);
    Corner CornerAt(POINT point) const;
    long RowOf(const Corner& corner) const;
    POINT PlaceOf(const Corner& corner) const;  // in client pixels now, maybe outside
    void ScrollTowards(unsigned sides);
    void SelectUpTo(std::optional<long> row);  // none: the frame meets no row
    void Begin();
    void ShowFrame(const RECT& frame);

    CWindowList& m_list;
    POINT m_press;
    Corner m_start;
    std::vector<HITEM> m_before;       // what was selected, in that order
    std::unordered_set<HITEM> m_kept;  // the same
    bool m_isOn;
    bool m_hasMoved = false;
    std::optional<CChange> m_focusToldLast;  // not for each row on the way
    bool m_hasBegun = false;                 // to select
    std::optional<long> m_end;               // the row that the selection reaches to
    track::CScrollPace m_pace;
};
