// The window in which somebody who designs a form sees the control's icons, adds and removes them.
#pragma once

#include <windows.h>

#include <string>

#include "platform/drawing/icon_list.h"

// Modeless: it goes with its object, which must go before the icons.
class CIconListDialog {
public:
    explicit CIconListDialog(CIconList& icons) : m_icons(icons) {}
    ~CIconListDialog() { Close(); }
    CIconListDialog(const CIconListDialog&) = delete;
    CIconListDialog& operator=(const CIconListDialog&) = delete;

    bool Show(const std::wstring& title);
    void Close();
    HWND GetWindow() const { return m_window; }  // null when it is closed
    void Refresh();                              // after the icons have changed elsewhere
    void Flash();                                // so that it is found among other windows

private:
    static INT_PTR CALLBACK Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
    INT_PTR OnMessage(UINT message, WPARAM wParam, LPARAM lParam);
    int OnKey(int key);
    void CreateControls();
    void PlaceControls();
    void DrawRow(const DRAWITEMSTRUCT& row) const;
    void LoadFromFile();
    void RemoveSelected();

    CIconList& m_icons;
    HWND m_window = nullptr;
    HWND m_list = nullptr;
    HWND m_load = nullptr;
};
