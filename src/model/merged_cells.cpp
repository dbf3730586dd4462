/*
 * Each cell notes the column of its master, or -1, and a master notes its own. MergeCells and
 * UnmergeCells write these numbers, and GetMergedSpan walks the visible columns both ways for as
 * long as the neighbours note the same one.
 */
#include "model/merged_cells.h"

#include <set>

#include "model/columns.h"
#include "model/items.h"

namespace {

constexpr long NotMerged = -1;

// Walks from the cell's column to the last neighbour on one side that is merged with the same master.
CWindowListColumnInfo* FindEdge(const CWindowListCell& cell, bool forward, long& width) {
    const CWindowListColumns& columns = cell.GetItem().GetItems().GetColumns();
    CWindowListColumnInfo* edge = cell.GetColumn();
    while (CWindowListColumnInfo* next = forward ? columns.NextVisible(edge) : columns.PrevVisible(edge)) {
        const CWindowListCell* neighbour = cell.GetItem().GetCell(next->GetIndex());
        if (!neighbour) break;  // the item is removed, and has no part in what became of the columns
        if (neighbour->Attributes().merge != cell.Attributes().merge) break;
        width += next->width;
        edge = next;
    }
    return edge;
}

}  // namespace

void SetMergedWith(CWindowListCell& cell, long column) {
    if (column != NotMerged) cell.GetItem().GetItems().hasMergedCells = true;
    cell.EditAttributes().merge = column;
}

void MergeCells(const std::vector<CWindowListCell*>& cells) {
    if (cells.size() < 2) return;
    const long merge = cells.front()->Attributes().merge;
    // If the first cell is in column 2 and already follows column 1, all the cells get 1, not 2.
    const long master = merge == NotMerged ? cells.front()->GetColumnIndex() : merge;
    for (CWindowListCell* cell : cells) SetMergedWith(*cell, master);
}

void UnmergeCells(const std::vector<CWindowListCell*>& cells) {
    if (cells.empty()) return;
    const CWindowListItem& item = cells.front()->GetItem();
    std::set<long> masters;
    for (const CWindowListCell* cell : cells) masters.insert(cell->GetColumnIndex());
    // A cell set free may itself be a master, so its column joins the queue. If cell 1 follows 0
    // and cell 2 follows 1, unmerging 0 frees 1 and then 2. This ends because a freed cell holds
    // -1 and isn't found again.
    while (!masters.empty()) {
        const long master = masters.extract(masters.begin()).value();
        for (long column = 0; column < item.Cells().Count(); column++) {
            CWindowListCell* cell = item.GetCell(column);
            if (cell->Attributes().merge != master) continue;
            cell->EditAttributes().merge = NotMerged;
            masters.insert(column);
        }
    }
}

std::optional<MergedSpan> GetMergedSpan(const CWindowListCell& cell) {
    CWindowListCell* master = cell.GetItem().GetCell(cell.Attributes().merge);
    if (!master || !cell.GetColumn()) return {};
    MergedSpan span{master, nullptr, nullptr, 0, 0};
    // The cell's own width is in neither sum: in the middle of columns 50, 60 and 70 wide, it gets
    // 50 before and 70 behind.
    span.first = FindEdge(cell, false, span.widthBefore);
    span.last = FindEdge(cell, true, span.widthBehind);
    if (span.first == span.last) return {};
    return span;
}
