// Scopes for what is drawn all the time. Each puts back only what it sets: keeping a whole context and selecting a font
// again take longer than drawing a text.
#pragma once

#include "platform/drawing/gdi.h"

inline void UseFont(HDC dc, HFONT font) {
    if (font && font != CurrentFont(dc)) SelectObject(dc, font);
}

// The colours of texts and of their ground come back, and whether they have one.
class CTextColours {
public:
    explicit CTextColours(HDC dc) : m_dc(dc), m_text(GetTextColor(dc)), m_back(GetBkColor(dc)), m_mode(GetBkMode(dc)) {}
    ~CTextColours() {
        SetTextColor(m_dc, m_text);
        SetBkColor(m_dc, m_back);
        SetBkMode(m_dc, m_mode);
    }
    CTextColours(const CTextColours&) = delete;
    CTextColours& operator=(const CTextColours&) = delete;

private:
    HDC m_dc;
    COLORREF m_text;
    COLORREF m_back;
    int m_mode;
};

// Texts in a font, without a ground of their own. Whatever fonts and colours are set meanwhile, those before come back.
class CTextContext {
public:
    CTextContext(HDC dc, HFONT font) : m_dc(dc), m_font(CurrentFont(dc)), m_colours(dc) {
        SetBkMode(dc, TRANSPARENT);
        UseFont(dc, font);
    }
    ~CTextContext() { UseFont(m_dc, m_font); }
    CTextContext(const CTextContext&) = delete;
    CTextContext& operator=(const CTextContext&) = delete;

private:
    HDC m_dc;
    HFONT m_font;
    CTextColours m_colours;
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
