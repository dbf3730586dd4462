/*
 * Works out how high a row must be for its wrapped texts and its chart bars, writes that into
 * item.height and remembers what the height was before. Fit takes the need of the bars from the
 * chart, and HeightOfTexts takes the larger need of the locked and the scrolled columns. HeightOf
 * joins the two, and the least height of the row is applied last. An empty optional means that
 * texts have no say, which is not the same as a need of 0. m_measured keeps a row from being
 * measured twice, while m_fitted lets it return to its own height once nothing wraps.
 */
#include "listwindow/fitted_heights.h"

#include <algorithm>
#include <optional>

#include "cells/cell_texts.h"
#include "cells/column_area.h"
#include "cells/divider.h"
#include "cells/list_look.h"
#include "cells/row_cells.h"
#include "cells/shown_cell.h"
#include "cells/tree_layout.h"
#include "chartpane/chart_room.h"
#include "listwindow/forget_gone.h"
#include "listwindow/list_refresh.h"
#include "model/items.h"
#include "model/merged_cells.h"
#include "model/row_geometry.h"
#include "platform/dpi.h"
#include "platform/drawing/gdi.h"

namespace {

long WidthFor(const IListLook& look, const ColumnArea& area, const ShownColumn& column, CWindowListCell& cell) {
    CWindowListItem& item = cell.GetItem();
    long width = column.width;
    if (item.Row().divider == column.index) {
        width = Width(area.whole);
    } else if (const auto span = GetMergedSpan(cell)) {
        const MergedRoom room = RoomOfMerged(*span, column, area);
        width = room.right - room.left;
    }
    // Taken off last, so the indent also narrows a divider or a merged cell in the tree column. A
    // deep indent can exceed a narrow column, hence the limit of 0 below.
    if (column.index == look.Items().settings.treeColumn) width -= CTreeLayout(look).GetIndentWidth(item);
    return std::max(width, 0L);
}

// Of the cells that others show as their parts. None where all of these stay on one line: the host gives such rows
// their height.
std::optional<long> HeightOfParts(CCellTexts& texts, ColumnArea area, CWindowListItem& item) {
    // The area is a copy, so this widening to all columns, in view or not, stays within the
    // function.
    area.columns = area.all;
    CTreeLayout tree(texts.Look());
    std::optional<long> height;
    for (const RowCell& cell : GetRowCells(texts.Look(), SpanOf(item, 0, item.height), area)) {
        if (cell.format.empty() || !item.GetHandle()) continue;
        const PlacedFormat format = PlaceFormatOf(tree, item, cell);
        if (!format.layout) continue;
        bool hasWrapped = false;
        const auto needOf = [&](const FormatPart& part) -> long {
            const auto shown = item.GetHandle() ? GetPartCell(item, format, &part) : std::nullopt;
            // A part on one line adds 0 and leaves hasWrapped alone. A format made only of such
            // parts therefore yields no height at all instead of a small one.
            if (!shown || shown->cell->IsSingleLine()) return 0;
            hasWrapped = true;
            const long needed = MeasureTextHeight(texts, *shown->cell, Width(GetTreeCell(tree, item, *shown).content));
            // The bool counts as one pixel for the border, and only where there is something to
            // show.
            return needed ? needed + format.hasBorders : 0;
        };
        const long needed = HeightOfFormat(*format.layout->level, format.layout->size.cx, needOf);
        // What the layout has over the row's height is taken off again: a layout of 21 in a row of
        // 20 gives 1, so a need of 41 asks for a row of 40.
        const long beyond = format.layout->size.cy - item.height;  // lines of the grid are borders, too
        if (hasWrapped) height = std::max(height.value_or(0), needed - beyond);
    }
    // A maxHeight below 1 sets no limit.
    const long most = item.Row().maxHeight;
    return height && most >= 1 ? std::min(*height, most) : height;
}

// Scrolled out or not: rows keep their height while the list scrolls sideways.
std::optional<long> HeightOfCells(CCellTexts& texts, const ColumnArea& area, CWindowListItem& item) {
    std::optional<long> height;
    bool hasParts = false;
    for (const ShownColumn& column : area.all) {
        CWindowListCell* cell = item.GetCell(column.index);
        if (!cell) continue;
        // Such a cell has no text height of its own here. HeightOfParts measures the parts of the
        // whole area in one go after the loop.
        if (ShowsParts(texts.Look(), *cell)) {
            hasParts = true;
            continue;
        }
        if (cell->IsSingleLine()) continue;
        const long needed = MeasureCellHeight(texts, *cell, WidthFor(texts.Look(), area, column, *cell));
        height = std::max(height.value_or(0), needed);
    }
    // An empty optional is less than one with a value, so the result is empty only if both are.
    return hasParts ? std::max(height, HeightOfParts(texts, area, item)) : height;
}

long HeightOfDividerLine(const CWindowListRowInfo& row) {
    const long thickness = DividerThickness(row);
    if (row.divider < 0 || row.dividerLineAlignment == DividerCenter) return 0;
    // For both sides the thickness counts twice, with one pixel more: a thickness of 2 gives 5.
    return row.dividerLineAlignment == DividerBoth ? 2 * thickness + 1 : thickness;
}

// Otherwise the user sizes the row, or the control that it holds.
bool FollowsTexts(const ListSettings& settings, const CWindowListItem& item) {
    // What the row says about sizing goes before the setting of the list.
    const bool isSizable = item.Row().allowSizing.value_or(settings.itemsAllowSizing != ovNoSizing);
    return !isSizable && item.Row().controlID.empty();
}

// None where texts have no say, or stay on one line.
std::optional<long> HeightOfTexts(CCellTexts& texts, const ColumnAreas& columns, CWindowListItem& item) {
    const ListSettings& settings = texts.Look().Settings();
    if (!FollowsTexts(settings, item)) return {};
    const auto needed =
        std::max(HeightOfCells(texts, columns.locked, item), HeightOfCells(texts, columns.scrolled, item));
    if (!needed) return {};
    const CWindowListRowInfo& row = item.Row();
    // The default height is the floor, but a smaller maxHeight lowers it: 18 and 12 give 12. The
    // line of the divider comes on top of the result.
    long least = DPIScaleY(settings.defaultItemHeight);
    if (row.maxHeight >= 1) least = std::min(least, row.maxHeight);
    return std::max(least, *needed) + HeightOfDividerLine(row);
}

// Texts and bars compete for the larger height. Without texts the bars count only when their need
// is new: then their height, or the row's own one if they need 0. Otherwise the row stays as it
// is.
long HeightOf(const CWindowListItem& item, std::optional<long> ofTexts, const RowNeed& ofBars) {
    long height = item.height;
    if (ofTexts) {
        height = std::max(*ofTexts, ofBars.height);
    } else if (ofBars.isNew) {
        height = ofBars.height ? ofBars.height : ofBars.ownHeight;
    }
    return height;
}

}  // namespace

long FittedHeight(CCellTexts& texts, const ColumnAreas& columns, CWindowListItem& item, const RowNeed& ofBars) {
    // The least height is applied last and so wins over maxHeight. The result is only returned,
    // not stored in the item.
    return std::max(HeightOf(item, HeightOfTexts(texts, columns, item), ofBars), item.Row().minHeight);
}

// The entry in m_fitted stays, as the next Fit needs the row's own height from it.
void CFittedHeights::Forget(const CWindowListItem& item) { m_measured.erase(item.GetHandle()); }

void CFittedHeights::ForgetAll() {
    m_measured.clear();
    ForgetGone(m_texts.Look().Items(), m_fitted);
}

// The remembered height holds only while the row still has the height that Fit wrote. A different
// one was set by somebody else and is the row's own from then on. A row once fitted to texts that
// no longer follows them also keeps what it has.
long CFittedHeights::OwnHeight(const CWindowListItem& item) const {
    const auto fitted = m_fitted.find(item.GetHandle());
    if (fitted == m_fitted.end() || fitted->second.height != item.height) return item.height;
    const bool isFitted = !fitted->second.followsTexts || FollowsTexts(m_texts.Look().Settings(), item);
    return isFitted ? fitted->second.ownHeight : item.height;
}

void CFittedHeights::Fit(CWindowListItem& item, std::shared_ptr<const ColumnAreas> columns) {
    if (item.height <= 0 || m_refresh.IsMeasuring()) return;  // the host or a filter hides the row
    if (!m_measured.insert(item.GetHandle()).second) return;
    const CMeasuring measuring(m_refresh);
    const RowNeed ofBars = m_chart.TakeNeedOf(item);
    const std::optional<long> ofTexts = HeightOfTexts(m_texts, *columns, item);
    // Must be read before item.height changes, because OwnHeight compares the two.
    const long own = OwnHeight(item);
    if (!ofTexts && own != item.height) item.height = std::max(own, ofBars.height);  // nothing wraps any more
    const long wanted = HeightOf(item, ofTexts, ofBars);
    item.height = std::max(wanted, item.Row().minHeight);
    // With texts the own height is the one from before. Without them it is what the row wanted
    // before its least height: wanted 18 with a minHeight of 30 is kept as 18 and 30.
    const FittedRow fitted = {ofTexts ? own : wanted, item.height, ofTexts.has_value()};
    m_fitted.erase(item.GetHandle());
    // Rows that have their own height need no entry, so the map holds only those that differ.
    if (fitted.ownHeight != fitted.height) m_fitted[item.GetHandle()] = fitted;
}
