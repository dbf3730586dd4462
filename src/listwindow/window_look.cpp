/*
 * Answers questions about focus, selection, groups, typed text and formats by asking the model,
 * the window and the typing search at each call, so that no copy of their state has to be kept up
 * to date here.
 */
#include "listwindow/window_look.h"

#include "listwindow/input/typing_search.h"
#include "model/list_model.h"
#include "platform/window/window.h"

CWindowListItems& CWindowLook::Items() const { return m_model.items; }

OLE_COLOR CWindowLook::BackgroundOf(BackgroundPartEnum part) const {
    // Searched with find, as [] would add an entry and isn't allowed on a const map. 0 stands for
    // a part without a colour of its own.
    const auto found = backgrounds.find(part);
    return found == backgrounds.end() ? 0 : found->second;
}

// A child window, such as an open editor, has the focus for the list, and so has what drops down from it.
bool CWindowLook::HasFocus() const {
    // A list that doesn't take the focus counts as having it at all times.
    if (!settings.takesFocus) return true;
    const HWND window = m_window.GetWindow(), focus = GetFocus();
    return window && (focus == window || IsChild(window, focus) || editing->HasWindow(focus));
}

bool CWindowLook::IsSelected(const CWindowListItem& item) const { return m_model.items.Selection().IsSelected(item); }
const CWindowListItem* CWindowLook::FocusItem() const { return m_model.items.Focus().GetItem(); }
long CWindowLook::FocusColumn() const { return m_model.items.Focus().GetColumn(); }
long CWindowLook::GroupColumnOf(const CWindowListItem& item) const {
    return m_model.items.Groups().GetGroupColumn(item);
}

std::wstring_view CWindowLook::TypedText(const CWindowListCell& cell) const {
    // Empty without a search, and in any column but the searched one.
    if (!search || cell.GetColumnIndex() != m_model.items.settings.searchColumn) return {};
    return search->MarkIn(cell.GetItem());
}

const TextFontInfo* CWindowLook::FormatOf(const CWindowListItem& item) const { return m_model.formats.FormatOf(item); }
const TextFontInfo* CWindowLook::FormatOf(const CWindowListCell& cell) const { return m_model.formats.FormatOf(cell); }
