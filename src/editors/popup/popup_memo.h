// A text of several lines that drops down below its cell.
#pragma once

#include "editors/popup/drop_down_content.h"
#include "editors/text/text_field.h"
#include "platform/drawing/gdi.h"
#include "typelib/ovtrovel.h"

class CPopupMemo final : public IDropDownContent {
public:
    explicit CPopupMemo(IDropDownHost& host) : m_host(host), m_field(host.Editor()) {}

    HWND Open(HWND frame, long width) override;
    void Show(const VARIANT& value) override;
    void OnShow() override { SetFocus(m_field.GetWindow()); }
    bool OnKey(UINT message, WPARAM key, LPARAM data) override;
    void OnClose() override;
    std::optional<LRESULT> OnMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    bool EntersLines() const;  // Enter does, and Ctrl+Enter is done with it
    COLORREF Colour(EditorOptionEnum option, int usual) const;

    IDropDownHost& m_host;
    CMemoField m_field;
    CGdiBrush m_back;
    bool m_isChanged = false;
};
