// What the mouse does on the rows: it selects, expands, checks and presses buttons, and shows what lies under it.
#pragma once

#include "listwindow/input/cell_focus.h"
#include "listwindow/list_notifications.h"
#include "platform/window/mouse_target.h"

class CEditRequest;
struct HitInfo;
struct PressCommand;

class CRowMouse final : public IMouseTarget {
public:
    CRowMouse(CWindowList& list, CEditRequest& editor);

    void OnPress(const MousePress& press) override;
    void OnRelease(const MousePress& press) override;
    void OnHover(POINT point) override;
    void OnLeave() override;
    HCURSOR CursorAt(POINT point) override;

    void PressPart(const HitInfo& hit, HeldKeys keys);  // of a cell, wherever it is shown
    void OnClicked(const HitInfo& hit);                 // the same, after the host was told of the click

private:
    bool DragRows(const HitInfo& hit, const MousePress& press);
    bool IsOnColumnEdge(const HitInfo& hit, POINT point) const;
    PressCommand CommandFor(const HitInfo& hit, HeldKeys keys) const;
    void Press(const HitInfo& hit, const PressCommand& command, HeldKeys keys);
    void ExpandByDoubleClick(const HitInfo& hit, const PressCommand& command);
    void Select(const HitInfo& hit, const PressCommand& command, HeldKeys keys);
    void PressCell(CWindowListCell& cell, const HitInfo& hit, const PressCommand& command);
    void PressButton(CWindowListCell& cell, const RECT& rect);
    void ShowHot(const CWindowListItem* item, CWindowListCell* link);
    void ShowToolTip(const HitInfo& hit, POINT point);

    CWindowList& m_list;
    IListNotifications& m_notifications;
    IInput& m_input;
    CEditRequest& m_editor;
    CCellFocus m_cell;
    bool m_isDragging = false;  // rows: the release belongs to that
    HITEM m_linkItem = 0;       // whose link the mouse is over
};
