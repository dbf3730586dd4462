/*
 * Stores the value without asking anybody, then makes the checked cells forget theirs.
 */
#include "model/list_owner.h"

#include "model/items.h"
#include "model/store_value.h"

void IListOwner::EditValue(CWindowListCell& cell, const VARIANT& value) {
    StoreValue(cell, CVariant(value));
    cell.GetItem().GetItems().CheckedCells().ForgetValues();
}
