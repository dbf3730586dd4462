/*
 * Finds out how wide columns must be for their cells and keeps the results at two levels: m_cells
 * has the widths of single cells, m_widest the widest cell of a column. WidthOfAll first has
 * FollowRows bring both up to date, then FindWidest fills in a column that isn't known.
 * MeasureAgain compares a single row with the known widest. Handlers can run during all this, so
 * m_refresh is asked whether a measurement is under way, and calls made then return early with
 * what is known.
 */
#include "listwindow/content_widths.h"

#include <algorithm>
#include <memory>
#include <utility>

#include "cells/cell_texts.h"
#include "cells/list_look.h"
#include "cells/shown_cell.h"
#include "cells/tree_layout.h"
#include "listwindow/forget_gone.h"
#include "listwindow/list_refresh.h"
#include "model/columns.h"
#include "model/items.h"
#include "model/row_numbers.h"
#include "platform/deferred_deletion.h"
#include "platform/drawing/gdi.h"

// What numbers and hosts make of a value may tell where its row stands.
static bool DependsOnRows(const CWindowListColumnInfo& column) {
    return column.fireFormatColumn || CountsRows(column.formatColumn);
}

static bool HasRowNumber(const CWindowListCell& cell) {
    return !cell.IsPlain() && CountsRows(cell.Attributes().formatCell);
}

void CContentWidths::Forget() {
    m_widest.clear();
    m_cells.clear();
}

void CContentWidths::ForgetGone() {
    // The leading colons are needed: without them the name would find this method instead of the
    // free function. Widest cells of items that are gone are left to FollowRows.
    for (auto& [column, cells] : m_cells) ::ForgetGone(m_texts.Look().Items(), cells.widths);
}

// Needed before MeasureAgain when a cell has changed, or WidthOf returns the old width from the
// cache.
void CContentWidths::Forget(const CWindowListItem& item) {
    for (auto& [column, cells] : m_cells) cells.widths.erase(item.GetHandle());
}

// An indentation of 20 and a cell of 100 give 124. Only the 100 is kept, so the row can be
// indented further without measuring its text again.
long CContentWidths::WidthOf(const CWindowListColumnInfo& column, CWindowListItem& item, HDC dc) {
    constexpr long Widest = 1024, Gap = 4;
    CWindowListCell* cell = item.IsDivider() ? nullptr : item.GetCell(column.GetIndex());
    if (!cell) return 0;
    const bool isTree = column.GetIndex() == m_texts.Look().Items().settings.treeColumn;
    const long indent = isTree ? CTreeLayout(m_texts.Look()).GetIndentWidth(item) : 0;
    const HITEM handle = item.GetHandle();
    const auto& known = CellsOf(column).widths;
    const auto found = known.find(handle);
    long width = found == known.end() ? 0 : found->second;
    if (!width) {
        width = std::min(MeasureCellWidth(m_texts, dc, *cell), Widest);
        MeasuredCells& cells = CellsOf(column);  // the host may have changed all of them meanwhile
        cells.widths[handle] = width;
        cells.countRows = cells.countRows || HasRowNumber(*cell);
    }
    return width + Gap + indent;
}

CContentWidths::MeasuredCells& CContentWidths::CellsOf(const CWindowListColumnInfo& column) {
    const auto [cells, isNew] = m_cells.try_emplace(column.GetIndex());
    // Asked only when the entry is made: a new format of the column counts once the entry has been
    // erased.
    if (isNew) cells->second.countRows = DependsOnRows(column);
    return cells->second;
}

// Looks at the given rows only and leaves m_widest alone, but the cells it measures go into the
// cache that WidthOfAll draws on.
long CContentWidths::WidthOf(const CWindowListColumnInfo& column, const std::vector<CRowGeometry>& rows) {
    if (m_refresh.IsMeasuring()) return column.width;
    const CMeasuring measuring(m_refresh);
    const CListMeasure dc(m_texts);
    long width = 0;
    for (const CRowGeometry& band : rows) {
        for (const RowSpan& row : band.Rows()) width = std::max(width, WidthOf(column, *row.item, dc));
    }
    return width;
}

long CContentWidths::WidthOfAll(const CWindowListColumnInfo& column) {
    FollowRows();
    if (!m_widest.contains(column.GetIndex()) && !m_refresh.IsMeasuring()) FindWidest(column);
    const auto known = m_widest.find(column.GetIndex());
    return known == m_widest.end() ? column.width : known->second.width;
}

// Together with the others that fit themselves: how a row looks is worked out once for all of its cells.
void CContentWidths::FindWidest(const CWindowListColumnInfo& column) {
    CWindowListItems& items = m_texts.Look().Items();
    // The shared pointers keep the columns alive if a handler removes one during the loops below.
    std::map<std::shared_ptr<const CWindowListColumnInfo>, WidestCell> widest;
    for (long index = 0; index < items.GetColumns().GetCount(); index++) {
        const auto each = items.GetColumns().Share(index);
        const bool fitsItself = each->visible && each->widthAutoResize && !m_widest.contains(index);
        if (fitsItself || each.get() == &column) widest[each];
    }

    PROTECTDELETEDOBJECT protect;  // computing a caption may fire an event
    const CMeasuring measuring(m_refresh);
    const CListMeasure dc(m_texts);
    const auto measure = [&](CWindowListItem& item, bool isPreferred = false) {
        for (auto& [each, cell] : widest) {
            const long width = WidthOf(*each, item, dc);
            if (width > cell.width || (isPreferred && width == cell.width)) cell = {width, item.GetHandle()};
        }
    };
    for (const RowBand band : {RowBand::Top, RowBand::Bottom}) {
        const CItemList& locked = LockedItems(items, band);
        for (long i = 0; i < locked.Count(); i++) measure(*locked.At(i));
    }
    // Hosts mostly remove rows at either end: of several that are as wide, one near the middle stays longest.
    const long middle = items.Rows().Count() / 2;
    // Each row is fetched anew, so the loop ends at the first one missing even if a handler has
    // changed their number.
    for (long row = 0; CWindowListItem* item = items.Rows().At(row); row++) measure(*item, row <= middle);
    for (const auto& [each, cell] : widest) m_widest[each->GetIndex()] = cell;
}

// Notes the handle, not the item, which may be gone when FollowRows looks it up. With no widest
// cell known there is nothing to compare the row with.
void CContentWidths::RowAdded(const CWindowListItem& item) {
    if (!m_widest.empty()) m_added.push_back(item.GetHandle());
}

void CContentWidths::RowChanged(const CWindowListItem& item) {
    if (!m_widest.empty()) m_changed.insert(item.GetHandle());
}

// An item that was added or opened, to the last row that is shown below it.
static std::pair<long, long> RowsWith(CWindowListItems& items, const CWindowListItem& item) {
    // An item in row 4 with three rows shown below it gives 4 to 7; one that isn't expanded gives
    // its own row twice.
    const CWindowListItem* last = item.IsExpanded() ? GetLastVisibleDescendant(item) : nullptr;
    return {items.Rows().RowOf(item), items.Rows().RowOf(last ? *last : item)};
}

// Where rows only came and went, the new ones are compared with the widest: measuring all takes long.
void CContentWidths::FollowRows() {
    if (m_refresh.IsMeasuring()) return;
    const Refresh what = m_refresh.TakeChanges(m_followed);
    // The levels are ordered: below Rows only changed rows matter, from Order on the widest cells
    // are dropped, and from Layout on the measured ones as well.
    if (what < Refresh::Rows && m_changed.empty()) return;
    if (what >= Refresh::Layout) Forget();
    if (what >= Refresh::Order) m_widest.clear();
    std::erase_if(m_cells, [](const auto& cells) { return cells.second.countRows; });
    CWindowListItems& items = m_texts.Look().Items();
    // Buttons of some rows can indent others.
    const bool isIndentShared = m_texts.Look().Settings().linesAtRoot == ovGroupLinesOutside;
    std::erase_if(m_widest, [&](const auto& known) {
        const CWindowListItem* widest = items.FindItem(known.second.item);
        const bool isShown = widest && (items.Rows().RowOf(*widest) >= 0 || items.Locked().IsLocked(*widest));
        const bool mayIndent = isIndentShared && known.first == items.settings.treeColumn;
        return !isShown || mayIndent || !m_cells.contains(known.first);
    });
    std::map<long, long> added;  // the first and the last row of each
    long count = 0;
    for (const HITEM handle : std::exchange(m_added, {})) {
        const CWindowListItem* item = items.FindItem(handle);
        if (!item) continue;
        const auto [first, last] = RowsWith(items, *item);
        added[first] = last;
        count += last - first + 1;
    }
    // Taken out before anything is measured, so rows that handlers report meanwhile are gathered
    // for the next call.
    const std::unordered_set<HITEM> changed = std::exchange(m_changed, {});
    count += static_cast<long>(changed.size());
    constexpr long FasterWithAll = 8;  // one of so many
    // Of 80 rows, up to 10 are compared singly; from 11 on it is left to FindWidest to go through
    // all.
    if (count > items.Rows().Count() / FasterWithAll) m_widest.clear();
    long row = 0;
    for (const auto& [first, last] : added) {
        for (row = std::max(row, first); row <= last && !m_widest.empty(); row++) {
            if (CWindowListItem* item = items.Rows().At(row)) MeasureAgain(*item);
        }
    }
    for (const HITEM handle : changed) {
        if (m_widest.empty()) break;
        if (CWindowListItem* item = items.FindItem(handle)) MeasureAgain(*item);
    }
}

bool CContentWidths::MeasureAgain(CWindowListItem& item) {
    if (m_widest.empty() || m_refresh.IsMeasuring()) return false;
    CWindowListItems& items = m_texts.Look().Items();
    if (items.Rows().RowOf(item) < 0 && !items.Locked().IsLocked(item)) return false;
    PROTECTDELETEDOBJECT protect;
    const CMeasuring measuring(m_refresh);
    const CListMeasure dc(m_texts);
    bool hasChanged = false;
    // Goes over a copy, because a handler may erase entries of m_widest while WidthOf measures,
    // which would break the loop.
    for (const auto& [index, known] : std::map(m_widest)) {
        const CWindowListColumnInfo* column = items.GetColumns().GetColumn(index);
        const long width = column ? WidthOf(*column, item, dc) : 0;
        const auto at = m_widest.find(index);
        if (at == m_widest.end()) continue;  // a handler changed more than this row
        WidestCell& widest = at->second;
        const bool wasWidest = widest.item == item.GetHandle();
        // Worked out before the entry is overwritten. When the widest row gets narrower, nothing
        // here tells which row comes next, so the entry is erased and the next WidthOfAll searches
        // again.
        const bool isOtherNow = wasWidest && width < widest.width;
        hasChanged |= isOtherNow || width > widest.width;
        if (width > widest.width) widest = {width, item.GetHandle()};
        if (isOtherNow) m_widest.erase(at);
    }
    return hasChanged;
}
