// The refresh of a window and the places of its children, put off until its message loop gets control again.
#pragma once

#include <windows.h>

#include <map>

#include "platform/refresh.h"

// The window answers message::Refresh with its refresh code (wParam holds the flags), and message::ApplyShowChildren
// and message::ApplyMoveChildren with the functions of those names. Until then questions about a child are answered
// as if the changes had been made.
class CWindowLockRefresh : public CLockRefresh {
public:
    void SetWindow(HWND window) { m_window = window; }

    // Posts the refresh; one that still waits is joined with it.
    void OnRefresh(Refresh what) override;

    bool IsChildVisible(HWND child) const;
    RECT GetChildRect(HWND child) const;  // in the parent's client coordinates

    void ShowChild(HWND child, bool show);
    void MoveChild(HWND child, const RECT& rect);
    void ApplyShowChildren();
    void ApplyMoveChildren();

protected:
    void Arrived() { m_mayWait = false; }  // the refresh that was posted; who tells spares the search for it

private:
    HWND m_window = nullptr;
    bool m_mayWait = true;  // a refresh
    std::map<HWND, RECT> m_moves;
    std::map<HWND, bool> m_shows;
};
