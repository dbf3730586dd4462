// Cells of the list at the edge of each row of the chart, over its bars.
#pragma once

#include "cells/cell_texts.h"
#include "cells/list_look_of.h"
#include "cells/row_strip.h"
#include "chartpane/columns/columns_settings.h"
#include "chartpane/shown_rows.h"

// Good for one paint or hit test.
class CChartColumns final : private CListLookOf {
public:
    CChartColumns(IListLook& look, const ColumnsSettings& settings);

    void Paint(HDC dc, const RECT& body, const CShownRows& rows);
    HitInfo HitTest(const RECT& body, const CShownRows& rows, POINT point);
    RECT RectIn(const RowSpan& row, const RECT& body) const { return StripOf(row, body).rect; }

private:
    HFONT Font() const override;
    RowStrip StripOf(const RowSpan& row, const RECT& body) const;

    const ColumnsSettings& m_settings;
    const long m_width;  // 0 without columns
    CCellTexts m_texts{*this};
};
