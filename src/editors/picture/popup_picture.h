// The picture of a cell, as large as the editor's settings make it, below the cell.
#pragma once

#include "editors/popup/drop_down_content.h"
#include "platform/drawing/picture_value.h"
#include "platform/window/painted_window.h"

class CPictureWindow final : public IDropDownContent, private CPaintedWindow {
public:
    explicit CPictureWindow(IDropDownHost& host) : m_host(host) {}

    HWND Open(HWND frame, long width) override;
    void Show(const VARIANT& value) override;
    bool OnKey(UINT message, WPARAM key, LPARAM data) override { return false; }

private:
    void Paint(HDC dc, const RECT& client) override;

    IDropDownHost& m_host;
    CPictureValue m_picture;
};
