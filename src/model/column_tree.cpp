/*
 * Reads which columns open into which others, and shows, hides and orders them accordingly.
 * CColumnTree is built from the expandColumns texts as one node for each column; it holds no
 * visibility but asks the columns for it, so one tree stays usable while ShowFamily changes what
 * is visible. SettleFamilies brings the columns in line after their families have changed, and
 * ExpandColumn calls it before it opens or closes one. KeepFamiliesTogether then puts parents in
 * front of their children.
 */
#include "model/column_tree.h"

#include <algorithm>
#include <climits>
#include <utility>

#include "expression/literals.h"
#include "model/columns.h"
#include "platform/split_text.h"

namespace {

// Numbers that name no column are passed over; a word, or nothing between two commas, stands for the first one.
std::vector<long> ReadColumns(std::wstring_view text, long count) {
    std::vector<long> columns;
    for (std::wstring_view piece : SplitText(text, L",")) {
        piece.remove_prefix(std::min(piece.find_first_not_of(L" \t"), piece.size()));
        const bool isNegative = piece.starts_with(L'-');
        if (isNegative || piece.starts_with(L'+')) piece.remove_prefix(1);
        const double number = EXPR::ReadNumber(piece).value_or(0);
        // The range is tested while the number is still a double, since one too large for a long
        // must not be cast.
        if (number >= count || (isNegative && number >= 1)) continue;
        const long column = static_cast<long>(number);
        // A column named twice counts once: with five columns, "2, 2,-3,x" gives 2 and 0.
        if (std::ranges::find(columns, column) == columns.end()) columns.push_back(column);
    }
    return columns;
}

}  // namespace

std::wstring WithoutColumn(const std::wstring& list, long column) {
    const std::vector<long> columns = ReadColumns(list, LONG_MAX);
    // A list that names only columns before the removed one stays as it was written.
    if (std::ranges::all_of(columns, [column](long one) { return one < column; })) return list;
    std::wstring left;
    for (const long one : columns) {
        // Columns behind the removed one move down by one: "1,3,4" without 3 becomes "1,3".
        if (one != column) left += (left.empty() ? L"" : L",") + std::to_wstring(one - (one > column));
    }
    return left;
}

CColumnTree::CColumnTree(const CWindowListColumns& columns) : m_columns(columns) {
    const long count = columns.GetCount();
    const auto opens = [&](long column) { return !columns.GetColumn(column)->expandColumns.empty(); };
    long first = 0;
    while (first < count && !opens(first)) first++;
    // Where no column opens into others the nodes stay empty, which is what an empty tree means.
    if (first == count) return;

    m_nodes.resize(count);
    bool hasChildren = false;
    for (long column = first; column < count; column++) {
        if (!opens(column)) continue;
        for (const long child : ReadColumns(columns.GetColumn(column)->expandColumns, count)) {
            if (child == column) {
                // A column that names itself remains visible beside its children when it is
                // expanded.
                m_nodes[column].staysVisible = true;
            } else if (m_nodes[child].parent < 0) {  // it belongs to the first that names it
                m_nodes[child].parent = column;
                m_nodes[column].children.push_back(child);
                hasChildren = true;
            }
        }
    }

    std::vector<long> reached;
    for (long column = 0; column < count; column++) {
        if (m_nodes[column].parent < 0) reached.push_back(column);
    }
    // Walks level by level from the columns without a parent, so a parent's level is known before
    // its children need it. The list grows on the way, hence the index.
    for (size_t i = 0; i < reached.size(); i++) {
        for (const long child : m_nodes[reached[i]].children) {
            m_nodes[child].level = m_nodes[reached[i]].level + 1;
            reached.push_back(child);
        }
    }
    // Columns that open into each other in a circle, such as 1 into 2 and 2 into 1, all have a
    // parent and are never reached. The whole tree is then dropped, as walks up or down it would
    // not end.
    if (!hasChildren || reached.size() != m_nodes.size()) m_nodes.clear();
}

std::vector<long> CColumnTree::ParentsOf(long column) const {
    std::vector<long> parents;
    if (!Has(column)) return parents;
    // The nearest parent comes first and the root last; DepthOf and KeepFamiliesTogether rely on
    // that.
    for (long parent = m_nodes[column].parent; parent >= 0; parent = m_nodes[parent].parent) parents.push_back(parent);
    return parents;
}

std::vector<long> CColumnTree::AllBelow(long column) const {
    if (!Has(column)) return {};
    std::vector<long> below = m_nodes[column].children;
    // Appending children while walking gives them level by level, so the last one is among the
    // deepest.
    for (size_t i = 0; i < below.size(); i++) {
        const std::vector<long>& children = m_nodes[below[i]].children;
        below.insert(below.end(), children.begin(), children.end());
    }
    return below;
}

bool CColumnTree::IsExpanded(long column) const {
    // One visible column at any depth is enough, as a child may itself have given way to its own
    // children.
    return std::ranges::any_of(AllBelow(column), [&](long below) { return m_columns.GetColumn(below)->visible; });
}

bool CColumnTree::GivesWay(long column) const {
    const auto isShown = [&](long below) {
        const CWindowListColumnInfo& shown = *m_columns.GetColumn(below);
        return shown.visible || shown.comesBack;
    };
    return Has(column) && !m_nodes[column].staysVisible && std::ranges::any_of(AllBelow(column), isShown);
}

long CColumnTree::DepthOf(long column) const {
    const std::vector<long> parents = ParentsOf(column);
    const long root = parents.empty() ? column : parents.back();
    const std::vector<long> family = AllBelow(root);
    return family.empty() ? 0 : LevelOf(family.back());  // level by level: the last one stands deepest
}

void ShowFamily(CWindowListColumns& columns, const CColumnTree& tree, long column, bool expand) {
    if (!tree.HasChildren(column)) return;
    const CColumnTree::Node& node = tree.m_nodes[column];
    if (!expand) {
        for (const long below : tree.AllBelow(column)) {
            CWindowListColumnInfo& hidden = *columns.GetColumn(below);
            // Clearing comesBack as well keeps a closed column from being shown again when its
            // groups end.
            hidden.visible = hidden.comesBack = false;
        }
        columns.GetColumn(column)->visible = true;
        return;
    }
    columns.GetColumn(column)->visible = node.staysVisible;
    for (const long child : node.children) {
        // What it has opened into stands for it.
        if (!tree.IsExpanded(child) || tree.m_nodes[child].staysVisible) columns.GetColumn(child)->visible = true;
    }
}

void ExpandColumn(CWindowListColumns& columns, long column, bool expand) {
    // Changes still waiting must be settled first, so that the family is opened from a state that
    // fits the current tree.
    SettleFamilies(columns);
    ShowFamily(columns, CColumnTree(columns), column, expand);
    if (expand) KeepFamiliesTogether(columns, column);
}

bool IsShownByItself(const CWindowListColumnInfo& column) {
    if (column.visible || column.comesBack) return true;
    return column.GetColumns() && CColumnTree(*column.GetColumns()).GivesWay(column.GetIndex());
}

void KeepFamiliesTogether(CWindowListColumns& columns, long movedColumn) {
    const CColumnTree tree(columns);
    if (tree.IsEmpty()) return;
    std::vector<long> order = columns.GetOrder();
    // The work is done with parents in front of children; a reversed order is turned around here
    // and back at the end.
    if (columns.IsReversed()) std::ranges::reverse(order);
    if (tree.HasChildren(movedColumn)) {
        std::vector<bool> isBelow(order.size());
        for (const long below : tree.AllBelow(movedColumn)) isBelow[below] = true;
        const auto family =
            std::stable_partition(order.begin(), order.end(), [&](long column) { return !isBelow[column]; });
        // Moves the family directly behind the moved column. With 3 below 1, the order 3,1,0,2 is
        // first parted into 1,0,2 and 3, then rotated to 1,3,0,2.
        std::rotate(std::ranges::find(order, movedColumn) + 1, family, order.end());
    }
    std::vector<bool> isPlaced(order.size());
    // Loops over a copy, because the order itself changes inside.
    for (long column : std::vector(order)) {
        if (!columns.GetColumn(column)->visible) continue;
        for (const long parent : tree.ParentsOf(column)) {
            // A parent already placed stands before its first visible descendant, with its own
            // parents placed too, so the climb can stop.
            if (isPlaced[parent]) break;
            isPlaced[parent] = true;
            std::erase(order, parent);
            order.insert(std::ranges::find(order, column), parent);
            // The next parent goes in front of this one. If 0 opens into 1 and 1 into 2, and only
            // 2 is visible, the order 2,1,0 becomes 1,2,0 and then 0,1,2.
            column = parent;
        }
    }
    if (columns.IsReversed()) std::ranges::reverse(order);
    columns.SetOrder(order);
}

void SettleFamilies(CWindowListColumns& columns) {
    // Taking the flag down at once makes further calls return here until families change again.
    if (!std::exchange(columns.haveFamiliesChanged, false)) return;
    const CColumnTree tree(columns);
    for (long column = 0; column < columns.GetCount(); column++) {
        // Only families already open are shown anew; closed ones stay closed.
        if (tree.IsExpanded(column)) ShowFamily(columns, tree, column, true);
    }
    KeepFamiliesTogether(columns);
}
