// What a press on a part of a cell does, wherever that is shown: in the rows of the list, or in the chart.
#pragma once

#include "listwindow/input/cell_focus.h"
#include "platform/window/input.h"

class CEditRequest;
struct HitInfo;
struct PressCommand;

class CCellPress {
public:
    CCellPress(CWindowList& list, CEditRequest& editor) : m_list(list), m_editor(editor), m_cell(list) {}

    PressCommand CommandFor(const HitInfo& hit, HeldKeys keys) const;
    void Press(const HitInfo& hit, HeldKeys keys);
    void Press(const HitInfo& hit, const PressCommand& command, HeldKeys keys);
    void Select(const HitInfo& hit, HeldKeys keys);
    void OnClick(const HitInfo& hit);  // after the host was told of the click

private:
    void Select(const HitInfo& hit, const PressCommand& command, HeldKeys keys);
    void PressPart(CWindowListCell& cell, const HitInfo& hit, const PressCommand& command);
    void PressButton(CWindowListCell& cell, const RECT& rect);

    CWindowList& m_list;
    CEditRequest& m_editor;
    CCellFocus m_cell;
};
