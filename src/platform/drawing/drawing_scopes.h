// Scopes for what is drawn all the time. Each puts back only what it sets: keeping a whole context and selecting a font
// again take longer than drawing a text.
#pragma once

#include "platform/drawing/gdi.h"

inline void UseFont(HDC dc, HFONT font) {
    if (font && font != CurrentFont(dc)) SelectObject(dc, font);
}

// Texts in a font, without a ground of their own. Whatever fonts and colours are set meanwhile, those before come back.
class CTextContext {
public:
    CTextContext(HDC dc, HFONT font)
        : m_dc(dc),
          m_font(CurrentFont(dc)),
          m_mode(SetBkMode(dc, TRANSPARENT)),
          m_colour(GetTextColor(dc)),
          m_ground(GetBkColor(dc)) {
        UseFont(dc, font);
    }
    ~CTextContext() {
        UseFont(m_dc, m_font);
        SetBkMode(m_dc, m_mode);
        SetTextColor(m_dc, m_colour);
        SetBkColor(m_dc, m_ground);
    }
    CTextContext(const CTextContext&) = delete;
    CTextContext& operator=(const CTextContext&) = delete;

private:
    HDC m_dc;
    HFONT m_font;
    int m_mode;
    COLORREF m_colour;
    COLORREF m_ground;
};

// Where patterns begin.
class CBrushOrigin {
public:
    CBrushOrigin(HDC dc, int x, int y) : m_dc(dc) { SetBrushOrgEx(dc, x, y, &m_before); }
    ~CBrushOrigin() { SetBrushOrgEx(m_dc, m_before.x, m_before.y, nullptr); }
    CBrushOrigin(const CBrushOrigin&) = delete;
    CBrushOrigin& operator=(const CBrushOrigin&) = delete;

private:
    HDC m_dc;
    POINT m_before = {};
};
