// The items of the list as hosts know them: `Items` of the control.
#pragma once

#include "bars/automation/items_schedule.h"

namespace COM {

class CItems : public CItemsSchedule {
public:
    using CItemsSchedule::CItemsSchedule;
};

}  // namespace COM
