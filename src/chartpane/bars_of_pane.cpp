#include "chartpane/bars_of_pane.h"

#include "bars/item/item_bar.h"
#include "chartpane/chart_notifications.h"
#include "model/item.h"

void CBarsOfPane::BarResizing(CItemBar& bar) {
    m_notifications.OnBarResizing(bar.GetItem().GetHandle(), bar.GetKeyValue());
}

void CBarsOfPane::BarResize(CItemBar& bar) {
    m_notifications.OnBarResize(bar.GetItem().GetHandle(), bar.GetKeyValue());
}

bool CBarsOfPane::AllowsParentChange(CItemBar& bar, CWindowListItem& newItem) {
    bool cancel = false;
    m_notifications.OnBarParentChange(bar.GetItem().GetHandle(), bar.GetKeyValue(), newItem.GetHandle(), cancel);
    return !cancel;
}
