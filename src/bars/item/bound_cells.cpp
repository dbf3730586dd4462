#include "bars/item/bound_cells.h"

#include <algorithm>

#include "model/columns.h"
#include "model/items.h"
#include "model/list_owner.h"
#include "platform/com/date.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"

class CBoundCells::CTelling {
public:
    CTelling(Told& told, const CItemBar& bar, long property)
        : m_told(told), m_added(told.emplace(&bar, property).first) {}
    ~CTelling() { m_told.erase(m_added); }
    CTelling(const CTelling&) = delete;
    CTelling& operator=(const CTelling&) = delete;

private:
    Told& m_told;
    const Told::iterator m_added;
};

void CBoundCells::PropertyChanged(CItemBar& bar, long property) {
    const bool isPercent = property == ovBarPercent || property == ovBarPercent100;
    Tell(bar, isPercent ? std::vector<long>{ovBarPercent, ovBarPercent100} : std::vector{property});
}

void CBoundCells::DatesChanged(CItemBar& bar, const BarDates& before) {
    if (!m_items.settings.allowCellValueToItemBar) return;
    std::vector<long> properties = {
        ovBarStartPrev,       ovBarEndPrev,         ovBarDurationPrev,
        ovBarWorkingCount,    ovBarWorkingUnits,    ovBarWorkingUnitsAsString,
        ovBarNonWorkingCount, ovBarNonWorkingUnits, ovBarNonWorkingUnitsAsString,
        ovBarStartWorking,    ovBarEndWorking,
    };
    const auto add = [&](std::initializer_list<long> changed) { properties.insert(properties.end(), changed); };
    const BarDates& dates = bar.GetDates();
    if (dates.start != before.start) add({ovBarStart, ovBarMoveStart});
    if (dates.end != before.end) add({ovBarEnd, ovBarMoveEnd, ovBarEndInclusive, ovBarMoveEndInclusive});
    if (!DatesNear(dates.Length(), before.Length())) add({ovBarDuration});
    Tell(bar, properties);
}

bool CBoundCells::AreIn(const CWindowListItem& item) const {
    if (!m_items.settings.allowCellValueToItemBar) return false;
    for (long column = 0; column < m_items.GetColumns().GetCount(); column++) {
        const CWindowListCell* cell = item.GetCell(column);
        if (cell && cell->GetBarValue()) return true;
    }
    return false;
}

void CBoundCells::Tell(CItemBar& bar, const std::vector<long>& properties) {
    if (!m_items.settings.allowCellValueToItemBar) return;
    PROTECTDELETEDOBJECT protect;
    CWindowListItem& item = bar.GetItem();
    for (long column = 0; column < m_items.GetColumns().GetCount(); column++) {
        if (bar.IsRemoved() || &bar.GetItem() != &item) return;  // by a handler of the last change
        CWindowListCell* cell = item.GetCell(column);
        const std::optional<BarValue> shown = cell ? cell->GetBarValue() : std::nullopt;
        if (!shown || std::ranges::find(properties, shown->property) == properties.end()) continue;
        if (VariantToKey(shown->key) != bar.GetKey() || AreToldOf(bar, shown->property)) continue;
        const CVariant value = bar.GetProperty(shown->property);
        if (VariantToText(value) == VariantToText(cell->GetValue())) {
            cell->PutValue(value);  // as the user typed it: the host has heard of that
            continue;
        }
        const CTelling telling(m_told, bar, shown->property);
        m_items.GetOwner().EditValue(*cell, value);
    }
}
