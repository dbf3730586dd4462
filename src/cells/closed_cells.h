// What cells show of their editors while these are closed, and what a press does there.
#pragma once

#include <windows.h>

#include <optional>

class CWindowListCell;

// One of the buttons that a cell shows of its editor.
struct CellButton {
    int number;
    RECT rect;
    bool dropsDown;  // the editor's own list, calendar and the like
};

// The default answers are those of cells that show nothing of an editor.
struct IClosedCells {
    virtual ~IClosedCells() = default;

    static IClosedCells& WithoutEditors() {
        static IClosedCells plain;
        return plain;
    }

    // The cell looks as if it were edited: a selected row leaves it its own colours.
    virtual bool LooksOpen(CWindowListCell& cell) const { return false; }
    // Whether it shows anything of its editor. Most don't, and are painted without the three questions below.
    virtual bool ShowsEditor(const CWindowListCell& cell) const { return false; }
    // Border and buttons, and what a control of others paints. It is cut from the room that is left for the cell's
    // parts. The context has the font and the colours of the cell.
    virtual void DrawSurroundings(HDC dc, CWindowListCell& cell, RECT& room) const {}
    // What the editor shows beside the text, cut from the same room. Without a context nothing is drawn.
    virtual void DrawBeside(HDC dc, CWindowListCell& cell, RECT& room) {}
    // The value in a form of its own, such as a bar, and where its text stands; none where it is a text.
    virtual std::optional<RECT> DrawValue(HDC dc, CWindowListCell& cell, const RECT& room) const { return {}; }

    virtual std::optional<CellButton> ButtonAt(CWindowListCell& cell, POINT point) const { return {}; }
    // The button has been found before. The cell may have moved since, but the mouse is still where that stood.
    virtual void PressButton(CWindowListCell& cell, const CellButton& button) {}
    virtual bool ShowToolTip(CWindowListCell& cell, POINT point) { return false; }  // of a button that has one
    // A press there drags something, such as the thumb of a slider: the editor opens at once and goes on with it.
    virtual bool IsGripAt(CWindowListCell& cell, POINT point) const { return false; }
};
