// The check boxes and radio buttons of cells, and what checking one changes elsewhere.
#pragma once

#include "model/editor/cell_editing.h"

class CWindowListCell;
class CWindowListItem;
class CWindowListItems;

// A state is 0 for unchecked, 1 for checked, 2 for partially checked.

// As it is shown: in a column with partial checks a parent has the state that its children share, else the partial one.
long GetCheckState(CWindowListCell& cell);

// Which image its check box shows; an editor that shows a check box chooses one for each state.
long GetCheckImage(CWindowListCell& cell);

// Unchecks the others of a radio group, or spreads over parents and children where the column has partial checks.
// Does nothing for a disabled cell, and for one without a check box or a radio button. Where the user does it, his
// editing may refuse the cell, or some of its children.
void SetCheckState(CWindowListCell& cell, long state, ICellEditing& user = ICellEditing::Nobody());

// Whoever changes the tree tells it here, so that columns with partial checks stay right.
void TakeChecksOfParent(CWindowListItem& item);  // a new one
void FollowChildren(CWindowListItem& parent);    // after some came or went; those above it follow too
void FollowChildrenEverywhere(CWindowListItems& items);

// Cells whose radio button comes from the column make one group, whatever number they have.
long GetRadioGroup(const CWindowListCell& cell);
void SetRadioGroup(CWindowListCell& cell, long number);
// Moves the choice of the cell's group to the next radio button that is seen and enabled, as the space bar does; around
// at the end.
void CheckNextRadioButton(CWindowListCell& cell, bool backwards);
