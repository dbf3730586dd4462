// Selects rows as clicks and keys ask for it.
#pragma once

#include "listwindow/input/press_command.h"

class CWindowListItem;
class CWindowListItems;

void SelectRow(CWindowListItems& items, CWindowListItem& item, SelectionStep step);
