#include "bars/automation/items_schedule.h"

#include "bars/scheduling/scheduler.h"
#include "platform/com/variant_text.h"

namespace COM {

HRESULT CItemsSchedule::SchedulePDM(HITEM item, VARIANT key, long* result) {
    return Call([&] {
        const bool isAnywhere = !item && !m_defaultItem;
        CItemBar* bar = isAnywhere ? Bars().Index().Find(VariantToKey(CHostValue(key)), 0) : FindBar(item, key);
        const CRefreshScope refresh(List().RefreshLock(), Refresh::Rows);
        const ScheduleResult done = bar ? Chart().scheduler.Schedule(*bar) : ScheduleResult::NoBar;
        if (result) *result = static_cast<long>(done);
    });
}

HRESULT CItemsSchedule::get_DefSchedulePDM(DefSchedulePDMEnum option, VARIANT* value) {
    return Read(value, [&] { return Chart().scheduler.GetOption(option); });
}

HRESULT CItemsSchedule::put_DefSchedulePDM(DefSchedulePDMEnum option, VARIANT value) {
    return Call([&] { Chart().scheduler.SetOption(option, value); });
}

}  // namespace COM
