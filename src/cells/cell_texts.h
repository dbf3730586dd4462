// Fonts and laid-out captions of cells, kept from one paint to the next.
#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "appearance/caption/html_caption.h"
#include "platform/drawing/text_font_info.h"

class CWindowListCell;
struct IListLook;

struct CellFont {
    TextFontInfo info;  // what it was made from
    CGdiFont made;      // none where nothing differs from the list's own font
    HFONT handle;
    HFONT given;  // of the font object, which gets another one when it is changed
    long lineHeight;
};

// The window owns one. It must be told when the list's font changes.
class CCellTexts {
public:
    explicit CCellTexts(IListLook& look) : m_look(look) {}

    IListLook& Look() const { return m_look; }
    void ForgetFonts() { m_fonts.clear(); }

    std::shared_ptr<const CellFont> FontOf(const TextFontInfo& info);
    std::shared_ptr<CHTMLCaption> CaptionOf(const std::wstring& text);
    std::shared_ptr<CScreenContext> ScreenContext();  // the same one while somebody holds it: it takes long to get

private:
    IListLook& m_look;
    std::vector<std::shared_ptr<const CellFont>> m_fonts;
    std::unordered_map<std::wstring, std::shared_ptr<CHTMLCaption>> m_captions;
    std::weak_ptr<CScreenContext> m_screen;
};

// What columns and rows need for a cell, in pixels. The width is that of all parts with the caption on one line,
// without the tree before them.
long MeasureCellWidth(CCellTexts& texts, HDC dc, CWindowListCell& cell);  // dc: a CListMeasure
long MeasureCellHeight(CCellTexts& texts, CWindowListCell& cell, long width);
long MeasureTextHeight(CCellTexts& texts, CWindowListCell& cell, long width);  // of the text alone; 0 without one
