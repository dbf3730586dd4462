// What it means that a cell gets another value, whoever stores it: an editor, a host, a recordset.
#pragma once

#include "platform/com/variant.h"

class CWindowListCell;

// The cell keeps it, and so does the bar that it shows. Nobody is told.
void StoreValue(CWindowListCell& cell, const CVariant& value);
