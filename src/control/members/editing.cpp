/*
 * Opens, closes and describes the editor of a cell for the host. The edit session owns the editor
 * window, and the list's input finishes it; the members here find the right cell and pass the call
 * on. The default options are kept with the columns.
 */
#include "control/members/editing.h"

#include "listwindow/input/cell_focus.h"
#include "listwindow/input/list_input.h"
#include "listwindow/input/row_selecting.h"
#include "model/list_model.h"
#include "platform/com/variant_text.h"
#include "platform/window/window_text.h"

HRESULT CTrovelEditing::Edit(VARIANT item) {
    return Change(Nothing, [&] {
        CWindowListItems& items = List().Model().items;
        // A handle that no item has leaves `named` null, and then the cell with the focus is
        // edited, as if no item had been given.
        const HITEM handle = VariantToLong(CHostValue(item));
        CWindowListItem* named = items.FindItem(handle);
        if (named && !items.Focus().IsOn(*named)) SelectAlone(items, *named);
        // Selecting runs handlers of the host, so the item is looked up again by its handle; the
        // old pointer may be dead by now.
        if (named && !(named = items.FindItem(handle))) return;  // a handler removed it
        // Rows that can't be selected are edited without the focus.
        const bool hasFocus = !named || items.Focus().IsOn(*named);
        // An item without the focus is edited in the column that the focus is in.
        CWindowListCell* cell = hasFocus ? CCellFocus(List()).Get() : named->GetCell(items.Focus().GetColumn());
        if (cell) EditSession().OpenForHost(*cell);
    });
}

HRESULT CTrovelEditing::EditClose() {
    return Change(Nothing, [&] { List().Input().Editor().Finish(); });
}

HRESULT CTrovelEditing::get_Editing(long* window) {
    return Read(window, [&] { return HandleToLong(EditSession().GetEditorWindow()); });
}

HRESULT CTrovelEditing::get_EditingText(BSTR* text) {
    return Read(text, [&] { return TextOfWindow(EditSession().GetEditorWindow()); });
}

HRESULT CTrovelEditing::DiscardValidateValue() {
    return Change(Nothing, [&] { EditSession().DiscardValidation(); });
}

HRESULT CTrovelEditing::get_DefaultEditorOption(EditorOptionEnum name, VARIANT* value) {
    if (!value) return E_POINTER;
    return Guarded([&] {
        // An option that was never set leaves the caller's value as it was, and the call still
        // succeeds.
        if (const CVariant* option = List().Model().columns.editorOptions.Find(name)) Answer(value, *option);
    });
}

HRESULT CTrovelEditing::put_DefaultEditorOption(EditorOptionEnum name, VARIANT value) {
    return Change(Nothing, [&] { List().Model().columns.editorOptions.Set(name, CVariant(value)); });
}
