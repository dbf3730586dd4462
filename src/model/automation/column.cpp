/*
 * Holds the column methods that do more than read or store one field. Plain settings go through
 * Read and Change and work on the column itself, with or without a list. What needs the list goes
 * through WithList, which succeeds without running its body once the column is in no list. Changed
 * passes a refresh on to the owner of the list. Families of columns that open into others are only
 * marked when they change, so methods that depend on them go through Settled first.
 */
#include "model/automation/column.h"

#include <algorithm>

#include "model/automation/editor.h"
#include "model/check_states.h"
#include "model/column_tree.h"
#include "model/list_owner.h"
#include "model/sort_by_column.h"
#include "platform/com/variant_text.h"
#include "platform/refresh.h"

namespace COM {

// Three cases need no refresh: the change asks for none, the list has ended, or the column has
// left it. The setting is stored all the same.
void CColumn::Changed(::Refresh refresh) {
    if (refresh == Nothing || !m_link->List() || !m_column->GetColumns()) return;
    m_link->List()->Model().items.GetOwner().RefreshAll(refresh);
}

// Skipping the body still counts as success, so a method with a result has to set it to a default
// before it calls this.
template <class Body>
HRESULT CColumn::WithList(Body body) {
    if (!m_column->GetColumns()) return S_OK;
    return m_link->Call([&](IListView& list) { return Guarded([&] { body(list); }); });
}

HRESULT CColumn::get_Index(long* index) {
    return Read(index, [&] { return m_column->GetIndex(); });
}

HRESULT CColumn::get_Position(long* position) {
    return Read(position, [&] { return Settled().GetPosition(); });
}

HRESULT CColumn::put_Position(long position) {
    return WithList([&](IListView& list) { list.Model().columns.MoveColumn(m_column->GetIndex(), position); });
}

// Const for this object only: settling works on the whole set of columns and may change others
// too. A column without a list is returned as it stands.
const CWindowListColumnInfo& CColumn::Settled() const {
    if (CWindowListColumns* columns = m_column->GetColumns()) SettleFamilies(*columns);
    return *m_column;
}

HRESULT CColumn::get_ExpandColumns(BSTR* columns) {
    return Read(columns, [&] { return m_column->expandColumns; });
}

HRESULT CColumn::put_ExpandColumns(BSTR columns) {
    return Change(Layout, [&] {
        CWindowListColumns* all = m_column->GetColumns();
        // Unless it opens into others again, it stands for itself.
        if (all && CColumnTree(*all).IsExpanded(m_column->GetIndex())) m_column->visible = true;
        // Comes after the check above, which has to see the family as it was under the old text.
        m_column->expandColumns = ViewOf(columns);
        if (all) all->haveFamiliesChanged = true;
    });
}

HRESULT CColumn::get_Expanded(VARIANT_BOOL* isExpanded) {
    return Read(isExpanded, [&] {
        const CWindowListColumns* columns = Settled().GetColumns();
        return columns && CColumnTree(*columns).IsExpanded(m_column->GetIndex());
    });
}

HRESULT CColumn::put_Expanded(VARIANT_BOOL expand) {
    return Change(Layout, [&] {
        if (m_column->GetColumns()) ExpandColumn(*m_column->GetColumns(), m_column->GetIndex(), expand != 0);
    });
}

HRESULT CColumn::get_PartialCheck(VARIANT_BOOL* has) {
    return Read(has, [&] { return m_column->partialCheck; });
}

HRESULT CColumn::put_PartialCheck(VARIANT_BOOL has) {
    return Change(Paint, [&] {
        m_column->partialCheck = has != 0;
        // Check states already in the rows have to follow the new setting, so it is stored before
        // this runs. It runs for switching off as well.
        if (m_link->List() && m_column->GetColumns()) FollowChildrenEverywhere(m_link->List()->Model().items);
    });
}

HRESULT CColumn::get_Def(DefColumnEnum property, VARIANT* value) {
    return Read(value, [&] {
        // The order of the parts is kept in a parsed form outside the defaults, so it is turned
        // back into text here and parsed again in put_Def.
        return property == ovCellDrawPartsOrder ? CVariant(m_column->drawPartsOrder.Format())
                                                : m_column->defaults.Get(property);
    });
}

HRESULT CColumn::put_Def(DefColumnEnum property, VARIANT value) {
    return Change(Layout, [&] {
        if (property == ovCellDrawPartsOrder) {
            m_column->drawPartsOrder.Parse(VariantToText(CHostValue(value)));
        } else {
            m_column->defaults.Set(property, CVariant(value));
        }
    });
}

HRESULT CColumn::get_Editor(IEditor** editor) {
    if (!editor) return E_POINTER;
    *editor = nullptr;
    if (!m_column->editor) return CO_E_OBJNOTCONNECTED;
    // Makes a new object on every call. It shares the editor and the link, and Detach hands its
    // reference to the caller.
    return Guarded([&] { *editor = MakeObject<CEditor>(m_column->editor, m_link).Detach(); });
}

HRESULT CColumn::get_Width(long* width) {
    return Read(width, [&] { return m_column->width; });
}

HRESULT CColumn::put_Width(long width) {
    return WithList([&](IListView& list) {
        CWindowListColumns& columns = list.Model().columns;
        // Those that are read after it, and were added after it, give or take the width.
        const auto nextTo = [&](const CWindowListColumnInfo* column) {
            return columns.IsReversed() ? columns.PrevSizable(column) : columns.NextSizable(column);
        };
        CWindowListColumnInfo* next = nextTo(m_column.get());
        // The last sizable column has no neighbour to trade width with. If the columns have to
        // fill the window, its width therefore stays as it is.
        if (!next && list.AutoResizesColumns() && list.DoColumnsFillWindow()) return;

        const CRefreshScope refresh(list.RefreshLock(), Refresh::Rows);
        // Counts what the column really gave up, by reading the width back, since SetWidth may not
        // take the wanted value. From 100 to 130 it is -30.
        long freed = m_column->width;
        columns.SetWidth(*m_column, width);
        freed -= m_column->width;
        // Without automatic sizing the neighbours keep their widths and the total changes.
        if (!list.AutoResizesColumns()) return;
        for (; next && freed; next = nextTo(next)) {
            // With -30 to share, a neighbour of 80 is asked to become 50. If it does, nothing is
            // left and the loop ends; if it stops at 60, -10 goes on to the next one. What no
            // neighbour can take is dropped.
            freed += next->width;
            columns.SetWidth(*next, freed);
            freed -= next->width;
        }
    });
}

HRESULT CColumn::get_AutoWidth(long* width) {
    // Checked here because the body writes through the pointer, and WithList may never run it. The
    // 0 stays for a column without a list.
    if (!width) return E_POINTER;
    *width = 0;
    return WithList([&](IListView& list) { *width = list.Model().items.GetOwner().GetContentWidth(*m_column); });
}

HRESULT CColumn::get_SortOrder(SortOrderEnum* order) {
    if (!order) return E_POINTER;
    *order = SortNone;
    return WithList(
        [&](IListView& list) { *order = list.Model().items.SortKeys().GetSortOrder(m_column->GetIndex()); });
}

HRESULT CColumn::put_SortOrder(SortOrderEnum order) {
    return WithList([&](IListView& list) { SetSortOrder(list.Model().items, m_column->GetIndex(), order); });
}

HRESULT CColumn::get_SortPosition(long* position) {
    // As with the order above, the default is set first: -1 is the answer for a column in no list.
    if (!position) return E_POINTER;
    *position = -1;
    return WithList(
        [&](IListView& list) { *position = list.Model().items.SortKeys().GetPosition(m_column->GetIndex()); });
}

HRESULT CColumn::put_SortPosition(long position) {
    return WithList([&](IListView& list) { list.Model().items.SortKeys().Move(m_column->GetIndex(), position); });
}

HRESULT CColumn::get_Selected(VARIANT_BOOL* isSelected) {
    return Read(isSelected, [&] { return m_column->selected && m_column->enabled; });
}

HRESULT CColumn::put_Selected(VARIANT_BOOL isSelected) {
    return Change(Paint, [&] { m_column->selected = isSelected != 0; });
}

HRESULT CColumn::ShowFilter(VARIANT options) {
    return WithList([&](IListView& list) { list.ShowFilter(*m_column, CHostValue(options)); });
}

HRESULT CColumn::get_FilterType(FilterTypeEnum* type) {
    return Read(type, [&] { return m_column->filter.GetType(); });
}

HRESULT CColumn::put_FilterType(FilterTypeEnum type) {
    // Nothing makes Changed return at once, so storing a type or a text doesn't refresh the list
    // by itself.
    return Change(Nothing, [&] { m_column->filter.SetType(type); });
}

HRESULT CColumn::get_Filter(BSTR* filter) {
    return Read(filter, [&] { return m_column->filter.GetText(); });
}

HRESULT CColumn::put_Filter(BSTR filter) {
    return Change(Nothing, [&] { m_column->filter.SetText(ViewOf(filter)); });
}

HRESULT CColumn::get_ComputedField(BSTR* formula) {
    return Read(formula, [&] { return m_column->computedField; });
}

HRESULT CColumn::put_ComputedField(BSTR formula) {
    return Change(Layout, [&] {
        m_column->computedField = ViewOf(formula);
        // Follows the formula both ways and replaces a value format that a host set before through
        // put_Def. A host that wants another format has to set it after the formula.
        const long format = m_column->computedField.empty() ? ovText : ovComputedField;
        m_column->defaults.Set(ovCellValueFormat, CVariant(format));
    });
}

HRESULT CColumn::get_FormatColumn(BSTR* formula) {
    return Read(formula, [&] { return m_column->formatColumn.GetExpression(); });
}

HRESULT CColumn::put_FormatColumn(BSTR formula) {
    return Change(Layout, [&] { m_column->formatColumn.SetExpression(std::wstring(ViewOf(formula))); });
}

}  // namespace COM
