/*
 * Sets alignments from the wanted direction, so repeating that changes nothing, but TurnColumns
 * calls ReverseOrder whatever the flag says: it is for an actual change of direction, once per
 * change.
 */
#include "listwindow/direction.h"

#include "model/columns.h"
#include "typelib/ovtrovel.h"

void TurnColumn(CWindowListColumnInfo& column, bool rightToLeft) {
    const long side = rightToLeft ? RightAlignment : LeftAlignment;
    for (long* alignment : {&column.alignment, &column.headerAlignment, &column.headerImageAlignment}) {
        if (*alignment != CenterAlignment) *alignment = side;
    }
    column.drawPartsOrder.SetReversed(rightToLeft);
}

void TurnColumns(CWindowListColumns& columns, bool rightToLeft) {
    for (long index = 0; index < columns.GetCount(); index++) TurnColumn(*columns.GetColumn(index), rightToLeft);
    columns.ReverseOrder();
}
