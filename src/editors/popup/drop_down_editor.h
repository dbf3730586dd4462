// An editor that has a field in the cell and drops something down below it.
#pragma once

#include <memory>

#include "editors/cell_editor.h"
#include "editors/popup/drop_down_content.h"
#include "platform/window/popup_window.h"

class CDropDownEditor final : public ICellEditor, private IDropDownHost, private IPopupOwner {
public:
    using MakeContent = std::unique_ptr<IDropDownContent> (*)(IDropDownHost& host);
    CDropDownEditor(IEditorHost& host, std::unique_ptr<ICellEditor> field, MakeContent makeContent)
        : m_host(host), m_field(std::move(field)), m_makeContent(makeContent) {}

    bool Open(HWND frame, const RECT& place, const VARIANT& value) override;
    void Move(const RECT& place) override;
    long HeightFor(long cellHeight) const override { return m_field->HeightFor(cellHeight); }
    HWND GetWindow() const override { return m_field->GetWindow(); }
    bool LooksSelected() const override { return m_field->LooksSelected(); }
    bool HasWindow(HWND window) const override;
    bool IsReadOnly() const override { return m_field->IsReadOnly(); }
    CVariant GetValue() const override { return m_field->GetValue(); }
    bool HoldsNumber() const override;
    bool ProposesValue() const override { return m_field->ProposesValue(); }
    void SetValue(const VARIANT& value) override;
    bool DropsTyped() const override { return m_field->DropsTyped(); }
    bool MayStore() override { return m_field->MayStore(); }
    void Replace(std::wstring_view text) override { m_field->Replace(text); }
    void Insert(std::wstring_view text) override { m_field->Insert(text); }
    void OnTyped() override;
    std::wstring GetKeys() const override { return m_content ? m_content->GetKeys() : std::wstring(); }

    void DropDown() override;
    bool IsDroppedDown() const override { return m_popup.IsShown(); }
    void CloseUp() override { m_popup.Close(); }
    bool WantsKey(WPARAM key) const override;
    bool OnKey(UINT message, WPARAM key, LPARAM data) override;

private:
    IEditorHost& Editor() override { return m_host; }
    void Choose(const CVariant& value) override;
    bool IsChanged() const override { return m_isChanged; }
    void Tell(std::wstring_view message) override;
    void Accept() override { m_host.End(false); }
    void Cancel() override { m_host.End(true); }

    void OnPopupClose() override;
    std::optional<LRESULT> OnPopupMessage(UINT message, WPARAM wParam, LPARAM lParam) override;
    void RedrawButton();
    bool TurnWheel(WPARAM wheel);
    bool Prepare();  // what drops down is there, though not shown yet

    IEditorHost& m_host;
    std::unique_ptr<ICellEditor> m_field;
    const MakeContent m_makeContent;
    std::unique_ptr<IDropDownContent> m_content;  // while it is dropped down
    HWND m_contentWindow = nullptr;
    RECT m_cell = {};                 // on the screen, as it dropped down
    int m_wheel = 0;                  // what is left to a whole notch
    bool m_isChanged = false;         // by the user
    bool m_isChoosing = false;        // the field changes because of it
    CHostPopupWindow m_popup{*this};  // ends first, and tells
};

// For the rows of editor_types.cpp.
template <std::unique_ptr<ICellEditor> (*MakeField)(IEditorHost&), class Content>
std::unique_ptr<ICellEditor> MakeDropDown(IEditorHost& host) {
    return std::make_unique<CDropDownEditor>(host, MakeField(host), [](IDropDownHost& editor) {
        return std::unique_ptr<IDropDownContent>(std::make_unique<Content>(editor));
    });
}
