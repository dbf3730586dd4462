// What the list window tells whoever shows it, and what it lets them change: the control turns this into its events.
#pragma once

#include <windows.h>
#include <oaidl.h>

#include <memory>
#include <string_view>

#include "model/handle_table.h"
#include "platform/bytes/text_origin.h"
#include "platform/window/input.h"
#include "typelib/ovtrovel.h"

class CWindowListCell;

// A cell as hosts name it: an inner cell is item 0, with its own handle in the column's place.
struct CellName {
    HITEM item;
    long column;
    bool operator==(const CellName&) const = default;
};
CellName NameOf(CWindowListCell& cell);

// Where a value belongs that somebody gives, beyond the cell: programs may take rows and columns away, or load them
// anew, before it is stored.
struct IEditedPlace {
    virtual ~IEditedPlace() = default;
    virtual CWindowListCell* FindCell() = 0;     // that shows it now; null for none
    virtual void Put(const VARIANT& value) = 0;  // where no cell is left to store it in
};

// Whoever is told may do anything: remove the item, close the window, let the list go. So the list looks up again
// afterwards what it needs. References are what the list goes on with; every default leaves the list alone.
struct IListNotifications {
    virtual ~IListNotifications() = default;

    // Whose references keep the list: it is held while a message is handled.
    virtual IUnknown* Holder() { return nullptr; }
    virtual TextOrigin OriginOfTexts() const { return TextOrigin::Host; }  // whether they may name files

    // The mouse and the keys, whichever window of the list got them. Points are client pixels of the list.
    // Presses and keys are told before the list handles them, the rest afterwards.
    virtual void OnMouseDown(MouseButton button, POINT point) {}
    virtual void OnMouseUp(MouseButton button, POINT point) {}
    virtual void OnMouseMove(POINT point) {}
    virtual void OnClick() {}
    virtual void OnRClick() {}
    virtual void OnDblClick(POINT point) {}
    virtual void OnKeyDown(short& key) {}  // 0 is no key: nothing happens
    virtual void OnKeyUp(short& key) {}
    virtual void OnKeyPress(short& character) {}
    virtual void OnScrollButtonClick(ScrollBarEnum bar, ScrollPartEnum part) {}
    virtual void OnFocus(bool hasFocus) {}
    virtual void OnLaidOut() {}                          // after settings or rows have changed
    virtual void OnPrint(HDC dc, const RECT& client) {}  // a form with all its windows is drawn elsewhere
    virtual bool UsesTabKey() { return true; }           // otherwise TAB goes to the container

    // Columns, by their index.
    virtual void OnAddColumn(long column) {}
    virtual void OnRemoveColumn(long column) {}  // it is still there
    virtual void OnColumnClick(long column) {}
    virtual void OnSort() {}
    virtual void OnLayoutChanged() {}
    virtual void OnFilterChanging() {}
    virtual void OnFilterChange() {}

    // Items.
    virtual void OnAddItem(HITEM item) {}
    virtual void OnAddGroupItem(HITEM item) {}
    virtual void OnRemoveItem(HITEM item) {}  // it is still there
    virtual void OnBeforeExpandItem(HITEM item, bool& cancel) {}
    virtual void OnAfterExpandItem(HITEM item) {}
    virtual void OnSelectionChanged() {}
    virtual void OnSelectedAgain() {}
    virtual void OnFocusChanged() {}
    virtual void OnAllowAutoDrag(HITEM item, HITEM newParent, HITEM after, HITEM before, bool& cancel) {}
    virtual void OnItemOleEvent(HITEM item, IDispatch* description) {}

    // Cells.
    virtual void OnFormatColumn(CellName cell, VARIANT& value) {}
    virtual void OnCellImageClick(CellName cell) {}
    virtual void OnCellButtonClick(CellName cell, const VARIANT& key) {}
    virtual void OnCellStateChanged(CellName cell) {}
    virtual void OnHyperLinkClick(CellName cell) {}
    virtual void OnAnchorClick(std::wstring_view anchor, std::wstring_view options) {}
    virtual void OnToolTip(CellName cell, bool& visible, POINT& place, SIZE size) {}

    // Editing.
    virtual void OnEdit(CellName cell, bool& cancel) {}
    virtual void OnEditOpen() {}
    virtual void OnEditClose() {}
    virtual void OnValidateValue(CellName cell, const VARIANT& newValue, bool& cancel) {}
    virtual void OnChange(CellName cell, VARIANT& newValue) {}
    virtual void OnPutBack(CellName cell, const VARIANT& value) {}  // a change that the host itself gave up
    // Where a value belongs beside its cell; null where there is only that.
    virtual std::shared_ptr<IEditedPlace> PlaceOf(CellName cell) { return nullptr; }
    virtual void OnUserEditorOpen(IDispatch* editor, CellName cell) {}
    virtual void OnUserEditorClose(IDispatch* editor, CellName cell) {}
    virtual void OnUserEditorOleEvent(IDispatch* editor, IDispatch* description, bool& close, CellName cell) {}
    virtual void OnError(long error, std::wstring_view description) {}

    // Scrolling.
    virtual void OnOffsetChanged(ScrollBarEnum bar, long position) {}
    virtual void OnOversizeChanged(ScrollBarEnum bar, long range) {}
};
