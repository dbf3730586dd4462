// The editor that is open over a cell: its windows, its keys, and what the user has done in it so far.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "editors/editor_frame.h"
#include "editors/typing_place.h"
#include "listwindow/input/key_aim.h"
#include "model/handle_table.h"
#include "platform/com/same_value.h"

class CEditSession;
class CWindowListCell;

// Whatever it tells others may close it. Its windows go at once, the object when nobody is in the middle of it.
class COpenEditor final : private IEditorHost {
public:
    // The session is busy while it opens or stores: the user can't end that.
    COpenEditor(CWindowList& list, CEditSession& session, bool& isBusy, CWindowListCell& cell);

    // What was typed on the closed cell takes the place of the value. False when there is no editor after all.
    bool Open(EditorPlace place, const CVariant& value, std::wstring_view typed);
    void TellOpen();  // the host may show a message meanwhile, which ends nothing
    void Move(EditorPlace place);
    void Hide() { m_frame.Move(RECT()); }  // until its cell is back in view
    void Close();

    ICellEditor& Editor() const { return *m_editor; }
    HWND GetWindow() const { return m_cell ? m_editor->GetWindow() : nullptr; }
    CWindowListCell* FindCell() const;  // null when it is gone
    const CEditorSettings& Settings() const override { return *m_settings; }
    // A key led here: until something is done in the editor, such keys lead on.
    void SetPassing(bool isPassing) { m_isPassing = isPassing; }
    void OnPress() { m_isFirstPress = std::exchange(m_isPassing, false); }

    // With the first change in it the user has chosen its row. False where a program that hears of it has ended the
    // editing.
    bool ChooseRow();
    const VARIANT* GetTypedValue();  // null when the user changed nothing
    CVariant TakeValue() const;      // as the cell shall store it
    // Whether there is one to store. Beeps where what was typed is none.
    bool HasNewValue() const;
    // From now on the cell has the value that stands here.
    void Settle();
    bool Holds(const VARIANT& value) const { return IsSameValue(m_value, value); }  // the cell, as far as it is known
    void Reload(const VARIANT& value);  // that the host stored meanwhile: the user goes on with it

    std::optional<TypingPlace> FindTyping() const;  // none where he only came by, or in a control of others
    void GoOn(const TypingPlace& place);
    void TakeTold(UINT message, WPARAM key);  // that the host has heard of already

private:
    void KeepOption(EditorOptionEnum option, CVariant value) override;
    const EditorLook& Look() const override { return m_frame.Look(); }
    CWindowList& List() const override { return m_list; }
    CWindowLook& LookOfList() const override;
    RECT CellOnScreen() const override;
    bool IsLocked() const override;
    TextOrigin OriginOfTexts() const override;
    ComPtr<IUnknown> Keep() override;
    void Ask(const std::function<void(HWND owner)>& dialog) override;
    void TakeFocus() override;
    WPARAM TellKey(UINT message, WPARAM key) override;
    bool IsWanted(WPARAM key) const override { return m_cell && m_editor->WantsKey(key); }
    bool GiveKey(UINT message, WPARAM key, LPARAM data) override;
    void OnChanged() override { m_isChanged = true; }
    bool IsFirstPress() const override { return m_isFirstPress; }
    void End(bool cancel) override;
    void PassToList(UINT message, WPARAM key, LPARAM data) override;
    void OnFocusLost(HWND field, HWND next) override;
    bool TellOleEvent(IDispatch* control, IDispatch* event) override;
    void ClickButton(int button) override;
    void HoverButton(int button, const RECT& place) override;

    void SetOwnColours(EditorLook& look) const;  // in place of the cell's
    HWND FindField() const;                      // that has the keyboard: in the cell, or in what has dropped down
    bool BeginWith(UINT message, WPARAM key);    // that changes something: false when it isn't for this editor any more
    bool LeadsOn(WPARAM key);

    CWindowList& m_list;
    CEditSession& m_session;
    bool& m_isBusy;
    HCELL m_cell;  // 0 once it is closed
    const std::shared_ptr<CEditorSettings> m_settings;
    CVariant m_value;          // of the cell
    CVariant m_shown;          // what the editor held at first
    std::wstring m_firstText;  // the same as it stood in the field
    CVariant m_typed;          // as it was last asked for
    bool m_isChanged = false;  // by the user
    bool m_isPassing = false;  // nothing was done yet
    bool m_isFirstPress = false;
    bool m_isTelling = false;
    bool m_isTold = false;               // the host, of the key that comes next
    std::optional<TypingPlace> m_below;  // where he wrote in what had dropped down, until the next key
    CKeyAim m_aim;                       // of the last key that went down
    bool m_isKeyOfList = false;          // the last one, and the character that comes of it
    CEditorFrame m_frame{m_list, *this};
    const std::unique_ptr<ICellEditor> m_editor;  // ends first, and tells
};
