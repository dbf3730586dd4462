// Where the bars of an item stand in its row, and which of them lie under a point.
#pragma once

#include <windows.h>

#include <optional>
#include <utility>
#include <vector>

#include "bars/item/item_bars.h"
#include "bars/types/view_bars.h"
#include "timescale/scale/scale_layout.h"

// Rows are rectangles in the pixels of whoever shows them; the scale begins at their left edge. It lives for one
// painting or one question: the bars may change between two.
class CBarGeometry {
public:
    CBarGeometry(const ScaleLayout& scale, const CViewBars& types) : m_scale(scale), m_types(types) {}

    const CViewBars& Types() const { return m_types; }
    const CViewBar* TypeOf(const CItemBar& bar) const { return m_types.Find(bar.GetType()); }  // null without one

    BarDates VisibleDates() const { return {m_scale.FirstDate(), m_scale.LastDate()}; }
    double DaysPerPixel() const;  // 0 without a scale

    // Dates beside the scale lie a little beside the row.
    long XOf(DATE date, const RECT& row) const;
    // What the dates span, as high as the row.
    RECT SpanOf(const BarDates& dates, const CChartBars& chart, const RECT& row) const;
    RECT SpanOf(const CItemBar& bar, const RECT& row) const { return SpanOf(bar.GetDates(), bar.GetChart(), row); }
    // The bar as its type shapes it, with the icons at its ends, where it is drawn. Empty when there is nothing to see.
    RECT RectOf(const CItemBar& bar, const RECT& row) const;
    // Its ends, also far beside the row, where links to it begin. None without a scale.
    std::optional<std::pair<int, int>> EndsOf(const CItemBar& bar, const RECT& row) const;
    // Where a share of the bar ends, from 0 to 1, and the share at a place: of its width, or of its time while it runs
    // past the row.
    long XOfShare(const CItemBar& bar, double share, const RECT& row) const;
    double ShareAt(const CItemBar& bar, long x, const RECT& row) const;

    // Of those that users may select, the last drawn first.
    std::vector<CItemBar*> BarsAt(CItemBars& bars, POINT point, const RECT& row) const;
    std::vector<CItemBar*> BarsIn(CItemBars& bars, const RECT& rect, const RECT& row) const;  // the first drawn first

private:
    bool IsWithinScale(const BarDates& shown) const;

    const ScaleLayout& m_scale;
    const CViewBars& m_types;
};

// Where a bar stands in place of the item's row.
RECT OwnRow(const CItemBar& bar, RECT row);

// Beside the dates in view neither a bar nor its captions are drawn.
inline bool IsInView(const RECT& span, const RECT& row) { return span.right >= row.left && span.left <= row.right; }

// Those that show anything at the dates, as they are drawn: what lets others show through comes last.
std::vector<CItemBar*> BarsAsDrawn(CItemBars& bars, const BarDates& visible);
