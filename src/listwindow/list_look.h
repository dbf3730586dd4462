// What painting and measuring rows, cells and headers needs of the list around them.
#pragma once

#include <windows.h>

#include "listwindow/list_settings.h"

class CIconList;
class CWindowListItem;
class CWindowListItems;
struct IColourElements;
struct IHTMLCaptionHost;

// The list window implements it; tests give a fake. Nothing here changes the list.
struct IListLook {
    virtual ~IListLook() = default;

    virtual const ListSettings& Settings() const = 0;
    virtual CWindowListItems& Items() const = 0;

    virtual HFONT Font() const = 0;
    virtual const CIconList& Icons() const = 0;
    virtual IColourElements* Elements() const = 0;  // null while there are no skins
    virtual OLE_COLOR BackgroundOf(BackgroundPartEnum part) const = 0;  // 0 when the host set none
    virtual long VisualThemes() const = 0;  // UIVisualThemeEnum: what is drawn in the system's style
    virtual IHTMLCaptionHost& CaptionHost() = 0;

    virtual bool HasFocus() const = 0;  // the keyboard is with the list
    virtual bool IsSelected(const CWindowListItem& item) const = 0;
    virtual const CWindowListItem* FocusItem() const = 0;
    virtual long FocusColumn() const = 0;
};
