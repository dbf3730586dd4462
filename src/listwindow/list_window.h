// The window of the tree-grid: it shows the list and takes the user's mouse and keys.
#pragma once

#include "listwindow/list_model_events.h"
#include "listwindow/list_notifications.h"
#include "model/automation/list_view.h"
#include "model/list_model.h"
#include "platform/window/window.h"
#include "platform/window/window_refresh.h"

class CWindowList : public CUnkWindowImpl, public IListView {
public:
    explicit CWindowList(IListNotifications& notifications) : m_notifications(notifications) {}
    ~CWindowList() override { DestroyWindow(); }

    bool Open(HWND parent, const RECT& place);
    // Also where there is no window, as in a printed form.
    void Draw(HDC dc, const RECT& bounds);

    CListModel& Model() override { return m_model; }
    CLockRefresh& RefreshLock() override { return m_refresh; }

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    std::optional<LRESULT> OnMouse(UINT message, POINT point);
    std::optional<LRESULT> OnKey(UINT message, WPARAM wParam, LPARAM lParam);
    void OnPaint();

    IListNotifications& m_notifications;
    CWindowLockRefresh m_refresh;
    CListModelEvents m_modelEvents{m_notifications, m_refresh};
    CListModel m_model{m_modelEvents};
    MouseButton m_pressed = {};  // its release in the client area is a click
};
