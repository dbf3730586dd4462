// What a cell shows of its editor while that is closed: border and buttons, a value in a form of its own; and presses
// there.
#pragma once

#include <windows.h>

#include "editors/button_strip.h"
#include "model/handle_table.h"
#include "platform/drawing/picture_stamps.h"

class CEditorSettings;
class CWindowList;
class CWindowListCell;
struct EditorType;
struct ICellEditing;

class CClosedCells {
public:
    CClosedCells(CWindowList& list, ICellEditing& editing) : m_list(list), m_editing(editing) {}

    // As ICellEditing has them.
    bool LooksOpen(CWindowListCell& cell) const;
    bool ShowsEditor(const CWindowListCell& cell) const;
    void DrawSurroundings(HDC dc, CWindowListCell& cell, RECT& room) const;
    void DrawBeside(HDC dc, CWindowListCell& cell, RECT& room);
    bool DrawValue(HDC dc, CWindowListCell& cell, const RECT& room) const;
    bool IsGripAt(CWindowListCell& cell, POINT point) const;
    bool PressButton(CWindowListCell& cell, POINT point);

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

// Tells the host, whether the editor is open or closed.
void TellButtonClick(CWindowList& list, HCELL cell, const CEditorSettings& settings, int button);
