// What the list asks of whoever edits cells in place.
#pragma once

#include <windows.h>
#include <oaidl.h>

#include <string_view>

class CEditorSettings;
class CWindowListCell;

// The default answers are those of a list whose cells can't be edited.
struct ICellEditing {
    virtual ~ICellEditing() = default;

    static ICellEditing& Nobody() {
        static ICellEditing nobody;
        return nobody;
    }

    // Whether the user may open an editor there: neither the cell nor the list is read only.
    virtual bool CanOpen(CWindowListCell& cell) { return false; }
    // The text was typed on the closed cell, and stands in the editor in place of the old one.
    virtual void Open(CWindowListCell& cell, std::wstring_view typed = {}) {}
    // A key led to the cell: until something is done in the editor, such keys lead on.
    virtual void OpenInPassing(CWindowListCell& cell) { Open(cell); }
    virtual void OnPress() {}  // of the mouse, on the editor that is open
    virtual bool IsOpen() const { return false; }
    // Of the open editor, also one that drops down beside the list.
    virtual bool HasWindow(HWND window) const { return false; }
    // Ends the editing before the mouse or a key leads elsewhere; false when the user has to stay in the editor.
    virtual bool Finish() { return true; }
    // The same for the list that scrolls under it. Until he leaves the cell, the user is still writing there.
    virtual bool Interrupt() { return true; }
    // Opens the interrupted editor as it was, for a key that is part of his writing. False when there is none.
    virtual bool GoOn() { return false; }
    virtual bool HasBegun() const { return false; }     // to write there, and not only looked at it
    virtual bool WritesLines() const { return false; }  // there: Enter belongs to his text
    virtual void BeginAnew() {}                         // he has left the cell
    virtual void GoOnIn(CWindowListCell& cell) {}       // its cell has gone, and this one shows the same
    virtual void Discard() {}                           // ends it too, and what was typed is lost

    virtual CWindowListCell* GetCell() const { return nullptr; }  // whose editor is open
    bool IsOpenOn(const CWindowListCell& cell) const { return GetCell() == &cell; }
    // What was typed there and isn't stored yet; null when there is nothing.
    virtual const VARIANT* GetTypedValue(const CWindowListCell& cell) const { return nullptr; }
    virtual void CloseEditorOf(const CEditorSettings& editor) {}  // before it becomes another one
    virtual void LoadControl(CEditorSettings& editor) {}          // that a user editor names
    virtual void DropDown(const CEditorSettings& editor) {}       // opens that of the focused cell first

    // The editor that is open may see a key before it becomes a message: true when it used this one.
    virtual bool TakeKey(MSG& key) { return false; }

    // Before the user checks or unchecks a cell, perhaps with its parent. Those whose value is the check box may
    // refuse.
    virtual bool MayCheck(CWindowListCell& cell, bool isChecked) { return true; }

    virtual void OnLayout() {}  // rows or columns moved: the editor goes with its cell
    virtual void OnFocusChanged() {}
    virtual void OnValueChanged(CWindowListCell& cell) {}
};
