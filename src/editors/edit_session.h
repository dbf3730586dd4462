// The editing of cells in a list: when an editor opens and closes, and how its value gets into the cell.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "editors/closed_cells.h"
#include "editors/typing_place.h"
#include "editors/value_check.h"
#include "listwindow/list_notifications.h"
#include "model/editor/cell_editing.h"
#include "platform/com/com_ptr.h"
#include "typelib/ovtrovel.h"

class COpenEditor;
class CUserControl;
class CWindowList;

class CEditSession final : public ICellEditing {
public:
    explicit CEditSession(CWindowList& list);
    ~CEditSession() override;

    ValidateValueType& Validates() { return m_check.kind; }
    // Puts back what was changed and not accepted yet, and closes the editor.
    void DiscardValidation();

    HWND GetEditorWindow() const;
    void OpenForHost(CWindowListCell& cell);  // which may be in the middle of a key
    // The host has heard of the key, and has closed the editor: it opens again, and gets that. False when it can't.
    // Where the host only scrolled, the place is known.
    bool WriteOn(UINT message, WPARAM key, const std::optional<TypingPlace>& typing = {});

    // What the list asks.
    bool CanOpen(CWindowListCell& cell) override;
    void Open(CWindowListCell& cell, std::wstring_view typed) override;
    void OpenInPassing(CWindowListCell& cell) override;
    void OnPress() override;
    bool IsOpen() const override { return GetEditorWindow() != nullptr; }
    bool HasWindow(HWND window) const override;
    bool Finish() override;
    bool Interrupt() override;
    bool GoOn() override;
    bool HasBegun() const override { return m_interrupted && m_interrupted->isBegun; }
    bool WritesLines() const override { return m_interrupted && m_interrupted->hasLines; }
    void BeginAnew() override { m_interrupted.reset(); }
    void GoOnIn(CWindowListCell& cell) override;
    void Discard() override;
    CWindowListCell* GetCell() const override;
    const VARIANT* GetTypedValue(const CWindowListCell& cell) const override;
    void CloseEditorOf(const CEditorSettings& editor) override;
    void LoadControl(CEditorSettings& editor) override;
    void DropDown(const CEditorSettings& editor) override;
    bool TakeKey(MSG& key) override;
    bool MayCheck(CWindowListCell& cell, bool isChecked) override;
    void OnLayout() override;
    void OnFocusChanged() override;
    void OnValueChanged(CWindowListCell& cell) override;

private:
    void OpenIn(CWindowListCell& cell, std::wstring_view typed, const TypingPlace* before = nullptr);
    bool OpenOver(CWindowListCell& cell, std::wstring_view typed);  // false when the host or the cell refuses
    bool IsOpenWith(const CEditorSettings& editor) const;
    void CloseUp();
    bool Store();  // false when the value is refused
    void Close();
    void MakeWindows();
    void TellUserEditor(void (IListNotifications::*event)(IDispatch*, CellName));
    ComPtr<IUnknown> Keep() const;  // for as long as strangers are called

    CWindowList& m_list;
    CClosedCells m_closed{m_list, *this};
    CValueCheck m_check{m_list};
    std::vector<std::weak_ptr<CUserControl>> m_controls;  // of all user editors
    bool m_isTelling = false;                             // the host that a user editor opens or closes
    bool m_isStored = false;                              // the value is accepted, and the end of the editor on its way
    bool m_isBusy = false;  // opening or storing: whoever is told of it can't begin another
    // Null while no cell is edited. Of a list that lost its window, the rest of an editor stays until the next one.
    std::unique_ptr<COpenEditor> m_open;
    std::optional<TypingPlace> m_interrupted;
};
