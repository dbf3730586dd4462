// What the mouse and the keys ask of whoever edits cells in place.
#pragma once

#include <windows.h>

#include <string_view>

class CWindowListCell;

// The default answers are those of a list whose cells can't be edited.
struct ICellEditing {
    virtual ~ICellEditing() = default;

    // Whether the user may open an editor there: neither the cell nor the list is read only.
    virtual bool CanOpen(CWindowListCell& cell) { return false; }
    // The text was typed on the closed cell, and stands in the editor in place of the old one.
    virtual void Open(CWindowListCell& cell, std::wstring_view typed = {}) {}
    virtual bool IsOpen() const { return false; }
    // Ends the editing before the mouse or a key leads elsewhere; false when the user has to stay in the editor.
    virtual bool Finish() { return true; }
};
