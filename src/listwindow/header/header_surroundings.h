// What the column header and the sort bar use of the window that shows them.
#pragma once

class CListLayout;
class CListToolTip;
class CLockRefresh;
class CUnkWindowImpl;
struct IInput;
struct IListLook;
struct IListNotifications;

struct HeaderSurroundings {
    const CUnkWindowImpl& window;
    IListLook& look;
    CListLayout& layout;
    CLockRefresh& refresh;  // the list's: 1 lays out anew
    IListNotifications& notifications;
    IInput& input;
    CListToolTip& toolTip;
};
