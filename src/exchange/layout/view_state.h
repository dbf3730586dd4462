// How a user has arranged list and chart: what a host stores today and restores tomorrow, here or in another control.
#pragma once

#include <windows.h>
#include <oaidl.h>

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "model/date_interval.h"
#include "model/sorter.h"
#include "platform/com/variant.h"
#include "typelib/ovtrovel.h"

// What `isVisible` says of a column that is seen beside its groups, or beside what it has opened into.
constexpr long SeenBesides = 2;

// What is left out stays as it is in the list, unless it is said otherwise.
struct ColumnState {
    std::optional<long> position, width, isVisible, isSelected;
    std::optional<long> filterType;
    // Without one the column gets none.
    std::wstring formatLevel, cellFormatLevel, filter;
    std::wstring key;
    // What the text of the filter means, which another country reads otherwise.
    DateInterval filterDates = {};
    std::vector<CVariant> filterValues = {};  // see CColumnFilter::GetValues
};

// Items by their index in the order of creation, both ends included.
struct IndexRange {
    long first, last;
};

// Columns are named by the index that they had when the state was taken.
struct ViewState {
    std::optional<long> searchColumn, treeColumn, selectColumn, focusColumn;
    std::optional<long> columnCount;
    std::map<long, ColumnState> columns;

    std::vector<SortKey> sortKeys;  // of the sort bar
    std::optional<SortKey> headerKey;
    // How many of them the list is grouped by; the others sort the rows of its groups. None: as many as it may.
    std::optional<long> groupLevels;

    std::optional<long> isFiltered;
    std::optional<std::wstring> country;  // the wording of the texts, where filters have values
    std::optional<std::wstring> prompt;   // none: the filter bar has no field for words

    std::optional<std::vector<IndexRange>> collapsed = std::vector<IndexRange>();  // all others get expanded
    // Their headings among themselves. None without groups; older texts count them among the items.
    std::optional<std::vector<IndexRange>> collapsedGroups;
    std::vector<IndexRange> selected;
    std::optional<long> focus;  // below 0: no item has it

    struct Chart {
        std::optional<DATE> firstDate;
        std::optional<long> width, scrollPosition;
        std::optional<long> unit, unitCount;  // older texts tell only the unit
        std::optional<long> unitWidth, selectLevel;
        std::vector<DATE> selectedDates;
    } chart;

    std::optional<long> column;          // the pixels of the columns that are scrolled out
    std::optional<long> row, rowOffset;  // the first one in view, and its pixels that are scrolled out, negative
};
