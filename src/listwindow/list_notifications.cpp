/*
 * Names a cell for hosts; a negative column index marks an inner cell.
 */
#include "listwindow/list_notifications.h"

#include "model/item.h"

CellName NameOf(CWindowListCell& cell) {
    const long column = cell.GetColumnIndex();
    return column < 0 ? CellName{0, cell.GetHandle()} : CellName{cell.GetItem().GetHandle(), column};
}
