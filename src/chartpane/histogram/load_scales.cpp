/*
 * Paints the scales and the legend beside the chart and collects their texts with their
 * rectangles. Each slice of the histogram gets its scales side by side, starting at the chart; the
 * legend follows once for all groups, beyond the widest row of scales. Positions are distances
 * from the chart until Place turns them into pixels, so the same code serves a chart on either
 * side. The font must be in the context beforehand, since the height of a text is measured once
 * and used for all rows.
 */
#include "chartpane/histogram/load_scales.h"

#include <algorithm>
#include <cmath>

#include "appearance/caption/html_caption.h"
#include "cells/caption_markup.h"
#include "model/items.h"
#include "platform/com/variant_text.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/draw_text.h"
#include "platform/drawing/gdi.h"

namespace {

constexpr UINT OneLine = DT_SINGLELINE | DT_NOPREFIX;

SIZE SizeOfText(HDC dc, std::wstring_view text) {
    RECT rect = {};
    DrawTextExt(text, dc, rect, DT_CALCRECT | OneLine);
    return {rect.right, rect.bottom};
}

// Keeps references to the area and the look, so both must outlive it.
class CScalesPainter {
public:
    CScalesPainter(HDC dc, const RECT& area, const ScalesLook& look)
        : m_dc(dc), m_area(area), m_look(look), m_textHeight(SizeOfText(dc, L"0").cy) {}

    // So far from the chart, as wide as told.
    RECT Place(long distance, long width, long top, long bottom) const {
        // Mirrors the layout: in an area from 0 to 200 a distance of 10 and a width of 20 give 10
        // to 30 with the chart on the left, and 170 to 190 otherwise.
        const long left = m_look.isChartOnLeft ? m_area.left + distance : m_area.right - distance - width;
        return {left, top, left + width, bottom};
    }

    // Answers the room that it takes beside the chart.
    long PaintScale(const LoadSlice& slice, const TypeLoads& type, double scale, long distance,
                    std::vector<LegendEntry>& texts) const {
        const COLORREF colour = ColourValue(type.type->histogram.rulerLinesColour);
        constexpr long LongTick = 5, ShortTick = 3, AroundText = 16;
        FillSolid(m_dc, Place(distance, 1, slice.rect.top, slice.rect.bottom), colour);
        const COLORREF before = SetTextColor(m_dc, colour);
        // The marks come from the bottom up, so the top of the last number painted is the limit
        // for the next.
        long widest = 0, above = slice.rect.bottom;
        for (const LoadMark& mark : PlaceMarks(slice, scale, type.IsPercent(), m_textHeight)) {
            // A mark on the bottom edge moves up one pixel, into the slice.
            const long y = std::min(mark.y, slice.rect.bottom - 1);
            FillSolid(m_dc, Place(distance, mark.hasText ? LongTick : ShortTick, y, y + 1), colour);
            if (!mark.hasText) continue;
            std::wstring text = NumberToText(std::round(type.Shown(mark.load) * 100) / 100);
            if (type.IsPercent()) text += L'%';
            const long width = SizeOfText(m_dc, text).cx;
            const long lowest = slice.rect.bottom - m_textHeight;
            // Numbers near an end are pushed into the slice; if it is lower than the text, its top
            // edge wins.
            const long top = std::max(std::min(y - m_textHeight / 2, lowest), slice.rect.top);
            // A number without room is left out, though its tick stays: 12 high and starting at
            // 90, it would run into one that starts at 100.
            if (top + m_textHeight > above) continue;
            above = top;
            RECT place = Place(distance + LongTick + 2, width, top, top + m_textHeight);
            DrawTextExt(text, m_dc, place, OneLine);
            texts.push_back({text, place});
            widest = std::max(widest, width);
        }
        // The legend is painted later with the colour the context came with.
        SetTextColor(m_dc, before);
        // A number 20 wide stands from 7 to 27 and the scale takes 36, which leaves 9 pixels
        // before the next one.
        return widest + AroundText;
    }

    void PaintLegend(const Loads& loads, long distance, CWindowListItems& items,
                     std::vector<LegendEntry>& legend) const {
        constexpr long Inset = 2, Between = 4;
        long top = m_area.top + Inset, widest = 0;
        distance += Inset;
        for (const GroupLoads& group : loads.Shown()) {
            for (const TypeLoads& type : group.types) {
                // Stacked loads take their names from the tree column, others from the column that
                // their type names.
                const long column = loads.stacked
                                        ? items.settings.treeColumn
                                        : items.GetColumns().IndexOrFirst(type.type->histogram.cumulativeLegend);
                for (const auto& [key, share] : type.shares) {
                    CHTMLCaption caption(m_look.captions);
                    caption.SetText(CaptionOf(items, share.item, column));
                    caption.ShowOnOneLine();
                    const std::wstring text = caption.GetPlainText();
                    // An item or cell that is not found has an empty name too, and takes up no
                    // row.
                    if (text.empty()) continue;
                    // A full column is followed by one further from the chart. In an area 40 high
                    // with a text height of 12, rows start at 2, 14 and 26, and the fourth entry
                    // goes back to 2. While the column is empty the entry stays, even if the area
                    // is too low for it.
                    if (top + m_textHeight > m_area.bottom - Inset && widest) {
                        top = m_area.top + Inset;
                        distance += std::exchange(widest, 0);
                    }
                    const long width = caption.GetSize(m_dc).cx;
                    const RECT box = Place(distance, m_textHeight, top, top + m_textHeight);
                    PaintBox(box, share.colour);
                    RECT place = Place(distance + m_textHeight + Between, width, top, top + m_textHeight);
                    caption.Draw(m_dc, place);
                    // The box stands on either side of the name, depending on the side of the
                    // chart, so the rectangle spans both.
                    legend.push_back(
                        {text,
                         {std::min(box.left, place.left), top, std::max(box.right, place.right), top + m_textHeight}});
                    // Counts the gap between box and name once and leaves two more before the next
                    // column.
                    widest = std::max(widest, m_textHeight + width + 3 * Between);
                    top += m_textHeight;
                }
            }
        }
    }

private:
    void PaintBox(RECT box, OLE_COLOR colour) const {
        // A text height of 12 gives a black square of 8 with the colour in the inner 6, which is a
        // frame of one pixel.
        InflateRect(&box, -2, -2);
        FillSolid(m_dc, box, 0);
        InflateRect(&box, -1, -1);
        FillSolid(m_dc, box, ColourValue(colour));
    }
    static std::wstring CaptionOf(CWindowListItems& items, HITEM handle, long column) {
        const CWindowListItem* item = items.FindItem(handle);
        CWindowListCell* cell = item ? item->GetCell(column) : nullptr;
        return cell ? CaptionAsMarkup(*cell) : std::wstring();
    }

    HDC m_dc;
    const RECT& m_area;
    const ScalesLook& m_look;
    const long m_textHeight;
};

}  // namespace

std::vector<LegendEntry> PaintLoadScales(HDC dc, const Loads& loads, const RECT& area, const ScalesLook& look,
                                         CWindowListItems& items) {
    if (IsRectEmpty(&area)) return {};
    const CIntersectClipRect onlyArea(dc, area);
    const CScalesPainter painter(dc, area, look);
    std::vector<LegendEntry> texts;
    long widest = 0;
    for (const LoadSlice& slice : PlaceLoads(loads, area)) {
        // The last slice ends with the area and needs no line below it.
        if (slice.rect.bottom < area.bottom) {
            FillSolid(dc, {area.left, slice.rect.bottom - 1, area.right, slice.rect.bottom},
                      ColourValue(look.lineColour));
        }
        long distance = 0;
        for (const TypeLoads& type : slice.group->types) {
            // A type without a colour for its ruler has no scale and takes no room.
            if (type.type->histogram.rulerLinesColour)
                distance += painter.PaintScale(slice, type, loads.scale, distance, texts);
        }
        widest = std::max(widest, distance);
    }
    painter.PaintLegend(loads, widest, items, texts);
    return texts;
}
