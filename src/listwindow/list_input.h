// The user's mouse and keys on the list: which of its parts acts on them, and what the host hears of it.
#pragma once

#include "listwindow/list_notifications.h"

class CWindowList;

class CListInput {
public:
    CListInput(CWindowList& list, IListNotifications& notifications) : m_list(list), m_notifications(notifications) {}

    void OnMouse(UINT message, POINT point);
    bool OnKey(UINT message, WPARAM key);  // false: the system shall have it too

private:
    void OnButtonDown(PressedButton button, POINT point);
    void OnButtonUp(PressedButton button, POINT point);
    void OnDoubleClick(POINT point);
    void Press(POINT point);

    CWindowList& m_list;
    IListNotifications& m_notifications;
    PressedButton m_pressed = {};  // its release in the client area is a click
};
