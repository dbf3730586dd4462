// A column is dragged by its header: to another place, into the sort bar as a key, or out of it.
#pragma once

#include <windows.h>

#include "listwindow/header/header_surroundings.h"

class CHeaderBar;

enum class GrabbedHeader { Whole, Part, Key };  // a part of another one; in the sort bar

struct ColumnDrag {
    SharedColumn column;
    RECT header;  // where it was pressed, in client pixels of the list
    GrabbedHeader grabbed;
};
void DragColumn(const HeaderSurroundings& list, CHeaderBar& header, const ColumnDrag& drag);
