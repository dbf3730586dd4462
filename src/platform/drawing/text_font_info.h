// The look of a text that items, cells, columns and formats carry: style, font, size, colours, decoration.
#pragma once

#include <windows.h>
#include <ocidl.h>

#include <optional>

#include "platform/com/com_ptr.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/text_decoration.h"

struct TextFontInfo {
    bool bold = false;
    bool italic = false;
    bool underline = false;
    bool strikeout = false;
    bool vertical = false;  // reads from bottom to top
    ComPtr<IFontDisp> font;
    int pointSize = 0;  // 0 keeps the font's own
    std::optional<OLE_COLOR> backColour;
    std::optional<OLE_COLOR> foreColour;
    gdiplus::DrawStringDecoration decoration;

    bool HasFontChange() const { return pointSize || bold || italic || underline || strikeout || font; }
    // Colours and decorations don't matter to it.
    bool HasSameFont(const TextFontInfo& other) const {
        return bold == other.bold && italic == other.italic && underline == other.underline &&
               strikeout == other.strikeout && pointSize == other.pointSize && font == other.font;
    }

    bool operator==(const TextFontInfo&) const = default;
};

// Lays another record over this one: what the other sets wins, and no style is ever taken away.
// The two colours stay; who merges formats decides about them.
void MergeTextFontInfo(TextFontInfo& info, const TextFontInfo& other);

// The base font with the record's changes; null when the record changes nothing.
CGdiFont CreateTextFont(const TextFontInfo& info, HFONT base);

// Holds the record's font selected in a context as long as it lives.
class SelectTextFont {
public:
    SelectTextFont(HDC dc, const TextFontInfo& info)
        : m_font(CreateTextFont(info, CurrentFont(dc))), m_selected(dc, m_font) {}

private:
    CGdiFont m_font;
    CSelectObject m_selected;
};
