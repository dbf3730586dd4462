// What an editor is: something over a cell that changes its value. Each type of editor is one implementation.
#pragma once

#include <windows.h>

#include <algorithm>
#include <functional>
#include <string_view>

#include "cells/cell_layout.h"
#include "model/editor/editor_options.h"
#include "platform/bytes/text_origin.h"
#include "platform/com/com_ptr.h"
#include "platform/com/variant.h"

class CEditorSettings;
class CWindowList;
class CWindowLook;

struct EditorLook {
    HFONT font = nullptr;
    COLORREF text = 0;
    COLORREF back = 0;
    long alignment = 0;                 // AlignmentEnum
    long verticalAlignment = ovMiddle;  // VAlignmentEnum
    bool hasMarkup = false;             // in its texts
    long leftPadding = 0;               // that the column keeps free beside texts which don't begin at the left
    long rightPadding = 0;

    // Where text of this height begins, as in the closed cell.
    long FindTop(const RECT& room, long textHeight) const {
        const long free = std::max(room.bottom - room.top - textHeight, 0L);
        const long margin = std::min(free, TextMargin);
        const long above = verticalAlignment == ovTop      ? margin
                           : verticalAlignment == ovBottom ? free - margin
                                                           : free / 2;
        return room.top + above;
    }
};

// What an editor finds around it while it is open. Any call may end the editor: it is deleted once the message that it
// handles is done, if it held Keep() meanwhile.
struct IEditorHost {
    virtual ~IEditorHost() = default;

    virtual const CEditorSettings& Settings() const = 0;
    virtual void KeepOption(EditorOptionEnum option, CVariant value) = 0;  // for the next editors of these cells, too
    virtual const EditorLook& Look() const = 0;
    virtual CWindowList& List() const = 0;
    virtual CWindowLook& LookOfList() const = 0;
    virtual RECT CellOnScreen() const = 0;
    virtual bool IsLocked() const = 0;             // nothing can be typed
    virtual TextOrigin OriginOfTexts() const = 0;  // whether the settings may name files
    virtual ComPtr<IUnknown> Keep() = 0;
    // The dialog takes the focus, and ends nothing.
    virtual void Ask(const std::function<void(HWND owner)>& dialog) = 0;
    // Back from there: the form around the list gets it first, and that ends nothing either.
    virtual void TakeFocus() = 0;

    // The control's host hears of keys first, and may change them; 0 is no key.
    virtual WPARAM TellKey(UINT message, WPARAM key) = 0;
    // For fields: keys that the editor around them wants, with whatever it drops down, are neither theirs nor the
    // list's.
    virtual bool IsWanted(WPARAM key) const = 0;
    virtual bool GiveKey(UINT message, WPARAM key, LPARAM data) = 0;  // false when it doesn't take the key after all
    virtual void OnChanged() = 0;                                     // by the user
    // In an editor that a key opened by the way: nothing was done there before.
    virtual bool IsFirstPress() const = 0;
    virtual void End(bool cancel) = 0;  // Enter and Escape
    virtual void PassToList(UINT message, WPARAM key,
                            LPARAM data) = 0;  // a key that was told and leads out of the cell
    virtual void OnFocusLost(HWND field, HWND next) = 0;
    virtual bool TellOleEvent(IDispatch* control, IDispatch* event) = 0;  // true: the host wants the editor closed

    // Buttons are counted in the order of the settings; the one that the editor has by itself comes after them.
    virtual void ClickButton(int button) = 0;
    virtual void HoverButton(int button, const RECT& place) = 0;  // -1 for none; client pixels of the list
};

struct ICellEditor {
    virtual ~ICellEditor() = default;

    // Places are pixels of the frame around the editor, which gives it its colours.
    virtual bool Open(HWND frame, const RECT& place, const VARIANT& value) = 0;
    virtual void Move(const RECT& place) = 0;
    virtual long HeightFor(long cellHeight) const { return cellHeight; }  // editors of several lines grow
    virtual HWND GetWindow() const = 0;
    virtual bool LooksSelected() const { return false; }                         // as the cells around it may do
    virtual bool HasWindow(HWND window) const { return window == GetWindow(); }  // the focus stays in the editor
    virtual bool IsReadOnly() const { return false; }  // nothing can be typed, though something may be chosen
    virtual CVariant GetValue() const = 0;
    virtual bool HoldsNumber() const { return false; }    // a text that reads as one is one
    virtual bool ProposesValue() const { return false; }  // at first, where the cell has none: Enter accepts it
    virtual void SetValue(const VARIANT& value) = 0;      // chosen in what drops down, or stored by the host
    virtual bool DropsTyped() const { return false; }     // what stands there is no value, and the one before stays
    virtual bool MayStore() { return true; }              // false: what was typed isn't done, and the user was told
    virtual void Tell(std::wstring_view message) {}       // shown in place of the value, until that changes
    // What was typed on the closed cell, as far as it may stand there.
    virtual void Replace(std::wstring_view text) = 0;  // everything
    virtual void Insert(std::wstring_view text) = 0;   // where the caret is
    virtual void OnTyped() {}                          // its text changed
    // What typing them again leads to, where the text alone doesn't tell it.
    virtual std::wstring GetKeys() const { return {}; }

    virtual void DropDown() {}  // or close it again
    virtual bool IsDroppedDown() const { return false; }
    virtual void CloseUp() {}  // before its value is read for the last time
    virtual bool WantsKey(WPARAM key) const { return false; }
    virtual bool OnKey(UINT message, WPARAM key, LPARAM data) { return false; }

    // Of others, which the host is told of.
    virtual ComPtr<IDispatch> GetControl() const { return nullptr; }
    virtual bool TakeKey(MSG& key) { return false; }  // before it becomes a message: true when it is used
    virtual void Leave(HWND frame) {}                 // before the frame goes
};
