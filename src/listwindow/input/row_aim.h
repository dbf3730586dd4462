// What a press on the rows is meant for, and what comes of it: it selects, expands, checks, pushes or drags that, and
// clicks its links as the button goes up.
#pragma once

#include "cells/closed_cells.h"
#include "cells/kept_hit.h"
#include "listwindow/input/cell_press.h"
#include "platform/window/mouse_target.h"

class CRowAim final : public IPressAim {
public:
    CRowAim(CWindowList& list, CEditRequest& editor, const HitInfo& hit, POINT point);

    void OnPress(const MousePress& press) override;
    void OnRelease(const MousePress& press) override;
    void OnClick(POINT point) override;

private:
    bool DragRows(const HitInfo& hit, const MousePress& press);
    void PressRow(const HitInfo& hit, const MousePress& press);
    void ExpandByDoubleClick(const HitInfo& hit, const PressCommand& command);
    std::optional<HitInfo> FindClicked(POINT release) const;  // none where the mouse has left it

    CWindowList& m_list;
    CEditRequest& m_editor;
    CCellPress m_cells;
    const CKeptHit m_hit;
    const HITEM m_edge;                  // of the row whose height is pulled there
    std::optional<CellButton> m_button;  // of a closed editor
    bool m_isOnGrip = false;             // of one
    POINT m_press;
    bool m_isDragging = false;  // rows: the release belongs to that
};
