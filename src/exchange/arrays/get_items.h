// The list as an array for the host: what PutItems takes back.
#pragma once

#include "platform/com/variant.h"

class CWindowListItems;

enum ArrayLayout {
    ArrayOfValues = 0,   // of all items; with several columns, a table
    ArrayOfHandles = 1,  // of the items that can be scrolled to
};

// Any other layout nests the children of an item behind it, if there is only one column. Empty for an empty list.
CVariant GetItems(CWindowListItems& items, long layout);
