// Selects rows as clicks and keys ask for it.
#pragma once

#include "listwindow/input/press_command.h"

class CWindowListItem;
class CWindowListItems;

void SelectRow(CWindowListItems& items, CWindowListItem& item, SelectionStep step);
// With the focus. The host hears nothing where the row is selected alone already.
void SelectAlone(CWindowListItems& items, CWindowListItem& item);
