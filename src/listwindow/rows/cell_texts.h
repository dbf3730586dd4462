// The captions of cells as they are shown: their text, their font and their size.
#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "appearance/caption/html_caption.h"
#include "listwindow/rows/cell_layout.h"
#include "platform/drawing/text_font_info.h"

class CWindowListCell;
struct IListLook;

// A font as rows need it, made once.
struct RowFont {
    TextFontInfo info;  // what it was made from
    CGdiFont made;      // none for the list's own font
    HFONT handle;
    long textHeight;  // of a line of text
    long lineHeight;  // what a line is given at least
};

// Keeps fonts and laid-out captions from one paint to the next. The window owns one, and drops what it keeps when the
// list's font changes.
class CCellTexts {
public:
    explicit CCellTexts(IListLook& look) : m_look(look) {}
    ~CCellTexts();
    CCellTexts(const CCellTexts&) = delete;
    CCellTexts& operator=(const CCellTexts&) = delete;

    IListLook& Look() const { return m_look; }
    void Forget();

    const RowFont& FontOf(const TextFontInfo& info);
    CHTMLCaption& CaptionOf(const std::wstring& text);

private:
    IListLook& m_look;
    std::vector<std::unique_ptr<RowFont>> m_fonts;
    std::unordered_map<std::wstring, CHTMLCaption> m_captions;
};

// What hosts and columns ask of a cell. Widths and heights are pixels.
long MeasureCellWidth(CCellTexts& texts, CWindowListCell& cell);  // without the tree before it
long MeasureCellHeight(CCellTexts& texts, CWindowListCell& cell, long width);
// The parts of a cell that takes the rectangle, its indentation cut off.
CellLayout GetCellLayout(CCellTexts& texts, CWindowListCell& cell, const RECT& rect);
