// The editing of cells in a list: which cell it is, the editor over it, and how its value gets back into the cell.
#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "editors/closed_cells.h"
#include "editors/editor_frame.h"
#include "editors/value_check.h"
#include "listwindow/list_notifications.h"
#include "model/editor/cell_editing.h"
#include "model/editor/editor_settings.h"
#include "model/handle_table.h"
#include "typelib/ovtrovel.h"

class CUserControl;
class CWindowList;

class CEditSession final : public ICellEditing, private IEditorHost {
public:
    explicit CEditSession(CWindowList& list);
    ~CEditSession() override;

    ValidateValueType& Validates() { return m_check.kind; }
    // Puts back what was changed and not accepted yet, and closes the editor.
    void DiscardValidation();

    HWND GetEditorWindow() const { return m_editor ? m_editor->GetWindow() : nullptr; }

    // What the list asks.
    bool CanOpen(CWindowListCell& cell) override;
    void Open(CWindowListCell& cell, std::wstring_view typed) override;
    void OpenInPassing(CWindowListCell& cell) override;
    void OnPress() override { m_isPassing = false; }
    bool IsOpen() const override { return GetEditorWindow() != nullptr; }
    bool Finish() override;
    void Discard() override { Close(); }
    bool IsOpenOn(const CWindowListCell& cell) const override;
    const VARIANT* GetTypedValue(const CWindowListCell& cell) const override;
    void CloseEditorOf(const CEditorSettings& editor) override;
    void LoadControl(CEditorSettings& editor) override;
    void DropDown(const CEditorSettings& editor) override;
    bool TakeKey(MSG& key) override { return IsOpen() && m_editor->TakeKey(key); }
    bool MayCheck(CWindowListCell& cell) override;
    void OnLayout() override;
    void OnFocusChanged() override;
    void OnValueChanged(CWindowListCell& cell) override;

private:
    // What the editor asks, also when a handler has closed it.
    const CEditorSettings& Settings() const override;
    void KeepOption(EditorOptionEnum option, CVariant value) override {
        if (m_settings) m_settings->options.Set(option, std::move(value));
    }
    const EditorLook& Look() const override { return m_look; }
    CWindowList& List() const override { return m_list; }
    CWindowLook& LookOfList() const override;
    RECT CellOnScreen() const override;
    bool IsLocked() const override;
    TextOrigin OriginOfTexts() const override;
    ComPtr<IUnknown> Keep() override;
    void Ask(const std::function<void(HWND owner)>& dialog) override;
    WPARAM TellKey(UINT message, WPARAM key) override;
    bool IsWanted(WPARAM key) const override { return m_editor && m_editor->WantsKey(key); }
    bool GiveKey(UINT message, WPARAM key, LPARAM data) override;
    void OnChanged() override { m_isChanged = true; }
    void End(bool cancel) override;
    void PassToList(UINT message, WPARAM key, LPARAM data) override;
    void OnFocusLost(HWND next) override;
    bool TellOleEvent(IDispatch* control, IDispatch* event) override;
    void ClickButton(int button) override { TellButtonClick(m_list, m_cell, Settings(), button); }
    void HoverButton(int button, const RECT& place) override;

    bool OpenOver(CWindowListCell& cell, std::wstring_view typed);  // false when the host or the cell refuses
    void TakeLook(EditorPlace& place);  // that of the cell, as far as the editor has none of its own
    CWindowListCell* FindCell() const;
    bool LeadsOn(WPARAM key);
    CVariant TakeValue(const CWindowListCell& cell) const;
    void CloseUp();
    bool Store();  // false when the value is refused
    void Close();
    void MakeWindows();
    void TellUserEditor(void (IListNotifications::*event)(IDispatch*, CellName));

    CWindowList& m_list;
    CClosedCells m_closed{m_list, *this};
    CValueCheck m_check{m_list};
    std::vector<std::weak_ptr<CUserControl>> m_controls;  // of all user editors
    HCELL m_cell = 0;
    std::shared_ptr<CEditorSettings> m_settings;
    EditorLook m_look;
    std::unique_ptr<CEditorFrame> m_frame;
    std::unique_ptr<ICellEditor> m_editor;
    CVariant m_shown;             // what the editor held at first
    bool m_isChanged = false;     // by the user
    bool m_isTelling = false;     // the host that a user editor opens or closes
    bool m_isPassing = false;     // a key led here, and nothing was done yet
    bool m_isKeyOfList = false;   // the last one, and the character that comes of it
    bool m_isStored = false;      // the value is accepted, and the end of the editor on its way
    bool m_isBusy = false;        // opening or storing: whoever is told of it can't begin another
    mutable CVariant m_typed;
};
