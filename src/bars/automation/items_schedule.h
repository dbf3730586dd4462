// Moving a whole plan so that its links hold.
#pragma once

#include "bars/automation/items_of_chart.h"

namespace COM {

class CItemsSchedule : public virtual CItemsOfChart {
public:
    // The result is 0, a positive code when there is nothing to schedule, or a negative one for a failure.
    STDMETHODIMP SchedulePDM(HITEM item, VARIANT key, long* result) override;
    STDMETHODIMP get_DefSchedulePDM(DefSchedulePDMEnum option, VARIANT* value) override;
    STDMETHODIMP put_DefSchedulePDM(DefSchedulePDMEnum option, VARIANT value) override;
};

}  // namespace COM
