// Filters name dates and numbers as the user's country writes them, and mean the same ones where they are written
// otherwise.
#pragma once

#include <vector>

#include "platform/com/variant.h"

class CWindowListCell;
class CWindowListColumnInfo;
class CWindowListItems;

// The date or the number that a cell puts into words; empty for a text of its own, and for a password.
CVariant GetWordedValue(CWindowListCell& cell);

// Names them as this country does. The values are those of the filter where it was made (`GetValues`).
void RewordFilter(CWindowListColumnInfo& column, CWindowListItems& items, const std::vector<CVariant>& values);
