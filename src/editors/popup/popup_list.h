// The list of an editor's entries that drops down: a list window of its own, without a control around it.
#pragma once

#include <memory>
#include <unordered_map>

#include "cells/closed_cells.h"
#include "cells/hit_test.h"
#include "editors/cell_editor.h"
#include "editors/popup/drop_down_content.h"
#include "listwindow/accessibility/list_tree.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_window.h"

struct EditorItem;

class CPopupWindowList : public IDropDownContent, protected IListNotifications, private IClosedCells {
public:
    explicit CPopupWindowList(IDropDownHost& host);
    // With entries that aren't the editor's own.
    CPopupWindowList(IDropDownHost& host, std::shared_ptr<const CEditorSettings> settings);
    ~CPopupWindowList() override;

    HWND Open(HWND frame, long width) override;
    void Show(const VARIANT& value) override;
    void OnShow() override { AnnounceFocus(m_list); }
    void OnTyped(const VARIANT& value) override;
    bool OnKey(UINT message, WPARAM key, LPARAM data) override;

protected:
    virtual void SetUp(CWindowListColumnInfo& column);  // that its entries stand in
    virtual void ChooseSelected();
    // Its rows show the same samples as the closed cells.
    bool ShowsEditor(const CWindowListCell&) const override { return true; }
    void DrawBeside(HDC dc, CWindowListCell& cell, RECT& room) override;

    void ShowEntry(std::optional<long> value);

    IDropDownHost& Host() const { return m_host; }
    const CEditorSettings& Settings() const { return m_settings; }
    CWindowList& List() { return m_list; }
    HitInfo UnderMouse();
    const std::unordered_map<long, CWindowListItem*>& Rows() const { return m_rows; }

private:
    // What its window tells.
    IUnknown* Holder() override { return m_host.Editor().Keep().Get(); }
    void OnSelectionChanged() override;
    void OnMouseMove(POINT point) override;
    void OnMouseUp(MouseButton button, POINT point) override;
    void OnToolTip(CellName cell, bool& visible, POINT& place, SIZE size) override;
    void TakeLook();
    void Fill();
    void Add(long value, const EditorItem& entry);
    long GetWidthOfEntries();
    long GetWidth(long widthOfCell);
    void Select(CWindowListItem* row);  // null for none

    IDropDownHost& m_host;
    const std::shared_ptr<const CEditorSettings> m_given;
    const CEditorSettings& m_settings;
    CWindowList m_list{*this};
    std::unordered_map<long, CWindowListItem*> m_rows;  // by the values of the entries
    bool m_isShowing = false;                           // what the field has: the user chose nothing
};

// Each entry is one or several bits of a number, and has a check box.
class CPopupCheckList final : public CPopupWindowList {
public:
    using CPopupWindowList::CPopupWindowList;
    void Show(const VARIANT& value) override;
    void OnTyped(const VARIANT& value) override { Show(value); }
    bool OnKey(UINT message, WPARAM key, LPARAM data) override;

private:
    void SetUp(CWindowListColumnInfo& column) override;
    void ChooseSelected() override {}
    void OnCellStateChanged(CellName cell) override;
    void OnRClick() override;
    void Toggle(const CWindowListItem& row);

    long m_mask = 0;
};
