// Shows in the cell what was chosen below it: the caption of a value that nobody types.
#pragma once

#include <string>

#include "editors/cell_editor.h"
#include "platform/window/window.h"

class CLabelField : public CUnkWindowImpl, public ICellEditor {
public:
    explicit CLabelField(IEditorHost& host) : m_host(host) {}
    ~CLabelField() override { DestroyWindow(); }

    bool Open(HWND frame, const RECT& place, const VARIANT& value) override;
    void Move(const RECT& place) override;
    HWND GetWindow() const override { return CUnkWindowImpl::GetWindow(); }
    bool LooksSelected() const override { return GetFocus() == GetWindow(); }
    CVariant GetValue() const override { return m_value; }
    void SetValue(const VARIANT& value) override;
    void Tell(std::wstring_view message) override;
    void Replace(std::wstring_view text) override { Insert(text); }
    void Insert(std::wstring_view text) override;  // searches what drops down for it

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    std::wstring ShownText() const;
    void Refresh();  // others read the window's text too
    void OnPaint();
    void OnKeyDown(WPARAM key, LPARAM data);

    IEditorHost& m_host;
    CVariant m_value;
    std::wstring m_message;
};
