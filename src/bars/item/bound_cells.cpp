#include "bars/item/bound_cells.h"

#include <algorithm>

#include "model/columns.h"
#include "model/items.h"
#include "model/list_owner.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"

void CBoundCells::PropertyChanged(CItemBar& bar, long property) {
    switch (property) {
        case ovBarPercent:
        case ovBarPercent100:
            return Tell(bar, {ovBarPercent, ovBarPercent100});
        default:
            return Tell(bar, {property});
    }
}

void CBoundCells::DatesChanged(CItemBar& bar, const BarDates&) {
    Tell(bar, {ovBarStart, ovBarEnd, ovBarWorkingCount, ovBarNonWorkingCount, ovBarNonWorkingUnits,
               ovBarNonWorkingUnitsAsString, ovBarWorkingUnits, ovBarWorkingUnitsAsString, ovBarDuration, ovBarStartPrev,
               ovBarEndPrev, ovBarDurationPrev, ovBarEndInclusive, ovBarMoveStart, ovBarMoveEnd, ovBarMoveEndInclusive});
}

void CBoundCells::Tell(CItemBar& bar, std::initializer_list<long> properties) {
    if (!m_items.settings.allowCellValueToItemBar) return;
    PROTECTDELETEDOBJECT protect;
    CWindowListItem& item = bar.GetItem();
    for (long column = 0; column < m_items.GetColumns().GetCount(); column++) {
        if (bar.IsRemoved() || !item.GetHandle()) return;  // by a handler of the last change
        CWindowListCell* cell = item.GetCell(column);
        const std::optional<BarValue> shown = cell ? cell->GetBarValue() : std::nullopt;
        if (!shown || std::ranges::find(properties, shown->property) == properties.end()) continue;
        if (VariantToKey(shown->key) != bar.GetKey() || !m_telling.insert(shown->property).second) continue;
        m_items.GetOwner().EditValue(*cell, bar.GetProperty(shown->property));
        m_telling.erase(shown->property);
    }
}
