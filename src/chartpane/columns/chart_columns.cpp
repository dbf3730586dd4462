/*
 * Draws cells of the list in a strip along one edge of each chart row, and finds the cell under a
 * point. The constructor works out the strip's width once from the format; at 0 both painting and
 * hit testing do nothing. Both get their rectangle from StripOf, so a click meets what was drawn.
 */
#include "chartpane/columns/chart_columns.h"

#include "cells/format_levels/format_levels.h"
#include "model/items.h"
#include "platform/drawing/blend.h"
#include "platform/drawing/font_object.h"
#include "platform/drawing/gdi.h"

static long WidthOf(const IListLook& look, const ColumnsSettings& settings) {
    const auto level = look.FormatLevels().Parse(settings.format);
    return level ? WidthOfStrip(*level, look.Items().GetColumns()) : 0;
}

CChartColumns::CChartColumns(IListLook& look, const ColumnsSettings& settings)
    : CListLookOf(look), m_settings(settings), m_width(WidthOf(look, settings)) {}

HFONT CChartColumns::Font() const {
    ComPtr<IFont> font;
    if (m_settings.font) m_settings.font->QueryInterface(IID_PPV_ARGS(&font));
    const HFONT own = FontHandle(font.Get());
    return own ? own : m_look.Font();
}

RowStrip CChartColumns::StripOf(const RowSpan& row, const RECT& body) const {
    // Never wider than the body. In a body from 100 to 500, a strip of 80 stands at 420 to 500
    // when the list runs right to left, and at 100 to 180 otherwise.
    const long width = std::min<long>(m_width, Width(body));
    const long left = m_look.Settings().rightToLeft ? body.right - width : body.left;
    return {{left, row.top, left + width, row.top + row.height}, m_settings.format};
}

void CChartColumns::Paint(HDC dc, const RECT& body, const CShownRows& rows) {
    if (m_width <= 0) return;
    rows.ForEach([&](const RowSpan& row, const RECT& area) {
        // The strip keeps the full height of its row even if only part of it shows; clipping to
        // the area stops it from painting over its neighbours.
        const CIntersectClipRect inArea(dc, {body.left, area.top, body.right, area.bottom});
        const RowStrip strip = StripOf(row, body);
        if (!RectVisible(dc, &strip.rect)) return;
        DrawThrough(dc, strip.rect, AlphaOf(m_settings.transparency),
                    [&](HDC layer) { PaintRowStrip(m_texts, layer, row, strip); });
    });
}

HitInfo CChartColumns::HitTest(const RECT& body, const CShownRows& rows, POINT point) {
    const RowSpan* row = m_width > 0 && PtInRect(&body, point) ? rows.At(point.y) : nullptr;
    if (!row) return {};
    const RowStrip strip = StripOf(*row, body);
    return PtInRect(&strip.rect, point) ? HitTestRowStrip(m_texts, *row, strip, point) : HitInfo();
}
