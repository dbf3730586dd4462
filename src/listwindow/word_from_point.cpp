/*
 * Finds the word at a point by painting the list or the chart once more into a metafile and
 * reading the text records back. WordFromPoint decides between chart and list, checks that the
 * point lies in an area the caller asked for, and hands CWordSearch a function that paints.
 * CWordSearch looks for a text record that covers the point and cuts it into runs of blanks and of
 * other letters. The chart is searched in its own coordinates, so the point is shifted before and
 * the rectangle after. HighlightWord stands apart and draws a frame around a rectangle on the
 * screen.
 */
#include "listwindow/word_from_point.h"

#include <algorithm>
#include <functional>
#include <numeric>
#include <string_view>

#include "cells/cell_texts.h"
#include "cells/hit_test.h"
#include "chartpane/chart_areas.h"
#include "chartpane/window_pane.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_painter.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "listwindow/window_look.h"
#include "platform/drawing/gdi.h"

namespace {

bool IsBlank(wchar_t character) { return character == L' ' || character == L'\t'; }

// Whatever lays out a text, captions with markup too, ends in pieces with a place for each letter. A metafile keeps
// them as they are drawn.
class CWordSearch {
public:
    explicit CWordSearch(POINT point) : m_point(point) {}

    // When no recorded text covers the point, the word comes back empty. Callers still wrap it in
    // an optional, so a value with an empty text means that the area was searched without finding
    // a word.
    ShownWord FindIn(const std::function<void(HDC dc)>& paint) {
        const CScreenContext screen;
        const HDC dc = CreateEnhMetaFileW(screen, nullptr, nullptr, nullptr);
        // One pixel, as the right and bottom edges are exclusive. The search doesn't depend on
        // this clip: TakeFrom compares the places of the texts itself.
        IntersectClipRect(dc, m_point.x, m_point.y, m_point.x + 1, m_point.y + 1);
        paint(dc);
        const HENHMETAFILE drawn = CloseEnhMetaFile(dc);
        const CMemoryContext player(1, 1);
        const RECT place = {0, 0, 1, 1};
        EnumEnhMetaFile(player, drawn, OnRecord, this, &place);
        DeleteEnhMetaFile(drawn);
        return m_found;
    }

private:
    // Returning 0 ends the enumeration, so the first text in drawing order that covers the point
    // wins.
    static int CALLBACK OnRecord(HDC dc, HANDLETABLE* objects, const ENHMETARECORD* record, int count, LPARAM search) {
        if (record->iType == EMR_EXTTEXTOUTW) {
            const auto& text = *reinterpret_cast<const EMREXTTEXTOUTW*>(record);
            return !reinterpret_cast<CWordSearch*>(search)->TakeFrom(text, dc);
        }
        // The context has to have the font of the next text.
        const bool isFont = record->iType == EMR_EXTCREATEFONTINDIRECTW || record->iType == EMR_SELECTOBJECT;
        // A select record doesn't tell the kind of its object, so those for pens and brushes are
        // passed on too.
        if (isFont) PlayEnhMetaFileRecord(dc, objects, record, count);
        return TRUE;
    }

    // Takes the reference point of a text as its top left corner, so it fits texts drawn with the
    // default alignment and in pixels.
    bool TakeFrom(const EMREXTTEXTOUTW& drawn, HDC dc) {
        SetMapMode(dc, MM_TEXT);  // the size of the letters, not that of the played picture
        ModifyWorldTransform(dc, nullptr, MWT_IDENTITY);
        TEXTMETRICW font;
        GetTextMetricsW(dc, &font);
        const long top = drawn.emrtext.ptlReference.y, bottom = top + font.tmHeight;
        // With a reference y of 20 and a font 16 high, the rows 20 to 35 match and 36 doesn't. A
        // text without widths is passed over, because its letters can't be placed.
        if (m_point.y < top || m_point.y >= bottom || !drawn.emrtext.offDx) return false;
        const char* start = reinterpret_cast<const char*>(&drawn);
        const std::wstring_view text(reinterpret_cast<const wchar_t*>(start + drawn.emrtext.offString),
                                     drawn.emrtext.nChars);
        const auto* widths = reinterpret_cast<const INT*>(start + drawn.emrtext.offDx);

        long left = drawn.emrtext.ptlReference.x;
        // For "ab cd" at 10 with widths 7, 7, 4, 7, 7 the runs cover 10 to 24, 24 to 28 and 28 to
        // 42. An x of 25 gives the blank, 30 gives "cd". A run holds at least its first letter, so
        // the loop moves on.
        for (size_t from = 0, to; from < text.size(); from = to) {
            const bool isBlank = IsBlank(text[from]);
            const auto end = std::find_if(text.begin() + from, text.end(),
                                          [isBlank](wchar_t character) { return IsBlank(character) != isBlank; });
            to = end - text.begin();
            const long right = std::accumulate(widths + from, widths + to, left);
            if (m_point.x >= left && m_point.x < right) {
                m_found = {std::wstring(text.substr(from, to - from)), {left, top, right, bottom}};
                return true;
            }
            left = right;
        }
        return false;
    }

    POINT m_point;
    ShownWord m_found;
};

std::optional<ShownWord> WordInChart(CListWithChart& view, POINT point, long areas) {
    const RECT chart = view.List().Layout().Areas().chart;
    const ChartAreas places = view.Chart().Areas();
    const POINT inChart = {point.x - chart.left, point.y - chart.top};
    // Bit 2 stands for the scale here and for the sort bar in the list; where the point lies
    // decides which.
    const bool isSearched = (areas & WordsOfRows && PtInRect(&places.body, inChart)) ||
                            (areas & WordsOfScale && PtInRect(&places.header, inChart)) ||
                            (areas & WordsOfHistogram && PtInRect(&places.histogram, inChart));
    if (!isSearched) return std::nullopt;
    ShownWord word = CWordSearch(inChart).FindIn([&](HDC dc) {
        view.Chart().Paint(dc, {Width(chart), Height(chart)});
    });
    // An empty result is shifted too, so the text, not the rectangle, tells whether a word was
    // found.
    OffsetRect(&word.rect, chart.left, chart.top);
    return word;
}

}  // namespace

std::optional<ShownWord> WordFromPoint(CListWithChart& view, POINT point, long areas) {
    CWindowList& list = view.List();
    const ListAreas places = list.Layout().Areas();
    // A point in the chart never reaches the tests for the list, even if the chart has nothing to
    // give.
    if (PtInRect(&places.chart, point)) return WordInChart(view, point, areas);
    const bool isSearched = (areas & WordsOfRows && list.HitTest(point).cell) ||
                            (areas & WordsOfSortBar && PtInRect(&places.sortBar, point)) ||
                            (areas & WordsOfHeader && PtInRect(&places.header, point)) ||
                            (areas & WordsOfFilterBar && PtInRect(&places.filterBar, point)) ||
                            (areas & WordsOfHistogram && PtInRect(&places.histogram, point));
    if (!isSearched) return std::nullopt;
    CCellTexts texts(list.Look());
    return CWordSearch(point).FindIn([&](HDC dc) { PaintList(dc, list.Layout(), list.Look(), texts); });
}

void HighlightWord(CWindowList& list, const ShownWord& word) {
    const HWND window = list.GetWindow();
    // Paints at once, which removes an earlier frame. A repaint left for later would wipe out the
    // new one.
    RedrawWindow(window, nullptr, nullptr, RDW_INVALIDATE | RDW_UPDATENOW | RDW_ALLCHILDREN);
    RECT frame = word.rect;
    InflateRect(&frame, 2, 1);
    const HDC dc = GetDCEx(window, nullptr, DCX_CACHE);  // also over the chart's window
    // DrawFocusRect inverts what is below it, so the white frame gives its dots an even ground on
    // any background.
    FrameRect(dc, &frame, static_cast<HBRUSH>(GetStockObject(WHITE_BRUSH)));
    DrawFocusRect(dc, &frame);
    ReleaseDC(window, dc);
}
