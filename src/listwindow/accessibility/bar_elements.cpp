// The strips around the rows: sort bar, column header, filter bar.
#include "appearance/caption/plain_text.h"
#include "listwindow/accessibility/list_elements.h"
#include "listwindow/filter/filter_bar.h"
#include "listwindow/header/header_bar.h"
#include "listwindow/header/hidden_columns.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_scroller.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/list_model.h"

namespace {

using SharedColumn = std::shared_ptr<CWindowListColumnInfo>;

long StateOf(const CWindowListColumnInfo& column) { return column.enabled ? 0 : STATE_SYSTEM_UNAVAILABLE; }

RECT Intersected(const RECT& rect, const RECT& area) {
    RECT seen;
    IntersectRect(&seen, &rect, &area);
    return seen;
}

// A click on it sorts, in the column header as in the sort bar.
class CColumnElement final : public CElement {
public:
    CColumnElement(CWindowList& list, SharedColumn column, bool isKey)
        : m_list(list), m_column(std::move(column)), m_isKey(isKey) {}

    ElementState State() override {
        return {ROLE_SYSTEM_COLUMNHEADER, StateOf(*m_column), Rect(m_list, *m_column, m_isKey), L"Press"};
    }
    std::wstring Name() override { return PlainCaption(*m_column); }
    std::wstring Value() override {
        const SortOrderEnum order = m_list.Model().items.SortKeys().GetSortOrder(m_column->GetIndex());
        return order == SortAscending ? L"Ascending" : order == SortDescending ? L"Descending" : L"";
    }

protected:
    void ComeIntoView() override {
        if (!m_isKey) m_list.Scroller().ShowColumn(*m_column);
    }
    bool IsThere() override {
        const long index = m_column->GetIndex();
        return index >= 0 && (m_isKey ? m_list.Model().items.SortKeys().Find(index) != nullptr : m_column->visible);
    }
    std::vector<Ptr> Parts() override {
        if (!m_column->displayFilterButton || m_isKey == m_column->visible) return {};
        const auto state = [&list = m_list, column = m_column, isKey = m_isKey] {
            const HeaderStyle style = {list.Look(), list.Header().settings};
            const RECT header = Rect(list, *column, isKey);
            const RECT button = IsRectEmpty(&header) ? RECT() : PartsOf(style, {*column, header}).filterButton;
            return ElementState{ROLE_SYSTEM_BUTTONDROPDOWN, StateOf(*column), button, L"Press"};
        };
        return {MakeElement(L"Filter", state)};
    }

private:
    static RECT Rect(CWindowList& list, const CWindowListColumnInfo& column, bool isKey) {
        const ListAreas& areas = list.Layout().Areas();
        CHeaderBar& header = list.Header();
        return isKey ? Intersected(header.SortBar().RectOf(column), areas.sortBar)
                     : Intersected(header.RectOf(column), areas.header);
    }

    CWindowList& m_list;
    SharedColumn m_column;
    bool m_isKey;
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
                keys.push_back(std::make_shared<CColumnElement>(m_list, std::move(column), true));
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
        for (auto* column = columns.NextVisible(nullptr); column; column = columns.NextVisible(column)) {
            headers.push_back(std::make_shared<CColumnElement>(m_list, columns.Share(column->GetIndex()), false));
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
