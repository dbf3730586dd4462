/*
 * Tells the host what lies at a point of the window: an item, a column, a link or a word. Points
 * are in client pixels, and -1 stands for the cursor, though by two rules: item and column replace
 * each coordinate by itself, link and word only both together. The edge of a column that can be
 * dragged is answered as a column number of its own range.
 */
#include "control/members/points.h"

#include "appearance/caption/html_element.h"
#include "cells/hit_test.h"
#include "chartpane/chart_hits.h"
#include "listwindow/dragging/drop_marks.h"
#include "listwindow/header/header_bar.h"
#include "listwindow/list_layout.h"
#include "listwindow/word_from_point.h"
#include "model/column.h"
#include "model/item.h"
#include "platform/com/variant_text.h"

namespace {

// Edges count down from -256, so that they can't be taken for a column or for NoColumn: column 0
// gives -256, column 3 gives -259.
constexpr long NoColumn = -1, FirstEdge = -256;

POINT PointOf(HWND window, OLE_XPOS_PIXELS x, OLE_YPOS_PIXELS y) {
    POINT cursor = {};
    GetCursorPos(&cursor);
    ScreenToClient(window, &cursor);
    // With x = -1 and y = 40 this is the cursor's x at height 40; PointOrCursor would leave (-1,
    // 40) as it is.
    return {x == -1 ? cursor.x : x, y == -1 ? cursor.y : y};
}

// One -1 alone is a point to the left of the control, or above it.
POINT PointOrCursor(HWND window, OLE_XPOS_PIXELS x, OLE_YPOS_PIXELS y) {
    return x == -1 && y == -1 ? PointOf(window, x, y) : POINT{x, y};
}

}  // namespace

HRESULT CTrovelPoints::get_ItemFromPoint(OLE_XPOS_PIXELS x, OLE_YPOS_PIXELS y, long* column, HitTestInfoEnum* part,
                                         HITEM* item) {
    return Read(item, [&] {
        const POINT point = PointOf(List().GetWindow(), x, y);
        HitInfo hit = List().HitTest(point);
        if (const RECT& chart = List().Layout().Areas().chart; PtInRect(&chart, point)) {
            // The chart counts from its own corner: with its left edge at 300, x = 340 becomes 40.
            // A place without a row clears the item but keeps the code of the first test.
            hit.item = CChartHits(View().Chart()).RowAt({point.x - chart.left, point.y - chart.top}).item;
            if (hit.item) hit.code = ovHTItemChart;
        } else if (hit.item) {
            // Added to the code, so the part of the cell stays readable beside the zone of the
            // row.
            hit.code |= ZoneOfRow(*hit.item, hit.row, point.y);
        }
        const auto* resized = List().Header().ColumnWithEdgeAt(point);
        // An edge wins over the column under the point. Column and part are filled in even if no
        // item is found and the answer is 0.
        if (column) *column = resized ? FirstEdge - resized->GetIndex() : hit.column;
        if (part) *part = static_cast<HitTestInfoEnum>(hit.code);
        return hit.item ? hit.item->GetHandle() : 0;
    });
}

HRESULT CTrovelPoints::get_ColumnFromPoint(OLE_XPOS_PIXELS x, OLE_YPOS_PIXELS y, long* column) {
    return Read(column, [&] {
        const POINT point = PointOf(List().GetWindow(), x, y);
        // Edges come first here as well, then the header, then the sort bar.
        if (const auto* resized = List().Header().ColumnWithEdgeAt(point)) return FirstEdge - resized->GetIndex();
        const auto* found = List().Header().ColumnAt(point);
        if (!found) found = List().Header().SortBar().ColumnAt(point);
        return found ? found->GetIndex() : NoColumn;
    });
}

HRESULT CTrovelPoints::get_AnchorFromPoint(OLE_XPOS_PIXELS x, OLE_YPOS_PIXELS y, BSTR* anchor) {
    return Read(anchor, [&] {
        const auto link = List().AnchorFromPoint(PointOrCursor(List().GetWindow(), x, y));
        return link ? link->id : std::wstring();
    });
}

HRESULT CTrovelPoints::get_WordFromPoint(OLE_XPOS_PIXELS x, OLE_YPOS_PIXELS y, VARIANT_BOOL highlight, VARIANT areas,
                                         BSTR* word) {
    return Read(word, [&] {
        // When the host names no areas, the rows are searched.
        const long wanted = VariantToLong(CHostValue(areas), WordsOfRows);
        const auto found = WordFromPoint(View(), PointOrCursor(List().GetWindow(), x, y), wanted);
        // Highlighting is only for a word with text; the answer is the same with or without it.
        if (found && highlight && !found->text.empty()) HighlightWord(List(), *found);
        return found ? found->text : std::wstring();
    });
}
