// The editor that is a control of others, of the host's choice: the host fills it when it opens and reads it when it
// closes.
#pragma once

#include "editors/cell_editor.h"
#include "model/hosted_control.h"
#include "platform/hosting/window_container.h"

// It lives as long as the settings that name it, so that the host can set it up before any cell is edited.
class CUserControl final : public CWindowEventContainer, public IHostedControl {
public:
    static std::shared_ptr<IHostedControl> Load(const CEditorSettings& settings);  // null where none can be made

    explicit CUserControl(const CEditorSettings& settings);
    ComPtr<IDispatch> GetControl() const override { return CWindowEventContainer::GetControl(); }
    void SetEditor(IEditorHost* host) { m_host = host; }  // null while no cell is edited
    void MakeWindow(HWND list);                           // before it is seen: it may paint closed cells
    // Asks the control to paint a closed cell. What it leaves of the room is for the cell's text.
    void Paint(const VARIANT& value, HDC dc, RECT& room) const;

private:
    void OnEvent(const CMethodInformation& event, DISPPARAMS& arguments) override;
    void OnDeactivated() override { CloseLater(Always); }
    void OnFocusLost() override { CloseLater(WithoutFocus); }
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

    enum CloseWhen : WPARAM { Always, WithoutFocus };
    void CloseLater(CloseWhen when);

    IEditorHost* m_host = nullptr;
};

class CUserEditor final : public ICellEditor {
public:
    explicit CUserEditor(IEditorHost& host) : m_host(host) {}

    bool Open(HWND frame, const RECT& place, const VARIANT& value) override;
    void Move(const RECT& place) override { m_control->Move(place); }
    HWND GetWindow() const override { return m_control ? m_control->GetWindow() : nullptr; }
    bool HasWindow(HWND window) const override { return window == GetWindow() || IsChild(GetWindow(), window); }
    CVariant GetValue() const override { return m_value; }
    void SetValue(const VARIANT&) override {}
    void Replace(std::wstring_view text) override { Insert(text); }
    void Insert(std::wstring_view text) override;
    ComPtr<IDispatch> GetControl() const override { return m_control ? m_control->GetControl() : nullptr; }
    bool TakeKey(MSG& key) override;
    void Leave(HWND frame) override;

private:
    IEditorHost& m_host;
    std::shared_ptr<CUserControl> m_control;  // the host may name another one meanwhile
    CVariant m_value;                         // the host stores the new one by itself
};
