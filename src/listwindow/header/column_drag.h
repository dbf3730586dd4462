// A column is dragged by its header: to another place, into the sort bar as a key, or out of it.
#pragma once

#include <windows.h>

#include "listwindow/header/header_surroundings.h"

class CHeaderBar;

struct ColumnDrag {
    long column;
    RECT header;  // what was grabbed, in client pixels of the list
    bool isKey;   // grabbed in the sort bar
};
void DragColumn(const HeaderSurroundings& list, CHeaderBar& header, const ColumnDrag& drag);
