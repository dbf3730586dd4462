#include "model/store_value.h"

#include "model/items.h"

// Stores the value in the cell first, then asks for its bar and, where the setting allows, passes
// the value on.
void StoreValue(CWindowListCell& cell, const CVariant& value) {
    CWindowListItem& item = cell.GetItem();
    cell.PutValue(value);
    const bool mayShowBar = item.GetItems().settings.allowCellValueToItemBar;
    const std::optional<BarValue> shown = mayShowBar ? cell.GetBarValue() : std::nullopt;
    if (shown && item.extension) item.extension->SetProperty(*shown, value);
}
