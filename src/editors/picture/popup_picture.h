// The picture of a cell, as large as the editor's settings make it, below the cell.
#pragma once

#include "editors/popup/drop_down_content.h"
#include "platform/drawing/picture_value.h"
#include "platform/window/window.h"

class CPictureWindow final : public IDropDownContent, private CUnkWindowImpl {
public:
    explicit CPictureWindow(IDropDownHost& host) : m_host(host) {}

    HWND Open(HWND frame, long width) override;
    void Show(const VARIANT& value) override;
    bool OnKey(UINT message, WPARAM key, LPARAM data) override { return false; }

private:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

    IDropDownHost& m_host;
    CPictureValue m_picture;
};
