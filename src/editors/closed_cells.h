// What the cells of a list show of their editors while these are closed, and how presses there act.
#pragma once

#include <windows.h>

#include "cells/closed_cells.h"
#include "editors/button_strip.h"
#include "model/handle_table.h"
#include "platform/drawing/picture_stamps.h"

class CEditorSettings;
class CWindowList;
class CWindowListCell;
struct EditorType;
struct ICellEditing;

class CClosedCells final : public IClosedCells {
public:
    CClosedCells(CWindowList& list, ICellEditing& editing) : m_list(list), m_editing(editing) {}

    bool LooksOpen(CWindowListCell& cell) const override;
    bool ShowsEditor(const CWindowListCell& cell) const override;
    void DrawSurroundings(HDC dc, CWindowListCell& cell, RECT& room) const override;
    void DrawBeside(HDC dc, CWindowListCell& cell, RECT& room) override;
    std::optional<RECT> DrawValue(HDC dc, CWindowListCell& cell, const RECT& room) const override;
    bool IsGripAt(CWindowListCell& cell, POINT point) const override;
    std::optional<CellButton> ButtonAt(CWindowListCell& cell, POINT point) const override;
    void PressButton(CWindowListCell& cell, const CellButton& button) override;
    bool ShowToolTip(CWindowListCell& cell, POINT point) override;

private:
    bool ShowsSurroundings(const CWindowListCell& cell) const;
    void DropDown(CWindowListCell& cell);

    CWindowList& m_list;
    ICellEditing& m_editing;
    struct {
        const CWindowListCell* cell = nullptr;  // only compared
        int button = CButtonStrip::None;
    } m_pressed;
    CPictureStamps m_pictures;
};

// The type of a cell's editor; null where there is none, or it is hidden.
const EditorType* TypeOfEditor(const CWindowListCell& cell);

// As the mouse moves over one, in client pixels of the list, whether the editor is open or closed; false without one.
bool ShowButtonToolTip(CWindowList& list, CWindowListCell& cell, const CEditorSettings& settings, int button,
                       const RECT& place);
// Tells the host, whether the editor is open or closed.
void TellButtonClick(CWindowList& list, HCELL cell, const CEditorSettings& settings, int button);
