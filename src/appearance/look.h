// How the control looks as its host set it up. List, chart, editors and pop-ups draw with it; what concerns only one of
// them stands there.
#pragma once

#include <windows.h>
#include <ocidl.h>

#include "typelib/ovtrovel.h"

class CIconList;
struct IColourElements;
struct IHTMLCaptionHost;

// The list window implements it; tests give a fake. Nothing here changes anything.
struct ILook {
    virtual ~ILook() = default;

    virtual HFONT Font() const = 0;
    virtual const CIconList& Icons() const = 0;
    virtual IColourElements* Elements() const = 0;                      // null while there are no skins
    virtual OLE_COLOR BackgroundOf(BackgroundPartEnum part) const = 0;  // 0 when the host set none
    virtual long VisualThemes() const = 0;        // UIVisualThemeEnum: what is drawn in the system's style
    virtual IHTMLCaptionHost& CaptionHost() = 0;  // of every caption with markup
};
