// What drops down below a cell: a list, a calendar, colours. To add one, implement IDropDownContent, which is made anew
// each time it opens, and give its type of editor a row in editor_types.cpp:
//
//     {DateType, &MakeDropDown<&Make<CDateField>, CPopupCalendar>, OwnButton::DropDown},
//
// The field in the cell is an ICellEditor of its own; CDropDownEditor joins both.
#pragma once

#include <windows.h>

#include <optional>
#include <string>
#include <string_view>

#include "platform/com/variant.h"

struct IEditorHost;

// The editor, as what it drops down sees it. Accept and Cancel may delete whoever calls them, once the message that is
// being handled is done: the content's windows hold Editor().Keep() and a PROTECTDELETEDOBJECT meanwhile.
struct IDropDownHost {
    virtual ~IDropDownHost() = default;

    virtual IEditorHost& Editor() = 0;                 // the settings, the look, whether it is locked
    virtual void Choose(const CVariant& value) = 0;    // the field shows it; ignored while the editor is locked
    virtual bool IsChanged() const = 0;                // by the user, who goes on with that
    virtual void Tell(std::wstring_view message) = 0;  // in the field, until the next choice
    virtual void Accept() = 0;                         // what the field shows now, as Enter does
    virtual void Cancel() = 0;                         // as Escape does
};

struct IDropDownContent {
    virtual ~IDropDownContent() = default;

    // Creates its window at 0, 0 in the frame, as large as it wants to be. The width is the one that the cell offers.
    virtual HWND Open(HWND frame, long width) = 0;
    virtual void Show(const VARIANT& value) = 0;                 // what the field holds, as it opens
    virtual void OnShow() {}                                     // it can be seen now, and may take the focus
    virtual void OnTyped(const VARIANT& value) { Show(value); }  // after each change of the field by the user
    // Keys, characters and the wheel that the field would get; false leaves them to it: Enter keeps what it shows,
    // Escape doesn't.
    virtual bool OnKey(UINT message, WPARAM key, LPARAM data) = 0;
    virtual std::wstring GetKeys() const { return {}; }  // as ICellEditor
    virtual void OnClose() {}                            // its windows are still there, and it may choose a last time
    // What its windows tell the frame, such as "WM_COMMAND"; nothing to leave it to the system.
    virtual std::optional<LRESULT> OnMessage(UINT message, WPARAM wParam, LPARAM lParam) { return std::nullopt; }
};
