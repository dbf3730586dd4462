/*
 * Puts the top rows of a list under heading items, with one level for each sort key taken. Group
 * undoes the old grouping, reads the values of the rows, then moves them under headings that
 * NeedGroup finds or adds; Ungroup takes them out again and removes the headings. m_places finds a
 * heading by parent and text, m_groups leads from the heading back to its column and place, and
 * the two must change together. Grouped columns are hidden meanwhile, and their indexes follow
 * when a column is removed.
 */
#include "model/group_view.h"

#include <algorithm>
#include <utility>

#include "model/check_states.h"
#include "model/columns.h"
#include "model/editor/password.h"
#include "model/group_format.h"
#include "model/items.h"
#include "model/list_owner.h"
#include "model/sort_by_column.h"
#include "platform/deferred_deletion.h"

namespace {

// A value that is a check box has no text of its own.
std::wstring NameOfGroup(CWindowListCell& cell) {
    if (!cell.ShowsCheckValue()) return GetSeenText(cell);
    return cell.GetItem().GetItems().GetOwner().NameOfCheck(GetCheckState(cell) != 0);
}

}  // namespace

CGroupView::CGroupView(CWindowListItems& items) : m_items(items) {
    m_items.Observers().Add(*this);
    m_items.GetColumns().Observers().Add(*this);
}
CGroupView::~CGroupView() {
    m_items.Observers().Remove(*this);
    m_items.GetColumns().Observers().Remove(*this);
}

void CGroupView::Enable(bool enable) {
    if (enable == m_isEnabled) return;
    m_isEnabled = enable;
    if (!enable) return Ungroup();
    // The keys themselves are as before, so they are marked as changed for SortByChangedKeys.
    m_items.SortKeys().hasChanged = true;
    SortByChangedKeys(m_items);
}

long CGroupView::GetGroupColumn(const CWindowListItem& item) const {
    const auto group = m_groups.find(&item);
    return group == m_groups.end() ? -1 : group->second.column;
}

bool CGroupView::IsTopItem(const CWindowListItem& item) const {
    if (item.IsHeading()) return false;
    // Headings don't count as parents: a row two groups deep is still a top item.
    const CWindowListItem* above = item.GetParent();
    while (above && above->IsHeading()) above = above->GetParent();
    return above == &m_items.Root();
}

// Grouping hides the column, and one must be left.
bool CGroupView::CanGroupBy(const CWindowListColumnInfo& column) const {
    if (!column.allowGroupBy) return false;
    if (!column.formatLevel.empty()) return true;
    const CWindowListColumns& columns = m_items.GetColumns();
    const CWindowListColumnInfo* first = columns.NextVisible(nullptr);
    // Another column must stay visible: either the first visible one is a different column, or a
    // second one follows it.
    return first && (first != &column || columns.NextVisible(first));
}

void CGroupView::Group(long levels) {
    if (!m_isEnabled) return;
    PROTECTDELETEDOBJECT protect;
    // Held over the whole regrouping, since the focus may go to a row in Ungroup and return to a
    // heading at the end.
    const CChange toldLast(m_items.Focus().Changes());
    Ungroup();
    // The sort keys give the levels in their order, the first one outermost.
    for (const SortKey& key : m_items.SortKeys().Keys()) {
        if (CountLevels() < levels) m_levels.push_back(key.column);
    }
    if (m_levels.empty()) return;

    // Reading the values may fire events: the items are moved when that is done.
    std::vector<std::pair<HITEM, Values>> found;
    for (CWindowListItem* item : m_items.Root().AllChildren().Elements()) {
        // Handles are kept instead of pointers, because a row may be gone when its turn to be
        // moved comes.
        const HITEM handle = item->GetHandle();
        if (handle) found.emplace_back(handle, ValuesOf(*item));
    }
    m_items.Filter().ShowAll();
    for (const auto& [handle, values] : found) {
        if (CWindowListItem* item = m_items.FindItem(handle)) m_items.SetParent(*item, NeedGroup(values));
    }
    HideColumns();
    PassFocusToHeading();
    m_items.GetOwner().AfterGroup();
    TellNewGroups();
}

void CGroupView::Ungroup() {
    if (!IsGrouped() && m_groups.empty()) return;  // the rows of groups outlive the column that they were made by
    PROTECTDELETEDOBJECT protect;
    const CChange toldLast(m_items.Focus().Changes());
    // This has to come while the headings still hold their rows, and ShowColumns needs m_levels
    // before it is cleared.
    PassFocusToRow();
    ShowColumns();
    m_levels.clear();

    // A group may have been moved under a row: what it holds stays there.
    std::map<HITEM, CWindowListItem*> parents;
    for (const auto& [group, row] : m_groups) {
        // Just the outermost groups count here. Keyed by handle, a parent with several groups is
        // worked on once.
        if (!group->GetParent()->IsHeading()) parents.emplace(group->GetParent()->GetHandle(), group->GetParent());
    }
    m_items.Filter().ShowAll();
    std::vector<HITEM> groups;
    for (const auto& [handle, parent] : parents) TakeOutOfGroups(*parent, groups);
    // Headings were listed with outer ones before inner ones; backwards, an inner group goes
    // before the one that holds it.
    std::for_each(groups.rbegin(), groups.rend(), [this](HITEM handle) {
        if (CWindowListItem* group = m_items.FindItem(handle)) m_items.RemoveItem(*group);
    });
    m_items.GetOwner().AfterGroup();
}

// Whoever was on the heading of a group stays with what it stood for: its first row, and the heading once it is back.
void CGroupView::PassFocusToRow() {
    CListFocus& focus = m_items.Focus();
    CWindowListItem* row = focus.HasItem() ? focus.GetItem() : nullptr;
    if (!row || !row->IsHeading()) return;
    const long column = GetGroupColumn(*row);
    while (row && row->IsHeading()) row = row->Children().First();
    if (!row) return;
    // Row and level are noted for PassFocusToHeading.
    m_focused = {row->GetHandle(), column};
    focus.PassTo(row);
}

void CGroupView::PassFocusToHeading() {
    const auto [row, column] = std::exchange(m_focused, {});
    CWindowListItem* above = m_items.FindItem(row);
    // The focus goes back up only if it is still on that row and nobody has chosen the row since.
    if (!above || !m_items.Focus().IsOn(*above) || m_items.Focus().IsChosen()) return;
    while (above && GetGroupColumn(*above) != column) above = m_items.GetParent(*above);
    if (above) m_items.Focus().PassTo(above);
}

// All that stands in the groups below the parent becomes its own, in the same order.
void CGroupView::TakeOutOfGroups(CWindowListItem& parent, std::vector<HITEM>& groups) {
    std::vector<CWindowListItem*> items, headings;
    for (CWindowListItem* at = parent.AllChildren().First(); at;) {
        const bool isGroup = at->IsHeading();
        (isGroup ? headings : items).push_back(at);
        // The walk enters groups but steps past ordinary rows, whose children move along with
        // them.
        at = isGroup ? GetNextInTree(*at, parent, ChildList::All) : GetNextBeside(*at, parent, ChildList::All);
    }
    for (CWindowListItem* item : items) m_items.SetParent(*item, parent.GetHandle() ? &parent : nullptr);
    for (const CWindowListItem* heading : headings) groups.push_back(heading->GetHandle());
    // Inner headings still stand under outer ones, so they can't take part in the order of this
    // parent's children. The outer ones go to the end until they are removed.
    std::erase_if(headings, [&](const CWindowListItem* heading) { return heading->GetParent() != &parent; });
    items.insert(items.end(), headings.begin(), headings.end());
    m_items.SetChildOrder(parent, items);
}

long CGroupView::GetTreeColumn() const { return m_treeColumn.value_or(m_items.settings.treeColumn.GetNumber()); }

void CGroupView::SetTreeColumn(long column) {
    // A column set from outside replaces the one that was to come back after grouping.
    m_treeColumn.reset();
    m_items.settings.treeColumn = column;
}

void CGroupView::ShowTree() {
    const CWindowListColumns& columns = m_items.GetColumns();
    const CWindowListColumnInfo* now = columns.GetColumn(m_items.settings.treeColumn);
    const CWindowListColumnInfo* first = columns.NextVisible(nullptr);
    const long tree = GetTreeColumn();
    if ((now && now->visible) || !first || !IsGroupedBy(columns.IndexOrFirst(tree))) return;
    // With the tree in column 0, grouped by column 0 and column 1 the first visible one, 0 is
    // remembered here and the tree is drawn in 1. ShowColumns puts 0 back.
    m_treeColumn = tree;
    m_items.settings.treeColumn = first->GetIndex();
}

void CGroupView::PlaceNewItem(CWindowListItem& item) {
    const CWindowListItem* parent = m_items.GetParent(item);
    // An item added below an ordinary row stays there.
    if (IsGrouped() && (!parent || parent->IsHeading())) PutIntoGroup(item);
}

bool CGroupView::MoveToTop(CWindowListItem& item) {
    // Acceptance is asked for with no parent, before values are read or a heading is added for the
    // item.
    const bool hasGroup = IsGrouped() && !item.IsHeading() && m_items.AcceptSetParent(item, nullptr);
    return hasGroup ? PutIntoGroup(item) : m_items.SetParent(item, nullptr);
}

bool CGroupView::PutIntoGroup(CWindowListItem& item) {
    PROTECTDELETEDOBJECT protect;
    const HITEM handle = item.GetHandle();
    const Values values = ValuesOf(item);
    // Reading the values may have removed the item; its handle tells.
    if (!m_items.IsValidItem(handle)) return false;
    const bool isMoved = m_items.SetParent(item, NeedGroup(values));
    // Told after the move, so that the new group already holds its item.
    TellNewGroups();
    return isMoved;
}

void CGroupView::RemoveIfEmpty(CWindowListItem& group) {
    if (IsGrouped() && group.IsHeading() && group.AllChildren().IsEmpty()) m_items.RemoveItem(group);
}

CGroupView::Values CGroupView::ValuesOf(CWindowListItem& item) const {
    Values values;
    // Counted by index, since an event may remove a column and shorten m_levels during the loop.
    for (size_t i = 0; i < m_levels.size(); i++) {
        CWindowListCell* cell = item.GetCell(m_levels[i]);
        // Rows without a cell here share the group with the empty name.
        values.push_back(cell ? NameOfGroup(*cell) : std::wstring());
    }
    return values;
}

// Null when the columns that the values were read from have gone.
CWindowListItem* CGroupView::NeedGroup(const Values& values) {
    CWindowListItem* group = nullptr;
    for (size_t i = 0; i < std::min(values.size(), m_levels.size()); i++) {
        // The parent belongs to the key, so equal texts under different groups stay apart. For
        // "Oslo", "Open" the first key is (0, "Oslo"); if that group has handle 7, the second is
        // (7, "Open").
        const Place place(group ? group->GetHandle() : 0, values[i]);
        const auto known = m_places.find(place);
        group = known == m_places.end() ? &AddGroup(group, m_levels[i], place) : known->second;
    }
    return group;
}

CWindowListItem& CGroupView::AddGroup(CWindowListItem* parent, long column, const Place& place) {
    CWindowListItem& group = m_items.AddItem(parent ? *parent : m_items.Root());
    m_groups.emplace(&group, GroupRow{column, place});
    m_places.emplace(place, &group);
    // Noted and told later, because a handler called now would run in the middle of moving rows.
    m_newGroups.push_back(group.GetHandle());
    group.m_isHeading = true;
    group.m_expanded = true;

    const GridLinesEnum lines = m_items.GetOwner().GetDrawGridLines();
    const bool hasRowLines = lines == ovAllLines || lines == ovHLines || lines == ovRowLines;
    CWindowListRowInfo& row = group.EditRow();
    row.divider = column;
    // A top group draws its own line only where the grid draws none between rows; inner groups
    // have none.
    row.dividerLine = parent || hasRowLines ? EmptyLine : SingleLine;
    row.dividerLineAlignment = DividerCenter;

    const CVariant value(place.second);
    // The value goes into cell 0 as well as into the cell of the grouped column.
    group.GetCell(0)->PutValue(value);
    CWindowListCell& cell = *group.GetCell(column);
    cell.NeedOwnEditor();  // that of the column would take the caption for a value
    cell.PutValue(value);
    const std::wstring& format = m_items.GetColumns().GetColumn(column)->groupByFormatCell;
    if (!format.empty()) cell.EditAttributes().formatCell.SetExpression(GroupFormat(format));
    return group;
}

void CGroupView::TellNewGroups() {
    // The list is taken over first: groups that a handler adds go into a fresh one, and none is
    // told twice.
    for (HITEM handle : std::exchange(m_newGroups, {})) {
        if (CWindowListItem* group = m_items.FindItem(handle)) m_items.GetOwner().GroupItemAdded(*group);
    }
}

void CGroupView::HideColumns() {
    for (const long level : m_levels) {
        CWindowListColumnInfo& column = *m_items.GetColumns().GetColumn(level);
        // Whether the column was visible is remembered, so one that was hidden before stays hidden
        // after ungrouping.
        column.comesBack = std::exchange(column.visible, false);
    }
    ShowTree();
}

void CGroupView::ShowColumns() {
    for (const long level : m_levels) {
        CWindowListColumnInfo& column = *m_items.GetColumns().GetColumn(level);
        // A column that has been made visible in the meantime stays so.
        column.visible |= std::exchange(column.comesBack, false);
    }
    if (m_treeColumn) m_items.settings.treeColumn = *std::exchange(m_treeColumn, {});
}

void CGroupView::ForgetItem(CWindowListItem& item) {
    const auto group = m_groups.find(&item);
    if (group == m_groups.end()) return;
    // The place is read from the entry in m_groups, which must therefore be erased second.
    m_places.erase(group->second.place);
    m_groups.erase(group);
}

void CGroupView::ForgetAllItems() {
    m_groups.clear();
    m_places.clear();
}

void CGroupView::ColumnRemoved(long index) {
    std::erase(m_levels, index);
    // Indexes above the removed one move down by one: of levels 4, 1, 3, removing column 1 leaves
    // 3, 2.
    for (long& level : m_levels) level -= level > index;
    // If the remembered tree column itself goes, there is nothing to put back.
    if (m_treeColumn == index) m_treeColumn.reset();
    if (m_treeColumn) *m_treeColumn -= *m_treeColumn > index;
    // The groups of the removed column stay until the list is grouped by the keys that are left.
    for (auto& [item, group] : m_groups) group.column -= group.column > index;
}
