// Buttons, headers, scroll bars and their like in the visual style of the system.
#pragma once

#include <windows.h>
#include <uxtheme.h>

#include <map>
#include <mutex>
#include <string>
#include <string_view>
#include <tuple>

#include "platform/drawing/icon_stamp.h"

// False without an active visual style: callers then draw their classic look.
bool IsXPThemeActive();
// Programs that need the classic look, as tests of single pixels, do without themes.
void AllowThemes(bool allow);

// The class names are the system's ("HEADER", "BUTTON", …), as are parts and states.
// Each call answers false when there is no such theme.
class CXPThemeLib {
public:
    ~CXPThemeLib() { OnThemeChanged(); }

    bool DrawThemePart(HDC dc, RECT rect, std::wstring_view className, int part, int state);
    bool GetThemePartContentRect(HDC dc, std::wstring_view className, int part, int state, const RECT& bounds,
                                 RECT& content);

    void OnThemeChanged();  // for WM_THEMECHANGED: every class is opened anew

private:
    // A part in a state and a size.
    using Look = std::tuple<HTHEME, int, int, LONG, LONG>;

    HTHEME Find(std::wstring_view className);
    const CIconStamp* StampOf(const Look& look);

    std::mutex m_lock;
    std::map<std::wstring, HTHEME, std::less<>> m_classes;  // null for a class that couldn't be opened
    // As last drawn: the system reads some parts anew each time, which takes longer than to paint the list.
    std::map<Look, CIconStamp> m_stamps;
    size_t m_stampedPixels = 0;
};

// The one cache of the process.
CXPThemeLib& Themes();
