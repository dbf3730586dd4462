#include "model/list_owner.h"

#include "model/cell.h"

void IListOwner::EditValue(CWindowListCell& cell, const VARIANT& value) {
    cell.PutValue(CVariant(value));
}
