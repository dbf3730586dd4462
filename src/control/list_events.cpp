/*
 * Passes each notification of the list window on as an event from the event table, taking
 * structures apart on the way: a CellName becomes item and column, a POINT becomes x and y. Raise
 * returns only after the sinks have been called, so what they write into reference parameters is
 * there when the handler returns to the window. Column events first need the object of the column,
 * and OnBeforeExpandItem converts the answer of the host. No handler touches a member after Raise,
 * since the control may be gone by then.
 */
#include "control/list_events.h"

#include "control/key_state.h"

namespace {

short NumberOf(MouseButton button) { return static_cast<short>(button); }

// One button only, the left one first.
short HeldButton() {
    // With left and right both held, the result is the left one; with none of the three held it is
    // 0.
    if (IsDown(VK_LBUTTON)) return NumberOf(MouseButton::Primary);
    if (IsDown(VK_RBUTTON)) return NumberOf(MouseButton::Secondary);
    return IsDown(VK_MBUTTON) ? NumberOf(MouseButton::Middle) : 0;
}

}  // namespace

void CListEvents::OnMouseDown(MouseButton button, POINT point) {
    m_events.Raise(event::MouseDown, NumberOf(button), ShiftState(), point.x, point.y);
}

void CListEvents::OnMouseUp(MouseButton button, POINT point) {
    m_events.Raise(event::MouseUp, NumberOf(button), ShiftState(), point.x, point.y);
}

void CListEvents::OnMouseMove(POINT point) {
    // No button comes with a move, so the one held is looked up, whereas OnMouseDown and OnMouseUp
    // pass the button that they are told.
    m_events.Raise(event::MouseMove, HeldButton(), ShiftState(), point.x, point.y);
}

void CListEvents::OnClick() { m_events.Raise(event::Click); }

void CListEvents::OnRClick() { m_events.Raise(event::RClick); }

void CListEvents::OnDblClick(POINT point) { m_events.Raise(event::DblClick, ShiftState(), point.x, point.y); }

// The key stays a reference all the way to the sink: if a handler writes 0, the caller's variable
// is 0 on return.
void CListEvents::OnKeyDown(short& key) { m_events.Raise(event::KeyDown, key, ShiftState()); }

void CListEvents::OnKeyUp(short& key) { m_events.Raise(event::KeyUp, key, ShiftState()); }

void CListEvents::OnKeyPress(short& character) { m_events.Raise(event::KeyPress, character); }

void CListEvents::OnScrollButtonClick(ScrollBarEnum bar, ScrollPartEnum part) {
    m_events.Raise(event::ScrollButtonClick, bar, part);
}

void CListEvents::RaiseForColumn(const Event<IDispatch*>& event, long column) {
    // Without an object there is no event. The smart pointer keeps the object alive until all
    // sinks have returned.
    if (auto object = ColumnObject(column)) m_events.Raise(event, object.Get());
}

void CListEvents::OnAddColumn(long column) { RaiseForColumn(event::AddColumn, column); }

// ColumnObject must still find the column at this moment, or its removal goes unannounced.
void CListEvents::OnRemoveColumn(long column) { RaiseForColumn(event::RemoveColumn, column); }

void CListEvents::OnColumnClick(long column) { RaiseForColumn(event::ColumnClick, column); }

void CListEvents::OnSort() { m_events.Raise(event::Sort); }

void CListEvents::OnLayoutChanged() { m_events.Raise(event::LayoutChanged); }

void CListEvents::OnFilterChanging() { m_events.Raise(event::FilterChanging); }

void CListEvents::OnFilterChange() { m_events.Raise(event::FilterChange); }

void CListEvents::OnAddItem(HITEM item) { m_events.Raise(event::AddItem, item); }

void CListEvents::OnAddGroupItem(HITEM item) { m_events.Raise(event::AddGroupItem, item); }

void CListEvents::OnRemoveItem(HITEM item) { m_events.Raise(event::RemoveItem, item); }

void CListEvents::OnBeforeExpandItem(HITEM item, bool& cancel) {
    // Hosts answer with whatever they like, a number or a text too.
    CVariant answer(cancel);
    // Detached, because the sinks get a pointer to this VARIANT and may replace both its type and
    // its content.
    VARIANT variable = answer.Detach();
    m_events.Raise(event::BeforeExpandItem, item, variable);
    answer = CVariant();
    // A number 1 converts to true and sets cancel. A text such as "abc" cannot be converted, and
    // cancel then keeps the value it came with.
    if (SUCCEEDED(VariantChangeType(answer.Out(), &variable, 0, VT_BOOL))) cancel = answer.Get().boolVal != 0;
    // Frees whatever the sinks left in it, such as a string; no CVariant owns it any more.
    VariantClear(&variable);
}

void CListEvents::OnAfterExpandItem(HITEM item) { m_events.Raise(event::AfterExpandItem, item); }

void CListEvents::OnSelectionChanged() { m_events.Raise(event::SelectionChanged); }

void CListEvents::OnFocusChanged() { m_events.Raise(event::FocusChanged); }

void CListEvents::OnAllowAutoDrag(HITEM item, HITEM newParent, HITEM after, HITEM before, bool& cancel) {
    // The sinks work on a 16-bit copy of cancel, which is written back as Raise ends. With no sink
    // connected Raise returns at once and cancel stays as it was.
    m_events.Raise(event::AllowAutoDrag, item, newParent, after, before, cancel);
}

void CListEvents::OnItemOleEvent(HITEM item, IDispatch* description) {
    m_events.Raise(event::ItemOleEvent, item, description);
}

void CListEvents::OnFormatColumn(CellName cell, VARIANT& value) {
    // The sinks write straight into the caller's VARIANT, so each finds what the one before it has
    // left there.
    m_events.Raise(event::FormatColumn, cell.item, cell.column, value);
}

void CListEvents::OnCellImageClick(CellName cell) { m_events.Raise(event::CellImageClick, cell.item, cell.column); }

void CListEvents::OnCellButtonClick(CellName cell, const VARIANT& key) {
    m_events.Raise(event::ButtonClick, cell.item, cell.column, key);
}

void CListEvents::OnCellStateChanged(CellName cell) { m_events.Raise(event::CellStateChanged, cell.item, cell.column); }

void CListEvents::OnHyperLinkClick(CellName cell) { m_events.Raise(event::HyperLinkClick, cell.item, cell.column); }

void CListEvents::OnAnchorClick(std::wstring_view anchor, std::wstring_view options) {
    m_events.Raise(event::AnchorClick, anchor, options);
}

void CListEvents::OnToolTip(CellName cell, bool& visible, POINT& place, SIZE size) {
    // The coordinates go by reference, so a handler moves the tip by writing to them; the size
    // only informs it.
    m_events.Raise(event::ToolTip, cell.item, cell.column, visible, place.x, place.y, size.cx, size.cy);
}

void CListEvents::OnEdit(CellName cell, bool& cancel) { m_events.Raise(event::Edit, cell.item, cell.column, cancel); }

void CListEvents::OnEditOpen() { m_events.Raise(event::EditOpen); }

void CListEvents::OnEditClose() { m_events.Raise(event::EditClose); }

void CListEvents::OnValidateValue(CellName cell, const VARIANT& newValue, bool& cancel) {
    m_events.Raise(event::ValidateValue, cell.item, cell.column, newValue, cancel);
}

void CListEvents::OnChange(CellName cell, VARIANT& newValue) {
    m_events.Raise(event::Change, cell.item, cell.column, newValue);
}

void CListEvents::OnUserEditorOpen(IDispatch* editor, CellName cell) {
    m_events.Raise(event::UserEditorOpen, editor, cell.item, cell.column);
}

void CListEvents::OnUserEditorClose(IDispatch* editor, CellName cell) {
    m_events.Raise(event::UserEditorClose, editor, cell.item, cell.column);
}

void CListEvents::OnUserEditorOleEvent(IDispatch* editor, IDispatch* description, bool& close, CellName cell) {
    // The flag is parameter 2, between the two objects and the cell, and the only one that a
    // handler can change.
    m_events.Raise(event::UserEditorOleEvent, editor, description, close, cell.item, cell.column);
}

void CListEvents::OnError(long error, std::wstring_view description) {
    m_events.Raise(event::Error, error, description);
}

void CListEvents::OnOffsetChanged(ScrollBarEnum bar, long position) {
    // The event knows only two directions: true for ovHScroll, false for any other bar.
    m_events.Raise(event::OffsetChanged, bar == ovHScroll, position);
}

void CListEvents::OnOversizeChanged(ScrollBarEnum bar, long range) {
    m_events.Raise(event::OversizeChanged, bar == ovHScroll, range);
}
