// The strips around the rows: sort bar, column header, filter bar.
#include <algorithm>
#include <iterator>
#include <ranges>

#include "appearance/caption/plain_text.h"
#include "cells/format_levels/format_levels.h"
#include "listwindow/accessibility/list_elements.h"
#include "listwindow/filter/filter_bar.h"
#include "listwindow/header/header_bar.h"
#include "listwindow/header/hidden_columns.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_scroller.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/column_tree.h"
#include "model/list_model.h"

namespace {

using SharedColumn = std::shared_ptr<CWindowListColumnInfo>;

long StateOf(const CWindowListColumnInfo& column) { return column.enabled ? 0 : STATE_SYSTEM_UNAVAILABLE; }

// IntersectRect empties the result when the two don't meet, so whatever is scrolled out has an
// empty place.
RECT Intersected(const RECT& rect, const RECT& area) {
    RECT seen;
    IntersectRect(&seen, &rect, &area);
    return seen;
}

// The columns whose headers are shown, in reading order: first those above others, and what a format level shows in
// place of its own column.
std::vector<long> FindHeaders(CWindowList& list) {
    const CWindowListColumns& columns = list.Model().columns;
    const CColumnTree families(columns);
    std::vector<long> headers;
    std::vector<bool> isFound(columns.GetCount());
    // Keeps the first mention of a column only, since a parent comes up again with each column
    // below it: visible columns 1 and 2 below column 0 give 0, 1, 2. GetColumn() is asked first,
    // so that a number without a column never reaches isFound.
    const auto add = [&](long column) {
        if (!columns.GetColumn(column) || isFound[column]) return;
        isFound[column] = true;
        headers.push_back(column);
    };
    for (auto* column = columns.NextVisible(nullptr); column; column = columns.NextVisible(column)) {
        std::ranges::for_each(families.ParentsOf(column->GetIndex()) | std::views::reverse, add);
        // A column with a format level appears by the fields of that format; its own number is
        // added only if it is among them.
        const auto format = list.Look().FormatLevels().Parse(column->formatLevel);
        if (format) {
            std::ranges::for_each(FieldsOf(*format), add);
        } else {
            add(column->GetIndex());
        }
    }
    return headers;
}

// A click on it sorts, in the column header as in the sort bar.
class CColumnElement final : public CElement {
public:
    CColumnElement(CWindowList& list, SharedColumn column, bool isKey)
        : m_list(list), m_column(std::move(column)), m_isKey(isKey) {}

    // The place is the part inside the bar, worked out at each call, so it follows scrolling and
    // resizing.
    ElementState State() override {
        return {ROLE_SYSTEM_COLUMNHEADER, StateOf(*m_column), Rect(m_list, *m_column, m_isKey), L"Press"};
    }
    std::wstring Name() override { return PlainCaption(*m_column); }
    std::wstring Value() override {
        const SortOrderEnum order = m_list.Model().items.SortKeys().GetSortOrder(m_column->GetIndex());
        return order == SortAscending ? L"Ascending" : order == SortDescending ? L"Descending" : L"";
    }

protected:
    // Only the header scrolls with the columns, so a key in the sort bar has nothing to do here.
    void ComeIntoView() override {
        if (m_isKey) return;
        const CWindowListColumns& columns = m_list.Model().columns;
        const CWindowListColumnInfo* shown = m_column.get();
        // Takes the first visible column, beginning with its own. With 4 and 5 hidden and 6
        // visible below 4, `shown` goes from 4 to 5 to 6 and stays there.
        for (const long below : CColumnTree(columns).AllBelow(m_column->GetIndex())) {
            if (!shown->visible) shown = columns.GetColumn(below);  // its header stands above theirs
        }
        // When none of them is visible, its own column is handed on after all.
        m_list.Scroller().ShowColumn(shown->visible ? *shown : *m_column);
    }
    // A column can remain in the list while its header is no longer shown, or its key is no longer
    // sorted by. The headers are therefore gathered anew at each question instead of being
    // remembered.
    bool IsThere() override {
        const long index = m_column->GetIndex();
        if (index < 0) return false;
        if (m_isKey) return m_list.Model().items.SortKeys().Find(index) != nullptr;
        const std::vector<long> headers = FindHeaders(m_list);
        return std::ranges::find(headers, index) != headers.end();
    }
    // The parts capture the list and the shared column but not `this`, so they still work when the
    // element that made them is gone. State and place are found only when a part is asked for
    // them.
    std::vector<Ptr> Parts() override {
        std::vector<Ptr> parts;
        const CColumnTree families(m_list.Model().columns);
        const long index = m_column->GetIndex();
        // Expanding belongs to the header alone; a key in the sort bar never offers it.
        if (!m_isKey && m_column->displayExpandButton && families.HasChildren(index)) {
            const wchar_t* name = families.IsExpanded(index) ? L"Collapse" : L"Expand";
            parts.push_back(MakeElement(name, [&list = m_list, column = m_column] {
                const bool isExpanded = CColumnTree(list.Model().columns).IsExpanded(column->GetIndex());
                const long state = isExpanded ? STATE_SYSTEM_EXPANDED : STATE_SYSTEM_COLLAPSED;
                const RECT button = ButtonRect(list, *column, false, &HeaderParts::expandButton);
                return ElementState{ROLE_SYSTEM_OUTLINEBUTTON, StateOf(*column) | state, button, L"Press"};
            }));
        }
        // A visible column has its filter button in the header, so its key doesn't repeat it. The
        // key of a hidden column does, as there is no header of its own to hold it.
        if (m_column->displayFilterButton && !(m_isKey && m_column->visible)) {
            parts.push_back(MakeElement(L"Filter", [&list = m_list, column = m_column, isKey = m_isKey] {
                const RECT button = ButtonRect(list, *column, isKey, &HeaderParts::filterButton);
                return ElementState{ROLE_SYSTEM_BUTTONDROPDOWN, StateOf(*column), button, L"Press"};
            }));
        }
        return parts;
    }

private:
    // The place before it is cut to the bar: buttons must be laid out from this one, not from
    // Rect().
    static RECT WholeRect(CWindowList& list, const CWindowListColumnInfo& column, bool isKey) {
        return isKey ? list.Header().SortBar().RectOf(column) : list.Header().RectOf(column);
    }
    static RECT SeenPart(CWindowList& list, const RECT& rect, bool isKey) {
        const ListAreas& areas = list.Layout().Areas();
        return Intersected(rect, isKey ? areas.sortBar : areas.header);
    }
    static RECT Rect(CWindowList& list, const CWindowListColumnInfo& column, bool isKey) {
        return SeenPart(list, WholeRect(list, column, isKey), isKey);
    }
    // Lays the parts out in the whole header and cuts the button afterwards. For a header from -30
    // to 70 in an area that begins at 0, cutting first would lay the buttons out in a width of 70
    // instead of 100 and move them away from where they belong.
    static RECT ButtonRect(CWindowList& list, const CWindowListColumnInfo& column, bool isKey,
                           RECT HeaderParts::*button) {
        const RECT header = WholeRect(list, column, isKey);
        // A column without a place has no buttons either, so no layout is tried.
        if (IsRectEmpty(&header)) return {};
        const std::optional<bool> isExpanded = isKey ? std::nullopt : list.Header().IsExpanded(column);
        const HeaderStyle style = {list.Look(), list.Header().settings};
        return SeenPart(list, PartsOf(style, {.column = column, .rect = header, .isExpanded = isExpanded}).*button,
                        isKey);
    }

    CWindowList& m_list;
    // Shared, so that the column can still be read after the list has let go of it; IsThere()
    // takes a negative index as the sign that it has left.
    SharedColumn m_column;
    // One column can have an element in each bar at the same time. This decides which rectangle,
    // which test of presence and which buttons apply.
    bool m_isKey;
};

// Its parts are the sort keys in their order. The bar's caption is given as description only while
// there are no keys.
class CSortBarElement final : public CElement {
public:
    explicit CSortBarElement(CWindowList& list) : m_list(list) {}

    ElementState State() override { return {ROLE_SYSTEM_TOOLBAR, 0, m_list.Layout().Areas().sortBar}; }
    std::wstring Name() override { return L"Sort Bar"; }
    std::wstring Description() override {
        const bool isEmpty = m_list.Model().items.SortKeys().Keys().empty();
        return isEmpty ? PlainTextOf(m_list.Header().settings.sortBar.caption) : L"";
    }

protected:
    std::vector<Ptr> Parts() override {
        std::vector<Ptr> keys;
        for (const SortKey& key : m_list.Model().items.SortKeys().Keys()) {
            // A key whose column can't be shared is left out, so an element always has a column to
            // point to.
            if (SharedColumn column = m_list.Model().columns.Share(key.column)) {
                keys.push_back(std::make_shared<CColumnElement>(m_list, std::move(column), true));
            }
        }
        return keys;
    }

private:
    CWindowList& m_list;
};

// Its parts are the column headers, followed by the captions that format levels write between
// them.
class CHeaderElement final : public CElement {
public:
    explicit CHeaderElement(CWindowList& list) : m_list(list) {}

    ElementState State() override { return {ROLE_SYSTEM_GROUPING, 0, m_list.Layout().Areas().header}; }
    std::wstring Name() override { return L"Header"; }

protected:
    std::vector<Ptr> Parts() override {
        const CWindowListColumns& columns = m_list.Model().columns;
        std::vector<Ptr> headers;
        for (const long column : FindHeaders(m_list)) {
            // Needs no test for null: FindHeaders() lists only columns that GetColumn() has found.
            headers.push_back(std::make_shared<CColumnElement>(m_list, columns.Share(column), false));
        }
        // Kept in a variable for the whole loop, since the places in view may refer to it.
        const CHeaderPlaces places = m_list.Header().Places();
        for (const HeaderPlace& place : places.InView()) {
            std::ranges::move(MakeCaptionElements(place.format, place.area), std::back_inserter(headers));
        }
        return headers;
    }

private:
    CWindowList& m_list;
};

// Its name is the description of the current filter, read at each call and so never out of date.
// The only part is the close button, whose place is worked out from the bar's area at that moment.
class CFilterBarElement final : public CElement {
public:
    explicit CFilterBarElement(CWindowList& list) : m_list(list) {}

    ElementState State() override { return {ROLE_SYSTEM_STATUSBAR, 0, m_list.Layout().Areas().filterBar}; }
    std::wstring Name() override { return PlainTextOf(m_list.FilterBar().GetDescription()); }

protected:
    std::vector<Ptr> Parts() override {
        return {MakeElement(L"Close", [&list = m_list] {
            const RECT button = list.FilterBar().GetCloseRect(list.Layout().Areas().filterBar);
            return ElementState{ROLE_SYSTEM_PUSHBUTTON, 0, button, L"Press"};
        })};
    }

private:
    CWindowList& m_list;
};

}  // namespace

// The elements refer to the list without keeping it alive.
CElement::Ptr MakeSortBarElement(CWindowList& list) { return std::make_shared<CSortBarElement>(list); }
CElement::Ptr MakeHeaderElement(CWindowList& list) { return std::make_shared<CHeaderElement>(list); }
CElement::Ptr MakeFilterBarElement(CWindowList& list) { return std::make_shared<CFilterBarElement>(list); }
