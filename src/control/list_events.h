// Turns what the list window tells into the events of the control.
#pragma once

#include "control/events/event_source.h"
#include "listwindow/list_notifications.h"

// Stays abstract until a derived class supplies ColumnObject. A parameter that is a non-const
// reference carries an answer back to the list window: it holds the proposed value on entry and
// the host's choice on return.
class CListEvents : public IListNotifications {
public:
    // Keeps only a reference, so the event source must outlive this object.
    explicit CListEvents(CEventSource& events) : m_events(events) {}

    void OnMouseDown(MouseButton button, POINT point) override;
    void OnMouseUp(MouseButton button, POINT point) override;
    void OnMouseMove(POINT point) override;
    void OnClick() override;
    void OnRClick() override;
    void OnDblClick(POINT point) override;
    // The key is passed by reference through to the sinks, as in OnKeyUp and OnKeyPress; the shift
    // state is read when the event is raised.
    void OnKeyDown(short& key) override;
    void OnKeyUp(short& key) override;
    void OnKeyPress(short& character) override;
    void OnScrollButtonClick(ScrollBarEnum bar, ScrollPartEnum part) override;

    void OnAddColumn(long column) override;
    // Has to be called while ColumnObject can still supply the column, since the event passes the
    // object and not the index.
    void OnRemoveColumn(long column) override;
    void OnColumnClick(long column) override;
    void OnSort() override;
    void OnLayoutChanged() override;
    void OnFilterChanging() override;
    void OnFilterChange() override;

    void OnAddItem(HITEM item) override;
    void OnAddGroupItem(HITEM item) override;
    void OnRemoveItem(HITEM item) override;
    // Leaves cancel unchanged if the host's answer cannot be read as a boolean.
    void OnBeforeExpandItem(HITEM item, bool& cancel) override;
    void OnAfterExpandItem(HITEM item) override;
    void OnSelectionChanged() override;
    void OnFocusChanged() override;
    // The event passes the four items in this same order, then cancel.
    void OnAllowAutoDrag(HITEM item, HITEM newParent, HITEM after, HITEM before, bool& cancel) override;
    void OnItemOleEvent(HITEM item, IDispatch* description) override;

    // A handler may replace the value by one of another type.
    void OnFormatColumn(CellName cell, VARIANT& value) override;
    void OnCellImageClick(CellName cell) override;
    void OnCellButtonClick(CellName cell, const VARIANT& key) override;
    void OnCellStateChanged(CellName cell) override;
    void OnHyperLinkClick(CellName cell) override;
    void OnAnchorClick(std::wstring_view anchor, std::wstring_view options) override;
    // Both visible and place can be changed by the host; size is a copy.
    void OnToolTip(CellName cell, bool& visible, POINT& place, SIZE size) override;

    void OnEdit(CellName cell, bool& cancel) override;
    void OnEditOpen() override;
    void OnEditClose() override;
    // The new value is read-only here, and the host can only set cancel; in OnChange it can
    // replace the value itself.
    void OnValidateValue(CellName cell, const VARIANT& newValue, bool& cancel) override;
    void OnChange(CellName cell, VARIANT& newValue) override;
    void OnUserEditorOpen(IDispatch* editor, CellName cell) override;
    void OnUserEditorClose(IDispatch* editor, CellName cell) override;
    void OnUserEditorOleEvent(IDispatch* editor, IDispatch* description, bool& close, CellName cell) override;
    void OnError(long error, std::wstring_view description) override;

    // Tells the host just whether the bar is the horizontal one, along with the number;
    // OnOversizeChanged does the same.
    void OnOffsetChanged(ScrollBarEnum bar, long position) override;
    void OnOversizeChanged(ScrollBarEnum bar, long range) override;

protected:
    // The object by which hosts know a column; null when there is none.
    virtual ComPtr<IDispatch> ColumnObject(long column) = 0;

private:
    // Fits the events whose single parameter is the column object: AddColumn, RemoveColumn and
    // ColumnClick.
    void RaiseForColumn(const Event<IDispatch*>& event, long column);

    CEventSource& m_events;
};
