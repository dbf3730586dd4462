/*
 * Brings a list and its chart back to a stored ViewState. RestoreState runs its steps inside one
 * refresh scope and in a fixed order: columns, sorting and grouping, hidden columns, filter,
 * expansion, selection, column roles, chart, widths and last the scroll place, as later steps
 * build on what earlier ones left. CRestoredColumns turns stored column indexes into those of now,
 * and CRowsOfView turns stored row places into items. Many optional values that the state leaves
 * out keep what the view has.
 */
#include <algorithm>
#include <span>
#include <utility>

#include "chartpane/chart_settings.h"
#include "chartpane/selected_dates.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "exchange/layout/arrangement.h"
#include "exchange/layout/restored_columns.h"
#include "exchange/layout/rows_of_view.h"
#include "listwindow/filter/filter_bar.h"
#include "listwindow/filter/filtering.h"
#include "listwindow/input/list_input.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_refresh.h"
#include "listwindow/list_scroller.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "listwindow/window_look.h"
#include "model/list_model.h"
#include "model/sort_by_column.h"
#include "timescale/scale/time_scale.h"

namespace {

// A text may name any item, and the same one again and again.
template <class Visit>
void ForEachIndex(const std::vector<IndexRange>& ranges, long count, Visit visit) {
    // At most count visits are made, however often ranges repeat: with count 5, "0-4 0-4" visits 0
    // to 4 once and stops, as left is 0. Ends outside 0 to count - 1 are cut, so visit gets valid
    // places, though one may come twice.
    long left = count;
    for (const auto& [first, last] : ranges) {
        for (long index = std::max(first, 0L); index <= std::min(last, count - 1) && left > 0; index++, left--) {
            visit(index);
        }
    }
}

// A list that is in order already is left alone.
void RestoreKeys(CWindowListItems& items, const CRestoredColumns& columns, const ViewState& state) {
    // The keys of the sort bar come first and the header key last; the loop below tells them apart
    // by that. A column that is gone becomes -1.
    std::vector<SortKey> order = state.sortKeys;
    if (state.headerKey) order.push_back(*state.headerKey);
    for (SortKey& key : order) key.column = columns.Find(key.column);

    CSortKeys& keys = items.SortKeys();
    const auto all = [](const SortKey& key) { return std::pair(key.column, key.ascending); };
    // Tells apart equal orders that are split differently: two keys in the bar aren't one in the
    // bar and one of the header.
    const bool hasSameBar = keys.Keys().size() == state.sortKeys.size();
    if (hasSameBar && std::ranges::equal(keys.GetOrder(), order, {}, all, all)) return;

    keys.Clear();
    keys.Mark({-1, true});
    for (size_t i = 0; i < order.size(); i++) {
        if (i < state.sortKeys.size()) keys.Add(order[i].column);
        // With two stored bar keys, i = 2 is the header key and is marked in any case. A bar key
        // is marked only if it is found after Add.
        if (i == state.sortKeys.size() || keys.Find(order[i].column)) keys.Mark(order[i]);
    }
    keys.hasChanged = true;
    items.GetOwner().RefreshAll(Refresh::Layout);  // or the order that the host has heard of would stay
}

// Some of the stored columns may have gone.
long CountLevels(const CSortKeys& keys, const CRestoredColumns& columns, const ViewState& state) {
    // Without a stored number all keys of the bar group, and a number out of range is cut to 0 or
    // to the number of keys. With three keys, two levels and only the first column gone, the
    // result is 1.
    const long stored = static_cast<long>(state.sortKeys.size());
    const auto levels = std::span(state.sortKeys).first(std::clamp(state.groupLevels.value_or(stored), 0L, stored));
    return std::ranges::count_if(levels, [&](const SortKey& key) { return keys.Find(columns.Find(key.column)); });
}

void RestoreSorting(CWindowListItems& items, const CRestoredColumns& columns, const ViewState& state) {
    // The keys have to be in place first, as CountLevels looks them up in the items.
    RestoreKeys(items, columns, state);
    const long levels = CountLevels(items.SortKeys(), columns, state);
    // Rows that were ungrouped stand as they did in their groups. Later, sorting would scroll the list.
    levels ? SortByChangedKeys(items, levels) : SortByChangedKeys(items);
    // Sorting may leave another number of levels than was asked for, so grouping is set only where
    // it differs.
    if (items.Groups().CountLevels() != levels) items.Groups().Group(levels);
}

// A view that was stored without words shows what it showed then.
void RestoreFilter(CWindowList& list, const ViewState& state, bool wasOn) {
    CFilterPrompt& prompt = list.FilterBar().Prompt();
    // A stored prompt is shown even if its text is empty. Without one but with a stored filter
    // flag the text is emptied; with neither, the prompt stays as it is.
    if (state.prompt) {
        prompt.Show(true);
        prompt.SetText(*state.prompt);
    } else if (state.isFiltered) {
        prompt.SetText({});
    }
    // The columns have their stored filters by now, so wasOn is needed: a list whose filter has
    // just been emptied must be filtered anew, too.
    const bool isOn = wasOn || state.isFiltered.value_or(0) || list.IsFilterOn();
    isOn ? ApplyFilter(list) : prompt.FilterNow();  // what was typed last may still wait
}

CRowsOfView RowsOf(CWindowListItems& items, const ViewState& state) {
    using enum CRowsOfView::Headings;
    // Places must be read as they were counted, and collapsedGroups being set, even if empty, is
    // the sign that headings were counted apart.
    return CRowsOfView(items, state.collapsedGroups ? Apart : AsCreated);
}

// The host may refuse, add the children that are missing, or remove any item.
void RestoreExpansion(CWindowListItems& items, const ViewState& state) {
    const CRowsOfView rows = RowsOf(items, state);
    const long count = static_cast<long>(rows.All().size()), headings = rows.FirstHeading();
    // One flag for each place, headings behind the rows: with 10 rows, heading 2 of
    // collapsedGroups sets flag 12.
    std::vector<bool> isCollapsed(count);
    ForEachIndex(*state.collapsed, headings, [&](long place) { isCollapsed[place] = true; });
    if (state.collapsedGroups) {
        ForEachIndex(*state.collapsedGroups, count - headings,
                     [&](long heading) { isCollapsed[headings + heading] = true; });
    }
    // Handles are gathered before anything is expanded, as Expand may remove items that the
    // pointers in rows still name.
    std::vector<HITEM> changed;
    long place = 0;
    for (const CWindowListItem* item : rows.All()) {
        if (isCollapsed[place++] ? item->IsExpanded() : IsCollapsedParent(*item)) changed.push_back(item->GetHandle());
    }
    for (const HITEM handle : changed) {
        // Looked up anew, since an earlier Expand may have removed it. Toggling is enough, as only
        // items in the wrong state were gathered.
        if (CWindowListItem* item = items.FindItem(handle)) items.Expand(*item, !item->IsExpanded());
    }
}

// Replaces the selection, so it ends empty where the state has no ranges. A stored focus that is
// unset, negative or behind the last row sets no focus here.
void RestoreSelection(CWindowListItems& items, const ViewState& state) {
    const CChange focus(items.Focus().Changes());
    const CSelectionChange selection(items.Selection());
    items.Selection().Clear();
    const CRowsOfView rows = RowsOf(items, state);
    const long count = static_cast<long>(rows.All().size()), focused = state.focus.value_or(-1);
    ForEachIndex(state.selected, count, [&](long place) { items.Selection().Select(*rows.All()[place]); });
    if (focused >= 0 && focused < count) items.Focus().SetItem(rows.All()[focused]);
}

// Setting the unit gives the levels their usual labels: those of the host stay where nothing changes.
void RestoreUnit(CViewTimeScaleLevels& scale, long unit, std::optional<long> count) {
    if (unit != scale.GetBaseStep().unit) scale.SetUnitScale(static_cast<UnitEnum>(unit));
    if (!count) return;
    // Read after SetUnitScale, and a copy: the comparison below must not shift while the counts of
    // the levels change. A stored count below 1 becomes 1.
    const UnitStep base = scale.GetBaseStep();
    for (long i = 0; i < scale.GetLevelCount(); i++) {
        UnitStep& step = scale.GetLevel(i)->step;
        if (step == base) step.count = std::max(*count, 1L);
    }
}

void RestoreChart(CWindowPane& chart, const ViewState::Chart& state) {
    CViewTimeScaleLevels& scale = chart.time.scale;
    if (state.width) chart.settings.width = std::max(*state.width, 0L);
    if (state.unitWidth) scale.settings.unitWidth = std::max(*state.unitWidth, 0L);
    if (state.unit) RestoreUnit(scale, *state.unit, state.unitCount);
    // Unit and unit width are set before this and the first date after it, so the date is placed
    // on the new scale. A unit count without a unit does nothing.
    scale.Changed();
    if (state.firstDate) chart.time.SetFirstVisibleDate(*state.firstDate);
    if (state.selectLevel) chart.selectedDates.level = *state.selectLevel;
    // Unlike the optional values above, the selected dates are replaced even if the state has
    // none.
    chart.selectedDates.Clear();
    for (const DATE date : state.selectedDates) chart.selectedDates.Select(date);
}

void RestoreColumnRoles(CWindowList& list, const CRestoredColumns& columns, const ViewState& state) {
    CWindowListItems& items = list.Model().items;
    // -1 is none; one that is gone leaves its role to the column that has it now.
    const auto restore = [&](const std::optional<long>& stored, auto set) {
        if (!stored) return;
        // With 7 stored and that column gone, column is -1 but 7 isn't below 0, so set isn't
        // called. With -1 stored, set(-1) takes the role away.
        const long column = columns.Find(*stored);
        if (column >= 0 || *stored < 0) set(column);
    };
    restore(state.searchColumn, [&](long column) { items.settings.searchColumn = column; });
    restore(state.treeColumn, [&](long column) {
        if (column != items.Groups().GetTreeColumn()) items.Groups().SetTreeColumn(column);
    });
    restore(state.focusColumn, [&](long column) { items.Focus().SetColumn(column); });
    restore(state.selectColumn, [&](long column) { items.settings.selectionColumn = column; });
}

// How far the list can be scrolled depends on all that was restored before.
void RestoreScrolling(CWindowList& list, const ViewState& state) {
    // Position is asked next and must not answer for the layout from before the restoring.
    list.RefreshState().Changed(Refresh::Layout);
    const ScrollPlace now = list.Layout().Position().Here();
    // Row and column stay where they are if not stored, but a missing offset becomes 0.
    list.Scroller().SetPlace(
        {state.row.value_or(now.row), state.rowOffset.value_or(0), state.column.value_or(now.column)});
}

}  // namespace

void RestoreState(CListWithChart& view, const ViewState& state) {
    CWindowList& list = view.List();
    CListModel& model = list.Model();
    {
        const CRefreshScope refresh(list.RefreshLock(), Refresh::Layout);
        if (!list.Input().Editor().Interrupt()) list.Input().Editor().Editing().Discard();
        // Must be read before the columns are restored, as that replaces their filters.
        const bool wasFiltered = list.IsFilterOn();
        CRestoredColumns columns(model.columns, state);
        columns.Restore(model.filter.captions[ovFilterBarDateTo]);
        RestoreSorting(model.items, columns, state);
        columns.RestoreHidden();
        // Comes before RestoreFilter, so that rows are compared with the words of this country.
        if (state.country && *state.country != CountryWording()) columns.RewordFilters(model.items);
        RestoreFilter(list, state, wasFiltered);
        if (state.collapsed) RestoreExpansion(model.items, state);
        RestoreSelection(model.items, state);
        RestoreColumnRoles(list, columns, state);  // the focus takes some with it
        RestoreChart(view.Chart(), state.chart);
        columns.RestoreWidths();
        RestoreScrolling(list, state);
    }
    // Outside the block, so that the refresh scope has ended and the whole state is in place.
    list.TellRearranged();
}
