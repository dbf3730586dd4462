// Columns that open into others: which columns stand for which, as the hosts' lists of them say ("1,2,3").
#pragma once

#include <string>
#include <vector>

class CWindowListColumnInfo;
class CWindowListColumns;

// Columns are named by their index. Lists that lead back to their own column make no tree at all.
class CColumnTree {
public:
    explicit CColumnTree(const CWindowListColumns& columns);

    bool IsEmpty() const { return m_nodes.empty(); }
    bool HasChildren(long column) const { return Has(column) && !m_nodes[column].children.empty(); }
    bool IsExpanded(long column) const;              // something of what it opens into is shown
    bool GivesWay(long column) const;                // to what it has opened into, which groups may hide in turn
    std::vector<long> ParentsOf(long column) const;  // the nearest first
    std::vector<long> AllBelow(long column) const;
    long LevelOf(long column) const { return Has(column) ? m_nodes[column].level : 0; }
    long DepthOf(long column) const;  // the last level of its whole family

private:
    friend void ShowFamily(CWindowListColumns& columns, const CColumnTree& tree, long column, bool expand);

    struct Node {
        long parent = -1;
        long level = 0;
        std::vector<long> children = {};
        bool staysVisible = false;  // its list names the column itself
    };
    bool Has(long column) const { return column >= 0 && column < static_cast<long>(m_nodes.size()); }

    const CWindowListColumns& m_columns;
    std::vector<Node> m_nodes;  // by the index of the column; none where no column opens into others
};

// The list as it reads when that column is gone.
std::wstring WithoutColumn(const std::wstring& list, long column);

void ExpandColumn(CWindowListColumns& columns, long column, bool expand);

// Unless the host or the user has hidden it: groups and what it opens into hide a column only for the while. Documents
// and stored views keep this.
bool IsShownByItself(const CWindowListColumnInfo& column);

// Puts what a column opens into behind it, in the order that it has, and hidden columns beside what stands for them.
void KeepFamiliesTogether(CWindowListColumns& columns, long movedColumn = -1);

// After hosts changed the lists of columns: to be called before columns are shown, or told of. What they are to show is
// known only when all columns are there.
void SettleFamilies(CWindowListColumns& columns);
