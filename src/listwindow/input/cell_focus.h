// The cell with the focus, in the row that has it: it moves sideways, and the columns to search, to select in and to
// see follow it.
#pragma once

#include "listwindow/input/cell_steps.h"

class CRowParts;
class CWindowList;
class CWindowListColumnInfo;

class CCellFocus {
public:
    explicit CCellFocus(CWindowList& list) : m_list(list) {}

    CWindowListCell* Get() const;       // null in an empty list, or where the column is gone
    CWindowListCell* GetTyped() const;  // that typing edits and checks; null where it isn't meant for the row
    // Who changes something in a row has selected it: keys lead on from there. A program that hears of it may lead him
    // elsewhere: then that is the cell that he types into, or none.
    CWindowListCell* ChooseTyped(CWindowListCell& cell) const;
    void Set(CWindowListCell& cell);
    void SetSearchColumn(long index);

    bool Step(Side side);  // to the next cell that takes the focus; false at the end of the row
    void EnterRow(CWindowListItem& item, Side from);  // the first such cell, which the row has as it gets the focus
    void StepAround(Side side);                       // to any cell, and around at the end

    // Cells that others show as their parts stand above each other too. False where none is left on that side.
    bool StepInCell(bool down);
    void StepIntoRow(CWindowListItem& item, bool down);  // near to where the focus leaves the row with it

private:
    bool IsShown() const;
    void SetColumn(const CWindowListColumnInfo& column);
    CRowParts PartsOf(CWindowListItem& item) const;
    CWindowListCell* FindBeside(CWindowListCell& cell, Side side) const;

    CWindowList& m_list;
};

// Of blocks: the columns from the one to the other are selected, and no others.
void SelectColumns(CWindowList& list, long first, long last);
