// A cell as it is shown: what it consists of, where its parts stand, and how its caption is drawn.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "cells/cell_layout.h"
#include "cells/cell_texts.h"
#include "platform/drawing/draw_text.h"

class CWindowListCell;

struct LinkInCell {
    std::wstring text;
    RECT rect;  // of its first piece with a look of its own
};

CellParts PartsOf(const IListLook& look, const CWindowListCell& cell);

// Made for one paint, measurement or hit test. The context keeps the font of the cell made last selected.
class CShownCell final : private ICellCaption {
public:
    CShownCell(CCellTexts& texts, HDC dc, CWindowListCell& cell);

    const CellParts& Parts() const { return m_parts; }
    // Its own, of a conditional format or of its column.
    std::optional<OLE_COLOR> ForeColour() const { return m_foreColour; }
    std::optional<OLE_COLOR> BackColour() const { return m_backColour; }

    const std::shared_ptr<const CellFont>& Font() const { return m_font; }

    // The rectangle is what the tree leaves of the cell, or of the piece of a split one.
    CellLayout LayOut(const RECT& rect);
    bool HasText() const { return !m_text.empty(); }
    long GetTextWidth();  // of its lines as they are written

    // After the layout was made. Without its own colours everything is drawn in those of the context.
    void DrawCaption(const CellLayout& layout, TextState state, bool ownColours);
    // A tooltip may show the rest. The rectangle is the one that it was laid out in.
    bool IsCut(const RECT& rect, const CellLayout& layout) const;
    // Rows may be lower than a line, which is drawn as high as it is, and columns narrower than one at the top or
    // bottom.
    bool IsLineInside(const RECT& cell, const CellLayout& layout) const;
    const CHTMLElement* CaptionElementAt(const CellLayout& layout, POINT point);
    std::vector<LinkInCell> GetLinks(const CellLayout& layout);

private:
    const TextFontInfo* Effects() const { return m_effects ? &*m_effects : nullptr; }
    CaptionSize Measure(long width) override;
    SIZE MeasureText(long width);
    RECT TextRect(const CellLayout& layout) const;
    void DrawMarkup(CHTMLCaption& caption, const RECT& rect, TextState state, bool ownColours);
    void DrawFittingText(const RECT& rect, TextState state);
    long TextLeft(const RECT& rect) const;
    bool IsDate() const;   // written alike in all lists
    UINT Reading() const;  // the flag of DrawText, if any
    size_t FindTypedText(std::wstring_view caption) const;
    void MarkTypedText(const RECT& rect);

    IListLook& m_list;
    HDC m_dc;
    CWindowListCell& m_cell;
    CellParts m_parts;
    std::wstring m_text;
    std::shared_ptr<CHTMLCaption> m_markup;  // for captions with markup
    bool m_isSingleLine;
    bool m_isSecret = false;
    SIZE m_textSize = {};  // as measured last
    long m_height = 0;     // of the cell

    std::optional<OLE_COLOR> m_foreColour;
    std::optional<OLE_COLOR> m_backColour;
    std::shared_ptr<const CellFont> m_font;
    std::optional<TextFontInfo> m_effects;  // what a font alone doesn't show
};

// A context to measure with, the list's font selected.
class CListMeasure {
public:
    explicit CListMeasure(CCellTexts& texts);
    operator HDC() const { return *m_dc; }

private:
    std::shared_ptr<CScreenContext> m_dc;
    CSelectObject m_font;
};
