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

// The columns whose headers are shown, in reading order: first those above others, and what a format level shows in
// place of its own column.
std::vector<long> FindHeaders(CWindowList& list) {
    const CWindowListColumns& columns = list.Model().columns;
    const CColumnTree families(columns);
    std::vector<long> headers;
    std::vector<bool> isFound(columns.GetCount());
    const auto add = [&](long column) {
        if (!columns.GetColumn(column) || isFound[column]) return;
        isFound[column] = true;
        headers.push_back(column);
    };
    std::vector<const CWindowListColumnInfo*> shown;
    for (auto* column = columns.NextVisible(nullptr); column; column = columns.NextVisible(column))
        shown.push_back(column);
    if (list.Look().settings.rightToLeft) std::ranges::reverse(shown);
    for (const CWindowListColumnInfo* column : shown) {
        std::ranges::for_each(families.ParentsOf(column->GetIndex()) | std::views::reverse, add);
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
class CColumnElement : public CElement {
public:
    CColumnElement(CWindowList& list, SharedColumn column) : m_list(list), m_column(std::move(column)) {}

    ElementState State() override {
        return {ROLE_SYSTEM_COLUMNHEADER, StateOf(*m_column), SeenPart(Place()), L"Press"};
    }
    std::wstring Name() override { return PlainCaption(*m_column); }
    std::wstring Value() override {
        const SortOrderEnum order = m_list.Model().items.SortKeys().GetSortOrder(m_column->GetIndex());
        return order == SortAscending ? L"Ascending" : order == SortDescending ? L"Descending" : L"";
    }

protected:
    virtual RECT Place() const = 0;  // also what is scrolled out of the strip
    virtual RECT Strip() const = 0;
    virtual std::optional<bool> IsExpanded() const { return std::nullopt; }  // none: it has no others to open into

    RECT SeenPart(const RECT& rect) const {
        const RECT strip = Strip();
        RECT seen;
        IntersectRect(&seen, &rect, &strip);
        return seen;
    }
    RECT FindButton(RECT HeaderParts::*button) const {
        const RECT header = Place();
        if (IsRectEmpty(&header)) return {};
        const HeaderStyle style = {m_list.Look(), m_list.Header().settings};
        return SeenPart(PartsOf(style, {.column = *m_column, .rect = header, .isExpanded = IsExpanded()}).*button);
    }
    Ptr MakeFilterButton() {
        const auto self = std::static_pointer_cast<CColumnElement>(shared_from_this());
        return MakeElement(L"Filter", [self] {
            const RECT button = self->FindButton(&HeaderParts::filterButton);
            return ElementState{ROLE_SYSTEM_BUTTONDROPDOWN, StateOf(*self->m_column), button, L"Press"};
        });
    }

    CWindowList& m_list;
    const SharedColumn m_column;
};

class CSortKeyElement final : public CColumnElement {
    using CColumnElement::CColumnElement;

    RECT Place() const override { return m_list.Header().SortBar().RectOf(*m_column); }
    RECT Strip() const override { return m_list.Layout().Areas().sortBar; }
    bool IsThere() override {
        const long index = m_column->GetIndex();
        return index >= 0 && m_list.Model().items.SortKeys().Find(index);
    }
    void ComeIntoView() override {}
    std::vector<Ptr> Parts() override {
        if (!m_column->displayFilterButton || m_column->visible) return {};
        return {MakeFilterButton()};
    }
};

class CColumnHeaderElement final : public CColumnElement {
    using CColumnElement::CColumnElement;

    RECT Place() const override { return m_list.Header().RectOf(*m_column); }
    RECT Strip() const override { return m_list.Layout().Areas().header; }
    std::optional<bool> IsExpanded() const override { return m_list.Header().IsExpanded(*m_column); }
    bool IsThere() override {
        const long index = m_column->GetIndex();
        const std::vector<long> headers = FindHeaders(m_list);
        return index >= 0 && std::ranges::find(headers, index) != headers.end();
    }
    void ComeIntoView() override {
        const CWindowListColumns& columns = m_list.Model().columns;
        const CWindowListColumnInfo* shown = m_column.get();
        for (const long below : CColumnTree(columns).AllBelow(m_column->GetIndex())) {
            if (!shown->visible) shown = columns.GetColumn(below);  // its header stands above theirs
        }
        m_list.Scroller().ShowColumn(shown->visible ? *shown : *m_column);
    }
    std::vector<Ptr> Parts() override {
        std::vector<Ptr> parts;
        if (m_column->displayExpandButton && CColumnTree(m_list.Model().columns).HasChildren(m_column->GetIndex())) {
            parts.push_back(MakeExpandButton());
        }
        if (m_column->displayFilterButton) parts.push_back(MakeFilterButton());
        return parts;
    }

    bool IsOpen() const { return CColumnTree(m_list.Model().columns).IsExpanded(m_column->GetIndex()); }
    Ptr MakeExpandButton() {
        const auto self = std::static_pointer_cast<CColumnHeaderElement>(shared_from_this());
        return MakeElement(IsOpen() ? L"Collapse" : L"Expand", [self] {
            const long state = self->IsOpen() ? STATE_SYSTEM_EXPANDED : STATE_SYSTEM_COLLAPSED;
            const RECT button = self->FindButton(&HeaderParts::expandButton);
            return ElementState{ROLE_SYSTEM_OUTLINEBUTTON, StateOf(*self->m_column) | state, button, L"Press"};
        });
    }
};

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
            if (SharedColumn column = m_list.Model().columns.Share(key.column)) {
                keys.push_back(std::make_shared<CSortKeyElement>(m_list, std::move(column)));
            }
        }
        return keys;
    }

private:
    CWindowList& m_list;
};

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
            headers.push_back(std::make_shared<CColumnHeaderElement>(m_list, columns.Share(column)));
        }
        const CHeaderPlaces places = m_list.Header().Places();
        for (const HeaderPlace& place : places.InView()) {
            std::ranges::move(MakeCaptionElements(place.format, place.area), std::back_inserter(headers));
        }
        return headers;
    }

private:
    CWindowList& m_list;
};

class CFilterBarElement final : public CElement {
public:
    explicit CFilterBarElement(CWindowList& list) : m_list(list) {}

    ElementState State() override { return {ROLE_SYSTEM_STATUSBAR, 0, m_list.Layout().Areas().filterBar}; }
    std::wstring Name() override { return PlainTextOf(m_list.FilterBar().GetDescription()); }
    std::wstring Description() override {  // what the field for typing asks for
        CFilterBar& bar = m_list.FilterBar();
        return bar.Prompt().GetHeight() > 0 ? SpokenTextOf(bar.settings.promptCaption) : L"";
    }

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

CElement::Ptr MakeSortBarElement(CWindowList& list) { return std::make_shared<CSortBarElement>(list); }
CElement::Ptr MakeHeaderElement(CWindowList& list) { return std::make_shared<CHeaderElement>(list); }
CElement::Ptr MakeFilterBarElement(CWindowList& list) { return std::make_shared<CFilterBarElement>(list); }
