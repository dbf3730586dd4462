// What the column header and the sort bar use of the window that shows them.
#pragma once

#include <windows.h>

#include <functional>
#include <memory>
#include <string>

class CListLayout;
class CListToolTip;
class CLockRefresh;
class CUnkWindowImpl;
class CWindowListColumnInfo;
struct IInput;
struct IListLook;
struct IListNotifications;

using SharedColumn = std::shared_ptr<CWindowListColumnInfo>;  // known also once others have gone or moved

struct HeaderSurroundings {
    const CUnkWindowImpl& window;
    IListLook& look;
    CListLayout& layout;
    CLockRefresh& refresh;  // the list's
    IListNotifications& notifications;
    IInput& input;
    CListToolTip& toolTip;
    std::function<void(CWindowListColumnInfo& column, const RECT& header)> showFilter;  // drops it down
    std::function<std::wstring()> floatBarTitle;                                        // in the host's language
};
