/*
 * Reads the state of a list with its chart into a ViewState. TakeState gathers the scroll place,
 * columns, sorting and filter, then leaves the rows to TakeItems and the chart to TakeChart. Rows
 * are named by their places in CRowsOfView, with headings apart, as restoring reads them where
 * collapsedGroups is set. IsCollapsedParent serves both taking and restoring, so both mean the
 * same by a collapsed row.
 */
#include "chartpane/chart_scroller.h"
#include "chartpane/chart_settings.h"
#include "chartpane/selected_dates.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "exchange/layout/arrangement.h"
#include "exchange/layout/rows_of_view.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "listwindow/window_look.h"
#include "model/column_tree.h"
#include "model/list_model.h"

namespace {

// Joins indexes that follow each other.
void Append(std::vector<IndexRange>& ranges, long index) {
    // The places 4, 5, 6, 9 become 4 to 6 and 9. An index that doesn't follow the last one starts
    // a new range, even if it lies before it.
    if (!ranges.empty() && ranges.back().last + 1 == index) {
        ranges.back().last = index;
    } else {
        ranges.push_back({index, index});
    }
}

long VisibilityOf(const CWindowListColumnInfo& column, const CGroupView& groups) {
    const long index = column.GetIndex();
    // Such a column would normally be hidden. If it is visible all the same, SeenBesides makes
    // RestoreHidden show it at the end.
    const bool isReplaced = groups.IsGroupedBy(index) || CColumnTree(*column.GetColumns()).GivesWay(index);
    return column.visible && isReplaced ? SeenBesides : IsShownByItself(column);
}

ColumnState TakeColumn(CWindowListColumnInfo& column, const CGroupView& groups) {
    return {
        .position = column.GetPosition(),
        .width = column.width,
        .isVisible = VisibilityOf(column, groups),
        .isSelected = column.selected && column.enabled,
        .filterType = column.filter.GetType(),
        .formatLevel = column.formatLevel,
        .cellFormatLevel = column.defaults.GetText(ovCellFormatLevel),
        .filter = column.filter.GetText(),
        .key = column.key,
        .filterDates = column.filter.GetDates(),
        .filterValues = column.filter.GetValues(),
    };
}

void TakeItems(CWindowListItems& items, ViewState& state) {
    const CRowsOfView rows(items);
    for (const CWindowListItem* item : items.Selection().Items()) Append(state.selected, rows.PlaceOf(*item));
    state.focus = items.Focus().HasItem() ? rows.PlaceOf(*items.Focus().GetItem()) : -1;
    const long count = static_cast<long>(rows.All().size()), headings = rows.FirstHeading();
    // Set as soon as there are headings, even if none is collapsed, so that restoring counts them
    // apart. Without headings both ways of counting agree.
    if (headings < count) state.collapsedGroups.emplace();
    for (long place = 0; place < count; place++) {
        if (!IsCollapsedParent(*rows.All()[place])) continue;
        // Headings are numbered from 0: with 10 rows, place 12 is stored as 2.
        place < headings ? Append(*state.collapsed, place) : Append(*state.collapsedGroups, place - headings);
    }
}

ViewState::Chart TakeChart(CWindowPane& chart) {
    const UnitStep base = chart.time.scale.GetBaseStep();
    return {
        .firstDate = chart.time.scale.GetFirstVisibleDate(),
        .width = chart.settings.ShownWidth(),
        .scrollPosition = chart.Scroller().Bar().Model().range.Position(),
        .unit = base.unit,
        .unitCount = base.count,
        .unitWidth = chart.time.scale.settings.unitWidth,
        .selectLevel = chart.selectedDates.level,
        .selectedDates = chart.selectedDates.Dates(),
    };
}

}  // namespace

bool IsCollapsedParent(const CWindowListItem& item) {
    // hasChildren counts even without child items, as the host may add them only when the row is
    // expanded.
    return !item.IsExpanded() && (item.hasChildren || !item.AllChildren().IsEmpty());
}

std::optional<ViewState> TakeState(CListWithChart& view) {
    CWindowList& list = view.List();
    CWindowListColumns& columns = list.Model().columns;
    CWindowListItems& items = list.Model().items;
    if (!columns.GetCount()) return {};

    ViewState state;
    const ScrollPlace place = list.Layout().Position().Here();
    state.column = place.column;
    state.row = place.row;
    state.rowOffset = place.offset;
    state.searchColumn = items.settings.searchColumn.GetNumber();
    state.treeColumn = items.Groups().GetTreeColumn();
    state.selectColumn = items.settings.selectionColumn.GetNumber();
    state.focusColumn = items.Focus().GetColumn();
    CListFilter& filter = list.Model().filter;
    // Done before the columns are taken, so that their filter values and the stored country fit
    // together.
    filter.FollowCountry();
    state.country = CountryWording();
    state.columnCount = columns.GetCount();
    SettleFamilies(columns);
    for (long i = 0; i < columns.GetCount(); i++) state.columns[i] = TakeColumn(*columns.GetColumn(i), items.Groups());
    state.sortKeys = items.SortKeys().Keys();
    state.headerKey = items.SortKeys().HeaderKey();
    const long levels = items.Groups().CountLevels();
    const bool mayGroup = items.Groups().IsEnabled() && !items.SortKeys().hasChanged;
    // Stored only if some keys don't group: of 3 keys with 2 levels, 2 is kept; with 3 levels it
    // stays unset, which restoring reads as all. With grouping off or changed keys not yet sorted
    // by, the present levels say nothing about the keys.
    if (mayGroup && levels < std::ssize(state.sortKeys)) state.groupLevels = levels;
    state.isFiltered = filter.IsShown();
    if (filter.isPromptShown) state.prompt = filter.prompt.GetText();
    TakeItems(items, state);
    state.chart = TakeChart(view.Chart());
    return state;
}
