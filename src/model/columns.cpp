/*
 * Keeps the columns of a list in two orders: m_columns owns them by index, and m_order gives the
 * index that stands at each position. Columns carry their own index and position, so whatever
 * changes m_order calls NumberPositions before others are told. A column belongs to the list that
 * its m_columns points to, and without one it is free to be added. After adding or removing,
 * observers hear of it only when both orders agree again.
 */
#include "model/columns.h"

#include <algorithm>

#include "model/column_tree.h"
#include "model/editor/editor_settings.h"
#include "model/list_owner.h"
#include "platform/deferred_deletion.h"
#include "platform/flag_scope.h"

// Hosts may still hold columns, which must not point to a list that is gone.
CWindowListColumns::~CWindowListColumns() {
    for (const auto& column : m_columns) column->m_columns = nullptr;
}

std::shared_ptr<CWindowListColumnInfo> CWindowListColumns::NewColumn(std::wstring_view caption) {
    auto column = std::make_shared<CWindowListColumnInfo>(std::wstring(caption));
    AddColumn(column);
    return column;
}

void CWindowListColumns::AddColumn(std::shared_ptr<CWindowListColumnInfo> column) {
    if (column->m_columns) return;
    PROTECTDELETEDOBJECT protect;  // objects that end with a column or its cells may call the list: when it is whole
    column->m_columns = this;
    column->m_index = GetCount();
    // Counted down, so that each added column begins with a group of its own: -2, then -3.
    column->m_radioGroup = m_nextRadioGroup--;
    column->editor = std::make_shared<CEditorSettings>(editorOptions);
    // Has to come before m_columns grows: until then GetCount is the index of the new column.
    m_order.push_back(GetCount());
    m_columns.push_back(column);
    NumberPositions();
    m_observers.Tell(&IColumnObserver::ColumnAdded);
    m_owner.ColumnAdded(*column);
}

void CWindowListColumns::RemoveColumn(CWindowListColumnInfo& removed) {
    if (removed.m_columns != this) return;
    PROTECTDELETEDOBJECT protect;
    const std::shared_ptr<CWindowListColumnInfo> column = m_columns[removed.m_index];
    m_owner.BeforeRemoveColumn(*column);
    if (column->m_columns != this) return;  // the event's handler removed it

    // Read only now, since the handler may have removed other columns and so moved this one.
    const long index = column->m_index;
    // The parents can be told only while the column is still in the list. An open one is kept as a
    // pointer, as its own index may drop below.
    const CColumnTree tree(*this);
    const std::vector<long> parents = tree.ParentsOf(index);
    const auto opened = !parents.empty() && tree.IsExpanded(parents.front()) ? m_columns[parents.front()] : nullptr;
    m_columns.erase(m_columns.begin() + index);
    std::erase(m_order, index);
    // Indexes behind the gap drop by one: without column 1, the order 2, 0, 1 becomes 2, 0 and
    // then 1, 0.
    for (long& shown : m_order) shown -= shown > index;
    for (long i = index; i < GetCount(); i++) m_columns[i]->m_index = i;
    NumberPositions();
    column->m_columns = nullptr;
    column->m_index = column->m_position = -1;
    column->editor.reset();
    // Nothing may be left of what stood for it.
    if (opened && !CColumnTree(*this).IsExpanded(opened->m_index)) opened->visible = true;
    m_observers.Tell(&IColumnObserver::ColumnRemoved, index);
    if (!m_isClearing) m_observers.Tell(&IColumnObserver::ColumnsRenumbered, index);
    // Code further up may be reading the column: this reference goes when it is done.
    DeleteLater(new std::shared_ptr<CWindowListColumnInfo>(column));
    m_observers.Tell(&IColumnObserver::AfterColumnRemoved);
}

// Goes through a copy because RemoveColumn shortens m_columns. For a column that a handler has
// already removed, RemoveColumn returns at once.
void CWindowListColumns::Clear() {
    const CFlagScope clearing(m_isClearing);
    // A handler may remove some of them itself, and add others: those stay.
    for (const auto& column : std::vector(m_columns)) RemoveColumn(*column);
}

CWindowListColumnInfo* CWindowListColumns::GetColumn(long index) const {
    return IsValidIndex(index) ? m_columns[index].get() : nullptr;
}

CWindowListColumnInfo* CWindowListColumns::GetAtPosition(long position) const {
    return IsValidIndex(position) ? m_columns[m_order[position]].get() : nullptr;
}

std::shared_ptr<CWindowListColumnInfo> CWindowListColumns::Share(long index) const {
    return IsValidIndex(index) ? m_columns[index] : nullptr;
}

long CWindowListColumns::FindColumn(const VARIANT& key) const {
    if (key.vt == VT_BSTR) {
        const long found = FindByCaptionOrKey(ViewOf(key.bstrVal));
        if (found >= 0) return found;
    }
    const long index = VariantToLong(key, -1);
    return IsValidIndex(index) ? index : -1;
}

long CWindowListColumns::FindByCaptionOrKey(std::wstring_view text) const {
    const auto named = [text](const auto& column) {
        // An empty text can find an empty caption, but not the columns without a key.
        return column->caption == text || (!text.empty() && column->key == text);
    };
    const auto found = std::find_if(m_columns.begin(), m_columns.end(), named);
    return found == m_columns.end() ? -1 : (*found)->m_index;
}

void CWindowListColumns::MoveColumn(long index, long position) {
    if (!IsValidIndex(index)) return;
    position = std::clamp(position, 0L, GetCount() - 1);
    if (m_columns[index]->m_position == position) return;
    // The place is counted without the column itself, which makes it the final one: moving 0 to
    // position 2 in 0, 1, 2, 3 leaves 1, 2, 3 and gives 1, 2, 0, 3.
    std::erase(m_order, index);
    m_order.insert(m_order.begin() + position, index);
    NumberPositions();
    KeepFamiliesTogether(*this, index);
    m_owner.RefreshAll(Refresh::Order);
}

void CWindowListColumns::SetOrder(std::vector<long> order) {
    if (order == m_order) return;
    // NumberPositions reads one entry for each column and uses it as an index, so the order must
    // be complete.
    m_order = std::move(order);
    NumberPositions();
    m_owner.RefreshAll(Refresh::Order);
}

void CWindowListColumns::ReverseOrder() {
    std::reverse(m_order.begin(), m_order.end());
    m_isReversed = !m_isReversed;
    NumberPositions();
    m_owner.RefreshAll(Refresh::Order);
}

void CWindowListColumns::NumberPositions() {
    for (long position = 0; position < GetCount(); position++) m_columns[m_order[position]]->m_position = position;
}

CWindowListColumnInfo* CWindowListColumns::Step(const CWindowListColumnInfo* from, int step, bool wantSizable) const {
    const bool known = from && from->m_columns == this;
    // Starts just outside the edge, so that the first step lands on it: -1 goes to 0, and among 4
    // columns 4 goes to 3. A column that has left this list starts there too.
    long position = known ? from->m_position : step > 0 ? -1 : GetCount();
    while (CWindowListColumnInfo* column = GetAtPosition(position += step)) {
        if (column->visible && (column->allowSizing || !wantSizable)) return column;
    }
    return nullptr;
}

long CWindowListColumns::GetVisibleWidth() const {
    long width = 0;
    for (const auto& column : m_columns) width += column->visible ? column->width : 0;
    return width;
}

void CWindowListColumns::SetWidth(CWindowListColumnInfo& column, long width) {
    if (FitWidth(column, width)) m_owner.RefreshAll(Refresh::Rows);
}

bool CWindowListColumns::FitWidth(CWindowListColumnInfo& column, long width) {
    return std::exchange(column.width, FittedWidth(column, width)) != column.width;
}

long CWindowListColumns::FittedWidth(const CWindowListColumnInfo& column, long width) const {
    constexpr long Narrowest = 3;
    // The given width doesn't count here. The upper limit comes last and beats the lower one:
    // content of 30 with limits 50 and 40 gives 50, then 40. An upper limit of 0 is none.
    if (column.widthAutoResize) {
        width = std::max(column.minWidthAutoResize, m_owner.GetContentWidth(column));
        if (column.maxWidthAutoResize > 0) width = std::min(width, column.maxWidthAutoResize);
    }
    return std::max(width, Narrowest);
}
