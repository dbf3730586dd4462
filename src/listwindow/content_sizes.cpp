/*
 * Works out how high rows and how wide columns must be for their content, and keeps what it
 * measured. FitRow writes a row's height and records the one it had before, so that OwnHeight can
 * bring it back. For widths, WidthOfAll first lets FollowRows take in rows that came, went or
 * changed, then FindWidest goes through all rows if the column's widest cell isn't known. Handlers
 * can run while texts are measured, so m_isMeasuring turns nested calls away. After a cell has
 * changed, ForgetWidths must come before ChangesWidths, which otherwise compares the cached width.
 */
#include "listwindow/content_sizes.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "cells/cell_texts.h"
#include "cells/column_area.h"
#include "cells/divider.h"
#include "cells/list_look.h"
#include "cells/row_cells.h"
#include "cells/shown_cell.h"
#include "cells/tree_layout.h"
#include "chartpane/chart_room.h"
#include "listwindow/list_refresh.h"
#include "model/columns.h"
#include "model/items.h"
#include "model/merged_cells.h"
#include "model/row_numbers.h"
#include "platform/deferred_deletion.h"
#include "platform/dpi.h"
#include "platform/drawing/gdi.h"

namespace {

// The room in which a cell's text can wrap: a divider has the whole area, a merged cell its span,
// and the tree column loses the row's indentation. Where that is wider than the column, the room
// ends at 0.
long WidthFor(const IListLook& look, const ColumnArea& area, const ShownColumn& column, CWindowListCell& cell) {
    CWindowListItem& item = cell.GetItem();
    long width = column.width;
    if (item.Row().divider == column.index) {
        width = Width(area.whole);
    } else if (const auto span = GetMergedSpan(cell)) {
        const MergedRoom room = RoomOfMerged(*span, column, area);
        width = room.right - room.left;
    }
    if (column.index == look.Items().settings.treeColumn) width -= CTreeLayout(look).GetIndentWidth(item);
    return std::max(width, 0L);
}

// Of the cells that others show as their parts. None where all of these stay on one line: the host gives such rows
// their height.
std::optional<long> HeightOfParts(CCellTexts& texts, ColumnArea area, CWindowListItem& item) {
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
            if (!shown || shown->cell->IsSingleLine()) return 0;
            hasWrapped = true;
            const long needed = MeasureTextHeight(texts, *shown->cell, Width(GetTreeCell(tree, item, *shown).content));
            return needed ? needed + format.hasBorders : 0;
        };
        const long needed = HeightOfFormat(*format.layout->level, format.layout->size.cx, needOf);
        const long beyond = format.layout->size.cy - item.height;  // lines of the grid are borders, too
        // With a layout of 21 in a row of 20, one pixel lies beyond the row: parts that need 35
        // make it 34 high.
        if (hasWrapped) height = std::max(height.value_or(0), needed - beyond);
    }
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
        if (ShowsParts(texts.Look(), *cell)) {
            hasParts = true;
            continue;
        }
        if (cell->IsSingleLine()) continue;
        const long needed = MeasureCellHeight(texts, *cell, WidthFor(texts.Look(), area, column, *cell));
        height = std::max(height.value_or(0), needed);
    }
    // An empty optional compares less than one with a value: none and 34 give 34, while none and
    // none stay none.
    return hasParts ? std::max(height, HeightOfParts(texts, area, item)) : height;
}

// What the line adds to the height of the texts. A thickness of 3 gives 7 for DividerBoth, nothing
// for DividerCenter or a row without a divider, and 3 otherwise.
long HeightOfDividerLine(const CWindowListRowInfo& row) {
    const long thickness = DividerThickness(row);
    if (row.divider < 0 || row.dividerLineAlignment == DividerCenter) return 0;
    return row.dividerLineAlignment == DividerBoth ? 2 * thickness + 1 : thickness;
}

// Otherwise the user sizes the row, or the control that it holds.
bool FollowsTexts(const ListSettings& settings, const CWindowListItem& item) {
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
    // Short texts don't make a row lower than the default height, unless its own maximum is lower
    // still: a scaled default of 18 and a maximum of 12 give at least 12. The divider line comes
    // on top of that.
    long least = DPIScaleY(settings.defaultItemHeight);
    if (row.maxHeight >= 1) least = std::min(least, row.maxHeight);
    return std::max(least, *needed) + HeightOfDividerLine(row);
}

// Where texts have a say, the higher need of texts and bars wins. Without them the bars decide,
// but only if their need is new; a need of 0 then falls back to ofBars.ownHeight.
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

// Unlike FitRow, it neither writes the height into the item nor records it. The minimum is applied
// last, so it beats a lower maximum.
long FittedHeight(CCellTexts& texts, const ColumnAreas& columns, CWindowListItem& item, const RowNeed& ofBars) {
    return std::max(HeightOf(item, HeightOfTexts(texts, columns, item), ofBars), item.Row().minHeight);
}

// What numbers and hosts make of a value may tell where its row stands.
static bool DependsOnRows(const CWindowListColumnInfo& column) {
    return column.fireFormatColumn || CountsRows(column.formatColumn);
}

static bool HasRowNumber(const CWindowListCell& cell) {
    return !cell.IsPlain() && CountsRows(cell.Attributes().formatCell);
}

// Sets m_isMeasuring and holds a CIgnoreRepaints until it goes out of scope. It doesn't count: a
// second one inside would clear the flag for the outer one, so the flag is checked before one is
// made.
class CContentSizes::CMeasuring {
public:
    explicit CMeasuring(CContentSizes& sizes) : m_sizes(sizes), m_ignore(sizes.m_refresh) {
        m_sizes.m_isMeasuring = true;
    }
    ~CMeasuring() { m_sizes.m_isMeasuring = false; }

private:
    CContentSizes& m_sizes;
    CIgnoreRepaints m_ignore;
};

// Makes FitRow measure the rows again but keeps the records in m_fitted: without them, a row made
// higher by its texts would take that height for its own.
void CContentSizes::ForgetAll() {
    m_measured.clear();
    ForgetGone(m_fitted);
    for (auto& [column, cells] : m_cells) ForgetGone(cells.widths);
}

// Sweeps only when the cache has outgrown the list: with 50 items, above 200 entries. Looking each
// entry up would cost too much on every call.
template <class Rows>
void CContentSizes::ForgetGone(Rows& rows) {
    constexpr size_t Few = 100;
    const CWindowListItems& items = m_texts.Look().Items();
    if (rows.size() <= Few + 2 * static_cast<size_t>(items.GetItemCount())) return;
    std::erase_if(rows, [&](const auto& row) { return !items.FindItem(row.first); });
}

void CContentSizes::ForgetWidths() {
    m_widest.clear();
    m_cells.clear();
}

// m_widest stays, since this row may still be the widest. ChangesWidths finds that out, but only
// if the old width was erased here first.
void CContentSizes::ForgetWidths(const CWindowListItem& item) {
    for (auto& [column, cells] : m_cells) cells.widths.erase(item.GetHandle());
}

// The height from before fitting, as long as the row still has the one that FitRow gave it. A row
// of 18 fitted to 40 yields 18; if it has been set to 30 since, 30 is its own. A row that no
// longer follows its texts keeps the height they gave it.
long CContentSizes::OwnHeight(const CWindowListItem& item) const {
    const auto fitted = m_fitted.find(item.GetHandle());
    if (fitted == m_fitted.end() || fitted->second.height != item.height) return item.height;
    const bool isFitted = !fitted->second.followsTexts || FollowsTexts(m_texts.Look().Settings(), item);
    return isFitted ? fitted->second.ownHeight : item.height;
}

// The areas are passed as a shared pointer by value, so they outlive any handler that runs during
// the measuring.
void CContentSizes::FitRow(CWindowListItem& item, std::shared_ptr<const ColumnAreas> columns) {
    if (item.height <= 0 || m_isMeasuring) return;  // the host or a filter hides the row
    // Comes after the check for hidden rows: they aren't marked as measured, so they get their
    // turn once they are shown again.
    if (!m_measured.insert(item.GetHandle()).second) return;
    const CMeasuring measuring(*this);
    const RowNeed ofBars = m_chart.TakeNeedOf(item);
    const std::optional<long> ofTexts = HeightOfTexts(m_texts, *columns, item);
    const long own = OwnHeight(item);
    if (!ofTexts && own != item.height) item.height = std::max(own, ofBars.height);  // nothing wraps any more
    const long wanted = HeightOf(item, ofTexts, ofBars);
    item.height = std::max(wanted, item.Row().minHeight);
    // Texts that need 40 in a row of 18 leave {18, 40, true}. Once they fit on one line, OwnHeight
    // returns 18, the row goes back to it and the record is dropped. A minimum of 25 leaves {18,
    // 25, false}, so the row can shrink again when the minimum does.
    const FittedRow fitted = {ofTexts ? own : wanted, item.height, ofTexts.has_value()};
    m_fitted.erase(item.GetHandle());
    if (fitted.ownHeight != fitted.height) m_fitted[item.GetHandle()] = fitted;
}

// The cache holds the cell's width without gap and indentation, because a row can be indented anew
// while its text stays. A width of 1500 is cut to 1024 first, which makes 1028 outside the tree
// column.
long CContentSizes::WidthOf(const CWindowListColumnInfo& column, CWindowListItem& item, HDC dc) {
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
        // One cell with a row number is enough for FollowRows to drop the column's widths when
        // rows come or go.
        cells.countRows = cells.countRows || HasRowNumber(*cell);
    }
    return width + Gap + indent;
}

CContentSizes::MeasuredCells& CContentSizes::CellsOf(const CWindowListColumnInfo& column) {
    const auto [cells, isNew] = m_cells.try_emplace(column.GetIndex());
    if (isNew) cells->second.countRows = DependsOnRows(column);
    return cells->second;
}

long CContentSizes::WidthOf(const CWindowListColumnInfo& column, const std::vector<CRowGeometry>& rows) {
    if (m_isMeasuring) return column.width;
    const CMeasuring measuring(*this);
    const CListMeasure dc(m_texts);
    long width = 0;
    for (const CRowGeometry& band : rows) {
        for (const RowSpan& row : band.Rows()) width = std::max(width, WidthOf(column, *row.item, dc));
    }
    return width;
}

// FollowRows has to come first: it removes the entries that no longer hold, and FindWidest then
// fills the gap.
long CContentSizes::WidthOfAll(const CWindowListColumnInfo& column) {
    FollowRows();
    if (!m_widest.contains(column.GetIndex()) && !m_isMeasuring) FindWidest(column);
    const auto known = m_widest.find(column.GetIndex());
    return known == m_widest.end() ? column.width : known->second.width;
}

// Together with the others that fit themselves: how a row looks is worked out once for all of its cells.
void CContentSizes::FindWidest(const CWindowListColumnInfo& column) {
    CWindowListItems& items = m_texts.Look().Items();
    std::map<std::shared_ptr<const CWindowListColumnInfo>, WidestCell> widest;
    for (long index = 0; index < items.GetColumns().GetCount(); index++) {
        const auto each = items.GetColumns().Share(index);
        const bool fitsItself = each->visible && each->widthAutoResize && !m_widest.contains(index);
        if (fitsItself || each.get() == &column) widest[each];
    }

    PROTECTDELETEDOBJECT protect;  // computing a caption may fire an event
    const CMeasuring measuring(*this);
    const CListMeasure dc(m_texts);
    const auto measure = [&](CWindowListItem& item, bool isPreferred = false) {
        for (auto& [each, cell] : widest) {
            // Of ten rows that are equally wide, each up to row 5 replaces the one before. Rows 6
            // to 9 would have to be wider, so row 5 stays.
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
    for (long row = 0; CWindowListItem* item = items.Rows().At(row); row++) measure(*item, row <= middle);
    for (const auto& [each, cell] : widest) m_widest[each->GetIndex()] = cell;
}

void CContentSizes::RowAdded(const CWindowListItem& item) {
    if (!m_widest.empty()) m_added.push_back(item.GetHandle());
}

void CContentSizes::RowChanged(const CWindowListItem& item) {
    if (!m_widest.empty()) m_changed.insert(item.GetHandle());
}

// An item that was added or opened, to the last row that is shown below it.
static std::pair<long, long> RowsWith(CWindowListItems& items, const CWindowListItem& item) {
    const CWindowListItem* last = item.IsExpanded() ? GetLastVisibleDescendant(item) : nullptr;
    return {items.Rows().RowOf(item), items.Rows().RowOf(last ? *last : item)};
}

// Where rows only came and went, the new ones are compared with the widest: measuring all takes long.
void CContentSizes::FollowRows() {
    if (m_isMeasuring) return;
    const bool isSameLayout = std::exchange(m_widestLayout, m_refresh.LayoutVersion()) == m_refresh.LayoutVersion();
    if (isSameLayout && m_changed.empty()) return;
    if (std::exchange(m_widestContent, m_refresh.ContentVersion()) != m_refresh.ContentVersion()) ForgetWidths();
    if (std::exchange(m_widestOrder, m_refresh.OrderVersion()) != m_refresh.OrderVersion()) m_widest.clear();
    // Has to precede the next step, which also drops the widest cell of a column that lost its
    // entry here.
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
    const std::unordered_set<HITEM> changed = std::exchange(m_changed, {});
    count += static_cast<long>(changed.size());
    constexpr long FasterWithAll = 8;  // one of so many
    // In a list of 800 rows, up to 100 are compared singly. With more, m_widest is emptied, the
    // loops below have nothing to do, and WidthOfAll goes through all rows.
    if (count > items.Rows().Count() / FasterWithAll) m_widest.clear();
    long row = 0;
    for (const auto& [first, last] : added) {
        // The row carries over from one range to the next, so nested ranges aren't measured twice:
        // after 4 to 9, a range of 6 to 7 is skipped.
        for (row = std::max(row, first); row <= last && !m_widest.empty(); row++) {
            if (CWindowListItem* item = items.Rows().At(row)) ChangesWidths(*item);
        }
    }
    for (const HITEM handle : changed) {
        if (m_widest.empty()) break;
        if (CWindowListItem* item = items.FindItem(handle)) ChangesWidths(*item);
    }
}

// Compares one row with the widest cells known. If 120 is the widest, a row that needs 150 takes
// its place. If the widest row itself shrinks to 90, another may be wider, so the entry is erased
// and WidthOfAll has to search again. Both count as a change.
bool CContentSizes::ChangesWidths(CWindowListItem& item) {
    if (m_widest.empty() || m_isMeasuring) return false;
    CWindowListItems& items = m_texts.Look().Items();
    if (items.Rows().RowOf(item) < 0 && !items.Locked().IsLocked(item)) return false;
    PROTECTDELETEDOBJECT protect;
    const CMeasuring measuring(*this);
    const CListMeasure dc(m_texts);
    bool hasChanged = false;
    for (const auto& [index, known] : std::map(m_widest)) {
        const CWindowListColumnInfo* column = items.GetColumns().GetColumn(index);
        const long width = column ? WidthOf(*column, item, dc) : 0;
        const auto at = m_widest.find(index);
        if (at == m_widest.end()) continue;  // a handler changed more than this row
        WidestCell& widest = at->second;
        const bool wasWidest = widest.item == item.GetHandle();
        const bool isOtherNow = wasWidest && width < widest.width;
        hasChanged |= isOtherNow || width > widest.width;
        if (width > widest.width) widest = {width, item.GetHandle()};
        if (isOtherNow) m_widest.erase(at);
    }
    return hasChanged;
}

// Measuring a column fires events, whose handlers may remove others.
static void FitToContents(CWindowListColumns& columns) {
    for (auto* column = columns.NextVisible(nullptr); column; column = columns.NextVisible(column)) {
        if (column->widthAutoResize) columns.FitWidth(*column, 0);
    }
}

// The list's width matters only where the columns share it; otherwise just the visible ones with
// widthAutoResize are fitted.
void CContentSizes::FitColumns(long listWidth) {
    CWindowListColumns& columns = m_texts.Look().Items().GetColumns();
    m_texts.Look().Settings().columnAutoResize ? m_shares.Fit(columns, listWidth) : FitToContents(columns);
}
