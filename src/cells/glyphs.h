// The small signs in rows: expand buttons, check boxes and radio buttons.
#pragma once

#include <windows.h>

#include "typelib/ovtrovel.h"

struct IListLook;

struct ButtonColours {
    COLORREF frame;  // as the lines of the tree
    COLORREF face;
    COLORREF ink;  // of signs without a face
};

// Those that are drawn, in every style but ovCustom. The rectangle is a square of ExpandButtonSize.
void DrawExpandButton(HDC dc, const RECT& rect, ExpandButtonEnum style, bool isExpanded, bool isOnRight,
                      const ButtonColours& colours);

// In the host's images, the system's style or the control's own. States are those of CheckStateEnum.
void DrawCheckGlyph(HDC dc, const RECT& rect, long state, bool isEnabled, const IListLook& look);
void DrawRadioGlyph(HDC dc, const RECT& rect, long state, bool isEnabled, const IListLook& look);
